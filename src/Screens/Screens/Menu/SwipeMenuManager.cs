using Nelvora.Engine.Motion;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>Moves the lobby's pages: with the finger, or by themselves to the page that was chosen.</summary>
public sealed class SwipeMenuManager
{
    /// <summary>Names for what has brought the player to a page.</summary>
    public const string AsTheLobbyOpens = "app_loaded", ByThePlayer = "navigation_bar";

    private const float SlideSeconds = 0.5f, fastSwipeThreshold = 0.3f, FarShare = 0.5f, SwipeShare = 0.07f;

    private Tween<float>? _slide;

    /// <summary>In pages, and in the gaps between them: a finger moves the pages but not the gaps.</summary>
    private (float Page, float Gap) _place;
    private Vector2 firstDragPos;
    private double beginDragTime;
    private bool _isHeld;

    /// <summary>Where a page went that was taken from the finger: it lifts only later.</summary>
    private int? _takenTo;

    public bool isEnabled { get; set; } = true;
    public List<SwipeMenuItem> swipeMenuItems { get; } = [];
    public event Action<float>? PageMoved;

    private static float ScreenWidth => GameHost.Current.Part<CanvasRenderer>().ScreenSize.X;

    public void JumpTo(int pageIndex)
    {
        _slide?.Kill();
        Place(RestOf(pageIndex));
    }

    public Movement SlideTo(int pageIndex)
    {
        _slide?.Kill();
        if (_isHeld)
        {
            _isHeld = false;
            _takenTo = pageIndex;
        }
        var (from, to) = (_place, RestOf(pageIndex));
        return _slide = Move.Value(0, 1, SlideSeconds, way => Place((float.Lerp(from.Page, to.Page, way), float.Lerp(from.Gap, to.Gap, way))))
            .Ease(Ease.OutCubic)
            .Completed(() => swipeMenuItems.Find(item => item.PageIndex == pageIndex)?.screen.OnPageMoveCompleted());
    }

    public void Select(int pageIndex, string impressionSource)
    {
        foreach (var item in swipeMenuItems)
            item.Select(pageIndex, impressionSource);
    }

    public void BeginDrag(Vector2 position, int pageIndex)
    {
        _takenTo = null;
        if (!isEnabled)
            return;
        _slide?.Kill();
        firstDragPos = position;
        beginDragTime = GameHost.Current.Clock.Now;
        _isHeld = true;
    }

    public void Drag(Vector2 position, int pageIndex)
    {
        if (isEnabled && _isHeld)
            Place((pageIndex - ShareSinceBegin(position), pageIndex));
    }

    /// <summary>Far enough, or fast enough, and the page turns. Returns the one on which the lobby comes to rest.</summary>
    public int EndDrag(Vector2 position, int pageIndex)
    {
        if (!_isHeld)
            return _takenTo ?? pageIndex;
        if (isEnabled)
            pageIndex = PageAfter(ShareSinceBegin(position), pageIndex);
        SlideTo(pageIndex);
        Select(pageIndex, ByThePlayer);
        return pageIndex;
    }

    private int PageAfter(float share, int pageIndex)
    {
        var isSwipe = MathF.Abs(share) > SwipeShare && GameHost.Current.Clock.Now - beginDragTime < fastSwipeThreshold;
        if (!isSwipe && MathF.Abs(share) <= FarShare)
            return pageIndex;
        return share > 0 ? Math.Max(pageIndex - 1, 0) : pageIndex + 1 < swipeMenuItems.Count ? pageIndex + 1 : pageIndex;
    }

    private float ShareSinceBegin(Vector2 position) => (position.X - firstDragPos.X) / ScreenWidth;

    private static (float Page, float Gap) RestOf(int pageIndex) => (pageIndex, pageIndex);

    private void Place((float Page, float Gap) place)
    {
        _place = place;
        foreach (var item in swipeMenuItems)
            item.MoveTo(item.PageIndex - place.Page, item.PageIndex - place.Gap);
        PageMoved?.Invoke(place.Page);
    }
}
