using Data;
using Modules.GoldenTileQuest.Scripts;

namespace Modules.Gift;

/// <summary>A chest with what is in it, or just gifts.</summary>
public sealed class RewardData
{
    public RewardData(ChestType chestType, List<GiftData> giftDataList) => (this.chestType, this.giftDataList) = (chestType, giftDataList);

    /// <summary>Copies the list, so that changes to one object don't reach the other.</summary>
    public RewardData(RewardData other) : this(other.chestType, [.. other.giftDataList]) { }

    public ChestType chestType { get; }
    public List<GiftData> giftDataList { get; }
}
