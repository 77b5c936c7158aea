using Data;
using Modules.DavereVuvuvevido.Tournament.Scripts;
using Modules.UI.Chest.Scripts;

namespace Modules.Gift;

/// <summary>A chest with what is in it, or just gifts.</summary>
public sealed class RewardData
{
    public RewardData(ChestType chestType, List<GiftData> giftDataList) => (this.chestType, this.giftDataList) = (chestType, giftDataList);

    /// <summary>What becomes of one list leaves the other as it is.</summary>
    public RewardData(RewardData other) : this(other.chestType, [.. other.giftDataList]) { }

    public ChestType chestType { get; }
    public List<GiftData> giftDataList { get; }
}

/// <summary>The prize of a step that pays either a chest or gifts.</summary>
public sealed class RewardInfo
{
    public bool isChest;
    public ChestInfo chestInfo = new();
    public List<GiftData> giftDataList = [];
}
