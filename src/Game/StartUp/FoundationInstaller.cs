/*
 * Registers the storage layer: preferences, files, late saves, local data, JSON and the factory,
 * each shared by all who ask.
 */
using Nelvora.Core.Files;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;
using Nelvora.Game.Persistence;

namespace Nelvora.Game.StartUp;

/// <summary>Files, preferences and JSON.</summary>
[RootInstaller]
public sealed class FoundationInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // The preferences exist already, so the container hands out this very object and builds
        // nothing.
        container.BindInstance(PlayerPrefs.Current);
        container.Bind<FileSystemUtility>().As<IFileSystem>().Single();
        container.Bind<LateSaves>().AsInterfaces().AsSelf().Single();
        container.Bind<PlayerPrefsLocalData>().As<ILocalData>().Single();
        container.Bind<JsonSerializer>().As<IJsonSerializer>().Single();
        container.Bind<NelvoFactory>().Single();
    }
}
