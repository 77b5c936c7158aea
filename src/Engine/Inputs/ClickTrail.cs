using System.Numerics;

namespace Nelvora.Engine.Inputs;

/// <summary>
/// Each press and release of the mouse, however many there were in a frame. The window only knows whether the button is down by its
/// end; what is told here may come earlier than that or later, and is still the same click.
/// </summary>
internal sealed class ClickTrail
{
    /// <summary>For so many frames one of the two may know more than the other.</summary>
    private const int LateFrames = 10;

    private readonly List<(bool IsPress, Vector2 Place)> _told = [], _new = [];
    private bool _isDown, _isWaiting;
    private int _untold, _frames;

    /// <summary>Something has been told that the window doesn't know of yet.</summary>
    public bool IsAhead => _told.Count > 0;

    public void Note(bool isPress, Vector2 place)
    {
        if (_untold > 0)
            _untold--;
        else if (isPress != (_told.Count > 0 ? _told[^1].IsPress : _isDown))
            _told.Add((isPress, place));
    }

    /// <summary>What has happened since the last frame.</summary>
    /// <param name="isDown">The button, as the window knows it.</param>
    /// <param name="mouse">That is where it happened, if nothing else is known.</param>
    public IReadOnlyList<(bool IsPress, Vector2 Place)> Read(bool isDown, Vector2 mouse)
    {
        _new.Clear();
        if (_frames > 0 && --_frames == 0)
        {
            _untold = 0;
            _told.Clear();
        }
        var known = _told.FindLastIndex(change => change.IsPress == isDown) + 1;
        // The window may still learn of what looks like a click within a frame.
        _isWaiting = isDown == _isDown && known > 0 && !_isWaiting;
        if (!_isWaiting)
        {
            _new.AddRange(_told.Take(known));
            _told.RemoveRange(0, known);
            if (isDown != _isDown && known == 0)
            {
                _new.Add((isDown, mouse));
                _untold++;
            }
            _isDown = isDown;
        }
        if (_told.Count + _untold == 0)
            _frames = 0;
        else if (_new.Count > 0 || _frames == 0)
            _frames = LateFrames;
        return _new;
    }
}
