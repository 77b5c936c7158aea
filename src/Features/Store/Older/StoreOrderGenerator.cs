using Data.DataBaseNS;
using DefaultNamespace;
using Modules.InApp.Scripts;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Features.Store.Older;

public sealed record OrderedInAppModels(InAppModel[] bundleModels, InAppModel[] coinPackageModels, InAppModel[] specialBundleModels);

/// <summary>
/// Which products the older store shows. Each special offer that was bought leads to the next; three days without a purchase lead back by one.
/// Only used if <c>isNewStoreEnable</c> is false.
/// </summary>
public static class StoreOrderGenerator
{
    private const int DaysOfAStep = 3;

    public static OrderedInAppModels GenerateInAppOrders(IEnumerable<InAppModel> products)
    {
        var all = products.OrderBy(static product => product.order).ToList();
        return new(Of(InAppType.Bundle), Of(InAppType.CoinPack), [.. all.Where(static product => product.isSpecialOffer)]);

        InAppModel[] Of(InAppType type) => [.. all.Where(product => !product.isSpecialOffer && product.inAppType == type)];
    }

    /// <summary>After a recent purchase, the most expensive ones come first.</summary>
    public static (List<InAppModel> First4Offer, List<InAppModel> AllOffers) GetCurrentInAppModels(
        IReadOnlyDictionary<string, InAppModel> products, IReadOnlyList<BuyHistoryItem> history, bool hasStarterBundle)
    {
        var starter = hasStarterBundle ? 1 : 0;
        var (tier, isRecent) = history.Count == 0 && !hasStarterBundle ? (0, false) : FindTier(history, starter);
        var (bundles, coins, special) = GenerateInAppOrders(products.Values);
        List<InAppModel> first = [.. At(special, tier), .. At(bundles, tier), .. At(coins, tier + 1), .. At(coins, tier)];
        List<InAppModel> all =
        [
            .. At(special, tier), .. Rest(bundles),
            .. products.TryGetValue(StoreData.NoAdsProduct, out var noAds) ? [noAds] : Array.Empty<InAppModel>(), .. Rest(coins),
        ];
        return ([.. first.Distinct()], all);

        IEnumerable<InAppModel> Rest(InAppModel[] group) => isRecent ? group.Skip(starter).Reverse() : group.Skip(starter);
    }

    private static (int Tier, bool IsRecent) FindTier(IReadOnlyList<BuyHistoryItem> history, int starter)
    {
        var days = history.Count > 0 ? (int)TimeProvider.Current.Now.Since(history[^1].dateTime.ToLocalTime()).TotalDays : 0;
        var step = history.LastOrDefault(static bought => bought.inAppModel.IsSpecialOffer) is { } special ? special.inAppModel.Order + 1 : 0;
        return (Math.Max(starter, step - days / DaysOfAStep), days < DaysOfAStep);
    }

    /// <summary>Past the end the last one counts; an empty group has none.</summary>
    private static IEnumerable<InAppModel> At(InAppModel[] group, int place) => group.Length == 0 ? [] : [group[Math.Min(place, group.Length - 1)]];
}
