using Modules.InApp.Scripts;
using Modules.NelvoPass.Scripts.Logic;
using Nelvora.Features.WeeklyPass.Offers;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Features.WeeklyPass.Screens;
using Nelvora.Game.LevelScreens.Offers;
using Quillfen.Nelvora.Iap;

namespace Modules.NelvoPassPremium.Scripts.UI;

/// <summary>
/// The offer of the weekly pass to a player who is about to lose a level. Buying it continues the level.
/// Only used if <c>NelvoPassConfigData.enabled</c> is true.
/// </summary>
public sealed class NelvoPassFailScreenItem(NelvoPassController pass, WeeklyPassScreens screens, IIapService products) : ILevelPassOffer
{
    public ILevelOffer? Find() => pass.IsEligibleForPurchase && (pass.IsPremiumNext ? pass.PremiumProduct : pass.Product) is { } product
        ? new Offer(
            product, (float)products.GetDollarEquivalent(product.id!), pass.PremiumProduct,
            () => NelvoPassBundleViewer.Of(pass, screens, NelvoPassPurchasePopUpOpenReason.FailScreen, 900))
        : null;

    private sealed record Offer(InAppModel Product, float DollarPrice, InAppModel? Premium, Func<SceneObject> Create) : ILevelOffer
    {
        public SceneObject CreateTile() => Create();
    }
}
