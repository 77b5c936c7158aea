using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;

namespace Nelvora.Core.Foundation;

/// <summary>How a camera moves to its target. The names are those of the stored settings.</summary>
public sealed record CameraTweenPayload
{
    public float MinTweenDuration { get; init; } = 1;
    public float MaxTweenDuration { get; init; } = 5;
    public Ease MovementEase { get; init; } = Ease.OutCubic;
    public Ease ScaleEase { get; init; } = Ease.OutCubic;
}

/// <summary>Moves a rectangle to another place or pivot.</summary>
public static class TweenExtension
{
    public static Tween<Vector2> TweenPivotValue(this RectTransform target, Vector2 endValue, float duration) =>
        Move.Value(() => target.Pivot, value => target.Pivot = value, endValue, duration, Mix.Of).For(target.SceneObject);

    public static Tween<Vector2> TweenAnchorPosValue(this RectTransform target, Vector2 endValue, float duration, bool snapping = false) =>
        Move.Value(() => target.AnchoredPosition, value => target.AnchoredPosition = snapping ? Round(value) : value, endValue, duration, Mix.Of)
            .For(target.SceneObject);

    private static Vector2 Round(Vector2 value) => new(MathF.Round(value.X), MathF.Round(value.Y));
}
