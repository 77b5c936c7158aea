using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.StartUp;

/// <summary>Data of the game's content that services get as ready objects. The first scene brings it along.</summary>
public sealed class NelvoScriptableObjectInstaller : IInstaller
{
    public void InstallBindings(Container container) =>
        container.BindInstance(new GameMusicProvider(name => SoundScores.Music[name])).OnlyFor<GameMusicService>();
}
