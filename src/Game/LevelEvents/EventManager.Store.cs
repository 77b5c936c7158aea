using Modules.InApp.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;

namespace Core.Event;

/// <summary>Purchases, passes and advertisements.</summary>
public static partial class EventManager
{
    /// <summary>The key is the product's id.</summary>
    public static event Action<IReadOnlyDictionary<string, InAppModel>>? StoreControllerInitialized;
    public static event Action<string>? RestoredInAppPurchase;
    public static event Action? NelvoPassMainPopUpOpened, OnNelvoPassPurchase, OnPremiumPassPurchased, OnBannerLoaded;

    public static void InvokeStoreControllerInitialized(IReadOnlyDictionary<string, InAppModel> products) =>
        StoreControllerInitialized?.Invoke(products);
    public static void InvokeRestoredInAppPurchase(string productId) => RestoredInAppPurchase?.Invoke(productId);
    public static void InvokeNelvoPassMainPopUpOpened() => NelvoPassMainPopUpOpened?.Invoke();
    public static void InvokeOnNelvoPassPurchase() => OnNelvoPassPurchase?.Invoke();
    public static void InvokeOnPremiumPassPurchase() => OnPremiumPassPurchased?.Invoke();
    public static void InvokeOnBannerLoaded() => OnBannerLoaded?.Invoke();

    /// <summary>Reports a step of the start. There is no event for it, since only the statistics need it.</summary>
    public static void InvokeOnStartupFunnelStepOpened(int stepNo) => ServiceLocator.Get<IAppCycleAnalyticsService>()?.SendStartupFunnelStat(stepNo);
}
