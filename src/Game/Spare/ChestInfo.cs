/*
 * Expresses a tournament chest as gift data, for its key, its display and its worth in coins.
 */
using Data;
using Modules.Gift.Scripts;

namespace Modules.DavereVuvuvevido.Tournament.Scripts;

public partial class ChestInfo
{
    /// <summary>
    /// Only the first converted entry counts; a missing or empty list is worth 0.
    /// </summary>
    public int GetChestCoinEquivalent() => GiftManager.ConvertGiftListToCoinGiftList(giftList ?? []).FirstOrDefault()?.amount ?? 0;
    public GiftDataKey GetGiftDataKey() => new(GiftType.GiftBox, (int)chestType);
    public GiftData GetGiftData() => new(1, (int)chestType, GiftType.GiftBox);

    /// <summary>A chest isn't worth showing for a single gift.</summary>
    public GiftData GetGiftDataChestOrGiftData() => giftList is [var only] ? only : GetGiftData();
}
