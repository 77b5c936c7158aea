/*
 * Drives the look of one offer as a small state machine: each state has a scenario, and
 * UpdateState records the state and plays it. Data must be set before InitializeView, which
 * cancels what was playing, picks the first state and fills in rewards, price and discount.
 * Purchase signals then block or free the button, while the owner reports unlocking and claiming
 * through OnOfferUnlocked and OnOfferClaimed. Scenarios depend on one token source, which is
 * dropped on disable and renewed on enable or initialization.
 */
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Those that begin with "Idle" are shown at once, the others with a show.</summary>
public enum PromotionOfferViewState
{
    IdleLocked = 0,
    IdleUnlocked = 1,
    IdleClaimed = 2,
    Unlocked = 3,
    Claimed = 4,
    Claimable = 5,
    IdleClaimable = 6,
    UnlockToClaimable = 7,
    /// <summary>
    /// Marks that no look was chosen yet. It differs from the states picked at the start, so the
    /// first UpdateState after a reset isn't skipped as a repeat.
    /// </summary>
    None = 100,
}

/// <summary>How an offer comes to look like one of its states.</summary>
public sealed record OfferViewScenario(PromotionOfferViewState ViewState, ScenarioBase Scenario) : IHeld
{
    void IHeld.Join(SceneObject holder) => ((IHeld)Scenario).Join(holder);
}

/// <summary>Shows one offer: its rewards, its price and its state.</summary>
public class PromotionOfferView : BasePromotionOfferView, IDisposable
{
    protected const string Tag = "promotions";

    /// <summary>
    /// How it comes to look like each state. That of <see cref="PromotionOfferViewState.Claimed"/> ends with <see cref="OnClaimAnimationFinished"/>.
    /// </summary>
    protected readonly List<OfferViewScenario> _stateToScenario = [];
    protected LocalizedText? _offerLimitText, _discountText;
    protected RewardsHolderViewBase? _rewardsHolder;
    protected ScenarioBase? preEntranceScenario, entranceScenario, idleEntranceScenario,
        ReleaseBlockScenario, _lockedOfferClicked, groupDeletedScenario;
    protected SceneObject? _rewardsCollectionAnchor, _discountTextContainer, milestoneContainer, plusItem, groupSeparator;
    protected string milestonePointsPrefix = "X";
    protected Text? milestonePointsText;
    protected Image? milestonePointsImage;

    /// <summary>
    /// Held only while a claim is shown; cleared before it is called, so it can't run twice for one
    /// claim.
    /// </summary>
    private Action<PromotionOfferView>? _onClaimAnimationFinished;
    /// <summary>
    /// Null while the view is disabled or disposed; UpdateState and Play then return without
    /// playing.
    /// </summary>
    private CancellationTokenSource? _scenarioTokenSource;
    private bool _isPlayingLockedOfferClickedAnimation, _isInitialized;

    public int CellIndex { get; set; }
    public int OfferIndex => Data?.OfferIndex ?? -1;
    public string OfferId => Data?.OfferId ?? "";
    public Transform CollectAnimationAnchor => (_rewardsCollectionAnchor ?? SceneObject).Transform;
    public PromotionOfferViewState ViewState { get; private set; } = PromotionOfferViewState.None;

    protected ILogger Logger { get; private set; } = null!;
    /// <summary>
    /// True while the scenario of a state runs; a tap doesn't purchase during that time.
    /// </summary>
    protected bool IsInTransition { get; private set; }

    [Inject]
    public void Inject(ILogger logger) => Logger = logger;

    public override void InitializeView()
    {
        base.InitializeView();
        // The view is initialized again each time it is given another offer. Listening a second
        // time would handle each signal twice.
        if (!_isInitialized)
        {
            _isInitialized = true;
            Listen<PromotionViewOfferPurchaseStartedSignal>(
                (PromotionViewOfferPurchasedPayload payload) => OnPurchase(payload.PromotionViewData.Id, isUnderWay: true));
            Listen<PromotionViewOfferPurchasedSignal>(OnPurchased);
            Listen<PromotionViewOfferPurchaseFailedSignal>(
                (PromotionViewOfferPurchasedPayload payload) => OnPurchase(payload.PromotionViewData.Id, isUnderWay: false));
            Listen<PromotionViewOfferPurchaseFailedOutOfCoinsSignal>(
                (PromotionViewOfferPurchasedFailedOutOfCoinsPayload payload) => OnPurchase(payload.PromotionViewData.Id, isUnderWay: false));
            Listen<PromotionOfferViewUpdatedSignal>(OnPromotionViewDataUpdated);
        }
        // The reset must precede UpdateState, which ignores a state equal to the current one: a
        // view going from one IdleLocked offer to another would otherwise not replay its look. The
        // new token source must be there too, or UpdateState returns at once.
        ViewState = PromotionOfferViewState.None;
        Dispose();
        _scenarioTokenSource = new();
        UpdateState(GetInitialState(Data!)).Forget();
        UpdateView();
    }

    public async Task UpdateState(PromotionOfferViewState state)
    {
        if (state == ViewState || _scenarioTokenSource is not { IsCancellationRequested: false, Token: var token })
            return;
        // Recorded before anything is awaited, so callers that go on without waiting already see
        // the new state. It also stays recorded if no scenario is found, so repeating the request
        // logs no second error.
        ViewState = state;
        if (_stateToScenario.Find(entry => entry.ViewState == state) is not { Scenario: var scenario })
        {
            Logger.Error($"view state isn't supported on this view {state}. promotion {Data?.PromotionId}", Tag);
            return;
        }
        IsInTransition = true;
        await scenario.ExecuteScenarioWithToken(token);
        // After a cancel, Dispose has already cleared the transition flag and a new run may have
        // set it again, so this run must leave it alone.
        if (token.IsCancellationRequested)
            return;
        // Moved only once the show is over, so the offer keeps its place among its siblings while
        // it is being claimed.
        if (Data is { PushDownAfterClaim: true } && state is (PromotionOfferViewState.IdleClaimed or PromotionOfferViewState.Claimed))
            SceneObject.SiblingIndex = int.MaxValue;
        IsInTransition = false;
    }

    public override void OnPurchaseClicked()
    {
        if (Data is not { } offer)
            return;
        // A locked offer only shakes; the checks for payment, transition and state aren't reached.
        if (offer.IsOfferLocked.Value)
        {
            ShakeLocked().Forget();
            return;
        }
        if (!offer.PaymentData.CanPurchase || IsInTransition || !IsCollectableState())
            return;
        InvokePurchaseClick();
    }

    public void OnOfferUnlocked()
    {
        // Makes repeated calls harmless: the first one leaves IdleLocked, so a second one, for
        // example from a data update after the popup has already unlocked it, returns here.
        if (ViewState != PromotionOfferViewState.IdleLocked)
            return;
        ChangeStateAfterOfferUnlocked();
        UpdatePurchaseView();
    }

    /// <summary>
    /// Lets a derived view choose another state on unlocking; OnOfferUnlocked refreshes the price
    /// afterwards either way.
    /// </summary>
    public virtual void ChangeStateAfterOfferUnlocked() => UpdateState(PromotionOfferViewState.Unlocked).Forget();

    /// <param name="onClaimAnimationFinished">Called once when the show is over, also if the offer is hidden meanwhile.</param>
    public async Task OnOfferClaimed(Action<PromotionOfferView>? onClaimAnimationFinished)
    {
        _onClaimAnimationFinished = onClaimAnimationFinished;
        await UpdateState(PromotionOfferViewState.Claimed);
        // Covers the cases where the scenario didn't call this itself, such as a missing scenario
        // or a disabled view, in which UpdateState returns early. If it did, the callback is
        // already gone and nothing happens.
        OnClaimAnimationFinished();
    }

    public void OnClaimAnimationFinished()
    {
        var finished = _onClaimAnimationFinished;
        // Cleared before the call, so a callback that leads back here finds nothing left to run.
        _onClaimAnimationFinished = null;
        finished?.Invoke(this);
    }
    public Task ExecutePreEntrance(CancellationToken token) => Play(preEntranceScenario, token);
    public Task ExecuteEntrance(CancellationToken token) => Play(entranceScenario, token);
    public Task ExecuteIdleEntrance(CancellationToken token) => Play(idleEntranceScenario, token);
    public void PlayUnblockScenario() => Play(ReleaseBlockScenario, default).Forget();

    /// <summary>Ends all that it is playing.</summary>
    public void Dispose()
    {
        GC.SuppressFinalize(this);
        // Cancelled before it is disposed, so running scenarios learn of it. The flags are reset
        // here because a cancelled UpdateState returns without clearing its own.
        _scenarioTokenSource?.Cancel();
        _scenarioTokenSource?.Dispose();
        _scenarioTokenSource = null;
        IsInTransition = false;
        _isPlayingLockedOfferClickedAnimation = false;
    }

    public virtual void UpdateView()
    {
        if (Data is not { } offer)
            return;
        UpdateRewards(offer);
        if (_discountText != null && _discountTextContainer != null)
        {
            // Key and value must both be present, or the whole container is hidden and the text is
            // left as it was.
            _discountTextContainer.Active = !string.IsNullOrEmpty(offer.PromotionalSaleKey) && !string.IsNullOrEmpty(offer.PromotionalSaleValue);
            if (_discountTextContainer.Active)
                _discountText.SetLocalization(offer.PromotionalSaleKey!, "", offer.PromotionalSaleValue!);
        }
        UpdatePurchaseView();
        if (offer.GroupViewData is not { } group)
            return;
        if (groupSeparator != null)
            groupSeparator.Active = !group.IsLastInGroup;
        if (group.IsDisabled)
            groupDeletedScenario.ExecuteSafe();
    }

    public void UpdatePurchaseView()
    {
        if (Data is not { } offer)
            return;
        // The number shown doesn't drop below 1: with 0 of 3 purchases left it still reads "1/3".
        _offerLimitText?.SetLocalization(
            "promotions_availability_indicator", "{0}/{1} Available", Math.Max(offer.PurchasesLeft, 1), offer.PurchaseLimit);
        _purchaseButton?.UpdateView(offer.PaymentData, Logger);
    }

    /// <summary>
    /// Consumed is tested before locked, so an offer that is both appears as claimed.
    /// </summary>
    protected virtual PromotionOfferViewState GetInitialState(PromotionOfferViewData offer) =>
        offer.IsConsumed ? PromotionOfferViewState.IdleClaimed
        : offer.IsOfferLocked.Value ? PromotionOfferViewState.IdleLocked
        : PromotionOfferViewState.IdleUnlocked;

    protected virtual bool IsCollectableState() => ViewState is PromotionOfferViewState.IdleUnlocked or PromotionOfferViewState.Unlocked;

    protected virtual void OnPromotionViewDataUpdated(string promotionId)
    {
        if (promotionId == Data?.PromotionId)
            UpdateView();
    }

    /// <summary>
    /// Replaces the source that OnDisable dropped. One that InitializeView has already made is
    /// kept, since replacing it would cut its scenarios off from Dispose.
    /// </summary>
    protected override void OnEnable() => _scenarioTokenSource ??= new();

    protected override void OnDisable() => Dispose();

    /// <summary>The bar counts an offer once it is used up.</summary>
    private void OnPurchased(PromotionViewOfferPurchasedPayload payload)
    {
        OnPurchase(payload.PromotionViewData.Id, isUnderWay: false);
        // The button is freed for the whole promotion, but points are reported only by the view
        // whose own offer was bought and is used up. An offer with purchases remaining reports
        // none yet.
        if (milestoneContainer == null || Data is not { IsConsumed: true } offer
            || (offer.PromotionId, offer.OfferId) != (payload.PromotionViewData.Id, payload.OfferId))
            return;
        var place = milestoneContainer.Transform.Position;
        // A mission is reported under its analytics index, any other offer under its offer index.
        SignalBus.Get<ProgressBarAccumulatedSignal>().Invoke(
            offer.PromotionId, new(new(place.X, place.Y), offer.MissionData?.AnalyticsMissionIndex ?? offer.OfferIndex, offer.MilestonePoints));
    }

    private void OnPurchase(string promotionId, bool isUnderWay)
    {
        // Compares the promotion and not the offer, so a purchase under way blocks the buttons of
        // the promotion's other offers as well.
        if (promotionId != Data?.PromotionId)
            return;
        if (_purchaseButton is { } button)
            button.Button.Interactable = !isUnderWay;
        if (!isUnderWay)
            UpdatePurchaseView();
    }

    private void UpdateRewards(PromotionOfferViewData offer)
    {
        // Rewards and points are shown independently, and the plus sign only between the two. With
        // the default prefix, 5 points read "X5".
        var (hasRewards, hasPoints) = (offer.Rewards is { Rewards.Count: > 0 }, offer.MilestonePoints >= 1);
        if (hasPoints && milestonePointsText != null)
            milestonePointsText.Value = $"{milestonePointsPrefix}{offer.MilestonePoints}";
        if (milestoneContainer != null)
            milestoneContainer.Active = hasPoints;
        if (_rewardsHolder != null)
        {
            _rewardsHolder.SceneObject.Active = hasRewards;
            // The last argument counts from one: offer index 0 is passed as 1.
            if (hasRewards)
                _rewardsHolder.SetRewards(offer.Rewards, new(offer.PromotionName, offer.OfferId, offer.OfferIndex + 1));
        }
        if (plusItem != null)
            plusItem.Active = hasRewards && hasPoints;
        if (milestonePointsImage != null && offer.MilestoneIcon != null)
            milestonePointsImage.Sprite = offer.MilestoneIcon;
    }

    private async Task ShakeLocked()
    {
        // Further taps during the shake are dropped rather than queued.
        if (_isPlayingLockedOfferClickedAnimation)
            return;
        _isPlayingLockedOfferClickedAnimation = true;
        await Play(_lockedOfferClicked, default);
        _isPlayingLockedOfferClickedAnimation = false;
    }

    private async Task Play(ScenarioBase? scenario, CancellationToken token)
    {
        if (scenario == null || _scenarioTokenSource is not { IsCancellationRequested: false, Token: var own })
            return;
        // Ends the scenario on whichever comes first, the caller's cancel or the view being
        // disposed. A default caller token leaves only the second.
        using var both = CancellationTokenSource.CreateLinkedTokenSource(own, token);
        await scenario.ExecuteScenarioWithToken(both.Token);
    }
}
