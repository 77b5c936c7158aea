/*
 * Drives the tutorial as a chain in which the end of one step brings on the next. The start signal
 * delivers a payload, kept in _data for the event's id and the canvases. Finished steps come in as
 * analytics signals, and Queue turns the following step into an action, whose request for a canvas
 * returns to TriggerTutorialCanvas. Twice the chain pauses: after step 1 until the board reports
 * its start, and after step 5 until the reward map closes.
 */
using Core.Signal;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.MergeChainGame.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using static Quillfen.Nelvora.MiniGameLiveOp.Runtime.MiniGameConst;

namespace Nelvora.Game.Lobby.Tutorials.Flows.MergeChain;

/// <summary>Leads from the lobby to the board, and from there to the map of prizes.</summary>
public sealed class MergeChainGameTutorialController(
    IActionSequencerService actionSequencerService, TutorialFlowController<MergeChainGameTutorialFlowService> tutorialFlowController, ILogger logger)
    : TutorialFlowControllerBase(actionSequencerService)
{
    /// <summary>
    /// Ends in a zero, so step 4 becomes MergeChainFTUE_Step_04, which is also its key among the
    /// assets.
    /// </summary>
    private const string FtueStep = "MergeChainFTUE_Step_0";

    private MergeChainGameShowTutorialPayload? _data;
    private bool _skipDragTutorial, _awaitsBoard, _awaitsMap;

    public override Task InitializeAsync()
    {
        Listen<MergeChainGameShowTutorialSignal>(ShowMergeChainGameFtue);
        Listen<AddMergeChainGameActionSignal>(AddTutorialAction);
        Listen<TriggerMergeChainGameTutorialCanvasSignal>(TriggerTutorialCanvas);
        Listen<TutorialStepStartedAnalyticSignal>(OnStepStarted);
        Listen<TutorialStepCompletedAnalyticSignal>(OnStepCompleted);
        Listen<MergeChainGameInnerTutorialSkipSignal>(OnInnerTutorialSkip);
        Listen<MergeChainGameInnerTutorialStartedSignal>(OnInnerTutorialStart);
        Listen<MergeChainCloseRewardMapSignal>(OnCloseRewardMap);
        return Task.CompletedTask;
    }

    private void ShowMergeChainGameFtue(MergeChainGameShowTutorialPayload data)
    {
        _data = data;
        StartTutorialSequence(data.SequenceKind, data.StepAction, data.OverridePriority);
    }

    private void TriggerTutorialCanvas(IAsset asset, string step)
    {
        // If no canvas opens, no click can end the step, so the shown signal is sent here to
        // release the waiting action.
        if (_data == null)
            logger.Error($"Merge Chain FTUE data is null: {step}.", "chain_event");
        else if (!tutorialFlowController.TryTriggerTutorial(asset, _data.EventId))
            SignalBus.Get<MergeChainGameTutorialStepShownSignal>().Invoke();
    }

    private void OnStepStarted(string stepId, string stepDescription, string source)
    {
        // Steps 2 and 3 report their click when they start, so OnStepCompleted sends none for
        // them.
        if (stepId is MergeChainGameFtueStep2 or MergeChainGameFtueStep3)
            Clicked(stepId);
    }

    private void OnStepCompleted(string stepId, string stepDescription, string source)
    {
        // Where a case queues the next step, it does so before the signal at the end completes the
        // running one.
        switch (stepId)
        {
            case MergeChainGameFtueStep1:
                // Step 2 needs the open board, so OnInnerTutorialStart queues it.
                _awaitsBoard = true;
                Clicked(stepId);
                break;
            case MergeChainGameFtueStep2:
                if (_data != null)
                    SignalBus.Get<MiniGameTutorialSeenSignal>().Invoke(_data.EventId);
                // A skip leads from step 2 straight to 4. The flag is cleared after use, so it
                // doesn't carry over to another run.
                Queue(_skipDragTutorial ? 4 : 3);
                _skipDragTutorial = false;
                break;
            case MergeChainGameFtueStep3:
                Queue(4);
                break;
            case MergeChainGameFtueStep4:
                Queue(5);
                Clicked(stepId);
                break;
            case MergeChainGameFtueStep5:
                _awaitsMap = true;
                Clicked(stepId);
                break;
        }
        // Ends the running step, whichever tutorial the click was meant for.
        SignalBus.Get<MergeChainGameTutorialStepShownSignal>().Invoke();
    }

    private void OnInnerTutorialSkip() => _skipDragTutorial = true;

    private void OnInnerTutorialStart()
    {
        // A board opened at another time queues nothing, and a second start after step 1 doesn't
        // queue step 2 again.
        if (_awaitsBoard)
            Queue(2);
        _awaitsBoard = false;
    }

    private void OnCloseRewardMap()
    {
        // Closing the map matters only after step 5, and only once.
        if (!_awaitsMap)
            return;
        _awaitsMap = false;
        Clicked(MergeChainGameFtueStep6);
        Queue(6);
    }

    private void Clicked(string stepId)
    {
        if (_data != null)
            SignalBus.Get<MiniGameTutorialStepClicked>().Invoke(_data.EventId, stepId);
    }

    private void Queue(int step)
    {
        // Before the start signal there is no event to queue for. A step whose canvas is missing
        // is queued all the same, with a null asset, and its action completes as soon as it runs.
        if (_data is not { } data)
            return;
        var name = FtueStep + step;
        AddTutorialAction(
            SequenceKind.MiniGame,
            new MergeChainGameShowTutorialGameAction(data.OverridePriority, name, data.TutorialAssets.GetValueOrDefault(name), data.EventId));
    }
}
