using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>How a thing moves while it stands. Only its picture moves, not its body.</summary>
public enum Idle
{
    None,

    /// <summary>Moves as in a light wind.</summary>
    Sways,

    /// <summary>Moves as on water.</summary>
    Floats,
    Breathes,

    /// <summary>Hops, so that the player notices it.</summary>
    Hops,

    /// <summary>Painted on the ground, as all below: it swells a little with each breath.</summary>
    Dozes,

    /// <summary>Licks upwards, and to one side and back.</summary>
    Flickers,
}

internal static class Idling
{
    private const double Round = 60;

    /// <summary>
    /// The present phase of all idle motions, as an angle that starts again each minute. Each motion repeats a whole number of times in that minute.
    /// </summary>
    public static float TurnAt(double now) => (float)(now % Round / Round) * MathF.Tau;

    /// <summary>Neighbours follow each other, as if a breeze went over the board. What has fallen over no longer moves.</summary>
    public static Matrix4x4 Move(this Idle idle, Matrix4x4 pose, float turn)
    {
        var (place, upright) = (pose.M41 * 0.31f + pose.M43 * 0.23f, pose.M22);
        switch (idle)
        {
            case Idle.Sways:
                pose.M21 += upright * 0.045f * MathF.Sin(turn * 14 + place);
                break;
            case Idle.Floats:
                var (sin, cos) = MathF.SinCos(turn * 19 + place * 2);
                pose.M21 += upright * 0.11f * sin;
                pose.M42 += upright * 0.05f * (1 + cos);
                break;
            case Idle.Breathes:
                var size = 1 + 0.06f * MathF.Sin(turn * 24 + place * 3);
                pose.M21 = pose.M21 * size;
                pose.M22 = pose.M22 * size;
                pose.M23 = pose.M23 * size;
                break;
            case Idle.Hops:
                pose.M42 += upright * 0.7f * MathF.Abs(MathF.Sin(turn * 26 + place));
                break;
            case Idle.Dozes:
                var breath = 1 + 0.022f * MathF.Sin(turn * 15 + place);
                pose.M11 = pose.M11 * breath;
                pose.M33 = pose.M33 * breath;
                break;
            case Idle.Flickers:
                pose.M31 += 0.11f * MathF.Sin(turn * 43 + place * 5) + 0.04f * MathF.Sin(turn * 97 + place * 9);
                pose.M33 *= 1 + 0.07f * MathF.Sin(turn * 71 + place * 7);
                break;
        }
        return pose;
    }
}
