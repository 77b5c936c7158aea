using Nelvora.Engine.Motion;

namespace Nelvora.Game.Presentation.ProgressBars.Accessors;

/// <summary>Moves from one place of the canvas to another.</summary>
public sealed class TransformPositionAccessor : GenericAccessor
{
    public RectTransform? transformPosition;

    /// <summary>Set by the view that knows both ends.</summary>
    public Vector3 startPosition, endPosition;

    public override float Value
    {
        get;
        set
        {
            field = value;
            if (transformPosition == null)
                return;
            var place = Mix.Of(startPosition, endPosition, Math.Clamp(value, 0, 1));
            transformPosition.AnchoredPosition = new Vector2(place.X, place.Y);
        }
    }
}
