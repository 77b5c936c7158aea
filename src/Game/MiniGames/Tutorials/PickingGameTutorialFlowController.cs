/*
 * Leads through the picking game's tutorial by reacting to finished steps. The start signal
 * delivers a payload, kept in _data, and begins the sequence. After step 1 the flow waits until
 * the board reports its start. Only steps 2 and 5 are then queued as actions with a canvas; for
 * steps 3, 4, 6 and 7 nothing is queued, and only their impressions are sent. Each finished step
 * also sends the shown signal, which ends the action that is running.
 */
using Core.Signal;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.PickingGame.Runtime;

namespace Nelvora.Game.Lobby.Tutorials.Flows.Picking;

/// <summary>Leads from the lobby to the board, and over the board in seven steps.</summary>
public sealed class PickingGameTutorialFlowController(
    IActionSequencerService actionSequencerService, TutorialFlowController<PickingGameTutorialFlowService> tutorialFlowController)
    : TutorialFlowControllerBase(actionSequencerService)
{
    /// <summary>
    /// The ids are compared with those in the completion signals and also serve as keys to the
    /// payload's assets, so a change here must be made in both places.
    /// </summary>
    public const string
        PickingGameFtueStep1 = "ftue_01",
        PickingGameFtueStep2 = "ftue_02",
        PickingGameFtueStep3 = "ftue_03",
        PickingGameFtueStep4 = "ftue_04",
        PickingGameFtueStep5 = "ftue_05",
        PickingGameFtueStep6 = "ftue_06",
        PickingGameFtueStep7 = "ftue_07";

    /// <summary>
    /// Stays after the last step, until another start signal replaces it.
    /// </summary>
    private PickingGameShowTutorialPayload? _data;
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
        // If no canvas opens, no click can end the step, so the waiting action is released here.
        if (_data != null && !tutorialFlowController.TryTriggerTutorial(asset, _data.EventId))
            SignalBus.Get<PickingGameTutorialStepShownSignal>().Invoke();
    }

    private void OnStepCompleted(string stepId, string stepDescription, string source)
    {
        // Before the start signal there is no event to report for, but the running step is still
        // ended below.
        if (_data is { } data)
            GoOn(stepId, data.EventId);
        // Ends the running step, whichever tutorial the click was meant for.
        SignalBus.Get<PickingGameTutorialStepShownSignal>().Invoke();
    }

    private void GoOn(string stepId, string eventId)
    {
        // A next step is passed to Clicked only where no action is queued for it, because a queued
        // action reports its own impression in Show.
        switch (stepId)
        {
            case PickingGameFtueStep1:
                // Step 2 needs the open board, so OnInnerTutorialStart queues it.
                _awaitsBoard = true;
                Clicked(eventId, PickingGameFtueStep1);
                break;
            case PickingGameFtueStep2:
                Clicked(eventId, PickingGameFtueStep2, next: PickingGameFtueStep3);
                // The event is reported as seen here already, though five more steps follow.
                SignalBus.Get<MiniGameTutorialSeenSignal>().Invoke(eventId);
                break;
            case PickingGameFtueStep3:
                Clicked(eventId, PickingGameFtueStep3, next: PickingGameFtueStep4);
                break;
            case PickingGameFtueStep4:
                // The canvas of the third step says this, too.
                Queue(PickingGameFtueStep5, assetOf: PickingGameFtueStep3);
                // Names no next step: the action queued above reports step 5, and doing it here
                // too would count it twice.
                Clicked(eventId, PickingGameFtueStep4);
                break;
            case PickingGameFtueStep5:
                Clicked(eventId, PickingGameFtueStep5, next: PickingGameFtueStep6);
                break;
            case PickingGameFtueStep6:
                Clicked(eventId, PickingGameFtueStep6, next: PickingGameFtueStep7);
                break;
            // Ends the chain: nothing is queued, and the event's listeners are told instead.
            case PickingGameFtueStep7:
                Clicked(eventId, PickingGameFtueStep7);
                SignalBus.Get<PickingGameShowInfoTutorialSignal>().Invoke(eventId);
                break;
        }
    }

    private void OnInnerTutorialStart()
    {
        // Only the first start after step 1 queues step 2. The flag is cleared either way, so
        // opening the board again has no effect.
        if (_awaitsBoard)
            Queue(PickingGameFtueStep2, assetOf: PickingGameFtueStep2);
        _awaitsBoard = false;
    }

    private static void Clicked(string eventId, string step, string? next = null)
    {
        SignalBus.Get<MiniGameTutorialStepClicked>().Invoke(eventId, step);
        if (next != null)
            SignalBus.Get<MiniGameTutorialStepImpression>().Invoke(eventId, next);
    }

    /// <summary>
    /// The step and its canvas can differ: step 5 is reported as ftue_05 but looks up ftue_03. If
    /// the key is missing, the asset is null and the action completes as soon as it runs.
    /// </summary>
    private void Queue(string step, string assetOf)
    {
        if (_data is { } data)
            AddTutorialAction(
                SequenceKind.MiniGame,
                new PickingGameShowTutorialGameAction(data.OverridePriority, step, data.TutorialAssets.GetValueOrDefault(assetOf), data.EventId));
    }
}
