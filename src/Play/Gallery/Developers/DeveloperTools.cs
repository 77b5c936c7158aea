using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Game.StartUp;
using ProfileCheat;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery.Developers;

/// <summary>The whole game, with a drawer of tools that players don't have. Changes are lost at the end, unless --data names a folder.</summary>
public sealed class DeveloperTools : Component
{
    private const int KnowsTheGame = 20;

    private readonly SceneObject _place, _drawer;

    private DeveloperTools()
    {
        var layer = Screen(
            _place = Group(0, 0).Fill(),
            _drawer = Column(16).Left(150, 60).Off(),
            IconButton("hammer", ToggleDrawer, Violet, 96).Left(8, 60)).With(this);
        var canvas = layer.Get<Canvas>()!;
        // Over the whole game, and below the windows that play others.
        canvas.Layer = SortingLayers.WeakConnectionPopup;
        canvas.Order = 1;
    }

    /// <summary>
    /// A new player would only see the first level, and no lobby. So a developer without saved data begins as an experienced player.
    /// </summary>
    public static Func<SceneObject> Prepare()
    {
        GameHost.Current.Part<DeveloperProfile>().PutInPlace = static () => PlayerData.Progress = Math.Max(PlayerData.Progress, KnowsTheGame);
        return Start;
    }

    public static SceneObject Start() => GameScenes.BuildWhole().Add(new DeveloperTools().SceneObject);

    protected override void OnStart() => FillDrawer().Forget();

    private async Task FillDrawer()
    {
        // Before this, no service listens.
        await Wait.Until(static () => NelvoApplication.RootContext is { Ticks.IsPaused: false }, Token);
        var services = NelvoApplication.RootContainer;
        await Install(services);
        foreach (var tool in services.ResolveAll<IDeveloperTool>())
            _drawer.Add(Button(tool.Name, () => Open(tool), Violet, 640, 112).SceneObject);
    }

    /// <summary>The game has started its own services already, so those of the tools are started here.</summary>
    private static async Task Install(Container services)
    {
        var running = services.ResolveAll<IService>();
        foreach (var installer in ReflectionUtility.GetImplementingTypes(typeof(IDeveloperInstaller)))
            ((IInstaller)Activator.CreateInstance(installer)!).InstallBindings(services);
        foreach (var service in services.ResolveAll<IService>().Except(running))
            await service.InitializeAsync();
    }

    private void ToggleDrawer() => _drawer.Active = !_drawer.Active;

    private void Open(IDeveloperTool tool)
    {
        _drawer.Active = false;
        tool.Open(_place);
    }
}
