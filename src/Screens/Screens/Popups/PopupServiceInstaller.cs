/*
 * Binds one PopupService under its interfaces. The alias is needed because a plain Container would
 * here mean the namespace Modules.UI.DynamicPopupModule.Container.
 */
namespace Modules.UI.DynamicPopupModule.Scripts.Service;

using Container = Nelvora.Engine.Containers.Container;

[RootInstaller]
public sealed class PopupServiceInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<PopupService>().AsInterfaces().Single();
}
