/*
 * Places pages side by side and turns them by drag or by call. A page stands at its index minus
 * the centred index, times the page width; a drag shifts all pages by the finger's distance, and
 * its end passes that shift to MoveToPage, which animates the rest. Beside the positions runs a
 * fractional page index that decides which pages are visible. In tweenAnimations slot 0 belongs to
 * that index and slot i + 1 to pageItems[i], so both lists must grow together.
 */
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Lobby.Paging;

/// <summary>Lays pages out side by side, and turns one after a long swipe or a quick one. Only pages in sight are drawn.</summary>
public sealed class PagingManager(Vector2 pageSize) : IPageDragHandler
{
    private const float Seconds = 0.5f, FarSwipe = 0.5f, QuickSwipe = 0.07f, fastSwipeThreshold = 0.3f;

    private readonly List<IPageItem> pageItems = [];

    /// <summary>The first moves what is in sight, each other one a page.</summary>
    private readonly List<Movement?> tweenAnimations = [null];
    private Vector2 firstDragPos;
    private double beginDragTime;
    /// <summary>
    /// No index from 0 upwards gives this pair, so the first OpenPage sets the visibility.
    /// </summary>
    private (int Left, int Right) _previousMost = (-1, -1);

    public bool IsEnabled { get; set; } = true;

    /// <summary>Whether every drag turns a page, however short or slow.</summary>
    public bool TurnsAtEachDrag { get; init; }
    public event Action<int>? OnPageChanged;

    /// <summary>
    /// Neither position nor visibility is set here, so add the pages before opening one. Indexes
    /// should run from 0 without gaps, because OnEndDrag clamps to the number of pages.
    /// </summary>
    public void AddPageItem(IPageItem item, int pageIndex)
    {
        item.PageIndex = pageIndex;
        item.SetPageHandler(this);
        pageItems.Add(item);
        tweenAnimations.Add(null);
    }

    public void OpenPage(int index)
    {
        foreach (var page in pageItems)
            page.Position = PlaceOf(page, index);
        ShowPagesAt(index);
        Select(index);
    }

    /// <summary>
    /// Starts from where the pages stand now, whereas MoveToPage works out the start from the last
    /// page and the shift.
    /// </summary>
    public void OpenPageSlowly(int lastPageIndex, int selectedPageIndex)
    {
        for (var i = 0; i < pageItems.Count; i++)
            MovePage(i, pageItems[i].Position.X, PlaceOf(pageItems[i], selectedPageIndex).X);
        MoveSight(lastPageIndex, selectedPageIndex);
        Select(selectedPageIndex);
    }

    /// <summary>
    /// With pages 1000 wide and page 1 dragged by -300, page 2 moves from 1000 - 300 = 700 to 0,
    /// and the sight from 1 + 0.3 = 1.3 to 2.
    /// </summary>
    public int MoveToPage(int selected, float movementDifference, int lastPageIndex)
    {
        for (var i = 0; i < pageItems.Count; i++)
            MovePage(i, PlaceOf(pageItems[i], lastPageIndex).X + movementDifference, PlaceOf(pageItems[i], selected).X);
        MoveSight(lastPageIndex - movementDifference / pageSize.X, selected);
        Select(selected);
        return selected;
    }

    public void OnBeginDrag(Vector2 position, int pageIndex)
    {
        if (!IsEnabled)
            return;
        // A movement still running would pull the pages away from the finger.
        foreach (var tween in tweenAnimations)
            tween?.Kill();
        firstDragPos = position;
        beginDragTime = GameHost.Current.Clock.Now;
    }

    public void OnDrag(Vector2 position, int pageIndex)
    {
        if (!IsEnabled)
            return;
        var difference = position.X - firstDragPos.X;
        foreach (var page in pageItems)
            page.Position = new Vector2(difference + PlaceOf(page, pageIndex).X, 0);
        ShowPagesAt(pageIndex - difference / pageSize.X);
    }

    public int OnEndDrag(Vector2 position, int pageIndex)
    {
        if (!IsEnabled)
            return pageIndex;
        var difference = position.X - firstDragPos.X;
        var share = MathF.Abs(difference) / pageSize.X;
        // With pages 1000 wide, 600 turns the page at any speed, 100 turns it within 0.2 but not
        // after 0.4, and 50 only with TurnsAtEachDrag.
        var isSwipe = TurnsAtEachDrag || share > FarSwipe || (share > QuickSwipe && GameHost.Current.Clock.Now - beginDragTime < fastSwipeThreshold);
        // Dragging left gives a negative difference and so the next page. The clamp keeps the
        // first and last page in place, and a difference of exactly 0 turns nothing.
        var selected = isSwipe ? Math.Clamp(pageIndex - Math.Sign(difference), 0, pageItems.Count - 1) : pageIndex;
        return MoveToPage(selected, difference, pageIndex);
    }

    private Vector2 PlaceOf(IPageItem page, int centred) => new(pageSize.X * (page.PageIndex - centred), 0);

    private void MovePage(int place, float from, float to)
    {
        var page = pageItems[place];
        Start(place + 1, Move.Value(from, to, Seconds, x => page.Position = page.Position with { X = x }).Ease(Ease.OutCubic));
    }

    private void MoveSight(float from, float to) => Start(0, Move.Value(from, to, Seconds, ShowPagesAt).Ease(Ease.Linear));

    private void Start(int place, Movement tween)
    {
        tweenAnimations[place]?.Kill();
        tweenAnimations[place] = tween;
    }

    private void Select(int index)
    {
        // Runs when a movement starts, not when it ends, and also when a drag falls back to the
        // same page, so listeners must bear repeated indexes.
        foreach (var page in pageItems)
            page.SetSelected(page.PageIndex == index);
        OnPageChanged?.Invoke(index);
    }

    /// <param name="place">Between two pages while they move.</param>
    private void ShowPagesAt(float place)
    {
        // A place of 1.3 gives pages 1 and 2, and 2 gives page 2 alone. Pulled to -0.3 before the
        // first page, both values become 0.
        var most = ((int)place, (int)MathF.Ceiling(place));
        if (most == _previousMost)
            return;
        _previousMost = most;
        foreach (var page in pageItems)
            page.SetVisible(page.PageIndex == most.Item1 || page.PageIndex == most.Item2);
    }
}
