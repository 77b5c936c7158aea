using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Nothing looks tiny beside the hole, least of all what is sought: it is drawn larger, as far as its neighbours leave room, and the last of it hops by turns. Only its picture does.
/// </summary>
internal readonly struct Beckoning(Vector3 hole, float holeRadius, float strength, float seconds, double now)
{
    /// <summary>In widths of the hole: of what is sought at any time, of its last ones, and of everything else.</summary>
    private const float WantedSize = 0.33f, LastSize = 0.46f, UsualSize = 0.25f;
    private const float MostGrowth = 3.5f, UsualGrowth = 1.35f, SecondsToGrow = 0.25f, SecondsToShrink = 0.05f, HopHeight = 0.5f;

    /// <summary>In seconds; and how far a hop runs over the board until the next one begins.</summary>
    private const float BetweenHops = 1.5f, HopLength = 0.4f, WaveLength = 16;

    /// <summary>In radii of the hole: its rim's outer edge, within which things fall, and where they have come over it.</summary>
    private const float Rim = 1.15f, Edge = 1;

    private readonly float _time = (float)(now % (BetweenHops * 1000)) / BetweenHops, _wanted = 2 * holeRadius * float.Lerp(WantedSize, LastSize, strength), _usual = 2 * holeRadius * UsualSize;

    /// <summary>The share of its growth that a thing makes up for in this picture.</summary>
    public float Step { get; } = 1 - MathF.Exp(-seconds / SecondsToGrow);

    /// <summary>The same for what a booster has made smaller: that is seen at once.</summary>
    public float ShrunkStep { get; } = 1 - MathF.Exp(-seconds / SecondsToShrink);

    public bool IsTiny(Bounds box, bool isSought) => SizeOf(box) < (isSought ? _wanted : _usual);

    /// <summary>0 leaves a thing as it is.</summary>
    /// <param name="room">How many times as large it could be among its neighbours.</param>
    public float GrowthFor(Bounds box, float room, bool isSought)
    {
        var (wanted, most) = isSought ? (_wanted, MostGrowth) : (_usual, UsualGrowth);
        return Math.Clamp(MathF.Min(wanted / SizeOf(box), room), 1, most) - 1;
    }

    /// <summary>As it is seen from above at a slant, between its width and its height.</summary>
    private static float SizeOf(Bounds box) => (box.Size.X + 0.86f * box.Size.Z + 0.5f * box.Size.Y) / 2;

    public Matrix4x4 Move(Matrix4x4 pose, Bounds box, float growth, bool isAwake)
    {
        // What lies together hops together.
        var turn = _time - (box.Center.X + box.Center.Z) / WaveLength;
        var hop = isAwake ? 0 : MathF.Sin(MathF.Min((turn - MathF.Floor(turn)) * BetweenHops / HopLength, 1) * MathF.PI);
        return Enlarge(pose, box, growth) * Matrix4x4.CreateTranslation(0, hop * HopHeight * strength * MathF.Max(growth, 0) * box.Size.Y, 0);
    }

    /// <summary>What is larger than it is felt would stand over the rim and not fall: it steps back, until it does.</summary>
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

    /// <summary>It stands where it stood, and falls as much deeper as it is larger.</summary>
    public static Matrix4x4 Enlarge(Matrix4x4 pose, Bounds box, float growth) => pose * Matrix4x4.CreateScale(1 + growth, box.Center with { Y = MathF.Max(box.Min.Y, 0) });
}
