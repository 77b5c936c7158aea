using Modules.Gift.Scripts;

namespace Nelvora.Game.Rewards.Collectibles;

/// <summary>Which kinds of gifts are seen flying.</summary>
public static class CollectiblePrefabContainer
{
    /// <summary>Returns null for a gift that its feature shows in its own way, or that isn't collected.</summary>
    public static Func<CollectibleController>? GetCollectiblePrefabByGiftType(GiftType kind) => kind switch
    {
        GiftType.Coin => static () => new CoinCollectibleController(),
        GiftType.LimitlessLife => static () => new LimitlessLifeCollectibleController(),
        GiftType.Theme or GiftType.PreBooster or GiftType.PreBoosterTime or GiftType.Card or GiftType.Pack => null,
        _ => static () => new CollectibleController(),
    };
}
