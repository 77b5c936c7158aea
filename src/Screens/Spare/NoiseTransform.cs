/*
 * Moves an object around its starting place along a ready-made loop of noise. OnStart remembers
 * the place and fills a table of offsets by walking once around a circle in the noise plane, and
 * EachFrame steps through that table. Seed and resolution are read in OnStart alone, while
 * frequency and amplitude act at once. PerlinNoise supplies the smooth values from a fixed
 * shuffled table.
 */
namespace Nelvora.Game.Screens.Moving;

/// <summary>Wobbles about its place, along a path that closes on itself. Only the gallery shows it.</summary>
public sealed class NoiseTransform : Component, IEachFrame
{
    private const float TAU = 6.2831855f;

    public float _frequency = 1, _amplitude = 10;
    public int _seed, _noiseResolution = 1024;
    public bool _autoRandomSeed;

    private Vector3 _startPosition;
    private Vector2[] _randomPositions = [];
    private float _timer;

    public void EachFrame()
    {
        // The table is empty until OnStart has run, and the remainder below would then divide by
        // zero.
        if (_randomPositions.Length == 0)
            return;
        // The timer counts table entries, so 1024 entries at a frequency of 20 take 51.2 units of
        // clock time for one lap.
        _timer += GameHost.Current.Clock.Delta * _frequency;
        // Adds to the remembered place and not to the current one, so offsets don't pile up.
        Transform.LocalPosition = _startPosition + new Vector3(_randomPositions[(int)_timer % _randomPositions.Length] * _amplitude, 0);
    }

    protected override void OnStart()
    {
        _startPosition = Transform.LocalPosition;
        if (_autoRandomSeed)
            _seed = Random.Shared.Next(10000);
        _randomPositions = new Vector2[_noiseResolution];
        for (var i = 0; i < _noiseResolution; i++)
        {
            // The last sample lies next to the first on the circle, which is why the loop closes
            // without a jump.
            var (sin, cos) = MathF.SinCos(i / (float)_noiseResolution * TAU);
            // The seed shifts a different axis for each coordinate, and the last step stretches 0
            // to 1 into -1 to 1.
            _randomPositions[i] = new Vector2(
                PerlinNoise.At(cos + 0.25f + _seed, sin + 0.5f), PerlinNoise.At(cos + 0.75f, sin + 1 + _seed)) * 2 - Vector2.One;
        }
    }
}

/// <summary>Smooth noise in the plane, from 0 to 1.</summary>
internal static class PerlinNoise
{
    private static readonly byte[] Order = Shuffle();

    /// <summary>
    /// Blends the slopes of the four surrounding grid corners. On a grid point itself both
    /// distances are 0, so the result is 0.5.
    /// </summary>
    public static float At(float x, float y)
    {
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (dx, dy) = (x - column, y - row);
        var (across, up) = (Fade(dx), Fade(dy));
        var lower = float.Lerp(Slope(column, row, dx, dy), Slope(column + 1, row, dx - 1, dy), across);
        var upper = float.Lerp(Slope(column, row + 1, dx, dy - 1), Slope(column + 1, row + 1, dx - 1, dy - 1), across);
        return Math.Clamp(float.Lerp(lower, upper, up) / 2 + 0.5f, 0, 1);
    }

    /// <summary>
    /// Runs from 0 to 1 and is flat at both ends, so neighbouring cells join without a kink.
    /// Fade(0.5) is 0.5.
    /// </summary>
    private static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    /// <summary>
    /// Masking with 255 wraps the grid and also makes negative cells valid: -1 becomes 255. The
    /// factor 1.414, about the root of 2, makes the straight directions as long as the diagonal
    /// ones.
    /// </summary>
    private static float Slope(int column, int row, float dx, float dy) => (Order[(Order[column & 255] + row) & 255] & 7) switch
    {
        0 => dx + dy,
        1 => dx - dy,
        2 => -dx + dy,
        3 => -dx - dy,
        4 => dx * 1.414f,
        5 => -dx * 1.414f,
        6 => dy * 1.414f,
        _ => -dy * 1.414f,
    };

    private static byte[] Shuffle()
    {
        var order = new byte[256];
        for (var i = 0; i < 256; i++)
            order[i] = (byte)i;
        // The fixed seed gives the same order in each run, so an equal _seed repeats its path.
        new Random(7).Shuffle(order);
        return order;
    }
}
