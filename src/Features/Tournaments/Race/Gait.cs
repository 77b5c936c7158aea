using Nelvora.Game.Presentation.Theme;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>How somebody runs towards whoever looks.</summary>
/// <param name="Seconds">For two steps.</param>
/// <param name="Knees">So far he bends them, in degrees.</param>
/// <param name="Elbows">So far his fists come up, in degrees.</param>
/// <param name="Leap">From step to step, as a share of his height.</param>
/// <param name="Lean">Over the foot he stands on.</param>
public sealed record Gait(float Seconds, float Knees, float Elbows, float Leap, float Lean)
{
    public static readonly Gait Run = new(0.62f, 54, 126, 0.045f, 5), Sprint = new(0.36f, 64, 132, 0.07f, 7);

    /// <summary>Out of breath: he drags himself on, with limp arms.</summary>
    public static readonly Gait Tired = new(1.15f, 26, 20, 0.012f, 4);

    /// <summary>Outwards from hanging straight down.</summary>
    /// <param name="step">1 is two steps on.</param>
    public (float Upper, float Lower) Leg(float step)
    {
        var bent = Knees * Raised(step);
        return (4 + bent, -bent);
    }

    /// <summary>Against the leg below it: the fist is up while the foot is down.</summary>
    public (float Upper, float Lower) Arm(float step)
    {
        var raised = Raised(step + 0.5f);
        return (26 + 0.28f * Elbows * (1 - raised), 8 + Elbows * raised);
    }

    /// <summary>In the air while he changes feet.</summary>
    public float Rise(float step) => Leap * MathF.Abs(MathF.Cos(step * MathF.Tau));

    /// <summary>From 0 to 1; it stays long at either end, so that each step is a clear pose.</summary>
    private static float Raised(float step)
    {
        var swing = MathF.Sin(step * MathF.Tau);
        return 0.5f + 0.5f * MathF.CopySign(MathF.Sqrt(MathF.Abs(swing)), swing);
    }

    /// <summary>Who leads looks back now and then, and is glad.</summary>
    public static float GlanceBack(double moment) => Act.Held((float)(moment % 3.8), 0.2f, 1.5f);
}
