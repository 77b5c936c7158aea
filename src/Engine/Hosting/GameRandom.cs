namespace Nelvora.Engine.Hosting;

/// <summary>
/// The random numbers for the game's rules. Effects use <see cref="Random.Shared"/> instead, so that they don't change the rules' numbers.
/// </summary>
public sealed class GameRandom
{
    private static readonly PerRun<GameRandom> Current = new(() => new GameRandom());

    private Random _random = new();

    public static GameRandom Shared => Current.Value;

    /// <summary>The same seed gives the same numbers, so that a level can be repeated.</summary>
    public void Seed(int seed) => _random = new Random(seed);

    /// <summary>A random number from 0 up to, but not including, 1.</summary>
    public float Value => _random.NextSingle();
    public float Range(float min, float max) => min + (max - min) * _random.NextSingle();

    /// <summary>A random number from the first up to, but not including, the second.</summary>
    public int Range(int min, int max) => max <= min ? min : _random.Next(min, max);
}
