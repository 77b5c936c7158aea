using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>Moves the lobby's pages: with the finger, or by themselves to the page that was chosen.</summary>
public sealed class SwipeMenuManager
{
    /// <summary>Names for what has brought the player to a page.</summary>
    public const string AsTheLobbyOpens = "app_loaded", ByThePlayer = "navigation_bar";

    private const float screenSpace = 48, SlideSeconds = 0.5f, fastSwipeThreshold = 0.3f, FarShare = 0.5f, SwipeShare = 0.07f;

    private Tween<float>? _slide;

    /// <summary>Pages are further apart than they are wide, so the way in pages isn't the way in units.</summary>
    private (float Page, float Left) _place;
    private Vector2 firstDragPos;
    private double beginDragTime;
    private bool _isHeld;

    /// <summary>Where a page went that was taken from the finger: it lifts only later.</summary>
    private int? _takenTo;

    public bool isEnabled { get; set; } = true;
    public List<SwipeMenuItem> swipeMenuItems { get; } = [];
    public event Action<float>? PageMoved;

    private static CanvasRenderer Canvas => GameHost.Current.Part<CanvasRenderer>();
    private static float PageWidth => Canvas.ScreenUnits.X;

    public void JumpTo(int pageIndex)
    {
        _slide?.Kill();
        Place(RestOf(pageIndex));
    }

    public Movement SlideTo(int pageIndex)
    {
        _slide?.Kill();
        if (_isHeld)
            (_isHeld, _takenTo) = (false, pageIndex);
        var (from, to) = (_place, RestOf(pageIndex));
        return _slide = Move.Value(0, 1, SlideSeconds, way => Place((float.Lerp(from.Page, to.Page, way), float.Lerp(from.Left, to.Left, way))))
            .Ease(Ease.OutCubic)
            .Completed(() => swipeMenuItems.Find(item => item.PageIndex == pageIndex)?.screen.OnPageMoveCompleted());
    }

    public void Select(int pageIndex, string impressionSource)
    {
        foreach (var item in swipeMenuItems)
            item.Select(pageIndex, impressionSource);
    }

    /// <summary>A page that is caught on its way stays under the finger.</summary>
    public void BeginDrag(Vector2 position, int pageIndex)
    {
        _takenTo = null;
        if (!isEnabled)
            return;
        _slide?.Kill();
        var ahead = RestOf(pageIndex).Left - _place.Left;
        firstDragPos = position with { X = position.X - ahead / PageWidth * Canvas.ScreenSize.X };
        (beginDragTime, _isHeld) = (GameHost.Current.Clock.Now, true);
    }

    public void Drag(Vector2 position, int pageIndex)
    {
        if (!isEnabled || !_isHeld)
            return;
        var share = ShareSinceBegin(position);
        Place((pageIndex - share, RestOf(pageIndex).Left - share * PageWidth));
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

    private float ShareSinceBegin(Vector2 position) => (position.X - firstDragPos.X) / Canvas.ScreenSize.X;

    private static (float Page, float Left) RestOf(int pageIndex) => (pageIndex, pageIndex * (PageWidth + screenSpace));

    private void Place((float Page, float Left) place)
    {
        _place = place;
        foreach (var item in swipeMenuItems)
            item.MoveTo(RestOf(item.PageIndex).Left - place.Left);
        PageMoved?.Invoke(place.Page);
    }
}
