using Core;
using Core.ObjectPool;
using Quillfen.Nelvora.ActionSequencer;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.AssetManagement;

namespace Nelvora.Game.Screens.Samples;

/// <summary>What is shown without the game around it gets the few services that matter for its looks. All others are idle.</summary>
public sealed class ShownAlone : IHostPart
{
    /// <summary>An example can add its own.</summary>
    public Container Services { get; private set; } = new();

    public void Attach(GameHost host) { }

    /// <summary>Serves all that comes into the host's world from now on.</summary>
    /// <param name="host">Where it is shown.</param>
    /// <param name="own">Services that take the place of the usual ones.</param>
    public static Container In(GameHost host, params object[] own)
    {
        var services = IdleService.Around(own);
        var logger = new EditorLogger();
        Add<ILogger>(logger);
        Add<IConfigDefaultsService>(new DefaultConfig());
        Add<IAssetManager>(AssetManager.OfShippedContent(logger));
        Add<IGameMoment>(new InLobby());
        Add<ILobbySight>(new InLobby());
        Add<ITimeProvider>(new DefaultTimeProvider());
        var pool = new ObjectPoolImpl(logger, []);
        pool.InitializeAsync().Forget();
        Add<IObjectPool>(pool);
        host.World.Injector = IdleService.InjectorFrom(services);
        var others = services.Substitute!;
        services.Substitute = type => WithData(others(type));
        return host.Part<ShownAlone>().Services = services;

        void Add<T>(T service) where T : class
        {
            if (!services.IsBound<T>())
                services.BindInstance(service);
        }
    }

    private static object? WithData(object? made)
    {
        if (made is IDataModel records)
            records.Load().Forget();
        return made;
    }
}
