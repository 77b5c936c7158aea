/*
 * Mirrors the game's GiftData with settable properties for use inside state records, and converts
 * single gifts and whole lists both ways.
 */
using Data;
using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.States;

/// <summary>A gift inside a namespace.</summary>
public sealed class GiftDataStateData
{
    /// <summary>
    /// Lets a serializer create the object first and fill its properties afterwards.
    /// </summary>
    public GiftDataStateData() { }

    public GiftDataStateData(GiftData source)
    {
        Amount = source.amount;
        Type = source.type;
        GiftType = source.giftType;
    }

    public int Amount { get; set; }
    public int Type { get; set; }
    public GiftType GiftType { get; set; }

    public static explicit operator GiftData(GiftDataStateData gift) => new(gift.Amount, gift.Type, gift.GiftType);

    /// <summary>
    /// Both list converters return a new list in the same order and throw on a null list, so
    /// callers replace null beforehand.
    /// </summary>
    public static List<GiftDataStateData> FromGiftDataList(List<GiftData> gifts) => [.. gifts.Select(static gift => new GiftDataStateData(gift))];
    public static List<GiftData> ToGiftDataList(List<GiftDataStateData> gifts) => [.. gifts.Select(static gift => (GiftData)gift)];
}
