namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Gives the same numbers for the same seed on every device, forever. Floors and levels depend on that.</summary>
public sealed class SubtractiveRandom
{
    private const int Largest = int.MaxValue, Start = 161803398;

    private readonly int[] _state = new int[56];
    private int _next, _other = 21;

    public SubtractiveRandom(int seed)
    {
        var last = Start - (seed == int.MinValue ? Largest : Math.Abs(seed));
        _state[55] = last;
        var step = 1;
        for (var i = 1; i < 55; i++)
        {
            var place = 21 * i % 55;
            _state[place] = step;
            step = Wrap(last - step);
            last = _state[place];
        }
        for (var pass = 0; pass < 4; pass++)
        {
            for (var i = 1; i < 56; i++)
                _state[i] = Wrap(unchecked(_state[i] - _state[1 + (i + 30) % 55]));
        }
    }

    /// <summary>Returns a number from 0 to just below the largest whole number.</summary>
    public int Next()
    {
        _next = _next == 55 ? 1 : _next + 1;
        _other = _other == 55 ? 1 : _other + 1;
        var result = _state[_next] - _state[_other];
        if (result == Largest)
            result--;
        return _state[_next] = Wrap(result);
    }

    /// <summary>Returns a number from 0 up to but not including the end.</summary>
    public int Next(int end) => (int)(NextDouble() * end);

    /// <summary>Returns a number from 0 up to but not including 1.</summary>
    public double NextDouble() => Next() * (1.0 / Largest);

    /// <summary>Sorts the items by one random number each; items with equal numbers keep their order.</summary>
    public List<T> Shuffle<T>(IEnumerable<T> items) =>
        [.. items.Select(item => (Key: Next(), item)).OrderBy(entry => entry.Key).Select(entry => entry.item)];

    private static int Wrap(int value) => value < 0 ? value + Largest : value;
}
