using Nelvora.Game.Presentation.Theme;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>How somebody runs.</summary>
/// <param name="Seconds">For two steps.</param>
/// <param name="Reach">Of arms and legs, in degrees.</param>
/// <param name="Lifts">So far he bends his knees.</param>
/// <param name="Elbows">So far his arms are bent.</param>
/// <param name="Leap">From step to step, as a share of his height.</param>
/// <param name="Lean">Forwards.</param>
public sealed record Gait(float Seconds, float Reach, float Lifts, float Elbows, float Leap, float Lean)
{
    public static readonly Gait Run = new(0.62f, 44, 88, 78, 0.045f, 5), Sprint = new(0.36f, 58, 104, 96, 0.07f, 11);

    /// <summary>Out of breath: he drags himself on, with limp arms.</summary>
    public static readonly Gait Tired = new(1.15f, 24, 42, 12, 0.012f, 7);

    /// <param name="step">1 is two steps on.</param>
    public (float Upper, float Lower) Leg(float step)
    {
        var (forwards, lifts) = MathF.SinCos(step * MathF.Tau);
        var upper = 8 + Reach * forwards;
        return (upper, upper - 10 - Lifts * MathF.Pow(0.5f + 0.5f * lifts, 1.6f));
    }

    /// <summary>Against the leg below it.</summary>
    public (float Upper, float Lower) Arm(float step)
    {
        var upper = -Reach * MathF.Sin(step * MathF.Tau);
        return (upper, upper + Elbows);
    }

    /// <summary>In the air while the legs are apart.</summary>
    public float Rise(float step) => Leap * MathF.Abs(MathF.Sin(step * MathF.Tau));

    /// <summary>Who leads looks back now and then, and is glad.</summary>
    public static float GlanceBack(double moment) => Act.Held((float)(moment % 3.8), 0.2f, 1.5f);
}
