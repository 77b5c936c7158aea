using System.Diagnostics;
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Turns fingers into presses, clicks and drags of what lies under them.</summary>
public sealed class Pointer : IRunPart
{
    /// <summary>A finger that moves less, in canvas units, still clicks.</summary>
    public const float DragThreshold = 26;

    /// <summary>A finger that has moved this far is steering, so it doesn't press a button that has come under it.</summary>
    private const float Stroke = 150;

    /// <summary>The height of half a button in a row, in canvas units.</summary>
    private const float HalfAButton = 50;

    /// <summary>Seconds in which a second tap belongs to the first.</summary>
    private const double DoubleTap = 0.4;

    /// <summary>What opens within this many seconds after a tap counts as opened by that tap.</summary>
    private const double Answer = 0.8;

    /// <summary>
    /// Taps that follow each other within Rhythm seconds belong to one series. Patience is the factor by which such taps are ignored for longer.
    /// </summary>
    private const double Rhythm = 0.7, Patience = 1.75;

    private readonly Dictionary<int, PointerEvent> _fingers = [];
    private readonly List<Graphic> _hits = [];
    private GameHost _host = null!;
    private (SceneObject Handler, Vector2 Place, double Game, long Device)? _lastClick;
    private (Vector2 Place, double Time)? _lastInVain;

    /// <summary>Any finger that comes down, before what lies under it hears of it.</summary>
    public event Action<PointerEvent>? TouchedDown;

    /// <summary>Seconds that a person needs to notice what has just opened. A script knows what it taps.</summary>
    public float Reaction { get; set; }

    /// <summary>Switched off, nothing on any canvas reacts.</summary>
    public bool IsBlocked { get; set; }

    /// <summary>Where the player has tapped something a moment ago.</summary>
    public Vector2? JustClicked => _lastClick is { } last && _host.Clock.UnscaledNow - last.Game < Answer ? last.Place : null;

    public void Attach(GameHost host)
    {
        _host = host;
        _ = host.Part<TouchInput>();
        host.On(FramePhase.Input, Read);
    }

    public void EndRun()
    {
        _fingers.Clear();
        IsBlocked = false;
        TouchedDown = null;
        _lastClick = null;
        _lastInVain = null;
    }

    /// <summary>The nearest object, from this one up, that takes such events.</summary>
    internal static SceneObject? HandlerAbove<T>(SceneObject? node) where T : class
    {
        for (; node != null; node = node.Parent)
        {
            foreach (var component in node.Components)
            {
                if (component is T && component.IsActiveAndEnabled)
                    return node;
            }
        }
        return null;
    }

    /// <summary>If one handler throws, the others must still be called: a page whose drag never ends can't be moved any more.</summary>
    internal static void Notify<T>(SceneObject node, Action<T> call) where T : class
    {
        for (var i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is not T target || !node.Components[i].IsActiveAndEnabled)
                continue;
            try
            {
                call(target);
            }
            catch (Exception error)
            {
                GameHost.Current.Report(error);
            }
        }
    }

    private void Read()
    {
        var input = _host.Part<TouchInput>();
        for (var i = 0; i < input.Touches.Count; i++)
            Follow(input.Touches[i]);
        if (input.Wheel != 0 && input.Touches.Count == 0)
            Wheel(input.Wheel);
    }

    private void Follow(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began)
            Press(touch);
        if (!_fingers.TryGetValue(touch.Finger, out var pointer))
            return;
        pointer.Position = touch.Position;
        pointer.Delta = touch.Delta;
        if (touch.Phase == TouchPhase.Moved)
            Drag(pointer);
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            Release(pointer, touch.Phase == TouchPhase.Ended);
    }

    private void Press(Touch touch)
    {
        var pointer = new PointerEvent { Finger = touch.Finger, PressPosition = touch.Position, Position = touch.Position, MayClick = true };
        _fingers[touch.Finger] = pointer;
        var front = FrontAt(touch.Position);
        pointer.Pressed = front;
        pointer.Camera = front?.GetInParents<Canvas>() is { } canvas ? _host.Part<CanvasRenderer>().CameraOf(canvas) : null;
        TouchedDown?.Invoke(pointer);
        if (front == null)
            return;
        pointer.PressHandler = HandlerAbove<IPressTarget>(front);
        pointer.ClickHandler = HandlerAbove<IClickTarget>(front);
        pointer.DragHandler = HandlerAbove<IDragTarget>(front);
        pointer.MayClick = pointer.ClickHandler?.Get<Button>() is { TakesEveryTap: true }
            || (!IsTooNew(front, pointer) && !WasMeantForFormer(pointer));
        if (pointer.DragHandler is { } moved)
            Notify<IDragTarget>(moved, target => Stop(target, pointer));
        if (pointer.PressHandler is { } handler)
            Notify<IPressTarget>(handler, target => target.OnPointerDown(pointer));
    }

    /// <summary>If the content was still sliding when the finger came down, the player meant something that has moved away by now.</summary>
    private void Stop(IDragTarget target, PointerEvent pointer)
    {
        pointer.MayClick &= target.Speed * Reaction < HalfAButton;
        target.OnTouched();
    }

    private static void Drag(PointerEvent pointer)
    {
        if (!pointer.IsDragging)
            TryBeginDrag(pointer);
        if (pointer.IsDragging && pointer.DragHandler.Alive())
            Notify<IDragTarget>(pointer.DragHandler, target => target.OnDrag(pointer));
    }

    private static void TryBeginDrag(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        var length = pointer.ToUnits(way).Length();
        if (!pointer.DragHandler.Alive() || length < DragThreshold)
            return;
        // In slow frames this may be the whole drag; in quick ones nothing jumps.
        pointer.Delta = way * (1 - DragThreshold / length);
        pointer.IsDragging = true;
        pointer.MayClick = false;
        LetGo(pointer);
        Notify<IDragTarget>(pointer.DragHandler, target => target.OnBeginDrag(pointer));
    }

    private void Release(PointerEvent pointer, bool mayClick)
    {
        _fingers.Remove(pointer.Finger);
        if (mayClick && pointer.Delta != Vector2.Zero)
            Drag(pointer);
        LetGo(pointer);
        if (pointer.IsDragging && pointer.DragHandler.Alive())
            Notify<IDragTarget>(pointer.DragHandler, target => target.OnEndDrag(pointer));
        var now = HandlerAbove<IClickTarget>(FrontAt(pointer.Position));
        var isOver = pointer.ClickHandler.Alive() && now == pointer.ClickHandler;
        var way = pointer.ToUnits(pointer.Position - pointer.PressPosition).Length();
        if (mayClick && pointer.MayClick && isOver && way < Stroke)
            Click(pointer, pointer.ClickHandler!);
    }

    /// <summary>
    /// The finger was on its way to what lay there before. A button may come later than the rest of its page. Whoever has been tapping there since
    /// before that gets more time to notice it.
    /// </summary>
    private bool IsTooNew(SceneObject front, PointerEvent pointer)
    {
        if (front.GetInParents<JustOpened>() is not { } opened)
            return false;
        var now = _host.Clock.UnscaledNow;
        var age = now - Math.Max(opened.Since, pointer.ClickHandler?.Get<Button>()?.Since ?? 0);
        var goesOn = _lastInVain is { } last && now - last.Time < Rhythm
            && pointer.ToUnits(pointer.Position - last.Place).Length() < Stroke;
        var isTooNew = age < Reaction * (goesOn ? Patience : 1);
        _lastInVain = isTooNew || pointer.ClickHandler == null ? (pointer.Position, now) : null;
        return isTooNew;
    }

    private void Click(PointerEvent pointer, SceneObject handler)
    {
        _lastClick = (handler, pointer.Position, _host.Clock.UnscaledNow, Stopwatch.GetTimestamp());
        Notify<IClickTarget>(handler, target => target.OnPointerClick(pointer));
    }

    /// <summary>
    /// A second tap right after the first was meant for the button that the first tap removed, not for whatever lies behind it. Both clocks are
    /// asked, because the game's runs slowly when frames are few, and a test's runs fast.
    /// </summary>
    private bool WasMeantForFormer(PointerEvent pointer) =>
        _lastClick is { } last && last.Handler != pointer.ClickHandler && pointer.ToUnits(pointer.Position - last.Place).Length() < DragThreshold
        && _host.Clock.UnscaledNow - last.Game < DoubleTap && Stopwatch.GetElapsedTime(last.Device).TotalSeconds < DoubleTap;

    private static void LetGo(PointerEvent pointer)
    {
        if (pointer.PressHandler.Alive())
            Notify<IPressTarget>(pointer.PressHandler, target => target.OnPointerUp(pointer));
        pointer.PressHandler = null;
    }

    private void Wheel(float turns)
    {
        var mouse = _host.Window is { IsOpen: true } window ? window.PixelAt(Raylib_cs.Raylib.GetMousePosition()) : Vector2.Zero;
        if (HandlerAbove<IWheelTarget>(FrontAt(mouse)) is { } handler)
            Notify<IWheelTarget>(handler, target => target.OnWheel(turns));
    }

    private SceneObject? FrontAt(Vector2 position)
    {
        if (IsBlocked)
            return null;
        HitTest.FindAll(position, _hits);
        return _hits.Count > 0 ? _hits[0].SceneObject : null;
    }
}
