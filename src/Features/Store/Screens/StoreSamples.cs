/*
 * Builds sample scenes of the three stores from made-up offers, without services or player data
 * for the offers themselves. Each sample makes rows through the internal Build of a store, and
 * Fill hands them straight to StoreScreen.Show, passing by Activate and with it sales and reports.
 * Treasure and Offers supply the packs, and the inSale flag has to reach both the offers and Fill
 * for prices and pennants to agree.
 */
using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Features.Store.Layout;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Sales;
using Nelvora.Game.Purchases.Popups;

namespace Nelvora.Features.Store.Screens;

/// <summary>The three stores with something on their shelves.</summary>
public static class StoreSamples
{
    [Sample("store")]
    public static SceneObject Usual() => Fill(new NewStorePopUp(), Rows(inSale: false));

    [Sample("store sale")]
    public static SceneObject Sale() => Fill(new NewStorePopUp(), Rows(inSale: true), inSale: true);

    [Sample("store dynamic")]
    public static SceneObject Dynamic()
    {
        // Here one popup both builds the rows and shows them. Take(5) gives the four bundles and
        // the smallest coin pack.
        var popup = new DynamicStorePopUp();
        return Fill(popup, [popup.Build(Treasure(inSale: false)), .. Offers(inSale: false).Take(5).Select(popup.Build)]);
    }

    [Sample("store older")]
    public static SceneObject Older()
    {
        var popup = new StorePopUp();
        // Skips the first bundle and takes four: three bundles and the smallest coin pack.
        return Fill(popup, [popup.Build(Treasure(inSale: false)), .. Offers(inSale: false).Skip(1).Take(4).Select(popup.Build)]);
    }

    private static List<SceneObject> Rows(bool inSale)
    {
        // This popup merely builds; Fill shows the rows in another one. Construct hasn't run, so
        // its list of passes is still empty and the large row becomes an offer tile instead of a
        // banner.
        var (popup, offers) = (new NewStorePopUp(), Offers(inSale));
        // The slices follow the order in Offers: of its seven entries, 0 and 1 share a shelf, 2
        // and 3 the next, and the coin packs 4 to 6 the small one.
        var rows = popup.Build(
        [
            new(NewStoreRowElementType.Large, Treasure(inSale)), new(NewStoreRowElementType.Medium, [.. offers.Take(2)]),
            new(NewStoreRowElementType.Medium, [.. offers.Skip(2).Take(2)]), new(NewStoreRowElementType.Small, [.. offers.Skip(4)]),
        ]);
        // Placed below the large row. The fixed 100800 seconds are 28 hours, so the timer needs no
        // sale service.
        if (inSale)
            rows.Insert(1, new NewStoreSaleTimer(static () => 100800).SceneObject);
        return rows;
    }

    private static SceneObject Fill(StoreScreen screen, List<SceneObject> rows, bool inSale = false)
    {
        // The link for more does nothing when tapped, as no service could supply further offers.
        screen.Show([.. rows, StoreScreen.MoreLink(static () => { })], inSale);
        return screen.SceneObject;
    }

    /// <summary>
    /// The type SpecialOffer is what makes the dynamic store choose its large tile; in the usual
    /// store the kind of the row decides.
    /// </summary>
    private static InAppBundleParam Treasure(bool inSale) => Offer("Treasure Bundle", "$9.99", 1500, CoinSpriteType.XXLarge,
        inSale, Life(6), Booster(BoosterType.TimeFreeze, 3), Booster(BoosterType.Magnet, 3), Booster(BoosterType.Compass, 3)) with
    {
        IsSpecialOffer = true,
        InAppType = InAppType.SpecialOffer,
    };

    /// <summary>
    /// Rows, Dynamic and Older pick from this array by position, so a new or moved entry changes
    /// what they show.
    /// </summary>
    private static InAppBundleParam[] Offers(bool inSale) =>
    [
        Offer(
            "Picnic Bundle", "$4.99", 600, CoinSpriteType.Small, inSale, Life(1),
            Booster(BoosterType.TimeFreeze, 1), Booster(BoosterType.Compass, 1)),
        Offer(
            "Party Bundle", "$8.99", 1200, CoinSpriteType.Medium, inSale, Life(3), Booster(BoosterType.TimeFreeze, 2),
            Booster(BoosterType.Magnet, 2)) with { OfferParam = new() { IsPopularOffer = true } },
        Offer(
            "Explorer Bundle", "$12.99", 1800, CoinSpriteType.Large, inSale, Life(4), Booster(BoosterType.Compass, 4),
            Booster(BoosterType.SizeIncrease, 2), Booster(BoosterType.Magnet, 2)) with { AdvantageText = "15%" },
        Offer("Winter Bundle", "$16.99", 2600, CoinSpriteType.XLarge, inSale, Life(6), Booster(BoosterType.TimeFreeze, 6)) with
        {
            OfferParam = new() { IsBestOffer = true },
        },
        Offer("Coins", "$0.99", 100, CoinSpriteType.XSmall, inSale),
        Offer("Coins", "$1.99", 220, CoinSpriteType.Small, inSale),
        Offer("Coins", "$3.99", 480, CoinSpriteType.Medium, inSale) with { AdvantageText = "20%" },
    ];

    /// <summary>
    /// The name also serves as id, so the three coin packs share "Coins". The last argument of
    /// SaleParam returns amounts unchanged, without any rounding.
    /// </summary>
    private static InAppBundleParam Offer(string name, string price, int coins, CoinSpriteType picture, bool inSale, params List<GiftData> rewards) =>
        new()
        {
            ID = name,
            LocalizationNameKey = name,
            Price = price,
            CoinSpriteType = picture,
            SaleParam = new(inSale, coins, 2, static amount => amount),
            Rewards = rewards,
        };

    /// <summary>
    /// Unlimited life is measured in seconds: 6 hours become 21600.
    /// </summary>
    private static GiftData Life(int hours) => new(hours * 3600, 0, GiftType.LimitlessLife);
    /// <summary>
    /// The amount comes first, and the kind of booster follows as a number.
    /// </summary>
    private static GiftData Booster(BoosterType booster, int amount) => new(amount, (int)booster, GiftType.Booster);
}
