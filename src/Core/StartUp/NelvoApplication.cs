using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.StartUp;

/// <summary>
/// The root of everything that lives for a whole run: builds the container, then starts commands, models and services in this order.
/// </summary>
public static class NelvoApplication
{
    /// <summary>Null before the first start and after a shutdown.</summary>
    public static RootContext? RootContext { get; set; }

    public static Container RootContainer =>
        RootContext?.Container ?? throw new InvalidOperationException("the application has not started: there is no root container");

    /// <summary>Completes when the loading scene has finished its work, or when an error has been logged.</summary>
    public static async Task Startup()
    {
        CreateRootContext();
        var (root, run) = (RootContext!, GameHost.Current.RunToken);
        root.Ticks.IsPaused = true;
        try
        {
            await RunStartupCommands(root.Container);
            await LoadDataModels(root.Container);
            await InitializeServices(root.Container);
            // A restart may have replaced this start in the meantime.
            if (RootContext != root)
                return;
            root.Ticks.IsPaused = false;
            await root.Container.Resolve<IEngineInitializer>().Initialize();
        }
        catch (Exception error) when (error is not OperationCanceledException || !run.IsCancellationRequested)
        {
            // A start that was replaced by a restart may well fail, and its logger is gone.
            if (RootContext == root)
                root.Container.Resolve<ILogger>().Exception(error);
        }
    }

    public static async Task Shutdown()
    {
        await DeinitializeServices(RootContainer);
        DestroyRootContext();
    }

    private static void CreateRootContext()
    {
        var host = GameHost.Current;
        RootContext = new RootContext(host);
        InjectionExtension.RebuildInjectionRoots();
        FindAndAddScriptableObjectInstallers(RootContext, host);
        FindAndAddRootInstallers(RootContext);
        RootContext.Run(host.World);
        StartLog.Add($"installers: {string.Join(", ", RootContext.InstalledNames)}");
    }

    private static void FindAndAddScriptableObjectInstallers(RootContext root, GameHost host)
    {
        var provider = host.World.Find<ScriptableObjectInstallerProvider>()
            ?? throw new InvalidOperationException("no loaded scene has a ScriptableObjectInstallerProvider");
        root.AddInstallers(provider.Installers);
    }

    private static void FindAndAddRootInstallers(RootContext root) =>
        root.AddInstallerTypes(ReflectionUtility.GetTypesWithAttribute<RootInstallerAttribute>());

    private static async Task RunStartupCommands(Container container)
    {
        if (container.TryResolve<IStartUpCommandSequence>() is not { } sequence)
            return;
        sequence.Create();
        await sequence.RunAsync();
    }

    /// <summary>Fails as soon as one model fails. Loads that are still running continue.</summary>
    private static Task LoadDataModels(Container container) => Tasks.AllOrFirstFailure(container.ResolveAll<IDataModel>().Select(model =>
    {
        StartLog.Add($"load {model.GetType().Name}");
        return model.Load();
    }).ToList());

    /// <summary>Completes when all services have finished, whether or not they failed.</summary>
    private static Task InitializeServices(Container container) => Task.WhenAll(container.ResolveAll<IService>().Select(service =>
    {
        StartLog.Add($"start {service.GetType().Name}");
        return Begin(service.InitializeAsync);
    }).ToList());

    private static Task DeinitializeServices(Container container) =>
        Task.WhenAll(container.ResolveAll<IService>().Select(service => Begin(service.DeinitializeAsync)).ToList());

    /// <summary>
    /// Being async, this turns an exception thrown before the first await into a failed task, so that the next piece of work still starts.
    /// </summary>
    private static async Task Begin(Func<Task> work) => await work();

    private static void DestroyRootContext()
    {
        RootContext?.Dispose();
        RootContext = null;
    }
}

/// <summary>The steps of the last start, in order.</summary>
public static class StartLog
{
    private static readonly PerRun<List<string>> Written = new(() => []);

    public static IReadOnlyList<string> Lines => Written.Value;

    public static void Add(string line)
    {
        Written.Value.Add(line);
        Log.Info(line);
    }
}
