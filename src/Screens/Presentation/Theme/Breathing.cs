using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Somebody who stands and waits: breathes, shifts his weight, and now and then hops. The limbs of an <see cref="Animal"/> follow.</summary>
/// <param name="phase">Two beside each other don't move alike.</param>
/// <param name="hops">Not who is sad, asleep, or sits.</param>
public sealed class Breathing(float phase, bool hops = true) : Component, IEachFrame
{
    private const float Jump = 0.12f, Feet = 0.02f, Lean = 30;

    /// <summary>From one hop to the next.</summary>
    public float Seconds { get; init; } = 6.5f;

    public void EachFrame()
    {
        var (rect, pose) = ((RectTransform)Transform, PoseAt(GameHost.Current.Clock.Now));
        (rect.MotionScale, rect.MotionAngle) = (new Vector2(1 - pose.Stretch * 0.6f, 1 + pose.Stretch), pose.Lean);
        // The feet stay where they are, unless it hops.
        var feet = (new Vector2(0.5f, Feet) - rect.Pivot) * rect.Size;
        var moved = Vector2.Transform(feet * rect.MotionScale, Matrix3x2.CreateRotation(pose.Lean * MathF.PI / 180));
        rect.MotionOffset = feet - moved + new Vector2(0, pose.Height * Jump * rect.Size.Y);
    }

    internal Pose PoseAt(double moment)
    {
        var cycles = moment / Seconds + phase;
        var share = (float)(cycles - Math.Floor(cycles));
        var (breath, sway) = (0.016f * MathF.Sin(share * 3 * MathF.Tau), 1.3f * MathF.Sin(share * 2 * MathF.Tau));
        if (!hops)
            return new Pose(breath, 0, sway);
        var (time, side) = (share * Seconds, phase > 0.5f ? 1 : -1);
        var stretch = Hop.StretchAt(time);
        return new Pose(breath + stretch, Hop.HeightAt(time), sway + side * Lean * stretch);
    }
}

/// <param name="Stretch">So much longer than usual is the body; below 0, it crouches.</param>
/// <param name="Height">0 on the ground, 1 at the top of a hop.</param>
/// <param name="Lean">In degrees.</param>
internal readonly record struct Pose(float Stretch, float Height, float Lean);
