namespace Nelvora.Game.Presentation.Theme;

/// <summary>A small jump: down, up, and softly back on the ground.</summary>
internal static class Hop
{
    private const float TakesOff = 0.27f, Lands = 0.69f;

    /// <summary>How much the body is stretched at each moment. Negative values mean that it crouches.</summary>
    private static readonly (float Time, float Stretch)[] Course =
        [(0, 0), (0.2f, -0.13f), (0.31f, 0.1f), (0.48f, 0), (0.66f, 0.07f), (0.78f, -0.14f), (0.95f, 0.045f), (1.12f, -0.015f), (1.3f, 0)];

    public static float StretchAt(float time)
    {
        for (var i = 1; i < Course.Length; i++)
        {
            var (from, to) = (Course[i - 1], Course[i]);
            if (time < to.Time)
                return float.Lerp(from.Stretch, to.Stretch, 0.5f - 0.5f * MathF.Cos((time - from.Time) / (to.Time - from.Time) * MathF.PI));
        }
        return 0;
    }

    /// <summary>0 on the ground, 1 at the top.</summary>
    public static float HeightAt(float time)
    {
        var way = (time - TakesOff) / (Lands - TakesOff);
        return way is > 0 and < 1 ? 4 * way * (1 - way) : 0;
    }
}
