/*
 * Holds the backend's JSON about a player's levels, with lookups that accept missing lists. A
 * board is found by its id in GetLevelData, a level by its place in GetCurrentLevelConfig, and
 * rewards by the id of their map entry. What isn't found comes back as null, as a pair of nulls or
 * as -1, so callers have to check.
 */
using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Levels;

/// <summary>
/// What the backend says about this player's levels. Upper and lower case in its keys don't matter. What the device saves there has a class of the
/// same name in Game/Replication.
/// </summary>
public sealed class LevelStateData
{
    public long EventTimestamp { get; set; }
    public List<LevelConfig>? ProgressionLevels { get; set; }
    public List<LevelConfig>? NelvoMasterLevels { get; set; }
    public List<InLevelRewardMap>? InLevelRewardsMap { get; set; }
    public ProgressionLevelSettings? ProgressionLevelSettings { get; set; }
    [JsonProperty("dlb")] public DynamicLevelBalancingData? DynamicLevelBalancingData { get; set; }
    [JsonProperty("dlbSettings")] public DynamicLevelBalancingSettings? DynamicLevelBalancingSettings { get; set; }

    /// <summary>Searches the regular levels first, then the masters' levels.</summary>
    public (string? AssetPath, string? ConfigurationName) GetLevelData(string boardId)
    {
        foreach (var level in (ProgressionLevels ?? []).Concat(NelvoMasterLevels ?? []))
        {
            // A level can have several boards. The path comes from the board that matches, the
            // configuration name from the level around it.
            if (level.UniqTileBoardModels?.Find(board => board.LevelId == boardId) is { } found)
                return (found.AssetPath, level.ConfigurationName);
        }
        // Both parts are null here, which LevelWebSource takes as a level without an address.
        return default;
    }

    /// <summary>
    /// The first entry with the id counts. Null can mean no map, no such entry, or an entry without
    /// rewards.
    /// </summary>
    public GenericRewardsData? GetInLevelRewards(string id) => InLevelRewardsMap?.Find(entry => entry.Id == id)?.Rewards;

    /// <summary>
    /// Compares LevelIndex and not the position in the list, so progress 12 finds the level with
    /// index 12 wherever it stands.
    /// </summary>
    public LevelConfig? GetCurrentLevelConfig(int playerProgress, bool isNelvoMasterLevel) =>
        (isNelvoMasterLevel ? NelvoMasterLevels : ProgressionLevels)?.Find(level => level.LevelIndex == playerProgress);

    /// <summary>
    /// Takes the first entry, not the smallest: [15, 7] gives 15. A missing or empty list gives -1.
    /// </summary>
    public int GetFirstBonusLevel() => ProgressionLevelSettings?.BonusLevels?.MainProgression is [var first, ..] ? first : -1;
}

/// <summary>The level that stands at one place of a progression.</summary>
public sealed class LevelConfig : TileBoardGroupLevel
{
    public int LevelIndex { get; set; }
    public string? ConfigurationName { get; set; }
    public GoalsConfig? goalsConfig { get; set; }
    public InLevelRewardsRef? InLevelRewardsRef { get; set; }
}

public sealed class GoalsConfig
{
    public int coinsPerTile { get; set; }
    public bool displayFTUE { get; set; }
    public string? goldenTilesInAlgo { get; set; }
    /// <summary>
    /// Stays 10 if the JSON has no such key, whereas the other numbers here are then 0.
    /// </summary>
    public int unlockLevel { get; set; } = 10;
    public int endTimeIndication { get; set; }
}

/// <summary>One option of each list is drawn by weight.</summary>
public sealed class InLevelRewardsRef
{
    public List<InLevelRewardsConfig>? Packs { get; set; }
    public List<InLevelRewardsConfig>? Coins { get; set; }
}

public sealed class InLevelRewardsConfig
{
    public int Weight { get; set; }
    public List<InLevelRewardsItem>? Items { get; set; }
}

public sealed class InLevelRewardsItem
{
    public string? ItemId { get; set; }
    public int ItemsAmount { get; set; }
    public string? Size { get; set; }
}

public sealed class InLevelRewardMap
{
    public string? Id { get; set; }
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; set; }
}

public sealed class ProgressionLevelSettings
{
    [JsonProperty("bonusLevelsConfig")] public BonusLevelsConfig? BonusLevels { get; set; }
}

public sealed class BonusLevelsConfig
{
    /// <summary>
    /// The keys differ from the property names, so the properties can be renamed freely but the
    /// strings must match the JSON.
    /// </summary>
    [JsonProperty("progressionLevels")] public List<int>? MainProgression { get; set; }
    [JsonProperty("nelvoMasterLevel")] public List<int>? NelvoMaster { get; set; }
}
