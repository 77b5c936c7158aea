using Data.DataBaseNS;
using DefaultNamespace;
using FeatureToggles.Runtime;

namespace Nelvora.Features.Store.Offers;

/// <summary>The store's rules: which products a player sees, which of them stand out, and which special offer comes next.</summary>
public interface INewStoreService
{
    bool IsNewStoreEnable();
    bool IsDynamicStoreEnable();
    bool IsCoinMoreTextEnable();
    string GetCoinMoreTextWithId(string id);

    /// <summary>Returns null for an unknown package.</summary>
    StorePackageModel? GetPackage(string starterPackageId);

    /// <summary>The special offer after the last one that was bought; empty without any.</summary>
    string CalculateStarterPackageCluster(IReadOnlyList<BuyHistoryItem> history);

    /// <summary>The same for the offers of the dynamic store. A player who hasn't bought anything for long gets an earlier offer.</summary>
    string CalculateDynamicFunnelId(
        IReadOnlyList<BuyHistoryItem> history, DateTime today, IReadOnlyList<string> funnel, int resetHours, int resetAmount);
    string GetStoreVersion();
}

public sealed class NewStoreService(IConfigDefaultsService toggles) : INewStoreService
{
    private static NewStoreConfigDataModel Config => NewStoreConfigData.Instance.model;

    public bool IsNewStoreEnable() => Config.isNewStoreEnable;
    public bool IsDynamicStoreEnable() => toggles.GetToggle("storeV2");
    public bool IsCoinMoreTextEnable() => Config.isCoinMoreTextEnable;
    public string GetCoinMoreTextWithId(string id) => Config.GetCoinMoreTextWithId(id);
    public StorePackageModel? GetPackage(string starterPackageId) => Config.GetStorePackageModelWithId(starterPackageId);
    public string GetStoreVersion() => IsDynamicStoreEnable() ? "V2" : "V1";

    public string CalculateStarterPackageCluster(IReadOnlyList<BuyHistoryItem> history)
    {
        var packages = Config.GetPackageIds().ToList();
        return packages.Count == 0 ? "" : FindNextSpecialOfferId(packages, LastSpecialOffer(history)) ?? "";
    }

    public string CalculateDynamicFunnelId(
        IReadOnlyList<BuyHistoryItem> history, DateTime today, IReadOnlyList<string> funnel, int resetHours, int resetAmount)
    {
        var last = LastSpecialOffer(history);
        if (funnel.Count == 0)
            return last;
        var bought = history.Count(static item => item.inAppModel is { IsSpecialOffer: true });
        var place = last.Length > 0 && !funnel.Contains(last)
            ? Math.Min(bought, funnel.Count - 1)
            : IndexOf(funnel, FindNextSpecialOfferId(funnel, last) ?? "");
        var lastPurchase = history.LastOrDefault(item => last.Length > 0 && item.inAppModel?.Id == last);
        if (lastPurchase != null && (int)today.ToLocalTime().Since(lastPurchase.dateTime.ToLocalTime()).TotalHours >= resetHours)
            // A player who has bought an offer never sees the very first one again.
            place = Math.Min(Math.Max(bought > 0 ? 1 : 0, place - resetAmount), funnel.Count - 1);
        return funnel[place];
    }

    /// <summary>The first of the candidates that the player sees.</summary>
    public static string Choose(IReadOnlyList<string>? candidates, IReadOnlyCollection<string> shown) =>
        candidates?.FirstOrDefault(shown.Contains) ?? "";

    private static string LastSpecialOffer(IReadOnlyList<BuyHistoryItem> history) =>
        history.LastOrDefault(static item => item.inAppModel is { IsSpecialOffer: true, Id.Length: > 0 })?.inAppModel.Id ?? "";

    /// <summary>After the last offer, the chain stays there. An offer that isn't part of it leads to its beginning.</summary>
    private static string? FindNextSpecialOfferId(IReadOnlyList<string> chain, string bought)
    {
        var place = bought.Length == 0 ? -1 : IndexOf(chain, bought);
        return place < 0 ? chain[0] : chain[Math.Min(place + 1, chain.Count - 1)];
    }

    private static int IndexOf(IReadOnlyList<string> chain, string id)
    {
        for (var i = 0; i < chain.Count; i++)
            if (chain[i] == id)
                return i;
        return -1;
    }
}

[RootInstaller]
public sealed class StoreOffersInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<NewStoreService>().AsInterfaces().Single();
        container.Bind<InAppModelConverterService>().AsInterfaces().Single();
    }
}
