/*
 * Shows a gift's amount times a multiplier and can multiply whole gift lists by the same number.
 * SetText and SetGiftMultiplier may come in either order, as each stores its part and writes the
 * text anew.
 */
using Data;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Common;

namespace Modules.Gift.Scripts;

/// <summary>A gift that may be won several times over.</summary>
public sealed class MultipliedGiftDataViewer : SimpleGiftDataViewer
{
    private int giftAmount, giftMultiplier = 1;
    private GiftType giftType;

    /// <summary>A box has no amount of its own: it shows how often it is given.</summary>
    public override void SetText(GiftData gift)
    {
        giftType = gift.giftType;
        giftAmount = gift.amount;
        UpdateText();
    }

    public int GetGiftMultiplier() => giftMultiplier;

    public void SetGiftMultiplier(int multiplier)
    {
        giftMultiplier = multiplier;
        UpdateText();
    }

    /// <summary>
    /// At 1 the caller gets the very list it passed in; otherwise a new list of copies, so the
    /// given gifts keep their amounts.
    /// </summary>
    public List<GiftData> MultiplyGiftDataList(List<GiftData> gifts) => giftMultiplier == 1 ? gifts : [.. gifts.Select(Multiplied)];

    private GiftData Multiplied(GiftData gift)
    {
        // A currency gift is copied as its own type, or its currency name would be lost.
        var copy = gift is DynamicCurrencyGiftData { currencyName: var currency } ? new DynamicCurrencyGiftData(gift, currency) : new GiftData(gift);
        copy.MultiplyGiftAmount(giftMultiplier);
        return copy;
    }

    private void UpdateText()
    {
        var total = giftAmount * giftMultiplier;
        // An amount below 1 gives no text except for a gift box; otherwise 20 with multiplier 3
        // becomes x60 for a plain gift.
        Write(giftAmount < 1 ? giftType == GiftType.GiftBox ? $"x{giftMultiplier}" : null : giftType switch
        {
            GiftType.LimitlessLife => $"x{DurationNamingConvention.SecondToDuration(total)}",
            GiftType.Coin => $"x{new CoinFormatter().Format(total)}",
            GiftType.LimitedBooster => new DurationFormatterFromMinute(false).Format(total),
            _ => $"x{total}",
        });
    }
}
