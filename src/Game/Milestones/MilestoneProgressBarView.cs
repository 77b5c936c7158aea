/*
 * Shows the progress of an event on its bars and routes each milestone to the right one. With
 * fewer than two bars, all milestones lie on the first; otherwise bar i shows only milestone i.
 * Initialize subscribes to the total and to earned points, registers the item pool and sets the
 * bars without animation. Later totals reach UpdateProgress once their points have landed, and
 * OnDestroy takes back the subscription to the total and the pool.
 */
using Core.ObjectPool;
using Quillfen.Nelvora.Common.Common.UI;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Milestones;

/// <summary>An event's points and milestones: on one long bar, or on one bar for each milestone.</summary>
public sealed partial class MilestoneProgressBarView : GameView
{
    private const string AccumulationItemPoolFormat = "AccumulationItemPool_{0}";

    /// <summary>Totals that wait until their points have flown into the bar.</summary>
    private readonly Queue<int> _progressQueue = new();
    private IObjectPool _poolService = null!;
    private ObjectPoolContext<AnimatingToTargetItemView>? _accumulationItemPoolController;
    private MilestoneProgressBarViewData? _milestoneProgressBarViewData;
    private bool _isAccumulationAnimationPlaying, _hasLandedBeforeTotal;

    public List<MilestoneBarView> _progressMilestoneBarHolders = [];

    /// <summary>Shows points on their way. Without it the bar keeps showing what it began with.</summary>
    public AnimatingToTargetItemView? animatingToTargetItemViewTemplate;
    public Transform? _accumulationItemHolder;
    public ScenarioBase? _accumulationScenarioOnStart, _accumulationScenarioOnReached;
    public int _accumulationItemPoolSize = 10;

    private ProgressBarEventData Owner => _milestoneProgressBarViewData!.ProgressBarEventData;
    /// <summary>
    /// Contains the event's id, so bars of different events have separate pools. Removal must use
    /// the same id as registration.
    /// </summary>
    private string PoolId => string.Format(AccumulationItemPoolFormat, Owner.EventId);
    /// <summary>
    /// Also true without any bar, which is why UpdateProgress checks the count separately.
    /// </summary>
    private bool HasLongBar => _progressMilestoneBarHolders.Count < 2;

    [Inject]
    public void Construct(IObjectPool poolService) => _poolService = poolService;

    public void Initialize(MilestoneProgressBarViewData? milestoneProgressBarViewData)
    {
        // Without data nothing is set up, and OnDestroy recognises this by the field that is still
        // null.
        if (milestoneProgressBarViewData == null)
            return;
        _milestoneProgressBarViewData = milestoneProgressBarViewData;
        // Each call adds a subscription while OnDestroy removes one, so a view is to be
        // initialized with data only once.
        milestoneProgressBarViewData.Progress.ValueChanged += OnTotalChanged;
        if (animatingToTargetItemViewTemplate is { } template)
            _accumulationItemPoolController = _poolService.Register(PoolFor(template));
        Listen<ProgressBarAccumulatedSignal>(OnPointsEarned, Owner.EventId);
        ShowBars(milestoneProgressBarViewData);
    }

    /// <summary>
    /// Milestone 2 is number 2 on a long bar, but number 0 on the third of separate bars.
    /// </summary>
    public Task ClaimMilestone(int milestoneIndex, bool isAutoClaim) => HasLongBar
        ? _progressMilestoneBarHolders[0].ClaimMilestone(milestoneIndex, isAutoClaim)
        : _progressMilestoneBarHolders[milestoneIndex].ClaimMilestone(0, isAutoClaim);

    public void MilestoneReachTarget(int milestoneIndex)
    {
        if (HasLongBar)
            _progressMilestoneBarHolders[0].MilestoneReachTarget(milestoneIndex);
        else
            _progressMilestoneBarHolders[milestoneIndex].MilestoneReachTarget(0);
    }

    public List<MilestoneView> GetMilestonesHolderView() => [.. _progressMilestoneBarHolders.SelectMany(static bar => bar.milestones)];

    protected override void OnDestroy()
    {
        if (_milestoneProgressBarViewData == null)
            return;
        // The data can outlive the view, and its changes would otherwise still reach a destroyed
        // one.
        _milestoneProgressBarViewData.Progress.ValueChanged -= OnTotalChanged;
        if (_accumulationItemPoolController != null)
            _poolService.Remove(PoolId);
    }

    private void ShowBars(MilestoneProgressBarViewData data)
    {
        var goals = data.MilestoneGoals;
        if (_progressMilestoneBarHolders.Count == 1 && goals.Count > 0)
        {
            var last = goals[^1];
            // A length equal to the last target makes the long bar start at 0.
            Show(_progressMilestoneBarHolders[0], last, length: last.Target, goals, data.EvenSpacing);
            return;
        }
        // Each bar covers the stretch since the goal before. Targets 100, 250 and 400 give lengths
        // 100, 150 and 150, so the bars start at 0, 100 and 250. There must be a bar for each
        // goal.
        for (var i = 0; i < goals.Count; i++)
            Show(
                _progressMilestoneBarHolders[i], goals[i],
                length: goals[i].Target - (i > 0 ? goals[i - 1].Target : 0), [goals[i]], evenSpacing: false);

        void Show(MilestoneBarView bar, MilestoneData goal, int length, List<MilestoneData> milestones, bool evenSpacing)
        {
            bar.Initialize(new MilestoneBarViewData(Owner, goal.Index, goal.Target, length, data.AutoClaim), milestones, evenSpacing);
            // Sets the bar without signalling milestones, so those reached earlier aren't
            // announced again when the view opens.
            bar.UpdateProgress(data.Progress.Value);
        }
    }

    /// <summary>A long bar stops at every milestone on its way.</summary>
    private async Task UpdateProgress(int total)
    {
        var goals = _milestoneProgressBarViewData!.MilestoneGoals;
        if (goals.Count == 0 || _progressMilestoneBarHolders.Count == 0)
            return;
        // Another flight may have begun since the landing, and the bar stays still until that has
        // ended too.
        await Wait.Until(() => !_isAccumulationAnimationPlaying, Token);
        SignalBus.Get<ProgressBarProgressMetricSignal>().Invoke(new(Owner));
        // With targets 100, 250 and 400, a total of 300 takes a long bar from 0 to 100, to 250 and
        // then to 300. Milestones already passed cost no time, as UpdateProgressAsync returns when
        // there is nothing to gain.
        for (var i = 0; i < (HasLongBar ? goals.Count : _progressMilestoneBarHolders.Count) && !IsDestroyed; i++)
        {
            // Awaited one by one, so a bar starts to fill only after the one before it has
            // finished. Separate bars get the whole total and clamp it to their own range.
            await (HasLongBar
                ? _progressMilestoneBarHolders[0].UpdateProgressAsync(Math.Min(goals[i].Target, total), goals[i].Index)
                : _progressMilestoneBarHolders[i].UpdateProgressAsync(total, 0));
        }
    }

    /// <summary>
    /// Sets how many items are made at first. OnPointsEarned asks the pool for an item by the
    /// template's name.
    /// </summary>
    private ObjectPoolConfiguration<AnimatingToTargetItemView> PoolFor(AnimatingToTargetItemView template) => new()
    {
        Id = PoolId,
        PoolIsWarmOnStart = true,
        ActivateOnGet = true,
        PoolElements = [new() { Template = template, InitialAmount = _accumulationItemPoolSize }],
    };
}
