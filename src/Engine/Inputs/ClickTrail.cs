using System.Numerics;

namespace Nelvora.Engine.Inputs;

/// <summary>
/// Collects each press and release of the mouse, however many there were in a frame. The window only knows whether the button is down at the end of a
/// frame. Clicks noted here may come earlier or later than the window's news of them, and must not count twice.
/// </summary>
internal sealed class ClickTrail
{
    /// <summary>For how many frames a press may wait until the window knows of it. After that, it was probably meant for another window.</summary>
    private const int PatientFrames = 10;

    /// <summary>For how many frames a change that the window reported first may still be noted here, however busy the machine is.</summary>
    private const int LateFrames = 100;

    private readonly List<(bool IsPress, Vector2 Place)> _told = [], _new = [];

    /// <summary>Changes that the window reported before they were noted.</summary>
    private readonly Queue<bool> _untold = [];
    private bool _isDown;
    private int _known, _waited, _silent;

    /// <summary>A click was noted that the window doesn't know of yet.</summary>
    public bool IsAhead => _told.Count > 0;

    public void Note(bool isPress, Vector2 place)
    {
        _silent = 0;
        if (_untold.TryDequeue(out var expected))
        {
            if (expected == isPress)
                return;
            _untold.Clear();
        }
        if (isPress != (_told.Count > 0 ? _told[^1].IsPress : _isDown))
            _told.Add((isPress, place));
    }

    /// <summary>Returns the presses and releases since the last frame.</summary>
    /// <param name="isDown">The button, as the window knows it.</param>
    /// <param name="mouse">The place of the click if no other is known.</param>
    public IReadOnlyList<(bool IsPress, Vector2 Place)> Read(bool isDown, Vector2 mouse)
    {
        _new.Clear();
        // The window knows everything that was noted before the last frame, and perhaps more.
        var count = _known;
        while (count <= _told.Count && StateAfter(count) != isDown)
            count++;
        if (count <= _told.Count)
            Take(count);
        else if (isDown || _told.Count == 0)
        {
            Take(_told.Count);
            // The window reports a press or a release that nobody has noted yet.
            _new.Add((isDown, mouse));
            _untold.Enqueue(isDown);
            _isDown = isDown;
        }
        else
            Take(_told.FindLastIndex(static change => !change.IsPress) + 1);
        Forget();
        _known = _told.Count;
        return _new;
    }

    private bool StateAfter(int count) => count == 0 ? _isDown : _told[count - 1].IsPress;

    private void Take(int count)
    {
        _isDown = StateAfter(count);
        _new.AddRange(_told.Take(count));
        _told.RemoveRange(0, count);
    }

    private void Forget()
    {
        _waited = _told.Count > 0 && _new.Count == 0 ? _waited + 1 : 0;
        if (_waited > PatientFrames)
            _told.Clear();
        if (_untold.Count > 0 && ++_silent > LateFrames)
            _untold.Clear();
    }
}
