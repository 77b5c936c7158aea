/*
 * Binds the balances and the services built on them, each under its interfaces. The balances can
 * also be requested by their class, because of AsSelf.
 */
using Modules.Reward.Scripts.DynamicCurrency.Analytics;
using Modules.Reward.Scripts.Service;

namespace Modules.Reward.Scripts;

[RootInstaller]
public sealed class DynamicCurrencyInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<DynamicCurrencyBalanceData>().AsInterfaces().AsSelf().Single();
        container.Bind<DynamicCurrencyService>().AsInterfaces().Single();
        container.Bind<DynamicCurrencyAnalyticsProvider>().AsInterfaces().Single();
        container.Bind<DynamicCurrencyAnalytics>().AsInterfaces().Single();
    }
}
