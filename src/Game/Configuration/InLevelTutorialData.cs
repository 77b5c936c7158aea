using Newtonsoft.Json;

namespace Modules.InLevelTutorialFlow;

/// <summary>The moment at which a configured tutorial is due. Levels and boards are counted from 1.</summary>
public sealed class InLevelTutorialData
{
    [JsonProperty("level_index")] public int LevelIndex { get; set; }
    [JsonProperty("split_index")] public int SplitIndex { get; set; }
    [JsonProperty("trigger_tile_count")] public int TriggerTileCount { get; set; }
    [JsonProperty("assetRef")] public string? AssetRef { get; set; }
}
