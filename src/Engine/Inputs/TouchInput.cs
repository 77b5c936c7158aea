using System.Numerics;
using Nelvora.Engine.Hosting;
using Raylib_cs;

namespace Nelvora.Engine.Inputs;

public enum TouchPhase { Began, Moved, Resting, Ended, Canceled }

/// <summary>One finger on the glass; the mouse is finger 0. In pixels from the lower left corner.</summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Delta)
{
    /// <summary>The place where the finger first touched the screen.</summary>
    public Vector2 Start { get; init; }
}

/// <summary>
/// The fingers of this frame. They come from the mouse and the touch screen, or from a test or scripted player
/// through <see cref="Press"/>, <see cref="MoveTo"/> and <see cref="Release"/>.
/// </summary>
public sealed class TouchInput : IHostPart
{
    private readonly List<Touch> _touches = [];
    private readonly List<(int Finger, TouchPhase Phase, Vector2 Position)> _script = [];
    private GameHost _host = null!;
    private QuickClicks? _quickClicks;

    /// <summary>The next frame takes the fingers away, and shows it.</summary>
    private bool _isFocusLost;

    public IReadOnlyList<Touch> Touches => _touches;

    /// <summary>A finger is on the screen.</summary>
    public bool IsTouched => _touches.Count > 0;

    /// <summary>Turns of the mouse wheel in this frame.</summary>
    public float Wheel { get; set; }

    /// <summary>If false, only touches from scripts count.</summary>
    public bool ListensToWindow { get; set; } = true;

    public void Attach(GameHost host)
    {
        _host = host;
        host.On(FramePhase.Input, Read);
        host.FocusChanged += focus => _isFocusLost |= !focus;
    }

    public void Press(Vector2 position, int finger = 0) => _script.Add((finger, TouchPhase.Began, position));
    public void MoveTo(Vector2 position, int finger = 0) => _script.Add((finger, TouchPhase.Moved, position));
    public void Release(Vector2 position, int finger = 0) => _script.Add((finger, TouchPhase.Ended, position));

    private void Read()
    {
        Settle();
        if (_host.Window is { IsOpen: true } window && ListensToWindow)
            ReadWindow(window);
        // Applies only one change of each finger per frame, so that a press and its release are both seen.
        for (var i = 0; i < _script.Count;)
        {
            var entry = _script[i];
            if (_script.FindIndex(other => other.Finger == entry.Finger) < i || !Apply(entry.Finger, entry.Phase, entry.Position))
                i++;
            else
                _script.RemoveAt(i);
        }
    }

    private void ReadWindow(GameWindow window)
    {
        Wheel = Raylib.GetMouseWheelMove();
        var mouse = Raylib.GetMousePosition() + Raylib.GetWindowPosition();
        var clicks = (_quickClicks ??= new()).Trail;
        _quickClicks.Read();
        var isDown = Raylib.IsMouseButtonDown(MouseButton.Left);
        var isSeen = Raylib.IsMouseButtonPressed(MouseButton.Left) || Raylib.IsMouseButtonReleased(MouseButton.Left);
        // A click that the window doesn't report may have been meant for another window, even if that one has closed by now.
        Follow(clicks, isDown, mouse, () => isSeen || isDown || (Raylib.IsCursorOnScreen() && _quickClicks.HasPressedThisWindow()), InWindow);

        Vector2 InWindow(Vector2 place) => window.PixelAt(place - Raylib.GetWindowPosition());
    }

    /// <summary>The mouse is finger 0.</summary>
    internal void Follow(ClickTrail clicks, bool isDown, Vector2 mouse, Func<bool> isMeant, Func<Vector2, Vector2> inWindow)
    {
        foreach (var (isPress, place) in clicks.Read(isDown, mouse))
        {
            if (isMeant())
                _script.Add((0, isPress ? TouchPhase.Began : TouchPhase.Ended, inWindow(place)));
        }
        if (isDown && !clicks.IsAhead && !_script.Exists(static entry => entry.Finger == 0))
            MoveTo(inWindow(mouse));
    }

    /// <summary>Lifted fingers go; the others rest until they move.</summary>
    private void Settle()
    {
        _touches.RemoveAll(static touch => touch.Phase is TouchPhase.Ended or TouchPhase.Canceled);
        for (var i = 0; i < _touches.Count; i++)
            _touches[i] = _touches[i] with { Phase = _isFocusLost ? TouchPhase.Canceled : TouchPhase.Resting, Delta = Vector2.Zero };
        _isFocusLost = false;
    }

    private bool Apply(int finger, TouchPhase phase, Vector2 position)
    {
        var index = _touches.FindIndex(touch => touch.Finger == finger);
        if (phase == TouchPhase.Began)
        {
            // A finger that is down already stays so; one that was lifted in this frame comes back in the next.
            if (index >= 0)
                return _touches[index].Phase is not (TouchPhase.Ended or TouchPhase.Canceled);
            _touches.Add(new Touch(finger, phase, position, Vector2.Zero) { Start = position });
            return true;
        }
        if (index < 0)
            return true;
        if (_touches[index].Phase != TouchPhase.Resting)
            return false;
        var delta = position - _touches[index].Position;
        if (phase != TouchPhase.Moved || delta != Vector2.Zero)
            _touches[index] = _touches[index] with { Phase = phase, Position = position, Delta = delta };
        return true;
    }
}
