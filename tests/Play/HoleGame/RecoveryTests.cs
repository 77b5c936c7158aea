/*
 * Checks what the recovery controller saves of a running level and how it brings the level back.
 * Begin links a state, a layout, the gates and the controller; the tests then change something,
 * often by a signal, and ask for a snapshot. Comparing snapshots by reference shows whether a new
 * picture was taken or the last one was kept, as happens under a block or a popup. Tools plays the
 * boosters, powers and producers, so a test can switch them on by editing a dictionary. One test
 * covers the hourglass by itself, without the recovery controller.
 */
using System.Numerics;
using Levels;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.HoleGame.Tricks;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class RecoveryTests : IDisposable
{
    private readonly CarryingStage _stage = new();
    /// <summary>
    /// A snapshot put into this is what the next Begin restores.
    /// </summary>
    private readonly NoLevelRecovery _kept = new();
    private readonly FakeCover _cover = new();
    private readonly Tools _tools = new();
    private readonly HoleGameGoalBlockersController _gates;
    private readonly HoleGameRecoveryController _recovery;

    public RecoveryTests()
    {
        // The locator is static, so it is emptied before this test's own services go in.
        ServiceLocator.Clear();
        _gates = new HoleGameGoalBlockersController(new Lazy<IHoleGameConfiguration>(_stage.Configuration));
        _recovery = IdleService.Serve(
            new HoleGameRecoveryController(
                _gates, _kept, new LevelStateStub(), _cover, new Lazy<IHoleGameBoosterController>(_tools),
                new Lazy<IHoleGamePowersItemsController>(_tools), new Lazy<IHoleGameProducerController>(_tools)),
            _tools);
    }

    public void Dispose()
    {
        // A test may already have ended the level itself, so both calls have to bear being
        // repeated.
        _recovery.DeinitializeLevel();
        _gates.DeinitializeLevel();
        _stage.Dispose();
    }

    [Fact]
    public void ALevelThatWasBrokenOffComesBackAsItWas()
    {
        Begin(_stage.State, NewLayout(), apples: 2);
        _stage.State.PlayerLevel.Value = 3;
        _stage.State.PlayerXp.Value = 0.25f;
        _stage.Hole.PlayerPosition = new Vector3(4, 0, 5);
        // This brings the gate to 1 of its 3 apples, which the restored level must show again.
        SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(0, "apple");
        // The firework isn't in the state but is marked as dynamic, so it must be created anew.
        // The ghost has no such mark and no item with index 9, so it must be dropped.
        _stage.Items.Kept.AddRange(
        [
            new() { Index = 0, ItemId = "apple", Consumed = true },
            new() { Index = 1, ItemId = "apple", Position = Vector3.UnitX, Scale = 2, CurrentDynamicStep = 1, StepProgress = 0.5f },
            new() { Index = 2, ItemId = "firework", Position = Vector3.UnitZ, Scale = 1, IsDynamicItem = true },
            new() { Index = 9, ItemId = "ghost" },
        ]);
        _kept.LoadedSnapshot = new LevelRecoverySnapshot { HoleGameRecoverySnapshotData = _recovery.GetRecoverySnapshotData() };
        _kept.LoadedSnapshot.HoleGameRecoverySnapshotData.InLevelRewardsMap = new() { ["coin_s"] = [] };
        // Both controllers end the first level before the second begins, as they would between two
        // sessions.
        _recovery.DeinitializeLevel();
        _gates.DeinitializeLevel();

        // A new state and layout share nothing with the old ones, so each value found in them
        // below has come through the snapshot.
        var (state, layout) = (new HoleGameLevelState(), NewLayout());
        Begin(state, layout, apples: 2);
        Assert.Equal((3, 0.25f, new Vector3(4, 0, 5)), (state.PlayerLevel.Value, state.PlayerXp.Value, state.SpawnPosition));
        Assert.Equal(["apple True", "apple False", "firework False"], state.Items.Values.Select(item => $"{item.Id} {item.Consumed}"));
        Assert.Equal(
            (Vector3.UnitX, 2, 1, 0.5f),
            (state.Items[1].SpawnPosition, state.Items[1].SpawnScale, state.Items[1].CurrentMovementStep, state.Items[1].StepProgress));
        Assert.All(state.Items.Values, static item => Assert.True(item.DiffersFromLevelFile));
        Assert.Equal(1, _gates.GetGoalBlockerGroupData(HoleGameBlockerType.Gate, 4)!.GoalProgress);
        // The rewards must also appear in the next snapshot, or a second interruption would lose
        // them.
        Assert.Equal(["coin_s"], _recovery.GetRecoverySnapshotData().InLevelRewardsMap!.Keys);

        _recovery.DeinitializeLevel();
        // Restoring must not leave its mark on the layout: once the level ends, the gate in it
        // stands at 0 again.
        Assert.Equal(0, layout.BlockersConfigurationData!.GoalBlockerDataByType![HoleGameBlockerType.Gate][4].GoalProgress);
    }

    [Fact]
    public void WhileSomebodyBlocksTheLastPictureStays()
    {
        Begin(_stage.State, NewLayout(), apples: 1);
        _recovery.SetRecoveryBlock(true);
        // Blocked before any picture was taken, the controller has only empty data to give.
        Assert.Null(_recovery.GetRecoverySnapshotData().HoleGameLayout);
        _recovery.SetRecoveryBlock(false);
        // One release too many must not count. If it took the number of blocks to -1, the two
        // blocks and one release below would end at 0, and a new picture would be taken too early.
        _recovery.SetRecoveryBlock(false);
        var picture = _recovery.GetRecoverySnapshotData();
        _recovery.SetRecoveryBlock(true);
        _recovery.SetRecoveryBlock(true);
        _recovery.SetRecoveryBlock(false);
        // Two blocks less one release leave one, so the old picture is returned. The last release
        // makes way for a new one.
        Assert.Same(picture, _recovery.GetRecoverySnapshotData());
        _recovery.SetRecoveryBlock(false);
        Assert.NotSame(picture, _recovery.GetRecoverySnapshotData());
    }

    /// <summary>The largest hole gets no more experience.</summary>
    [Theory, InlineData(0.5f), InlineData(0)]
    public void ItemsSwallowedJustBeforeAPopupAreSaved(float experience)
    {
        Begin(_stage.State, NewLayout(), apples: 1);
        var picture = _recovery.GetRecoverySnapshotData();
        // In the row with 0 the experience gives no hint of a change, so the signal alone has to
        // cause the new picture.
        _stage.State.PlayerXp.Value = experience;
        SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(0, "apple");
        _cover.IsThere = true;
        var later = _recovery.GetRecoverySnapshotData();
        Assert.NotSame(picture, later);
        // Under the popup just one more picture is taken; without a further change it is returned
        // again.
        Assert.Same(later, _recovery.GetRecoverySnapshotData());
    }

    /// <summary>The booster's tutorial covers the board, and the player has already paid.</summary>
    [Fact]
    public void ABoosterThatIsUsedBelowAPopupIsKept()
    {
        Begin(_stage.State, NewLayout(), apples: 1);
        // This picture lacks the magnet. Returned unchanged under the popup, it would lose the
        // booster.
        _recovery.GetRecoverySnapshotData();
        _cover.IsThere = true;
        _tools.Boosters[BoosterType.Magnet] = 5;
        Assert.Equal(5, _recovery.GetRecoverySnapshotData().ActiveBoosters![BoosterType.Magnet]);
    }

    /// <summary>Otherwise each start during a level's first tutorial would add its seconds again.</summary>
    [Fact]
    public void AnHourglassThatRunsOutBelowAPopupIsNotKept()
    {
        // The hourglass is active before the level begins, so the first picture contains it.
        _tools.PreBoosters[(int)PreBoosterKind.Hourglass] = 15;
        Begin(_stage.State, NewLayout(), apples: 1);
        Assert.NotEmpty(_recovery.GetRecoverySnapshotData().ActivePreBoosters!);
        _cover.IsThere = true;
        _tools.PreBoosters.Clear();
        Assert.Empty(_recovery.GetRecoverySnapshotData().ActivePreBoosters!);
    }

    [Fact]
    public void AnHourglassWhoseLevelWasLeftAddsNothingToTheNextOne()
    {
        var added = new List<float>();
        var signals = new Listeners();
        signals.Listen<HoleGameAddTimeSignal>((float seconds) => added.Add(seconds));
        var hourglass = new HoleGameHourglassPreBoosterController();
        // The second round starts while the first delay of 0.5 seconds is still running. Only the
        // second may pay out: 15 seconds times a count of 2 makes 30.
        foreach (var count in (int[])[1, 2])
        {
            hourglass.Initialize(new HoleGameHourglassPreBoosterConfigData(15));
            hourglass.ActivateWithDelay(0.5f, count);
        }
        // One second outlasts both delays, so a leftover of the first round would have shown up by
        // now.
        _stage.Host.Run(1);
        signals.End();
        Assert.Equal([30], added);
    }

    /// <summary>While the clock is frozen, no passing second causes a save.</summary>
    [Fact]
    public void ASwallowedThingIsKeptWhileTheClockIsFrozen()
    {
        var isDue = false;
        var signals = new Listeners();
        // Each signal overwrites the flag, so the last one heard decides.
        signals.Listen<LevelRecoveryModeSaveTriggerSignal>((bool due) => { isDue = due; });
        Begin(_stage.State, NewLayout(), apples: 1);
        SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(0, "apple");
        signals.End();
        Assert.True(isDue);
    }

    [Fact]
    public void ALossIsKeptUntilThePlayerIsRevived()
    {
        Begin(_stage.State, NewLayout(), apples: 1);
        SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.BombExploded);
        // The reason is saved as a number, and BombExploded is 1.
        Assert.Equal(1, _recovery.GetRecoverySnapshotData().LoseReason);
        SignalBus.Get<LevelReviveSignal>().Invoke();
        Assert.Null(_recovery.GetRecoverySnapshotData().LoseReason);
    }

    private void Begin(HoleGameLevelState state, HoleGameLevelLayout layout, int apples)
    {
        // The apples come first so that the recovery finds items 0 and 1 to apply kept values to.
        // The gates start after the recovery has received the layout, and the level view comes
        // last.
        for (var i = 0; i < apples; i++)
            state.AddItem(new HoleGameLevelItemState("apple", default, default, 1, false, -1, -1, 0, true));
        _recovery.InitializeRecovery(state, layout);
        _gates.StartLevel(_stage, layout, state);
        _recovery.InitializeLevel(_stage.LevelView!);
    }

    /// <summary>
    /// Each call builds new objects, so the progress of one level can't reach another through a
    /// shared layout. The inner key has to equal the group's id, 4.
    /// </summary>
    private static HoleGameLevelLayout NewLayout() => new()
    {
        BlockersConfigurationData = new HoleGameBlockersConfigurationData
        {
            GoalBlockerDataByType = new()
            {
                [HoleGameBlockerType.Gate] = new()
                {
                    [4] = new HoleGameGoalBlockerGroupData
                    {
                        BlockerGroupId = 4,
                        BlockerGoalAmount = 3,
                        BlockerGoalType = "apple",
                        BlockerType = HoleGameBlockerType.Gate,
                    },
                },
            },
        },
    };

    /// <summary>
    /// Gives neutral answers throughout, so nothing from the level state affects a snapshot.
    /// </summary>
    private sealed class LevelStateStub : ILevelStateService
    {
        public bool DlbEnable => false;
        public bool SeedSelectionEnabled => false;
        public bool SegmentedLevelsEnabled => false;
        public LevelStateData? LevelStateData => null;
        public Task RequestsLevelStateData(string url, LevelStatePayload payload) => Task.CompletedTask;
        public Task LoadCachedLevelStateDataAsync() => Task.CompletedTask;
        public DynamicLevelBalancingData? GetDlbData() => null;
        public (int Regular, int Masters) CalculateOfflineLevelDistribution(int currentProgress) => default;
        public int CalculateSecondaryLevelCount() => 0;
        public string? GetCurrentLevelConfigurationName() => null;
    }

    private sealed class Tools
        : IHoleGameBoosterController, IHoleGamePreBoostersController, IHoleGamePowersItemsController, IHoleGameProducerController
    {
        public Dictionary<HoleGameItemPowerType, float> GetActivePowers => [];
        public Dictionary<HoleGameItemPowerType, float> PowersDurationConfig => [];
        public Dictionary<int, float> ActiveProducers => [];
        public Dictionary<int, ProducerItemState> ProducersState => [];
        public bool TryUseBooster(BoosterType boosterKind, float duration) => false;
        public T GetBoosterValue<T>(BoosterType type, string key, T defaultValue) => defaultValue;
        public T GetPowerValue<T>(string key, T defaultValue) => defaultValue;
        public Dictionary<BoosterType, float> Boosters { get; } = [];
        /// <summary>
        /// A copy is returned, as with the prebooster dictionary below. If a snapshot held the live
        /// dictionary, a later edit by the test would change the old picture too, and the popup
        /// tests would prove nothing.
        /// </summary>
        public Dictionary<BoosterType, float> GetActiveBoosters() => new(Boosters);
        public bool IsActive(BoosterType type) => Boosters.ContainsKey(type);
        public float FrozenSeconds => 0;
        public Dictionary<int, float> PreBoosters { get; } = [];
        public Dictionary<int, float> GetActivePreBoosters() => new(PreBoosters);
        public void ActivatePreBooster(HoleGameLevelState state, IHoleGameRecoveryController recoveryController) { }
        public void RestoreProducerState(Dictionary<int, float> activeProducers) { }
    }
}
