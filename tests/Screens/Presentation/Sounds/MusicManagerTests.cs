/*
 * Checks which music is heard as lobby, levels, hurry and fanfares take turns. The constructor
 * gives the manager a choice that tests can switch and silent clips that carry the name they were
 * asked for, then signals that the profile has been fetched. Tests call the manager, let the clock
 * run past the fades and compare the names of the playing channels from Heard, or look at a
 * player's position and volume.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Tests.Presentation.Sounds;

public sealed class MusicManagerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly FakeSoundChoice _choice = new();
    private readonly MusicManager _music;

    public MusicManagerTests()
    {
        _music = _host.World.Add(new MusicManager());
        // The samples stay zero and last 20 s, so that no clip ends by itself within a test.
        _music.Construct(_choice, new GameMusicService(new GameMusicProvider(static name => new SoundClip(name, new float[SoundClip.Rate * 20]))));
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void TheLobbysMusicGivesWayToTheLevelsAndGoesOnWhereItWas()
    {
        _music.PlayLobbyMusic();
        _host.Run(3);
        _music.PauseLobbyMusic();
        _music.StartGameMusic(7, isDaily: false);
        Assert.Equal("inLevelMusic2024", _music.gameMusicPlayerUnit.musicPlayer.Clip!.Name);
        _host.Run(3);
        var lobby = _music.lobbyMusicPlayer.musicPlayer;
        Assert.Equal((false, 0.7f), (lobby.IsPlaying, _music.gameMusicPlayerUnit.musicPlayer.Volume));
        _music.PlayLobbyMusic();
        _host.Run(0.5f);
        // The song played for 3 s, went on for about one more while it faded out, and has now had
        // another half second, so about 4.5. Starting over would give 0.5.
        Assert.InRange(lobby.Position, 4, 5);
    }

    [Fact]
    public void StoppedWhileItStillFadesInTheLevelsMusicFallsFromFullVolume()
    {
        _music.StartGameMusic(1, isDaily: true);
        _music.StopGameMusic();
        var level = _music.gameMusicPlayerUnit.musicPlayer;
        // Stopping jumps to the full volume and fades from there, although the fade-in has hardly
        // begun.
        Assert.Equal(0.7f, level.Volume);
        _host.Run(1.1f);
        // The level's music is stopped and not paused: its position is back at 0, unlike the
        // lobby's.
        Assert.Equal((false, 0), (level.IsPlaying, level.Position));
    }

    [Fact]
    public void TheSwitchInALevelLeavesTheLobbysMusicSilent()
    {
        _music.PlayLobbyMusic();
        // The lobby's music isn't paused first, so the switch has to keep it from coming back by
        // itself.
        _music.StartGameMusic(1, isDaily: false);
        _choice.IsMusicOn = false;
        _music.MusicSwitchButtonDown(isInGame: true);
        _host.Run(1.1f);
        Assert.Equal("", Heard());
        _choice.IsMusicOn = true;
        _music.MusicSwitchButtonDown(isInGame: true);
        _host.Run(1.1f);
        Assert.Equal("Level Atmosphere", Heard());
    }

    /// <summary>
    /// Each call keeps the hurried music going. Half a second after the last one it is still heard,
    /// and after two more seconds without a call the level's music is back.
    /// </summary>
    [Fact]
    public void CountedSecondsHurryTheMusicUntilThereIsTimeAgain()
    {
        _music.PauseLobbyMusic();
        _music.StartGameMusic(1, isDaily: false);
        for (var second = 0; second < 3; second++)
        {
            _host.Run(1);
            _music.Hurry();
        }
        _host.Run(0.5f);
        Assert.Equal("Moment", Heard());
        _host.Run(2);
        Assert.Equal("Level", Heard());
    }

    [Theory]
    [InlineData(false, "Lobby")]
    [InlineData(true, "Level")]
    public void AfterAFanfareTheLobbysSongComesUnlessTheNextLevelDoes(bool goesOn, string heard)
    {
        _music.PauseLobbyMusic();
        _music.StartGameMusic(1, isDaily: false);
        _host.Run(2);
        _music.Rejoice();
        _host.Run(2);
        Assert.Equal("Moment", Heard());
        _music.StopGameMusic();
        // The lobby's song is only announced here and begins after a silence. Starting a level in
        // the meantime calls it off.
        _music.FollowFanfare();
        _host.Run(1.5f);
        Assert.Equal("", Heard());
        if (goesOn)
            _music.StartGameMusic(2, isDaily: false);
        _host.Run(3);
        Assert.Equal(heard, Heard());
    }

    [Fact]
    public void AfterAFanfareTheLobbysSongBeginsWithATune()
    {
        _music.PlayLobbyMusic();
        _host.Run(6);
        _music.PauseLobbyMusic();
        _host.Run(2);
        _music.FollowFanfare();
        // The music was left after seven seconds. The nearest continuation is the last quarter of these ten.
        _host.Run(4.3f);
        // The song begins at 7.5, so this range means that it started between 4.1 and 4.3 s after
        // FollowFanfare.
        Assert.InRange(_music.lobbyMusicPlayer.musicPlayer.Position, 7.5f, 7.7f);
    }

    /// <summary>
    /// Joins the names of the playing channels with spaces, so "Level Atmosphere" means two
    /// channels and an empty text means silence.
    /// </summary>
    private string Heard()
    {
        List<MusicPlayerUnit> channels = [];
        _music.SceneObject.GetAllInChildren(channels);
        return string.Join(' ', channels.Where(static channel => channel.musicPlayer.IsPlaying).Select(static channel => channel.Name));
    }
}
