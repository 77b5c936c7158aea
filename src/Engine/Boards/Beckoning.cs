using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Draws things larger that would look tiny beside the hole, above all those that the player has to find, as far as their neighbours leave room. The last
/// ones to find also hop. Only the picture changes, not the body.
/// </summary>
internal readonly struct Beckoning(Vector3 hole, float holeRadius, float strength, float seconds, double now)
{
    /// <summary>In widths of the hole: the smallest size of a thing to find, of the last ones to find, and of everything else.</summary>
    private const float WantedSize = 0.33f, LastSize = 0.46f, UsualSize = 0.25f;
    private const float MostGrowth = 3.5f, UsualGrowth = 1.35f, SecondsToGrow = 0.25f, SecondsToShrink = 0.05f, HopHeight = 0.5f;

    /// <summary>BetweenHops and HopLength in seconds; WaveLength is the distance that the wave of hops runs until the next one begins.</summary>
    private const float BetweenHops = 1.5f, HopLength = 0.4f, WaveLength = 16;

    /// <summary>In radii of the hole: the outer edge of its rim, and the edge within which things fall.</summary>
    private const float Rim = 1.15f, Edge = 1;

    private readonly float _time = (float)(now % (BetweenHops * 1000)) / BetweenHops, _wanted = 2 * holeRadius * float.Lerp(WantedSize, LastSize, strength), _usual = 2 * holeRadius * UsualSize;

    /// <summary>The share of the missing growth that a thing gains in this frame.</summary>
    public float Step { get; } = 1 - MathF.Exp(-seconds / SecondsToGrow);

    /// <summary>The same for things that a booster has shrunk: they change almost at once.</summary>
    public float ShrunkStep { get; } = 1 - MathF.Exp(-seconds / SecondsToShrink);

    public bool IsTiny(Bounds box, bool isSought) => SizeOf(box) < (isSought ? _wanted : _usual);

    /// <summary>0 leaves a thing as it is.</summary>
    /// <param name="room">How many times as large it could be among its neighbours.</param>
    public float GrowthFor(Bounds box, float room, bool isSought)
    {
        var (wanted, most) = isSought ? (_wanted, MostGrowth) : (_usual, UsualGrowth);
        return Math.Clamp(MathF.Min(wanted / SizeOf(box), room), 1, most) - 1;
    }

    /// <summary>The size as seen by the camera, which looks down at a slant: between width and height.</summary>
    private static float SizeOf(Bounds box) => (box.Size.X + 0.86f * box.Size.Z + 0.5f * box.Size.Y) / 2;

    public Matrix4x4 Move(Matrix4x4 pose, Bounds box, float growth, bool isAwake)
    {
        // Things that lie together hop together.
        var turn = _time - (box.Center.X + box.Center.Z) / WaveLength;
        var hop = isAwake ? 0 : MathF.Sin(MathF.Min((turn - MathF.Floor(turn)) * BetweenHops / HopLength, 1) * MathF.PI);
        return Enlarge(pose, box, growth) * Matrix4x4.CreateTranslation(0, hop * HopHeight * strength * MathF.Max(growth, 0) * box.Size.Y, 0);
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
    public static Matrix4x4 Enlarge(Matrix4x4 pose, Bounds box, float growth) => pose * Matrix4x4.CreateScale(1 + growth, box.Center with { Y = MathF.Max(box.Min.Y, 0) });
}
