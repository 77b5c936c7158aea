using Newtonsoft.Json;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>The levels at which something new comes into the game, for the win screen to announce.</summary>
public sealed class FeatureUnlockConfigData
{
    [JsonProperty("ftueUnlock")] public FeatureUnlockElementsWrapper? FtueUnlock { get; set; }
}

public sealed class FeatureUnlockElementsWrapper
{
    [JsonProperty("elements")] public FeatureUnlockElements? Elements { get; set; }

    /// <summary>Of two at the same level, the one whose category stands first here comes first.</summary>
    [JsonProperty("priority")] public List<string>? PriorityList { get; set; }
}

/// <summary>By name, after how many won levels it comes.</summary>
public sealed class FeatureUnlockElements
{
    [JsonProperty("boosters")] public Dictionary<string, int>? Boosters { get; set; }
    [JsonProperty("preBoosters")] public Dictionary<string, int>? PreBoosters { get; set; }
    [JsonProperty("features")] public Dictionary<string, int>? Features { get; set; }
    [JsonProperty("blockers")] public Dictionary<string, int>? Blockers { get; set; }
}
