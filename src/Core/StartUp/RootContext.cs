using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.StartUp;

/// <summary>Lists the installers that a scene brings with it: settings made in its data.</summary>
public sealed class ScriptableObjectInstallerProvider(params IInstaller[] installers) : Component
{
    public IInstaller[] Installers => installers;
}

/// <summary>The container for the whole run, with its ticks and the objects that survive scene loads.</summary>
public sealed class RootContext : IDisposable
{
    private readonly List<Type> _installerTypes = [];
    private readonly List<IInstaller> _installers = [];
    private readonly IDisposable[] _hooks;

    public RootContext(GameHost host)
    {
        Ticks = new TickManager(Container, error => Engine.Hosting.Log.Exception(error));
        _hooks = [host.On(FramePhase.Tick, Ticks.Tick), host.On(FramePhase.AfterFrame, Ticks.LateTick)];
        Ticks.IsPaused = true;
    }

    public Container Container { get; } = new();
    public TickManager Ticks { get; }

    /// <summary>The names of the installers, in the order in which they ran.</summary>
    public IEnumerable<string> InstalledNames =>
        _installerTypes.Select(type => type.Name).Concat(_installers.Select(installer => installer.GetType().Name));

    public void AddInstallerTypes(IEnumerable<Type> types) => _installerTypes.AddRange(types);
    public void AddInstallers(IEnumerable<IInstaller> installers) => _installers.AddRange(installers);

    /// <summary>Installers, then what was bound as eager, then the container's own initialisation.</summary>
    public void Run(SceneWorld world)
    {
        foreach (var type in _installerTypes)
            ((IInstaller)Activator.CreateInstance(type, nonPublic: true)!).InstallBindings(Container);
        foreach (var installer in _installers)
            installer.InstallBindings(Container);
        world.Injector = component => Container.Inject(component);
        Container.CreateEager();
        Ticks.Initialize();
        Ticks.IsPaused = false;
    }

    public void Dispose()
    {
        foreach (var hook in _hooks)
            hook.Dispose();
        Container.Dispose();
    }
}
