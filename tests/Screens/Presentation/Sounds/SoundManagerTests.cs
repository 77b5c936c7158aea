/*
 * Checks how effects share their players, when they are dropped or made quieter, and how the sound
 * setting counts. The constructor hands over the settings and the clips before Initialize, after
 * which each effect's unit can be found by its name. The clips last 20 s, so a sound that has
 * started is still playing whenever a test looks. The last test builds a DynamicSoundFxUnit of its
 * own with two players.
 */
using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Tests.Presentation.Sounds;

public sealed class SoundManagerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly FakeSoundChoice _choice = new();
    private readonly SoundManager _sounds;
    private readonly SoundFxUnit _coins;

    public SoundManagerTests()
    {
        _sounds = _host.World.Add(new SoundManager());
        _sounds.Construct(_choice);
        _sounds.gameSoundsContainer = new GameSoundsContainer(Long);
        _sounds.Initialize();
        _coins = _sounds.SceneObject.Find("CoinArrived")!.Get<SoundFxUnit>()!;
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void AnEffectUsesItsPlayersInTurnAndDropsWhatComesTooSoon()
    {
        _coins.MinInterval = 1;
        // Lets more than the interval pass first, so that the first call isn't itself too soon.
        _host.Run(1.1f);
        _sounds.PlaySoundFx(SoundFxType.CoinArrived, 0, isLooping: false);
        _sounds.PlaySoundFx(SoundFxType.CoinArrived, 0, isLooping: false);
        // The second call falls within the interval and is dropped. The turn begins with the
        // second player, and the next accepted sound takes the third while the second plays on.
        Assert.Equal([false, true, false], Playing());
        _host.Run(1.1f);
        _sounds.PlaySoundFxWithPitch(SoundFxType.CoinArrived, 1.5f);
        Assert.Equal([false, true, true], Playing());
        Assert.Equal(1.5f, _coins.soundPlayers[2].Pitch);
    }

    /// <summary>
    /// With fewer than three clips, players taking turns would repeat one within three swallows.
    /// </summary>
    [Fact]
    public void NoSwallowSoundsLikeTheTwoBeforeIt()
    {
        var swallows = _sounds.SceneObject.Find("TileClick")!.Get<SoundFxUnit>()!.soundPlayers;
        Assert.Equal(3, swallows.Select(static player => player.Clip!.Name).Distinct().Count());
    }

    [Fact]
    public void SwallowingStepsBackWhileAGoalIsHeard()
    {
        var swallows = _sounds.SceneObject.Find("TileClick")!.Get<SoundFxUnit>()!.soundPlayers;
        _sounds.PlaySoundFxWithPitch(SoundFxType.TileClick, 1);
        _sounds.PlaySoundFx(SoundFxType.TimeBaseBonusMilestoneReached, 0, isLooping: false);
        _sounds.PlaySoundFxWithPitch(SoundFxType.TileClick, 1);
        // The swallow that was already playing and the one begun after the goal are both turned
        // down.
        Assert.All(swallows.Where(static player => player.IsPlaying), static player => Assert.InRange(player.Volume, 0.6f, 0.65f));
        _host.Run(0.5f);
        _sounds.PlaySoundFxWithPitch(SoundFxType.TileClick, 1, 1.1f);
        // Half a second later a swallow has the full volume that it was asked for.
        Assert.Equal(1.1f, swallows.Max(static player => player.Volume));
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void TheSettingCountsWhenASoundIsAskedForNotWhenItBegins(bool isOnAtFirst, bool sounds)
    {
        _choice.IsSoundOn = isOnAtFirst;
        _sounds.PlaySoundFx(SoundFxType.CoinArrived, 0.5f, isLooping: false);
        _choice.IsSoundOn = !isOnAtFirst;
        // With game time standing still, the sound still begins after half a second, so its delay
        // doesn't follow the clock's scale.
        _host.Clock.Scale = 0;
        _host.Run(0.4f);
        Assert.DoesNotContain(true, Playing());
        _host.Run(0.2f);
        Assert.Equal(sounds, Playing().Contains(true));
        // Sounds are off now, so the sound can't be stopped by its name, either.
        _sounds.StopSoundFx(SoundFxType.CoinArrived);
        Assert.Equal(sounds, Playing().Contains(true));
    }

    [Theory]
    [InlineData("c", "c b")]        // a, heard most, makes room
    [InlineData("b", "a b")]        // one of the busy players has it already
    public void WhenAllSharedPlayersAreBusy(string asked, string expected)
    {
        List<AudioSource?> sources = [new(), new()];
        var unit = new DynamicSoundFxUnit(sources);
        var place = _host.World.Add(new SceneObject("shared"));
        sources.ForEach(source => place.Add(source!));
        place.Add(unit);
        unit.Initialize();
        // Stopping before each "a" keeps it to one player although it is played three times, so
        // "b" gets the other. The sounds loop, which leaves both players busy when the last name
        // is asked for.
        foreach (var name in (string[])["a", "a", "a", "b", asked])
        {
            if (name == "a")
                unit.Stop();
            unit.Play(Long(name), 1, isLooping: true);
        }
        Assert.Equal(expected, string.Join(' ', sources.Select(source => source!.Clip!.Name)));
    }

    /// <summary>
    /// One entry for each of the coin effect's players, in their order, so that a test can tell
    /// which one was used.
    /// </summary>
    private bool[] Playing() => [.. _coins.soundPlayers.Select(player => player.IsPlaying)];

    private static SoundClip Long(string name) => new(name, new float[SoundClip.Rate * 20]);
}
