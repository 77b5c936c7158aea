using Modules.SceneManagement.Models;
using Modules.SceneManagement.Services;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.StartUp.Scenes;

/// <summary>Goes on to the lobby as soon as the managers stand.</summary>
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
public sealed class SceneContext(params IInstaller[] installers) : Component
{
    private readonly Container _container = new();

    protected override void OnWake()
    {
        foreach (var installer in installers)
            installer.InstallBindings(_container);
        _container.CreateEager();
        new TickManager(_container, Log.Exception).Initialize();
    }

    protected override void OnDestroy() => _container.Dispose();
}
