using System.Buffers;

namespace Nelvora.Engine.Audio;

/// <summary>Renders notes into a clip. It takes a while: for the pool, and once.</summary>
public sealed class Synth(float seconds)
{
    private const float HighestPeak = 0.8f;

    /// <summary>How loud an echo is on the far side, as a share of its loudness on the near side.</summary>
    private const float FarSide = 0.25f;
    private const int BeginFrames = SoundClip.Rate / 500;

    private readonly float[] _samples = new float[SoundClip.FramesIn(seconds) * 2];

    /// <summary>The notes that were already computed, since music repeats them often.</summary>
    private readonly Dictionary<(Instrument, float Frequency, float Length), float[]> _waves = [];

    /// <summary>Sounds that still ring at the end are added to the beginning, so that a loop has no audible seam.</summary>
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

    public Synth Tone(
        Instrument instrument, float frequency, float start, float length,
        float volume = 0.5f, float pan = 0, Func<float, float>? bend = null)
    {
        var first = (int)(start * SoundClip.Rate);
        var wave = bend == null ? Straight(instrument, frequency, length) : Wave(instrument, frequency, length, bend);
        var (left, right) = (volume * MathF.Min(1 - pan, 1), volume * MathF.Min(1 + pan, 1));
        for (var i = 0; i < wave.Length; i++)
            Add(first + i, wave[i] * left, wave[i] * right);
        return this;
    }

    /// <summary>Adds echoes of everything played so far, each one softer, from the right and the left in turn.</summary>
    public Synth Echo(float delay, float share)
    {
        var (once, shift, volume) = ((float[])_samples.Clone(), (int)(delay * SoundClip.Rate), share);
        for (var time = 1; volume > 0.01f; time++, volume *= share)
        {
            var (left, right) = time % 2 == 1 ? (volume * FarSide, volume) : (volume, volume * FarSide);
            for (var i = 0; i < once.Length; i += 2)
                Add(i / 2 + time * shift, once[i] * left, once[i + 1] * right);
        }
        return this;
    }

    /// <summary>Puts everything played so far into a room. The share says how much of the room is heard.</summary>
    public Synth InRoom(float share)
    {
        var dry = (float[])_samples.Clone();
        for (var side = 0; side < 2; side++)
        {
            var room = new Room(isRightEar: side == 1);
            // A loop begins with the echoes of its own end, so the end goes through the room first.
            for (var i = WrapsAround ? Math.Max(dry.Length - SoundClip.Rate * Room.Seconds * 2, 0) : dry.Length; i < dry.Length; i += 2)
                room.Next(Near(i));
            for (var i = 0; i < dry.Length; i += 2)
                _samples[i + side] += room.Next(Near(i)) * share;

            float Near(int frame) => dry[frame + side] * 0.7f + dry[frame + 1 - side] * 0.3f;
        }
        return this;
    }

    /// <summary>Everything played so far, as loud as asked in <see cref="Loudness"/>, or less where the peaks wouldn't allow that.</summary>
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
            _waves[(instrument, frequency, length)] = wave = Wave(instrument, frequency, length, bend: null);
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
            // Instruments only know steady pitches. So a bent tone passes the one that would have reached the same phase by now.
            var value = wave[i] = instrument(bend == null || i == 0 ? frequency : frequency * (float)(turned / time), time, length);
            turned += (bend?.Invoke(time) ?? 1) / SoundClip.Rate;
            // The rest of a note that has died away needn't be computed.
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
