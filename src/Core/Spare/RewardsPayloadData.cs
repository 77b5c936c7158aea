/*
 * Carries a reward's id, gifts and source under short JSON names; each stays null when the JSON
 * leaves it out.
 */
using Data;
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>The same as <see cref="GenericRewardsPayloadData"/>, in gifts.</summary>
public sealed record RewardsPayloadData
{
    [JsonProperty("id")] public string? RewardId { get; init; }
    [JsonProperty("gifts")] public List<GiftData>? GiftsData { get; init; }
    [JsonProperty("source")] public BaseRewardData? RewardData { get; init; }
}
