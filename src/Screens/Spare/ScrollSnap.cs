/*
 * Moves the content of a scroll view so that it comes to rest on whole pages. A drag shifts it
 * directly, and its end picks a page for SnapToPage, which starts an eased scroll and reports the
 * page at once, before the scroll is done. The page count comes from the content's width, so it
 * must be refreshed when that or the item width changes. Drags, resets and newer scrolls cancel a
 * running one through _snap.
 */
namespace UI.LayoutUtilities;

/// <summary>What has turned the page.</summary>
public enum SnapSource { Swipe, OpeningButton }

/// <summary>Turns a horizontal scroll view into pages: a swipe moves one. Only the gallery shows it.</summary>
public sealed class ScrollSnap(ScrollView _scrollRect, float _itemWidth, float _snapDuration = 0.25f) : Component, IDragTarget
{
    private float _touchStartPos;
    /// <summary>
    /// _snap is the number of the latest scroll; a running scroll that finds another number stops
    /// where it is.
    /// </summary>
    private int _currentPageIndex, _totalPagesNumber, _snap;

    public event Action<int, SnapSource>? OnSnap;

    private RectTransform Content => _scrollRect.Content;

    public void SnapToPage(int pageIndex, SnapSource snapSource)
    {
        if (_totalPagesNumber <= 0)
            return;
        SmoothScroll(pageIndex * _itemWidth).Forget();
        _currentPageIndex = pageIndex;
        OnSnap?.Invoke(pageIndex, snapSource);
    }

    public void ResetSnapper(SnapSource snapSource)
    {
        StopScrolling();
        _currentPageIndex = 0;
        UpdatePagesNumber();
        MoveTo(0);
        OnSnap?.Invoke(0, snapSource);
    }

    /// <summary>
    /// Rounded, so a width of 1199.8 with items of 400 still counts 3 pages.
    /// </summary>
    public void UpdatePagesNumber() => _totalPagesNumber = (int)MathF.Round(Content.Size.X / _itemWidth);
    public void UpdateItemWidth(int newWidth) => _itemWidth = newWidth;

    /// <summary>The content has changed: counted when this frame's layout is done.</summary>
    public void OnContentSizeUpdate() => Recount().Forget();

    public void OnBeginDrag(PointerEvent pointer)
    {
        StopScrolling();
        _touchStartPos = pointer.AsRead(pointer.PressPosition).X;
    }

    public void OnDrag(PointerEvent pointer)
    {
        var way = pointer.ToUnits(pointer.Delta).X;
        MoveTo(Math.Clamp(Place - way, _itemWidth * (_currentPageIndex - 1), _itemWidth * (_currentPageIndex + 1)));
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        var way = pointer.AsRead(pointer.Position).X - _touchStartPos;
        // A finger that moved right goes back a page, one that moved left goes on; the first and
        // last page hold, and no movement returns to the current one.
        var page = way > 0
            ? Math.Max(_currentPageIndex - 1, 0) : way < 0 ? Math.Min(_currentPageIndex + 1, _totalPagesNumber - 1) : _currentPageIndex;
        SnapToPage(page, SnapSource.Swipe);
    }

    protected override void OnEnable()
    {
        // The view's own drag would glide on past the page.
        _scrollRect.Enabled = false;
        ResetSnapper(SnapSource.OpeningButton);
    }

    protected override void OnStart() => ResetSnapper(SnapSource.OpeningButton);

    private float Place => -Content.AnchoredPosition.X;

    private void MoveTo(float place)
    {
        Content.SetAnchor(new Vector2(0, 1));
        Content.Hold = new Vector2(0, 1);
        Content.AnchoredPosition = Content.AnchoredPosition with { X = -place };
    }

    /// <summary>A page on its way lets go, or it would pull against the finger.</summary>
    private void StopScrolling() => _snap++;

    private async Task Recount()
    {
        await Wait.EndOfFrame(Token);
        LayoutPass.Run(Content.SceneObject);
        UpdatePagesNumber();
    }

    private async Task SmoothScroll(float goal)
    {
        var (start, mine) = (Place, ++_snap);
        for (var time = 0f; time < 1; time += GameHost.Current.Clock.Delta / _snapDuration)
        {
            // Eases in and out: a quarter of the time covers about 0.16 of the way, half of it
            // covers 0.5.
            MoveTo(start + (goal - start) * time * time * (3 - 2 * time));
            await Wait.NextFrame(Token);
            if (mine != _snap)
                return;
        }
        // The last step of the loop falls short of time 1, so the exact goal is set here.
        MoveTo(goal);
    }
}
