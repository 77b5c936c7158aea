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
    public static string Of(CoinSpriteType type) => $"coins{(int)type + 1}";

    /// <summary>A product without a picture of its own gets one of some stacks.</summary>
    public static string For(InAppModel? product) =>
        Of(product is { coinSprite: >= 0 and <= (int)CoinSpriteType.XXLarge } ? (CoinSpriteType)product.coinSprite : CoinSpriteType.Medium);
}
