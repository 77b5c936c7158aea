/*
 * Keeps row objects only for the items in view. Plan measures the items, and Refresh turns the
 * scroll position into a range of indices, recycles the rows outside it and places the rest. Plan
 * has to run before Refresh, because Between and StartOf read what it stored. In a looping list an
 * index may lie beyond both ends; PlaceInList and RoundOf split it into an item and a round.
 */
using System.Numerics;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

public partial class RecyclingList<T>
{
    private static readonly object OneTemplate = new();
    /// <summary>
    /// Put into _plannedSize to make the next Plan measure again, as SetItems does when the items
    /// change but the size may not.
    /// </summary>
    private static readonly Vector2 NotPlanned = new(-1);

    private RectTransform View => (RectTransform)Transform;
    private float Breadth => IsHorizontal ? View.Size.Y : View.Size.X;
    private float Before => IsHorizontal ? Padding.Left : Padding.Top;

    /// <summary>The length after which a looping list repeats.</summary>
    private float Period => _plan.Length + Gap;

    private void Plan()
    {
        var size = View.Size;
        if (_plannedSize == size)
            return;
        _plan.Make(_items.Count, Columns, Gap, Before, IsHorizontal ? Padding.Right : Padding.Bottom, index => length(_items[index]));
        _plannedSize = size;
        Axis.SetExtent(_plan.Length, IsHorizontal ? size.X : size.Y);
    }

    private void Refresh()
    {
        var (first, end) = Between(Axis.Position, Axis.Position + Axis.View);
        _leaving.Clear();
        foreach (var index in _shown.Keys)
        {
            if (index < first || index >= end)
                _leaving.Add(index);
        }
        // Rows go back before new ones are needed, so that Show can take them from _spare in the
        // same pass.
        foreach (var index in _leaving)
            Recycle(index);
        for (var i = first; i < end; i++)
            Place(i, _shown.TryGetValue(i, out var entry) ? entry.Row : Show(i));
    }

    private (int First, int End) Between(float from, float to)
    {
        if (!Loops || _items.Count == 0)
            return _plan.Between(from, to);
        var (first, end) = (int.MaxValue, int.MinValue);
        // Each round is looked up in the plan's own coordinates. With a period of 100 and a view
        // from 250 to 370, round 2 asks for 50 to 170 and round 3 for -50 to 70.
        for (var round = (int)MathF.Floor(from / Period); round * Period < to; round++)
        {
            var seen = _plan.Between(from - round * Period, to - round * Period);
            // A view that touches only a gap or padding of this round yields no entries.
            if (seen.First < seen.End)
            {
                first = Math.Min(first, seen.First + round * _items.Count);
                end = seen.End + round * _items.Count;
            }
        }
        return first < end ? (first, end) : (0, 0);
    }

    private int NearestTo(float place)
    {
        if (!Loops || _items.Count == 0)
            return _plan.Nearest(place);
        var round = (int)MathF.Floor(place / Period);
        var nearest = _plan.Nearest(place - round * Period) + round * _items.Count;
        // Near the end of a round, the first item of the next may begin closer than any item of
        // this one.
        var nextRound = (round + 1) * _items.Count;
        return StartOf(nextRound) - place < MathF.Abs(StartOf(nearest) - place) ? nextRound : nearest;
    }

    /// <summary>
    /// Rounding down keeps negative indices valid: with 5 items, -1 is in round -1 and becomes item
    /// 4.
    /// </summary>
    private int PlaceInList(int index) => Loops ? index - RoundOf(index) * _items.Count : index;
    private int RoundOf(int index) => (int)MathF.Floor((float)index / _items.Count);
    private float StartOf(int index) => _plan.StartOf(PlaceInList(index)) + (Loops ? RoundOf(index) * Period : 0);

    private IRow<T> Show(int index)
    {
        var item = _items[PlaceInList(index)];
        var template = TemplateOf?.Invoke(item) ?? OneTemplate;
        IRow<T> row;
        if (_spare.TryGetValue(template, out var spare) && spare.TryPop(out var used))
        {
            row = used;
            row.Whole.Active = true;
        }
        else
        {
            row = newRow(item);
            SceneObject.Add(row.Whole);
        }
        // Add throws on an index already shown, so Refresh calls this only for missing ones.
        _shown.Add(index, (row, template));
        row.SetData(item);
        return row;
    }

    private void Place(int index, IRow<T> row)
    {
        var rect = Placing.RectOf(row);
        var along = StartOf(index) - Axis.Position;
        // Rows are centred in their column: 300 free units and 3 columns give 50, 150 and 250
        // after the padding.
        var column = PlaceInList(index) % Columns;
        if (IsHorizontal)
            Hang(rect, new Vector2(along, Padding.Top + (Breadth - Padding.Sum.Y) * (column + 0.5f) / Columns), new Vector2(0, 0.5f));
        else
            Hang(rect, new Vector2(Padding.Left + (Breadth - Padding.Sum.X) * (column + 0.5f) / Columns, along), new Vector2(0.5f, 1));
    }

    /// <summary>Places a point of the row relative to the view's upper left corner, with y downwards.</summary>
    private static void Hang(RectTransform rect, Vector2 place, Vector2 hold)
    {
        rect.SetAnchor(new Vector2(0, 1));
        rect.Hold = hold;
        rect.AnchoredPosition = place * new Vector2(1, -1);
    }

    private void Recycle(int index)
    {
        _shown.Remove(index, out var entry);
        // A row that is no longer alive is forgotten instead of being kept for reuse.
        if (!entry.Row.Alive())
            return;
        entry.Row.Whole.Active = false;
        if (!_spare.TryGetValue(entry.Template, out var spare))
            _spare.Add(entry.Template, spare = new Stack<IRow<T>>());
        spare.Push(entry.Row);
    }

    private void RecycleAll()
    {
        // Recycle removes from _shown, so the loop runs over a copy of the keys.
        foreach (var index in _shown.Keys.ToArray())
            Recycle(index);
    }
}
