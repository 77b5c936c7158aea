using FeatureToggles.Runtime;
using Levels;
using Nelvora.Core;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Keeps one level while it is played: every few seconds, if something has changed.</summary>
public interface ILevelRecoverySaveTriggers
{
    void Init();
    void StopSaving();

    /// <summary>Does nothing while no level is being kept.</summary>
    void SaveSnapshotImmediately();
}

public sealed class LevelRecoverySaveTriggers(
    ILevelSnapshotService snapshotService, IConfigDefaultsService configDefaults, ILevelRecoverySnapshotProvider snapshotProvider,
    ILevelRecoveryModeStateProvider stateProvider, ILevelRecoverySerializer serializer, IGameStateManager gameStateManager, ILogger logger)
    : ILevelRecoverySaveTriggers, IService, IDisposable
{
    private const int UsualPeriod = 2;

    private readonly Listeners _signals = new();
    private CancellationTokenSource? _cancellationTokenSource;
    private int _waitingPeriodTime = UsualPeriod;
    private bool _triggered, _deinitialized;

    public Task InitializeAsync() => Task.CompletedTask;

    /// <summary>Stops saving, but keeps the file for the next start, since the level isn't over. A write that is running is completed.</summary>
    public Task DeinitializeAsync()
    {
        _triggered = false;
        _deinitialized = true;
        _signals.End();
        return Task.CompletedTask;
    }

    public void Dispose() => _cancellationTokenSource?.Dispose();

    public void Init()
    {
        StopSaving();
        _waitingPeriodTime = configDefaults.GetClientDefault("level_recovery_mode_save_time_seconds", UsualPeriod);
        if (!stateProvider.LevelRecoveryModeIsActive
            || gameStateManager.GameState != GameState.NORMALSEQUENCE
            || !stateProvider.ShouldStartSavingLoop)
            return;
        _cancellationTokenSource = new CancellationTokenSource();
        _triggered = true;
        _signals.Listen<LevelRecoveryModeSaveTriggerSignal>(SetTriggerStatus);
        SaveWhilePlayed(_cancellationTokenSource.Token).Forget();
    }

    public void StopSaving()
    {
        _signals.End();
        _cancellationTokenSource?.Cancel();
        _cancellationTokenSource?.Dispose();
        _cancellationTokenSource = null;
    }

    public void SaveSnapshotImmediately()
    {
        if (_cancellationTokenSource is { } running)
            SaveSnapshot(running.Token).Forget();
    }

    /// <summary>
    /// Saves again and again while the level runs. An error ends this; it starts again with the next level, or
    /// with a change that must be saved at once.
    /// </summary>
    private async Task SaveWhilePlayed(CancellationToken token)
    {
        try
        {
            await Wait.NextFrame(token);
            while (!token.IsCancellationRequested && !_deinitialized)
            {
                if (_triggered)
                {
                    await SaveSnapshot(token);
                    _triggered = false;
                }
                await Wait.Seconds(_waitingPeriodTime, token);
            }
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Failed to save level recovery snapshot. Will try again on next attempt. {error}", LevelRecoveryCons.Tag);
        }
    }

    /// <summary>Being async, this turns an error into a failed task, so that the code which has just used a booster doesn't fail.</summary>
    private async Task SaveSnapshot(CancellationToken token) =>
        await snapshotService.SaveSnapshot(serializer.Serialize(snapshotProvider.GetRecoverySnapshot()), token);

    private void SetTriggerStatus(bool isDue) => _triggered = isDue;
}
