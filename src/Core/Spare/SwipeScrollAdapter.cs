using Nelvora.Engine.Canvases;

namespace Quillfen.Nelvora.Common.Common;

/// <summary>
/// A list on a page of an <see cref="ISwipeMenu"/>. How a drag begins tells whether it scrolls the list or turns the page, until the
/// finger leaves. Only the gallery shows it.
/// </summary>
public abstract class SwipeScrollAdapter<T, U>(Func<T, U> newRow, Func<T, float> length)
    : RecyclingList<T>(item => newRow(item), length) where U : class, IRow<T>
{
    private ISwipeMenu? _swipeMenuItem;
    private bool _moveSwipeMenuItem;

    protected override void OnStart()
    {
        _swipeMenuItem = SceneObject.GetInParents<ISwipeMenu>();
        base.OnStart();
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        var way = System.Numerics.Vector2.Abs(pointer.Position - pointer.PressPosition);
        _moveSwipeMenuItem = _swipeMenuItem != null && way.X >= way.Y;
        if (_moveSwipeMenuItem)
            _swipeMenuItem!.OnBeginDrag(pointer);
        else
            base.OnBeginDrag(pointer);
    }

    public override void OnDrag(PointerEvent pointer)
    {
        if (_moveSwipeMenuItem)
            _swipeMenuItem!.OnDrag(pointer);
        else
            base.OnDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        if (_moveSwipeMenuItem)
            _swipeMenuItem!.OnEndDrag(pointer);
        else
            base.OnEndDrag(pointer);
    }
}
