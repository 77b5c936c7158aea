using FeatureToggles.Runtime;
using Modules.InApp.Scripts;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.LevelScreens.Offers;

/// <summary>An offer, and the kind that the configuration has asked for: another kind may have taken its place.</summary>
public sealed record LevelOfferChoice(ILevelOffer Offer, string OfferToggle)
{
    public AreYouSureBundleAnalyticsData GetAnalyticsData() => new()
    {
        OfferToggle = OfferToggle,
        ProductID = Offer.Product.id,
        SKU = Offer.Product.id,
        ProductName = Offer.Product.name,
        Price = (float)Offer.Product.localizedPrice,
        PricePointUSD = Offer.DollarPrice,
        Currency = Offer.Product.isoCurrencyCode,
        Source = "AreYouSurePopUp",
        GiftData = Offer.Product.giftData,
    };
}

/// <summary>Chooses what is offered below the question whether to give a level up.</summary>
public sealed class AreYouSureBannerService(IConfigDefaultsService defaults, ILevelPassOffer[] passes, ILevelOffers? offers = null)
{
    private const string Pass = "nelvo_pass";

    public LevelOfferChoice? Choose()
    {
        var wanted = defaults.GetClientDefault("are_you_sure_bottom_banner_offer", Pass);
        var pass = passes.Select(static pass => pass.Find()).FirstOrDefault(static offer => offer != null);
        var special = offers?.Find(InAppType.SpecialOffer);
        return (wanted == Pass ? pass ?? special : special ?? pass) is { } offer ? new LevelOfferChoice(offer, wanted) : null;
    }

    public ILevelOffer? NextSpecialOffer() => offers?.Find(InAppType.SpecialOffer);
}

[RootInstaller]
public sealed class AreYouSureBannerServiceInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<AreYouSureBannerService>().Single();
}
