using System.Reflection;
using Nelvora.Core.StartUp;
using Nelvora.Core.Tests.Foundation;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Tests.StartUp;

public sealed class NelvoApplicationTests : IDisposable
{
    private readonly GameHost _host = new();
    /// <summary>
    /// The same list object as the static one, not a copy, so clearing Order empties this too.
    /// </summary>
    private readonly List<string> _order = Order;

    private static readonly List<string> Order = [];
    /// <summary>
    /// Name of the step whose task Note lets fail.
    /// </summary>
    private static string _failing = "";

    public NelvoApplicationTests()
    {
        Order.Clear();
        _failing = "";
        // The assembly, the scenes and the hook must all be in place before Start runs the host.
        ReflectionUtility.Register(Assembly.GetExecutingAssembly());
        _host.Part<SceneSwitcher>().Define(new SceneDefinition("Splash", SceneWithProvider), new SceneDefinition("Loading", SceneWithProvider));
        Core.StartUp.StartUp.HookInto(_host);
    }

    public void Dispose()
    {
        // The root context is static and would otherwise be carried into the next test.
        NelvoApplication.RootContext = null;
        _host.Dispose();
    }

    [Fact]
    public void TheStartGoesFromCommandsOverModelsToServicesAndThenTicks()
    {
        Start();
        // Ticks repeat with the frames, so only the first eight entries have a fixed content.
        Assert.Equal(["command 1", "command 2", "load a", "load b", "start slow", "start quick", "loading scene", "tick"], _order.Take(8));
        Assert.Equal("Loading", _host.Part<SceneSwitcher>().ActiveName);
    }

    /// <summary>
    /// A failing command stops the next command. A failing model does not stop the other model, but
    /// no service starts. A failing service lets the other one start, but the loading scene and the
    /// ticks never come.
    /// </summary>
    [Theory]
    [InlineData("command 1", "command 1")]
    [InlineData("load a", "command 1,command 2,load a,load b")]
    [InlineData("start slow", "command 1,command 2,load a,load b,start slow,start quick")]
    public void AFailingStepIsLoggedAndEndsTheStartWithoutTicks(string failing, string expected)
    {
        _failing = failing;
        Start();
        Assert.Equal(expected.Split(','), _order);
        Assert.Contains(FakeLogger.Lines, line => line.Contains(failing));
    }

    [Fact]
    public void ASecondStartRepeatsTheFirstWithANewContainer()
    {
        Start();
        var first = NelvoApplication.RootContainer;
        // Copied with ToList, because the list is cleared and filled again before the comparison.
        // Seven entries are the steps before the first tick.
        var expected = _order.Take(7).ToList();
        NelvoApplication.Shutdown().Forget();
        // Shutdown is not awaited; running the host gives it the time to finish.
        _host.Run(0.1f);
        Assert.Null(NelvoApplication.RootContext);
        Assert.Throws<InvalidOperationException>(() => NelvoApplication.RootContainer);
        // Ticks may stand before these, so only the end of the list is compared.
        Assert.Equal(["stop slow", "stop quick"], _order[^2..]);

        Order.Clear();
        NelvoApplication.Startup().Forget();
        _host.Run(0.5f);
        Assert.Equal(expected, _order.Take(7));
        Assert.True(first.IsDisposed);
        // A second start must not leave two of these root objects in the world.
        Assert.Single(Enumerable.Range(0, _host.World.RootCount), i => _host.World.Root(i).Name == "Board Engine Entities");
    }

    private void Start()
    {
        // Emptied here, so that a failing step is looked for only among the lines of this start.
        FakeLogger.Lines.Clear();
        _host.Start();
        _host.Run(0.5f);
    }

    /// <summary>
    /// Serves as the factory for both scenes and builds a new object on each call.
    /// </summary>
    private static SceneObject SceneWithProvider()
    {
        var scene = new SceneObject("scene");
        scene.Add(new ScriptableObjectInstallerProvider());
        return scene;
    }

    private static Task Note(string what)
    {
        // Noted before the outcome is decided, so a failing step appears in the list too. The
        // failure is a faulted task, not a direct throw.
        Order.Add(what);
        return what == _failing ? Task.FromException(new InvalidDataException(what)) : Task.CompletedTask;
    }

    [RootInstaller]
    private sealed class TestInstaller : IInstaller
    {
        public void InstallBindings(Container container)
        {
            container.Bind<FakeLogger>().As<ILogger>().Single();
            container.Bind<Sequence>().As<IStartUpCommandSequence>().Single();
            // Both models share one interface and are expected to load in the order they are bound
            // here, as the services are expected to start.
            container.BindInstance(new Model("a")).As<IDataModel>();
            container.BindInstance(new Model("b")).As<IDataModel>();
            container.Bind<SlowService>().As<IService>().Single();
            // Bound by all its interfaces, so it is found as a ticking object as well as a
            // service.
            container.Bind<QuickService>().AsInterfaces().Single();
            container.Bind<Loading>().As<IEngineInitializer>();
        }
    }

    /// <summary>
    /// Carries the attribute but is abstract and cannot be created. If the start tried to use it,
    /// the exception would show.
    /// </summary>
    [RootInstaller]
    private abstract class NeverInstalled : IInstaller
    {
        public void InstallBindings(Container container) => throw new InvalidOperationException();
    }

    private sealed class Sequence(Container container) : StartUpCommandSequenceBase(container)
    {
        protected override void AddCommands()
        {
            Add<First>();
            Add<Second>();
        }
    }

    private sealed class First : Quillfen.Nelvora.Foundation.Commands.ICommand { public Task ExecuteAsync() => Note("command 1"); }
    private sealed class Second : Quillfen.Nelvora.Foundation.Commands.ICommand { public Task ExecuteAsync() => Note("command 2"); }

    private sealed class Model(string name) : IDataModel
    {
        public object DataRaw => name;
        public void Save() { }
        public Task Load() => Note($"load {name}");
    }

    private sealed class SlowService : IService
    {
        public async Task InitializeAsync()
        {
            await Note("start slow");
            // Stretches the start over several frames, which the half second in Start has to
            // cover.
            await Wait.Seconds(0.05);
        }
        public Task DeinitializeAsync() => Note("stop slow");
    }

    private sealed class QuickService : IService, ITickable
    {
        public Task InitializeAsync() => Note("start quick");
        public Task DeinitializeAsync() => Note("stop quick");
        public void Tick() => Order.Add("tick");
    }

    private sealed class Loading : IEngineInitializer { public Task Initialize() => Note("loading scene"); }
}
