/*
 * Moves the lobby's pages sideways, following a finger or by a slide. Jumps, slides and drags all
 * end in Place, which takes a fractional page number, positions each item, shows those in view and
 * reports the place through PageMoved. A drag runs through BeginDrag, Drag and EndDrag; the caller
 * keeps the current page index, passes it in and takes the new one from EndDrag.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Lobby;

/// <summary>Where the lobby's pages stand.</summary>
public sealed class SwipeMenuManager
{
    private const float screenSpace = 48, SlideSeconds = 0.5f, FastSwipeSeconds = 0.3f;

    /// <summary>
    /// The pair last shown. (-1, -1) matches no page from 0 on, so the next Place tells every item
    /// again whether it is visible.
    /// </summary>
    private (int, int) _visible = (-1, -1);
    private Tween<float>? _slide;
    private float _place;
    private Vector2 _firstDragPos;
    private double _beginDragTime;

    public bool isEnabled { get; set; } = true;
    public List<SwipeMenuItem> swipeMenuItems { get; } = [];
    public event Action<float>? PageMoved;

    private static float PageWidth => GameHost.Current.Part<CanvasRenderer>().ScreenUnits.X + screenSpace;

    /// <summary>
    /// How far the finger has moved, as a share of the screen's width: from 600 to 300 on a screen
    /// 1000 wide gives -0.3.
    /// </summary>
    private float SharesSince(Vector2 position) => (position.X - _firstDragPos.X) / (GameHost.Current.Part<CanvasRenderer>().ScreenSize.X);

    public void JumpTo(int pageIndex)
    {
        _slide?.Kill();
        Place(pageIndex);
    }

    public Movement SlideTo(int pageIndex)
    {
        _slide?.Kill();
        // Starts from the current place, so a slide that takes over from a drag or another slide
        // doesn't jump. JumpTo, in contrast, doesn't call OnPageMoveCompleted.
        return _slide = Move.Value(_place, pageIndex, SlideSeconds, Place).Ease(Ease.OutCubic)
            .Completed(() => swipeMenuItems.Find(item => item.PageIndex == pageIndex)?.screen.OnPageMoveCompleted());
    }

    public void Select(int pageIndex, string impressionSource)
    {
        foreach (var item in swipeMenuItems)
            item.Select(pageIndex, impressionSource);
    }

    public void BeginDrag(Vector2 position)
    {
        if (!isEnabled)
            return;
        // A slide still running would go on setting the place against the finger.
        _slide?.Kill();
        (_firstDragPos, _beginDragTime) = (position, GameHost.Current.Clock.Now);
    }

    public void Drag(Vector2 position, int pageIndex)
    {
        if (isEnabled)
            Place(pageIndex - SharesSince(position));
    }

    /// <summary>Returns the page on which it comes to rest.</summary>
    public int EndDrag(Vector2 position, int pageIndex)
    {
        if (!isEnabled)
            return pageIndex;
        var moved = SharesSince(position);
        var isSwipe = MathF.Abs(moved) > 0.07f && GameHost.Current.Clock.Now - _beginDragTime < FastSwipeSeconds;
        // A quick move needs only 7% of the width, a slow one more than half. A quick -0.3 on page
        // 1 leads to 1 + 1 = 2; the same distance done slowly slides back to 1. The clamp stops at
        // the first and last page and gives 0 if there are none.
        if (isSwipe || MathF.Abs(moved) > 0.5f)
            pageIndex = Math.Clamp(pageIndex - MathF.Sign(moved), 0, Math.Max(swipeMenuItems.Count - 1, 0));
        SlideTo(pageIndex);
        return pageIndex;
    }

    /// <summary>The pages have just been opened: all of them are visible.</summary>
    public void ForgetVisible() => _visible = (-1, -1);

    /// <summary>At rest one page is visible, on the way two.</summary>
    private void Place(float place)
    {
        _place = place;
        foreach (var item in swipeMenuItems)
            item.MoveTo(PageWidth * (item.PageIndex - place));
        // At place 1.3 these are pages 1 and 2, at exactly 1 both are 1. Beyond the last page the
        // second number belongs to no item.
        var visible = ((int)place, (int)MathF.Ceiling(place));
        if (visible != _visible)
        {
            _visible = visible;
            foreach (var item in swipeMenuItems)
                item.Show(item.PageIndex == visible.Item1 || item.PageIndex == visible.Item2);
        }
        PageMoved?.Invoke(place);
    }
}
