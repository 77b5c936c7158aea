/*
 * Keeps the offers of one promotion and the view data made from them in step with the backend's
 * data and the player's purchases. Update takes new data and rebuilds the views; Refresh then
 * works out locks, prices, purchase counts and the badge on the views that exist. Tabs, groups and
 * the progress bar are optional helpers, created in the constructor if the first data calls for
 * them, and they write to the same View. FindUnclaimedRewards plays through the free offers in
 * order to learn what the player has earned but not taken.
 */
using Modules.Promotions.Runtime.Utilities;
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.Promotions.Migration;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The offers of a promotion, and which of them the player has taken. Code that shows them reads <see cref="View"/>.</summary>
public sealed class PromotionOffers
{
    private readonly PromotionOfferDescriber _describer;
    private readonly OffersHandlingStrategyFactory _strategies;
    private readonly ILogger _logger;
    private readonly PromotionTabsManagement? _tabs;
    private readonly PromotionGroupsManagement? _groups;

    public PromotionOffers(
        string id, PromotionLiveOpConfig data, PromotionOfferDescriber describer, OffersHandlingStrategyFactory strategies,
        PromotionGroupValidatorProvider groupValidators, IClaimableClientRewardsService claimed, IPromotionLiveOpModelDataProvider purchases,
        IGenericRewardsDataFlowHandler flow, ILogger logger)
    {
        Data = data;
        _describer = describer;
        _strategies = strategies;
        _logger = logger;
        // Whether there are tabs or groups is settled here once; a later Update only passes new
        // data to helpers that exist.
        if (data.Offers.Exists(static offer => offer.Mission is { IsTab: true }))
            _tabs = new(logger);
        if (data.OffersGroups != null)
            _groups = new(logger, data.Type, groupValidators);
        View = new PromotionViewData
        {
            Id = id,
            DynamicLocalizationList = data.DynamicLocalizationList,
            Priority = data.Priority ?? PromotionLiveOp.DefaultPriority,
        };
        if (data.EventProgressBar is not { } bar)
            return;
        // Without milestones the bar is reported and left out, so ProgressBar and View.ProgressBar
        // are both null afterwards.
        if (bar.Milestones is not { Count: > 0 } milestones)
        {
            logger.Error("EventProgressBar is exist but has no milestones", PromotionLiveOp.PromotionTag);
            return;
        }
        View.ProgressBar = new MilestoneProgressBarViewData
        {
            ProgressBarEventData = new() { EventId = id, EventType = data.Type, EventSubType = data.SubType },
            MilestoneGoals = milestones,
            AutoClaim = bar.AutoClaim,
            EvenSpacing = bar.EvenSpacing,
        };
        // The controller gets the same view object that View exposes, so its changes show there
        // directly.
        ProgressBar = new(data, View.ProgressBar, claimed, purchases, flow);
    }

    /// <summary>The latest data from the backend.</summary>
    public PromotionLiveOpConfig Data { get; private set; }
    public PromotionViewData View { get; }
    public PromotionProgressBarController? ProgressBar { get; }

    /// <summary>
    /// A promotion without Config also ends when everything is collected; only a Config that
    /// doesn't ask for it keeps the promotion going.
    /// </summary>
    public bool EndsWhenCollected => Data.Config is null or { EndWhenCollectedAllRewards: true };
    /// <summary>
    /// A progress bar with unclaimed milestones decides the matter alone; otherwise the strategy
    /// judges from the consumed and total counts, such as 2 of 3.
    /// </summary>
    public bool IsAllRewardsCollected =>
        ProgressBar is null or { AllMilestonesClaimed: true } && Strategy.AllOffersConsumed(Data.Offers.Count(IsConsumed), Data.Offers.Count);

    private string Id => View.Id;
    /// <summary>
    /// Asked of the factory on each use, so that it follows the OfferTypeStrategy of the latest
    /// Data.
    /// </summary>
    private IPromotionOffersHandlingStrategy Strategy => _strategies.Create(Data.OfferTypeStrategy);
    private IPromotionPresentationHandlingStrategy Presentation => View.PromotionPresentationHandlingStrategy!;

    /// <summary>
    /// Must have run once before FindUnclaimedRewards, because the Refresh inside Rebuild needs the
    /// presentation that is set here.
    /// </summary>
    public void Update(PromotionLiveOpConfig data, IPromotionPresentationHandlingStrategy presentation)
    {
        Data = data;
        _tabs?.UpdateData(data);
        _groups?.UpdateData(data);
        View.PromotionName = data.Name;
        View.OffersHandlingStrategy = Strategy;
        View.PromotionPresentationHandlingStrategy = presentation;
        View.OffersGroups = data.OffersGroups;
        ProgressBar?.UpdateData(data);
        PromotionAnalyticUtilities.EnrichViewAnalyticsPayload(View.AnalyticsPayload, Id, data);
        PromotionAnalyticUtilities.AddImpressionFields(View.AnalyticsPayload, Id, data);
        Rebuild();
        // Tabs and milestones enter the payload only after Rebuild, which has brought the tab
        // manager and progress bar up to date.
        PromotionAnalyticUtilities.EnrichTabsAnalyticsPayload(View.AnalyticsPayload, _tabs);
        PromotionAnalyticUtilities.EnrichMilestonesAnalyticsPayload(View.AnalyticsPayload, View.ProgressBar);
    }

    /// <summary>Something was bought, or costs another price now.</summary>
    public void Refresh()
    {
        // Before the first Update there are no views to refresh, and with unequal counts the
        // pairing below would leave some offers or views out.
        if (View.OffersData is not { } views || views.Length != Data.Offers.Count)
            return;
        var sprites = Presentation.GetSprites();
        if (sprites is { Count: > 0 })
            View.Sprites = [.. sprites.Values];
        // Holds the views before the current offer, already refreshed, from which the strategy
        // decides whether this offer is locked.
        var previous = new List<PromotionOfferViewData>();
        foreach (var (offer, view) in Data.Offers.Zip(views))
        {
            view.IsConsumed = IsConsumed(offer);
            var isLocked = Strategy.IsOfferLocked(offer, previous);
            view.PurchasesLeft = offer.Limit.Max - _describer.PurchasesOf(Id, offer);
            view.PurchaseLimit = offer.Limit.Max;
            // Set anew on each pass, before UpdatePrice, which can only take the permission away.
            view.PaymentData.CanPurchase = !isLocked && !view.IsConsumed && offer.IsMissionComplete;
            _describer.UpdatePrice(offer, view.PaymentData);
            // If no icon is found, the mission keeps the one it has.
            if (view.MissionData is { } mission && sprites is { Count: > 0 })
                mission.Icon = PromotionOfferDescriber.FindIcon(sprites, mission) ?? mission.Icon;
            // Set last, since its listeners read the other values.
            view.IsOfferLocked.Value = isLocked;
            previous.Add(view);
        }
        View.ClosePopupOnCollectedAllRewards = EndsWhenCollected;
        // The promotion's overall progress is that of its last offer's mission: with missions at
        // 5/5 and 2/10, it shows 2 of 10. If the last offer has no mission, the old values stay.
        if (Data is { HasMission: true, Offers: [.., { Mission: { } last }] })
        {
            View.Progress.Value = last.Progress;
            View.TargetProgress.Value = last.TargetProgress;
        }
        _tabs?.UpdateViewData(View);
        _groups?.UpdateViewData(View);
        // Counting comes after the groups are updated, since their own count takes precedence when
        // there are groups.
        View.BadgeIndicatorEnabled.Value = CountClaimable() > 0;
        SignalBus.Get<PromotionOfferViewUpdatedSignal>().Invoke(Id);
    }

    /// <summary>The purchase is the player's.</summary>
    public void OnBought(PromotionLiveOpOffersData offer)
    {
        // The offer views aren't refreshed here; OnClaimed does that once the popup has shown the
        // rewards.
        ProgressBar?.UpdateProgress();
        _tabs?.OnPurchaseCompleted(offer);
    }

    /// <summary>The popup has shown what it has brought.</summary>
    public void OnClaimed(PromotionLiveOpOffersData offer)
    {
        _tabs?.OnPurchaseClaimed(offer);
        Refresh();
    }

    /// <summary>The rewards that were earned but not claimed.</summary>
    public PromotionUnclaimedRewardsData FindUnclaimedRewards()
    {
        // Starts from fresh views, so that the consumed flags tell of real purchases before the
        // trial run below changes them.
        Rebuild();
        var (rewards, missions, taken, previous) =
            (new List<GenericRewardsData>(), new List<int>(), new List<PromotionOfferViewData>(), new List<PromotionOfferViewData>());
        foreach (var view in View.OffersData ?? [])
        {
            if (Data.Offers.Find(offer => offer.Id == view.OfferId) is { Rewards: { } earned, IsMissionComplete: true } offer
                && view is { IsConsumed: false, PaymentData.IsFree: true } && !Strategy.IsOfferLocked(offer, previous))
            {
                rewards.Add(earned);
                taken.Add(view);
                // Marks the free offer as taken for the moment, so that the offers after it and
                // the milestone points below are judged as if the player had claimed it.
                view.IsConsumed = true;
                if (offer.Mission is { } mission)
                    missions.Add(mission.AnalyticsMissionIndex);
            }
            // Every view is added, taken or not, because the strategy expects all those that came
            // before.
            previous.Add(view);
        }
        List<int> milestones = [];
        if (View.ProgressBar is { } bar)
        {
            // Counts the points of bought and provisionally taken offers: one of 10 points already
            // consumed and one of 5 taken here make 15, which may reach a further milestone.
            bar.Progress.Value = View.OffersData?.Where(static offer => offer.IsConsumed).Sum(static offer => offer.MilestonePoints) ?? 0;
            rewards.AddRange(ProgressBar!.GetClaimableUnclaimedRewards());
            milestones = ProgressBar.GetClaimableUnclaimedMilestoneIndexes();
        }
        // Only views that were unconsumed before are in this list, so resetting them restores the
        // real state.
        foreach (var view in taken)
            view.IsConsumed = false;
        return new(rewards, missions, milestones);
    }

    private bool IsConsumed(PromotionLiveOpOffersData offer) => _describer.IsConsumed(Id, Data, offer);

    private void Rebuild()
    {
        var views = View.OffersData ?? [];
        // Resizing keeps the views at their places, and Describe fills them again; only new places
        // get new objects, and surplus ones at the end are dropped.
        Array.Resize(ref views, Data.Offers.Count);
        View.OffersData = views;
        foreach (var (i, offer) in Data.Offers.Index())
            _describer.Describe(Id, Data, i, views[i] ??= new PromotionOfferViewData(), CreateMissionViewData);
        Refresh();
        // In Update the bar got its data before the views were rebuilt; this call gives it the
        // data again with the new views in place.
        ProgressBar?.UpdateData(Data);
    }

    private MissionViewData CreateMissionViewData(MissionData mission)
    {
        if (!mission.IsTab)
            return new MissionViewData();
        if (_tabs != null)
            return _tabs.CreateTabMissionViewData(mission);
        // Reached when a mission becomes a tab after construction, as the tab manager was settled
        // then; a plain mission view keeps the offer showing.
        _logger.Error(
            "Mission is tab but PromotionTabsManagement is null. This should not happen. PromotionTabsManagement should be initialized in the constructor.",
            "Promotions");
        return new MissionViewData();
    }

    private int CountClaimable()
    {
        // Without groups, an offer counts if it is unlocked, unconsumed and its mission is
        // complete; offers without a mission don't match the pattern.
        var amount = _groups?.GetActiveGroupsClaimableRewards()
            ?? View.OffersData!
                .Count(static offer => offer is { IsOfferLocked.Value: false, IsConsumed: false, MissionData.IsComplete: true });
        amount += ProgressBar?.GetClaimableUnclaimedRewards().Count ?? 0;
        // The signal goes out on each count, hence on each full Refresh, even if the amount hasn't
        // changed.
        SignalBus.Get<PromotionClaimableRewardsAmountSignal>().Invoke(Id, amount);
        return amount;
    }
}
