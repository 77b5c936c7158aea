using System.Diagnostics;
using Core.Signal;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Lobby.Tutorials.Pointing;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tutorial;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>
/// Explains one thing after another: everything else darkens, a bubble shows a sentence, and a hand shows where to tap. The lesson ends as soon as
/// the player can no longer see the thing, or tap where the hand points.
/// </summary>
public sealed class Lesson : Component, IEachFrame, IClosedByBackKey
{
    private const float BubbleWidth = 760, SlimWidth = 860, Margin = 0.05f;

    /// <summary>Beyond this distance from the canvas's middle, in world units, there is no room for a hand above or below.</summary>
    private const float Edge = 4.2f;

    /// <summary>Seconds in which another tap still belongs to the last one.</summary>
    private const double DoubleTap = 0.3;

    /// <summary>Seconds in which what is to be tapped may take no taps: it may still be opening.</summary>
    private const double LongestHold = 3;

    /// <summary>Seconds after which a sentence that was said in passing has been read.</summary>
    private const float ReadingTime = 6;

    /// <summary>Seconds in which the hand shows once how to drag, and the share of them in which it moves.</summary>
    private const double DragSeconds = 1.7, DragShare = 0.7;

    private readonly LessonPoint[] _points;
    private readonly bool _isInPassing;
    private readonly SceneObject _stage, _anywhere;
    private readonly TutorialHandController _hand = new();
    private readonly LessonBubble _bubble;
    private readonly TutorialView _view;
    private readonly LobbyTutorialCanvas _canvas;
    private readonly TutorialController _controller;
    private readonly ScenarioBase _tap;
    private TaskCompletionSource? _tappedAnywhere;
    private TutorialInjector _injector = null!;
    private TutorialObject? _thing;
    private (TutorialObject From, TutorialObject To)? _way;
    private LessonPoint? _point;
    private (double Game, long Device) _saidAt;
    private double _tappableAt;

    public Lesson(params LessonPoint[] points)
    {
        _points = points;
        _isInPassing = Array.TrueForAll(points, static point => point.IsInPassing);
        _bubble = _isInPassing ? new(SlimWidth, isSlim: true) : new(BubbleWidth);
        SceneObject back, front, hand, shade;
        var steps = points.Select(point => Group(0, 0).Add(new TutorialStep([Call(() => Explain(point))]))).ToArray();
        var root = Group(0, 0,
            back = Screen(shade = Shade().SceneObject),
            front = Screen(
                _stage = Group(0, 0).At(0, -100),
                Group(0, 0, _bubble.Off(), _anywhere = Glass().Off()).Fill().Add(new AnyTouch(OnTouchedAnywhere))),
            hand = Screen(_hand.Off())).Fill();
        foreach (var step in steps)
            root.Add(step.SceneObject);
        var canvas = front.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Tutorial;
        canvas.Order = 1;
        _view = root.Add(new TutorialView(back.Get<Canvas>(), canvas));
        _view.SetScenarios([Fade(shade, _isInPassing ? 0 : Darkness, from: 0)], [Fade(root, 0)]);
        if (_isInPassing)
            root.Add(new CanvasGroup { BlocksRaycasts = false });
        _canvas = root.Add(new LobbyTutorialCanvas(back.Get<Canvas>()!, canvas, hand.Get<Canvas>()!, _view));
        _controller = root.Add(new TutorialController(_view, steps));
        _tap = Loop(Shift(_hand.Finger, y: -40, seconds: 0.4f), Shift(_hand.Finger, seconds: 0.25f));
        root.With(this);
    }

    /// <summary>The text in the bubble.</summary>
    public LocalizedText Said => _bubble.Said;

    private bool IsLastPoint => _point == _points[^1];

    [Inject]
    public void Receive(TutorialInjector injector) => _injector = injector;

    /// <summary>A lesson that waits for one certain tap stays open.</summary>
    public void OnExitButtonDown()
    {
        if (_anywhere.Active)
            OnTouchedAnywhere();
    }

    protected override void OnWake()
    {
        if (_isInPassing)
            return;
        EscapeCommandManager.Cover(this);
        AtEnd(() => EscapeCommandManager.Uncover(this));
    }

    public void EachFrame()
    {
        var now = GameHost.Current.Clock.UnscaledNow;
        if (_way is var (from, to) && from.Alive() && to.Alive())
        {
            var way = (float)Math.Min(now % DragSeconds / DragSeconds / DragShare, 1);
            _hand.SetPosition(Vector3.Lerp(from.Transform.Position, to.Transform.Position, way * way * (3 - 2 * way)));
        }
        if (_thing == null)
            return;
        if (!_point!.IsTapped || TakesTaps(_thing))
            _tappableAt = now;
        if (IsShown(_thing) && now < _tappableAt + LongestHold)
        {
            var rect = Placing.RectOf(_thing);
            // The hand comes from the free side: otherwise it would lie on the words.
            var side = new Vector2(0, _bubble.PointAt(rect, Margin) ? 1 : -1);
            var touched = rect.ToWorld(new Vector3(rect.Rect.Center + side * rect.Size / 2, 0));
            _hand.ComeFrom(MathF.Abs(touched.Y) > Edge ? new Vector2(touched.X * rect.Reading > 0 ? -1 : 1, 0) : side, _thing);
            return;
        }
        // The popup around the thing has closed, or never becomes usable, so there is nothing left to explain.
        _thing = null;
        _view.Close();
    }

    /// <summary>A closed screen stays where it is, but isn't drawn.</summary>
    private static bool IsShown(TutorialObject thing)
    {
        if (!thing.Alive() || !thing.SceneObject.ActiveInHierarchy)
            return false;
        for (var node = thing.SceneObject; node != null; node = node.Parent)
        {
            if (node.Get<Canvas>() is { Enabled: false })
                return false;
        }
        return true;
    }

    private static bool TakesTaps(TutorialObject thing) => thing.TutorialButton?.CanInteract != false && HitTest.IsOpen(thing.SceneObject);

    /// <summary>The lesson leaves, and doesn't come again.</summary>
    private void Leave()
    {
        _canvas.SaveTutorial();
        _thing = null;
        // The feature may have ended it already.
        if (this.Alive())
            _view.Close();
    }

    private Task Explain(LessonPoint point) => point is { Words.Length: > 0, DraggedTo: "" } ? Say(point) : WaitUntilGone(point);

    private async Task Say(LessonPoint point)
    {
        var thing = _thing = Find(point);
        OpenPageOf(thing);
        _point = point;
        _tappableAt = GameHost.Current.Clock.UnscaledNow;
        var report = SceneObject.Add(new SendAnalyticsTutorialStepComponent(point.StepId, point.Words, point.Source));
        var light = SceneObject.Add(new TutorialHighlightObjectComponent("", thing, point.IsTapped, sortingOrder: 1));
        light.Highlight();
        _bubble.Say(point.Words, point is { IsTapped: false, IsInPassing: false });
        EachFrame();
        report.SendStepStartedSignal();
        if (point.ImpressionId.Length > 0)
            SignalBus.Get<TutorialStepCompletedAnalyticSignal>().Invoke(point.ImpressionId, point.Words, point.Source);
        await (point.IsTapped ? WaitForTapOn(thing, point.Done) : point.IsInPassing ? WaitForNextTouch() : WaitForAnyTap());
        _thing = null;
        _bubble.Off();
        light.RevertHighlight();
        Complete(point, report);
    }

    /// <summary>The player finds the way without a word, or drags the thing onto its twin.</summary>
    private async Task WaitUntilGone(LessonPoint point)
    {
        _point = point;
        var thing = _injector.GetTutorialObjectById(point.Thing);
        if (thing != null && _injector.GetTutorialObjectById(point.DraggedTo) is { } twin)
            ShowWay(point, thing, twin);
        var report = SceneObject.Add(new SendAnalyticsTutorialStepComponent(point.StepId, point.Words, point.Source));
        report.SendStepStartedSignal();
        await Engine.Hosting.Wait.Until(() => thing == null || !IsShown(thing) || (_way is var (_, goal) && !IsShown(goal)), Token);
        _way = null;
        _hand.Deactivate();
        _bubble.Off();
        Complete(point, report);
    }

    private void ShowWay(LessonPoint point, TutorialObject from, TutorialObject to)
    {
        _way = (from, to);
        _bubble.Say(point.Words);
        _bubble.PointAt(Placing.RectOf(to), Margin);
        _hand.Activate();
    }

    private void Complete(LessonPoint point, SendAnalyticsTutorialStepComponent report)
    {
        if (IsLastPoint)
            _canvas.SaveTutorial();
        report.SendStepCompleteSignal();
        if (!point.IsTapped)
            point.Done?.Invoke();
        _controller.NextStep();
    }

    /// <summary>An object that is covered by something else, or doesn't exist yet, is shown as a picture.</summary>
    private TutorialObject Find(LessonPoint point)
    {
        var known = _injector.GetTutorialObjectById(point.Thing);
        if (known is { SceneObject.ActiveInHierarchy: true } found)
        {
            // What has just appeared has no place yet, and in the first picture the bubble would stand elsewhere.
            if (found.SceneObject.GetInParents<Canvas>() is { } canvas)
                LayoutPass.Run(canvas.Root.SceneObject);
            return found;
        }
        var picture = Pressable(Card(Gold, 420, 420, Icon(point.Picture, 300).At(0, 0)), point.Picture, static () => { });
        // It can be tapped even where the rest lets touches through.
        picture.SceneObject.Add(new CanvasGroup { IgnoreParentGroups = true });
        _stage.Add(picture.SceneObject);
        return picture.SceneObject.Add(new TutorialObject("", picture));
    }

    /// <summary>While the lesson waited for its turn, the player may have gone to another page of the lobby.</summary>
    private static void OpenPageOf(TutorialObject thing)
    {
        if (thing.SceneObject.GetInParents<SwipeMenuItem>() is { menuManager: { } menu } page && menu.CurrentScreenIndex != page.PageIndex)
            menu.OpenPageSlowly(page.PageIndex);
    }

    private async Task WaitForTapOn(TutorialObject thing, Action? done)
    {
        FreeLobby();
        if (_isInPassing)
            LeaveWithTouchBeside(thing);
        // A popup that is still opening takes no taps.
        await Engine.Hosting.Wait.Until(() => !thing.Alive() || thing.TutorialButton?.CanInteract != false, Token);
        var click = SceneObject.Add(new TutorialButtonClickInterceptorComponent("", thing));
        var pointing = SceneObject.Add(new TutorialPositionerComponent("", Placing.RectOf(_hand), thing));
        await pointing.MoveToPositionAwaiter();
        _hand.Activate();
        _tap.ExecuteSafe();
        await click.AwaitClick();
        _hand.Deactivate();
        pointing.Destroy();
        done?.Invoke();
        click.ExecuteTutorialButtonEvent();
        click.Destroy();
    }

    /// <summary>A player who touches something else does that instead.</summary>
    private void LeaveWithTouchBeside(TutorialObject thing)
    {
        var (clock, pointer) = (GameHost.Current.Clock, GameHost.Current.Part<Pointer>());
        var start = clock.UnscaledNow;
        pointer.TouchedDown += OnTouched;
        AtEnd(() => pointer.TouchedDown -= OnTouched);

        void OnTouched(PointerEvent touch)
        {
            if (_thing == thing
                && clock.UnscaledNow - start > DoubleTap
                && touch.Pressed != thing.SceneObject
                && touch.Pressed?.IsBelow(thing.SceneObject) != true)
                Leave();
        }
    }

    /// <summary>
    /// After a level, the lobby is locked until all news have been shown, and this tutorial may be one of them. The shade blocks everything else.
    /// </summary>
    private static void FreeLobby()
    {
        UIContainer.Instance?.menuManager.MakeMenuScreensInteractable();
        UIContainer.Instance?.screenManager?.MakeCurrencyVisualizerInteractable();
    }

    /// <summary>
    /// The point ends with the touch itself, before that reaches what it is meant for: the lesson may have kept it locked. The back
    /// key ends it too, since it leaves the page.
    /// </summary>
    private async Task WaitForNextTouch()
    {
        var (clock, pointer, keys, touch) =
            (GameHost.Current.Clock, GameHost.Current.Part<Pointer>(), GameHost.Current.Part<KeyInput>(), new TaskCompletionSource());
        var start = clock.UnscaledNow;
        pointer.TouchedDown += OnTouched;
        keys.BackPressed += OnBack;
        try
        {
            await Task.WhenAny(touch.Task, Engine.Hosting.Wait.Seconds(ReadingTime, Token));
            Token.ThrowIfCancellationRequested();
        }
        finally
        {
            pointer.TouchedDown -= OnTouched;
            keys.BackPressed -= OnBack;
        }

        void OnBack() => touch.TrySetResult();

        void OnTouched(PointerEvent _)
        {
            if (clock.UnscaledNow - start > DoubleTap)
                touch.TrySetResult();
        }
    }

    private async Task WaitForAnyTap()
    {
        _tappedAnywhere = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _anywhere.Active = true;
        _saidAt = (GameHost.Current.Clock.UnscaledNow, Stopwatch.GetTimestamp());
        await _tappedAnywhere.Task;
        _anywhere.Active = false;
    }

    /// <summary>The touch that ends the lesson is also passed on to what lies below it, so a player who is dragging already moves the hole.</summary>
    private void OnTouchedAnywhere()
    {
        // A game of few frames has slow seconds, and a test has quick ones.
        if (GameHost.Current.Clock.UnscaledNow - _saidAt.Game < DoubleTap && Stopwatch.GetElapsedTime(_saidAt.Device).TotalSeconds < DoubleTap)
            return;
        if (IsLastPoint)
            SceneObject.GetOrAdd<CanvasGroup>().BlocksRaycasts = false;
        _tappedAnywhere?.TrySetResult();
    }
}
