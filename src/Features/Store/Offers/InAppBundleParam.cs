using Data;
using Modules.InApp.Scripts;
using Nelvora.Game.Purchases.Popups;

namespace Nelvora.Features.Store.Offers;

/// <summary>Everything that a tile of the store shows of one product.</summary>
public sealed record InAppBundleParam
{
    /// <summary>How much more there is in it, like 20%.</summary>
    public string AdvantageText { get; init; } = "";
    public BundleOfferParam OfferParam { get; init; } = new();
    public CoinSpriteType CoinSpriteType { get; init; } = CoinSpriteType.Medium;
    public string Picture => CoinPictures.Of(CoinSpriteType, SaleParam.OldCoinAmount);
    public required string ID { get; init; }

    /// <summary>The id of the dynamic store's pack; several packs may share a product.</summary>
    public string? PackId { get; init; }

    /// <summary>The kind of the dynamic store's pack, as the backend calls it.</summary>
    public string OfferType { get; init; } = "";
    public string LocalizationNameKey { get; init; } = "";
    public string Price { get; init; } = "";
    public bool IsSpecialOffer { get; init; }
    public InAppType InAppType { get; init; }

    /// <summary>Among those of its kind.</summary>
    public int Order { get; init; }
    public required BundleSaleParam SaleParam { get; init; }

    /// <summary>The whole content except the coins.</summary>
    public List<GiftData> Rewards { get; init; } = [];
}

/// <summary>The marks of a tile. Only the first that applies is shown: special, best, popular.</summary>
public sealed class BundleOfferParam
{
    public bool IsBestOffer { get; set; }
    public bool IsPopularOffer { get; set; }
}

/// <summary>How many coins there are, usually and in a sale.</summary>
public sealed class BundleSaleParam
{
    public BundleSaleParam(bool inSale, int coinAmount, float saleMultiplier, Func<int, int> round)
    {
        InSale = inSale;
        OldCoinAmount = coinAmount;
        SaleMultiplier = saleMultiplier;
        NewCoinAmountBeforeRound = (int)(coinAmount * saleMultiplier);
        NewCoinAmount = round(NewCoinAmountBeforeRound);
    }

    public bool InSale { get; }
    public int OldCoinAmount { get; }
    public int NewCoinAmountBeforeRound { get; }
    public int NewCoinAmount { get; }
    public float SaleMultiplier { get; }

    /// <summary>The amount of coins that the player gets now.</summary>
    public int CoinAmount => InSale ? NewCoinAmount : OldCoinAmount;
}
