/*
 * Builds the picture of the island and changes it between day and evening. The constructor nests a
 * painted frame in a scrollable content, with the sky behind it and the controls in front.
 * ShowGoal keeps stage, timer and progress in step with the data and the locks. A finished island
 * gets its evening either at once through ShowEvening or step by step through FallEvening, and
 * both rely on MakeEvening for the layers.
 */
using Common.ScenarioEditor;
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Features.VanityIsland.Art;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

public sealed partial class VanityIslandView
{
    /// <summary>The content at the zoom of the whole island is as large as the frame that everything was painted in.</summary>
    private static readonly Vector2 ContentSize = IslandArt.Frame / IslandCenterZoomTarget;

    /// <summary>From back to front: the names of the things, and their places in the frame.</summary>
    private static readonly (string Name, string Place)[] Places =
    [
        ("lighthouse", "lighthouse"), ("ferrisWheel", "ferris"), ("treehouse", "treehouse"), ("bakery", "bakery"), ("carousel", "carousel"),
        ("balloon", "balloon"), ("windmill", "windmill"), ("garden", "garden"), ("harbour", "harbour"),
    ];

    private readonly VanityIslandItemHolderView[] _itemHolders;
    private readonly VanityIslandTokenCurrencyView _currencyView;
    private readonly GenericBadgeIndicatorView _storePurchaseAvailableIndicator;
    private readonly ScrollView _scroll;
    private readonly PinchableScrollRect _pinch;
    private readonly SceneObject _closeButton, _storeButton, _build, _builtList, _frame, _day, _daySky, _dayClouds, _name;
    private readonly LocalizedText _stage = Ribbon("", 470, Orange, 120), _built = Tag("", 150, Violet, 66);
    private readonly TimerView _timer = Timer(250, TimeFormatterKind.LegacyDurationFormatter);
    private readonly RewardsHolderView _grandPrize = new() { PictureSize = 164, EnableTooltipButton = false, _hideInfoIcon = true };

    /// <summary>Shows the goal of all the building, and how much time is left. The store shows the same.</summary>
    private readonly SceneObject _goal;
    /// <summary>
    /// Null until MakeEvening has run; _evening also serves as the mark that it has.
    /// </summary>
    private SceneObject? _evening, _eveningSky, _eveningClouds;

    [Template("VanityIsland")]
    public VanityIslandView()
    {
        SceneObject mark;
        _itemHolders = [.. Places.Select(static place => new VanityIslandItemHolderView(place.Name))];
        foreach (var (i, holder) in _itemHolders.Index())
        {
            // Places are measured from the frame's upper left corner with y down, and At wants the
            // distance from the middle with y up. A point 100 right of the middle and 50 above it
            // gives (100, -50), and so At(100, 50).
            var middle = Things.PointOf(Places[i].Place) - IslandArt.Frame / 2;
            holder.SceneObject.At(middle.X, -middle.Y);
            holder.PriceBubble.At(middle.X, -middle.Y);
        }
        // The order is the drawing order. The slices follow Places: lighthouse to treehouse stand
        // behind the first visitors, bakery to windmill behind the second, garden and harbour
        // behind the last. A change to the order or number of Places must be matched here. The
        // price bubbles come last, in front of everything in this group.
        _day = Group(0, 0,
        [
            IslandScenery.Ground(),
            .. _itemHolders[..3].Select(static holder => holder.SceneObject),
            IslandScenery.Visitors(IslandArt.Day, GuestPlace.Hill),
            .. _itemHolders[3..7].Select(static holder => holder.SceneObject), IslandScenery.Visitors(IslandArt.Day, GuestPlace.Square),
            .. _itemHolders[7..].Select(static holder => holder.SceneObject), IslandScenery.Visitors(IslandArt.Day, GuestPlace.Shore),
            .. _itemHolders.Select(static holder => holder.PriceBubble),
        ]).At(0, 0);
        _frame = Group(
            IslandArt.Frame.X, IslandArt.Frame.Y, IslandScenery.Islets(IslandArt.Day), _day,
            _dayClouds = IslandScenery.Clouds("islandDayClouds"), IslandScenery.Birds())
            .At(0, -70)
            .Stays();
        // Undoes the zoom of the whole island: 1 / 0.6 is about 1.67, and at zoom 0.6 the picture
        // is back at its painted size.
        _frame.Transform.LocalScale = new Vector3(1 / IslandCenterZoomTarget, 1 / IslandCenterZoomTarget, 1);
        var content = Group(ContentSize.X, ContentSize.Y, _frame);
        var view = Group(0, 0, content).Fill();
        _scroll = view.Add(new ScrollView { Content = Placing.RectOf(content), IsHorizontal = true });
        // The lower limit is the view of the whole island, so the player can't zoom out beyond it.
        _pinch = view.Add(new PinchableScrollRect(_scroll) { _minZoom = IslandCenterZoomTarget, _maxZoom = 1.3f });
        content.Add(new WheelZoom(_scroll, _pinch));
        // Invisible, but it catches drags and the wheel where nothing else lies under the pointer.
        content.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        _currencyView = new(ClickOnAddMoreVanity);
        _build = Button("Build", OpenShop, Green, 520, 170, "hammer").At(0, 0).SceneObject;
        _build.Add(mark = Badge("!", 74).Whole.Corner(Vector2.One, -14, -14).Off());
        _builtList = IconButton("map", OpenShop, Blue, 150).At(0, 0).SceneObject.Off();
        // Both buttons open the shop from the same spot; ShowEvening swaps the first for the
        // second.
        _storeButton = Group(520, 170, _build, _builtList);
        _storePurchaseAvailableIndicator = _storeButton.Add(new GenericBadgeIndicatorView(mark));
        _name = Group(900, 260, Ribbon("Sunny Island", 780, height: 170).Top(0), Tag("All built!", 410, Orange, 80).Bottom(20)).Top(170).Off();
        // Again from back to front: the sky stays outside the scrolled view and so doesn't move
        // with the camera, and the purchase tooltip lies in front of the rest.
        Screen(
            Group(0, 0, _daySky = IslandScenery.DaySky()).Fill(), view,
            _currencyView.SceneObject.Corner(new Vector2(0, 1), 84, 70), _stage.Top(170),
            _goal = Group(0, 0, _timer.Top(304), Group(164, 222, _grandPrize.Top(0), _built.Bottom(0)).Corner(Vector2.One, 14, 214)).Fill(),
            _closeButton = PageCross(CloseVanitySafely),
            _storeButton.Bottom(90), _name, new VanityIslandItemPurchaseView().SceneObject.At(0, 0)).With(this);
    }

    [Sample("islandEmpty")]
    public static VanityIslandViewData Empty() => SampleIsland.With(built: 0);

    [Sample("island")]
    public static VanityIslandViewData HalfBuilt() => SampleIsland.With(built: 5);

    /// <summary>
    /// Nine is the number of Places, so nothing is left to build.
    /// </summary>
    [Sample("islandEvening")]
    public static VanityIslandViewData Finished() => SampleIsland.With(built: 9);

    private void RiseTo(float height) => Scenario.Of([Shift(_scroll.SceneObject, y: height)]).ExecuteSafe();

    private void ShowStage()
    {
        // CurrentSection counts from 0, the label from 1.
        _stage.SetLocalization("feature_vanity_shop_stage", "Stage {0}", _viewData.CurrentSection + 1);
        _stage.Whole.Active = !_viewData.IsBuilt;
    }

    /// <summary>
    /// While the island is locked, the goal is hidden and the stage label keeps its last text, but
    /// the progress is still counted anew, such as 5/9.
    /// </summary>
    private void ShowGoal(bool isFree)
    {
        if (isFree)
            ShowStage();
        _goal.Active = isFree && !_viewData.IsBuilt;
        _built.SetNonLocalizedText($"{_viewData.Items.Count(static item => item.Completed.Value)}/{_viewData.Items.Count()}");
    }

    /// <summary>Shows the finished island at evening, with its lamps lit.</summary>
    private void ShowEvening()
    {
        // Jumps straight to the final look, for an island that was already finished when it
        // opened.
        MakeEvening();
        _day.Active = false;
        _daySky.Active = false;
        _dayClouds.Active = false;
        _name.Active = true;
        // There is nothing left to build, only to look at.
        _build.Active = false;
        _builtList.Active = true;
    }

    /// <summary>Changes from day to dusk, and then switches on one lamp after the other, from front to back.</summary>
    private async Task FallEvening()
    {
        MakeEvening();
        var glows = Evening.Glows();
        // Added after MakeEvening, so the glows lie in front of the evening layers.
        Array.ForEach(glows, glow => _frame.Add(glow));
        // Sky and clouds fade in beside the island, whose own fade the script waits for. It stops
        // at 0.55, so that day still shines through while the lamps come on.
        List<BaseCommand> steps =
            [Meanwhile(Fade(_eveningSky!, 1, 2, from: 0)), Meanwhile(Fade(_eveningClouds!, 1, 2, from: 0)), Fade(_evening!, 0.55f, 2, from: 0)];
        // The pops take 0.5 seconds but run meanwhile, so it is the pause that sets the beat and
        // neighbouring pops overlap.
        foreach (var glow in glows)
            steps.AddRange([Sound(SoundFxType.CoinAppear), Meanwhile(Pop(glow, 0.5f)), Pause(0.16f)]);
        // The day is hidden after the evening has reached full strength and covers it; hidden
        // earlier, it would leave a visible gap.
        steps.AddRange([
            Fade(_evening!, 1, 0.9f, from: 0.55f), .. glows.Select(static glow => Meanwhile(Fade(glow, 0, 0.8f))),
            Hide(_day, _daySky, _dayClouds, _stage.Whole), Pause(0.5f)]);
        var script = Scenario.Of([.. steps]);
        SceneObject.Add(script);
        await script.ExecuteCommands();
    }

    private void MakeEvening()
    {
        if (_evening != null)
            return;
        // The sky goes beside the day sky, outside the camera's reach. The other layers go into
        // the frame, where they pan and zoom with the island.
        _daySky.Parent!.Add(_eveningSky = IslandScenery.Sky("islandDusk"));
        _frame.Add(Evening.Sky());
        _frame.Add(_evening = Evening.Island());
        _frame.Add(_eveningClouds = IslandScenery.Clouds("islandDuskClouds"));
    }
}

/// <summary>With a mouse, the wheel zooms towards the middle of the visible part.</summary>
public sealed class WheelZoom(ScrollView view, PinchableScrollRect pinch) : Component, IWheelTarget
{
    /// <summary>
    /// The factor for one turn: two turns make 1.2544, so 0.6 becomes about 0.75. Turning back
    /// divides by the same factor.
    /// </summary>
    private const float Step = 1.12f;

    public void OnWheel(float turns)
    {
        // A locked island ignores the wheel, which would otherwise disturb the camera's flight to
        // an item. The clamp keeps the wheel within the limits of the pinch.
        if (!view.IsFrozen)
            pinch.SetScale(Math.Clamp(pinch._currentZoom * MathF.Pow(Step, turns), pinch._minZoom, pinch._maxZoom), lerp: true);
    }
}
