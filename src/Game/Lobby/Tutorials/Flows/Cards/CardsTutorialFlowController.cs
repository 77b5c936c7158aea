/*
 * Runs the album tutorial as a chain of queued actions. ShowAlbumFtueSignal queues the first step;
 * when its turn comes, Show opens it, and the signal of its completion makes OnStepComplete queue
 * the next one. The chain ends in Finish, after the last step or through AbortTutorialSequence if
 * a canvas closes early, can't open or the event ends. Finish also gives back the navigation that
 * the first step's completion locked, so each way out has to pass through it.
 */
using Core.Signal;
using Modules.CardsLiveOp.Runtime.Actions;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.Generic_Tutorial.LobbyTutorial.Actions;
using Nelvora.Game.Lobby.Menu;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Lobby.Tutorials.Flows.Cards;

/// <summary>Leads into the album, to a set and its prize, and back. Meanwhile no other page can be opened.</summary>
public sealed class CardsTutorialFlowController(
    IActionSequencerService actionSequencerService, TutorialFlowController<CardsTutorialFlowService> tutorialFlowController,
    IMenuNavigationService menuNavigationService, ICardsTutorialService? cardsTutorialService = null)
    : TutorialFlowControllerBase(actionSequencerService)
{
    private const SequenceKind CardsTutorialSequenceKind = SequenceKind.Lobby | SequenceKind.Album;
    private const string Step1 = "cards_ftue_step1", Step2 = "cards_ftue_step2",
        Step3 = "cards_ftue_step3", Step4 = "cards_ftue_step4", Step5 = "cards_ftue_step5";

    private static readonly Dictionary<string, CardsTutorialStepCompletePayload> _tutorialStepCompletePayloadMap = new()
    {
        [Step1] = new(3, "open_album"),
        [Step2] = new(4, "open_set"),
        [Step3] = new(5, "set_rewards_explanation"),
        [Step4] = new(6, "close_set_page"),
        [Step5] = new(7, "grand_reward_explanation"),
    };

    private Dictionary<string, IAsset> _tutorialAssets = [];
    private int _priority;
    private string _eventFtueStateKey = "";
    /// <summary>
    /// The step now open. Null while a step is still queued and after the end, which is how the
    /// handlers tell whether there is something to break off.
    /// </summary>
    private string? _shownStep;
    /// <summary>
    /// Set once a season is over; a later signal that carries false doesn't take it back.
    /// </summary>
    private bool _isTutorialEndRequested;

    public override Task InitializeAsync()
    {
        Listen<ShowAlbumFtueSignal>(TryShowCardsFtue);
        Listen<TutorialStepCompletedAnalyticSignal>(OnStepComplete);
        Listen<CardsCancelFtueSignal>(OnEventEnd);
        Listen<LobbyTutorialCompletedSignal>(OnCanvasClosed);
        return Task.CompletedTask;
    }

    private void TryShowCardsFtue(ShowAlbumFtuePayload payload)
    {
        // Starts only if the event's tutorial wasn't shown, both lists have entries and no
        // sequence is under way. Without a tutorial service it counts as not shown.
        if (cardsTutorialService?.IsFtueShown(payload.EventFtueStateKey) == true
            || payload is not { TutorialIds: { Count: > 0 } ids, TutorialAssets: { Count: > 0 } assets }
            || !IsSequenceEmpty())
            return;
        _priority = payload.Priority;
        _eventFtueStateKey = payload.EventFtueStateKey;
        InitializeTutorialSequence(payload.FeatureUnlockSequence);
        // Pairs ids and assets by position, up to the end of the shorter list. The ids must
        // differ, as ToDictionary throws on a repeated key.
        _tutorialAssets = ids.Zip(assets).ToDictionary(static pair => pair.First, static pair => pair.Second);
        AddStep(ids[0], ids[0]);
    }

    private void OnStepComplete(string stepId, string stepDescription, string source)
    {
        // Steps of other tutorials arrive here too. Their ids aren't in the map and match no case
        // below.
        if (_tutorialStepCompletePayloadMap.TryGetValue(stepId, out var payload))
            SignalBus.Get<CardsTutorialStepCompletedSignal>().Invoke(payload);
        if (_isTutorialEndRequested)
        {
            Finish();
            return;
        }
        switch (stepId)
        {
            case Step1:
                // Locked only after the first step is done, since that step is what leads into the
                // album.
                SetNavigation(isEnabled: false);
                SignalBus.Get<CardsTutorialStartedSignal>().Invoke();
                AddStep(Step2, Step2);
                break;
            case Step2:
                // Queued ahead of the next step, so that its canvas waits until a set is being
                // looked at.
                AddTutorialAction(CardsTutorialSequenceKind, new WaitForSignalAction(_priority, SignalBus.Get<SetFocusedSignal>()));
                // One canvas shows both steps.
                AddStep(Step3, Step4);
                break;
            case Step4:
                AddStep(Step5, Step5);
                break;
            case Step5:
                // Remembered only here, after the last step: a tutorial that broke off halfway can
                // be started again.
                cardsTutorialService?.SetFtueShown(_eventFtueStateKey, true);
                Finish();
                break;
        }
    }

    /// <summary>If the page closes before its steps were done, the tutorial ends, or the lobby would wait for it forever.</summary>
    private void OnCanvasClosed(string stepId)
    {
        if (stepId == _shownStep)
            AbortTutorialSequence();
    }

    /// <summary>An album that couldn't begin, or was taken back, may begin anew: then the tutorial does, too.</summary>
    private void OnEventEnd(bool isSeasonOver)
    {
        _isTutorialEndRequested |= isSeasonOver;
        // Comes before the check, because between two steps nothing is shown and yet the
        // navigation may be locked.
        SetNavigation(isEnabled: true);
        if (_shownStep == null)
            return;
        SignalBus.Get<AbortTutorialSignal>().Invoke(_shownStep);
        AbortTutorialSequence();
    }

    /// <summary>
    /// If the tutorial breaks off halfway, for instance without a connection, the player needs all buttons again to find the way back.
    /// </summary>
    protected override void AbortTutorialSequence()
    {
        base.AbortTutorialSequence();
        Finish();
    }

    /// <summary>
    /// Can run without CardsTutorialStartedSignal having been sent, for instance if the first
    /// canvas doesn't open. Listeners to the finished signal must cope with that.
    /// </summary>
    private void Finish()
    {
        _shownStep = null;
        SignalBus.Get<CardsTutorialFinishedSignal>().Invoke();
        SetNavigation(isEnabled: true);
    }

    /// <summary>
    /// The two ids differ when one canvas covers several steps: stepId is opened, and the action
    /// lasts until finalStepId is completed.
    /// </summary>
    private void AddStep(string stepId, string finalStepId)
    {
        // Forgets the step just done, so that the closing of its canvas isn't taken for breaking
        // off: after Step1 is completed, OnCanvasClosed with Step1 no longer matches.
        _shownStep = null;
        AddTutorialAction(CardsTutorialSequenceKind, new CardsTutorialFlowStepAction(_priority, () => Show(stepId), finalStepId));
    }

    private void Show(string stepId)
    {
        _shownStep = stepId;
        // An id without an asset passes null on. If nothing opens, no completion would ever come,
        // so the sequence is ended here.
        if (!tutorialFlowController.TryTriggerTutorial(_tutorialAssets.GetValueOrDefault(stepId), stepId))
            AbortTutorialSequence();
    }

    private void SetNavigation(bool isEnabled)
    {
        if (isEnabled)
        {
            menuNavigationService.EnableSwipe();
            menuNavigationService.EnableMenuItems();
            return;
        }
        menuNavigationService.DisableSwipe();
        menuNavigationService.DisableMenuItems();
    }
}
