using Nelvora.Game.Presentation.Theme;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>How an animal runs towards the viewer.</summary>
/// <param name="Seconds">The duration of two steps.</param>
/// <param name="Knees">How far the knees bend, in degrees.</param>
/// <param name="Elbows">How far the fists rise, in degrees.</param>
/// <param name="Leap">The height of a leap between two steps, as a share of the runner's height.</param>
/// <param name="Lean">How far the runner leans over the standing foot.</param>
public sealed record Gait(float Seconds, float Knees, float Elbows, float Leap, float Lean)
{
    public static readonly Gait Run = new(0.62f, 54, 126, 0.045f, 5), Sprint = new(0.36f, 64, 132, 0.07f, 7);

    /// <summary>Out of breath: drags itself on, with limp arms.</summary>
    public static readonly Gait Tired = new(1.15f, 26, 20, 0.012f, 4);

    /// <summary>The angles of the thigh and the shin, from hanging straight down. Positive values point outwards.</summary>
    /// <param name="step">The time, counted in double steps: after 1, the same foot is down again.</param>
    public (float Upper, float Lower) Leg(float step)
    {
        var bent = Knees * Raised(step);
        return (4 + bent, -bent);
    }

    /// <summary>The angles of the arm above this leg. They swing in opposition: the fist is up while the foot is down.</summary>
    public (float Upper, float Lower) Arm(float step)
    {
        var raised = Raised(step + 0.5f);
        return (26 + 0.28f * Elbows * (1 - raised), 8 + Elbows * raised);
    }

    /// <summary>Both feet are in the air between two steps.</summary>
    public float Rise(float step) => Leap * MathF.Abs(MathF.Cos(step * MathF.Tau));

    /// <summary>How far the foot is raised, from 0 to 1. It stays at both ends for a while, so that each step is a clear pose.</summary>
    private static float Raised(float step)
    {
        var swing = MathF.Sin(step * MathF.Tau);
        return 0.5f + 0.5f * MathF.CopySign(MathF.Sqrt(MathF.Abs(swing)), swing);
    }

    /// <summary>The leader looks back now and then, and smiles.</summary>
    public static float GlanceBack(double moment) => Act.Held((float)(moment % 3.8), 0.2f, 1.5f);
}
