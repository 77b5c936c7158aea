namespace Nelvora.Engine.Drawing;

/// <summary>Packs rectangles into a square. Each is placed as low as possible on top of the others.</summary>
internal sealed class Skyline
{
    private readonly int _size, _margin;

    /// <summary>The upper edge of what is taken, from left to right; each step reaches to the next.</summary>
    private readonly List<(int X, int Y)> _steps = [];

    public Skyline(int size, int margin)
    {
        _size = size;
        _margin = margin;
        Clear();
    }

    /// <summary>The highest used place.</summary>
    public int Top { get; private set; }

    public void Clear()
    {
        _steps.Clear();
        _steps.Add((_margin, _margin));
        Top = _margin;
    }

    /// <summary>The corner of the place, or -1, -1 if there is none left.</summary>
    public (int X, int Y) Place(int width, int height)
    {
        var (best, bestY) = (-1, _size - height + 1);
        for (var i = 0; i < _steps.Count && _steps[i].X + width <= _size; i++)
        {
            var y = HeightAbove(i, width);
            if (y < bestY)
            {
                best = i;
                bestY = y;
            }
        }
        if (best < 0)
            return (-1, -1);
        var x = _steps[best].X;
        Cover(best, x, x + width, bestY + height);
        Top = Math.Max(Top, bestY + height);
        return (x, bestY);
    }

    private int HeightAbove(int first, int width)
    {
        var (end, highest) = (_steps[first].X + width, 0);
        for (var i = first; i < _steps.Count && _steps[i].X < end; i++)
            highest = Math.Max(highest, _steps[i].Y);
        return highest;
    }

    private void Cover(int first, int from, int to, int y)
    {
        var (next, behind) = (first, 0);
        for (; next < _steps.Count && _steps[next].X < to; next++)
            behind = _steps[next].Y;
        var endsOnStep = next < _steps.Count && _steps[next].X == to;
        _steps.RemoveRange(first, next - first);
        _steps.Insert(first, (from, y));
        if (!endsOnStep && to < _size)
            _steps.Insert(first + 1, (to, behind));
    }
}
