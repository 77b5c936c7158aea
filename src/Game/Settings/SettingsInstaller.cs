/*
 * Binds the settings service, the notification marks and the popup name resolver once each, the
 * first two under their interfaces.
 */
using UI.ScreenNS.SettingsNs;

namespace Nelvora.Game.Settings;

[RootInstaller]
public sealed class SettingsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<GameSettingsService>().AsInterfaces().Single();
        container.Bind<SettingsNotification>().AsInterfaces().Single();
        container.Bind<SettingsPopupNameResolver>().Single();
    }
}
