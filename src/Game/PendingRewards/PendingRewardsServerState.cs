/*
 * Takes in the backend's "rewardsV2" state and passes its reward list on as a signal, without
 * keeping it. What happens to the rewards is up to the listeners of OnGetRewardsStateSignal.
 */
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

public sealed class PendingRewardsServerStateData : ServerStateData
{
    [JsonProperty("rewards"), JsonConverter(typeof(CollectedGenericRewardsJsonConverter))]
    public List<GenericRewardsPayloadData>? PendingRewards { get; set; }
}

/// <summary>All rewards that the backend has for the player, as it has just sent them.</summary>
public sealed class OnGetRewardsStateSignal : Signal<List<GenericRewardsPayloadData>?>;

/// <summary>Namespace "rewardsV2".</summary>
public sealed class PendingRewardsServerState(ILogger logger, IMetricsReporter metrics)
    : ServerStateServiceBase<PendingRewardsServerStateData>(logger, metrics)
{
    public override string Domain => "rewardsV2";

    /// <summary>
    /// The list is null when the state has no "rewards" property; it is passed on like that, so
    /// listeners must handle null as well as an empty list.
    /// </summary>
    protected override void DeserializeState(PendingRewardsServerStateData data) =>
        SignalBus.Get<OnGetRewardsStateSignal>().Invoke(data.PendingRewards);
}
