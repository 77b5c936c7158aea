using Nelvora.Core;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Extra rewards for playing on, from a certain revive and level.</summary>
public sealed class AreYouSureReviveRewardsData
{
    [JsonProperty("from")] public int PlayOnUsage { get; set; }
    public int MinLevel { get; set; }
    [JsonProperty("rewardsV2"), JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; set; }
    public GameState GameState { get; set; } = GameState.NORMALSEQUENCE;
}
