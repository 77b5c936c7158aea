/*
 * Binds EngineWebRequestExceptionHandler to its interfaces, as one instance for the whole
 * container.
 */
using Quillfen.Nelvora.Network;

namespace Network.Migration;

[RootInstaller]
public sealed class NetworkMigrationInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<EngineWebRequestExceptionHandler>().AsInterfaces().Single();
}
