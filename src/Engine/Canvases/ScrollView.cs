using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>
/// Shows a part of a larger content. Smaller content is in the middle. A drag across its direction is passed to the view around it.
/// </summary>
public sealed class ScrollView : Component, IDragTarget, IWheelTarget, IEachFrame
{
    private float _margin;

    public required RectTransform Content { get; init; }
    public bool IsHorizontal { get; set; }
    public bool IsVertical { get; set; } = true;
    public bool DragEnabled { get; set; } = true;

    /// <summary>A drag that runs already moves nothing either.</summary>
    public bool IsFrozen { get; set; }
    public ScrollAxis X { get; } = new();
    public ScrollAxis Y { get; } = new();

    public event Action<Vector2>? Moved;
    public event Action? DragBegan;
    public event Action? DragEnded;

    /// <summary>0, 0 at the upper left, 1, 1 at the lower right.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(X.Range > 0 ? X.Position / X.Range : 0, Y.Range > 0 ? Y.Position / Y.Range : 0);
        set
        {
            Measure();
            X.JumpTo(value.X * X.Range);
            Y.JumpTo(value.Y * Y.Range);
            Place();
        }
    }

    /// <summary>From the upper left corner, in canvas units. Stops at the end of the content.</summary>
    public void JumpTo(Vector2 position)
    {
        Measure();
        X.JumpTo(position.X);
        Y.JumpTo(position.Y);
        Place();
    }

    public float Speed => MathF.Max(X.Speed, Y.Speed);

    /// <summary>What is touched must not slide away under the finger.</summary>
    public void OnTouched() => X.Velocity = Y.Velocity = 0;

    public void OnBeginDrag(PointerEvent pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if (!DragEnabled || (way.X > way.Y ? !IsHorizontal : !IsVertical))
        {
            pointer.HandOn(SceneObject);
            return;
        }
        X.Hold();
        Y.Hold();
        DragBegan?.Invoke();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsFrozen)
            return;
        var way = pointer.ToUnits(pointer.Delta);
        var time = GameHost.Current.Clock.UnscaledDelta;
        if (IsHorizontal && X.IsHeld)
            X.Pull(-way.X, time);
        if (IsVertical && Y.IsHeld)
            Y.Pull(way.Y, time);
        Place();
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        X.LetGo();
        Y.LetGo();
        DragEnded?.Invoke();
    }

    public void OnWheel(float turns)
    {
        if (DragEnabled)
            (IsVertical ? Y : X).Turn(turns);
    }

    public void EachFrame()
    {
        Measure();
        if (!X.IsMoving && !Y.IsMoving)
            return;
        X.Step(GameHost.Current.Clock.UnscaledDelta);
        Y.Step(GameHost.Current.Clock.UnscaledDelta);
        Place();
    }

    private void Measure()
    {
        var scale = Content.LocalScale;
        var (content, view) = (Content.Size * new Vector2(scale.X, scale.Y), ((RectTransform)Transform).Size);
        X.SetExtent(content.X, view.X);
        Y.SetExtent(content.Y, view.Y);
        var margin = IsHorizontal ? MathF.Max(view.X - content.X, 0) / 2 : 0;
        if (margin == _margin)
            return;
        _margin = margin;
        Place();
    }

    private void Place()
    {
        Content.SetAnchor(new Vector2(0, 1));
        Content.Hold = new Vector2(0, 1);
        Content.AnchoredPosition = new Vector2(_margin - X.Position, Y.Position);
        Moved?.Invoke(new Vector2(X.Position, Y.Position));
    }

    protected override void OnStart() => Place();
}
