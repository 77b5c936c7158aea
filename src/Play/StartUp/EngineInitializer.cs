using Nelvora.Engine.Hosting;

namespace Nelvora.Game.StartUp;

/// <summary>Hands over to the loading scene, which leads the player into the game.</summary>
public sealed class EngineInitializer : IEngineInitializer
{
    public Task Initialize() => (GameHost.Current.World.Find<LoadingChain>() ?? throw new InvalidOperationException("the loading scene has no chain")).Initialize();
}
