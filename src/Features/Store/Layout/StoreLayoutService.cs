using Data.DataBaseNS;
using Nelvora.Features.Store.Offers;

namespace Nelvora.Features.Store.Layout;

/// <summary>The products of one visit, and those that stand out.</summary>
public sealed record StorePackageParam
{
    public IReadOnlyList<string> LargeInAppList { get; init; } = [];
    public IReadOnlyList<string> MediumInAppList { get; init; } = [];
    public IReadOnlyList<string> SmallInAppList { get; init; } = [];
    public IReadOnlyCollection<string> BestOffers { get; init; } = [];
    public IReadOnlyCollection<string> PopularOffers { get; init; } = [];
}

/// <summary>Which products the store shows, and in which order.</summary>
public interface IStoreLayoutService
{
    /// <param name="history">What the player has bought.</param>
    /// <param name="seasonPass">Its product, if it can be bought now.</param>
    /// <param name="weeklyPass">The same. It is only shown where the package names it, and while there is no season pass.</param>
    void FetchStorePackageData(IReadOnlyList<BuyHistoryItem> history, string? seasonPass, string? weeklyPass);
    List<InAppBundleParam> GetPreviewBundleParams();
    List<InAppBundleParam> GetAllBundleParams();

    /// <summary>Depending on the number of tiles in a row.</summary>
    List<StoreRow> Arrange(List<InAppBundleParam> offers, bool inSale);
}

public sealed class StoreLayoutService(INewStoreService store, IInAppModelConverterService converter) : IStoreLayoutService
{
    /// <summary>A package may name a pass that can't be bought now.</summary>
    private const string Pass = "nelvopass";

    private StorePackageParam storePackageParam = new();

    public void FetchStorePackageData(IReadOnlyList<BuyHistoryItem> history, string? seasonPass, string? weeklyPass)
    {
        var package = store.GetPackage(store.CalculateStarterPackageCluster(history)) ?? new();
        // Copies, since the lists belong to the configuration and this visit's changes must not stay there.
        var (large, medium, small) = (Copy(package.largeInAppList), Copy(package.mediumInAppList), Copy(package.smallInAppList));
        var namesPass = large.RemoveAll(static id => id.Contains(Pass)) > 0;
        // A package may also name a season's pass that is no longer sold.
        large.RemoveAll(static id => !StoreData.NewInAppModels.ContainsKey(id));
        if ((seasonPass ?? (namesPass ? weeklyPass : null)) is { } pass)
            large.Add(pass);
        large.Sort(StringComparer.Ordinal);
        storePackageParam = new()
        {
            LargeInAppList = large,
            MediumInAppList = medium,
            SmallInAppList = small,
            BestOffers = [NewStoreService.Choose(package.bestOfferBundleList, medium), NewStoreService.Choose(package.bestOfferCoinList, small)],
            PopularOffers =
                [NewStoreService.Choose(package.popularOfferBundleList, medium), NewStoreService.Choose(package.popularOfferCoinList, small)],
        };
    }

    public List<InAppBundleParam> GetPreviewBundleParams() =>
        SelectBestAndPopularOffer(StoreLayoutCalculator.CalculatePreviewStoreLayout(
            storePackageParam.LargeInAppList, storePackageParam.MediumInAppList, storePackageParam.SmallInAppList));

    public List<InAppBundleParam> GetAllBundleParams() =>
        SortElements(SelectBestAndPopularOffer(
            [.. storePackageParam.LargeInAppList, .. storePackageParam.MediumInAppList, .. storePackageParam.SmallInAppList]));

    public List<StoreRow> Arrange(List<InAppBundleParam> offers, bool inSale) => StoreRows.Arrange(offers, storePackageParam, inSale);

    /// <summary>Sorted within their kind. Special offers keep their place, and nothing moves past them.</summary>
    internal static List<InAppBundleParam> SortElements(List<InAppBundleParam> offers)
    {
        for (var isSorted = false; !isSorted;)
        {
            isSorted = true;
            for (var i = 1; i < offers.Count; i++)
            {
                var (before, after) = (offers[i - 1], offers[i]);
                if (before.IsSpecialOffer || after.IsSpecialOffer || before.InAppType != after.InAppType || before.Order <= after.Order)
                    continue;
                offers[i - 1] = after;
                offers[i] = before;
                isSorted = false;
            }
        }
        return offers;
    }

    private List<InAppBundleParam> SelectBestAndPopularOffer(List<string> ids)
    {
        var offers = converter.GetInAppBundleParams(ids);
        foreach (var offer in offers)
        {
            offer.OfferParam.IsBestOffer = storePackageParam.BestOffers.Contains(offer.ID);
            offer.OfferParam.IsPopularOffer = storePackageParam.PopularOffers.Contains(offer.ID);
        }
        return offers;
    }

    private static List<string> Copy(List<string>? ids) => [.. ids ?? []];
}

[RootInstaller]
public sealed class StoreLayoutInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<StoreLayoutService>().AsInterfaces();
}
