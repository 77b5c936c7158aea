namespace Nelvora.Engine.Audio;

/// <summary>How a note sounds: a function of its pitch, its time in seconds and its length.</summary>
public delegate float Instrument(float frequency, float time, float length);

/// <summary>Soft sounds made of a few sines each.</summary>
public static class Instruments
{
    private static float Sin(float turns) => MathF.Sin(turns * MathF.Tau);

    /// <summary>A wooden bar: the fourth harmonic dies at once.</summary>
    public static float Marimba(float f, float t, float length) =>
        Attack(t, 0.002f) * (Sin(f * t) * MathF.Exp(-t * 6) + 0.35f * Sin(f * 4 * t) * MathF.Exp(-t * 18) + 0.08f * Sin(f * 10 * t) * MathF.Exp(-t * 45));

    /// <summary>Glass: two near partials beat against each other.</summary>
    public static float Bell(float f, float t, float length) =>
        Attack(t, 0.002f) * (0.6f * Sin(f * t + 0.6f * Sin(f * 3.01f * t) * MathF.Exp(-t * 5)) * MathF.Exp(-t * 3)
            + 0.25f * Sin(f * 2.005f * t) * MathF.Exp(-t * 4.5f));

    /// <summary>A plucked string: higher partials die first.</summary>
    public static float Pluck(float f, float t, float length)
    {
        var sum = 0f;
        for (var i = 1; i <= 6; i++)
            sum += Sin(f * i * t) / i * MathF.Exp(-t * (2.5f + i * 2.2f));
        return sum * Attack(t, 0.003f) * 0.7f;
    }

    /// <summary>Swells and stays as long as it is held.</summary>
    public static float Pad(float f, float t, float length)
    {
        var body = Sin(f * 0.997f * t) + Sin(f * 1.003f * t) + 0.4f * Sin(f * 2 * t + 0.1f * Sin(5 * t)) + 0.15f * Sin(f * 3 * t);
        return body * 0.3f * Attack(t, 0.25f) * Release(t, length, 0.5f);
    }

    public static float Bass(float f, float t, float length) =>
        (Sin(f * t) + 0.35f * Sin(f * 2 * t) * MathF.Exp(-t * 8)) * Attack(t, 0.006f) * MathF.Exp(-t * 2.2f) * Release(t, length, 0.05f);

    public static float Flute(float f, float t, float length) =>
        (Sin(f * t + 0.02f * Sin(5.5f * t)) + 0.18f * Sin(f * 2 * t) + 0.06f * Sin(f * 3 * t)) * 0.6f * Attack(t, 0.04f) * Release(t, length, 0.1f);

    /// <summary>A soft beat; the pitch falls.</summary>
    public static float Kick(float f, float t, float length) => Sin(f * t + 1.6f * (1 - MathF.Exp(-t * 30))) * MathF.Exp(-t * 14);

    public static float Shaker(float f, float t, float length) => Noise(t) * Attack(t, 0.01f) * MathF.Exp(-t * 45) * 0.35f;
    public static float Snap(float f, float t, float length) => (Noise(t) * 0.5f + 0.5f * Sin(1900 * t)) * MathF.Exp(-t * 60) * 0.6f;

    /// <summary>The same noise each time.</summary>
    public static float Noise(float t)
    {
        var n = (uint)(t * SoundClip.Rate) * 747796405u + 2891336453u;
        n = ((n >> (int)((n >> 28) + 4)) ^ n) * 277803737u;
        return ((n >> 22) ^ n) / (float)uint.MaxValue * 2 - 1;
    }

    private static float Attack(float t, float seconds) => MathF.Min(t / seconds, 1);
    private static float Release(float t, float length, float seconds) => t < length ? 1 : MathF.Max(1 - (t - length) / seconds, 0);
}
