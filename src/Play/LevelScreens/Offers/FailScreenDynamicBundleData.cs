using Modules.InApp.Scripts;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.LevelScreens.Offers;

/// <summary>The offer for a player who is about to lose a level.</summary>
public sealed record FailScreenDynamicBundleData
{
    public ILevelOffer? CurrentInAppBundle { get; init; }

    /// <summary>The configured kind, as written there. It is reported even if another kind has replaced it.</summary>
    public string InAppTypeToggleString { get; init; } = "";
    public InAppType InAppTypeToggle { get; init; }
    public bool IsNelvoPassAvailable { get; init; }
    public InAppModel? InAppModel => CurrentInAppBundle?.Product;

    public AreYouSureBundleAnalyticsData GetAreYouSureAnalyticsData() => new()
    {
        OfferToggle = InAppTypeToggleString,
        ProductID = InAppModel?.id,
        SKU = InAppModel?.id,
        ProductName = InAppModel?.name,
        Price = (float)(InAppModel?.localizedPrice ?? 0),
        PricePointUSD = CurrentInAppBundle?.DollarPrice ?? 0,
        Currency = InAppModel?.isoCurrencyCode,
        Source = "AreYouSurePopUp",
        GiftData = InAppModel?.giftData,
    };
}
