using Nelvora.Engine.Motion;

namespace Nelvora.Game.Presentation.ProgressBars.Accessors;

/// <summary>From one angle to another, in degrees about each axis.</summary>
public sealed class TransformRotationAccessor : GenericAccessor
{
    public RectTransform? transformPosition;
    public Vector3 startRotation, endRotation;

    public override float Value
    {
        get;
        set
        {
            field = value;
            transformPosition?.LocalAngles = Mix.Of(startRotation, endRotation, Math.Clamp(value, 0, 1));
        }
    }
}
