using Core.Signal;
using Modules.OnlineOnlyMode.Service;
using Modules.Reward.Scripts.Service;
using Nelvora.Game.Store;

namespace Nelvora.Game.Ads;

public interface IInterstitialAdsDynamicCurrencyService
{
    /// <summary>If the player has any of this currency, there are no interstitials.</summary>
    int CurrencyAmount { get; }
}

/// <summary>Players can win or buy the right to see no interstitials. It is stored as a currency.</summary>
public sealed class InterstitialAdsDynamicCurrencyService(IDynamicCurrencyService currencies) : GameService, IInterstitialAdsDynamicCurrencyService
{
    private const string Currency = "no_interstitial_ads";

    public int CurrencyAmount => currencies.GetCurrencyAmount(Currency);

    public override Task InitializeAsync()
    {
        currencies.RegisterCurrenciesIgnoringGameAction(Currency);
        // Must wait for the login, for the same reason as the right to play offline.
        Listen<OnAuthenticationFinishedSignal>(() => currencies.SetTTL(Currency, DynamicCurrencyBalanceData.LatestTtl));
        return Task.CompletedTask;
    }
}

public interface IInternetService
{
    bool IsConnected { get; }
}

public sealed class InternetService(IInternetReachabilityService reachability) : IInternetService
{
    public bool IsConnected => reachability.IsConnected;
}

/// <summary>Interstitials don't disturb a player who has just paid.</summary>
public sealed class InterstitialAdsInAppService : GameService
{
    public override Task InitializeAsync()
    {
        Listen<ProductPurchasedSignal>(
            static (ProductPurchase purchase) => SignalBus.Get<InterstitialAdsInAppPurchaseSuccess>().Invoke(purchase.ProductId));
        return Task.CompletedTask;
    }
}
