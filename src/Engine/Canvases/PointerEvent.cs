using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>A finger, from its press to its release. Positions in pixels from the lower left corner.</summary>
public sealed class PointerEvent
{
    public int Finger { get; internal set; }
    public Vector2 PressPosition { get; internal set; }
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }

    /// <summary>The camera of the canvas that was pressed.</summary>
    public ViewCamera? Camera { get; internal set; }

    /// <summary>The graphic's object that was pressed, if any.</summary>
    public SceneObject? Pressed { get; internal set; }
    public bool IsDragging { get; internal set; }

    internal SceneObject? PressHandler, ClickHandler, DragHandler;
    internal bool MayClick;

    /// <summary>Converts pixels to the units of the dragged part, which may be enlarged on its canvas.</summary>
    public Vector2 ToUnits(Vector2 pixels)
    {
        var renderer = Hosting.GameHost.Current.Part<CanvasRenderer>();
        var growth = DragHandler?.GetInParents<Canvas>() is { } canvas ? canvas.Transform.Scale.Y / canvas.Root.Transform.Scale.Y : 1;
        return AsRead(pixels) * (renderer.ScreenUnits.Y / renderer.ScreenSize.Y / growth);
    }

    /// <summary>
    /// A way, or a place to compare with another, as what is dragged would have it: on a page that is read from right to left, x grows to the left.
    /// </summary>
    public Vector2 AsRead(Vector2 pixels) =>
        DragHandler?.Transform is RectTransform dragged ? pixels with { X = pixels.X * dragged.Reading } : pixels;

    /// <summary>Gives the drag that has just begun to the next object above that takes drags.</summary>
    public void HandOn(SceneObject from)
    {
        DragHandler = from.Parent is { } parent ? Pointer.HandlerAbove<IDragTarget>(parent) : null;
        if (DragHandler is { } next)
            Pointer.Notify<IDragTarget>(next, target => target.OnBeginDrag(this));
    }
}

public interface IPressTarget
{
    void OnPointerDown(PointerEvent pointer);
    /// <summary>Also called when the finger has left the object, or when a drag has begun.</summary>
    void OnPointerUp(PointerEvent pointer);
}

public interface IClickTarget { void OnPointerClick(PointerEvent pointer); }

public interface IDragTarget
{
    /// <summary>How fast its content slides, in canvas units a second.</summary>
    float Speed => 0;

    /// <summary>A finger has come down on it, which may drag or click.</summary>
    void OnTouched() { }

    void OnBeginDrag(PointerEvent pointer);
    void OnDrag(PointerEvent pointer);
    void OnEndDrag(PointerEvent pointer);
}

public interface IWheelTarget { void OnWheel(float turns); }
