/*
 * Gives a promotion's offers to a fixed row of views and keeps track of which offer stands first
 * and how many remain. Initialize stores the data, fills the views, and only then subscribes to
 * signals, so a refused layout stops before listening. Signals about purchases set or clear the
 * flags that CloseInternal checks, and a close asked for too early is carried out when the
 * blocking step ends. The views and holders must already be in their lists, in matching numbers.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>
/// Shows the offers of one promotion. A request to close it waits until a running purchase and its animation have ended. This popup has a fixed
/// number of places; when the first offer is used up, the next one moves in.
/// </summary>
public partial class PromotionPopupView : PopupViewBase, IPopupDataInitializable<PromotionViewData>
{
    protected const string Tag = "promotions";
    private const string LayoutTag = "Promotion", CloseButton = "X";
    private const string ToAvoidIssues = " but experienced an exception, closing promotion to avoid unexpected issues.\n";

    /// <summary>
    /// Views are reused: after a move, the view of the first offer shows a later one. Use CellIndex
    /// for the place and OfferIndex for the offer, not the position in this list.
    /// </summary>
    protected readonly List<PromotionOfferView> _offersView = [];

    /// <summary>The uppermost first.</summary>
    protected readonly List<OfferHolderView> _offersHolders = [];
    protected TimerView? _timer;

    /// <summary>
    /// Moves all offers up by one place. It must call <see cref="OnRootOfferMoved"/> when the first is out of sight, and
    /// <see cref="OnMoveAnimationFinished"/> at its end.
    /// </summary>
    protected ScenarioBase? _moveOffersScenario;
    protected ScenarioBase? _resetOffersScenario, _eventCompletedScenario;
    protected CollectablesView? _collectablesView;
    protected float _promotionConsumedCloseDelay = 1;
    protected MilestoneProgressBarView? milestoneProgressBarView;
    protected SceneObject? infoHolder;
    protected Sprite? milestoneIcon;

    private AssetWarmup _warmup = null!;
    /// <summary>
    /// The index of the offer in the first place, the index of the furthest unlocked offer, and the
    /// number not yet claimed. The last one falls when a claim show ends, not at the purchase.
    /// </summary>
    private int _rootOfferIndex, _unlockedOfferIndex, _offersLeftToConsume;
    /// <summary>
    /// The two "Playing" and "InProgress" flags hold a close back; the two "closeQueued" flags
    /// remember that one was asked for meanwhile.
    /// </summary>
    private bool _isClaimingOfferPlaying, _closeQueuedForAnimationFinish,
        _isOfferPurchaseInProgress, _closeQueuedForPurchaseFinish, _eventAlreadyCompleted;

    /// <summary>Raised when the popup was closed or removed with all other screens.</summary>
    public event Action? Gone;

    public bool ClosePopupAfterPurchase { get; protected set; }
    public bool ReopenAfterPurchase { get; protected set; } = true;
    public MilestoneProgressBarView? ProgressBarView => milestoneProgressBarView;

    protected ILogger Logger { get; private set; } = null!;
    protected PromotionViewData Data { get; private set; } = null!;

    /// <summary>How many offers are used up.</summary>
    protected virtual int OffersCompleted => Offers.Length - _offersLeftToConsume;

    private PromotionOfferViewData[] Offers => Data.OffersData ?? [];

    [Inject]
    public void Inject(ILogger logger, AssetWarmup warmup) => (Logger, _warmup) = (logger, warmup);

    /// <summary>The place where the explanation opens.</summary>
    public SceneObject? GetInfoHolder() => infoHolder;

    public virtual void Initialize(PromotionViewData data)
    {
        // Stored before anything else, because the steps below and the signal handlers read it.
        Data = data;
        OnPopupOpen();
        if (!InitializeOffers())
            return;
        _timer?.BindTimer(data.TimeLeft);
        SubscribeToSignals();
        SignalBus.Get<PromotionDisplayedSignal>().Invoke(new(data, GetVisibleOffers()));
        if (data.ProgressBar is { } bar)
            milestoneProgressBarView?.Initialize(bar);
        // Called directly for an event that was completed before the popup subscribed to its
        // changes.
        HandleEventCompleted(data.EventCompleted.Value);
    }

    public override void Close()
    {
        // Reports a press of the close button, so code that closes the popup for other reasons
        // calls CloseInternal instead.
        SignalBus.Get<PromotionButtonClickedSignal>().Invoke(Data, CloseButton);
        CloseInternal();
    }

    public void OnInfoClicked() => SignalBus.Get<PromotionInfoClickedSignal>().Invoke(Data.Id);

    /// <summary>For a look whose own purchase show ends later than the purchase.</summary>
    public void OnPurchaseProcessFinished() => EndPurchase();

    /// <summary>
    /// Looks up by place, which changes with each move; the lookups by index and id follow the
    /// offer. Each gives null if no view matches.
    /// </summary>
    public PromotionOfferView? GetOfferViewAtCell(int cell) => _offersView.Find(view => view.CellIndex == cell);
    public PromotionOfferView? GetOfferViewAtIndex(int offerIndex) => _offersView.Find(view => view.OfferIndex == offerIndex);
    public PromotionOfferView? GetOfferViewWithId(string offerId) => _offersView.Find(view => view.OfferId == offerId);
    public PromotionOfferViewData? GetOfferDataAtIndex(int offerIndex) => Array.Find(Offers, offer => offer.OfferIndex == offerIndex);
    public PromotionOfferViewData? GetOfferDataWithId(string offerId) => Array.Find(Offers, offer => offer.OfferId == offerId);

    protected virtual void OnPopupOpen()
    {
        if (Data.Sprites is { } sprites)
            _warmup.Warmup(sprites).Forget();
    }

    protected virtual void SubscribeToSignals()
    {
        Listen<PromotionClosePopupSignal>((PromotionClosePopupPayload payload) => When(payload.PromotionId, CloseInternal));
        // Set from the signal and not from the tap, so a tap that starts no purchase doesn't hold
        // the popup open.
        Listen<PromotionViewOfferPurchaseStartedSignal>(
            (PromotionViewOfferPurchasedPayload payload) => When(payload.PromotionViewData.Id, () => _isOfferPurchaseInProgress = true));
        Listen<PromotionViewOfferPurchasedSignal>(
            (PromotionViewOfferPurchasedPayload payload) => When(payload.PromotionViewData.Id, () => OnPurchased(payload.OfferId).Forget()));
        Listen<PromotionViewOfferPurchaseFailedSignal>(
            (PromotionViewOfferPurchasedPayload payload) => When(payload.PromotionViewData.Id, EndPurchase));
        Listen<PromotionViewOfferPurchaseFailedOutOfCoinsSignal>(
            (PromotionViewOfferPurchasedFailedOutOfCoinsPayload payload) => When(
                payload.PromotionViewData.Id, () => OnOutOfCoins(payload.ShouldClose)));
        Data.EventCompleted.ValueChanged += HandleEventCompleted;
    }

    protected virtual void UnsubscribeToSignals() => Data.EventCompleted.ValueChanged -= HandleEventCompleted;

    /// <summary>False if it can't be shown; then it has closed itself.</summary>
    protected virtual bool InitializeOffers()
    {
        var (shown, total) = (_offersView.Count, Offers.Length);
        // Holders and views are paired by index below, so their numbers must be equal.
        if (_offersHolders.Count != shown)
            return Refuse(
                $"Promotion {Data.Id} has a different amount of holders & offers views.\noffers on view: {shown}\nholders on view: {_offersHolders.Count}");
        // Each view needs an offer of its own; with fewer offers, the root computed below would be
        // negative.
        if (total < shown)
            return Refuse(
                $"Promotion {Data.Id} has more offers on view than from configuration.\noffers on view: {shown}\noffers on configuration: {total}");
        for (var i = 0; i < shown; i++)
        {
            _offersView[i].CellIndex = i;
            _offersHolders[i].Initialize(i, _offersView[i]);
        }
        // Counts on offers being used up in order. With 5 offers and 3 views, a first open offer 3
        // gives root 2, so the row shows 2 to 4 and 2 offers are left. The root is capped to keep
        // the row full. If all are consumed, the last 3 are shown and none is left.
        var first = Array.FindIndex(Offers, static offer => !offer.IsConsumed);
        (_rootOfferIndex, _unlockedOfferIndex, _offersLeftToConsume) =
            first < 0 ? (total - shown, total - 1, 0) : (Math.Min(first, total - shown), first, total - first);
        for (var cell = 0; cell < shown; cell++)
        {
            // The offer must be given before InitializeView, which picks the state from it.
            Give(_offersView[cell], Offers[_rootOfferIndex + cell]);
            _offersView[cell].InitializeView();
        }
        return true;
    }

    /// <summary>
    /// Looked up through the views, so it follows the moves. An entry is null where no offer has
    /// the view's index.
    /// </summary>
    protected virtual PromotionOfferViewData?[] GetVisibleOffers() => [.. _offersView.Select(view => GetOfferDataAtIndex(view.OfferIndex))];

    protected virtual void DisplayOfferClaimed(PromotionOfferView view) => view.OnOfferClaimed(OnOfferClaimFinished).Forget();

    protected void Give(BasePromotionOfferView view, PromotionOfferViewData offer)
    {
        // Set before the view reads the offer, since the view takes the icon from the data. It is
        // the popup's own and replaces what the offer held.
        offer.MilestoneIcon = milestoneIcon;
        view.SetData(offer);
        view.SetPurchaseButtonClickedCallback(OnPurchaseClicked);
    }

    protected void OnPurchaseClicked(PromotionOfferClickedData clicked) =>
        SignalBus.Get<PromotionOfferPurchaseClickedSignal>().Invoke(new(Data, clicked));

    protected void CloseInternal()
    {
        // The purchase is checked first because it may lead on to a claim show; a close then
        // passes from the first queue to the second.
        if (_isOfferPurchaseInProgress)
            _closeQueuedForPurchaseFinish = true;
        else if (_isClaimingOfferPlaying)
            _closeQueuedForAnimationFinish = true;
        else if (!IsClosed)
        {
            SignalBus.Get<PromotionPopupClosedSignal>().Invoke(new(Data, GetVisibleOffers()));
            // Goes to the base directly, as this class's own Close would report a button press and
            // come back here.
            base.Close();
        }
    }

    protected override void OnDestroy()
    {
        _timer?.UnBindTimer();
        // Data is still null if the popup is destroyed before Initialize. After a refused layout
        // the handler was not added, and removing it does nothing.
        if (Data != null)
            UnsubscribeToSignals();
        _warmup.Release();
        Gone?.Invoke();
    }

    private void When(string promotionId, Action what)
    {
        // Signals reach popups of other promotions too, so each handler acts only on its own id.
        if (promotionId == Data.Id)
            what();
    }

    private bool Refuse(string reason)
    {
        Logger.Error(reason, LayoutTag);
        // No signals are subscribed yet and no flag is set, so this closes at once.
        CloseInternal();
        return false;
    }
}
