using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Motion;

/// <summary>The property that a track changes. Offset, motion scale and motion alpha don't change the object's place on the canvas.</summary>
public enum AnimatedProperty { X, Y, Z, OffsetX, OffsetY, Scale, ScaleX, ScaleY, Angle, Alpha, Fill, Active }

/// <summary>One property of one object below the animator, by its path; an empty path is the animator's own object.</summary>
public sealed record Track(string Path, AnimatedProperty Property, AnimationCurve Curve);

/// <summary>Pictures that follow each other on an image, as many a second as it says.</summary>
public sealed record FrameTrack(string Path, Sprite[] Frames, float PerSecond);

/// <summary>At this time of the clip, the animator's method with this name is called.</summary>
public sealed record ClipCall(float Time, string Method);

public sealed record Clip(string Name, float Length)
{
    public bool Loops { get; init; }
    public Track[] Tracks { get; init; } = [];
    public FrameTrack[] Frames { get; init; } = [];
    public ClipCall[] Calls { get; init; } = [];
}

/// <summary>A change from one state to another: on a trigger, while a condition is true, or at the end of the clip.</summary>
public sealed record Transition(string? From, string To)
{
    public string? Trigger { get; init; }
    public Func<Animator, bool>? When { get; init; }
    public bool AtEnd { get; init; }
}

internal static class AnimatedProperties
{
    public static void Set(SceneObject target, AnimatedProperty property, float value)
    {
        var place = target.Transform;
        var rect = place as RectTransform;
        switch (property)
        {
            case AnimatedProperty.X: place.LocalPosition = place.LocalPosition with { X = value }; break;
            case AnimatedProperty.Y: place.LocalPosition = place.LocalPosition with { Y = value }; break;
            case AnimatedProperty.Z: place.LocalPosition = place.LocalPosition with { Z = value }; break;
            case AnimatedProperty.OffsetX when rect != null: rect.MotionOffset = rect.MotionOffset with { X = value }; break;
            case AnimatedProperty.OffsetY when rect != null: rect.MotionOffset = rect.MotionOffset with { Y = value }; break;
            case AnimatedProperty.Scale when rect != null: rect.MotionScale = new Vector2(value); break;
            case AnimatedProperty.ScaleX when rect != null: rect.MotionScale = rect.MotionScale with { X = value }; break;
            case AnimatedProperty.ScaleY when rect != null: rect.MotionScale = rect.MotionScale with { Y = value }; break;
            case AnimatedProperty.Scale: place.LocalScale = new Vector3(value); break;
            case AnimatedProperty.ScaleX: place.LocalScale = place.LocalScale with { X = value }; break;
            case AnimatedProperty.ScaleY: place.LocalScale = place.LocalScale with { Y = value }; break;
            case AnimatedProperty.Angle: place.LocalAngles = new Vector3(0, 0, value); break;
            case AnimatedProperty.Alpha when rect != null: rect.MotionAlpha = value; break;
            case AnimatedProperty.Fill when target.Get<Image>() is { } image: image.FillAmount = value; break;
            case AnimatedProperty.Active: target.Active = value > 0.5f; break;
            case AnimatedProperty.OffsetX or AnimatedProperty.OffsetY or AnimatedProperty.Alpha or AnimatedProperty.Fill:
                throw new InvalidOperationException($"{target} has no {property} to animate: it stands on no canvas, or shows no picture");
        }
    }
}
