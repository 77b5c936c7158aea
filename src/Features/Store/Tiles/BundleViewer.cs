/*
 * Builds the scene objects for store offers in four formats, Large, Medium, Small and Wide, and
 * lines them up on a Shelf. Each format reads the offer's coins, gifts, sale and marks and places
 * its parts around the tile's middle, with y growing upwards. IsCheaper steers most differences:
 * it decides whether the former amount appears, how the amount is styled and which mark is left.
 * Medium, Small and Wide pass through WithMark at the end, while Large puts its marks on its own
 * face. Nothing is kept between calls; a press on the button runs the buy action that the caller
 * gave.
 */
using System.Globalization;
using Modules.Gift.Scripts;
using Nelvora.Engine.Drawing;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Purchases.Popups;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Tiles;

/// <summary>How the store shows what it sells. Only the best has a golden frame.</summary>
public static class BundleViewer
{
    public const float Width = 1045;
    /// <summary>
    /// RoomForMarks follows from the marks: one is 56 high and its middle is 7 above the tile's
    /// edge, so it sticks out by 28 + 7 = 35, just under 36. Change these numbers together.
    /// </summary>
    private const float LargeHeight = 512, SmallHeight = 352, WideHeight = 344, MarkWidth = 280,
        SmallWidth = 332, DoubleMarkWidth = 440, RoomForMarks = 36, MarkHeight = 56;

    public static SceneObject Large(InAppBundleParam offer, Action buy)
    {
        // During a sale the former amount takes the place of the coin icon, so the row holds two
        // things either way and the new amount is limited to 270 instead of 380.
        var tile = Treasure(Width, LargeHeight,
            Coins(offer, 410).At(-252, -26), Twinkles(400, 330).At(-252, -10),
            IsCheaper(offer)
                ? Row(24, FormerAmountOf(offer, Pink, 76), Hugging(Label(AmountOf(offer), Raised.At(100), 0), 270)).At(226, 126)
                : Row(14, Icon("coin", 96).SceneObject, Hugging(Label(AmountOf(offer), RibbonWords.At(100), 0), 380)).At(230, 126),
            GiftPlate(offer, 464, 80).At(230, -8),
            Button(offer.Price, buy, Green, 464, 132).At(230, -156), Gleam(464, 117).At(230, -148),
            Ribbon(offer.LocalizationNameKey, 690, Orange, 122).At(0, 249));
        if (HasAdvantage(offer))
            tile.Add(Mark(AdvantageOf(offer), Red).At(-252, -184));
        // MarkOf is read directly here, so this tile shows the word for the sale on its star,
        // unlike the tiles that use WithMark.
        if (MarkOf(offer) is { Words: var words })
            tile.Add(SaleStar(Label(words, RibbonWords.On(Red).At(58), 172, lines: 2), 210).At(-426, 170));
        return tile;
    }

    public static SceneObject Medium(InAppBundleParam offer, Action buy)
    {
        // The floor divides the coins above from the gifts and the button below: 244 - 530 / 2 =
        // -21. Coins of 196 with their middle at floor + 106 = 85 end at -13, just above it. The
        // column for the amounts reaches from -20 to 220, to the right of the coins, which end at
        // -42.
        const float width = 512, height = 530, foot = 244, floor = foot - height / 2, coins = 196, column = 240, columnMiddle = 100;
        var (isCheaper, face) = (IsCheaper(offer), FaceOf(offer));
        // During a sale the amount is smaller and 34 lower, which makes room for the former amount
        // that is added above it at floor + 148.
        var tile = Ware(face, width, height, height - foot - 15,
            Glow(260).At(-140, floor + 106), Coins(offer, coins).At(-140, floor + 106),
            Label(offer.LocalizationNameKey, RibbonWords.On(face), width - 80).At(0, height / 2 - 58),
            Label(AmountOf(offer), AmountStyle(offer).At(isCheaper ? 86 : 100), column).At(columnMiddle, floor + (isCheaper ? 64 : 98)),
            Gifts(offer, width - 60, 66).At(0, floor - 60),
            Button(offer.Price, buy, Green, 424, 112).At(0, 69 - height / 2));
        AddFormerAmount(tile, offer, face, new Vector2(columnMiddle, floor + 148), column);
        return WithMark(tile, offer, height);
    }

    public static SceneObject Small(InAppBundleParam offer, Action buy)
    {
        // The former amount needs a line of its own, so the tile grows from 352 to 432. The coins
        // are placed from the top and the rest from the bottom, so the extra 80 opens between
        // them, where the former amount goes at floor + 226.
        var height = IsCheaper(offer) ? SmallHeight + 80 : SmallHeight;
        var floor = -height / 2;
        var tile = Ware(Sky, SmallWidth, height, height - 118,
            Coins(offer, 134).At(0, height / 2 - 92),
            Label(AmountOf(offer), AmountStyle(offer).At(66), SmallWidth - 50).At(0, floor + 160),
            Button(offer.Price, buy, Green, 280, 96).At(0, floor + 60));
        AddFormerAmount(tile, offer, Sky, new Vector2(0, floor + 226), SmallWidth - 50);
        return WithMark(tile, offer, height, SmallWidth);
    }

    /// <summary>Alone in its row.</summary>
    public static SceneObject Wide(InAppBundleParam offer, Action buy, string? picture = null, SceneObject? button = null)
    {
        // These two flags choose the layout. The title is at 102 with gifts, at 54 with coins
        // alone and at 0 with neither, and the plate of gifts moves up from -84 to -30 when there
        // is no row of coins above it.
        var (hasCoins, hasMore) = (offer.SaleParam.CoinAmount > 0, offer.Rewards.Count > 0);
        // Being special comes before the colour of the coins, and an offer without gifts is plain
        // Sky.
        var face = offer.IsSpecialOffer ? Pink : hasMore ? FaceOf(offer) : Sky;
        const float column = 420, columnMiddle = -40;
        var height = hasMore ? WideHeight : 250;
        // The column reaches from -250 to 170. It fits between a picture of 240, which ends at
        // -258, and a button of 300, which begins at 180, so widening one of them needs a look at
        // the others. A button given by the caller replaces the one that runs buy.
        var tile = Ware(face, Width, height, height - 30,
            (picture == null ? Coins(offer, hasMore ? 240 : 210) : Icon(picture, 190).SceneObject).At(-378, 0),
            Label(offer.LocalizationNameKey, face.IsPale ? Ink : RibbonWords.On(face), column).At(columnMiddle, hasMore ? 102 : hasCoins ? 54 : 0),
            GiftPlate(offer, column).At(columnMiddle, hasCoins ? -84 : -30),
            (button ?? Button(offer.Price, buy, Green, 300, 124).SceneObject).At(330, 0));
        if (hasCoins)
        {
            var amount = Hugging(Label(AmountOf(offer), AmountStyle(offer).At(78), 0), 280);
            var amounts = IsCheaper(offer) ? Row(18, SaleOf(offer, face, 62), amount) : Row(0, amount);
            tile.Add(amounts.Add(new FittingWidth(column - 20)).At(columnMiddle, hasMore ? 32 : -24));
        }
        return WithMark(tile, offer, height);
    }

    /// <summary>Tiles from the left; one that isn't full stands in the middle. All have room for marks, so their gaps are equal.</summary>
    public static SceneObject Shelf(IEnumerable<InAppBundleParam> offers, Func<InAppBundleParam, SceneObject> tile)
    {
        // The offers are needed several times, so they are read into a list once. There must be at
        // least one: both Max and all[0] throw on an empty list.
        var all = offers.ToList();
        SceneObject[] tiles = [.. all.Select(tile)];
        var height = tiles.Max(static tile => Placing.RectOf(tile).SizeDelta.Y);
        // The large one has its mark on its face.
        var isLarge = height >= LargeHeight && Placing.RectOf(tiles[0]).SizeDelta.X >= Width;
        // A shelf of small tiles is 352 + 36 = 388 high, and the row stands at its bottom, so the
        // spare height is above the tiles. The test for the large tile needs both sizes, since
        // Medium is higher than 512 but narrow, and Wide is broad but low.
        var shelf = Group(Width, height + (isLarge ? 0 : RoomForMarks));
        // The sum of the letters' codes, 195 for "ab", is the same in every run, which a string's
        // hash code would not be.
        shelf.Add(ShopShelf(first: all[0].ID.Sum(static letter => letter)));
        shelf.Add(Row(21, tiles).Bottom(0));
        return shelf;
    }

    /// <summary>Each heap of coins has its own colour, so that bundles beside each other differ at a glance.</summary>
    private static Look FaceOf(InAppBundleParam offer) => offer.CoinSpriteType switch
    {
        CoinSpriteType.XSmall or CoinSpriteType.Small => Leaf,
        CoinSpriteType.Medium => Berry,
        CoinSpriteType.Large => Violet,
        CoinSpriteType.XLarge => Ice,
        CoinSpriteType.XXLarge => CoinPictures.NeedsRoyalChest(offer.SaleParam.OldCoinAmount) ? Lagoon : Plum,
    };

    /// <summary>What comes with the coins, on a plate of its own.</summary>
    private static SceneObject GiftPlate(InAppBundleParam offer, float most, float picture = 66)
    {
        // An empty group instead of null lets callers place the result without a check.
        if (offer.Rewards.Count == 0)
            return Group(0, 0);
        var gifts = Gifts(offer, most, picture);
        // This relies on Gifts returning a row that has a LayoutGroup. The padding keeps the gifts
        // off the edges of the card, which is added to the same object.
        gifts.Get<LayoutGroup>()!.Padding = new Margins(28, 6, 28, 2);
        gifts.Add(new Image { Sprite = Surfaces.Card(Cream, 36), Mode = ImageMode.Sliced });
        return gifts;
    }

    /// <summary>The row is as wide as its amounts are in the player's language.</summary>
    private static SceneObject Gifts(InAppBundleParam offer, float most, float picture)
    {
        // Limits the width of a single amount, while the parameter most limits the whole row.
        const float amount = 150;
        // There is no room for gaps between a number and its unit.
        var gifts = Row(picture * 0.45f, [.. offer.Rewards.Select(gift => Column(-8, Icon(GiftPictures.Of(gift), picture).SceneObject,
            Hugging(Label(GiftPictures.AmountOf(gift).Replace(" ", ""), Ink.At(50), 0), amount).SceneObject))]);
        gifts.Add(new FittingWidth(most));
        return gifts;
    }

    private static SceneObject Coins(InAppBundleParam offer, float size) => Icon(offer.Picture, size).SceneObject;

    /// <summary>
    /// An offer without coins gets an empty text, so that no tile shows a zero.
    /// </summary>
    private static string AmountOf(InAppBundleParam offer) =>
        offer.SaleParam.CoinAmount > 0 ? offer.SaleParam.CoinAmount.ToLocalizedIntFormatNumber("N0") : "";

    private static TextStyle AmountStyle(InAppBundleParam offer) => IsCheaper(offer) ? Raised : RibbonWords;

    private static void AddFormerAmount(SceneObject tile, InAppBundleParam offer, Look face, Vector2 place, float most)
    {
        if (IsCheaper(offer))
            tile.Add(SaleOf(offer, face, 58).Add(new FittingWidth(most)).At(place.X, place.Y));
    }

    /// <summary>The word for the sale, quietly beside the amount before it.</summary>
    private static SceneObject SaleOf(InAppBundleParam offer, Look face, float size) =>
        Row(14, Hugging(Label("SALE", (face.IsPale ? Ink : RibbonWords.On(face)).At(0.72f * size), 0), 170), FormerAmountOf(offer, face, size));

    /// <summary>The amount of coins before the sale.</summary>
    private static SceneObject FormerAmountOf(InAppBundleParam offer, Look face, float size) =>
        Former(offer.SaleParam.OldCoinAmount.ToLocalizedIntFormatNumber("N0"), face, size, 3.1f * size);

    /// <summary>
    /// The text may be empty but not null.
    /// </summary>
    private static bool HasAdvantage(InAppBundleParam offer) => offer.AdvantageText.Length > 0;

    /// <summary>How much more there is in it than in others of its price.</summary>
    private static string AdvantageOf(InAppBundleParam offer) =>
        $"{offer.AdvantageText} {LocalizationUtil.GetTranslation("MORE").ToLower(CultureInfo.CurrentCulture)}";

    /// <summary>True if the sale affects this offer. A sale adds coins, so offers without coins don't change.</summary>
    private static bool IsCheaper(InAppBundleParam offer) => offer.SaleParam is { InSale: true, OldCoinAmount: > 0 };

    /// <summary>During a sale, only what this offer has beside it is marked on the edge: the word for the sale stands beside the amounts.</summary>
    private static SceneObject WithMark(SceneObject tile, InAppBundleParam offer, float height, float most = DoubleMarkWidth)
    {
        var more = HasAdvantage(offer) ? AdvantageOf(offer) : null;
        // MarkOf would give the word for the sale to a cheaper offer, so it is skipped and only
        // the advantage is left. An offer that is popular and has the advantage "20%" shows both,
        // joined by a dot; during a sale it shows just the advantage, in red. The joined text
        // takes its first word already translated.
        var mark = (IsCheaper(offer) ? null : MarkOf(offer), more) switch
        {
            ({ } special, null) => Mark(special.Words, special.Look),
            ({ } special, _) => Mark($"{LocalizationUtil.GetTranslation(special.Words)} · {more}", special.Look, most),
            (null, { }) => Mark(more, Red),
            (null, null) => null,
        };
        return mark == null ? tile : tile.Add(mark.At(0, height / 2 + 7));
    }

    private static SceneObject Mark(string words, Look look, float width = MarkWidth) => Tag(words, width, look, MarkHeight).Whole;

    /// <summary>
    /// The first match wins: an offer that is both best and popular is marked as best. A special
    /// offer without coins keeps its own mark during a sale, because IsCheaper is false for it.
    /// </summary>
    private static (string Words, Look Look)? MarkOf(InAppBundleParam offer) =>
        IsCheaper(offer) ? ("SALE", Red)
        : offer.IsSpecialOffer ? ("SPECIAL OFFER", Red)
        : offer.OfferParam.IsBestOffer ? ("BEST OFFER", Orange)
        : offer.OfferParam.IsPopularOffer ? ("POPULAR", Blue)
        : null;
}
