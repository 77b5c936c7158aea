using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// The last things that are sought are larger than they are where they would look tiny, and hop by turns. Only their picture does.
/// </summary>
internal readonly struct Beckoning(BoardCamera camera, float strength, double now)
{
    /// <summary>In shares of the picture's height, which a wide window leaves as it is.</summary>
    private const float WantedSize = 0.045f;
    private const float MostGrowth = 2.4f, HopHeight = 0.7f;

    /// <summary>In seconds; and how far a hop runs over the board until the next one begins.</summary>
    private const float BetweenHops = 1.5f, HopLength = 0.4f, WaveLength = 16;

    /// <summary>What sinks is as large as it is.</summary>
    private const float Sinks = 1.5f;

    private readonly float _seen = 2 * MathF.Tan(camera.FieldOfView * MathF.PI / 360), _time = (float)(now % (BetweenHops * 1000)) / BetweenHops;

    public Matrix4x4 Move(Matrix4x4 pose, Bounds box, float distance, bool isAwake)
    {
        var size = MathF.Max(MathF.Max(box.Size.X, box.Size.Y), box.Size.Z) / (_seen * distance);
        var growth = (Math.Clamp(WantedSize / size, 1, MostGrowth) - 1) * strength * Math.Clamp(1 + box.Min.Y / Sinks, 0, 1);
        if (growth <= 0)
            return pose;
        // What lies together hops together.
        var turn = _time - (box.Center.X + box.Center.Z) / WaveLength;
        var hop = isAwake ? 0 : MathF.Sin(MathF.Min((turn - MathF.Floor(turn)) * BetweenHops / HopLength, 1) * MathF.PI);
        var foot = box.Center with { Y = box.Min.Y };
        return pose * Matrix4x4.CreateScale(1 + growth, foot) * Matrix4x4.CreateTranslation(0, hop * HopHeight * growth * box.Size.Y, 0);
    }
}
