using System.Numerics;

namespace Nelvora.Engine.Canvases;

/// <summary>
/// Sets its children in rows, like words. The rows can gather at the bottom: then the last row is full and the first may be short. It keeps its own
/// size, but tells a group around it how much it needs: the height of its rows and the width of its widest child. Only the gallery shows it.
/// </summary>
public class FlowLayout : Layout, IMeasured
{
    private readonly List<(int First, int Count, float Width, float Height)> _rows = [];

    public Margins Padding { get; set; }

    /// <summary>Between two children, and together with <see cref="RowMargin"/> between two rows.</summary>
    public float Gap { get; set; }
    public float RowMargin { get; set; }

    /// <summary>0 to 1 from the left, and from the bottom up.</summary>
    public Vector2 ChildAlign { get; set; } = new(0, 1);

    /// <summary>The flexible ones of a row share what is left of its width.</summary>
    public bool FillsWidth { get; set; }
    /// <summary>If true, all parts of a row are as high as the highest.</summary>
    public bool FillsHeight { get; set; }

    public Vector2? PreferredSize { get; private set; }

    protected internal override void Measure()
    {
        var items = LayoutPass.Collect(SceneObject);
        var widest = 0f;
        foreach (var item in items)
            widest = MathF.Max(widest, item.Min.X);
        PreferredSize = new Vector2(widest, Rows(items, ((RectTransform)Transform).Size.X)) + Padding.Sum;
    }

    protected internal override void Arrange()
    {
        var (items, rect) = (LayoutPass.Collect(SceneObject), (RectTransform)Transform);
        var free = rect.Size.Y - Padding.Sum.Y - Rows(items, rect.Size.X);
        var y = Padding.Top + free * (1 - ChildAlign.Y);
        foreach (var row in _rows)
        {
            Place(items, row, rect.Size.X - Padding.Sum.X, y);
            y += row.Height + Gap + RowMargin;
        }
    }

    /// <summary>Finds the rows and returns the height of all.</summary>
    private float Rows(List<LayoutPass.Item> items, float width)
    {
        _rows.Clear();
        var room = width - Padding.Sum.X;
        var isFromEnd = ChildAlign.Y <= 0;
        if (isFromEnd)
            items.Reverse();
        var height = 0f;
        for (int first = 0, next; first < items.Count; first = next)
        {
            var (used, tallest) = (MathF.Min(items[first].Wanted.X, room), items[first].Wanted.Y);
            for (next = first + 1; next < items.Count && used + Gap + items[next].Wanted.X <= room; next++)
            {
                used = used + Gap + items[next].Wanted.X;
                tallest = MathF.Max(tallest, items[next].Wanted.Y);
            }
            _rows.Add((isFromEnd ? items.Count - next : first, next - first, used, tallest));
            height += tallest + (first > 0 ? Gap + RowMargin : 0);
        }
        if (!isFromEnd)
            return height;
        items.Reverse();
        _rows.Reverse();
        return height;
    }

    private void Place(List<LayoutPass.Item> items, (int First, int Count, float Width, float Height) row, float room, float y)
    {
        var flexible = 0;
        for (var i = row.First; i < row.First + row.Count; i++)
            flexible += items[i].Flexible.X > 0 ? 1 : 0;
        var extra = FillsWidth && flexible > 0 ? (room - row.Width) / flexible : 0;
        var x = Padding.Left + (FillsWidth ? 0 : (room - row.Width) * ChildAlign.X);
        for (var i = row.First; i < row.First + row.Count; i++)
        {
            var item = items[i];
            var width = MathF.Min(item.Wanted.X + (item.Flexible.X > 0 ? extra : 0), room);
            var height = FillsHeight ? row.Height : item.Wanted.Y;
            LayoutPass.Put(item.Rect, new Vector2(x, y + (row.Height - height) * (1 - ChildAlign.Y)), new Vector2(width, height));
            x += width + Gap;
        }
    }
}
