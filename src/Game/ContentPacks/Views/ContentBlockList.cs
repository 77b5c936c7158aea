using Nelvora.Engine;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.ContentPacks.Views;

/// <summary>Packs that are side by side. A place may be empty.</summary>
/// <param name="IsStart">The way through the packs begins here.</param>
public sealed record ContentBlockRowData(List<ContentBlockViewData?> BlocksData, bool IsStart)
{
    public ContentBlockViewData? Block => BlocksData[0];
}

/// <summary>All packs below each other, with the newest on top. The player goes upwards.</summary>
public sealed class ContentBlockList : Component
{
    private const int ItemsPerRow = 1;
    private const float Fade = 90;

    private readonly RecyclingList<ContentBlockRowData> _rows;

    /// <param name="claimed">Celebrates a pack whose prize the player has claimed.</param>
    public ContentBlockList(float width, float height, Action<ClaimedPack> claimed)
    {
        _rows = new(_ => new ContentBlockContainerView(claimed), static row => ContentBlockContainerView.HeightOf(row.Block))
        {
            Padding = new Margins(0, 10, 0, 130),
        };
        // Between the cards the sky is seen, and can be dragged. It has no colour of its own in which they could disappear.
        Group(width, height)
            .With(new Image { Tint = Color.Clear, RaycastTarget = true })
            .With(new Mask { Softness = Fade })
            .With(_rows).With(this);
    }

    /// <param name="index">The index of the first visible pack.</param>
    /// <param name="scrollOffset">The place in the window: 0.5 is its middle.</param>
    public void Initialize(List<ContentBlockViewData> blocks, int index, float scrollOffset)
    {
        _rows.SetItems(DataToRowData(blocks, ItemsPerRow));
        ScrollTo(index, scrollOffset, 0.5f);
    }

    public void ScrollTo(int itemIndex, float offset, float pivot)
    {
        if (_rows.Items.Count > 0)
            _rows.ScrollTo(Math.Clamp((itemIndex + ItemsPerRow - 1) / ItemsPerRow, 0, _rows.Items.Count - 1), offset, pivot);
    }

    /// <summary>Filled from the oldest pack on: only the first row may have gaps.</summary>
    internal static List<ContentBlockRowData> DataToRowData(List<ContentBlockViewData> blocks, int perRow)
    {
        var rows = new List<ContentBlockRowData>();
        for (var last = blocks.Count - 1; last >= 0; last -= perRow)
            rows.Insert(
                0,
                new([.. Enumerable.Range(0, perRow).Select(cell => blocks.ElementAtOrDefault(last - cell))], IsStart: last == blocks.Count - 1));
        return rows;
    }
}

/// <summary>A pack, and the steps that lead up to it from the one below.</summary>
public sealed class ContentBlockContainerView : Component, IRow<ContentBlockRowData>
{
    private const float Way = 74;

    private readonly ContentBlockView _block;
    private readonly SceneObject _soon, _way;

    public ContentBlockContainerView(Action<ClaimedPack> claimed)
    {
        _block = new ContentBlockView(claimed);
        var onwards = Icon("next", 66).Turn(90).SceneObject;
        Group(ContentBlockView.Width, ContentBlockView.Height + Way,
            _soon = Glass(620, 130, Row(28, Icon("gift", 92), Hugging(Label("Coming soon", Number.At(56), 0), 430)).At(0, 0)).Top(0),
            _block.SceneObject.Top(0),
            _way = onwards.Bottom(4))
            .With(this);
    }

    public static float HeightOf(ContentBlockViewData? block) => Way + (IsAnnounced(block) ? 130 : ContentBlockView.Height);

    public void SetData(ContentBlockRowData row)
    {
        Placing.RectOf(SceneObject).SizeDelta = new(ContentBlockView.Width, HeightOf(row.Block));
        _way.Active = !row.IsStart;
        _soon.Active = IsAnnounced(row.Block);
        _block.SceneObject.Active = !IsAnnounced(row.Block);
        if (row.Block is { } block && !IsAnnounced(block))
            _block.SetData(block);
    }

    /// <summary>True if there is nothing to see of it yet, so it needs only little room.</summary>
    private static bool IsAnnounced(ContentBlockViewData? block) => block is null or { State: ContentBlockState.ComingSoon };
}
