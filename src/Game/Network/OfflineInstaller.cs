/*
 * Registers the offline mode in the container as single instances; the storage and OfflineService
 * are also bound by their interfaces.
 */
namespace Quillfen.Nelvora.OfflineMode;

[RootInstaller]
public sealed class OfflineInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<OfflineStorageService>().AsInterfaces().AsSelf().Single().Eager();
        container.Bind<PlayerChange>().Single();
        container.Bind<OfflineService>().AsInterfaces().AsSelf().Single().Eager();
    }
}
