using Data;
using Modules.Gift.Scripts;
using Modules.UI.Chest.Scripts;

namespace Modules.DavereVuvuvevido.Tournament.Scripts;

/// <summary>A chest and what lies in it.</summary>
public sealed class ChestInfo
{
    public List<GiftData>? giftList;
    public ChestType chestType;

    public ChestInfo() { }
    public ChestInfo(List<GiftData>? giftList, ChestType chestType) => (this.giftList, this.chestType) = (giftList, chestType);

    public int GetChestCoinEquivalent() => GiftManager.ConvertGiftListToCoinGiftList(giftList ?? []).FirstOrDefault()?.amount ?? 0;
    public GiftDataKey GetGiftDataKey() => new(GiftType.GiftBox, (int)chestType);
    public GiftData GetGiftData() => new(1, (int)chestType, GiftType.GiftBox);

    /// <summary>A chest isn't worth showing for a single gift.</summary>
    public GiftData GetGiftDataChestOrGiftData() => giftList is [var only] ? only : GetGiftData();
}
