/*
 * Plays a script of JSON steps in a loop and lists the steps below the stage. The constructor
 * builds the stage first, then adds the JSON to the scenario and saves each object under the guid
 * by which the steps refer to it. The scenario starts by itself and drives the star, the juggler,
 * the gift and the bar. AfterFrame only watches: it lights up the rows of the steps that are in
 * progress.
 */
using Common.ScenarioEditor;
using Common.ScenarioEditor.ScenarioActions;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.ProgressBars;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Samples;

/// <summary>A stored script at work, with the list of its steps.</summary>
internal sealed class ScriptPage : Component, IAfterFrame
{
    /// <summary>
    /// Stands in for the short "Steps." in the JSON, so that each $type holds the full namespace of
    /// its command.
    /// </summary>
    private const string Steps = "Common.ScenarioEditor.ScenarioActions.";

    private readonly Scenario _script = new() { playOnStart = true, loopScenario = true };
    private readonly SceneObject _list;
    private readonly ProgressBarComponents _bar;

    /// <summary>
    /// The steps name types, guids, animations and a method as strings that the compiler doesn't
    /// check, so a rename of FillBar, of ScriptPage or of a clip has to be repeated here. The last
    /// three steps hide the gift, rest the juggler and bring the star back, so each round of the
    /// loop starts from the same picture. The looped "juggle" doesn't ask to be waited for, as it
    /// has no end.
    /// </summary>
    private static readonly string[] Script =
    [
        """ {"$type": "Steps.TweenMoveCommand, Game", "WaitForComplete": true, "_configuration": {"guid": "there"}} """,
        """ {"$type": "Steps.PlaySkeletonAnimation, Game", "_proxyObjectSaver": {"guid": "juggler"}, "_name": "juggle", "_loop": true} """,
        """ {"$type": "Steps.DelayCommand, Game", "_secondsToWait": 0.7} """,
        """ {"$type": "Steps.PlayAnimator, Game", "WaitForComplete": true, "_animator": {"guid": "gift"}, "_animationName": "appear"} """,
        """ {"$type": "Steps.AsyncCommand, Game", "WaitForComplete": true, "_componentName": "ScriptPage", "_methodName": "FillBar", "_gameObject": {"guid": "page"}} """,
        """ {"$type": "Steps.DelayCommand, Game", "_secondsToWait": 0.7} """,
        """ {"$type": "Steps.PlayAnimator, Game", "_animator": {"guid": "gift"}, "_animationName": "vanish"} """,
        """ {"$type": "Steps.PlaySkeletonAnimation, Game", "_proxyObjectSaver": {"guid": "juggler"}, "_name": "rest"} """,
        """ {"$type": "Steps.TweenMoveCommand, Game", "WaitForComplete": true, "_configuration": {"guid": "back"}} """,
    ];

    private ScriptPage()
    {
        // Assigned inside the Screen expression below, which lets the pieces be wired up once the
        // whole page stands.
        SceneObject star, left, right, gift, bar;
        var page = Screen(
            DaySky(),
            Ribbon("A script from JSON", 900).Top(90),
            left = Group(0, 0).Top(430, -360),
            right = Group(0, 0).Top(430, 360),
            star = Icon("star", 190).SceneObject.Top(335, -360),
            Juggler().Top(640, -230),
            gift = Icon("gift", 300).SceneObject.Top(700, 250),
            bar = Bar().Top(1110),
            Panel(900, 1000, _list = Column(38).Top(60)).Bottom(90));
        _bar = bar.Get<ProgressBarComponents>()!;
        gift.Add(new Animator { Entry = "vanish" }.Add(Fading("vanish", 1, 0), Fading("appear", 0, 1)));
        // Both ways have the star as Start and differ in End. The empty groups to the left and
        // right only mark places, 720 apart.
        left.Add(new TweenMoveCommandConfiguration { Start = star.Transform, End = left.Transform, Duration = 0.8f });
        right.Add(new TweenMoveCommandConfiguration
        {
            Start = star.Transform,
            End = right.Transform,
            Duration = 0.8f,
            Curve = AnimationCurve.EaseInOut(0, 0, 1, 1),
        });
        page.With(this);

        // Each guid in the steps needs a Save with the same name below.
        _script.commandsJson.AddRange(Script.Select(static step => step.Replace("Steps.", Steps)));
        _script.Save("there", right.Get<TweenMoveCommandConfiguration>()!);
        _script.Save("back", left.Get<TweenMoveCommandConfiguration>()!);
        // The search starts at the page, so it finds the skeleton that Juggler put on its figure,
        // even if that is inactive.
        _script.Save("juggler", page.GetInChildren<Skeleton>(includeInactive: true)!);
        _script.Save("gift", gift.Get<Animator>()!);
        _script.Save("page", page);
    }

    [Sample("script")]
    public static SceneObject Sample() => new ScriptPage();

    /// <summary>The script calls it and waits.</summary>
    public Task FillBar() => _bar.ShowProgressAsync(0, 50, 0, 50);

    public void AfterFrame()
    {
        // The rows are made here and not in the constructor, from the commands that the scenario
        // has by then. They are made once, as the list is no longer empty afterwards.
        if (_list.ChildCount == 0)
        {
            foreach (var step in _script.Commands)
                _list.Add(Label(step.GetType().Name, Ink, 780));
        }
        // Row i belongs to command i, because the rows were added in the order of the commands.
        // Several can be lit at once, since a step that isn't waited for may still run beside the
        // next.
        for (var i = 0; i < _list.ChildCount; i++)
            Placing.RectOf(_list.Child(i)).MotionAlpha = _script.Commands[i].executingInProgress ? 1 : 0.35f;
    }

    private static SceneObject Bar() => CountingBar(800, 90, out _);

    /// <summary>
    /// The curve ends at 0.6 as the clip does, so the fade fills its whole length.
    /// </summary>
    private static Clip Fading(string name, float from, float to) =>
        new(name, 0.6f) { Tracks = [new Track("", AnimatedProperty.Alpha, AnimationCurve.EaseInOut(0, from, 0.6f, to))] };

    private static SceneObject Juggler()
    {
        SceneObject ball, apple;
        var figure = Group(400, 400, Icon("bear", 300), ball = Icon("ball", 90), apple = Icon("apple", 90));
        // At rest both ends of an arc are the same and the height is 0, so ball and apple stay at
        // -150 and 150. When juggled they swap sides at different heights: after 0.25 seconds the
        // ball is at 160 and the apple at 80, and on the way back, at 0.75, they are at 30 and
        // -10.
        var bones = figure.Add(new Skeleton { MixTime = 0.3f }).Add(
            new Clip("rest", 1) { Tracks = [.. Arc(ball, -150, -150, 0), .. Arc(apple, 150, 150, 0)] },
            new Clip("juggle", 1) { Tracks = [.. Arc(ball, -150, 150, 260), .. Arc(apple, 150, -150, 180)] });
        // Gives the figure a pose until the script's first animation step.
        bones.SetAnimation("rest", loops: false);
        return figure;
    }

    /// <summary>Goes there and back in a second.</summary>
    private static Track[] Arc(SceneObject limb, float from, float to, float height) =>
    [
        new(limb.Name, AnimatedProperty.OffsetX, new AnimationCurve(new(0, from), new(0.5f, to), new(1, from))),
        new(
            limb.Name,
            AnimatedProperty.OffsetY,
            new AnimationCurve(new(0, -100), new(0.25f, height - 100), new(0.5f, -100), new(0.75f, height / 2 - 100), new(1, -100))),
    ];
}
