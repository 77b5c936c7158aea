/*
 * Sizes and places the rectangles in a tree of layouts. Run walks the tree twice: Measure takes
 * children first, so a group that fits its content finds their new sizes, and Arrange takes
 * parents first, since placing a child sets the size that its own layout then divides. The layouts
 * call back into this class: LayoutGroup through Measure and Place, FlowLayout through Collect and
 * Put. They share one list of items per thread, so a layout must be done with it before the next
 * Collect.
 */
using System.Numerics;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>
/// Lays a whole tree out: sizes from the leaves up, then places from the top down.
/// It runs anew each frame, which costs less than keeping track of what has changed.
/// </summary>
public static class LayoutPass
{
    /// <summary>
    /// Created on first use in Collect, because an initializer on a ThreadStatic field runs for one
    /// thread only.
    /// </summary>
    [ThreadStatic] private static List<Item>? _items;

    /// <summary>
    /// Min is never above Wanted as ItemFor builds it. Size stays zero until Share fills it in, so
    /// only lines of children may read it.
    /// </summary>
    internal struct Item
    {
        public RectTransform Rect;
        public Vector2 Min, Wanted, Flexible, Size;
    }

    /// <summary>Updates the layout below an object at once, instead of in the next frame.</summary>
    public static void Run(SceneObject root)
    {
        Measure(root);
        Arrange(root);
    }

    private static void Measure(SceneObject node)
    {
        if (IsHidden(node))
            return;
        foreach (var child in node)
            Measure(child);
        if (node.Get<Layout>() is { Enabled: true } layout)
            layout.Measure();
    }

    /// <summary>
    /// The result goes into the rectangle's own size, where ItemFor finds it when the group around
    /// this one is measured. An axis that doesn't fit its content keeps its size.
    /// </summary>
    internal static void Measure(LayoutGroup group, RectTransform rect)
    {
        if (!group.FitsWidth && !group.FitsHeight)
            return;
        var content = ContentSize(group, rect) + group.Padding.Sum;
        var size = rect.Size;
        rect.Size = new Vector2(group.FitsWidth ? content.X : size.X, group.FitsHeight ? content.Y : size.Y);
    }

    private static void Arrange(SceneObject node)
    {
        if (IsHidden(node))
            return;
        if (node.Get<Layout>() is { Enabled: true } layout)
            layout.Arrange();
        foreach (var child in node)
            Arrange(child);
    }

    /// <summary>Closed screens stay in the tree with their canvas switched off; they shall cost nothing.</summary>
    private static bool IsHidden(SceneObject node) => !node.Active || node.Get<Canvas>() is { Enabled: false };

    /// <summary>
    /// Reversing in place does no harm, as the list is filled anew on each call.
    /// </summary>
    private static List<Item> Collect(LayoutGroup group)
    {
        var items = Collect(group.SceneObject);
        if (group.IsReversed)
            items.Reverse();
        return items;
    }

    /// <summary>The children that take part, until the next call.</summary>
    internal static List<Item> Collect(SceneObject parent)
    {
        // Children are measured and placed before their own groups are: one list serves all.
        var items = _items ??= [];
        items.Clear();
        foreach (var child in parent)
        {
            // A child without a LayoutElement takes part too.
            if (child.Active && child.Transform is RectTransform rect && child.Get<LayoutElement>() is not { IsFree: true })
                items.Add(ItemFor(child, rect));
        }
        return items;
    }

    private static Item ItemFor(SceneObject child, RectTransform rect)
    {
        var element = child.Get<LayoutElement>();
        // The element's wish comes before the measured content, and that before the present size.
        var wanted = element?.PreferredSize ?? child.Get<IMeasured>()?.PreferredSize ?? rect.Size;
        // Without a least size the child can't be squeezed. A least size above the wanted one
        // raises it: 120 against 100 gives 120.
        var min = element?.MinSize ?? wanted;
        return new Item { Rect = rect, Min = min, Wanted = Vector2.Max(wanted, min), Flexible = element?.Flexible ?? Vector2.Zero };
    }

    private static Vector2 ContentSize(LayoutGroup group, RectTransform rect)
    {
        var items = Collect(group);
        if (items.Count == 0)
            return Vector2.Zero;
        switch (group.Flow)
        {
            case Flow.Grid:
                var columns = ColumnsOf(group, rect, items.Count);
                // Rounds the rows up: 7 items in 3 columns make (7 + 2) / 3 = 3 rows. There is one
                // gap fewer than cells, so cells of 100 with gaps of 10 take 320 each way.
                var cells = new Vector2(Math.Min(columns, items.Count), (items.Count + columns - 1) / columns);
                return cells * group.CellSize + (cells - Vector2.One) * group.Gap;
            case Flow.Wrap:
                // Rows need a given width to break at, so the present one is returned and
                // FitsWidth changes nothing here.
                return new Vector2(rect.Size.X - group.Padding.Sum.X, WrapRows(group, rect, items, place: false));
        }
        var (sum, max) = (Vector2.Zero, Vector2.Zero);
        foreach (var item in items)
        {
            sum = sum + item.Wanted;
            max = Vector2.Max(max, item.Wanted);
        }
        var gaps = group.Gap * (items.Count - 1);
        return group.Flow == Flow.Row ? new Vector2(sum.X + gaps.X, max.Y) : new Vector2(max.X, sum.Y + gaps.Y);
    }

    internal static void Place(LayoutGroup group, RectTransform rect)
    {
        var items = Collect(group);
        if (items.Count == 0)
            return;
        switch (group.Flow)
        {
            case Flow.Row: PlaceLine(group, rect, items, Vector2.UnitX); break;
            case Flow.Column: PlaceLine(group, rect, items, Vector2.UnitY); break;
            case Flow.Grid: PlaceGrid(group, rect, items); break;
            case Flow.Wrap: WrapRows(group, rect, items, place: true); break;
        }
    }

    /// <summary>Places the children one after another along one axis. Across it, each one is placed by itself.</summary>
    private static void PlaceLine(LayoutGroup group, RectTransform rect, List<Item> items, Vector2 along)
    {
        // Both axes share this code: a dot product with along or across picks one component, and
        // multiplying by it clears the other.
        var across = Vector2.One - along;
        var inner = rect.Size - group.Padding.Sum;
        var room = Vector2.Dot(inner - group.Gap * (items.Count - 1), along);
        var used = Share(items, room, along);
        // ChildAlign counts y upwards, but places here run down from the top.
        var align = new Vector2(group.ChildAlign.X, 1 - group.ChildAlign.Y);
        // What is left over moves the whole line: a room of 300 with 200 used and an alignment of
        // 0.5 starts 50 in.
        var start = new Vector2(group.Padding.Left, group.Padding.Top) + along * (room - used) * align;
        foreach (var item in items)
        {
            // Across the line, any flexible share above 0 means the full breadth, whatever its
            // amount.
            var breadth = Vector2.Dot(item.Flexible, across) > 0 ? Vector2.Dot(inner, across) : Vector2.Dot(item.Wanted, across);
            var size = item.Size * along + across * breadth;
            var aside = across * (inner - size) * align;
            Put(item.Rect, start + aside, size);
            start += along * (size + group.Gap);
        }
    }

    /// <summary>Gives each its length: less than wanted down to the least, more by its share of the rest.</summary>
    private static float Share(List<Item> items, float room, Vector2 along)
    {
        var (wanted, least, flexible) = (0f, 0f, 0f);
        foreach (var item in items)
        {
            wanted += Vector2.Dot(item.Wanted, along);
            least += Vector2.Dot(item.Min, along);
            flexible += Vector2.Dot(item.Flexible, along);
        }
        // With 300 wanted, 100 at least and a room of 200, squeeze is 0.5, and each child ends
        // halfway between its least and wanted length. Below the least sum it stays 0 and the line
        // overflows. Comparing wanted with least also prevents a division by zero.
        var squeeze = wanted > room && wanted > least ? Math.Clamp((room - least) / (wanted - least), 0, 1) : 1;
        // The length for one unit of flexibility: 100 left over for shares of 1 and 3 gives 25 and
        // 75.
        var extra = flexible > 0 ? Math.Max(room - wanted, 0) / flexible : 0;
        var used = 0f;
        // Item is a struct, so Size must be written through a reference into the list; a plain
        // loop would only have copies.
        foreach (ref var item in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(items))
        {
            item.Size = Vector2.Lerp(item.Min, item.Wanted, squeeze) + item.Flexible * extra;
            used += Vector2.Dot(item.Size, along);
        }
        return used;
    }

    private static void PlaceGrid(LayoutGroup group, RectTransform rect, List<Item> items)
    {
        var columns = ColumnsOf(group, rect, items.Count);
        var rows = (items.Count + columns - 1) / columns;
        var step = group.CellSize + group.Gap;
        var used = new Vector2(Math.Min(columns, items.Count), rows) * step - group.Gap;
        var align = new Vector2(group.ChildAlign.X, 1 - group.ChildAlign.Y);
        var start = new Vector2(group.Padding.Left, group.Padding.Top) + (rect.Size - group.Padding.Sum - used) * align;
        // Item 5 in 3 columns lands in column 2 of row 1, both counted from 0. Children get the
        // cell's size, whatever they want.
        for (var i = 0; i < items.Count; i++)
            Put(items[i].Rect, start + new Vector2(i % columns, i / columns) * step, group.CellSize);
    }

    private static int ColumnsOf(LayoutGroup group, RectTransform rect, int count)
    {
        if (group.Columns > 0)
            return group.Columns;
        // The width is still to be found from the content, so it can't limit the columns, and all
        // cells go into one row.
        if (group.FitsWidth)
            return Math.Max(count, 1);
        var step = group.CellSize.X + group.Gap.X;
        // The last cell needs no gap, so one is added to the room: 320 with cells of 100 and gaps
        // of 10 gives 330 / 110 = 3. The 0.01 keeps a rounding error from costing a column.
        return step <= 0 ? 1 : Math.Max(1, (int)((rect.Size.X - group.Padding.Sum.X + group.Gap.X + 0.01f) / step));
    }

    /// <summary>Returns the height of all rows.</summary>
    private static float WrapRows(LayoutGroup group, RectTransform rect, List<Item> items, bool place)
    {
        var width = rect.Size.X - group.Padding.Sum.X;
        var y = 0f;
        for (int first = 0, next; first < items.Count; first = next)
        {
            // The first child is taken unchecked, so one wider than the row gets a row of its own
            // and the loop always moves on.
            var (used, height) = (items[first].Wanted.X, items[first].Wanted.Y);
            for (next = first + 1; next < items.Count && used + group.Gap.X + items[next].Wanted.X <= width + 0.01f; next++)
            {
                used += group.Gap.X + items[next].Wanted.X;
                height = Math.Max(height, items[next].Wanted.Y);
            }
            var x = (width - used) * group.ChildAlign.X;
            for (var i = first; place && i < next; x += items[i].Wanted.X + group.Gap.X, i++)
            {
                var down = (height - items[i].Wanted.Y) * (1 - group.ChildAlign.Y);
                Put(items[i].Rect, new Vector2(group.Padding.Left + x, group.Padding.Top + y + down), items[i].Wanted);
            }
            y += height + group.Gap.Y;
        }
        // Takes off the gap after the last row: heights of 40 and 60 with a gap of 10 give 110.
        return Math.Max(y - group.Gap.Y, 0);
    }

    /// <summary>Sets the position of the upper left corner relative to the parent's, with y downwards.</summary>
    internal static void Put(RectTransform rect, Vector2 corner, Vector2 size)
    {
        // Anchor, hold, size and position are all overwritten, so values set by hand on a child
        // don't last while a layout places it.
        rect.SetAnchor(new Vector2(0, 1));
        rect.Hold = new Vector2(0, 1);
        rect.SizeDelta = size;
        // AnchoredPosition counts y upwards, so a corner at (10, 30) becomes (10, -30).
        rect.AnchoredPosition = corner * new Vector2(1, -1);
    }
}
