/*
 * Turns used-up offers into points on a milestone bar, pays the milestones reached, and reports
 * the progress. UpdateProgress writes the sum to the shared view data; the analytics dispatcher
 * hears that change, while signals keyed by the event's id lead to the claim methods. The bar's
 * view may come later through InitializeBar, which catches up on milestones already passed. Claims
 * in progress are counted, so that GetPendingTask can hold back the promotion's end. Deinitialize
 * ends the listeners and the reporting.
 */
using Core.Signal;
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Promotions.Migration;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Fills a promotion's bar with the points of all offers that are used up, and pays its milestones.</summary>
public sealed class PromotionProgressBarController
{
    private readonly Listeners _signals = new();
    private readonly IPromotionLiveOpModelDataProvider _promotionDataProvider;
    private readonly string _eventId;
    private readonly MilestoneBarRewardsController _rewardsController;
    private readonly MilestoneProgressBarViewData _viewData;
    private PromotionLiveOpConfig _config;
    private PromotionProgressBarAnalyticsDispatcher? _analyticsDispatcher;
    private MilestoneProgressBarView? _barView;
    /// <summary>
    /// A count and not a flag, since claims of several milestones can overlap.
    /// </summary>
    private int _runningClaimAnimations;

    public PromotionProgressBarController(
        PromotionLiveOpConfig config, MilestoneProgressBarViewData viewData, IClaimableClientRewardsService claimed,
        IPromotionLiveOpModelDataProvider counters, IGenericRewardsDataFlowHandler flow)
    {
        _viewData = viewData;
        _eventId = viewData.ProgressBarEventData.EventId;
        _config = config;
        _promotionDataProvider = counters;
        // A goal without rewards gets an empty entry, so that a position in this list still
        // matches the milestone's index. The last argument reads the field when it is called, and
        // so sees a config set later by UpdateData.
        _rewardsController = new(
            _eventId, new(config.Type, config.SubType, config.EndDate, config.Config?.RewardsExpirationDays ?? 0),
            [.. viewData.MilestoneGoals.Select(static goal => goal.Rewards ?? new([]))],
            claimed, viewData, flow, extra => extra["is_challenge_ind"] = _config.HasMission);
        // Must come before the dispatcher is built: it takes the current points as its baseline,
        // and would otherwise report points from earlier sessions as newly gained.
        UpdateProgress();
        _analyticsDispatcher = new(config, viewData, _rewardsController);
        _signals.Listen<MilestoneReachedTargetSignal>((MilestoneData milestone) => OnMilestoneReachedTarget(milestone).Forget(), _eventId);
        _signals.Listen<MilestoneClaimedClickedSignal>((int index) => ClaimMilestoneAsync(index).Forget(), _eventId);
        _signals.Listen<MilestoneCollectableAnimationFinishSignal>(OnMilestoneCollectableAnimationFinish, _eventId);
        _signals.Listen<GameRestartSignal>(Dispose);
    }

    public int Value => _viewData.Progress.Value;
    public bool AllMilestonesClaimed => _rewardsController.IsAllMilestonesClaimed();

    /// <summary>Completes when no milestone is being claimed.</summary>
    public Task GetPendingTask() => _runningClaimAnimations < 1 ? Task.CompletedTask : Wait.Until(() => _runningClaimAnimations < 1);

    public void InitializeBar(MilestoneProgressBarView barView)
    {
        _barView = barView;
        // With targets 100 and 200 and a value of 150, the first milestone is shown as claimed or
        // reached and the second is left alone. The view may hold more milestones than there are
        // goals; the extra ones are skipped.
        foreach (var (i, milestone) in barView.GetMilestonesHolderView().Index())
        {
            if (i >= _viewData.MilestoneGoals.Count || Value < _viewData.MilestoneGoals[i].Target)
                continue;
            if (_rewardsController.IsMilestoneRewardAlreadyClaimed(i))
                milestone.ExecuteAlreadyClaimedScenario();
            else
                milestone.ExecuteReachedTargetScenario();
        }
    }

    /// <summary>
    /// Moves nothing by itself; the bar follows at the next UpdateProgress.
    /// </summary>
    public void UpdateData(PromotionLiveOpConfig config) => _config = config;

    public void UpdateProgress()
    {
        // An offer counts in full or not at all: with a limit of 2 and 50 points, one purchase
        // adds 0 and the second adds 50.
        var points = _config.Offers.Where(offer => _promotionDataProvider.GetPurchaseCounter(_eventId, offer.Id, offer.Index) >= offer.Limit.Max)
            .Sum(static offer => offer.MilestonePoints);
        if (_viewData.Progress.Value != points)
            _viewData.Progress.Value = points;
    }

    public List<GenericRewardsData> GetClaimableUnclaimedRewards() => _rewardsController.GetClaimableUnclaimedRewards();
    public List<int> GetClaimableUnclaimedMilestoneIndexes() => _rewardsController.GetClaimableUnclaimedMilestoneIndexes();

    public void Deinitialize()
    {
        _signals.End();
        Dispose();
    }

    /// <summary>
    /// Can run twice, on a restart and again from Deinitialize, because the field is cleared after
    /// the first time.
    /// </summary>
    public void Dispose()
    {
        _analyticsDispatcher?.Dispose();
        _analyticsDispatcher = null;
    }

    private async Task OnMilestoneReachedTarget(MilestoneData milestone)
    {
        // Without automatic claiming the bar just marks the milestone, and the claim waits for the
        // player's click.
        if (!_viewData.AutoClaim)
            _barView?.MilestoneReachTarget(milestone.Index);
        else if (_barView is { } bar)
            await Counted(() => bar.ClaimMilestone(milestone.Index, isAutoClaim: true));
    }

    private Task ClaimMilestoneAsync(int index) => Counted(async () =>
    {
        // The rewards are claimed before the animation is awaited, so they don't depend on a view
        // being there. With automatic claiming, OnMilestoneReachedTarget plays the animation
        // instead.
        _rewardsController.ClaimMilestoneRewards(index);
        if (!_viewData.AutoClaim && _barView.Alive())
            await _barView.ClaimMilestone(index, isAutoClaim: false);
        // The dispatcher is checked after the wait, because Dispose may have run meanwhile; then
        // the signal is not sent.
        if (_analyticsDispatcher != null && AllMilestonesClaimed)
            SignalBus.Get<AllMilestonesClaimedSignal>().Invoke(_eventId);
    });

    /// <summary>Also ends if the claim fails, since the end of the promotion waits for it.</summary>
    private async Task Counted(Func<Task> claim)
    {
        // Raised before the first wait, so GetPendingTask sees the claim as soon as the signal has
        // been handled.
        _runningClaimAnimations++;
        try
        {
            await claim();
        }
        finally
        {
            _runningClaimAnimations--;
        }
    }

    private void OnMilestoneCollectableAnimationFinish(MilestoneCollectableAnimationFinishPayload? payload)
    {
        if (payload != null)
            _rewardsController.OnCollectableAnimationEnded(payload.GenericRewardsData, payload.IsLastMilestone, payload.IsAutoClaim);
    }
}

/// <summary>Tells the reports how far the bar has come.</summary>
public sealed class PromotionProgressBarAnalyticsDispatcher
{
    private readonly PromotionLiveOpConfig _config;
    private readonly MilestoneProgressBarViewData _viewData;
    private readonly MilestoneBarRewardsController _rewardsController;
    /// <summary>
    /// The points at the last report, from which the next gain and the newly crossed goals are
    /// worked out.
    /// </summary>
    private int _lastProgressValue;

    public PromotionProgressBarAnalyticsDispatcher(
        PromotionLiveOpConfig config, MilestoneProgressBarViewData viewData, MilestoneBarRewardsController rewardsController)
    {
        _config = config;
        _viewData = viewData;
        _rewardsController = rewardsController;
        _lastProgressValue = viewData.Progress.Value;
        viewData.Progress.ValueChanged += OnProgressValueChanged;
    }

    /// <summary>
    /// The view data holds a reference to this object through the event, so reports would go on
    /// without this.
    /// </summary>
    public void Dispose() => _viewData.Progress.ValueChanged -= OnProgressValueChanged;

    private void OnProgressValueChanged(int progressValue)
    {
        var goals = _viewData.MilestoneGoals;
        // One dictionary serves all signals of this change. Going from 100 to 250 points gives 150
        // accumulated and 250 in total. The expiry adds whole days in milliseconds to the end
        // date, 172,800,000 for two days. The last goal's target stands for the total, which
        // relies on goals in ascending order.
        var payload = new Dictionary<string, object?>
        {
            ["event_id"] = _viewData.ProgressBarEventData.EventId,
            ["type"] = _config.Type,
            ["sub_type"] = _config.SubType,
            ["group_type"] = _config.SubType,
            ["accumulated_points"] = progressValue - _lastProgressValue,
            ["total_accumulated_points"] = progressValue,
            ["reward_expiration_date"] = _config.EndDate + (long)((_config.Config?.RewardsExpirationDays ?? 0) * TimeSpan.MillisecondsPerDay),
            ["total_event_points_required"] = goals.Count > 0 ? goals[^1].Target : 0,
        };
        List<int> unclaimed =
        [
            .. goals.Where(goal => goal.Target <= progressValue && !_rewardsController.IsMilestoneRewardAlreadyClaimed(goal.Index))
                .Select(static goal => goal.Index),
        ];
        // Finds the first goal still ahead; once the bar is full there is none, and this signal is
        // left out.
        if (goals.Find(goal => goal.Target > progressValue) is { } next)
            SignalBus.Get<MilestoneProgressBarProgressAnalyticSignal>().Invoke(new(next, payload, unclaimed, goals));
        // Takes goals above the old value and up to the new one. From 100 to 250 with targets 100,
        // 200 and 300, just 200 is reported; a larger jump reports each goal it crosses.
        foreach (var reached in goals.Where(goal => _lastProgressValue < goal.Target && goal.Target <= progressValue))
            SignalBus.Get<MilestoneProgressBarMilestoneCompletedAnalyticSignal>().Invoke(new(reached, payload, unclaimed, goals));
        // Set last, because the payload and the loop above need the old value.
        _lastProgressValue = progressValue;
    }
}
