/*
 * Drives the popups of one album through the sequencer and the popup service. Initialize stores
 * the album's data and subscribes, SubscribeOnStart adds the lobby listeners, and DeInitialize
 * ends both. The start path queues the unlock or start popup and the packs, and is repeated on
 * lobby returns until one run completes without being cancelled. The completion path turns set and
 * album signals into one task for each reward key, pays it if needed, and shows the tasks in a
 * lobby sequence or through PostRewardTask. Two flags keep a second set or card popup from opening
 * over the first.
 */
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Actions;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.Nelvora.UI.Runtime;

namespace Modules.CardsLiveOp.Runtime;

/// <summary>Decides what one album shows and when: its first popups, its sets and cards, and the celebration of completed ones.</summary>
public sealed class AlbumViewController(
    IPopupService popupService, IActionSequencerService sequencer, IPostRewardsRegistrationService postRewards,
    IClaimableClientRewardsService claimed, IConfigDefaultsService configDefaults, ICardsTutorialService tutorials,
    IUIContainerService uiContainer, CardViewPool cardViewPool, Container container, CardsActiveEvent albums)
    : IPostClaimRewardHandler
{
    private static readonly string[] TutorialSteps =
        [CardsLiveOpConst.TutorialStep1, CardsLiveOpConst.TutorialStep2, CardsLiveOpConst.TutorialStep3, CardsLiveOpConst.TutorialStep5];

    /// <summary>
    /// Two groups, because the start listeners end as soon as the first popups were shown, while
    /// the others stay until DeInitialize.
    /// </summary>
    private readonly Listeners _signals = new(), _starts = new();
    /// <summary>
    /// Holds what is still to be celebrated, with no reward key twice. It is emptied in
    /// OnPostRewardTaskComplete, not when a lobby sequence completes.
    /// </summary>
    private readonly List<AlbumMilestoneCompletionFlowTask> _completions = [];
    /// <summary>
    /// Begins as a completed task, so that the first run isn't taken for one that is still going
    /// on.
    /// </summary>
    private Task _celebration = Task.CompletedTask;
    /// <summary>
    /// This and the fields below have no usable value before Initialize.
    /// </summary>
    private CardsAssetsController _assets = null!;
    private AlbumViewData _viewData = null!;
    private AlbumSeasonDataModel _season = null!;
    private CardsLiveOpData _liveOpData = null!;
    private CardsTradingViewData _trading = null!;
    private CancellationToken _token;
    private string _eventId = "";
    private PopupViewBase? _setsPopup, _cardPopup;
    /// <summary>
    /// The two flags are set before a popup has loaded, when its field is still null. The third
    /// remembers that the start ended without any cards for the tutorial.
    /// </summary>
    private bool _isShowingSet, _isShowingCard, _lessonLacksCards;

    public int Priority => configDefaults.GetClientDefault(CardsLiveOpConst.CardsPostRewardsPriority, 0);
    /// <summary>
    /// Each read starts a new run over the tasks, so read it once and keep the task.
    /// </summary>
    public Task PostRewardTask => RunCompletionFlowTasksSequentially();

    private int EventPriority => _liveOpData.Priority ?? 0;

    public void Initialize(
        string eventId, CardsAssetsController assets, AlbumViewData viewData, AlbumSeasonDataModel season,
        CardsLiveOpData liveOpData, CardsTradingViewData trading, CancellationToken token)
    {
        _eventId = eventId;
        _assets = assets;
        _viewData = viewData;
        _season = season;
        _liveOpData = liveOpData;
        _trading = trading;
        _token = token;
        // The fields above are filled first, since the handlers registered from here on read them.
        postRewards.Register(this);
        // Clicks on sets and cards aren't bound to an event id here, so IfOnPage drops those that
        // belong to another album.
        _signals.Listen<SetIconClickedSignal>((SetViewData set) => IfOnPage(() => OnSetIconClicked(set)));
        _signals.Listen<SetPopupCloseButtonClickedSignal>(OnSetPopupCloseButtonClicked);
        _signals.Listen<CardPopupOpenSignal>((CardViewData card, Color color) => IfOnPage(() => OnCardPopupOpen(card, color)));
        _signals.Listen<CardPopupCloseSignal>(OnCardPopupClose);
        _signals.Listen<CardsEventActivationSignal>((CardsLiveOpData _) => RunEventStartSequence(), eventId);
        _signals.Listen<AlbumSetCompletedSignal>(OnSetComplete, eventId);
        _signals.Listen<AlbumCompletedSignal>(OnAlbumComplete, eventId);
        _signals.Listen<AlbumViewDataInitializedSignal>(RunCompletionTasksInSequencer, eventId);
    }

    /// <summary>Popups that weren't shown when the album began are shown at the next return to the lobby, also from a daily puzzle.</summary>
    public void SubscribeOnStart()
    {
        _starts.Listen<ReturnToLobbySignal>(RunEventStartSequence);
        _starts.Listen<OnDailyPuzzleScreenDeselectedSignal>(RunEventStartSequence);
        // Kept in the longer-lived group: milestones can be completed long after the start popups
        // are done.
        _signals.Listen<ReturnToLobbySignal>(RunCompletionTasksInSequencer);
    }

    public void OnLiveOpDataUpdate(CardsLiveOpData liveOpData) => _liveOpData = liveOpData;

    public void DeInitialize()
    {
        postRewards.UnRegister(this);
        // The album may be taken back while these are open, and their crosses only reach this controller.
        foreach (var popup in (PopupViewBase?[])[_cardPopup, _setsPopup])
        {
            if (popup.Alive())
                popup.Close();
        }
        _signals.End();
        _starts.End();
    }

    public void OnPostRewardTaskComplete() => _completions.Clear();

    // The first popups

    /// <summary>At a start, the cards of packs that were never opened come later than the lesson, which needs them.</summary>
    public void OnSilentClaimCompleted()
    {
        RunCompletionTasksInSequencer();
        if (!_lessonLacksCards)
            return;
        // Cleared before the start runs again. If that run also ends without cards and the
        // tutorial is still unshown, its completion handler sets the flag once more.
        _lessonLacksCards = false;
        RunEventStartSequence();
    }

    private void RunEventStartSequence()
    {
        var key = _liveOpData.EventKey;
        // An album of priority 3 keeps 3 once its tutorial was shown; until then FtuePriority is
        // added. A missing priority counts as 0.
        var priority = EventPriority + (tutorials.IsFtueShown(key) ? 0 : CardsLiveOpConst.FtuePriority);
        var sequence = CreateStartSequence(key, priority);
        sequencer.AddAction(SequenceKind.Lobby, sequence);
        StartFtueFlow(sequence, priority, key);
    }

    private void StartFtueFlow(ActionSequence sequence, int priority, string eventFtueStateKey)
    {
        if (!configDefaults.GetToggle(CardsLiveOpConst.TutorialToggle))
            return;
        // Names and assets are sent as two lists in the same order, so a step and its asset share
        // an index. Both must come from TutorialSteps.
        List<IAsset> steps = [.. TutorialSteps.Select(step => _assets.GetCardsLiveOpAsset(step)!)];
        SignalBus.Get<ShowAlbumFtueSignal>().Invoke(new ShowAlbumFtuePayload(sequence, priority, [.. TutorialSteps], steps, eventFtueStateKey));
    }

    /// <summary>Shows the start of the album, and then the first packs.</summary>
    private ActionSequence CreateStartSequence(string key, int priority)
    {
        var (sequence, isPutOff) = (new ActionSequence { Priority = priority }, false);
        // A cancelled sequence may still report completion. The flag then keeps the start
        // listeners alive, so the next lobby return queues a fresh sequence.
        sequence.Cancelled += _ => isPutOff = true;
        sequence.Completed += _ =>
        {
            if (isPutOff)
                return;
            _starts.End();
            // Evaluated at completion and not when the sequence is built, since cards may arrive
            // in between.
            _lessonLacksCards = _viewData.UniqueCollectedCardsAmount.Value == 0 && !tutorials.IsFtueShown(key);
        };
        // The choice of popup is made now, when the sequence is built, and not when its turn
        // comes.
        sequence.AddAction(GetRelevantActivationPopupAction(key));
        if (_assets.GetCardsLiveOpAsset(CardsLiveOpConst.SeasonalPack) is { } packs)
            sequence.AddAction(new CardsSeasonalPackPopupAction(packs, _liveOpData, _token, priority));
        return sequence;
    }

    /// <summary>
    /// Until the unlock popup was shown for this event key it comes first; afterwards the start
    /// action takes its place and also receives the asset for a repeated album.
    /// </summary>
    private GameAction GetRelevantActivationPopupAction(string key) => tutorials.IsFeatureUnlockPopupShown(key)
        ? new CardsEventStartAction(
            _eventId, _assets.GetCardsLiveOpAsset(CardsLiveOpConst.ReCompletePopup), _assets.GetCardsLiveOpAsset(CardsLiveOpConst.StartPopup),
            _liveOpData.Config.GrandPrize, _liveOpData.SubEventIndex, _token, EventPriority)
        : new CardsUnlockedPopupAction(_assets.GetCardsLiveOpAsset(CardsLiveOpConst.UnlockPopup), key, _eventId, _token, EventPriority);

    // Sets and cards

    /// <summary>Another album may run beside the one that the player looks at.</summary>
    private void IfOnPage(Func<Task> show)
    {
        // Compares with the active album of CardsActiveEvent, whose id is empty when no album is
        // active.
        if (albums.EventId == _eventId)
            show().Forget();
    }

    /// <summary>Nothing else can be touched until the set is there.</summary>
    private async Task OnSetIconClicked(SetViewData set)
    {
        if (_isShowingSet)
            return;
        // Set ahead of the first await, so a second tap during loading is ignored.
        _isShowingSet = true;
        try
        {
            await uiContainer.RunBlockedAction(async () =>
            {
                await cardViewPool.Warmup(set);
                // The popup gets the whole ordered list and the position of the tapped set, not
                // just that set.
                _setsPopup = await Show(CardsLiveOpConst.SetPopupAsset, new SetsHolderViewData(_viewData.SetsInOrder, set.Position));
            });
        }
        finally
        {
            // If the asset is missing or the loading throws while no popup is held, the flag falls
            // back to false and the next tap can try again.
            _isShowingSet = _setsPopup != null;
        }
    }

    private void OnSetPopupCloseButtonClicked()
    {
        _setsPopup?.Close();
        _setsPopup = null;
        _isShowingSet = false;
    }

    private async Task OnCardPopupOpen(CardViewData card, Color color)
    {
        if (_isShowingCard)
            return;
        _isShowingCard = true;
        try
        {
            _cardPopup = await Show(CardsLiveOpConst.CardPopupAsset, new CardPopupViewData(card, color, _trading));
        }
        finally
        {
            // Follows the same rule as for sets: without a popup, the next tap is let through.
            _isShowingCard = _cardPopup != null;
        }
    }

    private void OnCardPopupClose()
    {
        _cardPopup?.Close();
        _cardPopup = null;
        _isShowingCard = false;
    }

    /// <summary>
    /// Gives null if the asset isn't known or the shown view isn't a PopupViewBase. Callers use
    /// that to reset their flags.
    /// </summary>
    private async Task<PopupViewBase?> Show<T>(string asset, T data)
    {
        if (_assets.GetCardsLiveOpAsset(asset) is not { } popup)
            return null;
        var shown = await popupService.ShowAsync(popup, data, _token) as PopupViewBase;
        // The album was taken back while this opened.
        if (_token.IsCancellationRequested && shown.Alive())
            shown.Close();
        return shown;
    }

    public Task CloseOpenPopupsAndScreen()
    {
        // Takes the popups as they are now. The flags are reset without waiting for the closure;
        // the returned task ends when it completes or is cancelled.
        var closure = new AlbumClosureAction(0, _cardPopup, _setsPopup);
        _isShowingCard = false;
        _isShowingSet = false;
        return UntilDone(closure, SequenceKind.Lobby | SequenceKind.Album);
    }

    // What was completed

    private void OnSetComplete(AlbumSetCompleteSignalPayload payload)
    {
        if (_assets.GetCardsLiveOpAsset(CardsLiveOpConst.CompletionPopupAsset) is not { } popup)
            return;
        var set = _viewData.SetsData[payload.SetId];
        AddCompletionFlowTask(
            popup,
            new AlbumCompletePopupData(
                RewardKeyOf(set.SetId), set.Rewards, payload.LiveOpData, AlbumThemeImage: null, set, CompletionPopupType.SetCompleted, set.SetId));
    }

    private void OnAlbumComplete(CardsLiveOpData liveOpData)
    {
        var album = liveOpData.Analytics.AlbumId ?? "";
        // The celebration of the album needs the theme picture besides the popup, while that of a
        // set needs the popup alone.
        if (_assets.GetCardsLiveOpAsset(CardsLiveOpConst.CompletionPopupAsset) is { } popup
            && _assets.GetCardsLiveOpAsset(CardsLiveOpConst.AlbumCompleteThemeImage) is { } theme)
            AddCompletionFlowTask(
                popup,
                new AlbumCompletePopupData(
                    RewardKeyOf(album), liveOpData.Config.GrandPrize, liveOpData, theme,
                    SetViewData: null, CompletionPopupType.AlbumCompleted, album));
    }

    /// <summary>
    /// Event and type are the same for all milestones of this album, so the set id or album id is
    /// what tells their keys apart.
    /// </summary>
    private string RewardKeyOf(string milestone) =>
        LiveOpsUtility.GetLiveOpsClientRewardsId(_liveOpData.EventType, _liveOpData.EventSubType, _eventId, milestone);

    private void AddCompletionFlowTask(IAsset popupAsset, AlbumCompletePopupData data)
    {
        var isPaid = claimed.IsRewardAlreadyClaimed(data.RewardKey);
        // Complete sets are reported at each refresh, so repeats end here. Paid and seen is
        // skipped, as is a key already in the list. Paid but unseen is queued without paying, for
        // instance after a restart before the popup. Unpaid is paid and queued.
        if ((isPaid && !_season.IsUnseen(data.RewardKey)) || _completions.Exists(known => known.RewardKey == data.RewardKey))
            return;
        var task = new AlbumMilestoneCompletionFlowTask(popupAsset, data, _season);
        // Must come before Pay and RunTask, so that the task has its injected members when they
        // run.
        container.Inject(task);
        if (!isPaid)
            task.Pay();
        _completions.Add(task);
    }

    private async Task RunCompletionFlowTasksSequentially()
    {
        // Works on a copy, because a milestone may be added or the list cleared during an await,
        // and changing a list while it is enumerated throws.
        foreach (var task in _completions.ToArray())
            await task.RunTask();
    }

    private void RunCompletionTasksInSequencer() => RunCompletionTasksInSequencerAsync().Forget();

    /// <summary>
    /// Completes when the player has seen all celebrations. If the player leaves the lobby first, they are shown on the
    /// next visit; the next round waits for that.
    /// </summary>
    public Task RunCompletionTasksInSequencerAsync()
    {
        // With nothing to show, this is the last run's task, or the completed one from the
        // beginning. During a run, callers share its task instead of queueing a second sequence.
        if (_completions.Count == 0 || !_celebration.IsCompleted)
            return _celebration;
        var done = new TaskCompletionSource();
        _celebration = done.Task;
        // The sequence is built inside the callback, so milestones added between queueing and the
        // call are shown too.
        sequencer.AddPrize(SequenceKind.Lobby, () =>
        {
            var sequence = new ActionSequence { Priority = EventPriority, IsInterruptible = true };
            foreach (var task in _completions)
                sequence.AddAction(new AlbumCompletionFlowAction(task, EventPriority));
            // Cancelling isn't handled here, in contrast to UntilDone: an interrupted celebration
            // leaves the task open, and those who wait for it go on waiting.
            sequence.Completed += _ => done.TrySetResult();
            return sequence;
        });
        return _celebration;
    }

    private Task UntilDone(IAction action, SequenceKind where)
    {
        var done = new TaskCompletionSource();
        // Subscribed before the action is queued, so that one which ends at once isn't missed.
        // Whichever event comes second has no effect, as TrySetResult then just returns false.
        action.Completed += _ => done.TrySetResult();
        action.Cancelled += _ => done.TrySetResult();
        sequencer.AddAction(where, action);
        return done.Task;
    }
}
