using System.Numerics;

namespace Nelvora.Engine.Inputs;

/// <summary>
/// The click that goes on: where it began and ended, however far the mouse has gone since. The window may learn of it first;
/// what is told here later than that is the same click, neither another one nor the place of the next.
/// </summary>
internal sealed class ClickTrail
{
    /// <summary>So many frames after the window a press may still be told.</summary>
    private const int LateFrames = 10;

    private int _late;
    private Vector2? _press, _release;
    private (Vector2 Press, Vector2 Release)? _new, _waiting;

    public void Note(bool isPress, Vector2 place)
    {
        if (isPress)
            (_press, _release, _late) = (_late > 0 ? null : place, null, 0);
        else if (_press is { } press)
            (_release, _new) = (place, (press, place));
    }

    /// <summary>Where the button went down, for a window that has just learned that it did.</summary>
    public Vector2 PressedAt(Vector2 otherwise)
    {
        _late = _press == null ? LateFrames : 0;
        return _press ?? otherwise;
    }

    /// <summary>Where it went up; with that the click is over.</summary>
    public Vector2 ReleasedAt(Vector2 otherwise)
    {
        var place = _release ?? otherwise;
        (_press, _release) = (null, null);
        return place;
    }

    /// <summary>Asked once a frame: a click that the window still doesn't know of in the next one began and ended within a frame.</summary>
    /// <param name="isSeen">The window knows of a press itself.</param>
    public (Vector2 Press, Vector2 Release)? Missed(bool isSeen)
    {
        var missed = isSeen ? null : _waiting;
        if (missed != null && _new == null && _release != null)
            (_press, _release) = (null, null);
        (_waiting, _new, _late) = (isSeen ? null : _new, null, Math.Max(_late - 1, 0));
        return missed;
    }
}
