using FeatureToggles.Runtime;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AssetManagement;

namespace Nelvora.Game.HoleGame.EngineScene;

/// <summary>Binds what a board needs when it is shown alone. Services that the container already has are kept.</summary>
public sealed class CommonComponentInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        BindIfMissing<IConfigDefaultsService, DefaultConfig>(container);
        BindIfMissing<ILogger, EditorLogger>(container);
        BindIfMissing<IMetricsReporter, MetricsReporterSubstitute>(container);
        BindIfMissing<ISuperBoosterService, SuperboosterEngineSceneService>(container);
        container.BindInstance<IAssetManager>(AssetManager.OfShippedContent(container.Resolve<ILogger>()));
        InitServices(container).Forget();
    }

    /// <summary>Starts the services one after another. If one fails, the later ones don't start.</summary>
    private static async Task InitServices(Container container)
    {
        foreach (var service in container.ResolveAll<IService>())
            await service.InitializeAsync();
    }

    private static void BindIfMissing<TContract, TSubstitute>(Container container) where TContract : class where TSubstitute : class, TContract
    {
        if (!container.IsBound<TContract>())
            container.Bind<TSubstitute>().AsInterfaces().AsSelf().Single();
    }
}

/// <summary>Binds settings that are ready objects, each under its own type and its interfaces.</summary>
public sealed class GenericScriptableInstaller(params object?[] settings) : IInstaller
{
    public void InstallBindings(Container container)
    {
        foreach (var setting in settings.OfType<object>())
        {
            container.BindInstance(setting.GetType(), setting).AsInterfaces().AsSelf();
            container.Inject(setting);
        }
    }
}

/// <summary>Stands in for the super booster, since there is no win streak here.</summary>
public sealed class SuperboosterEngineSceneService : ISuperBoosterService
{
    public bool IsReadyToUse => false;
    public SuperBoosterSpeederConfigData SuperBoosterSpeederConfigData { get; } = new();
    public bool IsFeatureActive() => false;
    public bool IsFeatureActiveAndUnlocked() => false;
    public ISuperBoosterHandler? GetHandlerByName(string name) => null;
    public SuperBoosterAccumulationData GetAccumulationData() => default;
    public bool ShouldShowEntryAnimation() => false;
    public void MarkEntryAnimationAsPlayed() { }
}
