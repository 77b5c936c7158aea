namespace Nelvora.Game.HoleGame.Hole;

/// <summary>What falls in without a pause climbs up a scale, and plays about its top until the pause comes.</summary>
public sealed class SwallowMelody
{
    private const float Pause = 0.4f, Shortest = 0.06f;
    private const int FirstAtTheTop = 7;

    /// <summary>Half tones. These five notes of an octave fit every chord of the levels' music.</summary>
    private static readonly int[] _steps = [0, 2, 4, 7, 9, 12, 14, 16, 14, 12, 14, 16, 12, 9, 12, 14];

    private int _count;
    private float _last = float.MinValue;

    /// <summary>The pitch of the next note; nothing for what falls in together with the one before.</summary>
    public float? Next(float now)
    {
        var since = now - _last;
        if (since < Shortest)
            return null;
        _count = since > Pause ? 0 : _count + 1;
        _last = now;
        var step = _count < _steps.Length ? _count : FirstAtTheTop + (_count - FirstAtTheTop) % (_steps.Length - FirstAtTheTop);
        return MathF.Pow(2, _steps[step] / 12f);
    }
}
