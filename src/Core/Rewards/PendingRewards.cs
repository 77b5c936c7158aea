using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A reward that the backend holds until the player has taken it.</summary>
public sealed class GenericRewardsPayloadData
{
    [JsonProperty("id")] public string? RewardId { get; set; }
    [JsonProperty("gifts")] public List<ICollectedGenericRewardData> GenericRewardsData { get; set; } = [];
    [JsonProperty("source")] public BaseRewardData? RewardData { get; set; }

    /// <summary>The reward whose chest holds this one. Until that is taken, this one is hidden.</summary>
    [JsonIgnore] public string? ParentRewardId { get; set; }
}

/// <summary>The reason for a reward.</summary>
public sealed record BaseRewardData
{
    [JsonProperty("analytics")] public Dictionary<string, string>? AnalyticsData { get; init; }
    [JsonProperty("type")] public string? RewardsSource { get; init; }
    [JsonProperty("data")] public JObject? MetaData { get; init; }
}
