namespace Nelvora.Engine.Audio;

/// <summary>Renders notes into a clip. It takes a while: for the pool, and once.</summary>
public sealed class Synth(float seconds)
{
    private readonly float[] _samples = new float[(int)(seconds * SoundClip.Rate) * 2];

    /// <summary>Music says the same notes again and again.</summary>
    private readonly Dictionary<(Instrument, float Frequency, float Length), float[]> _waves = [];

    /// <summary>What is still ringing at the end begins the loop, so that nobody hears the seam.</summary>
    public bool WrapsAround { get; init; }

    /// <summary>A note by its number on the keyboard: 69 is the A of 440 Hz. Pan from -1, left, to 1.</summary>
    public Synth Note(Instrument instrument, float key, float start, float length, float volume = 0.5f, float pan = 0) =>
        Tone(instrument, 440 * MathF.Pow(2, (key - 69) / 12), start, length, volume, pan);

    /// <summary>A note that slides to another one while it is held.</summary>
    public Synth Glide(Instrument instrument, float key, float lastKey, float start, float length, float volume = 0.5f, float pan = 0)
    {
        var (from, halves) = (440 * MathF.Pow(2, (key - 69) / 12), lastKey - key);
        return Tone(instrument, from, start, length, volume, pan, time => MathF.Pow(2, halves / 12 * MathF.Min(time / length, 1)));
    }

    public Synth Tone(Instrument instrument, float frequency, float start, float length, float volume = 0.5f, float pan = 0, Func<float, float>? bend = null)
    {
        var first = (int)(start * SoundClip.Rate);
        var wave = bend == null ? Straight(instrument, frequency, length) : Wave(instrument, frequency, length, bend);
        var (left, right) = (volume * MathF.Min(1 - pan, 1), volume * MathF.Min(1 + pan, 1));
        for (var i = 0; i < wave.Length; i++)
            Add(first + i, wave[i] * left, wave[i] * right);
        return this;
    }

    /// <summary>Repeats of everything so far, each softer and on the other side.</summary>
    public Synth Echo(float delay, float share)
    {
        var shift = (int)(delay * SoundClip.Rate) * 2;
        for (var i = shift; i < _samples.Length; i += 2)
        {
            _samples[i] += _samples[i - shift + 1] * share;
            _samples[i + 1] += _samples[i - shift] * share;
        }
        return this;
    }

    public SoundClip ToClip(string name, float loudest = 0.8f) => new(name, Render(loudest));

    /// <summary>What has been played so far, brought to one loudness.</summary>
    public float[] Render(float loudest = 0.8f)
    {
        var peak = 0.001f;
        foreach (var sample in _samples)
            peak = MathF.Max(peak, MathF.Abs(sample));
        for (var i = 0; i < _samples.Length; i++)
            _samples[i] *= loudest / peak;
        if (!WrapsAround)
            FadeEnd();
        return _samples;
    }

    private float[] Straight(Instrument instrument, float frequency, float length)
    {
        if (!_waves.TryGetValue((instrument, frequency, length), out var wave))
            _waves[(instrument, frequency, length)] = wave = Wave(instrument, frequency, length, null);
        return wave;
    }

    private static float[] Wave(Instrument instrument, float frequency, float length, Func<float, float>? bend)
    {
        var wave = new float[(int)((length + (bend == null ? 1.6f : 0.1f)) * SoundClip.Rate)];
        var quiet = 0;
        var phase = 0.0;
        for (var i = 0; i < wave.Length; i++)
        {
            var time = i / (float)SoundClip.Rate;
            // A bent tone keeps its phase: the instrument is asked at the time that gives the same turn.
            phase += bend == null ? 0 : bend(time) / SoundClip.Rate;
            var value = wave[i] = bend == null ? instrument(frequency, time, length) : instrument(frequency, (float)phase, length) * Bounded(time, length);
            // What has died away needn't be computed to its end.
            quiet = MathF.Abs(value) < 0.0005f ? quiet + 1 : 0;
            if (quiet > SoundClip.Rate / 20 && time > length / 2)
                return wave[..(i + 1)];
        }
        return wave;
    }

    private static float Bounded(float time, float length) => time < length ? 1 : MathF.Max(1 - (time - length) * 12, 0);

    private void Add(int frame, float left, float right)
    {
        var index = frame * 2;
        if (index >= _samples.Length)
        {
            if (!WrapsAround)
                return;
            index %= _samples.Length;
        }
        _samples[index] += left;
        _samples[index + 1] += right;
    }

    private void FadeEnd()
    {
        var length = Math.Min(SoundClip.Rate / 50 * 2, _samples.Length);
        for (var i = 0; i < length; i++)
            _samples[_samples.Length - 1 - i] *= i / (float)length;
    }
}
