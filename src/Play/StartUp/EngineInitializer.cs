using Nelvora.Game.StartUp.Loading;

namespace Nelvora.Game.StartUp;

/// <summary>Hands over to the loading scene, which leads the player into the game.</summary>
public sealed class EngineInitializer : IEngineInitializer
{
    public Task Initialize() => (SceneLoader.Instance ?? throw new InvalidOperationException("the loading scene has no loader")).Initialize();
}
