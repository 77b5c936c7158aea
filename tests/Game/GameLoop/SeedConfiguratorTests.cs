/*
 * Checks how a level's random seed is drawn when the toggle limits the seeds. The drawn number is
 * fixed by the nested Numbers, which also remembers the seed it is given.
 */
using Nelvora.Core;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Randomness;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.GameLoop;

public sealed class SeedConfiguratorTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly FakeToggles _toggles = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Seeds go in steps of 5, and an edge belongs to the part below: 0.25 * 20 is exactly 5, which
    /// gives the fifth seed, 20, not 25.
    /// </summary>
    [Theory]
    [InlineData(0.0499f, 0)]
    [InlineData(0.9999f, 95)]
    [InlineData(0.25f, 20)]
    public void ALevelGetsOneOfTwentySeeds(float drawn, int seed)
    {
        _toggles.Defaults["limited_seed_enable"] = true;
        var (numbers, manager) = (new Numbers(drawn), IdleService.Serve(new GameStateManager()));
        _host.World.Add(new SceneObject().With(manager));
        var service = new SeedConfiguratorService(_toggles, numbers, new GameStateManagerWrapper());
        service.InitializeSeed();
        // Before the level is in its normal sequence the call sets nothing, so it has to be
        // repeated afterwards.
        Assert.False(service.TryGetGeneratedSeed(out _));
        Assert.Null(numbers.Seed);

        manager.SetGameState(GameState.NORMALSEQUENCE);
        service.InitializeSeed();
        Assert.Equal(seed, numbers.Seed);
        Assert.True(service.TryGetGeneratedSeed(out _));
    }

    private sealed class Numbers(float drawn) : IRandomNumberHandler
    {
        public int? Seed { get; private set; }
        public float GetRandomFloatBetween0And1() => drawn;
        public void SetSeed(int seed) => Seed = seed;
    }
}
