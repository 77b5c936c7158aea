/*
 * Checks how touches become clicks, drags and scrolling on buttons and lists. Each test has its
 * own host and canvas; it queues touches with Press, MoveTo and Release, and they take effect when
 * the host runs frames. Tap and Swipe wrap this and also let time pass, which counts wherever
 * Reaction or a gliding list is involved. Places are given in canvas units from the middle of the
 * screen, with y upwards, and ToScreen turns them into pixels. AddButton and ListOf build the
 * usual scenes, and parts added later lie in front.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Canvases;

public sealed class PointerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly TouchInput _touch;
    private readonly Canvas _canvas;

    public PointerTests()
    {
        _host.Part<Pointer>();
        _touch = _host.Part<TouchInput>();
        _canvas = Canvas.Create("canvas");
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void ADragOverAButtonMovesTheListAndDoesNotClick()
    {
        var list = ListOf(10_000);
        var clicks = 0;
        _host.Run(0.1f);
        // At the start, row 2 reaches from y 200 to 300, just where the swipe lifts the finger.
        list.RowAt(2)!.Whole.Get<Button>()!.Clicked += () => clicks++;
        Assert.InRange(list.ShownCount, 6, 12);

        Swipe(new Vector2(0, -250), new Vector2(0, 250));
        _host.Run(3);
        Assert.Equal(0, clicks);
        // The finger moves 500 units. The bound leaves room for the threshold that is lost at the
        // start of a drag.
        Assert.True(list.Scroll > 400);
        Assert.InRange(list.ShownCount, 6, 12);
        Assert.False(list.Axis.IsMoving);

        list.Scroll = 0;
        // Rows are recycled, so the object that now shows row 2 may be the one that got the first
        // handler. The count of 1 allows no double call.
        list.RowAt(2)!.Whole.Get<Button>()!.SetHandler(() => clicks++);
        Tap(new Vector2(0, 500 - 250));
        Assert.Equal(1, clicks);
    }

    /// <summary>The list stops, or the touched row would slide away before the finger lifts.</summary>
    [Fact]
    public void ATapOnAListThatStillMovesCounts()
    {
        var (list, clicks) = (ListOf(10_000), 0);
        _host.Run(0.1f);
        Swipe(new Vector2(0, -250), new Vector2(0, 250));
        _host.Run(0.3f);
        Assert.True(list.Axis.IsMoving);
        // Picks a row about the middle of the view, five below the topmost one.
        var row = (int)(list.Scroll / 100) + 5;
        list.RowAt(row)!.Whole.Get<Button>()!.Clicked += () => clicks++;
        // The view's top is at 500 and the row's middle row * 100 + 50 below the top of the
        // content. With Scroll at 730, row 12 is at 500 + 730 - 1200 - 50 = -20.
        var place = ToScreen(new Vector2(0, 500 + list.Scroll - row * 100 - 50));
        _touch.Press(place);
        // The finger rests for 0.2 s. If the list went on gliding, another row would be there at
        // the release, and only this one has a handler.
        _host.Run(0.2f);
        _touch.Release(place);
        _host.Run(0.1f);
        Assert.Equal(1, clicks);
    }

    /// <summary>While the finger was coming down, the row that the player saw there has moved on.</summary>
    [Theory]
    [InlineData(0.1f, 0)]
    [InlineData(1.9f, 1)]
    public void APersonsTapIntoAListThatSlidesOnlyStopsIt(float pause, int expected)
    {
        // Below this time, a person can't have answered to what has just come under the finger.
        // After 0.1 s the list is still fast and the tap only stops it; after 1.9 s it creeps, and
        // the row that was aimed at is still there.
        _host.Part<Pointer>().Reaction = 0.4f;
        var (list, clicks) = (ListOf(10_000), 0);
        _host.Run(0.1f);
        Swipe(new Vector2(0, -250), new Vector2(0, 250));
        _host.Run(pause);
        Assert.True(list.Axis.IsMoving);
        // Covers more rows than the view can show, so that a click on whichever row lies in the
        // middle is counted.
        for (var row = list.Nearest - 1; row < list.Nearest + 12; row++)
        {
            if (list.RowAt(row) is { } shown)
                shown.Whole.Get<Button>()!.Clicked += () => clicks++;
        }
        Tap(Vector2.Zero);
        Assert.Equal((expected, false), (clicks, list.Axis.IsMoving));
        // This tap follows after about 0.12 s, sooner than Reaction, yet it must count, since the
        // list now lies still.
        Tap(Vector2.Zero);
        Assert.Equal(expected + 1, clicks);
    }

    [Fact]
    public void ARowThatFailsDoesNotKeepItsListFromMoving()
    {
        var (list, errors) = (ListOf(100), new List<Exception>());
        _host.Failed += errors.Add;
        _host.Run(0.1f);
        // The list hasn't been scrolled yet, so the rows shown are numbered from 0.
        for (var i = 0; i < list.ShownCount; i++)
            list.RowAt(i)!.Whole.Add(new FailingPress());
        Swipe(new Vector2(0, -250), new Vector2(0, 250));
        _host.Run(3);
        Assert.True(list.Scroll > 400);
        // Makes sure that a row really threw; without this, the test could pass with no failure at
        // all.
        Assert.NotEmpty(errors);
    }

    /// <summary>A finger may move the whole way between two frames, before it is lifted or at the same time.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AQuickDragCountsHoweverSlowTheFramesAre(bool isSeenOnItsWay)
    {
        var (list, clicks) = (ListOf(100), 0);
        _host.Run(0.1f);
        list.RowAt(2)!.Whole.Get<Button>()!.Clicked += () => clicks++;
        // Both places lie within row 2, which reaches from 200 to 300, so only the distance of 40
        // tells this drag from a click.
        var (from, to) = (ToScreen(new Vector2(0, 230)), ToScreen(new Vector2(0, 270)));
        _touch.Press(from);
        if (isSeenOnItsWay)
            _touch.MoveTo(to);
        // Nothing has been run since the press, so the first frame finds the whole touch at once.
        _touch.Release(to);
        for (var i = 0; i < 3; i++)
            _host.RunFrame(0.2f);
        Assert.Equal(0, clicks);
        Assert.InRange(list.Scroll, 40 - Pointer.DragThreshold, 60);
    }

    [Fact]
    public void ADragEndsWhenAnotherWindowComesInFront()
    {
        var (button, clicks) = (AddButton(), 0);
        var dragged = button.SceneObject.Add(new Dragged());
        button.Clicked += () => clicks++;
        _host.Run(0.1f);
        _touch.Press(ToScreen(Vector2.Zero));
        _touch.MoveTo(ToScreen(new Vector2(60, 0)));
        _host.Run(0.1f);
        // The finger is never lifted: losing the focus alone must end the drag, once and without a
        // click.
        _host.SetFocus(false);
        _host.Run(0.1f);
        Assert.Equal((1, 1, 0), (dragged.Begun, dragged.Ended, clicks));
    }

    /// <summary>The button may have appeared under a finger that steers the hole.</summary>
    [Fact]
    public void ALongStrokeOnAWideButtonDoesNotClick()
    {
        var (button, clicks) = (AddButton(), 0);
        button.Clicked += () => clicks++;
        _host.Run(0.1f);
        // Both strokes begin and end on the button, which reaches from -200 to 200. The length
        // decides: 180 units are too long for a click, while the 80 of the second stroke are not.
        Swipe(new Vector2(-90, 0), new Vector2(90, 0));
        Assert.Equal(0, clicks);
        Swipe(new Vector2(-20, 0), new Vector2(60, 0));
        Assert.Equal(1, clicks);
    }

    /// <summary>A button gets smaller while it is pressed.</summary>
    [Fact]
    public void AFingerAtTheEdgeOfAButtonClicks()
    {
        var (button, clicks) = (AddButton(), 0);
        button.Clicked += () => clicks++;
        _host.Run(0.1f);
        // The button's edge is at 200. Once it shrinks below 195 / 200 = 0.975 of its size, the
        // resting finger is outside what is drawn.
        _touch.Press(ToScreen(new Vector2(195, 0)));
        _host.Run(0.3f);
        _touch.Release(ToScreen(new Vector2(195, 0)));
        _host.Run(0.1f);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void ADoubleTapDoesntReachThePageBehind()
    {
        var (back, front, clicks) = (AddButton(), AddButton(), 0);
        back.Clicked += () => clicks++;
        front.Clicked += front.SceneObject.Destroy;
        _host.Run(0.1f);
        Tap(Vector2.Zero);
        // Comes about 0.12 s after the first tap has destroyed the front button, so only the one
        // behind is left under the finger.
        Tap(Vector2.Zero);
        Assert.Equal((true, 0), (front.IsDestroyed, clicks));
        _host.Run(0.4f);
        // With nothing vanishing in between, two equally quick taps both count, so it isn't the
        // pace that was refused above.
        Tap(Vector2.Zero);
        Tap(Vector2.Zero);
        Assert.Equal(2, clicks);
    }

    /// <summary>The player wanted to tap what the new popup covers.</summary>
    [Fact]
    public void ANewPopupTakesNoTap_NorDoesThePageBehindIt()
    {
        _host.Part<Pointer>().Reaction = 0.4f;
        var (back, clicks, taken) = (AddButton(), 0, 0);
        back.Clicked += () => clicks++;
        _host.Run(0.1f);
        _touch.Press(ToScreen(Vector2.Zero));
        _host.Run(0.1f);
        // The popup appears while the finger is already down on the button behind, so the release
        // belongs to neither of them.
        var front = AddButton();
        front.SceneObject.Add(new JustOpened());
        front.Clicked += () => taken++;
        _host.Run(0.05f);
        _touch.Release(ToScreen(Vector2.Zero));
        _host.Run(0.05f);
        // The popup has been there for about 0.12 s, less than Reaction. The tap after another 0.7
        // s is accepted.
        Tap(Vector2.Zero);
        Assert.Equal((0, 0), (clicks, taken));
        _host.Run(0.7f);
        Tap(Vector2.Zero);
        Assert.Equal((0, 1), (clicks, taken));
    }

    /// <summary>A page's button often comes last, under a finger that has been tapping there for the page before.</summary>
    [Theory]
    [InlineData(0.5f, 0.4f, 1)]
    [InlineData(0.2f, 0.2f, 0)]
    [InlineData(0.2f, 0.7f, 1)]
    public void AButtonThatComesLaterThanItsPageIsNoticedBeforeItIsTapped(float firstTap, float pause, int expected)
    {
        _host.Part<Pointer>().Reaction = 0.4f;
        var (button, taken) = (AddButton(), 0);
        button.Clicked += () => taken++;
        button.SceneObject.Parent!.Add(new JustOpened());
        button.SceneObject.Active = false;
        // The page has long been open when its button appears, so the wait must count from the
        // button, not from the page.
        _host.Run(2);
        button.SceneObject.Active = true;
        _host.Run(firstTap);
        Tap(Vector2.Zero);
        Assert.Equal(firstTap > 0.4f, taken == 1);
        if (taken == 0)
        {
            // A refused tap starts the wait anew. With a pause of 0.2, the second tap comes 0.53 s
            // after the button appeared, but only 0.32 s after the first tap, and is refused; with
            // 0.7 it is 0.82 s and counts.
            _host.Run(pause);
            Tap(Vector2.Zero);
        }
        Assert.Equal(expected, taken);
    }

    [Fact]
    public void AButtonComesToRestAlsoOnASlowMachine()
    {
        var button = new SceneObject("button", new RectTransform()).Add(new Button());
        _canvas.SceneObject.Add(button.SceneObject);
        // The button is called directly, without a touch, so it has to manage without an event
        // here.
        button.OnPointerDown(null!);
        for (var i = 0; i < 20; i++)
        {
            if (i == 4)
                button.OnPointerUp(null!);
            _host.RunFrame(0.1f);
            Assert.InRange(((RectTransform)button.Transform).MotionScale.X, 0.9f, 1.1f);
        }
        // Compares without a tolerance: the motion has to end at exactly 1, not just come close to
        // it.
        Assert.Equal(Vector2.One, ((RectTransform)button.Transform).MotionScale);
    }

    [Fact]
    public void ACanvasThatIsSwitchedOffIsNotTouched()
    {
        var (screen, badge) = (new Canvas { OverrideSorting = true }, new Canvas { OverrideSorting = true, Order = 1 });
        foreach (var canvas in (Canvas[])[screen, badge])
        {
            new SceneObject("part", new RectTransform()).Add(canvas);
            canvas.SceneObject.Add(new Image { RaycastTarget = true });
        }
        screen.SceneObject.Add(badge.SceneObject);
        _canvas.SceneObject.Add(screen.SceneObject);
        Assert.Equal(badge.SceneObject, Front());
        badge.Enabled = false;
        Assert.Equal(screen.SceneObject, Front());
        (badge.Enabled, screen.Enabled) = (true, false);
        // The badge is enabled again, but it lies within a canvas that is off, and so it can't be
        // hit either.
        Assert.Null(Front());

        SceneObject? Front()
        {
            // Lets a frame pass after each switch before the hits are looked up. The first hit
            // found is the one in front.
            _host.Run(0.1f);
            var found = new List<Graphic>();
            HitTest.FindAll(_host.Part<CanvasRenderer>().ScreenSize / 2, found);
            return found.FirstOrDefault()?.SceneObject;
        }
    }

    /// <summary>This also works for a button on its own canvas.</summary>
    [Fact]
    public void AButtonMayStayFreeWhileAllAroundItIsHeld()
    {
        var (button, screen, clicks) = (AddButton(), Box(800, 1000), 0);
        button.Clicked += () => clicks++;
        // The button's own group shuts out those above it, so the group that is put on the root
        // canvas below holds everything else but not this button.
        button.SceneObject.Add(new CanvasGroup { IgnoreParentGroups = true });
        screen.Add(new Canvas { OverrideSorting = true });
        _canvas.SceneObject.Add(screen);
        screen.Add(button.SceneObject);
        _canvas.SceneObject.Add(new CanvasGroup { BlocksRaycasts = false, Interactable = false });
        Tap(Vector2.Zero);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void ARowComesToTheAskedPlaceAndTheEndIsTold()
    {
        var list = ListOf(500);
        var arrived = false;
        _host.Run(0.1f);
        list.ScrollTo(300, 0.5f, 0.5f, seconds: 0.4f, () => arrived = true);
        _host.Run(0.5f);
        Assert.True(arrived);
        // The two values of 0.5 ask for the middle of the row in the middle of the view, which is
        // local y 0.
        Assert.Equal(0, list.RowAt(300)!.Whole.Transform.LocalPosition.Y, 1f);

        list.SetItems([.. Enumerable.Range(0, 400)]);
        // Row 300 still exists among 400 items, so new items must not throw the list back to its
        // start.
        Assert.NotNull(list.RowAt(300));
        list.SetItems([1, 2, 3]);
        // Three rows are 300 high in a view of 1000, so there is nothing to scroll and the old
        // position has to be given up.
        Assert.Equal((0, 3), (list.Scroll, list.ShownCount));
    }

    [Fact]
    public void TheFrontGraphicShieldsWhatLiesBehindUnlessItsCanvasTakesNoInput()
    {
        var clicks = 0;
        var back = Box(400, 400);
        back.Add(new Image { RaycastTarget = true });
        back.Add(new Button()).Clicked += () => clicks++;
        _canvas.SceneObject.Add(back);
        var decoration = Box(400, 400);
        // RaycastTarget is left as it is by default, and the tap has to pass through to the button
        // behind.
        decoration.Add(new Image());
        _canvas.SceneObject.Add(decoration);
        Tap(Vector2.Zero);
        Assert.Equal(1, clicks);

        var popup = Canvas.Create("popup", SortingLayers.PopupsContainer);
        var shade = Box(400, 400);
        shade.Add(new Image { RaycastTarget = true });
        popup.SceneObject.Add(shade);
        Tap(Vector2.Zero);
        Assert.Equal(1, clicks);

        popup.ReceivesInput = false;
        Tap(Vector2.Zero);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void ADisabledButtonTellsOnlyTheSecondEvent()
    {
        var (clicks, all) = (0, 0);
        var box = Box(400, 400);
        box.Add(new Image { RaycastTarget = true });
        var button = box.Add(new Button());
        button.Clicked += () => clicks++;
        button.OnClickBypassInteractiveStateEvent += () => all++;
        _canvas.SceneObject.Add(box);
        // Only Interactable is switched off, so the button is still hit by the tap and can tell
        // the second event.
        _canvas.SceneObject.Add(new CanvasGroup { Interactable = false });
        Tap(Vector2.Zero);
        Assert.Equal((0, 1), (clicks, all));
    }

    [Theory]
    [InlineData(120)]
    [InlineData(30)]
    [InlineData(5)]
    public void APressedButtonGivesWayALittleHoweverSlowTheFramesAre(int framesInASecond)
    {
        var box = Box(400, 400);
        box.Add(new Image { RaycastTarget = true });
        box.Add(new Button());
        _canvas.SceneObject.Add(box);
        _host.Run(0.1f);
        _touch.Press(ToScreen(Vector2.Zero));
        for (var i = 0; i < framesInASecond * 2; i++)
        {
            _host.RunFrame(1f / framesInASecond);
            // Lifts the finger after about one second and leaves nearly another for the button to
            // settle. At 5 frames a second, that is only four steps of 0.2 s.
            if (i == framesInASecond)
                _touch.Release(ToScreen(Vector2.Zero));
            Assert.InRange(((RectTransform)box.Transform).MotionScale.X, 0.85f, 1.1f);
        }
        Assert.Equal(1, ((RectTransform)box.Transform).MotionScale.X, 0.01f);
    }

    [Fact]
    public void AVerticalDragInAHorizontalListGoesToTheListAround()
    {
        var outer = ListOf(100);
        var inner = new RecyclingList<int>(_ => new Row(), _ => 100) { IsHorizontal = true };
        var frame = Box(600, 300);
        frame.Add(new Image { RaycastTarget = true });
        frame.Add(inner);
        outer.SceneObject.Add(frame);
        inner.SetItems([.. Enumerable.Range(0, 100)]);
        _host.Run(0.1f);
        Swipe(new Vector2(0, -100), new Vector2(0, 200));
        // The swipe starts on the inner list but runs across its direction, so the list around it
        // has to take the drag.
        Assert.True(outer.Scroll > 100 && inner.Scroll == 0);
        var before = outer.Scroll;
        _host.Run(3);
        Swipe(new Vector2(200, 0), new Vector2(-100, 0));
        // The outer list may have glided on after the first swipe, so it only must not have gone
        // back.
        Assert.True(inner.Scroll > 100 && outer.Scroll >= before);
    }

    /// <summary>Otherwise the wheel could move what a tutorial points at out of sight.</summary>
    [Fact]
    public void TheWheelMovesOnlyWhatCanBeDragged()
    {
        var list = ListOf(100);
        var content = (RectTransform)Box(100, 3000).Transform;
        var view = Box(100, 1000).Add(new ScrollView { Content = content });
        view.SceneObject.Add(content.SceneObject);
        _canvas.SceneObject.Add(view.SceneObject);
        _host.Run(0.1f);
        // The locked state comes first, because both positions must still be 0 when it is checked.
        foreach (var isFree in (bool[])[false, true])
        {
            list.DragEnabled = view.DragEnabled = isFree;
            list.OnWheel(-1);
            view.OnWheel(-1);
            _host.Run(1);
            Assert.Equal((isFree, isFree), (list.Scroll > 0, view.Y.Position > 0));
        }
    }

    [Theory]
    [InlineData(5, 1, 0.05f)]
    [InlineData(50, 0.1f, 0.01f)]
    public void QuickTurnsOfTheWheelAddUp(int count, float turns, float pause)
    {
        var list = ListOf(100);
        _host.Run(0.1f);
        for (var i = 0; i < count; i++)
        {
            list.OnWheel(-turns);
            _host.RunFrame(pause);
        }
        _host.Run(1);
        // Both cases make 5 turns in all, 5 * 1 or 50 * 0.1, at 260 units each. A turn that comes
        // while the list still moves must add to the goal, not start from the place reached so
        // far.
        Assert.Equal(1300, list.Scroll, 1f);
    }

    /// <summary>
    /// The image is what a finger hits, and the button on the same object gets the click. The box
    /// covers -200 to 200 both ways, and a second one lies in front of the first.
    /// </summary>
    private Button AddButton()
    {
        var box = Box(400, 400);
        box.Add(new Image { RaycastTarget = true });
        _canvas.SceneObject.Add(box);
        return box.Add(new Button());
    }

    /// <summary>
    /// Ten rows of 100 fill the frame, so while Scroll is 0 the middle of row n is at y 450 - 100 *
    /// n. Callers run the host before they ask for rows.
    /// </summary>
    private RecyclingList<int> ListOf(int count)
    {
        var list = new RecyclingList<int>(_ => new Row(), _ => 100);
        var frame = Box(800, 1000);
        frame.Add(new Image { RaycastTarget = true });
        frame.Add(list);
        _canvas.SceneObject.Add(frame);
        list.SetItems([.. Enumerable.Range(0, count)]);
        return list;
    }

    /// <summary>
    /// Press and release come within one frame. A tap takes about 0.12 s in all, 1/60 before the
    /// press and 0.1 after it, which the tests about Reaction have to reckon with.
    /// </summary>
    private void Tap(Vector2 place)
    {
        _host.RunFrame(1 / 60f);
        _touch.Press(ToScreen(place));
        _touch.Release(ToScreen(place));
        _host.Run(0.1f);
    }

    /// <summary>
    /// Queues the whole stroke before any frame runs, then lets 0.2 s pass, so a list is already
    /// gliding when this returns.
    /// </summary>
    private void Swipe(Vector2 from, Vector2 to)
    {
        _touch.Press(ToScreen(from));
        for (var i = 1; i <= 8; i++)
            _touch.MoveTo(ToScreen(Vector2.Lerp(from, to, i / 8f)));
        _touch.Release(ToScreen(to));
        _host.Run(0.2f);
    }

    private Vector2 ToScreen(Vector2 units)
    {
        var renderer = _host.Part<CanvasRenderer>();
        // Uses the scale of the height for both axes, so distances stay the same in every
        // direction. With 2000 pixels for 1000 units, y 250 is 500 pixels from the middle.
        return renderer.ScreenSize / 2 + units * renderer.ScreenSize.Y / renderer.ScreenUnits.Y;
    }

    private static SceneObject Box(float width, float height) => new("box", new RectTransform { SizeDelta = new Vector2(width, height) });

    private sealed class Row : Component, IRow<int>
    {
        /// <summary>
        /// Builds its own object, because the list's factory only calls the constructor. The image
        /// makes the row touchable, and the tests attach their handlers to its button.
        /// </summary>
        public Row()
        {
            var box = Box(800, 100).With(this);
            box.Add(new Image { RaycastTarget = true });
            box.Add(new Button());
        }

        public void SetData(int item) => SceneObject.Name = $"{item}";
    }

    private sealed class FailingPress : Component, IPressTarget
    {
        public void OnPointerDown(PointerEvent pointer) { }
        /// <summary>
        /// Throws only when the finger lifts, so the press itself still goes through.
        /// </summary>
        public void OnPointerUp(PointerEvent pointer) => throw new InvalidOperationException();
    }

    /// <summary>
    /// Counts instead of noting yes or no, so that a drag which begins or ends twice is noticed as
    /// well.
    /// </summary>
    private sealed class Dragged : Component, IDragTarget
    {
        public int Begun { get; private set; }
        public int Ended { get; private set; }
        public void OnBeginDrag(PointerEvent pointer) => Begun++;
        public void OnDrag(PointerEvent pointer) { }
        public void OnEndDrag(PointerEvent pointer) => Ended++;
    }
}
