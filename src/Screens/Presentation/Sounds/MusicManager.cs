using Core.Signal;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The music of the lobby and of the levels, and the air around a level.</summary>
public sealed class MusicManager : SceneSingleton<MusicManager>
{
    public readonly MusicPlayerUnit gameMusicPlayerUnit, atmosphereMusic, lobbyMusicPlayer;

    private IGameMusicService? _gameMusicService;
    private ISoundChoice? _choice;

    [Template("MusicManager")]
    public MusicManager()
    {
        var root = new SceneObject("MusicManager");
        gameMusicPlayerUnit = AddChannel(root, "Level");
        atmosphereMusic = AddChannel(root, "Atmosphere");
        lobbyMusicPlayer = AddChannel(root, "Lobby");
        root.With(this);
    }

    public bool isMusicOn => _choice?.IsMusicOn != false;

    private IGameMusicService Music => _gameMusicService ??= ServiceLocator.Get<IGameMusicService>()
        ?? throw new InvalidOperationException("no music service is bound: the root context must run first");

    [Inject]
    public void Construct(ISoundChoice? choice = null) => _choice = choice;

    public void InitializeLobbyMusic() => lobbyMusicPlayer.Initialize(Music.GetLobbyMusic());

    public void PlayLobbyMusic() => FadeInIfOn(lobbyMusicPlayer);
    public void PauseLobbyMusic() => lobbyMusicPlayer.FadeOut();

    public void StartGameMusic(int levelId, bool isDaily)
    {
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
        Listen<OnProfileFetchedSignal>(InitializeLobbyMusic);
    }

    private void FadeInIfOn(MusicPlayerUnit channel)
    {
        if (isMusicOn)
            channel.FadeIn();
    }

    private static MusicPlayerUnit AddChannel(SceneObject root, string name)
    {
        var place = new SceneObject(name);
        root.Add(place);
        return place.Add(new MusicPlayerUnit(place.Add(new AudioSource())));
    }
}
