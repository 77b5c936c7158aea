/*
 * Decides whether a lost level may offer the pass, and builds the tile for it. Find checks the
 * game state, the connection, the pass and the product, and returns null as soon as one doesn't
 * fit. Otherwise it returns an offer whose tile is made only when CreateTile is called.
 */
using Modules.InApp.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Offers the pass after a lost level, if buying it continues the level.</summary>
public sealed class BundleBannerController(
    INelvoPassEventsManager events, IIapService products, IAssetManager assets, IOfflineService offline, IGameStateManager gameState, ILogger logger)
    : ILevelPassOffer
{
    public ILevelOffer? Find()
    {
        // The order matters: the product is looked up by the SKU of the pass found just before. A
        // product that is missing or can't be bought now ends the search as well.
        if (gameState.GameState == GameState.DAILYQUEST
            || offline.IsOffline
            || gameState.FailReason is not ("out_of_space" or "bomb_went_off" or "out_of_time")
            || events.GetMostPriorityPurchasableEvent() is not { } pass
            || products.GetInAppModel(pass.Data.Settings.PassOfferSKU) is not { availableToPurchase: true } product)
            return null;
        // Either perk pictures or a paid reward in the first mission is enough. Only when both are
        // missing is there nothing to show.
        if (pass.Assets.NelvoPassPerkImages.Count == 0 && NelvoPassUtils.GetPaidRewardsForMissionIndex(pass.Data, 0) == null)
        {
            logger.Error("Failed to show banner, perks or chest might have unsupported configurations.", NelvoPassLiveOpConst.Tag);
            return null;
        }
        // The price is fixed now, but the fail reason is read when the tile is made.
        return new Offer(product, (float)products.GetDollarEquivalent(product.id!), () => Create(pass, gameState.FailReason));
    }

    private SceneObject Create(NelvoPassEventsData pass, string failReason)
    {
        // A copy, because the store banner reads the same pictures from the pass and must keep its
        // own ticket.
        var perks = pass.Assets.NelvoPassPerkImages.ToDictionary(static perk => perk.Key, static perk => perk.Value);
        // Over the board it needs a picture of its own.
        if (perks.ContainsKey(NelvoPassLiveOpConst.DailyPuzzleTicketPerk) && pass.Assets.DailyPuzzleTicketAysAsset is { } ticket)
            perks[NelvoPassLiveOpConst.DailyPuzzleTicketPerk] = ticket;
        return BannerPlace<NelvoPassBannerView>.Of(
            NelvoPassBannerView.Width,
            Pieces.OfferHeight,
            new(assets, logger, pass.Assets.AreYouSureBanner, banner => banner.Initialize(pass.Data.EventId, perks, failReason, logger)));
    }

    private sealed record Offer(InAppModel Product, float DollarPrice, Func<SceneObject> Create) : ILevelOffer
    {
        public SceneObject CreateTile() => Create();
    }
}
