using Nelvora.Engine.Canvases;

namespace Quillfen.Nelvora.Common.Common;

/// <summary>Pages side by side that a swipe turns.</summary>
public interface ISwipeMenu
{
    void OnBeginDrag(PointerEvent eventData);
    void OnEndDrag(PointerEvent eventData);
    void OnDrag(PointerEvent eventData);
}
