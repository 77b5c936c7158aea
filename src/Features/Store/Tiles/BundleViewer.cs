using System.Globalization;
using System.Numerics;
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Purchases.Popups;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Tiles;

/// <summary>How the store shows what it sells. Only the best has a golden frame and a green button.</summary>
public static class BundleViewer
{
    public const float Width = 1045, LargeHeight = 630, MediumHeight = 444, SmallHeight = 322, WideHeight = 270;
    private const float MarkWidth = 290, SaleWidth = 200, RoomForMarks = 30, MarkHeight = 68;

    /// <summary>So many fit beside the coins, and below them; more stand closer together.</summary>
    private const int RoomBeside = 4, RoomBelow = 5;
    private static readonly TextStyle OldAmount = SmallWords.At(40);

    public static SceneObject Large(InAppBundleParam offer, Action buy)
    {
        var tile = Treasure(Width, LargeHeight,
            Coins(offer, 420).At(-252, -48), Twinkles(380, 340).At(-252, -20),
            Row(14, Icon("coin", 96).SceneObject, Hugging(Label(AmountOf(offer), RibbonWords.At(100), 0), 380)).At(230, 116),
            Rewards(offer, 104, 14, isOnCards: true).At(230, -14),
            Button(offer.Price, buy, Green, 464, 156).At(230, -190), Gleam(464, 141, 50).At(230, -182),
            Ribbon(offer.LocalizationNameKey, 690, Orange, 122).At(0, 296));
        AddOldAmount(tile, offer, 1.6f, new Vector2(250, 184));
        AddAdvantage(tile, offer, 1.3f, new Vector2(-252, -226));
        if (IsCheaper(offer))
            tile.Add(SaleStar(Label("SALE", RibbonWords.On(Red).At(54), 150), 196).At(-426, 222));
        return tile;
    }

    public static SceneObject Medium(InAppBundleParam offer, Action buy)
    {
        const float width = 512, faceHeight = 304;
        var tile = Ware(Violet, width, MediumHeight, faceHeight,
            Label(offer.LocalizationNameKey, Words, width - 80).At(0, 172),
            Coins(offer, 132).At(-140, 86),
            Label(AmountOf(offer), RibbonWords.At(76), 280).At(74, IsCheaper(offer) ? 68 : 84),
            Rewards(offer, 84, 8, isOnCards: false).At(0, -24),
            Button(offer.Price, buy, Blue, 400, 104).At(0, -152));
        AddOldAmount(tile, offer, 0.9f, new Vector2(108, 128));
        AddAdvantage(tile, offer, 0.85f, new Vector2(-146, 40));
        return WithMark(tile, offer, MediumHeight);
    }

    public static SceneObject Small(InAppBundleParam offer, Action buy)
    {
        const float width = 332, faceHeight = 212;
        var tile = Ware(Sky, width, SmallHeight, faceHeight,
            Coins(offer, IsCheaper(offer) ? 124 : 146).At(IsCheaper(offer) ? -66 : 0, 74),
            Label(AmountOf(offer), Ink.At(58), width - 60).At(0, -20),
            Button(offer.Price, buy, Blue, 268, 84).At(0, -104));
        AddOldAmount(tile, offer, 1, new Vector2(74, 66));
        AddAdvantage(tile, offer, 0.8f, new Vector2(-66, 30));
        return WithMark(tile, offer, SmallHeight);
    }

    /// <summary>Alone in its row.</summary>
    public static SceneObject Wide(InAppBundleParam offer, Action buy, string? picture = null, SceneObject? button = null)
    {
        const float faceHeight = WideHeight - 30;
        var tile = Ware(offer.IsSpecialOffer ? Pink : offer.Rewards.Count > 0 ? Violet : Sky, Width, WideHeight, faceHeight,
            (picture == null ? Coins(offer, 210) : Icon(picture, 190).SceneObject).At(-386, 0),
            Label(offer.LocalizationNameKey, Words, 420).At(-60, 82),
            (button ?? Button(offer.Price, buy, offer.IsSpecialOffer ? Green : Blue, 300, 124).SceneObject).At(330, 0));
        if (offer.SaleParam.CoinAmount > 0)
            tile.Add(Label(AmountOf(offer), RibbonWords.At(72), 420).At(-60, offer.Rewards.Count > 0 ? 12 : -20));
        tile.Add(RewardsInLine(offer).At(-60, -66));
        AddOldAmount(tile, offer, 1, new Vector2(120, 14));
        AddAdvantage(tile, offer, 1, new Vector2(-386, -84));
        return WithMark(tile, offer, WideHeight);
    }

    /// <summary>A row of tiles, from the left; one that isn't full stands in the middle. Marks don't lie over the row above.</summary>
    public static SceneObject Shelf(float height, IEnumerable<InAppBundleParam> offers, Func<InAppBundleParam, SceneObject> tile)
    {
        var all = offers.ToList();
        var shelf = Group(Width, height + (height < LargeHeight && all.Exists(HasMark) ? RoomForMarks : 0));
        shelf.Add(Row(21, [.. all.Select(tile)]).Bottom(0));
        return shelf;
    }

    /// <summary>How much of something comes with the coins.</summary>
    private static SceneObject Rewards(InAppBundleParam offer, float size, float gap, bool isOnCards)
    {
        var row = RewardRow(offer, gap, isOnCards ? RoomBeside : RoomBelow);
        foreach (var gift in offer.Rewards)
        {
            var reward = isOnCards ? Card(Cream, size, size * 1.3f) : Group(size, size);
            reward.Add(Icon(GiftPictures.Of(gift), size * (isOnCards ? 0.74f : 0.9f)).At(0, isOnCards ? 20 : 16));
            reward.Add(Label(GiftPictures.AmountOf(gift), (isOnCards ? Ink : Number).At(42), isOnCards ? size - 12 : size + gap).At(0, isOnCards ? -42 : -30));
            row.Add(reward);
        }
        return row;
    }

    /// <summary>With the amounts beside their pictures.</summary>
    private static SceneObject RewardsInLine(InAppBundleParam offer)
    {
        var row = RewardRow(offer, gap: 10, RoomBeside);
        foreach (var gift in offer.Rewards)
            row.Add(Row(4, Icon(GiftPictures.Of(gift), 52), Hugging(Label(GiftPictures.AmountOf(gift), Number.At(40), 0), 100)));
        return row;
    }

    private static SceneObject RewardRow(InAppBundleParam offer, float gap, int room)
    {
        var row = Row(gap);
        row.Transform.LocalScale = new Vector3(MathF.Min(1, (float)room / Math.Max(offer.Rewards.Count, 1)));
        return row;
    }

    private static SceneObject Coins(InAppBundleParam offer, float size) => Icon(CoinPictures.Of(offer.CoinSpriteType), size).SceneObject;

    private static string AmountOf(InAppBundleParam offer) => offer.SaleParam.CoinAmount > 0 ? offer.SaleParam.CoinAmount.ToLocalizedIntFormatNumber("N0") : "";

    /// <summary>What it was before the sale, struck through.</summary>
    private static void AddOldAmount(SceneObject tile, InAppBundleParam offer, float scale, Vector2 place)
    {
        if (!IsCheaper(offer))
            return;
        var words = Label(offer.SaleParam.OldCoinAmount.ToLocalizedIntFormatNumber("N0"), OldAmount.At(OldAmount.Size * scale), 200 * scale);
        tile.Add(Group(0, 0, words.At(0, 0), Strike(120 * scale).At(0, 0)).At(place.X, place.Y));
    }

    /// <summary>How much more there is in it than in others of its price. Without another mark that is the tile's mark.</summary>
    private static void AddAdvantage(SceneObject tile, InAppBundleParam offer, float scale, Vector2 place)
    {
        if (HasAdvantage(offer) && HasOwnMark(offer))
            tile.Add(Tag(AdvantageOf(offer), 220 * scale, Green, 52 * scale).Whole.At(place.X, place.Y));
    }

    private static bool HasAdvantage(InAppBundleParam offer) => offer.AdvantageText.Length > 0;
    private static string AdvantageOf(InAppBundleParam offer) => $"{offer.AdvantageText} {LocalizationUtil.GetTranslation("More").ToLower(CultureInfo.CurrentCulture)}";

    /// <summary>A sale brings more coins; what holds none costs as much as ever.</summary>
    private static bool IsCheaper(InAppBundleParam offer) => offer.SaleParam is { InSale: true, OldCoinAmount: > 0 };

    private static SceneObject WithMark(SceneObject tile, InAppBundleParam offer, float height)
    {
        if (MarkOf(offer) is { } mark)
            tile.Add(mark.At(0, height / 2 + 16));
        return tile;
    }

    private static bool HasMark(InAppBundleParam offer) => HasOwnMark(offer) || HasAdvantage(offer);
    private static bool HasOwnMark(InAppBundleParam offer) => IsCheaper(offer) || offer.IsSpecialOffer || offer.OfferParam.IsBestOffer || offer.OfferParam.IsPopularOffer;

    private static SceneObject? MarkOf(InAppBundleParam offer) =>
        IsCheaper(offer) ? Tag("SALE", SaleWidth, Red, MarkHeight).Whole
        : offer.IsSpecialOffer ? Tag("SPECIAL OFFER", MarkWidth, Red, MarkHeight).Whole
        : offer.OfferParam.IsBestOffer ? Tag("BEST OFFER", MarkWidth, Orange, MarkHeight).Whole
        : offer.OfferParam.IsPopularOffer ? Tag("POPULAR", MarkWidth, Pink, MarkHeight).Whole
        : HasAdvantage(offer) ? Tag(AdvantageOf(offer), MarkWidth, Green, MarkHeight).Whole
        : null;
}
