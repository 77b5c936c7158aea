/*
 * Supplies the piece of music for the lobby, a level or the daily puzzle. The provider looks its
 * clips up once, when it is built, and the service hands out those same objects; the installer
 * binds the service to its interface.
 */
using Nelvora.Engine.Audio;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The pieces of music, from the scores in content/sounds/music.json.</summary>
public sealed class GameMusicProvider(Func<string, SoundClip> clip)
{
    /// <summary>
    /// The field's name is also the lookup key, so renaming the field asks for another score.
    /// </summary>
    public readonly SoundClip lobbyMusic2024 = clip(nameof(lobbyMusic2024));
    public readonly SoundClip inLevelMusic2024 = clip(nameof(inLevelMusic2024));
    public readonly SoundClip dailyPuzzleMusic2024 = clip(nameof(dailyPuzzleMusic2024));
}

public interface IGameMusicService
{
    SoundClip GetLobbyMusic();
    SoundClip GetInLevelMusic(int levelId);
    SoundClip GetDailyPuzzleMusic();
}

public sealed class GameMusicService(GameMusicProvider provider) : IGameMusicService
{
    public SoundClip GetLobbyMusic() => provider.lobbyMusic2024;
    /// <summary>
    /// The id makes no difference here: levels 1 and 50 get the same clip, and MusicManager varies
    /// only where it starts.
    /// </summary>
    public SoundClip GetInLevelMusic(int levelId) => provider.inLevelMusic2024;
    public SoundClip GetDailyPuzzleMusic() => provider.dailyPuzzleMusic2024;
}

[RootInstaller]
public sealed class GameMusicInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<GameMusicService>().As<IGameMusicService>().Single();
}
