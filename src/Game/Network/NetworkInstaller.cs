/*
 * Binds the network's services: header providers are transient, while the factory and the wake-up
 * check are single instances.
 */
namespace Quillfen.Nelvora.Network;

[RootInstaller]
public sealed class NetworkInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<HttpCommunicationHeaderProvider>().AsInterfaces().Transient();
        container.Bind<HttpProxyFactory>().Single();
        container.Bind<TimeAfterSleep>().AsInterfaces().Single();
    }
}
