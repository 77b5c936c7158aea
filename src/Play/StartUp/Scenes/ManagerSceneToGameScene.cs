/*
 * Gives a scene a container of its own and moves the game on from the managers scene. SceneContext
 * lets its installers fill the container and then creates the eager bindings.
 * ManagerSceneToGameScene is bound that way: its Initialize starts the scene change without
 * awaiting it.
 */
using Modules.SceneManagement.Models;
using Modules.SceneManagement.Services;
using Nelvora.Core.StartUp;

namespace Nelvora.Game.StartUp.Scenes;

/// <summary>Continues to the lobby as soon as the managers are ready.</summary>
public sealed class ManagerSceneToGameScene : IInitializable
{
    private const int LOAD_N_FRAME_LATER = 1;

    private readonly ISceneNavigationService _sceneNavigationService = NelvoApplication.RootContainer.Resolve<ISceneNavigationService>();

    public void Initialize() => LoadGameScene().Forget();

    private async Task LoadGameScene()
    {
        await Wait.Frames(LOAD_N_FRAME_LATER);
        await _sceneNavigationService.LoadSceneAsync(SceneMap.SampleScene);
    }
}

public sealed class ManagersLoadingSceneInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<ManagerSceneToGameScene>().AsInterfaces().AsSelf().Single().Eager();
}

/// <summary>Services that belong to one scene: they begin with it and end with it.</summary>
public sealed class SceneContext(params IInstaller[] installers) : GameView
{
    protected override void OnWake()
    {
        var container = new Container();
        // Registered before the installers run, so that an exception in one of them doesn't leave
        // the container without its disposal.
        AtEnd(container.Dispose);
        foreach (var installer in installers)
            installer.InstallBindings(container);
        // Comes after the loop, because eager objects may need bindings from any of the
        // installers.
        container.CreateEager();
        new TickManager(container, Log.Exception).Initialize();
    }
}
