/*
 * Feeds BidFloorDataModel with purchases, advertisement prices and watched advertisements, each
 * stamped with the server's time. Nothing is recorded until the authentication signal arrives;
 * Begin then prepares the data, checks for a new day and only after that starts to listen. The
 * installer shares one data model between this service and BidFloorFetcherService.
 */
using Core.Signal;
using Nelvora.Game.Outside.Advertising;
using Nelvora.Game.Store;

namespace Nelvora.Game.Ads;

/// <summary>Keeps what the guesses are made from, once it is known who plays.</summary>
public sealed class BidFloorOptimizationService(BidFloorDataModel history, ITimeProvider time) : GameService
{
    /// <summary>
    /// Without this, a second authentication would add the listeners again, so each purchase would
    /// count twice, and Initialize would clear the session's counts.
    /// </summary>
    private bool _hasBegun;

    private long Now => time.ServerTimeInMilliseconds;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(Begin);
        return Task.CompletedTask;
    }

    private void Begin()
    {
        if (_hasBegun)
            return;
        _hasBegun = true;
        // The entries have to exist and the day has to be settled before the first signal can
        // raise a counter.
        history.Initialize();
        history.TryResetDailyAdCounters(Now);
        Listen<ProductPurchasedSignal>(OnPurchase);
        Listen<MaxAdsLoadedSignal>(OnAdLoaded);
        Listen<RewardedAdsHiddenSignal>(OnRewardedHidden);
        Listen<InterstitialAdsEndSignal>(OnInterstitialEnd);
    }

    private void OnPurchase(ProductPurchase purchase)
    {
        if (purchase.IsProductPurchase)
            history.CountPurchase((float)purchase.DollarEquivalent, Now);
    }

    /// <summary>
    /// Revenue is for one showing and the history is kept for a thousand: 0.012 becomes 12. The
    /// price is noted when the advertisement loads, whether or not it is watched later.
    /// </summary>
    private void OnAdLoaded(MaxAdsLoadedSignalPayload ad) =>
        history.RegisterEcpmValue(AdUnitTypeHelper.FromString(ad.ImpressionSource), (float)(ad.AdInfo.Revenue * 1000));

    private void OnRewardedHidden(RewardedAdsHiddenPayload ad) => history.CountWatched(AdUnitType.Rewarded, Now);
    private void OnInterstitialEnd(AdInfo ad, string trigger) => history.CountWatched(AdUnitType.Interstitial, Now);
}

[RootInstaller]
public sealed class BidFloorOptimizationInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Both services ask for the class itself, and it must be one instance, because the
        // session's counts and the training data exist only in memory.
        container.Bind<BidFloorDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<BidFloorOptimizationService>().AsInterfaces().Single();
        container.Bind<BidFloorFetcherService>().AsInterfaces().Single();
    }
}
