using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// What is sought never looks tiny beside the hole: it is drawn larger, as far as its neighbours leave room, and the last of it hops by turns. Only its picture does.
/// </summary>
internal readonly struct Beckoning(float holeRadius, float strength, float seconds, double now)
{
    /// <summary>In widths of the hole: at any time, and of the last ones.</summary>
    private const float WantedSize = 0.33f, LastSize = 0.46f;
    private const float MostGrowth = 3.5f, SecondsToGrow = 0.25f, HopHeight = 0.5f;

    /// <summary>In seconds; and how far a hop runs over the board until the next one begins.</summary>
    private const float BetweenHops = 1.5f, HopLength = 0.4f, WaveLength = 16;

    private readonly float _time = (float)(now % (BetweenHops * 1000)) / BetweenHops, _wanted = 2 * holeRadius * float.Lerp(WantedSize, LastSize, strength);

    /// <summary>The share of its growth that a thing makes up for in this picture.</summary>
    public float Step { get; } = 1 - MathF.Exp(-seconds / SecondsToGrow);

    /// <summary>0 leaves a thing as it is.</summary>
    /// <param name="room">How many times as large it could be among its neighbours.</param>
    public float GrowthFor(Bounds box, float room)
    {
        var size = MathF.Max(MathF.Max(box.Size.X, box.Size.Y), box.Size.Z);
        return Math.Clamp(MathF.Min(_wanted / size, room), 1, MostGrowth) - 1;
    }

    public Matrix4x4 Move(Matrix4x4 pose, Bounds box, float growth, bool isAwake)
    {
        // What lies together hops together.
        var turn = _time - (box.Center.X + box.Center.Z) / WaveLength;
        var hop = isAwake ? 0 : MathF.Sin(MathF.Min((turn - MathF.Floor(turn)) * BetweenHops / HopLength, 1) * MathF.PI);
        return Enlarge(pose, box, growth) * Matrix4x4.CreateTranslation(0, hop * HopHeight * strength * growth * box.Size.Y, 0);
    }

    public static Matrix4x4 Enlarge(Matrix4x4 pose, Bounds box, float growth) => pose * Matrix4x4.CreateScale(1 + growth, box.Center with { Y = box.Min.Y });
}
