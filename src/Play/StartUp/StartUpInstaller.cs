/*
 * Binds the pieces of the start-up together with the commands and the LobbyPlay that lead from the
 * lobby into a level. EngineInitializer is the one binding here that isn't declared as single.
 */
using Nelvora.Core.StartUp;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.LevelScreens.Commands;

namespace Nelvora.Game.StartUp;

/// <summary>The way into the game, and from the lobby into a level.</summary>
[RootInstaller]
public sealed class StartUpInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<EngineInitializer>().As<IEngineInitializer>();
        container.Bind<StartUpCommandSequence>().As<IStartUpCommandSequence>().Single();
        container.Bind<ShowPreLevelPopupCommand>().Single();
        container.Bind<TriggerAreYouSurePopupCommand>().Single();
        container.Bind<LobbyPlay>().AsInterfaces().Single();
    }
}
