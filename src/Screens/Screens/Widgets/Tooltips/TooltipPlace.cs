using Nelvora.Engine;
using Nelvora.Engine.Drawing;

namespace Quillfen.Nelvora.Tooltip.Runtime.View;

/// <summary>The parts of a tooltip, and the distances that it keeps.</summary>
public sealed record TooltipParts(
    RectTransform Body, Image ArrowImage, Sprite NormalOrientationArrow, Sprite FlippedOrientationArrow, Button? CloseButton = null)
{
    /// <summary>The way from the target to the body beside the arrow, as a part of half the screen's height.</summary>
    public float ArrowUpperHeightOffset { get; init; } = 0.1f;
    public float ArrowLowerHeightOffset { get; init; } = 0.1f;

    /// <summary>How much farther from the edge than the body the arrow stays, as a part of the body's width.</summary>
    public float ArrowHorizontalBoundaryLimit { get; init; } = 0.05f;
    public RectTransform Arrow => (RectTransform)ArrowImage.Transform;

    /// <summary>Puts a tooltip beside its target.</summary>
    /// <param name="own">The tooltip's own rectangle: a thin line as wide as the body.</param>
    /// <returns>Whether it hangs below the target.</returns>
    public bool PointAt(RectTransform own, RectTransform target, float margin)
    {
        LayoutPass.Run(Body.SceneObject);
        // Asked again, it must not find itself where it has just been put.
        own.Pivot = new Vector2(0.5f);
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        var height = renderer.ScreenCamera.HalfHeight;
        var half = new Vector2(height * renderer.ScreenSize.X / renderer.ScreenSize.Y, height);
        var place = TooltipPlace.Find(
            CalculateWorldSpaceRect(target), CalculateWorldSpaceRect(Body), CalculateWorldSpaceRect(Arrow), CalculateWorldSpaceRect(own),
            own.Position.X, half, 1 - margin, this);
        ArrowImage.Sprite = place.IsBelow ? FlippedOrientationArrow : NormalOrientationArrow;
        Arrow.Pivot = Body.Pivot = new Vector2(0.5f, place.IsBelow ? 1 : 0);
        own.Pivot = own.IsMirrored ? place.Pivot with { X = 1 - place.Pivot.X } : place.Pivot;
        own.Position = new Vector3(place.Anchor, 0);
        Arrow.Position = new Vector3(place.ArrowX, place.Anchor.Y, 0);
        return place.IsBelow;
    }

    private static Rect CalculateWorldSpaceRect(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return new Rect(corners[0].X, corners[0].Y, corners[3].X - corners[0].X, corners[1].Y - corners[0].Y);
    }
}

/// <summary>Where a tooltip stands: above its target, or below it near the top, and never over the screen's edges.</summary>
public readonly record struct TooltipPlace(Vector2 Anchor, Vector2 Pivot, float ArrowX, bool IsBelow)
{
    /// <summary>All in the world's units, seen from the middle of the screen; reach is the part of the screen that may be used.</summary>
    public static TooltipPlace Find(Rect target, Rect body, Rect arrow, Rect own, float root, Vector2 halfScreen, float reach, TooltipParts parts)
    {
        var middle = target.Center.X;
        var side = halfScreen.X * reach;
        // The body's place if the view stood at the target's middle.
        var left = body.X + middle - root;
        var bodyX = ClampAxis(middle - own.Width / 2, left, left + body.Width, -side, side);
        var limit = side - body.Width * parts.ArrowHorizontalBoundaryLimit;
        var arrowX = ClampAxis(middle, middle - arrow.Width / 2, middle + arrow.Width / 2, -limit, limit);
        var isBelow = body.Height + target.Max.Y + arrow.Height + parts.ArrowUpperHeightOffset >= reach * halfScreen.Y;
        var edge = isBelow ? target.Y : target.Max.Y;
        var bodyY = isBelow
            ? edge - arrow.Height - halfScreen.Y * parts.ArrowLowerHeightOffset
            : edge + arrow.Height + halfScreen.Y * parts.ArrowUpperHeightOffset;
        return new TooltipPlace(new Vector2(middle, edge), new Vector2((middle - bodyX) / own.Width, (edge - bodyY) / own.Height), arrowX, isBelow);
    }

    /// <summary>Moves a value back by what its span sticks out.</summary>
    private static float ClampAxis(float value, float min, float max, float left, float right) =>
        value - (MathF.Min(min - left, 0) + MathF.Max(max - right, 0));
}
