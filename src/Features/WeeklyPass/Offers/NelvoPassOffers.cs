using Modules.InApp.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Features.WeeklyPass.Screens;
using Nelvora.Features.WeeklyPass.Week;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Iap;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Offers;

/// <summary>The weekly pass in the store.</summary>
public sealed class NelvoPassStoreItem(NelvoPassController pass, NelvoPassScreens screens) : IStoreBanner
{
    public SceneObject? Create(OpenStoreReason reason) => pass.IsEligibleForPurchase ? NelvoPassTile.Of(screens, NelvoPassPurchasePopUpOpenReason.Store, 1045, reason) : null;
}

/// <summary>The same for who may lose a level: buying it plays on.</summary>
public sealed class NelvoPassFailScreenItem(NelvoPassController pass, NelvoPassScreens screens, IIapService products) : ILevelPassOffer
{
    public ILevelOffer? Find() => pass.IsEligibleForPurchase && (pass.Week.isPurchased ? pass.PremiumProduct : pass.Product) is { } product
        ? new Offer(product, (float)products.GetDollarEquivalent(product.id!), pass.PremiumProduct, screens) : null;

    private sealed record Offer(InAppModel Product, float DollarPrice, InAppModel? Premium, NelvoPassScreens Screens) : ILevelOffer
    {
        public SceneObject CreateTile() => NelvoPassTile.Of(Screens, NelvoPassPurchasePopUpOpenReason.FailScreen, 900);
    }
}

internal static class NelvoPassTile
{
    private const float Height = 220;

    [Sample("weeklyPassTile")]
    public static SceneObject Sample() => Of(null, default, 900);

    public static SceneObject Of(NelvoPassScreens? screens, NelvoPassPurchasePopUpOpenReason from, float width, OpenStoreReason? store = null) => Card(Gold, width, Height,
        Icon("trophy", 160).Left(24),
        Group(380, Height, Label("NELVO_PASS_NAME", LargeInk, 380, align: -1).Top(24), Label("More rewards and 8 lives", Ink, 380, align: -1, lines: 2).Bottom(22)).Left(200),
        Button("Activate", () => Open(screens, from, store), Green, 290, 130).Right(24));

    private static void Open(NelvoPassScreens? screens, NelvoPassPurchasePopUpOpenReason from, OpenStoreReason? store)
    {
        screens?.OpenPurchase(from, store: store).Forget();
        if (from != NelvoPassPurchasePopUpOpenReason.FailScreen)
            return;
        SignalBus.Get<FailScreenPromotionBannerClickedSignal>().Invoke();
        SignalBus.Get<FailScreenNelvoPassPromotionImpressionSignal>().Invoke();
    }
}
