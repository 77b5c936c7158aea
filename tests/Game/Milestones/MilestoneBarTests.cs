/*
 * Checks how the milestone progress bar fills, announces reached milestones and reports claims.
 * Open builds a view with one long bar or one bar per milestone, and a CanvasGroup per bar exposes
 * its filling as Alpha. Earn sends the signal for landed points and may then set the new total;
 * Host.Run lets the animations play. Signals keyed by the event id fill _news, which the tests
 * compare in order.
 */
using Core.ObjectPool;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Game.Milestones;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Nelvora.Game.Tests.Screens;
using Nelvora.Game.Tests.Widgets;
using Quillfen.Nelvora.Common.Common.UI;

namespace Nelvora.Game.Tests.Milestones;

/// <summary>Milestones at 10, 25 and 50 points.</summary>
public sealed class MilestoneBarTests : WidgetsFixture
{
    /// <summary>
    /// Signals are subscribed and sent under this id, so the view's data must carry the same one
    /// for the tests to hear it.
    /// </summary>
    private const string Event = "summer";

    private readonly List<string> _news = [];
    private readonly List<CanvasGroup> _fillings = [];
    private readonly MilestoneProgressBarView _view = new() { _accumulationItemPoolSize = 1 };

    public MilestoneBarTests()
    {
        SignalBus.Get<MilestoneReachedTargetSignal>().Subscribe(Event, Reached);
        SignalBus.Get<MilestoneClaimedClickedSignal>().Subscribe(Event, Claimed);
    }

    public override void Dispose()
    {
        // The bus is static, so handlers are removed before the fixture is torn down, or later
        // tests would write into this list.
        SignalBus.Get<MilestoneReachedTargetSignal>().Unsubscribe(Event, Reached);
        SignalBus.Get<MilestoneClaimedClickedSignal>().Unsubscribe(Event, Claimed);
        base.Dispose();
    }

    [Theory]
    [InlineData(false, 30, 0.6f)]
    [InlineData(true, 5, 1 / 6f)]
    [InlineData(true, 10, 1 / 3f)]
    [InlineData(true, 30, 11 / 15f)]
    [InlineData(true, 70, 1)]
    public void ALongBarFillsByPointsOrByMilestones(bool evenly, int total, float filled)
    {
        // By points, 30 of 50 gives 0.6. Evenly, each milestone owns a third: 30 is two full
        // thirds plus 5 of the 25 points up to the last, so 2/3 + 1/15 = 11/15. A total beyond 50
        // stays at 1.
        var data = Data(total, evenly);
        Open(data, bars: 1);
        Assert.Equal(filled, _fillings[0].Alpha, 0.0001f);
        // The bar is 600 wide, so 10 and 25 of 50 points lie at 120 and 300, while even spacing
        // puts them at 200 and 400. The last milestone has its own holder and is left out.
        var places = _view.GetMilestonesHolderView().Take(2).Select(milestone => ((RectTransform)milestone.Transform).AnchoredPosition.X);
        Assert.Equal(evenly ? [200, 400] : [120, 300], places.Select(x => MathF.Round(x)));
    }

    [Theory]
    [InlineData(1, "0.6", 3)]
    [InlineData(3, "1 1 0.2", 1)]
    public void PointsThatLandMoveTheBarsAndTellEachMilestoneOnce(int bars, string filled, float seconds)
    {
        var data = Data(0);
        Open(data, bars);
        Earn(data, 30);
        Host.Run(0.5f);
        // The total is already 30, but the bar waits for the points to land before it moves.
        Assert.Equal(0, _fillings[0].Alpha);
        Host.Run(1.7f + seconds);
        // With three bars, each covers the stretch between two milestones: 30 fills the first two
        // and 5 of the 25 points in the third, hence 0.2.
        Assert.Equal(filled, string.Join(' ', _fillings.Select(bar => MathF.Round(bar.Alpha, 3))));
        Assert.Equal(["reached 0", "reached 1"], _news);
        // This 20 is a total, not an addition, so it lies below the earlier 30. Milestone 0 is
        // covered again, yet nothing is announced twice.
        Earn(data, 20);
        Host.Run(4);
        Assert.Equal(2, _news.Count);
    }

    [Fact]
    public void EachLandingTakesTheOldestTotal()
    {
        var data = Data(0);
        Open(data, bars: 1);
        data.Progress.Value = 5;
        data.Progress.Value = 20;
        // One landing follows two changes of the total, so only the first, 5 of 50, may show: 0.1
        // and not 0.4.
        Earn(data, total: null);
        Host.Run(3);
        Assert.Equal(0.1f, _fillings[0].Alpha, 0.001f);
    }

    [Fact]
    public void PointsThatLandBeforeTheirPurchaseIsPaidAreShownThen()
    {
        var data = Data(0);
        Open(data, bars: 1);
        // The landing comes before any new total. It must not be lost: when 20 arrives later, the
        // bar moves without a second landing.
        Earn(data, total: null);
        Host.Run(3);
        data.Progress.Value = 20;
        Host.Run(3);
        Assert.Equal(0.4f, _fillings[0].Alpha, 0.001f);
    }

    [Theory]
    [InlineData(1, 1, false, "False")]
    [InlineData(1, 2, true, "True")]
    [InlineData(3, 1, true, "True")]
    public void AClaimTellsWhetherItWasTheLast(int bars, int index, bool isAuto, string isLast)
    {
        Open(Data(50), bars);
        MilestoneCollectableAnimationFinishPayload? finished = null;
        void Finished(MilestoneCollectableAnimationFinishPayload news) => finished = news;
        SignalBus.Get<MilestoneCollectableAnimationFinishSignal>().Subscribe(Event, Finished);
        // No frame runs between this call and the assertions, so the claim has to finish and send
        // its signal synchronously. With three bars, index 1 counts as last, because each bar
        // holds a single milestone.
        var claim = _view.ClaimMilestone(index, isAuto);
        SignalBus.Get<MilestoneCollectableAnimationFinishSignal>().Unsubscribe(Event, Finished);
        Assert.True(claim.IsCompletedSuccessfully);
        Assert.Equal((isLast, isAuto), ($"{finished!.IsLastMilestone}", finished.IsAutoClaim));
        // Only automatic claims announce a claimed click. Opening at 50 points, with all goals
        // met, announces nothing as reached.
        Assert.Equal(isAuto ? [$"claimed {index}"] : [], _news);
    }

    private void Reached(MilestoneData milestone) => _news.Add($"reached {milestone.Index}");
    private void Claimed(int index) => _news.Add($"claimed {index}");

    private static MilestoneProgressBarViewData Data(int total, bool evenly = false) => new()
    {
        ProgressBarEventData = new() { EventId = Event },
        Progress = new() { Value = total },
        EvenSpacing = evenly,
        MilestoneGoals = [.. new[] { 10, 25, 50 }.Select((target, index) => new MilestoneData { Index = index, Target = target, Rewards = new([]) })],
    };

    /// <summary>
    /// The templates, the holder and the pool must be in place before Initialize, which is
    /// therefore called last.
    /// </summary>
    private void Open(MilestoneProgressBarViewData data, int bars)
    {
        _view._progressMilestoneBarHolders.AddRange(Enumerable.Range(0, bars).Select(_ => Bar()));
        var points = Box().With(new AnimatingToTargetItemView());
        points.Recipe = () => Box().With(new AnimatingToTargetItemView());
        _view.animatingToTargetItemViewTemplate = points.Get<AnimatingToTargetItemView>();
        _view._accumulationItemHolder = Put(new LayoutElement()).Transform;
        var pool = new ObjectPoolImpl(new FakeLogger(), []);
        pool.InitializeAsync();
        _view.Construct(pool);
        Put(_view);
        _view.Initialize(data);
    }

    private MilestoneBarView Bar()
    {
        // The tweener writes to a CanvasGroup here, which lets the tests read the filling as a
        // plain number. The entries in _fillings follow the order of the bars.
        var (filling, shown) = (Put(new GenericFloatProgressBar()), new CanvasGroup());
        filling.progressTweener._genericFloatAccessor = new CanvasGroupAccessor { _canvasGroup = shown };
        _fillings.Add(shown);
        return Put(new MilestoneBarView
        {
            milestoneViewTemplate = Milestone,
            lastMilestoneViewTemplate = Milestone,
            lastMilestoneHolder = Put(new LayoutElement()),
            milestoneViewParent = (RectTransform)Put(new LayoutElement(), 600).Transform,
            floatProgressBar = filling,
        });
    }

    private static MilestoneView Milestone()
    {
        var view = new MilestoneView();
        Box().With(view);
        return view;
    }

    /// <summary>
    /// The landing signal goes out before the total changes. A null total leaves the progress as it
    /// is, so a test can set it earlier or later.
    /// </summary>
    private static void Earn(MilestoneProgressBarViewData data, int? total)
    {
        SignalBus.Get<ProgressBarAccumulatedSignal>().Invoke(Event, new(default, 0, 5));
        if (total is { } value)
            data.Progress.Value = value;
    }
}
