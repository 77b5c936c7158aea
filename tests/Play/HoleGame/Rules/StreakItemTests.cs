/*
 * Checks what the win streak controller does with the backend's settings and with the presents a
 * player brings into a level. The constructor makes the items known and wires the controller to
 * fakes. A test then raises signals or adds presents and starts a level, and reads the outcome
 * from the catalogue, the level state and the logger.
 */
using Core.NewInitializationFlow;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Tests.HoleGame.Rules;

public sealed class StreakItemTests : RulesFixture
{
    private readonly PreBoosterProviderContainer _brought;
    private readonly HoleGameWinStreakController _streak;

    public StreakItemTests()
    {
        // The controller's items have ids such as "PreboosterHourglass". They must be in the
        // catalogue before settings arrive, because the first test reads the changed values from
        // there.
        foreach (var kind in PreboosterInventoryService.Kinds)
            Know($"Prebooster{kind}");
        _brought = new PreBoosterProviderContainer(Logger);
        _brought.InitializePreBoosterLookUp([.. PreboosterInventoryService.Kinds]);
        // The streak service answers 2 when asked for the current step and true to any other call.
        // That 2 is the step expected in a normal level below.
        _streak = new HoleGameWinStreakController(
            _brought, new Lazy<IHoleGameRecoveryController>(FakeLevel.Answering<IHoleGameRecoveryController>((_, _) => null)),
            FakeLevel.Answering<IGameStateManager>((_, _) => GameState.NORMALSEQUENCE), Catalogue, Logger,
            FakeLevel.Answering<ILevelWinStreakService>((call, _) => call == nameof(ILevelWinStreakService.GetCurrentStep) ? 2 : true));
        _streak.InitializeAsync().Forget();
    }

    [Fact]
    public void AWrongNumberForOneKindLeavesTheOthersTheirs()
    {
        // The number sent as the text "15" must arrive as 15. The empty metadata of XpExtra must
        // leave its duration at 0 and must not stop Hourglass from getting its value.
        SignalBus.Get<UpdateAdminOnlyRuntimeDataSignal>().Invoke(new GameConfig
        {
            HoleGameSettings = new HoleGameSettingsConfig
            {
                BubbleStreak = new()
                {
                    [PreBoosterKind.Lightning] = new() { Metadata = new() { ["xpIncrease"] = 21 } },
                    [PreBoosterKind.Hourglass] = new() { Metadata = new() { ["timeIncrease"] = "15" } },
                    [PreBoosterKind.XpExtra] = new() { Metadata = [] },
                },
            },
        });
        SignalBus.Get<LoadingFinishedSignal>().Invoke();
        // Stopping comes before the asserts, so it also happens when one of them fails.
        _streak.DeinitializeAsync().Forget();
        Assert.Equal((15, 0), (
            Catalogue.GetConfig("PreboosterHourglass")!.TimeCapability!.TimeIncrease,
            Catalogue.GetConfig("PreboosterXpExtra")!.extraXpCapability!.Duration));
        Assert.Equal(2, Logger.Errors.Count);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 0)]
    public void TheStreakBringsItsPresents_ButNotIntoABonusLevel(bool isBonusLevel, int step)
    {
        // The presents are added in the opposite order to the one expected below, so the result
        // can't merely repeat the order of adding.
        _brought.Add(PreBoosterKind.XpExtra, PreBoosterSource.LevelWinStreak);
        _brought.Add(PreBoosterKind.Lightning, PreBoosterSource.LevelWinStreak);
        State.IsBonusLevel = isBonusLevel;
        // This amount puts two hourglasses on the board, in a bonus level as well. The presents
        // themselves show up in the animation data.
        _streak.SetAdditionalAmount(2);
        Start(_streak);
        Assert.Equal(step, _streak.StreakRewardAnimationData.Step);
        Assert.Equal(
            isBonusLevel ? [] : [PreBoosterKind.Lightning, PreBoosterKind.XpExtra],
            _streak.StreakRewardAnimationData.RewardsData.Select(present => present.Kind));
        Assert.All(
            State.Items.Values,
            item => Assert.True(item is { Id: "PreboosterHourglass", ShouldRandomizeAroundPlayer: true, IsDlbTreatment: true }));
        // Assert.All also passes on an empty board, so the count has to be checked too.
        Assert.Equal(2, State.Items.Count);
    }

    /// <summary>Otherwise a player who restarts the game before moving would get them twice.</summary>
    [Fact]
    public void PresentsThatLieOnTheBoardCountAsGiven()
    {
        _brought.Add(PreBoosterKind.Lightning, PreBoosterSource.LevelWinStreak);
        _streak.SetAdditionalAmount(1);
        Start(_streak);
        // The additional item is not enough: the answer turns true once the Lightning that was
        // brought lies on the board.
        Assert.False(_streak.GetWinStreakPreboostersCreated());
        State.AddItem(new HoleGameLevelItemState("PreboosterLightning", default, default, 1, false, -1, -1, 0, shouldRandomizePosition: false));
        Assert.True(_streak.GetWinStreakPreboostersCreated());
    }
}
