/*
 * Runs the partners' tutorial as up to three queued actions, for the lobby, the menu and the
 * popup. Signals about the lobby, the menu or the event's promotion lead to TryTriggerTutorial,
 * which checks that the tutorial is due and queues the actions still ahead from that place. Step
 * signals then drive the rest: they move the current area, count finished parts, store progress
 * and lock the input between steps. A run ends in Clear, directly or by way of Abort, and only
 * then can another start.
 */
using Core.Signal;
using Modules.InvitePartner.Tutorial.Actions;
using Modules.InvitePartner.Tutorial.Data;
using Modules.InvitePartner.Tutorial.Signals;
using Modules.UI.Settings.Scripts;
using Modules.UI.Settings.Signals;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.InvitePartner.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.Nelvora.Tutorial;
using UI.PopUpNs;
using UI.PopUpNs.Signals;
using UI.ScreenNS.SettingsNs;
using static Quillfen.Nelvora.InvitePartner.Runtime.InvitePartnerConstants;

namespace Modules.InvitePartner.Tutorial;

/// <summary>Only needed by the tutorial's own controller.</summary>
public sealed class InvitePartnerTutorialFlowService() : FeatureKeepsCountFlowService;

public interface IInvitePartnerTutorialFlowController
{
    /// <summary>True until the player knows the way. Until then, partners don't open by themselves.</summary>
    bool ShouldBlockTriggers { get; }
}

/// <summary>
/// Turns the tutorial's block into the answer for promotions with the partners' tag: valid once
/// part 2 is stored.
/// </summary>
public sealed class InvitePartnerTriggersValidator(IInvitePartnerTutorialFlowController tutorial) : IPromotionTriggersValidator
{
    public string ValidatorEventType => InvitePartnerTag;
    public bool IsValid() => !tutorial.ShouldBlockTriggers;
}

/// <summary>
/// Leads whoever has never seen the partners from the lobby through the menu to them, and explains them there. Other popups stay out of the way.
/// </summary>
public sealed class InvitePartnerTutorialFlowController(
    InvitePartnerProvider provider, ILegacyPopUpsProvider legacyPopUps, IInvitePartnerTutorialAssetsProvider assets,
    IInvitePartnerInputLockController inputLock, IActionSequencerService actionSequencer,
    TutorialFlowController<InvitePartnerTutorialFlowService> tutorialFlowController, TutorialsDataModel tutorials, ILogger logger)
    : TutorialFlowControllerBase(actionSequencer), IInvitePartnerTutorialFlowController
{
    /// <summary>
    /// Steps 1 to 4 are each followed by another, so the input is locked after them. Step 5 is the
    /// last, and Clear unlocks instead.
    /// </summary>
    private const int StepsWithLock = 4;

    /// <summary>
    /// The order matters: a step's number is its index here plus 1. An id that isn't listed gives
    /// -1 + 1 = 0, which the handlers take as a step that isn't theirs.
    /// </summary>
    private static readonly string[] StepIds =
    [
        TutorialIdMap.InvitePartnerFtueStep1, TutorialIdMap.InvitePartnerFtueStep2,
        TutorialIdMap.InvitePartnerFtueStep3, TutorialIdMap.InvitePartnerFtueStep4,
        TutorialIdMap.InvitePartnerFtueStep5,
    ];

    /// <summary>
    /// Refreshed by TryTriggerTutorial and kept by Clear, so that the report of step 5, sent after
    /// Clear, still has the event's id.
    /// </summary>
    private InvitePartnerEventData? _data;
    private InvitePartnerTutorialStepArea _currentArea = InvitePartnerTutorialStepArea.None;
    /// <summary>
    /// Triggered is set when the actions are queued, active only when one of the steps in StepIds
    /// starts. Clear resets both.
    /// </summary>
    private bool _isTutorialActive, _isTutorialAlreadyTriggered;
    private int _partsDone, _canvasesClosed;

    public bool ShouldBlockTriggers => !IsDone(InvitePartnerTutorialPart2);

    /// <summary>
    /// Reads _data, so TryTriggerTutorial has to refresh it first. The two flags keep a second
    /// signal from queuing the same actions again during a run.
    /// </summary>
    private bool IsDue =>
        _data is { Ftue: true }
        && !_isTutorialAlreadyTriggered
        && !_isTutorialActive
        && provider.IsButtonActive()
        && !tutorials.IsSeenFtue(InvitePartnerTag);

    public override Task InitializeAsync()
    {
        Listen<ReturnToLobbySignal>(() => TryTriggerTutorial(InvitePartnerTutorialStepArea.Lobby));
        Listen<InvitePartnerTutorialAbortSignal>(OnUnwanted);
        // Closing the popup counts as having seen the partners, even if the tutorial never ran,
        // and IsDue is false once this is stored.
        Listen<InvitePartnerPopUpClosedSignal>(() => tutorials.SetFtueState(InvitePartnerTag, true));
        Listen<HamburgerMenuAppearedSignal>(() => TryTriggerTutorial(InvitePartnerTutorialStepArea.Lobby));
        Listen<HamburgerMenuPopupOpenedSignal>(() => TryTriggerTutorial(InvitePartnerTutorialStepArea.Menu));
        Listen<PromotionTriggeredSignal>(OnPromotionTriggered);
        Listen<TutorialStepStartedAnalyticSignal>(OnStepStarted);
        Listen<TutorialStepCompletedAnalyticSignal>(OnStepCompleted);
        Listen<TriggerInvitePartnerTutorialCanvasSignal>(ShowCanvas);
        Listen<SequenceKindChangedSignal>(OnSequenceKindChanged);
        Listen<LegacyPopUpActivatedSignal>(OnPopUpActivated);
        // Cancelling only resets the state here, while the abort signal above also stops the
        // sequence.
        Listen<InvitePartnerTutorialCancelledSignal>(Clear);
        Listen<NavigationMenuChangedSignal>(OnPageChanged);
        Listen<LobbyTutorialCompletedSignal>(OnCanvasClosed);
        return Task.CompletedTask;
    }

    private bool IsDone(string part) => tutorials.GetMetaData(InvitePartnerTag, part, defaultValue: false);
    private void MarkDone(string part) => tutorials.SetMetaData(InvitePartnerTag, part, true);

    private void OnPageChanged(int page)
    {
        if (page == MenuManager.MainScreenIndex)
            TryTriggerTutorial(InvitePartnerTutorialStepArea.Lobby);
    }

    private void OnPromotionTriggered(PromotionTriggeredPayload triggered)
    {
        // _data is null until a lobby or menu signal has called TryTriggerTutorial with an event
        // there, and until then promotions are ignored.
        if (_data != null && triggered.PromotionViewData.Id == _data.EventId)
            TryTriggerTutorial(InvitePartnerTutorialStepArea.PopUp);
    }

    private void TryTriggerTutorial(InvitePartnerTutorialStepArea area)
    {
        _data = provider.Data;
        if (!IsDue)
            return;
        // Pages 0, 1 and 2 are indexed below, so a short list must stop here. A later signal can
        // try again, because nothing has been marked yet.
        if (assets.GetTutorialAssets() is not { Count: >= InvitePartnerTutorialTotalSteps } canvases)
        {
            logger.Error($"Trying to trigger invite partner tutorial in {area}, but there are no suitable assets!", InvitePartnerTag);
            return;
        }
        // A start from the lobby or the menu depends on part 2, and one from the popup on part 3.
        // If only part 1 is stored, a start from the lobby begins again with the first page.
        if (IsDone(area == InvitePartnerTutorialStepArea.PopUp ? InvitePartnerTutorialPart3 : InvitePartnerTutorialPart2))
            return;
        // Set before anything runs, since ShowCanvas ignores pages while this is false.
        _isTutorialAlreadyTriggered = true;
        var (priority, id) = (_data!.Priority, _data.EventId);
        var popUp = new InvitePartnerPopUpTutorialStepAction(canvases[2], priority, id);
        if (area == InvitePartnerTutorialStepArea.PopUp)
        {
            // Uses a sequence of its own, since the popup itself occupies the lobby's queue.
            var alone = new ActionSequence();
            alone.AddAction(popUp);
            alone.Run();
            return;
        }
        var menu = new InvitePartnerMenuTutorialStepAction(canvases[1], priority, id);
        if (area == InvitePartnerTutorialStepArea.Lobby)
        {
            var lessons = new ActionSequence();
            // A cancelled sequence must also free the input and allow a later start, which Clear
            // does.
            lessons.Cancelled += _ => Clear();
            InitializeTutorialSequence(lessons);
            StartTutorialSequence(SequenceKind.Lobby, new InvitePartnerLobbyTutorialStepAction(canvases[0], priority, id), TutorialPriority);
            AddTutorialAction(SequenceKind.Lobby, menu);
        }
        else
        {
            // What is only for the lobby waits until the menu has closed.
            StartTutorialSequence(SequenceKind.Lobby | SequenceKind.Level, menu, TutorialPriority);
        }
        AddTutorialAction(SequenceKind.Lobby, popUp);
    }

    private int TutorialPriority => provider.Data?.Priority ?? LiveOpConst.FTUE_PRIORITY;

    /// <summary>Does nothing if the tutorial was cancelled while the popup was loading.</summary>
    private void ShowCanvas(IAsset asset)
    {
        if (_data != null && _isTutorialAlreadyTriggered && !tutorialFlowController.TryTriggerTutorial(asset, _data.EventId))
            Abort();
    }

    /// <summary>If the page closes before the tutorial's part was done, the tutorial ends, or the lobby would wait for it forever.</summary>
    private void OnCanvasClosed(string id)
    {
        // Example from the lobby: step 1 is done, then its page closes, so 1 > 1 is false and the
        // run goes on. If the page closes with the step undone, 1 > 0 aborts. Once step 5 is done,
        // Clear has reset the flag, so a page that closes after it is ignored.
        if (_isTutorialAlreadyTriggered && id == _data?.EventId && ++_canvasesClosed > _partsDone)
            Abort();
    }

    private void OnStepStarted(string id, string description, string source)
    {
        var step = Array.IndexOf(StepIds, id) + 1;
        _isTutorialActive = step > 0;
        if (!_isTutorialActive)
            return;
        if (step == 1)
            legacyPopUps.CloseAllLegacyPopUps().Forget();
        // Steps 4 and 5 are on the popup's page too, so the area stays as step 3 left it.
        _currentArea = step switch
        {
            1 => InvitePartnerTutorialStepArea.Lobby,
            2 => InvitePartnerTutorialStepArea.Menu,
            3 => InvitePartnerTutorialStepArea.PopUp,
            _ => _currentArea,
        };
        inputLock.Unlock();
        if (UIContainer.Instance?.menuManager is { } menu && menu.CurrentScreenIndex != MenuManager.MainScreenIndex)
            menu.OpenPageSlowly(MenuManager.MainScreenIndex);
        Report(step, description, source, hasStarted: true);
    }

    private void OnStepCompleted(string id, string description, string source)
    {
        var step = Array.IndexOf(StepIds, id) + 1;
        if (step is 1 or 2)
            _partsDone++;
        switch (step)
        {
            case 0:
                return;
            case 1:
                // Set before the signal, because the menu may open in answer to it, and KeepAway
                // spares the menu only in this area.
                _currentArea = InvitePartnerTutorialStepArea.Menu;
                SignalBus.Get<InvitePartnerLobbyTutorialCompletedSignal>().Invoke();
                MarkDone(InvitePartnerTutorialPart1);
                break;
            case 2:
                SignalBus.Get<InvitePartnerMenuTutorialCompletedSignal>().Invoke();
                _currentArea = InvitePartnerTutorialStepArea.PopUp;
                MarkDone(InvitePartnerTutorialPart2);
                break;
            case 5:
                SignalBus.Get<InvitePartnerPopUpTutorialCompletedSignal>().Invoke();
                MarkDone(InvitePartnerTutorialPart3);
                Clear();
                break;
        }
        // The player may tap while the tutorial is being cancelled.
        if (step <= StepsWithLock && _isTutorialAlreadyTriggered)
            inputLock.Lock();
        Report(step, description, source, hasStarted: false);
    }

    private void Report(int step, string description, string source, bool hasStarted) =>
        SignalBus.Get<InvitePartnerTutorialStepSignal>().Invoke(new(_data?.EventId ?? "", step, description, source, hasStarted));

    /// <summary>Away from the lobby there is nothing left to point at.</summary>
    private void OnSequenceKindChanged(SequenceKind kind)
    {
        // With Lobby and Level together the flag is still there and the tutorial goes on. With
        // Level alone it ends.
        if (!kind.HasFlag(SequenceKind.Lobby) && _data != null && _isTutorialActive)
            Abort();
    }

    private void OnUnwanted()
    {
        if (_isTutorialAlreadyTriggered)
            Abort();
    }

    private void Abort()
    {
        // The page is told by id first, then the queued actions go, and the state is reset last.
        // Clear may run twice here, through the sequence's Cancelled event too, so it should only
        // set fixed values and unlock.
        SignalBus.Get<AbortTutorialSignal>().Invoke(_data?.EventId ?? "");
        AbortTutorialSequence();
        Clear();
    }

    private void Clear()
    {
        _isTutorialActive = false;
        _isTutorialAlreadyTriggered = false;
        _currentArea = InvitePartnerTutorialStepArea.None;
        _partsDone = 0;
        _canvasesClosed = 0;
        // Without this the input would stay locked when a run ends between two steps.
        inputLock.Unlock();
    }

    private void OnPopUpActivated(PopUp popUp)
    {
        if (_isTutorialActive)
            KeepAway(popUp).Forget();
    }

    /// <summary>
    /// Closes popups that open during the tutorial, except for the menu to which it leads. The tutorial reaches
    /// the menu one frame after that has opened.
    /// </summary>
    private async Task KeepAway(PopUp popUp)
    {
        // The flag and the area are read after the wait, since the tutorial may end or move on to
        // the menu within that frame.
        await Wait.NextFrame();
        if (_isTutorialActive && !(_currentArea == InvitePartnerTutorialStepArea.Menu && popUp.GetName() == HamburgerMenuPopup.ScreenName))
            UIContainer.Instance?.screenManager?.CloseScreen(popUp.GetName());
    }
}
