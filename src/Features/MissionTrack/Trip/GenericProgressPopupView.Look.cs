/*
 * Builds the trip's page and connects it to the view controller that plays the progress. Way makes
 * the moving part: a scrolled list of clouds, the duck that flies along it, the camera, and the
 * bar component that joins them. The constructor sets the sky, the treasure, the header and the
 * buttons around it and writes the scenarios for opening, ending and collecting. One duck, one
 * coin purse and one mission list are shared by these pieces, so they must be created once and
 * handed on.
 */
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

public sealed partial class GenericProgressPopupView
{
    /// <summary>
    /// Together with Ground and one Pitch this makes up the design height, so a single mission with
    /// its padding is exactly as high as the design.
    /// </summary>
    private const float JumpSeconds = 1.1f, AboveTreasure = CanvasRenderer.DesignHeight - TripSight.Ground - CloudPlace.Pitch;

    private readonly GenericProgressViewController viewController;
    private readonly TimerView timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter, 72);
    private readonly MissionList _clouds;
    private readonly TripCamera _camera;
    private readonly TreasureCloud _treasure;
    private readonly ScenarioBase _goOnScenario;

    [Template("BalloonTrip")]
    public GenericProgressPopupView()
    {
        var duck = new BalloonDuck(340);
        var purse = new CoinPurse();
        // Must come before the treasure, the world and the view controller, which need the list
        // and the bar that it gives out.
        var way = Way(duck, purse, out var bar, out _clouds, out _camera);
        // Created before the page because the info button needs its handler; it joins the scene
        // object only further down.
        var info = new GenericProgressInfoComponent();
        // These are assigned within the Screen call, so that the scenarios below can name them.
        SceneObject header, hand, rule, goOn, collect, timeUp, arrived;
        _treasure = new TreasureCloud(new(_clouds.View, duck), AboveTreasure);
        var arrival = new TripArrival(duck, _treasure);
        Screen(
            TripWorld.Sky(), new TripWorld(new(_clouds.View, duck)), way, _treasure, arrival,
            header = Group(0, 0,
                Ribbon("Balloon Trip", 800, EventLooks.BalloonTrip).Top(44), timer.Top(226),
                Sides(
                    PageInfo(info.OnInfoButtonClick),
                    PageCross(OnClickXButton),
                    hand = Icon("hand", 150).SceneObject.Corner(Vector2.UnitY, 130, 130).Turn(75).Off())).Fill(),
            // In place of the clock; and above the treasure, which has come down to the duck.
            timeUp = Tag("Time is up!", 360, Orange, 76).Whole.Top(224).Off(),
            arrived = Tag("You have made it to the stars!", 900, Orange, 96).Whole.Top(330).Off(),
            rule = Tag("Each win takes you higher!", 1000, Dark, 92, lines: 2).Whole.Bottom(273),
            goOn = Button("Continue", OnClickContinueButton, Green, 580).SceneObject.Bottom(64).Off(),
            collect = Button("Collect all", OnClickOnClaimAllButton).SceneObject.Bottom(64).Off(), purse)
            .With(this);
        // The hand floats from the start but is switched off until the info component's first
        // scenario pops it in.
        hand.Add(new Floating(14, 0.9f));
        // The way is only drawn when the page is said to be open, and must not be seen without the duck until then.
        _showScenario = [Meanwhile(ComeFrom(header, y: 400)), Meanwhile(Arrive(SceneObject))];
        // The button starts switched off, so it has to be shown before its way up from below can
        // be seen.
        _goOnScenario = [Show(goOn), ComeFrom(goOn, y: -400)];
        _hideScenario = [Sink(SceneObject)];
        // Set only now, since the hand doesn't exist before the Screen call.
        info.showFtueScenario = [Pop(hand)];
        info.stopFtueScenario = [Hide(hand)];
        // At the end of all missions the way slides down by one design height while the arrival's
        // steps already run, and the tag comes last. Continue and Collect all share one spot at
        // the lower edge, where the rule's tag would be in the way, so both scenarios hide the
        // rule first. The Continue scenario only pulses its button; _goOnScenario is what switches
        // it on.
        viewController = new GenericProgressViewController
        {
            barComponent = bar,
            lifeComponent = duck.Lives,
            infoComponent = SceneObject.Add(info),
            endComponent = SceneObject.Add(new GenericProgressEndComponent
            {
                timeUpScenario = [Hide(timer.SceneObject), Pop(timeUp)],
                finishAllMissionsScenario =
                    [Sound(SoundFxType.Win), Meanwhile(Shift(way, y: -CanvasRenderer.DesignHeight, seconds: 0.6f)), .. arrival.Steps, Pop(arrived)],
                showCollectAllScenario = [Hide(rule), Call(arrival.Pass), Pop(collect)],
                showContinueScenario = [Hide(rule), Pulse(goOn, 1.1f)],
            }),
        };
    }

    /// <summary>The duck's way, as high as the window and as wide as on a phone.</summary>
    private static SceneObject Way(
        BalloonDuck duck, CoinPurse purse, out GenericProgressScrollBarComponent bar, out MissionList list, out TripCamera camera)
    {
        // The duck is a child of the scrolled content, so it moves with the clouds and its place
        // is given in the content's measures.
        SceneObject content = Group(CanvasRenderer.DesignWidth, 0, duck.SceneObject), way = Group(CanvasRenderer.DesignWidth, 0, content).Stays();
        // Equal x anchors keep the width fixed around the middle, while y from 0 to 1 stretches
        // the way with its parent.
        Placing.RectOf(way).AnchorMin = new(0.5f, 0);
        Placing.RectOf(way).AnchorMax = new(0.5f, 1);
        // Invisible, but it catches touches, so that a drag also works where no cloud is drawn.
        way.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        var scroll = way.Add(new ScrollView { Content = Placing.RectOf(content) });
        // The clouds and the camera get this same sight, so they reckon from one scroll position
        // and one duck.
        var sight = new TripSight(scroll, duck);
        list = way.Add(
            new MissionList(scroll, new GenericProgressScrollItems(startItem: null, CloudPlace.OfTreasure(sight, purse), CloudPlace.On(sight, purse)))
            {
                Padding = new Margins(0, AboveTreasure, 0, TripSight.Ground),
            });

        // Positions count from the content's lower left corner to the middle of the duck's lower
        // edge. The offsets in CloudPlace rely on this: from the start to the end of a mission x
        // stays the same and y grows by Pitch, 392.
        var place = Placing.RectOf(duck);
        place.SetAnchor(Vector2.Zero);
        place.Hold = new Vector2(0.5f, 0);
        // Moves the duck as if its position were the value of a progress bar. The tween and the
        // character component below share one accessor and so work on the same place. The pause
        // before the flight is CountSeconds, the constant that also times the cloud's star bar, so
        // a change there keeps counting and take-off together.
        var flight = duck.SceneObject.Add(new GenericFloatProgressBar());
        var path = duck.SceneObject.Add(new TransformPositionAccessor { transformPosition = place });
        flight.progressTweener._genericFloatAccessor = path;
        flight.OverrideDuration(0.9f, 1.6f);
        flight.progressTweener.upEase = Ease.InOutQuad;
        // The stars lift it: first they are counted.
        flight.preProgressScenario = [Pause(CloudPlace.CountSeconds)];
        duck.SceneObject.Add(new Floating(16, 2.4f, swing: 3));
        duck.SceneObject.Add(new Elastic(mostStretched: 0.2f, atSpeed: 700));
        var missions = way.Add(new GenericProgressScrollComponent(list) { jumpEnabled = false });
        var flyer = way.Add(new GenericProgressScrollCharacterComponent(list, path) { progressBarComponent = flight });
        // The camera and the bar get the same group, so what one of them sets on it also holds for
        // the other.
        var touch = way.Add(new CanvasGroup());
        camera = way.Add(new TripCamera(list, sight, touch));
        // The pause of 0.85 seconds belongs to the bar's show scenario and is separate from the
        // flight's own pause for counting the stars.
        bar = way.Add(new GenericProgressScrollBarComponent(way.Add(new GenericProgressScrollComponents(missions, flyer, camera)))
        {
            // The player first sees where the duck was.
            showScenario = [Pause(0.85f)],
            graphicRaycaster = touch,
            parameters = new GenericProgressScrollParameters
            {
                FtueJumpTime = 2.2f,
                JumpTime = JumpSeconds,
                DelayTooltipOpen = 0.7f,
                DelayTooltipClose = 0.5f,
                FtueTweenType = Ease.InOutCubic,
                UpTweenType = Ease.InOutCubic,
                DownTweenType = Ease.InOutCubic,
            },
        });
        return way;
    }
}
