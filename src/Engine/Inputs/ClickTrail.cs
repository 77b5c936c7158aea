using System.Numerics;

namespace Nelvora.Engine.Inputs;

/// <summary>The last click: where it began and ended, however far the mouse has gone since.</summary>
internal sealed class ClickTrail
{
    private Vector2? _press, _release;
    private (Vector2 Press, Vector2 Release)? _new, _waiting;

    public void Note(bool isPress, Vector2 place)
    {
        if (isPress)
            (_press, _release) = (place, null);
        else if (_press is { } press)
            (_release, _new) = (place, (press, place));
    }

    /// <summary>Where the button went down and up, for a window that has just learned that it did.</summary>
    public Vector2 PressedAt(Vector2 otherwise) => _press ?? otherwise;
    public Vector2 ReleasedAt(Vector2 otherwise) => _release ?? otherwise;

    /// <summary>Asked once a frame: a click that the window still doesn't know of in the next one began and ended within a frame.</summary>
    /// <param name="isSeen">The window knows of a press itself.</param>
    public (Vector2 Press, Vector2 Release)? Missed(bool isSeen)
    {
        var missed = isSeen ? null : _waiting;
        (_waiting, _new) = (isSeen ? null : _new, null);
        return missed;
    }
}
