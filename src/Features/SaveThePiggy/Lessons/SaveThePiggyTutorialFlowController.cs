/*
 * Leads a new player through three tutorial steps and keeps what was seen as flags in the
 * tutorials model. Initialize subscribes at once if the tutorial is enabled; otherwise it may wait
 * for a return to the lobby that finds it enabled. From then on signals drive the flow: the end of
 * step 1 starts the wait for the list of stages, and the end of step 2 starts the wait for a win.
 * Step 3 is shown from outside through ShowStep3Async. Deinitialize ends the listeners, a running
 * step 3 and the lobby sequence.
 */
using Core.Signal;
using Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.Nelvora.Tutorial;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;

public interface ISaveThePiggyTutorialController
{
    /// <summary>The player is to see the first stage, not the others.</summary>
    bool ShouldDisableScrollForTutorial { get; }
    void Initialize(string eventId);
    void Deinitialize();
    bool ShouldShowStep3(int stageIndex);
    /// <summary>
    /// Shows the step without checking anything, so ShouldShowStep3 has to be asked first.
    /// </summary>
    Task ShowStep3Async();
    void CancelStep3();
}

/// <summary>
/// Leads a new player from the lobby to the list of stages and into the first one, and shows how to draw. It ends when the player has won that stage.
/// </summary>
public sealed class SaveThePiggyTutorialFlowController(
    IActionSequencerService actionSequencer, TutorialsDataModel tutorials, ISaveThePiggyDataProvider dataProvider, IPopupService popups)
    : TutorialFlowControllerBase(actionSequencer), ISaveThePiggyTutorialController
{
    public const string Step1 = "STP_TutorialStep1", Step2 = "STP_TutorialStep2", Step3 = "STP_TutorialStep3";
    private const string Step1Seen = "stp_tutorial_step1_shown", Step2Seen = "stp_tutorial_step2_seen", Step3Seen = "stp_tutorial_step3_seen";

    /// <summary>
    /// One group for each wait, because they end at different times: ending the wait for a win must
    /// not end the signals that drive the steps.
    /// </summary>
    private readonly Listeners _untilUnlocked = new(), _signals = new(), _untilPopupOpens = new(), _untilWin = new();
    private readonly Turn _step3 = new();
    private string _eventId = "";
    private bool _isInitialized;

    /// <summary>
    /// True from the end of step 1 to the end of step 2, while the hand has to point at a stage
    /// that stays in place.
    /// </summary>
    public bool ShouldDisableScrollForTutorial => _isInitialized && tutorials.IsSeenFtue(Step1Seen) && !tutorials.IsSeenFtue(Step2Seen);

    public void Initialize(string eventId)
    {
        _eventId = eventId;
        if (dataProvider.IsFtueEnabled)
            Subscribe();
        else if (dataProvider.IsFtueConfigEnabled)
            _untilUnlocked.Listen<ReturnToLobbySignal>(OnReturnToLobby);
    }

    public void Deinitialize()
    {
        // Done before the check below, because the wait for the lobby runs while _isInitialized is
        // still false.
        foreach (var listeners in (Listeners[])[_untilUnlocked, _signals, _untilPopupOpens, _untilWin])
            listeners.End();
        if (!_isInitialized)
            return;
        CancelStep3();
        AbortTutorialSequence();
        _isInitialized = false;
    }

    /// <summary>
    /// Stage indexes start at 0. The flag is set by a win and not by drawing, so the answer stays
    /// true after a lost attempt.
    /// </summary>
    public bool ShouldShowStep3(int stageIndex) => _isInitialized && stageIndex == 0 && !tutorials.IsSeenFtue(Step3Seen);

    public Task ShowStep3Async() => Show(Step3, _step3.Begin());
    public void CancelStep3() => _step3.End();

    private void Subscribe()
    {
        _signals.Listen<SaveThePiggyShowTutorialSignal>(ShowTutorial);
        _signals.Listen<TutorialStepCompletedAnalyticSignal>((string id, string _, string _) => OnStepCompleted(id));
        _signals.Listen<SaveThePiggyDrawingStartedSignal>(OnDrawingStarted);
        _isInitialized = true;
        // The player may open the list of stages before the invitation comes again.
        if (ShouldDisableScrollForTutorial)
            AwaitStages();
    }

    private void OnReturnToLobby()
    {
        if (!dataProvider.IsFtueEnabled)
            return;
        // Without this, the next return to the lobby would subscribe a second time.
        _untilUnlocked.End();
        Subscribe();
        ShowTutorial();
    }

    private void ShowTutorial()
    {
        // A player past the first stage needs no lesson, so all steps count as seen. If step 2 was
        // seen but the stage isn't won, only the win is still awaited.
        if (dataProvider.CurrentStageIndex > 0)
            MarkSeen(Step1Seen, Step2Seen, Step3Seen, _eventId);
        else if (tutorials.IsSeenFtue(Step2Seen))
            AwaitWin();
        else
            StartTutorialSequence(SequenceKind.Lobby, new SaveThePiggyTutorialStep1Action(popups));
    }

    private void OnStepCompleted(string id)
    {
        switch (id)
        {
            case Step1:
                MarkSeen(Step1Seen);
                // Comes before the report: the report ends the lobby action, and the view then
                // asks for the list of stages, whose opening must find this listener.
                AwaitStages();
                ReportStep(1);
                break;
            case Step2:
                MarkSeen(Step2Seen);
                ReportStep(2);
                AwaitWin();
                break;
            case Step3:
                // Sets no flag, unlike the other steps. AwaitWin does that.
                ReportStep(3);
                break;
        }
    }

    private void AwaitStages()
    {
        // Ends an earlier wait first, so that repeated calls leave one listener and one hand.
        _untilPopupOpens.End();
        _untilPopupOpens.Listen<SaveThePiggyStagesPopupOpenedSignal>((string _) => ShowStep2(), _eventId);
    }

    private void ShowStep2()
    {
        _untilPopupOpens.End();
        Show(Step2, CancellationToken.None).Forget();
    }

    /// <summary>A player who loses the first stage sees this step again.</summary>
    private void OnDrawingStarted()
    {
        if (!ShouldShowStep3(dataProvider.CurrentStageIndex))
            return;
        // The view of step 3 closes without reporting, so its end is reported from here.
        OnStepCompleted(Step3);
        CancelStep3();
    }

    private void AwaitWin()
    {
        _untilWin.End();
        _untilWin.Listen<SaveThePiggyWinSignal>((ISignal _) =>
        {
            _untilWin.End();
            // The event id is stored as a key next to the step, here and when the tutorial is
            // skipped.
            MarkSeen(Step3Seen, _eventId);
        });
    }

    private Task Show(string step, CancellationToken token) =>
        popups.ShowAsync(new AddressableAsset(step), new SaveThePiggyTutorialPopupData(), token);

    private void MarkSeen(params ReadOnlySpan<string> keys)
    {
        foreach (var key in keys)
            tutorials.SetFtueState(key, true);
    }

    private static void ReportStep(int step) => SignalBus.Get<SaveThePiggyTutorialStepCompletedSignal>().Invoke(step);
}
