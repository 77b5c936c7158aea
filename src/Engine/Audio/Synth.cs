using System.Buffers;

namespace Nelvora.Engine.Audio;

/// <summary>Renders notes into a clip. It takes a while: for the pool, and once.</summary>
public sealed class Synth(float seconds)
{
    private const float HighestPeak = 0.8f;
    private const int BeginFrames = SoundClip.Rate / 500;

    private static readonly int[] _combs = [1116, 1188, 1277, 1356, 1422, 1491], _passes = [556, 341];

    private readonly float[] _samples = new float[SoundClip.FramesIn(seconds) * 2];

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
        var (once, shift, volume) = ((float[])_samples.Clone(), (int)(delay * SoundClip.Rate), share);
        for (var time = 1; volume > 0.01f; time++, volume *= share)
        {
            var other = time % 2;
            for (var i = 0; i < once.Length; i += 2)
                Add(i / 2 + time * shift, once[i + other] * volume * (other == 1 ? 0.25f : 1), once[i + 1 - other] * volume * (other == 1 ? 1 : 0.25f));
        }
        return this;
    }

    /// <summary>Walls around it: what is heard a little later, from everywhere, and softer above.</summary>
    public Synth Room(float share)
    {
        var dry = (float[])_samples.Clone();
        for (var side = 0; side < 2; side++)
        {
            var (combs, dulls, places) = (Array.ConvertAll(_combs, length => new float[length + side * 23]), new float[_combs.Length], new int[_combs.Length]);
            var (passes, at) = (Array.ConvertAll(_passes, length => new float[length + side * 23]), new int[_passes.Length]);
            // A loop's beginning already stands in the room that its end has left.
            for (var i = WrapsAround ? -dry.Length / 2 + Math.Max(dry.Length / 2 - SoundClip.Rate * 3, 0) : 0; i < dry.Length / 2; i++)
            {
                var frame = i < 0 ? i + dry.Length / 2 : i;
                var (source, sum) = (dry[frame * 2 + side] * 0.7f + dry[frame * 2 + 1 - side] * 0.3f, 0f);
                for (var c = 0; c < combs.Length; c++)
                {
                    var echo = combs[c][places[c]];
                    dulls[c] = echo * 0.6f + dulls[c] * 0.4f;
                    combs[c][places[c]] = source + dulls[c] * 0.8f;
                    places[c] = (places[c] + 1) % combs[c].Length;
                    sum += c % 2 == 0 ? echo : -echo;
                }
                for (var p = 0; p < passes.Length; p++)
                {
                    var late = passes[p][at[p]];
                    passes[p][at[p]] = sum + late * 0.5f;
                    sum = late - sum * 0.5f;
                    at[p] = (at[p] + 1) % passes[p].Length;
                }
                if (i >= 0)
                    _samples[i * 2 + side] += sum * share;
            }
        }
        return this;
    }

    /// <summary>What has been played so far, as loud as asked in <see cref="Loudness"/>, or as loud as its peaks allow.</summary>
    public float[] Render(float loudness)
    {
        if (!WrapsAround)
            FadeEnds();
        var peak = MathF.Max(_samples.Max(MathF.Abs), 0.0001f);
        var gain = MathF.Min(MathF.Pow(10, (loudness - Loudness.Of(_samples)) / 20), HighestPeak / peak);
        for (var i = 0; i < _samples.Length; i++)
            _samples[i] *= gain;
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
        var longest = (int)((length + 1.6f) * SoundClip.Rate);
        var wave = ArrayPool<float>.Shared.Rent(longest);
        var frames = Fill(wave.AsSpan(0, longest), instrument, frequency, length, bend);
        var kept = wave[..frames];
        ArrayPool<float>.Shared.Return(wave);
        return kept;
    }

    /// <summary>How long it is to be heard, in frames.</summary>
    private static int Fill(Span<float> wave, Instrument instrument, float frequency, float length, Func<float, float>? bend)
    {
        var quiet = 0;
        var turned = 0.0;
        for (var i = 0; i < wave.Length; i++)
        {
            var time = i / (float)SoundClip.Rate;
            // A bent tone keeps its phase: the instrument is given the even pitch that would have come as far by now.
            var value = wave[i] = instrument(bend == null || i == 0 ? frequency : frequency * (float)(turned / time), time, length);
            turned += (bend?.Invoke(time) ?? 1) / SoundClip.Rate;
            // What has died away needn't be computed to its end.
            quiet = MathF.Abs(value) < 0.0005f ? quiet + 1 : 0;
            if (quiet > SoundClip.Rate / 20 && time > length / 2)
                return i + 1;
        }
        return wave.Length;
    }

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

    /// <summary>A sound that begins or ends in the middle of a swing clicks.</summary>
    private void FadeEnds()
    {
        for (var i = 0; i < Math.Min(BeginFrames * 2, _samples.Length); i++)
            _samples[i] *= i / 2 / (float)BeginFrames;
        var length = Math.Min(SoundClip.Rate / 20 * 2, _samples.Length);
        for (var i = 0; i < length; i++)
            _samples[_samples.Length - 1 - i] *= i / (float)length;
    }
}
