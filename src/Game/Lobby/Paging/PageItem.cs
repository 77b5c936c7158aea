/*
 * Lets a scene object act as a page by passing its drags, with its page index, to the handler that
 * PagingManager.AddPageItem sets; until then drags do nothing.
 */
namespace Nelvora.Game.Lobby.Paging;

/// <summary>Makes a page of any part.</summary>
public sealed class PageItem : Component, IPageItem
{
    private readonly CanvasGroup canvasGroup = new();
    private IPageDragHandler? pageDragHandler;

    public PageItem(SceneObject page) => page.With(this).Add(canvasGroup);

    public int PageIndex { get; set; }
    public Vector2 Position { get => Placing.RectOf(this).AnchoredPosition; set => Placing.RectOf(this).AnchoredPosition = value; }

    public void SetSelected(bool isSelected) { }
    public void SetPageHandler(IPageDragHandler handler) => pageDragHandler = handler;
    /// <summary>
    /// Only the alpha changes, so a hidden page stays active and keeps its position.
    /// </summary>
    public void SetVisible(bool isVisible) => canvasGroup.Alpha = isVisible ? 1 : 0;

    /// <summary>
    /// Starts from where the finger went down, so the way moved before the drag was noticed counts
    /// too.
    /// </summary>
    public void OnBeginDrag(PointerEvent pointer) => pageDragHandler?.OnBeginDrag(pointer.ToUnits(pointer.PressPosition), PageIndex);
    public void OnDrag(PointerEvent pointer) => pageDragHandler?.OnDrag(pointer.ToUnits(pointer.Position), PageIndex);
    public void OnEndDrag(PointerEvent pointer) => pageDragHandler?.OnEndDrag(pointer.ToUnits(pointer.Position), PageIndex);
}
