using Data;

namespace Nelvora.Features.Store.Dynamic;

/// <summary>Everything that the dynamic store shows. All of it comes from the backend. Only used if <c>storeV2</c> is true.</summary>
public sealed class DynamicStoreConfigDisplayDataModel
{
    /// <summary>Special offers that follow one another.</summary>
    public List<FunnelOffersModel> funnelOffers = [];

    /// <summary>Only the first entry is used.</summary>
    public List<FunnelSettingsModel> funnelSettings = [];
    public List<DynamicStorePackageModel> packs = [];
    public List<StoreDisplayModel> storeDisplay = [];
}

public sealed class FunnelOffersModel
{
    public int index;
    public string packId = "";
}

public sealed class FunnelSettingsModel
{
    /// <summary>How many offers earlier the player gets after a long time without a purchase.</summary>
    public int funnelOfferRecourse;
    public int funnelResetHours;
}

public sealed class DynamicStorePackageModel
{
    public string packId = "", sku = "", localizationKey = "";

    /// <summary>The coins first.</summary>
    public List<GiftData> giftItems = [];
}

/// <summary>How a pack is shown. Its kind and its label are the text for searches.</summary>
public sealed class StoreDisplayModel
{
    public string? labelOfferWith, moreText, packId;
    public string offerType = "";
}
