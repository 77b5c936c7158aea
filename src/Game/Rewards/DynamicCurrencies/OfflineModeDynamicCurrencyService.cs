using Core.Signal;
using Modules.Reward.Scripts.Service;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>The right to play without a connection is a currency that is won or bought, and lasts as long as any can.</summary>
/// <param name="currencies">Requested only when needed, since gifts depend on the offline state.</param>
public sealed class OfflineModeDynamicCurrencyService(Lazy<IDynamicCurrencyService> currencies) : GameService, IOfflineModeDynamicCurrencyService
{
    public const string PlayOfflineDynamicCurrencyName = "play_offline";

    public bool IsPurchased => currencies.Value.GetCurrencyAmount(PlayOfflineDynamicCurrencyName) > 0;

    public override Task InitializeAsync()
    {
        currencies.Value.RegisterCurrenciesIgnoringGameAction(PlayOfflineDynamicCurrencyName);
        // Not earlier: the state that the start fetches may still have the month that each currency lasts at first.
        Listen<OnAuthenticationFinishedSignal>(
            () => currencies.Value.SetTTL(PlayOfflineDynamicCurrencyName, DynamicCurrencyBalanceData.LatestTtl));
        return Task.CompletedTask;
    }
}

[RootInstaller]
public sealed class OfflineModeDynamicCurrencyInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<OfflineModeDynamicCurrencyService>().AsInterfaces().Single();
}
