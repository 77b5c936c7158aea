using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.ContentPacks.Views;

/// <summary>Packs that stand side by side. A place may be empty.</summary>
public sealed record ContentBlockRowData(List<ContentBlockViewData?> BlocksData);

/// <summary>All packs, the newest on top, two in a row.</summary>
public sealed class ContentBlockList : Component
{
    private const int ItemsPerRow = 2;
    private const float Gap = 30;

    private readonly RecyclingList<ContentBlockRowData> _rows;

    public ContentBlockList(float width, float height)
    {
        _rows = new(static _ => new ContentBlockContainerView(), static _ => ContentBlockView.Height + Gap) { Padding = new Margins(0, Gap, 0, Gap) };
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
            rows.Insert(0, new([.. Enumerable.Range(0, perRow).Select(cell => blocks.ElementAtOrDefault(last - cell))]));
        return rows;
    }
}

public sealed class ContentBlockContainerView : Component, IRow<ContentBlockRowData>
{
    private readonly ContentBlockView[] blockViewList = [new(), new()];

    public ContentBlockContainerView() => Row(24, blockViewList[0], blockViewList[1]).With(this);

    public void SetData(ContentBlockRowData row)
    {
        foreach (var (i, view) in blockViewList.Index())
        {
            var block = row.BlocksData.ElementAtOrDefault(i);
            view.SceneObject.Active = block != null;
            if (block != null)
                view.SetData(block);
        }
    }
}
