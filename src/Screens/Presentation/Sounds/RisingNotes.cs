namespace Nelvora.Game.Presentation.Sounds;

/// <summary>Raises the pitch of a repeated sound step by step along a scale. At the top, it varies until there is a pause.</summary>
/// <param name="pause">After this many seconds of silence, it starts from the bottom again.</param>
/// <param name="shortest">Sounds that follow within this many seconds count as one.</param>
/// <param name="steps">Semitones above the original sound.</param>
public class RisingNotes(float pause, float shortest, params int[] steps)
{
    /// <summary>Factors that make a note louder or quieter by one and a half decibels.</summary>
    private const float Strong = 1.19f, Weak = 0.84f;

    private readonly int _highest = steps.Max();
    private int _count, _run = -1;
    private double _last = double.MinValue;

    /// <summary>The step with which each new run begins, in turn.</summary>
    protected int[] Beginnings { get; init; } = [0];
    public int FirstAtTheTop { get; init; } = steps.Length - 1;

    /// <summary>How loud the last note is: a run's first and its highest ones stand out, and every other one steps back.</summary>
    public float Volume { get; private set; } = 1;

    /// <summary>The pitch of the next note; nothing for what comes together with the one before.</summary>
    public float? Next(double now)
    {
        var since = now - _last;
        if (since >= 0 && since < shortest)
            return null;
        // Another game's clock begins at nought again.
        var isFirst = since > pause || since < 0;
        _count = isFirst ? Beginnings[++_run % Beginnings.Length] : _count + 1;
        _last = now;
        var step = _count < steps.Length ? _count : FirstAtTheTop + (_count - FirstAtTheTop) % (steps.Length - FirstAtTheTop);
        Volume = isFirst || steps[step] == _highest ? Strong : _count % 2 == 0 ? 1 : Weak;
        return MathF.Pow(2, steps[step] / 12f);
    }
}
