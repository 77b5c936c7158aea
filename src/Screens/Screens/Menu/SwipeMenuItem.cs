using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>Makes a screen a page of the lobby.</summary>
public sealed class SwipeMenuItem : Component, ISwipeMenu, IDragTarget
{
    public required MenuManager menuManager { get; init; }
    public required int PageIndex { get; init; }
    public required Screen screen { get; init; }
    public bool isSelected { get; private set; }

    public void OnBeginDrag(PointerEvent eventData) => menuManager.OnBeginDrag(eventData.AsRead(eventData.PressPosition), PageIndex);
    public void OnDrag(PointerEvent eventData) => menuManager.OnDrag(eventData.AsRead(eventData.Position), PageIndex);
    public void OnEndDrag(PointerEvent eventData) => menuManager.OnEndDrag(eventData.AsRead(eventData.Position), PageIndex);

    public void MoveTo(float x) => ((RectTransform)Transform).AnchoredPosition = new(x, 0);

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
