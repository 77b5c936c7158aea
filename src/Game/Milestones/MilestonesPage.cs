/*
 * Builds a sample screen with a bar and three milestones that are claimed without a tap. The
 * constructor lays out the scene and wires the parts of the bar by hand; OnStart then gives the
 * bar its pool and data, listens for reached targets and starts to earn. Earn drives everything:
 * it sends the points as a signal and raises the shared Progress value. When a target is reached,
 * the signal comes back to Claim, which has the bar claim that milestone.
 */
using Core.ObjectPool;
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common.Common.UI;
using Quillfen.Nelvora.Rewards.Runtime;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Milestones;

/// <summary>Points fly into a bar with milestones, which are claimed as they are reached.</summary>
internal sealed class MilestonesPage : GameView
{
    /// <summary>
    /// Shared by the bar, the row of milestones and the group around them, so that all three keep
    /// the same width.
    /// </summary>
    private const float Length = 760;

    private readonly MilestoneProgressBarView _bar = new();
    private readonly SceneObject _source;
    /// <summary>
    /// Targets are totals, not steps. At 9 points a time, they are reached with 18, 27 and 54
    /// points, so at the second, third and sixth time.
    /// </summary>
    private readonly MilestoneProgressBarViewData _data = new()
    {
        ProgressBarEventData = new() { EventId = "sample" },
        AutoClaim = true,
        MilestoneGoals =
        [
            new() { Index = 0, Target = 10, Rewards = new([Coins(200)]) },
            new() { Index = 1, Target = 25, Rewards = new([new GenericRewardPackData("gold", 1)]) },
            new()
            {
                Index = 2,
                Target = 50,
                Rewards = new([new GenericRewardChestData("chest", "Big", [Coins(500), Coins(50), new GenericRewardPackData("gold", 1)])]),
            },
        ],
    };

    private MilestonesPage()
    {
        SceneObject look, place, last, collected;
        Screen(
            DaySky(),
            Ribbon("Milestones", 900, Orange).Top(90),
            Group(Length, 400, look = ProgressBar(Length, 80).SceneObject, place = Group(Length, 0), last = Group(0, 0).Right(0)).Top(700),
            collected = Group(0, 0),
            _source = Button("Earn 9", Earn).SceneObject.Bottom(500))
            .With(this);

        var filling = new GenericFloatProgressBar();
        // The accessor names the property as text, so the compiler won't notice if the image's
        // fillAmount gets another name.
        filling.progressTweener._genericFloatAccessor =
            look.Add(new GenericFloatAccessor
            {
                component = look.GetInChildren<CommonSlicedFilledImage>(includeInactive: true),
                propertyName = "fillAmount",
            });
        look.Add(filling);
        // The last milestone has a holder of its own at the right edge, but is built by the same
        // method as the others.
        _bar._progressMilestoneBarHolders.Add(look.Add(new MilestoneBarView
        {
            floatProgressBar = filling,
            milestoneViewParent = (RectTransform)place.Transform,
            lastMilestoneHolder = last,
            milestoneViewTemplate = Milestone,
            lastMilestoneViewTemplate = Milestone,
            collectablesView = collected.Add(new CollectablesView()),
        }));
        _bar.animatingToTargetItemViewTemplate = Points().Get<AnimatingToTargetItemView>();
        _bar._accumulationItemHolder = look.Transform;
        // The bar joins the scene only after its holders and templates are set.
        look.Add(_bar);
    }

    [Sample("milestones")]
    public static SceneObject Sample() => new MilestonesPage();

    protected override void OnStart()
    {
        _ = GameHost.Current.Part<Pointer>();
        var pool = new ObjectPoolImpl(new EditorLogger(), []);
        pool.InitializeAsync().Forget();
        _bar.Construct(pool);
        _bar.Initialize(_data);
        // Listening starts before the first points are earned, so that no reached target is
        // missed. The id must equal the EventId in _data, because these signals are sent by id.
        Listen<MilestoneReachedTargetSignal>(Claim, "sample");
        EarnSome().Forget();
    }

    private static GenericRewardData Coins(int amount) => new("basic", 0, (int)GiftType.Coin, amount);

    private void Claim(MilestoneData milestone) => _bar.ClaimMilestone(milestone.Index, isAutoClaim: true).Forget();

    private async Task EarnSome()
    {
        // Three rounds make 27 points, which pass the targets 10 and 25. The chest at 50 needs
        // three more presses of the button.
        for (var i = 0; i < 3; i++)
        {
            Earn();
            await Wait.Seconds(1.5, Token);
        }
    }

    /// <summary>
    /// Both steps are needed: the signal carries the points and the place they come from, the
    /// property holds the total. Their amounts must agree, or the points shown in flight would
    /// differ from the rise of the bar.
    /// </summary>
    private void Earn()
    {
        var place = _source.Transform.Position;
        SignalBus.Get<ProgressBarAccumulatedSignal>().Invoke("sample", new(new Vector2(place.X, place.Y), 0, 9));
        _data.Progress.Value += 9;
    }

    private static MilestoneView Milestone()
    {
        SceneObject rewards, check;
        var target = Label("", Number, 120);
        var view = new MilestoneView { rewardsHolder = new RewardsHolderView(), targetText = target.SceneObject.Get<Text>() };
        Group(0, 0,
            Card(Cream, 150, 150).At(0, 150),
            rewards = Group(0, 0).At(0, 155),
            target.At(0, -80),
            check = Icon("check", 90).SceneObject.At(60, 90).Off())
            .With(view);
        view.rewardsCollectionAnchor = rewards.Transform;
        rewards.Add(new Ground(Cream));
        rewards.Add(view.rewardsHolder);
        // Only the automatic scenarios are set, since Claim always passes isAutoClaim as true.
        // Chests and other rewards share one, which pops the check mark that starts switched off.
        view.autoClaimScenario = view.autoClaimChestScenario = [Pop(check)];
        return view;
    }

    private static SceneObject Points()
    {
        var amount = Label("", Number, 120);
        var points = Group(130, 130, Icon("star", 130), amount.At(0, -10))
            .With(new AnimatingToTargetItemView { _displayText = amount.SceneObject.Get<Text>(), _displayTextPrefix = "+" });
        // The object keeps the method that builds it, so another one can be made from the object
        // alone.
        points.Recipe = Points;
        return points;
    }
}
