/*
 * Resumes an interrupted level from its loaded snapshot, in place of opening the lobby. Initialize
 * starts ContinueLevel without waiting for it: that method listens for the level's start, turns
 * the sequencer to level actions and executes the play command. When the level reports its start,
 * the loading panel goes after a short wait. A failure on the way is logged and announced by a
 * signal one frame later.
 */
using Core.Signal;
using Levels;
using Modules.HoleGame.Runtime.Data;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels.Recovery;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Continues the interrupted level.</summary>
public sealed class LevelRecoveryModeLobbyInitializeStrategy(
    IActionSequencerService actionSequencerService, ILevelRecoveryModeStateProvider snapshotProvider,
    ILevelRecoverySnapshotTaskProvider snapshotTaskProvider, ILogger logger, IRewardMultiplierService multiplier)
    : ILobbyInitializeStrategy, IService
{
    private const float SecondsToSettle = 1;

    private readonly Listeners _signals = new();

    public Task InitializeAsync() => Task.CompletedTask;

    public Task DeinitializeAsync()
    {
        _signals.End();
        return Task.CompletedTask;
    }

    public bool CanInitialize() => snapshotProvider.IsSnapshotLoaded;
    public void Initialize() => ContinueLevel().Forget();

    private async Task ContinueLevel()
    {
        try
        {
            SignalBus.Get<LevelRecoveryFlowSignal>().Invoke("started");
            // Before the command below, so that a start raised while it executes isn't missed.
            _signals.Listen<HoleGameLevelStartedSignal>(DeactivateLoadingPanel);
            actionSequencerService.ChangeSequenceKind(SequenceKind.Level);
            // Fetched before the command and awaited after it: a failure of the task then ends in
            // the catch below.
            var played = snapshotTaskProvider.RefreshSnapshotPlayedTask();
            new PlayEndPointCommand(GameState.NORMALSEQUENCE, multiplier).Execute();
            await played;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Failed loading level recovery snapshot. User will load lobby instead. {error}", LevelRecoveryCons.Tag);
            await Wait.NextFrame();
            SignalBus.Get<LevelRecoveryFailedSignal>().Invoke();
        }
    }

    private void DeactivateLoadingPanel(HoleGameLevelState state)
    {
        // One start is enough; a later level mustn't announce the loaded app again.
        SignalBus.Get<HoleGameLevelStartedSignal>().Unsubscribe(DeactivateLoadingPanel);
        ShowLevel().Forget();
    }

    private static async Task ShowLevel()
    {
        await Wait.Seconds(SecondsToSettle);
        SignalBus.Get<LoadingPanelDisableSignal>().Invoke();
        SignalBus.Get<AppLoadedSignal>().Invoke();
        SignalBus.Get<LevelRecoveryFlowSignal>().Invoke("completed");
    }
}
