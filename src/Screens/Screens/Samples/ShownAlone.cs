using Core;
using Core.ObjectPool;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.AssetManagement;

namespace Nelvora.Game.Screens.Samples;

/// <summary>What is shown without the game around it gets the few services that matter for its looks. All others are idle.</summary>
public sealed class ShownAlone : IHostPart
{
    /// <summary>An example can add its own.</summary>
    public Container Services { get; private set; } = new();

    public void Attach(GameHost host) { }

    /// <summary>Serves all that comes into this world from now on.</summary>
    public static Container In(GameHost host)
    {
        var (services, logger) = (new Container(), new EditorLogger());
        services.BindInstance<ILogger>(logger);
        services.BindInstance<IConfigDefaultsService>(new DefaultConfig());
        services.BindInstance<IAssetManager>(AssetManager.OfShippedContent(logger));
        services.BindInstance(new InLobby()).AsInterfaces();
        services.BindInstance<ITimeProvider>(new DefaultTimeProvider());
        var pool = new ObjectPoolImpl(logger, []);
        pool.InitializeAsync().Forget();
        services.BindInstance<IObjectPool>(pool);
        host.World.Injector = IdleService.InjectorFrom(services);
        var others = services.Substitute!;
        services.Substitute = type => WithData(others(type));
        return host.Part<ShownAlone>().Services = services;
    }

    private static object? WithData(object? made)
    {
        if (made is IDataModel records)
            records.Load().Forget();
        return made;
    }
}
