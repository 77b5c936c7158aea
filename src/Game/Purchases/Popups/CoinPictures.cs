using Modules.InApp.Scripts;

namespace Nelvora.Game.Purchases.Popups;

/// <summary>How large the picture of some coins is: from three of them to a chest.</summary>
public enum CoinSpriteType
{
    XSmall = 0,
    Small = 1,
    Medium = 2,
    Large = 3,
    XLarge = 4,
    XXLarge = 5,
}

public static class CoinPictures
{
    /// <param name="type">How large the picture is.</param>
    /// <param name="coins">The usual amount, without a sale.</param>
    public static string Of(CoinSpriteType type, int coins = 0) =>
        type == CoinSpriteType.XXLarge && NeedsRoyalChest(coins) ? "coins7" : $"coins{(int)type + 1}";

    /// <summary>The two largest bundles both have a chest, so that of the larger one is violet.</summary>
    public static bool NeedsRoyalChest(int coins) => coins >= 5000;

    /// <summary>A product without a picture of its own gets one of some stacks.</summary>
    public static string For(InAppModel? product) =>
        product is { coinSprite: >= 0 and <= (int)CoinSpriteType.XXLarge }
            ? Of((CoinSpriteType)product.coinSprite, product.coin)
            : Of(CoinSpriteType.Medium);
}
