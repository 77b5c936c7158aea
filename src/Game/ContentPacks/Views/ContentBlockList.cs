using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.ContentPacks.Views;

/// <summary>Packs that stand side by side. A place may be empty.</summary>
/// <param name="IsStart">The way through the packs begins here.</param>
public sealed record ContentBlockRowData(List<ContentBlockViewData?> BlocksData, bool IsStart);

/// <summary>All packs, the newest on top, two in a row. Arrows lead the way up.</summary>
public sealed class ContentBlockList : Component
{
    private const int ItemsPerRow = 2;
    private const float Gap = 52;

    private readonly RecyclingList<ContentBlockRowData> _rows;

    public ContentBlockList(float width, float height)
    {
        _rows = new(static _ => new ContentBlockContainerView(), static _ => ContentBlockView.Height + Gap);
        // Between the cards the sky is seen, and can be dragged.
        Group(width, height).With(new Image { Tint = Color.Clear, RaycastTarget = true }).With(new Mask { Radius = 24 }).With(_rows).With(this);
    }

    /// <param name="index">Of the pack that is shown first.</param>
    /// <param name="scrollOffset">Where in the window: 0.5 is its middle.</param>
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
            rows.Insert(0, new([.. Enumerable.Range(0, perRow).Select(cell => blocks.ElementAtOrDefault(last - cell))], IsStart: last == blocks.Count - 1));
        return rows;
    }
}

public sealed class ContentBlockContainerView : Component, IRow<ContentBlockRowData>
{
    private const float ArrowSize = 84;

    private readonly ContentBlockView[] blockViewList = [new(), new()];
    private readonly SceneObject _onwards = Icon("next", ArrowSize).SceneObject, _upwards = Icon("next", ArrowSize).Turn(90).Bottom(-68);

    public ContentBlockContainerView() =>
        Group(2 * ContentBlockView.Width, ContentBlockView.Height, Row(44, blockViewList[0], blockViewList[1]).At(0, 0), _onwards.At(0, 0), _upwards).With(this);

    public void SetData(ContentBlockRowData row)
    {
        (_onwards.Active, _upwards.Active) = (row.BlocksData.TrueForAll(static block => block != null), !row.IsStart);
        foreach (var (i, view) in blockViewList.Index())
        {
            var block = row.BlocksData.ElementAtOrDefault(i);
            view.SceneObject.Active = block != null;
            if (block != null)
                view.SetData(block);
        }
    }
}
