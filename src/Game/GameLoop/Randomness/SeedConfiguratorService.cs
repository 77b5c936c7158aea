/*
 * Draws a coarse seed for the shared random numbers of a normal level and keeps it for those who
 * ask. InitializeSeed runs on InitializeSeedSignal or by a direct call; TryGetGeneratedSeed only
 * reads what the last run left.
 */
using FeatureToggles.Runtime;
using Nelvora.Core;

namespace Nelvora.Game.GameLoop.Randomness;

/// <summary>Can limit a level's random numbers to twenty possible seeds, chosen again before each attempt.</summary>
public interface ISeedConfiguratorService : IService
{
    void InitializeSeed();
    bool TryGetGeneratedSeed(out float seed);
}

public interface IRandomNumberHandler
{
    float GetRandomFloatBetween0And1();
    void SetSeed(int seed);
}

public sealed class RandomNumberHandler : IRandomNumberHandler
{
    private const int Steps = 10000;

    /// <summary>A generator of its own: the shared one may still run on the last seed.</summary>
    public float GetRandomFloatBetween0And1() => (float)(new Random().Next(Steps) / (double)Steps);

    public void SetSeed(int seed) => GameRandom.Shared.Seed(seed);
}

public sealed class SeedConfiguratorService(
    IConfigDefaultsService configDefaults, IRandomNumberHandler randomNumbers, IGameStateManager game) : GameService, ISeedConfiguratorService
{
    /// <summary>
    /// Lies below every drawn seed, since 0 is a real one.
    /// </summary>
    private const float seedNotInitialized = -1;
    private const double Grid = 0.05;

    private float seed = seedNotInitialized;

    private bool IsInNormalLevel => game.GameState == GameState.NORMALSEQUENCE;

    public override Task InitializeAsync()
    {
        Listen<InitializeSeedSignal>(InitializeSeed);
        return Task.CompletedTask;
    }

    public void InitializeSeed()
    {
        // Without the toggle, or outside a normal level, the shared generator is not seeded here,
        // and an earlier seed is forgotten.
        if (!configDefaults.GetClientDefault("limited_seed_enable", false) || !IsInNormalLevel)
        {
            seed = seedNotInitialized;
            return;
        }
        seed = RoundToNearestDivisibleBy0_05(randomNumbers.GetRandomFloatBetween0And1());
        // A drawn 0.37 becomes 0.35 and so the seed 35.
        randomNumbers.SetSeed((int)(seed * 100));
    }

    public bool TryGetGeneratedSeed(out float seed)
    {
        // The out value is set even when the answer is false, so it may be -1 or the seed of an
        // earlier level.
        seed = this.seed;
        return IsInNormalLevel && seed > seedNotInitialized;
    }

    /// <summary>
    /// Goes down to a step of 0.05, so 0.39 gives 0.35, and a number below 1 gives at most 0.95.
    /// </summary>
    public static float RoundToNearestDivisibleBy0_05(float randomNumber) => (float)(randomNumber - randomNumber % Grid);
}
