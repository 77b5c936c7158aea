using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;

namespace Quillfen.Nelvora.Configuration;

/// <summary>What the backend has told about the game's configuration.</summary>
public sealed class ConfigurationService
{
    /// <summary>Absent until it has arrived.</summary>
    public ClientConfigData? ClientConfigData { get; set; }
}

[RootInstaller]
public sealed class ConfigurationServiceInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ConfigurationService>().Single();
        container.Bind<ClientConfigSource>().Single();
    }
}
