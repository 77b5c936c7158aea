/*
 * Runs the start-up in a fixed order: it loads the device's data, announces profile,
 * authentication and game data by signals, and ends by loading the managers' scene.
 */
using Core.Signal;
using Levels;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Persistence;
using Nelvora.Game.Screens;

namespace Nelvora.Game.StartUp;

/// <summary>Everything between the program's start and the lobby, with its bar.</summary>
public sealed class LoadingChain(LoadingPanel panel) : Component
{
    /// <summary>Names the scene that holds the game itself.</summary>
    public const string ManagersScene = "Managers";

    public async Task Initialize()
    {
        await Step(0.1f, new LoadLegacyDataCommand().Execute);
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
        LevelServiceBootstrap.Install();
        // Not awaited: the loading goes on while levels are still being fetched.
        NelvoApplication.RootContainer.Resolve<LevelService>().EnsureHasLevelsToStartGame().Forget();
        SignalBus.Get<GameDataLoadedSignal>().Invoke();
        panel.SetProgress(1);
        await GameHost.Current.Part<SceneLoader>().Load(ManagersScene).Done;
    }

    private async Task Step(float progress, Action work)
    {
        work();
        panel.SetProgress(progress);
        // The work blocks the main thread, so the bar can be redrawn only once a frame passes.
        await Wait.NextFrame();
    }
}
