/*
 * Runs one level at a time. StartLevel builds the state from the layout, hands it to recovery and
 * the services, then creates the view and announces the start; DeinitializeLevel undoes this and
 * does nothing when no level runs. In between, each item reported as having entered the hole is
 * marked in the state by ConsumeItem and announced again as consumed, which is the signal that
 * experience and power effects react to. CurrentLevelState tells whether a level runs, since the
 * view and the layout stay set after the end.
 */
using Core.ObjectPool;
using Core.Signal;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Builds a level, turns items that fall into the hole into swallowed ones, and removes the level at its end.</summary>
public sealed partial class HoleGameController(
    IHoleGameConfiguration configuration, IObjectPool objectPool, IHoleGameService[] services,
    ITimeBaseLevelService timeBaseLevelService, IHoleGamePreBoostersController preBoostersController,
    IHoleGameRecoveryController recoveryController, ISuperBoosterService superBoosterService, IHoleGameGoalController goalController,
    ILogger logger)
    : GameService, IHoleGameController
{
    /// <summary>
    /// Holds what StartLevel subscribes to. The signals from InitializeAsync go through the other
    /// Listen, so ending a level doesn't silence them.
    /// </summary>
    private readonly Listeners _signals = new();
    private int _initialGoalItemAmount;

    public HoleGameLevelState? CurrentLevelState { get; private set; }
    public HoleGameLevelView? LevelView { get; private set; }
    public HoleGameLevelLayout? CurrentLevelLayout { get; private set; }
    public HoleGameCachedAnalyticsData? CurrentAnalyticsData { get; private set; }

    public override Task InitializeAsync()
    {
        Listen<LoadingStartedSignal>(InitializePool);
        Listen<WinScreenReturnToLobbyClickedSignal>(DeinitializeLevel);
        Listen<GameStateChangedSignal>(OnGameStateChanged);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        DeinitializeLevel();
        objectPool.Remove(Pool);
        return base.DeinitializeAsync();
    }

    public void StartLevel(HoleGameLevelLayout levelData, int levelDuration, int endTimeIndication, int levelId, bool isBonusLevel)
    {
        // Starting over a running level first removes that one, so that its services and listeners
        // don't stay beside the new ones.
        DeinitializeLevel();
        CurrentLevelLayout = levelData;
        levelData.LevelId = levelId;
        timeBaseLevelService.PrepareLevel(
            new TimeBaseLevelConfigData { duration = levelDuration, endTimeIndication = endTimeIndication, DisableAlert = isBonusLevel });
        var state = CurrentLevelState = NewState(levelData, levelDuration, isBonusLevel);
        var inChests = levelData.BlockersConfigurationData?.GetChestContents() ?? [];
        // Counts goal items on the board and in chests, because the latter join the state only
        // when their chest opens. With goals A and B, 5 A and 2 B on the board and 3 A in chests,
        // the result is 8 + 2 = 10.
        _initialGoalItemAmount = levelData.Goals.Sum(goal =>
            state.Items.Values.Count(item => item.Id == goal)
            + inChests.Where(content => content.ItemId == goal).Sum(static content => content.Amount));
        // Comes before the services, because some of them read IsRecoveryMode from the state in
        // their own StartLevel, and NewState doesn't set it.
        recoveryController.InitializeRecovery(state, levelData);
        // The view of this level doesn't exist yet: LevelView is still null or the one of the
        // level before. A service that needs it has to wait for HoleGameLevelStartedSignal.
        foreach (var service in services)
            service.StartLevel(this, levelData, state);
        CurrentAnalyticsData = HoleGameCachedAnalyticsData.Of(state, configuration.GetBombs());
        _signals.Listen<HoleGameItemEnteredHoleSignal>(ConsumeItem);
        CreateLevelView(state, levelData);
        preBoostersController.ActivatePreBooster(state, recoveryController);
        // Comes last, so that listeners find the new LevelView; the chest controller takes its
        // surface view from it at this moment.
        SignalBus.Get<HoleGameLevelStartedSignal>().Invoke(state);
    }

    public void DeinitializeLevel()
    {
        // The win screen, the return to the lobby, a new level and the shutdown can each lead
        // here, so a second call for the same level has to end at once.
        if (CurrentLevelState is not { } state)
            return;
        foreach (var service in services)
            service.DeinitializeLevel();
        // The goals were filled in during the level, and the same layout may be played again.
        if (state.IsBonusLevel)
            CurrentLevelLayout!.Goals.Clear();
        recoveryController.DeinitializeLevel();
        _signals.End();
        SignalBus.Get<HoleGameLevelUnloadSignal>().Invoke();
        if (LevelView.Alive())
        {
            // A destroyed object lives until the end of the frame, and would also react to the start of the next level.
            LevelView.SceneObject.Active = false;
            LevelView.SceneObject.Destroy();
        }
        // Cleared at the end, so that services and listeners of the unload signal can still read
        // the state while they clean up.
        CurrentLevelState = null;
    }

    public HoleGameItemView CreateExternalItem(
        string itemId, Vector3 position, Quaternion rotation, float scale, bool isDynamicItem, bool isInLevelReward, bool isInFlight)
    {
        if (CurrentLevelState is not { } state || LevelView is not { } view)
            throw new InvalidOperationException($"\"{itemId}\" can't be put on the board: no level runs");
        var item = new HoleGameLevelItemState(
            itemId, position, Angles.Of(rotation), scale, isGrouped: false, groupId: -1,
            blockerDependencyGroupId: -1, shrunkAmount: 0, shouldRandomizePosition: false)
        {
            IsDynamicItem = isDynamicItem,
            IsInLevelReward = isInLevelReward,
            IsInFlight = isInFlight,
        };
        // The item joins the state before it is shown, because ConsumeItem looks up a swallowed
        // item there by its index.
        state.AddItem(item);
        return view.ItemsView.AddDynamicItem(item);
    }

    /// <summary>Also works after the level has ended.</summary>
    public int GetInitialGoalItemAmount() =>
        CurrentLevelState is { IsBonusLevel: true } ? goalController.ExternalGoalInitialAmount : _initialGoalItemAmount;

    /// <summary>Removes the board when the player returns to the lobby, in whatever way.</summary>
    private void OnGameStateChanged(GameState before, GameState now)
    {
        if (now == GameState.LOBBY)
            DeinitializeLevel();
    }

    private HoleGameLevelState NewState(HoleGameLevelLayout layout, int duration, bool isBonusLevel)
    {
        // The smallest remaining time starts at the full duration, so that later times can only
        // lower it. A bonus level never starts with the super booster, even if that is ready.
        var state = new HoleGameLevelState
        {
            SurfaceId = layout.SurfaceId,
            SurfaceRotation = layout.SurfaceRotation,
            ModularSurfaceData = layout.ModularSurfaceData,
            SpawnPosition = layout.SpawnPosition,
            SuperBoosterActive = !isBonusLevel && superBoosterService.IsReadyToUse,
            IsBonusLevel = isBonusLevel,
            ActivePreBoosters = [],
            SmallestRemainingTime = new() { Value = duration },
            LevelDuration = duration,
        };
        foreach (var element in layout.Elements)
            state.AddItem(ItemOf(element));
        return state;
    }

    /// <summary>
    /// The position is stored twice: as the item's own place and as LayoutPosition, which together
    /// with LayoutId ties the item to its layout element.
    /// </summary>
    private static HoleGameLevelItemState ItemOf(HoleGameLevelLayoutElement element) => new(
        element.ItemId, element.Position, element.Rotation, element.Scale,
        element.IsGrouped, element.GroupId, element.BlockerDependencyGroupId, shrunkAmount: 0, shouldRandomizePosition: false)
    {
        ProducedItemIds = element.ProducedItemIds,
        LayoutId = element.Id,
        LayoutPosition = element.Position,
    };

    private void CreateLevelView(HoleGameLevelState state, HoleGameLevelLayout layout)
    {
        var view = configuration.LevelView.Clone();
        GameHost.Current.World.Add(view);
        LevelView = view.GetInChildren<HoleGameLevelView>(includeInactive: true);
        // Without a screen manager the board still exists, but neither the play screen nor the
        // view part of recovery is set up.
        if (UIContainer.Instance?.screenManager is not { } screens)
            return;
        screens.OpenScreen("HoleGamePlayScreen", new HoleGamePlayScreenArguments(state, LevelView!, layout));
        recoveryController.InitializeLevel(LevelView!);
    }

    private void ConsumeItem(int itemIndex, string itemId)
    {
        // Marked before the signal goes out, so that its listeners already see the item as
        // consumed.
        CurrentLevelState!.Items[itemIndex].Consumed = true;
        SignalBus.Get<HoleGameItemConsumedSignal>().InvokeEach(logger, itemIndex, itemId);
    }
}
