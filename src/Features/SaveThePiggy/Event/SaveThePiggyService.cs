/*
 * Runs the loop between the list of stages and a stage. A click on a stage checks it, starts the
 * game and listens for a win, a loss or a close; each of these ends the attempt and remembers why
 * the list should reopen. The next return to the lobby consumes that reason and shows the list. A
 * win also stores the stars and moves the progress on.
 */
using Data.DataBaseNS;
using Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime;
using Nelvora.Game.Ads;
using Nelvora.Game.Replication;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SecondaryProgression.Runtime;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

public interface ISaveThePiggyService
{
    void Initialize(SaveThePiggyStagesController progressionController);
    void Deinitialize();
}

/// <summary>Leads from the list of stages into a stage and back, and keeps what was won.</summary>
public sealed class SaveThePiggyService(
    ISaveThePiggyBalance balance, ISecondaryProgressionStageLoader stageLoader, ISaveThePiggyDataProvider dataProvider,
    ISaveThePiggyGameController gameController, IOfflineService offlineService, ISaveThePiggyHintController hintController, ILogger logger)
    : ISaveThePiggyService
{
    private const string Tag = SaveThePiggyStrategy.LOG_TAG;

    /// <summary>
    /// The first set lasts from Initialize to Deinitialize; the second is renewed for each attempt,
    /// so that the end of one attempt can't be handled twice.
    /// </summary>
    private readonly Listeners _signals = new(), _attempt = new();
    private SaveThePiggyStagesController _progressionController = null!;
    /// <summary>
    /// Set when a stage is left and consumed by the next return to the lobby; null means there is
    /// no list to reopen.
    /// </summary>
    private string? _pendingReopenReason;
    /// <summary>
    /// Blocks further clicks from the moment a stage is accepted until it ends or fails to start.
    /// </summary>
    private bool _isGameActive;

    /// <summary>
    /// Expects a data provider that is already initialized, as its event id and stage index are
    /// used at once.
    /// </summary>
    public void Initialize(SaveThePiggyStagesController progressionController)
    {
        _progressionController = progressionController;
        dataProvider.IsHintEnabled = hintController.CanShowHint;
        _signals.Listen<SaveThePiggyPlayStageClickedSignal>(OnPlayStageClicked, dataProvider.EventId);
        _signals.Listen<SaveThePiggyStageRestartedSignal>(OnStageRestarted);
        _signals.Listen<ReturnToLobbySignal>(OnReturnToLobby);
        _signals.Listen<SaveThePiggyDrawingStartedSignal>(OnDrawStarted);
        PreloadStages().Forget();
    }

    public void Deinitialize()
    {
        _signals.End();
        _attempt.End();
        gameController.EndAttempt();
        _pendingReopenReason = null;
        _isGameActive = false;
    }

    private async Task PreloadStages()
    {
        // A failed preload is only logged; whether a stage can be played is checked again when it
        // is clicked.
        if (!await stageLoader.PreloadLevels(dataProvider.CurrentStageIndex, dataProvider.StagesLookupCount))
            logger.Error("Failed preloading stages, check previous logs", Tag);
    }

    private void OnPlayStageClicked(int stageIndex)
    {
        if (_isGameActive)
            return;
        if (offlineService.RefuseOffline())
            return;
        try
        {
            // Missing data, an unplayable stage and an exception from StartGame itself all end in
            // the catch below, which undoes the flag and the listeners so that the next click is
            // accepted.
            var stage = dataProvider.GetStageData(stageIndex) ?? throw new InvalidOperationException("Stage data returned empty");
            if (!stage.CanBePlayed)
                throw new InvalidOperationException($"Stage {stageIndex} lacks its hint line or its metadata");
            _isGameActive = true;
            // Listening comes before the start, so that a signal raised while the game starts is
            // not missed.
            ListenToAttempt();
            gameController.StartGame(stage, dataProvider.EventId, shouldNormalize: true);
        }
        catch (Exception error)
        {
            _attempt.End();
            _isGameActive = false;
            logger.Error($"Cannot start stage, reason: {error.Message}", Tag);
            // If it couldn't be had before, the player's next try may find it.
            PreloadStages().Forget();
        }
    }

    private void ListenToAttempt()
    {
        // Ending the old listeners first makes this callable again on a restart; otherwise one win
        // would be counted twice.
        _attempt.End();
        _attempt.Listen<SaveThePiggyWinSignal>((Data.SaveThePiggyStageState _, int stars, float _) => OnStageWin(stars));
        _attempt.Listen<SaveThePiggyLoseSignal>((ISignal _) => OnStageLose());
        _attempt.Listen<SaveThePiggyCloseSignal>(OnStageClose);
    }

    /// <summary>Called when the player begins to draw. From then on, the attempt counts.</summary>
    private static void OnDrawStarted() => SignalBus.Get<SaveThePiggyCooldownStartSignal>().Invoke();

    private void OnStageWin(int stars)
    {
        // Read before AddPoints, which moves the progress on, so that the record and its
        // configuration belong to the stage just won.
        var index = _progressionController.StageIndex;
        if (dataProvider.GetStageConfig(index) is { } stage)
        {
            // In one write, so that a player at the next stage has also won this one, and its prize.
            BaseData.SaveTogether(() =>
            {
                balance.AddCompletedStage(new SaveThePiggyCompletedStage { Id = stage.Id, Index = index, Stars = stars });
                balance.ResetAttemptNum();
                _progressionController.AddPoints(1);
            });
            // Drawing has already asked for the cooldown to start, and a win takes that back. A
            // loss asks for the start again instead.
            SignalBus.Get<SaveThePiggyCooldownResetSignal>().Invoke();
            SignalBus.Get<ShowInterstitialAdSignal>().Invoke(InterstitialAdTrigger.SecondaryWin, SequenceKind.MiniGame);
        }
        else
        {
            // Without a configuration nothing is recorded and the progress stays put, but the
            // stage is still left in the usual way below.
            logger.Error($"Cannot find stage data for index {index}", Tag);
        }
        OnStageExit("GameWin");
    }

    private void OnStageLose()
    {
        SignalBus.Get<ShowInterstitialAdSignal>().Invoke(InterstitialAdTrigger.SecondaryLose, SequenceKind.MiniGame);
        SignalBus.Get<SaveThePiggyCooldownStartSignal>().Invoke();
        OnStageExit("GameLose");
    }

    private void OnStageClose() => OnStageExit("StageClosed");

    /// <summary>
    /// The common end of a win, a loss and a close. The list isn't opened here but on the return to
    /// the lobby, and the backend is asked to take the state after a win has been saved.
    /// </summary>
    private void OnStageExit(string reopenReason)
    {
        _isGameActive = false;
        _attempt.End();
        _pendingReopenReason = reopenReason;
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
    }

    /// <summary>After a stage, its list opens again when the lobby comes to it.</summary>
    private void OnReturnToLobby()
    {
        // Runs on each return, also from elsewhere, because the current stage may have changed
        // since the last preload.
        PreloadStages().Forget();
        if (_pendingReopenReason is not { } reason)
            return;
        // Cleared before the popup is asked for, so that one finished stage reopens the list once.
        _pendingReopenReason = null;
        SignalBus.Get<MiniGameShowPopupSignal>().Invoke(dataProvider.EventId, reason);
    }

    private void OnStageRestarted()
    {
        // The player goes back into the stage, so the reason left by the previous exit must not
        // open the list later.
        _pendingReopenReason = null;
        ListenToAttempt();
    }
}
