using Core.Event;
using Core.Signal;
using Levels;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Streaks;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Keeps normal levels from their start until they are won or given up. A lost one can still go on.</summary>
public sealed class LevelRecoverySaveTriggerHandler(
    ILevelRecoverySaveTriggers triggers, ILevelSnapshotService snapshotService, ILevelRecoveryModeStateProvider stateProvider,
    IGameStateManager gameStateManager) : IService
{
    private bool IsInNormalLevel => gameStateManager.GameState == GameState.NORMALSEQUENCE;

    public Task InitializeAsync()
    {
        SignalBus.Get<OnProfileFetchedSignal>().Subscribe(FollowLevels);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        SignalBus.Get<OnProfileFetchedSignal>().Unsubscribe(FollowLevels);
        UnfollowLevels();
        UnfollowMoments();
        return Task.CompletedTask;
    }

    /// <summary>Only now the player's own switches are known.</summary>
    private void FollowLevels()
    {
        UnfollowLevels();
        if (!stateProvider.LevelRecoveryModeIsActive)
            return;
        EventManager.LevelInitializeEvent += OnStart;
        EventManager.LevelCancelledEvent += OnCancelled;
        EventManager.LevelWinEvent += OnWon;
        EventManager.LevelFailEvent += OnLost;
        EventManager.LevelReviveEvent += OnRevived;
    }

    private void UnfollowLevels()
    {
        EventManager.LevelInitializeEvent -= OnStart;
        EventManager.LevelCancelledEvent -= OnCancelled;
        EventManager.LevelWinEvent -= OnWon;
        EventManager.LevelFailEvent -= OnLost;
        EventManager.LevelReviveEvent -= OnRevived;
    }

    /// <summary>As soon as it is built: who is thrown out while the curtain opens hasn't lost it.</summary>
    private void OnStart(LevelEntranceDetails details)
    {
        if (details.gameState != GameState.NORMALSEQUENCE)
            return;
        triggers.Init();
        FollowMoments();
    }

    private void OnCancelled(LevelCancelParams cancelled) => End(cancelled.GameState);
    private void OnWon(LevelWinParams won) => End(won.GameState);

    private void End(GameState gameState)
    {
        if (gameState != GameState.NORMALSEQUENCE)
            return;
        triggers.StopSaving();
        snapshotService.CleanSnapshot();
        UnfollowMoments();
    }

    private void OnLost(LevelLostEventParams lost)
    {
        if (!IsInNormalLevel)
            return;
        triggers.SaveSnapshotImmediately();
        UnfollowMoments();
    }

    private void OnRevived(LevelReviveParams revived)
    {
        if (IsInNormalLevel)
            SaveRevivedLevel().Forget();
    }

    private async Task SaveRevivedLevel()
    {
        await Wait.EndOfFrame();
        triggers.SaveSnapshotImmediately();
        FollowMoments();
    }

    private void FollowMoments()
    {
        UnfollowMoments();
        SignalBus.Get<BoosterUsedSignal>().Subscribe(triggers.SaveSnapshotImmediately);
        SignalBus.Get<LevelWinStreakItemsCreatedSignal>().Subscribe(triggers.SaveSnapshotImmediately);
    }

    private void UnfollowMoments()
    {
        SignalBus.Get<BoosterUsedSignal>().Unsubscribe(triggers.SaveSnapshotImmediately);
        SignalBus.Get<LevelWinStreakItemsCreatedSignal>().Unsubscribe(triggers.SaveSnapshotImmediately);
    }
}
