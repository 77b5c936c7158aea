using Nelvora.Engine.Storage;

namespace FeatureToggles.Runtime;

/// <summary>The switches that the game ships with. They hold from the first moment until a configuration has arrived.</summary>
public sealed class ShippedToggles(IConfigDefaultsService service) : IInitializable
{
    public void Initialize()
    {
        if (GameHost.Current.Part<ContentResources>().Load<Maps>("configuration/toggles") is { } shipped)
            service.Init(new(shipped.FeatureToggles), new(shipped.GameplayDefaults));
    }

    /// <summary>The service changes its maps; those of the content serve every start.</summary>
    private sealed record Maps
    {
        public required Dictionary<string, bool> FeatureToggles { get; init; }
        public required Dictionary<string, string?> GameplayDefaults { get; init; }
    }
}

/// <summary>Installers run in the order of their full names: the switches are there before the hole game's settings ask for one.</summary>
[RootInstaller]
public sealed class ShippedTogglesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<ShippedToggles>().As<IInitializable>().Single();
}
