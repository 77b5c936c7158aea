namespace Nelvora.Engine.Audio;

/// <summary>How a note sounds: a function of its pitch, its time in seconds and its length.</summary>
public delegate float Instrument(float frequency, float time, float length);

/// <summary>Soft sounds made of a few sines each.</summary>
public static class Instruments
{
    /// <summary>The instruments by the names that scores use, in small letters.</summary>
    public static readonly IReadOnlyDictionary<string, Instrument> ByName =
        new Instrument[] { Marimba, Bell, Pluck, Guitar, Pad, Bass, Flute, Kick, Shaker, Snap, Wind, Wood, Chain, Ice, Boom }
            .ToDictionary(instrument => instrument.Method.Name.ToLowerInvariant());

    /// <summary>How loud the string's partials begin.</summary>
    private static readonly float[] _plucked = [.. Enumerable.Range(1, 11).Select(static partial => MathF.Sin(MathF.PI * partial / 5) / partial)];

    private static float Sin(float turns) => MathF.Sin(turns * MathF.Tau);

    /// <summary>One partial of a struck sound. The larger <paramref name="fading"/> is, the sooner it is gone.</summary>
    private static float Partial(float turns, float loudness, float time, float fading) => loudness * Sin(turns) * MathF.Exp(-time * fading);

    /// <summary>A wooden bar: the fourth harmonic dies at once.</summary>
    public static float Marimba(float f, float t, float length) =>
        Attack(t, 0.002f) * (Partial(f * t, 1, t, 6) + Partial(f * 4 * t, 0.35f, t, 18) + Partial(f * 10 * t, 0.08f, t, 45));

    /// <summary>A small bell. Its high partials only sound briefly at the start.</summary>
    public static float Bell(float f, float t, float length) =>
        Attack(t, 0.003f) * (
            Partial(f * t, 0.6f, t, 4)
            + Partial(f * 2.005f * t, 0.2f, t, 7)
            + Partial(f * 3.01f * t, 0.1f * Mild(f * 3.01f), t, 16)
            + Partial(f * 5.2f * t, 0.06f * Mild(f * 5.2f), t, 30));

    /// <summary>A plucked string: higher partials die first.</summary>
    public static float Pluck(float f, float t, float length)
    {
        var sum = 0f;
        for (var i = 1; i <= 6; i++)
            sum += Sin(f * i * t) / i * MathF.Exp(-t * (2.5f + i * 2.2f));
        return sum * Attack(t, 0.003f) * 0.7f;
    }

    /// <summary>A string of nylon, plucked at a fifth of its length: the fifth partial is missing, and a hand ends the note.</summary>
    public static float Guitar(float f, float t, float length)
    {
        // Each partial is calculated from the two before it, and fades a little faster. This is quick, since a song has many strings.
        var (below, partial, twice) = (0f, Sin(f * t), 2 * Sin(f * t + 0.25f));
        var (left, faster, sum) = (MathF.Exp(-t * 2.5f), MathF.Exp(-t * 0.7f), 0f);
        for (var i = 1; i <= _plucked.Length; i++)
        {
            sum += partial * _plucked[i - 1] * Mild(f * i) * left;
            (below, partial, left) = (partial, twice * partial - below, left * faster);
        }
        return sum * Attack(t, 0.002f) * 1.1f * Release(t, length + 0.15f, 0.12f);
    }

    /// <summary>Gets louder at first, and then keeps its loudness until the note ends.</summary>
    public static float Pad(float f, float t, float length)
    {
        var body = Sin(f * 0.997f * t) + Sin(f * 1.003f * t) + 0.4f * Sin(f * 2 * t + 0.1f * Sin(5 * t)) + 0.15f * Sin(f * 3 * t);
        return body * 0.3f * Attack(t, 0.25f) * Release(t, length, 0.5f);
    }

    /// <summary>Small speakers only give its upper tones, which the ear completes.</summary>
    public static float Bass(float f, float t, float length)
    {
        var body = 0.7f * Sin(f * t) + Partial(f * 2 * t, 0.45f, t, 3) + Partial(f * 3 * t, 0.2f, t, 5);
        return body * Attack(t, 0.006f) * MathF.Exp(-t * 2.2f) * Release(t, length, 0.05f);
    }

    /// <summary>A breath at the start; held notes begin to sway.</summary>
    public static float Flute(float f, float t, float length)
    {
        var turns = f * t + f * 0.0002f * Sin(5.2f * t) * Attack(MathF.Max(t - 0.2f, 0), 0.3f);
        var breath = Drift(t * 5000) * (0.012f + 0.06f * MathF.Exp(-t * 25));
        return ((Sin(turns) + 0.22f * Sin(turns * 2) + 0.1f * Sin(turns * 3) + 0.03f * Sin(turns * 4)) * 0.55f + breath) * Attack(t, 0.04f) * Release(
            t, length, 0.12f);
    }

    /// <summary>A soft beat; the pitch falls.</summary>
    public static float Kick(float f, float t, float length) => Sin(f * t + 1.6f * (1 - MathF.Exp(-t * 30))) * MathF.Exp(-t * 14);

    /// <summary>Small seeds. Subtracting half of the next sample removes the low part of the noise and leaves the hiss.</summary>
    public static float Shaker(float f, float t, float length) =>
        (Noise(t) - 0.5f * Noise(t + 1f / SoundClip.Rate)) * Attack(t, 0.01f) * MathF.Exp(-t * 45) * 0.35f;
    public static float Snap(float f, float t, float length) => (Noise(t) * 0.5f + 0.5f * Sin(1900 * t)) * MathF.Exp(-t * 60) * 0.6f;

    /// <summary>Air around a pitch: it swells to the middle of the note and dies down again.</summary>
    public static float Wind(float f, float t, float length)
    {
        var swell = MathF.Max(MathF.Sin(MathF.PI * MathF.Min(t / length, 1)), 0);
        return swell * swell * (Sin(f * t) * Drift(t * f * 0.35f) + Sin(f * 1.31f * t) * Drift(t * f * 0.35f + 500) * 0.6f);
    }

    /// <summary>A knock on a box.</summary>
    public static float Wood(float f, float t, float length) =>
        Attack(t, 0.001f) * (Partial(f * t, 1, t, 28) + Partial(f * 2.57f * t, 0.5f, t, 50) + 0.4f * Noise(t) * MathF.Exp(-t * 120));

    /// <summary>Links that hit each other: partials that fit no scale.</summary>
    public static float Chain(float f, float t, float length) =>
        Attack(t, 0.001f) * (Sin(f * t) + 0.8f * Sin(f * 1.47f * t) + 0.6f * Sin(f * 2.09f * t) + 0.5f * Sin(f * 2.83f * t)) * 0.4f * MathF.Exp(
            -t * 22);

    /// <summary>Something thin that breaks: a crackle over a high ring.</summary>
    public static float Ice(float f, float t, float length)
    {
        var crackle = Drift(t * 2600) > 0.45f ? Drift(t * 9000) : 0;
        var ring = 0.35f * Sin(f * t) * Sin(f * 1.52f * t);
        return 0.8f * crackle * MathF.Exp(-t * 12) + ring * MathF.Exp(-t * 14);
    }

    /// <summary>A soft burst, more felt than heard.</summary>
    public static float Boom(float f, float t, float length) =>
        Attack(t, 0.003f) * (Sin(f * t + 2 * (1 - MathF.Exp(-t * 18))) * MathF.Exp(-t * 6) + 0.5f * Drift(t * 1400) * MathF.Exp(-t * 9));

    /// <summary>Slow noise: one random value for each unit of time, and smooth steps between them.</summary>
    private static float Drift(float t)
    {
        var whole = MathF.Floor(t);
        var (before, after, share) = (Noise(whole / SoundClip.Rate), Noise((whole + 1) / SoundClip.Rate), t - whole);
        return before + (after - before) * share * share * (3 - 2 * share);
    }

    /// <summary>Noise that is the same in each rendering.</summary>
    public static float Noise(float t)
    {
        var n = (uint)(t * SoundClip.Rate) * 747796405u + 2891336453u;
        n = ((n >> (int)((n >> 28) + 4)) ^ n) * 277803737u;
        return ((n >> 22) ^ n) / (float)uint.MaxValue * 2 - 1;
    }

    /// <summary>How much of a partial is kept. Very high ones would only hurt the ear.</summary>
    private static float Mild(float frequency) => MathF.Max(1 - frequency / 9000, 0);
    private static float Attack(float t, float seconds) => MathF.Min(t / seconds, 1);
    private static float Release(float t, float length, float seconds) => t < length ? 1 : MathF.Max(1 - (t - length) / seconds, 0);
}
