using Modules.DavereVuvuvevido.Tournament.Scripts;
using Nelvora.Game.Rewards.ContentChests;
using Newtonsoft.Json;

namespace Modules.NelvoMaster.Scripts.Data;

/// <summary>A journey: levels in a row, with a gem at their end.</summary>
public sealed class NelvoBlock
{
    public string uniqueId = "";
    public List<int> roomOrder = [];

    /// <summary>Levels before the block's own. With them its gem shows a window of a hundred levels.</summary>
    public int levelOffset;
    public int levelCount;
    public List<ContentChestBlock> journeyBlocks = [];

    /// <summary>True if everybody begins with this journey.</summary>
    public bool isSolid;
    public int collectableId;

    /// <summary>Paid for the gem.</summary>
    public ChestInfo? collectableReward;
    public int levelGroupId;

    [JsonIgnore] public int Length => levelOffset + levelCount;
}
