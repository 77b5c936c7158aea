using Data;
using Modules.UI.Chest.Scripts;

namespace Nelvora.Game.Rewards.Collectibles;

/// <summary>A gift that waits to be shown on its way.</summary>
public class CollectibleParams
{
    public Vector3 screenPositionStart, screenPositionEnd;
    public Vector2 targetWorldSize;

    /// <summary>An own copy.</summary>
    public GiftData giftData;

    /// <summary>True if the caller has set the start and the end of the flight.</summary>
    public bool positionsInitialized;

    /// <summary>True if the player can already read the amount at the place where the flight starts.</summary>
    public bool isAmountKnown;

    /// <summary>Which piece of the gift it is.</summary>
    public int order;
    public float targetZPosition;
    public bool showAmountText = true;

    /// <summary>The picture keeps its own size.</summary>
    public bool useLocalSize;

    public CollectibleParams(GiftData gift, bool showAmountText = true, bool useLocalSize = false)
    {
        giftData = new GiftData(gift);
        this.showAmountText = showAmountText;
        this.useLocalSize = useLocalSize;
    }

    public CollectibleParams(CollectibleParams other) : this(other.giftData, other.showAmountText, other.useLocalSize)
    {
        screenPositionStart = other.screenPositionStart;
        screenPositionEnd = other.screenPositionEnd;
        targetWorldSize = other.targetWorldSize;
        positionsInitialized = other.positionsInitialized;
        isAmountKnown = other.isAmountKnown;
        order = other.order;
        targetZPosition = other.targetZPosition;
    }

    /// <summary>Named currencies keep their name.</summary>
    public static CollectibleParams Of(GiftData gift, bool showAmountText = true) => gift is DynamicCurrencyGiftData { currencyName: var currency }
        ? new DynamicCurrencyCollectibleParams(currency, gift, showAmountText)
        : new CollectibleParams(gift, showAmountText);
}

public sealed class DynamicCurrencyCollectibleParams : CollectibleParams
{
    public string currencyName;

    public DynamicCurrencyCollectibleParams(string currencyName, GiftData gift, bool showAmountText = true, bool useLocalSize = false)
        : base(gift, showAmountText, useLocalSize) => this.currencyName = currencyName;

    public DynamicCurrencyCollectibleParams(string currencyName, CollectibleParams other) : base(other) => this.currencyName = currencyName;
}

/// <summary>A chest that waits to be opened.</summary>
/// <param name="shouldCollectableAnimPlay">Whether its contents then fly to their places.</param>
public sealed record ChestContent(List<GiftData> gifts, ChestType chestType, bool shouldCollectableAnimPlay);
