using Nelvora.Game.Screens;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>Makes a screen a page of the lobby.</summary>
public sealed class SwipeMenuItem : Component, ISwipeMenu, IDragTarget
{
    private const float Gap = 48;

    public required MenuManager menuManager { get; init; }
    public required int PageIndex { get; init; }
    public required Screen screen { get; init; }
    public bool isSelected { get; private set; }

    public void OnBeginDrag(PointerEvent eventData) => menuManager.OnBeginDrag(eventData.AsRead(eventData.PressPosition), PageIndex);
    public void OnDrag(PointerEvent eventData) => menuManager.OnDrag(eventData.AsRead(eventData.Position), PageIndex);
    public void OnEndDrag(PointerEvent eventData) => menuManager.OnEndDrag(eventData.AsRead(eventData.Position), PageIndex);

    /// <summary>
    /// Hangs the page so many widths and gaps to the right of the window, however wide that becomes: a page out of sight still takes touches.
    /// </summary>
    public void MoveTo(float widths, float gaps)
    {
        var rect = (RectTransform)Transform;
        rect.AnchorMin = new(widths, 0);
        rect.AnchorMax = new(widths + 1, 1);
        rect.AnchoredPosition = new(gaps * Gap, 0);
    }

    /// <summary>The page that is chosen hears it again when it was chosen already.</summary>
    public void Select(int pageIndex, string impressionSource)
    {
        if (PageIndex == pageIndex)
            screen.OnPageSelected(impressionSource);
        else if (isSelected)
            screen.OnPageDeselected();
        isSelected = PageIndex == pageIndex;
    }

    public void Show(bool isVisible)
    {
        if (isVisible)
        {
            screen.SetCanvasAlphaOne();
            return;
        }
        screen.OnPageInvisible();
        screen.SetCanvasAlphaZero();
    }
}
