/*
 * Brings up one promotion's popup on a trigger, a click or a backend push, and its info popup on
 * request. Each way in queues a sequence that hides the banner, shows the popup and brings the
 * banner back. When the show action runs, it announces the promotion, opens the popup and waits
 * until it closes, with the level paused meanwhile. Start must be called to hear the signals, and
 * End stops them and cancels the waiting actions. The fields track what is waiting, opening and
 * open.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Promotions.Migration;
using Quillfen.Nelvora.Promotions.Runtime.Actions;
using Quillfen.Nelvora.TriggerResolver;

namespace Quillfen.Nelvora.Promotions.Runtime;

public static class PromotionTriggerUtilities
{
    /// <summary>
    /// Joins both parts into one key, such as "p1_lobby" for promotion "p1" and trigger "lobby", so
    /// that each trigger of a promotion has its own id.
    /// </summary>
    public static string GetTriggerId(string promotionId, string triggerName) => $"{promotionId}_{triggerName}";
}

/// <summary>Shows a promotion's popup when the game, the player or the backend asks for it.</summary>
public sealed class PromotionPopupOpener(
    PromotionOffers offers, IActionSequencerService actionSequencerService, IPopupService popupService, IOfflineService offlineService,
    IPromotionLiveOpModelDataProvider promotionDataProvider, IRewardClaimStrategyFactory rewardClaimStrategyFactory,
    PromotionTriggersValidatorProvider triggersValidatorsProvider, IAssetManager assetManager, ILogger logger)
{
    private const SequenceKind LobbyOrLevel = SequenceKind.Lobby | SequenceKind.Level;

    private readonly Listeners _signals = new();
    /// <summary>
    /// Null if the provider has no validator for this type; the checks below then let the promotion
    /// through.
    /// </summary>
    private readonly IPromotionTriggersValidator? _triggersValidator = triggersValidatorsProvider.GetValidator(offers.Data.Type);

    /// <summary>All actions that still wait to show the popup.</summary>
    private readonly List<IAction> _triggerActions = [];
    /// <summary>
    /// Kept so that an info request made while the popup is loading can await the same view.
    /// </summary>
    private Task<PromotionPopupView?>? _opening;
    private Task? _infoOpening;
    private PromotionInfoPopupView? _promotionInfoView;
    /// <summary>
    /// Set by End and read again once a popup has loaded, since the promotion may end in between.
    /// </summary>
    private bool _isOver;

    /// <summary>Also raised if there was nothing to show.</summary>
    public event Action? Closed;

    public bool IsOpen { get; private set; }

    /// <summary>How the open popup gives what is bought there.</summary>
    public IPromotionRewardClaimStrategy? RewardClaimStrategy { get; private set; }

    private string Id => View.Id;
    private PromotionViewData View => offers.View;

    public void Start()
    {
        // The icon and menu signals come for all promotions, so the handler compares the id
        // itself; the push and info click signals are listened to under this Id.
        _signals.Listen<IconClickedSignal>((string id) => OpenByClick(id, LiveOpConst.BadgeClicked));
        _signals.Listen<SettingBadgeButtonClickSignal>((string id) => OpenByClick(id, "Menu"));
        _signals.Listen<PushedLiveOpShowDataFetchedSignal>(OnPushed, Id);
        _signals.Listen<PromotionInfoClickedSignal>(OnInfoClicked, Id);
        _signals.Listen<PromotionInfoPopupClosedSignal>(OnInfoClosed);
    }

    /// <summary>
    /// A popup that is already open stays open; one still loading is closed as soon as it arrives.
    /// </summary>
    public void End()
    {
        _isOver = true;
        _signals.End();
        CancelAndClearTriggerActions();
    }

    public void OpenByTrigger(string triggerName)
    {
        if (_isOver || _triggersValidator?.IsValid() == false)
            return;
        if (offers.Data.DisplayTriggers.Find(entry => entry.Trigger == triggerName) is not { } trigger)
        {
            logger.Error($"Can't find trigger {triggerName} on promotion's {Id} data", PromotionLiveOp.PromotionTag);
            return;
        }
        if (IsOpen)
            return;
        // These two triggers may also show the popup during a minigame; the others are limited to
        // lobby, level and vanity.
        var where = LobbyOrLevel | SequenceKind.Vanity
            | (triggerName is TriggersConst.OutOfHammers or TriggersConst.OutOfEnergy ? SequenceKind.MiniGame : 0);
        actionSequencerService.AddAction(where, new FrequencyGameAction(
            PromotionTriggerUtilities.GetTriggerId(Id, triggerName), ImpressionOf(triggerName), trigger.Frequency,
            trigger.FirstRun, trigger.Capping, offers.Data.Priority ?? PromotionLiveOp.DefaultPriority));
    }

    private void OpenByClick(string id, string source)
    {
        if (id != Id || IsOpen)
            return;
        if (offlineService.RefuseOffline())
            return;
        // Sent only for a click that goes on to queue the popup, not for one refused because of an
        // open popup or a missing connection.
        SignalBus.Get<PromotionIconClickedSignal>().Invoke(Id, offers.Data, View);
        // The album's page has the menu, too.
        actionSequencerService.AddAction(LobbyOrLevel | SequenceKind.Album, ImpressionOf(source));
    }

    private void OnPushed(PushedLiveOpShowPayload pushed)
    {
        if (_triggersValidator?.IsValid() != false)
            actionSequencerService.AddAction(pushed.SequenceKind, ImpressionOf("backend_push"));
    }

    private static bool NeedsConnection(string source) => !OfflineModeConsts.ValidOfflineModePromotionsSource.Contains(source);

    /// <summary>
    /// Builds a new sequence for each request; the show action keeps a reference to it for a
    /// possible reopening after a purchase.
    /// </summary>
    private ActionSequence ImpressionOf(string source)
    {
        var sequence = new ActionSequence();
        SequencePromotionImpression(source, sequence);
        return sequence;
    }

    private void SequencePromotionImpression(string source, IActionSequence sequence)
    {
        // Declared before it is assigned because the lambda has to name the action it belongs to.
        RunTaskGameAction? show = null;
        show = new RunTaskGameAction(() =>
        {
            // Taken off the list as it starts, or CancelAndClearTriggerActions, called once the
            // popup is open, would cancel the very action that is showing it.
            _triggerActions.Remove(show!);
            // The connection is checked when the action runs, not when it is queued. A completed
            // task skips the popup but lets the sequence go on to restore the banner.
            return offlineService.IsOffline && NeedsConnection(source) ? Task.CompletedTask : ShowPromotionPopup(source, sequence);
        }, priority: 0);
        _triggerActions.Add(show);
        sequence.AddAction(new HideBannerAction(0));
        sequence.AddAction(show);
        sequence.AddAction(new ShowBannerAction(0));
    }

    private async Task ShowPromotionPopup(string source, IActionSequence sequence)
    {
        View.ImpressionSource = source;
        var prices = new Listeners();
        // Store prices may arrive while the popup is loading or open; the listener lasts only as
        // long as this method.
        prices.Listen<StoreProductsUpdatedSignal>(offers.Refresh);
        SignalBus.Get<LevelPauseSignal>().Invoke();
        try
        {
            // Announce refreshes the offers first, so the popup opens with current locks and
            // prices.
            Announce();
            _opening = View.PromotionPresentationHandlingStrategy!.ShowPopup<PromotionPopupView, PromotionViewData>(popupService, View);
            // A null view means that nothing was shown; the finally block still cleans up and
            // continues the level.
            if (await _opening is not { } view)
                return;
            if (view.ProgressBarView is { } bar)
                offers.ProgressBar?.InitializeBar(bar);
            SignalBus.Get<PromotionViewInitializedSignal>().Invoke(view.SceneObject);
            IsOpen = true;
            view.Gone += ForgetPopup;
            // Other requests still waiting would show the same popup again after this one.
            CancelAndClearTriggerActions();
            // Reopening adds a new impression to the same sequence, and only if the view wants
            // both to close after a purchase and to reopen.
            RewardClaimStrategy = rewardClaimStrategyFactory.Create(
                new(
                    view is { ClosePopupAfterPurchase: true, ReopenAfterPurchase: true },
                    () => SequencePromotionImpression(source, sequence),
                    sequence));
            // End may have come while the popup was loading, when there was no view to close.
            if (_isOver)
                view.Close();
            await view.UntilClosed();
        }
        finally
        {
            prices.End();
            // Runs even if Gone has already called it, so Closed can be raised twice for one popup
            // and its listeners must bear that.
            ForgetPopup();
            // This is needed even if there was nothing to show, or a paused level would never continue.
            SignalBus.Get<LevelContinueSignal>().Invoke();
        }
    }

    private void Announce()
    {
        SignalBus.Get<PromotionTriggeredSignal>().Invoke(new(View));
        // Read before MarkAsShown, so that it tells whether the promotion had been triggered
        // before this showing.
        var isKnown = promotionDataProvider.HasTriggered(Id);
        promotionDataProvider.MarkAsShown(Id);
        offers.Refresh();
        if (isKnown)
            return;
        // Only a first showing reports its unlocked offers; the Refresh above has just set their
        // locks.
        foreach (var offer in (View.OffersData ?? []).Where(static offer => !offer.IsOfferLocked.Value))
            SignalBus.Get<PromotionOfferUnlockedSignal>().Invoke(new(View, offer.OfferIndex, -1));
    }

    /// <summary>A new run of the game sweeps it away: then this promotion must give nothing beside the next one.</summary>
    private void ForgetPopup()
    {
        IsOpen = false;
        Closed?.Invoke();
    }

    private void CancelAndClearTriggerActions()
    {
        // Walks a copy, since a change to the list during the loop would make the enumeration
        // throw.
        foreach (var action in _triggerActions.ToArray())
            action.Cancel();
        _triggerActions.Clear();
    }

    private void OnInfoClicked()
    {
        // Starts only if no earlier request is still running, so repeated clicks can't create
        // several info popups at once.
        if (_infoOpening is not { IsCompleted: false })
            (_infoOpening = ShowPromotionInfoPopup()).Forget();
    }

    private async Task ShowPromotionInfoPopup()
    {
        if (View.PromotionPresentationHandlingStrategy!.GetInfoPopupAsset() is not { } asset)
        {
            logger.Error($"Info popup asset is missing for promotion {Id}", PromotionLiveOp.PromotionTag);
            return;
        }
        // The player may ask while the offer is still opening.
        if (_opening == null || await _opening is not { IsDestroyed: false } view)
            return;
        if (view.GetInfoHolder() is not { } holder)
        {
            logger.Error($"Info holder is missing for promotion {Id}", PromotionLiveOp.PromotionTag);
            return;
        }
        var made = await assetManager.InstantiateAsync(
            asset, new LogOptions(nameof(PromotionLiveOp), LogEnabled: true, PromotionLiveOp.PromotionTag), holder);
        // If the asset gave no object or the object lacks this view, the field stays null and
        // OnInfoClosed has nothing to release.
        _promotionInfoView = made.Result?.Get<PromotionInfoPopupView>();
        _promotionInfoView?.Initialize(View);
    }

    private void OnInfoClosed(PromotionViewData closed)
    {
        // The signal is heard for all promotions, so those with another id are passed over.
        if (closed.Id != Id || _promotionInfoView is not { } view)
            return;
        // Cleared before the release, so that a second closing signal finds nothing to release.
        _promotionInfoView = null;
        // The view may already have been destroyed, in which case its object isn't released here.
        if (view.Alive())
            assetManager.Release(view.SceneObject);
    }
}
