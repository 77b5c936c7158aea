using Data;
using Modules.DavereVuvuvevido.Tournament.Scripts;

namespace Modules.Gift;

/// <summary>The prize of a step that pays either a chest or gifts.</summary>
public sealed class RewardInfo
{
    public bool isChest;
    public ChestInfo chestInfo = new();
    public List<GiftData> giftDataList = [];
}
