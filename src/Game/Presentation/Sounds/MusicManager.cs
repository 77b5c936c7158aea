/*
 * Runs three music channels, for the lobby, the level and the air around it, each on its own child
 * object. Fade-ins go through FadeInIfOn, which asks the player's switch; fade-outs and stops
 * don't ask. Lobby and level tracks come from IGameMusicService, the atmosphere from SoundScores.
 * From OnWake to OnDestroy the manager also listens to full-screen ads and mutes the sound while
 * one is displayed.
 */
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Core;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Ads;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The music of the lobby and of the levels, and the air around a level.</summary>
public sealed class MusicManager : SceneSingleton<MusicManager>
{
    public readonly MusicPlayerUnit gameMusicPlayerUnit, atmosphereMusic, lobbyMusicPlayer;

    private IGameMusicService? _gameMusicService;

    [Template("MusicManager")]
    public MusicManager()
    {
        var root = new SceneObject("MusicManager");
        gameMusicPlayerUnit = AddChannel(root, "Level");
        atmosphereMusic = AddChannel(root, "Atmosphere");
        lobbyMusicPlayer = AddChannel(root, "Lobby");
        root.With(this);
    }

    public bool isMusicOn => PlayerData.IsMusicOn;

    /// <summary>
    /// Looked up at first use, so the manager can be built before the service is registered. A
    /// failed lookup stores nothing, and the next call tries again.
    /// </summary>
    private IGameMusicService Music => _gameMusicService ??= ServiceLocator.Get<IGameMusicService>()
        ?? throw new InvalidOperationException("no music service is bound: the root context must run first");

    public void InitializeLobbyMusic() => lobbyMusicPlayer.Initialize(Music.GetLobbyMusic());

    public void PlayLobbyMusic() => FadeInIfOn(lobbyMusicPlayer);
    public void PauseLobbyMusic() => lobbyMusicPlayer.FadeOut();

    public void StartGameMusic(int levelId, bool isDaily)
    {
        // The track is set even while music is off, so that ContinueGameMusic has the right one if
        // the player switches it on during the level. A daily puzzle ignores levelId.
        gameMusicPlayerUnit.Initialize(isDaily ? Music.GetDailyPuzzleMusic() : Music.GetInLevelMusic(levelId));
        ContinueGameMusic();
    }

    public void ContinueGameMusic() => FadeInIfOn(gameMusicPlayerUnit);
    public void PauseGameMusic() => gameMusicPlayerUnit.FadeOut();
    public void StopGameMusic() => gameMusicPlayerUnit.Stop();
    public void PauseAtmosphereMusic() => atmosphereMusic.FadeOut();
    public void ContinueAtmosphereMusic() => FadeInIfOn(atmosphereMusic);

    /// <summary>The player has just switched the music.</summary>
    public void MusicSwitchButtonDown(bool isInGame)
    {
        // Reads the stored switch, so the new choice must be in PlayerData before this is called.
        if (!isMusicOn)
        {
            PauseAtmosphereMusic();
            PauseGameMusic();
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
        // Each handler added here has its counterpart in OnDestroy; a new ad source or handler
        // must go into both.
        foreach (var ads in (FullScreenAds[])[FullScreenAds.Interstitial, FullScreenAds.Rewarded])
        {
            ads.Displayed += Mute;
            ads.Hidden += Unmute;
        }
        // Sets the lobby track anew once the profile has arrived; the handler itself asks for no
        // fade-in.
        Listen<OnProfileFetchedSignal>(InitializeLobbyMusic);
    }

    protected override void OnDestroy()
    {
        // Without this the handlers would pile up on the ad objects, one more set for each manager
        // created.
        foreach (var ads in (FullScreenAds[])[FullScreenAds.Interstitial, FullScreenAds.Rewarded])
        {
            ads.Displayed -= Mute;
            ads.Hidden -= Unmute;
        }
    }

    private void FadeInIfOn(MusicPlayerUnit channel)
    {
        if (isMusicOn)
            channel.FadeIn();
    }

    /// <summary>
    /// Works on the player's master volume, so the channels keep their own volumes and fades.
    /// </summary>
    private static void Mute() => GameHost.Current.Part<AudioPlayer>().MasterVolume = 0;
    private static void Unmute() => GameHost.Current.Part<AudioPlayer>().MasterVolume = 1;

    private static MusicPlayerUnit AddChannel(SceneObject root, string name)
    {
        var place = new SceneObject(name);
        root.Add(place);
        // The inner Add runs first: the source joins the object and is then handed to the unit
        // that plays through it.
        return place.Add(new MusicPlayerUnit(place.Add(new AudioSource())));
    }
}
