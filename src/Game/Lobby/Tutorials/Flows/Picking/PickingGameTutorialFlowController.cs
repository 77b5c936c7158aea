/*
 * Leads the player through the seven steps of the picking game's tutorial and reports each one. A
 * show signal stores the payload and starts the action sequence; canvas signals then open the
 * tutorial for the stored event. Each completed step goes through GoOn, which reports it and,
 * where needed, queues a later step. Step 2 has to wait for the board, so it is queued only when
 * the inner tutorial starts after step 1.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.PickingGame.Runtime;

namespace Nelvora.Game.Lobby.Tutorials.Flows.Picking;

/// <summary>From the lobby to the board, and over the board in seven steps.</summary>
public sealed class PickingGameTutorialFlowController(
    IActionSequencerService actionSequencerService, TutorialFlowController<PickingGameTutorialFlowService> tutorialFlowController) : TutorialFlowControllerBase(actionSequencerService)
{
    private const string Step1 = "ftue_01", Step2 = "ftue_02", Step3 = "ftue_03", Step4 = "ftue_04", Step5 = "ftue_05", Step6 = "ftue_06", Step7 = "ftue_07";

    private PickingGameShowTutorialPayload? _data;
    /// <summary>
    /// True from the end of step 1 until the inner tutorial starts.
    /// </summary>
    private bool _awaitsBoard;

    public override Task InitializeAsync()
    {
        Listen<PickingGameShowTutorialSignal>(ShowPickingGameFtue);
        Listen<AddPickingGameActionSignal>(AddTutorialAction);
        Listen<TriggerPickingGameTutorialCanvasSignal>(TriggerTutorialCanvas);
        Listen<TutorialStepCompletedAnalyticSignal>(OnStepCompleted);
        Listen<PickingGameInnerTutorialStartedSignal>(OnInnerTutorialStart);
        return Task.CompletedTask;
    }

    private void ShowPickingGameFtue(PickingGameShowTutorialPayload data)
    {
        _data = data;
        StartTutorialSequence(data.SequenceKind, data.StepAction, data.OverridePriority);
    }

    private void TriggerTutorialCanvas(IAsset asset)
    {
        // Before a show signal there is no event id to open the canvas with, so the request is
        // dropped.
        if (_data != null)
            tutorialFlowController.TryTriggerTutorial(asset, _data.EventId);
    }

    private void OnStepCompleted(string stepId, string stepDescription, string source)
    {
        // GoOn runs before the signal below, so after step 4 the action for step 5 is already
        // queued when the running step is told to end. Ids that match no case in GoOn change
        // nothing.
        if (_data is { } data)
            GoOn(stepId, data.EventId);
        // The step that runs ends with it, whatever tutorial was meant.
        SignalBus.Get<PickingGameTutorialStepShownSignal>().Invoke();
    }

    private void GoOn(string stepId, string eventId)
    {
        switch (stepId)
        {
            case Step1:
                _awaitsBoard = true;
                Clicked(eventId, Step1);
                break;
            case Step2:
                Clicked(eventId, Step2, next: Step3);
                // Sent after step 2 and not after step 7, so leaving during the later steps
                // doesn't hold it back.
                SignalBus.Get<MiniGameTutorialSeenSignal>().Invoke(eventId);
                break;
            case Step3:
                Clicked(eventId, Step3, next: Step4);
                break;
            case Step4:
                // The canvas of the third step says this, too.
                Queue(Step5, assetOf: Step3);
                Clicked(eventId, Step4);
                break;
            case Step5:
                Clicked(eventId, Step5, next: Step6);
                break;
            case Step6:
                Clicked(eventId, Step6, next: Step7);
                break;
            case Step7:
                Clicked(eventId, Step7);
                SignalBus.Get<PickingGameShowInfoTutorialSignal>().Invoke(eventId);
                break;
        }
    }

    private void OnInnerTutorialStart()
    {
        if (_awaitsBoard)
            Queue(Step2, assetOf: Step2);
        // Cleared so that another inner start doesn't queue step 2 again.
        _awaitsBoard = false;
    }

    /// <summary>
    /// Reports a step as done and, if next is given, the following one as seen: finishing ftue_02
    /// sends a click for ftue_02, then an impression for ftue_03. Steps 1 and 4 pass no next
    /// because their followers are queued as actions of their own, and step 7 is the last.
    /// </summary>
    private static void Clicked(string eventId, string step, string? next = null)
    {
        SignalBus.Get<MiniGameTutorialStepClicked>().Invoke(eventId, step);
        if (next != null)
            SignalBus.Get<MiniGameTutorialStepImpression>().Invoke(eventId, next);
    }

    private void Queue(string step, string assetOf)
    {
        // A step without an entry in TutorialAssets is still queued, with the default value in
        // place of its asset.
        if (_data is { } data)
            AddTutorialAction(SequenceKind.MiniGame, new PickingGameShowTutorialGameAction(data.OverridePriority, step, data.TutorialAssets.GetValueOrDefault(assetOf), data.EventId));
    }
}
