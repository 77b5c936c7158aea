using Nelvora.Engine.Containers;
using Nelvora.Game.Diagnostics;

namespace Nelvora.Game.StartUp;

[RootInstaller]
public sealed class CoreInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<AnrWatchdogService>().As<IService>().Single().Eager();
}
