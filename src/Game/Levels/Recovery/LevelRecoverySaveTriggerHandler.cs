/*
 * Turns the events of a normal level into calls that save its snapshot or end the saving. Once a
 * profile has been fetched and recovery mode is active, the handler subscribes to the static level
 * events. A start begins the saving loop and listens for boosters and streak items, which each
 * cause an extra save. A loss saves once more and drops those two listeners, and a revive saves
 * and restores them. A win or a cancellation stops saving, but only a cancellation removes the
 * snapshot here.
 */
using Core.Event;
using Core.Signal;
using Levels;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Streaks;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Keeps normal levels from their start until they are won or given up. A lost one can still go on.</summary>
public sealed class LevelRecoverySaveTriggerHandler(
    ILevelRecoverySaveTriggers triggers, ILevelSnapshotService snapshotService, ILevelRecoveryModeStateProvider stateProvider,
    IGameStateManager gameStateManager) : GameService
{
    private readonly Listeners _moments = new();

    private bool IsInNormalLevel => gameStateManager.GameState == GameState.NORMALSEQUENCE;

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(FollowLevels);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        UnfollowLevels();
        _moments.End();
        return base.DeinitializeAsync();
    }

    /// <summary>Called when the player's configuration has arrived, since its toggles decide whether levels are saved.</summary>
    private void FollowLevels()
    {
        // Profiles can be fetched more than once. Without this, a second fetch would subscribe
        // each handler twice, and with recovery mode now off, the old subscriptions would stay.
        UnfollowLevels();
        if (!stateProvider.LevelRecoveryModeIsActive)
            return;
        EventManager.LevelStartEvent += OnStart;
        EventManager.LevelCancelledEvent += OnCancelled;
        EventManager.LevelWinEvent += OnWon;
        EventManager.LevelFailEvent += OnLost;
        EventManager.LevelReviveEvent += OnRevived;
    }

    private void UnfollowLevels()
    {
        EventManager.LevelStartEvent -= OnStart;
        EventManager.LevelCancelledEvent -= OnCancelled;
        EventManager.LevelWinEvent -= OnWon;
        EventManager.LevelFailEvent -= OnLost;
        EventManager.LevelReviveEvent -= OnRevived;
    }

    private void OnStart(LevelEntranceDetails details)
    {
        if (details.gameState != GameState.NORMALSEQUENCE)
            return;
        // Init creates the token source without which SaveSnapshotImmediately does nothing, so it
        // comes before the listeners.
        triggers.Init();
        FollowMoments();
    }

    private void OnCancelled(LevelCancelParams cancelled)
    {
        if (cancelled.GameState != GameState.NORMALSEQUENCE)
            return;
        // The token is cancelled before the file is removed, so a write that is still running
        // removes its own file when it ends.
        StopSaving();
        snapshotService.CleanSnapshot();
    }

    /// <summary>The file stays until the win is on the disk: the level's controller removes it.</summary>
    private void OnWon(LevelWinParams won)
    {
        if (won.GameState == GameState.NORMALSEQUENCE)
            StopSaving();
    }

    private void StopSaving()
    {
        triggers.StopSaving();
        _moments.End();
    }

    private void OnLost(LevelLostEventParams lost)
    {
        if (!IsInNormalLevel)
            return;
        triggers.SaveSnapshotImmediately();
        // Only the extra listeners end. The triggers keep their token source, which the save after
        // a revive needs.
        _moments.End();
    }

    private void OnRevived(LevelReviveParams revived)
    {
        if (IsInNormalLevel)
            SaveRevivedLevel().Forget();
    }

    private async Task SaveRevivedLevel()
    {
        // The snapshot is taken at the end of the frame, so it includes what else the revive
        // changes during it.
        await Wait.EndOfFrame();
        triggers.SaveSnapshotImmediately();
        FollowMoments();
    }

    private void FollowMoments()
    {
        _moments.End();
        _moments.Listen<BoosterUsedSignal>(triggers.SaveSnapshotImmediately);
        _moments.Listen<LevelWinStreakItemsCreatedSignal>(triggers.SaveSnapshotImmediately);
    }
}
