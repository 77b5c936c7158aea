/*
 * Sets a canvas's own sorting once, at start, so changes to these fields after that have no
 * effect; without a canvas it does nothing.
 */
namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Keeps a canvas at one place in the order.</summary>
public sealed class PopupSortLayer : Component
{
    public Canvas? canvas;
    public string sortingLayerName = PopupConst.SortingLayerName;
    public int sortingOrder = 10001;

    protected override void OnStart()
    {
        if (canvas == null)
            return;
        canvas.OverrideSorting = true;
        if (sortingLayerName.Length > 0)
            canvas.Layer = sortingLayerName;
        canvas.Order = sortingOrder;
    }
}
