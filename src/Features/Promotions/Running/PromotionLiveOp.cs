/*
 * Controls the life of one promotion and connects its helpers for offers, popup, purchases and
 * late rewards. InitializeAsync creates them in order of dependency, StartAsync begins listening
 * and shows the icon, and EndAsync undoes both. Backend updates pass through UpdateData, which
 * refreshes the presentation before the offers. Tick keeps the time left current and, after the
 * end date, settles unclaimed rewards. The promotion ends when its assets are invalid, all is
 * collected or the late rewards are settled.
 */
using FeatureToggles.Runtime;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Promotions.Migration;
using Quillfen.Nelvora.TriggerResolver;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Runs one promotion, from the backend's first message about it until nothing of it can be claimed.</summary>
public sealed class PromotionLiveOp(
    Container container, ITimeProvider timeProvider, IConfigDefaultsService configDefaultsService,
    IPromotionLiveOpModelDataProvider promotionDataProvider, PromotionPresentations presentations,
    IIconService iconService, ITriggersBus triggersBus, IPromotionsDeactivationService promotionsDeactivationService,
    ILogger logger, IAssetManager assetManager, IMetricsReporter metrics)
    : ScheduledLiveOp<PromotionLiveOpConfig>(logger, assetManager, metrics), ITriggerListener
{
    internal const string PromotionTag = "PromotionLiveOp";
    internal const int DefaultPriority = 1001;

    /// <summary>A level that was won at the last moment is counted by then.</summary>
    private const long CountingMilliseconds = 5000;

    private readonly Listeners _signals = new();
    private IPromotionPresentationHandlingStrategy? _presentation;
    private PromotionOffers? _offers;
    private PromotionPopupOpener? _popup;
    private PromotionPurchases? _purchases;
    private PromotionLateRewards? _lateRewards;
    /// <summary>
    /// Remembers where the icon was put, so HideIcon looks on that side even if Data has changed
    /// since.
    /// </summary>
    private IconContainerType _iconSide;
    private int _gracePeriodMin;

    /// <summary>True once nothing is sold any more; earned rewards can still be claimed.</summary>
    private bool _isOver;

    /// <summary>An open popup keeps the promotion alive until this time. Each update that comes meanwhile extends it.</summary>
    private long _endTimeWithGracePeriod;

    public override long StartTime => Data.StartDate;
    /// <summary>
    /// With the popup closed and RewardsExpirationDays at 2, this is the end date plus 172,800,000
    /// ms. Selling stops at Data.EndDate, which IsEventEnded checks instead.
    /// </summary>
    public override long EndTime => (_popup is { IsOpen: true } ? _endTimeWithGracePeriod : Data.EndDate) + TtlDuration;

    private long Now => timeProvider.ServerTimeInMilliseconds;

    /// <summary>How long rewards can be claimed after the end.</summary>
    private long TtlDuration => (long)((Data.Config?.RewardsExpirationDays ?? 0) * TimeSpan.MillisecondsPerDay);
    private bool IsEventEnded => Now >= Data.EndDate;

    public override void Tick() => UpdateTimeLeft();
    public void OnTriggerInvoked(string triggerName) => _popup?.OpenByTrigger(triggerName);

    /// <summary>
    /// A theme with a local path has nothing to wait for.
    /// </summary>
    protected override bool ShouldWaitForAssetDownload() => string.IsNullOrEmpty(Data.Theme?.localPath);

    protected override ILiveOpAssetDownloadHandler? GetAssetDownloadHandler()
    {
        UpdateAssets();
        return _presentation!.GetRequiredAssets();
    }

    protected override Task<bool> InitializeAsync()
    {
        _gracePeriodMin = configDefaultsService.GetClientDefault("promotion_grace_min", 0);
        // With the default of 7 days, 604,800,000 ms are added to EndTime. No popup exists yet, so
        // EndTime is taken from the end date.
        promotionDataProvider.Load(
            Id, EndTime + configDefaultsService.GetClientDefault("promotion_ttl_days_offset", 7) * TimeSpan.MillisecondsPerDay);
        // Must exist before UpdateData, which fills it. The helpers below receive the same object
        // and so share its data and view.
        _offers = container.Create<PromotionOffers>(Id, Data);
        UpdateData();
        _popup = container.Create<PromotionPopupOpener>(_offers);
        _purchases = container.Create<PromotionPurchases>(_offers, _popup);
        _purchases.Claimed += () => TryEndIfAllOffersConsumed();
        _lateRewards = container.Create<PromotionLateRewards>(_offers);
        // False when all has been collected and the promotion is one that ends at that point.
        return Task.FromResult(!(_offers.EndsWhenCollected && _offers.IsAllRewardsCollected));
    }

    protected override void OnDataUpdated(PromotionLiveOpConfig liveOpData)
    {
        UpdateData();
        SignalBus.Get<PromotionDataUpdatedSignal>().Invoke(Id);
        // If the update has completed the promotion, it is already ending and must not register
        // its triggers again.
        if (!TryEndIfAllOffersConsumed() && State == LiveOpEventState.Started)
            ListenToTriggers();
    }

    protected override Task StartAsync()
    {
        _popup!.Start();
        _purchases!.Start();
        _signals.Listen<IconShowSignal>(OnIconShown);
        _signals.Listen<PromotionTooltipDisplayedSignal>(OnTooltipDisplayed);
        _signals.Listen<AllMilestonesClaimedSignal>(() => { TryEndIfAllOffersConsumed(); }, Id);
        _signals.Listen<PromotionOfferViewUpdatedSignal>(OnOffersChanged);
        // The payload isn't checked for its promotion, so any completed purchase makes the
        // unclaimed rewards be found anew. That costs a lookup but can't miss a delivery.
        _signals.Listen<PromotionPurchaseCompletedSignal>((PromotionPurchaseCompletedPayload _) => _lateRewards!.OnDelivered());
        ListenToTriggers();
        ShowIcon();
        return Task.CompletedTask;
    }

    protected override Task EndAsync()
    {
        // UpdateData can call End while InitializeAsync is still creating the helpers, so each of
        // them may be null here.
        _offers?.ProgressBar?.Deinitialize();
        _signals.End();
        triggersBus.UnListen(this);
        _popup?.End();
        SignalBus.Get<PromotionClosePopupSignal>().Invoke(new(Id));
        SignalBus.Get<PromotionClosePopupIdentitySignal>().Invoke(Id);
        HideIcon();
        _purchases?.End();
        return Task.CompletedTask;
    }

    private void ListenToTriggers()
    {
        // Removing the old registration first lets an update replace the set of triggers rather
        // than add to it.
        triggersBus.UnListen(this);
        triggersBus.Listen(this, Data.DisplayTriggers.Select(static trigger => trigger.Trigger));
    }

    private void UpdateData()
    {
        // A grace period of 5 minutes adds 300,000 ms.
        _endTimeWithGracePeriod = EndTime + _gracePeriodMin * TimeSpan.MillisecondsPerMinute;
        UpdateAssets();
        // With invalid assets the offers keep their former state and the promotion ends.
        if (!_presentation!.AreAssetsValid())
        {
            var names = string.Join(',', Data.Theme?.ClientAssets?.Select(static asset => asset.Name) ?? []);
            Logger.Error($"theme assets are missing for promotion {Id}. Ending Promotion.\n{names}", PromotionTag);
            End();
            return;
        }
        _offers!.Update(Data, _presentation);
        UpdateTimeLeft();
    }

    private void UpdateAssets() => _presentation = presentations.Update(_presentation, Id, Data);

    /// <summary>
    /// Called at the start and after each change of the offers, so the badge is refreshed with
    /// them. Past the end date, or with all collected, no icon is put up again.
    /// </summary>
    private void ShowIcon()
    {
        if (IsEventEnded || _offers!.IsAllRewardsCollected || !Data.DisplayIcon)
            return;
        _iconSide = (IconContainerType)Data.BadgeSide;
        _presentation!.ShowBadge(iconService, _offers.View, _iconSide)?.Forget();
    }

    private void HideIcon() => iconService.HideIcon(Id, _iconSide).Forget();

    private void OnIconShown(string id)
    {
        if (id == Id)
            SignalBus.Get<PromotionIconShownSignal>().Invoke(Id, Data, _offers!.View);
    }

    private void OnTooltipDisplayed(string promotionId, PromotionTooltipDisplayedPayload tooltip)
    {
        if (promotionId == Id)
            SignalBus.Get<PromotionTooltipDisplayedAnalyticsSignal>().Invoke(Id, new(tooltip.PromotionOfferViewData, _offers!.View, tooltip.Step));
    }

    private void OnOffersChanged(string promotionId)
    {
        if (promotionId == Id)
            ShowIcon();
    }

    private void UpdateTimeLeft()
    {
        // Tick may come before InitializeAsync has created the offers.
        if (_offers is not { View: var view })
            return;
        // In whole seconds. Otherwise every view of the time would change in each frame.
        var left = TimeSpan.FromSeconds((Data.EndDate - Now) / 1000);
        if (view.TimeLeft.Value != left)
            view.TimeLeft.Value = left;
        // Only promotions that leave days for claiming go through the late settlement.
        if (IsEventEnded && Data.Config is { RewardsExpirationDays: > 0 } && State == LiveOpEventState.Started)
            SettleLateRewards(_lateRewards!);
    }

    /// <summary>
    /// Runs on each tick after the end date. The first pass stops the popup and hides the icon, and
    /// later ones return early until each condition is met. A purchase on its way can delay the
    /// offer for half of the claiming time: with 2 days, for 1 day after the end.
    /// </summary>
    private void SettleLateRewards(PromotionLateRewards late)
    {
        if (!_isOver)
        {
            _isOver = true;
            _popup!.End();
            SignalBus.Get<PromotionClosePopupSignal>().Invoke(new(Id));
            HideIcon();
        }
        // The event stays until a running purchase has ended, which may still reach another milestone. Unclaimed rewards are paid only once, so the
        // backend must first have sent the final state.
        if (_popup!.IsOpen || IsKept || Now < Data.EndDate + CountingMilliseconds)
            return;
        // The store may never deliver: then there must be time enough to fetch the rest.
        if (late.MayGrow && Now < Data.EndDate + TtlDuration / 2)
            return;
        // Offered only once, and only if something is left. The popup is closed by now, so EndTime
        // is the end date plus the time for claiming.
        if (!late.WereOffered && !_offers!.IsAllRewardsCollected && !late.AreNone)
            late.Offer(until: EndTime);
        // The next tick asks again, so the promotion stays until the rewards are claimed.
        if (!late.AreSettled)
            return;
        promotionsDeactivationService.DeactivatePromotion(Id, Data.Type);
        End();
    }

    /// <summary>
    /// True only when the end has been set in motion. A promotion that stays after everything is
    /// collected is still marked as completed in its view, but the result is false.
    /// </summary>
    private bool TryEndIfAllOffersConsumed()
    {
        if (!_offers!.IsAllRewardsCollected)
            return false;
        _offers.View.EventCompleted.Value = true;
        if (!_offers.EndsWhenCollected)
            return false;
        EndEventAsync().Forget();
        return true;
    }

    private async Task EndEventAsync()
    {
        SignalBus.Get<PromotionConsumedSignal>().Invoke(new(Id));
        // EndAsync deinitializes the bar, so its pending work must finish before End is called.
        if (_offers?.ProgressBar is { } bar)
            await bar.GetPendingTask();
        End();
    }
}
