using FeatureToggles.Runtime;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Promotions.Migration;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.TriggerResolver;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Runs one promotion, from the moment the backend tells of it until nothing of it is left to be had.</summary>
public sealed partial class PromotionLiveOp(
    ITimeProvider _timeProvider, PromotionOfferDescriber _offerDescriber, IActionSequencerService _actionSequencerService, IPopupService _popupService, ITriggersBus _triggersBus,
    PromotionPresentations _presentations, IConfigDefaultsService _configDefaultsService, IPromotionLiveOpModelDataProvider _promotionDataProvider,
    IIconService _iconService, IPromotionPurchaseService _promotionPurchaseService, IRewardClaimStrategyFactory _rewardClaimStrategyFactory,
    PromotionOffersHandlingStrategyFactory _promotionOffersHandlingStrategyFactory, IClaimableClientRewardsService _claimableClientRewardsService, IPromotionsDeactivationService _promotionsDeactivationService,
    IGenericRewardsDataFlowHandler _genericRewardsDataFlowHandler, UnclaimedRewardsDataProvider _unclaimedRewardsDataProvider,
    PromotionGroupValidatorProvider _groupsValidatorsProvider, PromotionTriggersValidatorProvider _triggersValidatorsProvider, IOfflineService _offlineService,
    ILogger logger, IAssetManager assetManager, IMetricsReporter metrics)
    : ScheduledLiveOp<PromotionLiveOpConfig>(logger, assetManager, metrics), ITriggerListener
{
    private const string PromotionTag = "PromotionLiveOp";
    private const int DefaultPriority = 1001;

    private readonly Listeners _signals = new(), _purchaseSignals = new();
    private PromotionViewData? _promotionViewData;
    private IPromotionPresentationHandlingStrategy? _presentationHandlingStrategy;
    private IPromotionOffersHandlingStrategy _offersHandlingStrategy = null!;
    private IPromotionTriggersValidator? _triggersValidator;
    private PromotionTabsManagement? _tabs;
    private PromotionGroupsManagement? _groups;
    private PromotionProgressBarController? _progressBarController;
    private PromotionUnclaimedRewardsData? _unclaimedRewardsData;
    private IconContainerType _iconSide;
    private int _gracePeriodMin;

    /// <summary>Until then an open popup keeps the promotion alive.</summary>
    private long _endTimeWithGracePeriod;
    private bool _isInUnclaimedRewardsFlow, _eventEndedWhilePopupIsOpen;

    public override long StartTime => Data.StartDate;
    public override long EndTime => (_isPopupDisplayed ? _endTimeWithGracePeriod : Data.EndDate) + TtlDuration;

    private long Now => _timeProvider.ServerTimeInMilliseconds;

    /// <summary>So long after the end what was earned can still be fetched.</summary>
    private long TtlDuration => (long)((Data.Config?.RewardsExpirationDays ?? 0) * TimeSpan.MillisecondsPerDay);
    private bool IsEventEnded => Now >= Data.EndDate;
    private bool EndsWhenCollected => Data.Config is null or { EndWhenCollectedAllRewards: true };
    private bool IsAllRewardsCollected =>
        _progressBarController is null or { AllMilestonesClaimed: true } && _offersHandlingStrategy.AllOffersConsumed(Data.Offers.Count(IsConsumed), Data.Offers.Count);
    private string PromotionEventRewardsId => LiveOpsUtility.GetLiveOpsClientRewardsId(Data.Type, Data.SubType, Id);
    private bool IsOver => State is LiveOpEventState.Ending or LiveOpEventState.Ended;

    public override void Tick() => UpdateTimeLeft();

    protected override bool ShouldWaitForAssetDownload() => string.IsNullOrEmpty(Data.Theme?.localPath);

    protected override ILiveOpAssetDownloadHandler? GetAssetDownloadHandler()
    {
        UpdateAssets();
        return _presentationHandlingStrategy!.GetRequiredAssets();
    }

    protected override Task<bool> InitializeAsync()
    {
        _gracePeriodMin = _configDefaultsService.GetClientDefault("promotion_grace_min", 0);
        _promotionDataProvider.Load(Id, EndTime + _configDefaultsService.GetClientDefault("promotion_ttl_days_offset", 7) * TimeSpan.MillisecondsPerDay);
        if (Data.Offers.Exists(static offer => offer.Mission is { IsTab: true }))
            _tabs = new(Logger);
        if (Data.OffersGroups != null)
            _groups = new(Logger, Data.Type, _groupsValidatorsProvider);
        _promotionViewData = new PromotionViewData { Id = Id, DynamicLocalizationList = Data.DynamicLocalizationList, Priority = Data.Priority ?? DefaultPriority };
        InitializeProgressBar();
        UpdateData();
        _triggersValidator = _triggersValidatorsProvider.GetValidator(Data.Type);
        return Task.FromResult(!(EndsWhenCollected && IsAllRewardsCollected));
    }

    protected override void OnDataUpdated(PromotionLiveOpConfig liveOpData)
    {
        UpdateData();
        SignalBus.Get<PromotionDataUpdatedSignal>().Invoke(Id);
        if (!TryEndIfAllOffersConsumed() && State == LiveOpEventState.Started)
            ListenToTriggers();
    }

    protected override Task StartAsync()
    {
        _signals.Listen<PromotionOfferPurchaseClickedSignal>(OnPurchaseClicked);
        _signals.Listen<IconClickedSignal>((string id) => OpenByClick(id, LiveOpConst.BadgeClicked));
        _signals.Listen<SettingBadgeButtonClickSignal>((string id) => OpenByClick(id, "Menu"));
        _signals.Listen<IconShowSignal>(OnIconShown);
        _signals.Listen<PromotionInfoClickedSignal>(() => ShowPromotionInfoPopup().Forget(), Id);
        _signals.Listen<PromotionInfoPopupClosedSignal>(OnInfoClosed);
        _signals.Listen<AllMilestonesClaimedSignal>(() => { TryEndIfAllOffersConsumed(); }, Id);
        _signals.Listen<PromotionTooltipDisplayedSignal>(OnTooltipDisplayed);
        _signals.Listen<PushedLiveOpShowDataFetchedSignal>(OnPushed, Id);
        _purchaseSignals.Listen<PromotionPurchaseCompletedSignal>(OnPurchaseCompleted);
        _purchaseSignals.Listen<PromotionPurchaseClaimedSignal>(OnPurchaseClaimed);
        _purchaseSignals.Listen<MilestoneClaimedClickedSignal>((int _) => UpdateViewState(), Id);
        _purchaseSignals.Listen<PromotionPurchaseFailedSignal>(OnPurchaseFailed);
        _purchaseSignals.Listen<PromotionPurchaseFailedOutOfCoinsSignal>(OnOutOfCoins);
        ListenToTriggers();
        ShowIcon();
        return Task.CompletedTask;
    }

    protected override Task EndAsync()
    {
        _progressBarController?.Deinitialize();
        _signals.End();
        _triggersBus.UnListen(this);
        CancelAndClearTriggerActions();
        SignalBus.Get<PromotionClosePopupSignal>().Invoke(new(Id));
        SignalBus.Get<PromotionClosePopupIdentitySignal>().Invoke(Id);
        HideIcon();
        // Whoever is just buying gets it.
        if (_isPopupDisplayed)
            _eventEndedWhilePopupIsOpen = true;
        else
            _purchaseSignals.End();
        return Task.CompletedTask;
    }

    private void ListenToTriggers()
    {
        _triggersBus.UnListen(this);
        _triggersBus.Listen(this, Data.DisplayTriggers.Select(static trigger => trigger.Trigger));
    }

    private void InitializeProgressBar()
    {
        if (Data.EventProgressBar is not { } bar)
            return;
        if (bar.Milestones is not { Count: > 0 } milestones)
        {
            Logger.Error("EventProgressBar is exist but has no milestones", PromotionTag);
            return;
        }
        _promotionViewData!.ProgressBar = new MilestoneProgressBarViewData
        {
            ProgressBarEventData = new() { EventId = Id, EventType = Data.Type, EventSubType = Data.SubType },
            MilestoneGoals = milestones,
            AutoClaim = bar.AutoClaim,
            EvenSpacing = bar.EvenSpacing,
        };
        _progressBarController = new(Data, _promotionViewData.ProgressBar, _claimableClientRewardsService, _promotionDataProvider, _genericRewardsDataFlowHandler);
    }

    private void UpdateData()
    {
        _offersHandlingStrategy = _promotionOffersHandlingStrategyFactory.Create(Data.OfferTypeStrategy);
        _endTimeWithGracePeriod = EndTime + _gracePeriodMin * TimeSpan.MillisecondsPerMinute;
        UpdateAssets();
        if (!_presentationHandlingStrategy!.AreAssetsValid())
        {
            var names = string.Join(',', Data.Theme?.ClientAssets?.Select(static asset => asset.Name) ?? []);
            Logger.Error($"theme assets are missing for promotion {Id}. Ending Promotion.\n{names}", PromotionTag);
            End();
            return;
        }
        var view = _promotionViewData!;
        view.PromotionName = Data.Name;
        _tabs?.UpdateData(Data);
        _groups?.UpdateData(Data);
        (view.OffersHandlingStrategy, view.PromotionPresentationHandlingStrategy, view.OffersGroups) = (_offersHandlingStrategy, _presentationHandlingStrategy, Data.OffersGroups);
        _progressBarController?.UpdateData(Data);
        UpdateTimeLeft();
        PromotionAnalyticUtilities.EnrichViewAnalyticsPayload(view.AnalyticsPayload, Id, Data);
        PromotionAnalyticUtilities.AddImpressionFields(view.AnalyticsPayload, Id, Data);
        RebuildOffers();
        PromotionAnalyticUtilities.EnrichTabsAnalyticsPayload(view.AnalyticsPayload, _tabs);
        PromotionAnalyticUtilities.EnrichMilestonesAnalyticsPayload(view.AnalyticsPayload, view.ProgressBar);
    }

    private void UpdateAssets() => _presentationHandlingStrategy = _presentations.Update(_presentationHandlingStrategy, Id, Data);

    private void ShowIcon()
    {
        if (IsEventEnded || IsAllRewardsCollected || !Data.DisplayIcon)
            return;
        _iconSide = (IconContainerType)Data.BadgeSide;
        _presentationHandlingStrategy!.ShowBadge(_iconService, _promotionViewData!, _iconSide)?.Forget();
    }

    private void HideIcon() => _iconService.HideIcon(Id, _iconSide).Forget();

    private void UpdateTimeLeft()
    {
        if (_promotionViewData is not { } view)
            return;
        // In whole seconds, or all who show it would do so anew with each frame.
        var left = TimeSpan.FromSeconds((Data.EndDate - Now) / 1000);
        if (view.TimeLeft.Value != left)
            view.TimeLeft.Value = left;
        if (!IsEventEnded || Data.Config is not { RewardsExpirationDays: > 0 } || State != LiveOpEventState.Started)
            return;
        if (!_isInUnclaimedRewardsFlow && !IsAllRewardsCollected)
            OfferUnclaimedRewards();
        if (UnclaimedRewards.Rewards.Count > 0 && !_claimableClientRewardsService.IsRewardAlreadyClaimed(PromotionEventRewardsId))
            return;
        _promotionsDeactivationService.DeactivatePromotion(Id, Data.Type);
        End();
    }

    /// <summary>What was earned and not fetched when the promotion ended.</summary>
    private PromotionUnclaimedRewardsData UnclaimedRewards => _unclaimedRewardsData ??= FindUnclaimedRewards();

    private PromotionUnclaimedRewardsData FindUnclaimedRewards()
    {
        RebuildOffers();
        var (rewards, missions, taken, previous) = (new List<GenericRewardsData>(), new List<int>(), new List<PromotionOfferViewData>(), new List<PromotionOfferViewData>());
        foreach (var view in _promotionViewData!.OffersData ?? [])
        {
            if (Data.Offers.Find(offer => offer.Id == view.OfferId) is { Rewards: { } earned, IsMissionComplete: true } offer
                && view is { IsConsumed: false, PaymentData.IsFree: true } && !_offersHandlingStrategy.IsOfferLocked(offer, previous))
            {
                rewards.Add(earned);
                taken.Add(view);
                view.IsConsumed = true;
                if (offer.Mission is { } mission)
                    missions.Add(mission.AnalyticsMissionIndex);
            }
            previous.Add(view);
        }
        List<int> milestones = [];
        if (_promotionViewData.ProgressBar is { } bar)
        {
            bar.Progress.Value = _promotionViewData.OffersData?.Where(static offer => offer.IsConsumed).Sum(static offer => offer.MilestonePoints) ?? 0;
            rewards.AddRange(_progressBarController!.GetClaimableUnclaimedRewards());
            milestones = _progressBarController.GetClaimableUnclaimedMilestoneIndexes();
        }
        foreach (var view in taken)
            view.IsConsumed = false;
        return new(rewards, missions, milestones);
    }

    private void OfferUnclaimedRewards()
    {
        var unclaimed = UnclaimedRewards;
        if (unclaimed.Rewards.Count == 0)
            return;
        SignalBus.Get<PromotionClosePopupSignal>().Invoke(new(Id));
        HideIcon();
        _isInUnclaimedRewardsFlow = true;
        var extra = new Dictionary<string, object?> { ["reward_missions"] = unclaimed.UnclaimedMissionsIds, ["reward_milestones"] = unclaimed.UnclaimedMilestonesIds };
        SignalBus.Get<ShowUnclaimedRewardsSignal>().Invoke(new(
            new(Id, Data.Type, Data.SubType, EndTime, _unclaimedRewardsDataProvider.GetEventKeys(Data.Type), extra), InventoryUpdateReason.AchievementUnclaimedRewards,
            PromotionEventRewardsId, [.. unclaimed.Rewards.Select(static set => new UnclaimedRewardsDataModel(set, null))], SequenceKind.Lobby, null, null, null));
    }

    private bool TryEndIfAllOffersConsumed()
    {
        if (!IsAllRewardsCollected)
            return false;
        _promotionViewData!.EventCompleted.Value = true;
        if (!EndsWhenCollected)
            return false;
        EndEventAsync().Forget();
        return true;
    }

    private async Task EndEventAsync()
    {
        SignalBus.Get<PromotionConsumedSignal>().Invoke(new(Id));
        if (_progressBarController is { } bar)
            await bar.GetPendingTask();
        End();
    }
}
