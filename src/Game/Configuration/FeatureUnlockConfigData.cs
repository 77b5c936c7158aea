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

    /// <summary>If two features are unlocked at the same level, the one with the earlier category comes first.</summary>
    [JsonProperty("priority")] public List<string>? PriorityList { get; set; }
}

/// <summary>By name: the number of won levels after which it is unlocked.</summary>
public sealed class FeatureUnlockElements
{
    [JsonProperty("boosters")] public Dictionary<string, int>? Boosters { get; set; }
    [JsonProperty("preBoosters")] public Dictionary<string, int>? PreBoosters { get; set; }
    [JsonProperty("features")] public Dictionary<string, int>? Features { get; set; }
    [JsonProperty("blockers")] public Dictionary<string, int>? Blockers { get; set; }
}
