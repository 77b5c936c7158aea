using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Draws things a little larger that would look tiny beside the hole, as far as their neighbours leave room, and lets the last small ones that the
/// player has to find hop. Only the picture changes, not the body.
/// </summary>
internal readonly struct Beckoning(Vector3 hole, float holeRadius, float strength, float seconds, double now)
{
    /// <summary>In widths of the hole: smaller things look tiny.</summary>
    private const float Tiny = 0.25f;

    /// <summary>If they grew more, things would look odd beside their neighbours.</summary>
    private const float MostGrowth = 1.35f;
    private const float SecondsToGrow = 0.25f, SecondsToShrink = 0.05f, HopHeight = 0.4f;

    /// <summary>BetweenHops and HopLength in seconds; WaveLength is the distance that the wave of hops runs until the next one begins.</summary>
    private const float BetweenHops = 1.5f, HopLength = 0.4f, WaveLength = 16;

    /// <summary>In radii of the hole: the outer edge of its rim, and the edge within which things fall.</summary>
    private const float Rim = 1.15f, Edge = 1;

    private readonly float _time = (float)(now % (BetweenHops * 1000)) / BetweenHops, _smallest = 2 * holeRadius * Tiny;

    /// <summary>The share of the missing growth that a thing gains in this frame.</summary>
    public float Step { get; } = 1 - MathF.Exp(-seconds / SecondsToGrow);

    /// <summary>The same for things that a booster has shrunk: they change almost at once.</summary>
    public float ShrunkStep { get; } = 1 - MathF.Exp(-seconds / SecondsToShrink);

    public bool IsTiny(Bounds box) => SizeOf(box) < _smallest;

    /// <summary>0 leaves a thing as it is.</summary>
    /// <param name="room">How many times as large it could be among its neighbours.</param>
    public float GrowthFor(Bounds box, float room) => Math.Clamp(MathF.Min(_smallest / SizeOf(box), room), 1, MostGrowth) - 1;

    /// <summary>The size as seen by the camera, which looks down at a slant: between width and height.</summary>
    private static float SizeOf(Bounds box) => (box.Size.X + 0.86f * box.Size.Z + 0.5f * box.Size.Y) / 2;

    /// <summary>The larger a thing is, the less it hops: nobody overlooks it.</summary>
    public Matrix4x4 Hop(Matrix4x4 pose, Bounds box)
    {
        // Things that lie together hop together.
        var turn = _time - (box.Center.X + box.Center.Z) / WaveLength;
        var hop = MathF.Sin(MathF.Min((turn - MathF.Floor(turn)) * BetweenHops / HopLength, 1) * MathF.PI);
        return pose * Matrix4x4.CreateTranslation(0, hop * HopHeight * strength * Math.Clamp(2 - SizeOf(box) / _smallest, 0, 1) * box.Size.Y, 0);
    }

    /// <summary>
    /// A thing that is drawn larger than its body would stand over the rim without falling, so its picture steps back until the body falls.
    /// </summary>
    /// <param name="box">Around what is drawn.</param>
    public Matrix4x4 StepBack(Matrix4x4 pose, Bounds box)
    {
        var away = new Vector2(box.Center.X - hole.X, box.Center.Z - hole.Z);
        var (way, width) = (away.Length(), (box.Size.X + box.Size.Z) / 4);
        if (way <= Edge * holeRadius || way >= Rim * holeRadius + width)
            return pose;
        var step = away / way * ((Rim * holeRadius + width - way) * MathF.Min((way / holeRadius - Edge) / (Rim - Edge), 1));
        return pose * Matrix4x4.CreateTranslation(step.X, 0, step.Y);
    }

    /// <summary>Grows around the foot of a standing thing; a falling one is drawn deeper as it grows.</summary>
    public static Matrix4x4 Enlarge(Matrix4x4 pose, Bounds box, float growth) =>
        pose * Matrix4x4.CreateScale(1 + growth, box.Center with { Y = MathF.Max(box.Min.Y, 0) });
}
