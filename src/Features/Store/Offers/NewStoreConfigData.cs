using Data.DataBaseNS;

namespace Nelvora.Features.Store.Offers;

/// <summary>The products that the store shows.</summary>
public sealed class NewStoreConfigDataModel : DataModel
{
    public bool isNewStoreEnable, isDecreasingOrder;

    /// <summary>In the order in which the player comes to them.</summary>
    public List<StorePackageModel>? packages;
    public List<string>? poorBanList, dolphinBanList, whaleBanList;
    public bool isSaleDiscountEnable, isCoinMoreTextEnable;
    public List<CoinMoreTextModel>? coinMoreTextModelList;

    public IEnumerable<string> GetPackageIds() => (packages ?? []).Select(static package => package?.id).OfType<string>();
    public StorePackageModel? GetStorePackageModelWithId(string id) => id.Length == 0 ? null : packages?.Find(package => package?.id == id);
    public string GetCoinMoreTextWithId(string id) => coinMoreTextModelList?.Find(text => text.id == id && text.moreText != null)?.moreText ?? "";
}

/// <summary>The shelves around one special offer. Candidates for a mark come in the order of their rank.</summary>
public sealed class StorePackageModel
{
    /// <summary>The special offer that it belongs to.</summary>
    public string? id;
    public List<string>? largeInAppList, mediumInAppList, smallInAppList;
    public List<string>? bestOfferBundleList, popularOfferBundleList, bestOfferCoinList, popularOfferCoinList;
}

public sealed class CoinMoreTextModel
{
    public string? id, moreText;
}

[LoadedAtStart(54), Configured("NewStoreConfigDataModel")]
public sealed class NewStoreConfigData : ConfigurationData<NewStoreConfigDataModel, NewStoreConfigData>;
