/*
 * Computes easings from one ease-in formula per family. At splits the enum's number into family
 * and direction, gets the curve from In, and mirrors or halves it for the other directions.
 */
namespace Nelvora.Engine.Motion;

/// <summary>The published easing equations, by their names.</summary>
public enum Ease
{
    /// <summary>
    /// The numbers matter: Linear must be 0, followed by triples of In, Out and InOut in the order
    /// of the cases in the private In method.
    /// </summary>
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InElastic, OutElastic, InOutElastic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
}

public static class Easings
{
    public const float DefaultOvershoot = 1.70158f;

    /// <summary>Goes from 0 at 0 to 1 at 1. Only the "back" easings use the overshoot.</summary>
    public static float At(this Ease ease, float t, float overshoot = DefaultOvershoot)
    {
        if (ease == Ease.Linear)
            return t;
        // OutCubic is 8, so its family is 7 / 3 = 2 and its direction 7 % 3 = 1.
        var family = ((int)ease - 1) / 3;
        // Out is In turned around: OutQuad at 0.25 is 1 - 0.75 * 0.75 = 0.4375. InOut fits both
        // halves together at 0.5.
        return (((int)ease - 1) % 3) switch
        {
            0 => In(family, t, overshoot),
            1 => 1 - In(family, 1 - t, overshoot),
            _ => t < 0.5f ? In(family, 2 * t, BothWays(family, overshoot)) / 2 : 1 - In(family, 2 - 2 * t, BothWays(family, overshoot)) / 2,
        };
    }

    private static float BothWays(int family, float overshoot) => family == 8 ? overshoot * 1.525f : overshoot;

    /// <summary>
    /// Families 5 and 7 return their ends exactly, as the power alone would give about 0.001 at 0.
    /// </summary>
    private static float In(int family, float t, float overshoot) => family switch
    {
        0 => 1 - MathF.Cos(t * MathF.PI / 2),
        1 => t * t,
        2 => t * t * t,
        3 => t * t * t * t,
        4 => t * t * t * t * t,
        5 => t <= 0 ? 0 : t >= 1 ? 1 : MathF.Pow(2, 10 * t - 10),
        6 => 1 - MathF.Sqrt(MathF.Max(1 - t * t, 0)),
        7 => t <= 0 ? 0 : t >= 1 ? 1 : -MathF.Pow(2, 10 * t - 10) * MathF.Sin((t * 10 - 10.75f) * MathF.Tau / 3),
        8 => t * t * ((overshoot + 1) * t - overshoot),
        _ => 1 - Bounce(1 - t),
    };

    /// <summary>
    /// Four parabolas; the later arms first shift t to the middle of their own arc. At 0.5 the
    /// second gives about 0.766.
    /// </summary>
    private static float Bounce(float t)
    {
        const float strength = 7.5625f, part = 2.75f;
        return t switch
        {
            < 1 / part => strength * t * t,
            < 2 / part => strength * (t -= 1.5f / part) * t + 0.75f,
            < 2.5f / part => strength * (t -= 2.25f / part) * t + 0.9375f,
            _ => strength * (t -= 2.625f / part) * t + 0.984375f,
        };
    }
}
