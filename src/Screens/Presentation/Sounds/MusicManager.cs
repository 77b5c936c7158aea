/*
 * Runs four channels of music, for the level, its atmosphere, the lobby and passing moments, each
 * with an audio source of its own. The constructor builds them, injection then supplies the
 * player's choice and the clips, and OnWake waits for the profile signal before the lobby's song
 * is set. Songs fade in through FadeInIfOn, which does nothing while music is off, whereas fading
 * out needs no such check. Methods that change the lobby's or the level's song first end a
 * moment's piece, so that the two don't sound together.
 */
using Core.Signal;
using Nelvora.Core;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Views;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The music of the lobby and of the levels, and the air around a level.</summary>
public sealed partial class MusicManager : SceneSingleton<MusicManager>
{
    /// <summary>The place in a level's song where its second tune begins. Every second level starts there.</summary>
    private const float SecondBeginning = 2 / 3f;

    /// <summary>The volume of all songs. The background sounds of a level are much softer.</summary>
    private const float Volume = 0.7f;

    public readonly MusicPlayerUnit gameMusicPlayerUnit, atmosphereMusic, lobbyMusicPlayer;

    private IGameMusicService _music = null!;
    private ISoundChoice _choice = null!;

    [Template("MusicManager")]
    public MusicManager()
    {
        var root = new SceneObject("MusicManager");
        gameMusicPlayerUnit = AddChannel(root, "Level");
        atmosphereMusic = AddChannel(root, "Atmosphere");
        lobbyMusicPlayer = AddChannel(root, "Lobby");
        _momentMusic = AddChannel(root, "Moment");
        root.With(this);
    }

    public bool isMusicOn => _choice.IsMusicOn;

    [Inject]
    public void Construct(ISoundChoice choice, IGameMusicService music) => (_choice, _music) = (choice, music);

    /// <summary>Renders a level's song in advance, and the one that replaces it until then. Others are rendered when needed.</summary>
    public void InitializeLobbyMusic()
    {
        // Setting the clip stops the channel, so the song has to be started after this.
        lobbyMusicPlayer.Initialize(_music.GetLobbyMusic());
        // Id 0 can stand for all levels, because GameMusicService returns the same clip for each
        // id.
        foreach (var clip in (ReadOnlySpan<SoundClip>)[
            _music.GetLobbyMusic(), _music.GetInLevelMusic(0), SoundScores.Music["hurryMusic"], SoundScores.Music["joyMusic"]])
            GameHost.Current.Part<AudioPlayer>().Prepare(clip);
    }

    public void PlayLobbyMusic()
    {
        EndMoment();
        FadeInIfOn(lobbyMusicPlayer);
    }

    public void PauseLobbyMusic()
    {
        // This also cancels a lobby song that FollowFanfare has scheduled, which would otherwise
        // start after the pause.
        EndMoment();
        lobbyMusicPlayer.FadeOut();
    }

    public void StartGameMusic(int levelId, bool isDaily)
    {
        // The clip has to be set first, because FadeIn returns at once on a channel without one.
        gameMusicPlayerUnit.Initialize(isDaily ? _music.GetDailyPuzzleMusic() : _music.GetInLevelMusic(levelId));
        ContinueGameMusic();
        // In a song of 90 seconds, level 4 starts at 60 and level 5 at 0. The daily puzzle's piece
        // is left where it is.
        if (!isDaily && gameMusicPlayerUnit.musicPlayer is { Clip: { } song } player)
            player.Position = levelId % 2 == 0 ? song.Seconds * SecondBeginning : 0;
    }

    public void ContinueGameMusic()
    {
        EndMoment();
        FadeInIfOn(gameMusicPlayerUnit);
    }

    public void PauseGameMusic()
    {
        // Ends only a piece that has replaced the song. The question music of FollowLoss doesn't
        // set _standsIn, so it plays on, or still begins if it is waiting.
        EndStandIn();
        gameMusicPlayerUnit.FadeOut();
    }

    public void StopGameMusic()
    {
        EndStandIn();
        gameMusicPlayerUnit.Stop();
    }

    public void PauseAtmosphereMusic() => atmosphereMusic.FadeOut();
    public void ContinueAtmosphereMusic() => FadeInIfOn(atmosphereMusic);

    /// <summary>The player has just switched the music.</summary>
    public void MusicSwitchButtonDown(bool isInGame)
    {
        if (!isMusicOn)
        {
            PauseAtmosphereMusic();
            PauseGameMusic();
            // Its EndMoment also silences the question music, which PauseGameMusic leaves alone.
            PauseLobbyMusic();
        }
        else if (isInGame)
        {
            ContinueAtmosphereMusic();
            ContinueGameMusic();
        }
        else
        {
            PlayLobbyMusic();
        }
    }

    protected override void OnWake()
    {
        SceneObject.SurvivesLoads = true;
        atmosphereMusic.Initialize(SoundScores.Music["atmosphere"]);
        Listen<OnProfileFetchedSignal>(InitializeLobbyMusic);
    }

    private void FadeInIfOn(MusicPlayerUnit channel, float? seconds = null)
    {
        if (isMusicOn)
            channel.FadeIn(seconds ?? channel.fadeTime);
    }

    private static MusicPlayerUnit AddChannel(SceneObject root, string name)
    {
        var place = new SceneObject(name);
        root.Add(place);
        // The source is added before the unit that plays through it, and the common volume of 0.7
        // replaces the unit's default of 0.4.
        return place.Add(new MusicPlayerUnit(place.Add(new AudioSource())) { musicVolume = Volume });
    }
}
