namespace Nelvora.Game.Lobby.Paging;

/// <summary>One of several pages side by side.</summary>
public interface IPageItem : IDragTarget
{
    int PageIndex { get; set; }
    Vector2 Position { get; set; }
    void SetSelected(bool isSelected);
    void SetPageHandler(IPageDragHandler handler);
    void SetVisible(bool isVisible);
}

/// <summary>Moves the pages with the finger that drags one of them. Positions are those of the canvas.</summary>
public interface IPageDragHandler
{
    void OnBeginDrag(Vector2 position, int pageIndex);
    void OnDrag(Vector2 position, int pageIndex);

    /// <returns>The page that is selected now.</returns>
    int OnEndDrag(Vector2 position, int pageIndex);
}
