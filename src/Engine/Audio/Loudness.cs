namespace Nelvora.Engine.Audio;

/// <summary>How loud something is to people, in decibels below the loudest possible: deep tones count less, high ones more.</summary>
public static class Loudness
{
    private const int Block = SoundClip.Rate / 10, BlocksHeardAsOne = 4;

    /// <summary>The loudness of the loudest 0.4 seconds.</summary>
    public static float Of(ReadOnlySpan<float> samples)
    {
        var blocks = new double[samples.Length / 2 / Block + BlocksHeardAsOne];
        for (var side = 0; side < 2; side++)
        {
            // The weighting that broadcasters use (ITU-R BS.1770).
            var head = new Filter(1.53084123, -2.65098000, 1.16907908, -1.66365511, 0.71259543);
            var deep = new Filter(1, -2, 1, -1.98916967, 0.98919904);
            for (var i = side; i < samples.Length; i += 2)
            {
                var weighed = deep.Next(head.Next(samples[i]));
                blocks[i / 2 / Block] += weighed * weighed;
            }
        }
        var loudest = 0.0;
        for (var i = BlocksHeardAsOne; i <= blocks.Length; i++)
            loudest = Math.Max(loudest, blocks[(i - BlocksHeardAsOne)..i].Sum());
        return (float)(-0.691 + 10 * Math.Log10(loudest / (Block * BlocksHeardAsOne)));
    }

    private struct Filter(double b0, double b1, double b2, double a1, double a2)
    {
        private double _first, _second;

        public double Next(double value)
        {
            var result = b0 * value + _first;
            _first = b1 * value - a1 * result + _second;
            _second = b2 * value - a2 * result;
            return result;
        }
    }
}
