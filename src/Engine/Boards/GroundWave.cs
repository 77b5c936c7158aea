using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// A wave that runs from the hole's rim over the ground and makes things hop as it passes. Only their pictures move, not their bodies.
/// </summary>
internal readonly struct GroundWave(Vector3 hole, float radius, float seconds)
{
    /// <summary>In radii of the hole: how far the wave runs, and how high things hop beside the rim.</summary>
    private const float Reach = 2.2f, Height = 0.25f;

    private const float RunSeconds = 0.35f, HopSeconds = 0.22f;

    public bool IsRunning => radius > 0 && seconds < RunSeconds + HopSeconds;

    public Matrix4x4 Lift(Matrix4x4 pose, Bounds box)
    {
        var way = (new Vector2(box.Center.X - hole.X, box.Center.Z - hole.Z).Length() / radius - 1) / Reach;
        if (way is < 0 or >= 1)
            return pose;
        // The wave gets slower and slower.
        var hop = (seconds - RunSeconds * (1 - MathF.Sqrt(1 - way))) / HopSeconds;
        return hop is <= 0 or >= 1 ? pose : pose * Matrix4x4.CreateTranslation(0, Height * radius * (1 - way) * MathF.Sin(hop * MathF.PI), 0);
    }
}
