/*
 * Finds the pending rewards of completed missions and pays them out. GenericProgressRewardsService
 * picks the rewards of one mission and sends them in a signal;
 * GenericProgressClaimRewardsFlowHandler listens for it, gives each reward and acknowledges it
 * together with the contents of its chests. When pending rewards arrive, the service also
 * announces which missions of each track are unclaimed. The installer binds both, since the signal
 * is their only link.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>The rewards of completed missions that the backend still holds.</summary>
public interface IGenericProgressRewardsService
{
    /// <summary>
    /// Returns nothing and gives nothing itself: the rewards go out in a signal. If none are
    /// waiting, an error is logged and no signal is sent.
    /// </summary>
    void ClaimMissionRewards(string eventId, int missionIndex);
    List<IGenericRewardData>? GetMissionRewardsData(string eventId, int missionIndex);

    /// <summary>Contains a mission once for each of its unclaimed rewards.</summary>
    List<int> GetUnclaimedMissions(string eventId);
    /// <summary>
    /// Empty if nothing is waiting, and unlike the two methods above it logs no error then, so it
    /// suits a mere look.
    /// </summary>
    List<GenericRewardsPayloadData> GetMissionRewardsPayloadData(string eventId, int missionIndex);
}

/// <summary>
/// Keeps no rewards of its own. Each call filters the pending rewards anew, so there is no copy
/// here to update after a claim.
/// </summary>
public sealed class GenericProgressRewardsService(ILiveOpsRewardsService rewards, IGenericProgressService progress, ILogger logger)
    : GameService, IGenericProgressRewardsService
{
    private const string MissionKey = "missionIndex";

    public override Task InitializeAsync()
    {
        Listen<PendingRewardsReceivedSignal>(OnPendingRewardsReceived);
        return Task.CompletedTask;
    }

    public void ClaimMissionRewards(string eventId, int missionIndex)
    {
        if (GetMissionRewards(eventId, missionIndex) is { } waiting)
            SignalBus.Get<GenericProgressClaimButtonClickedSignal>().Invoke(waiting);
    }

    /// <summary>
    /// Uses the lookup that logs, so asking for a mission without pending rewards writes an error
    /// and passes null on.
    /// </summary>
    public List<IGenericRewardData>? GetMissionRewardsData(string eventId, int missionIndex) =>
        rewards.GetGenericRewardsOfPendingRewardsEvent(GetMissionRewards(eventId, missionIndex));

    /// <summary>
    /// Rewards that belong to no mission drop out in OfType. Two rewards of mission 3 and one of
    /// mission 4 give 3 twice and 4 once.
    /// </summary>
    public List<int> GetUnclaimedMissions(string eventId) => [.. rewards.GetPendingRewardsOfEvent(eventId).Select(MissionOf).OfType<int>()];

    public List<GenericRewardsPayloadData> GetMissionRewardsPayloadData(string eventId, int missionIndex) =>
        rewards.GetPendingRewardsOfEvent(eventId).FindAll(reward => MissionOf(reward) == missionIndex);

    /// <summary>
    /// Metadata without the key means mission 0. A reward without metadata gives null, which equals
    /// no index, so it is never claimed as part of a mission.
    /// </summary>
    private static int? MissionOf(GenericRewardsPayloadData reward) =>
        reward.RewardData?.MetaData is { } source ? (int?)source[MissionKey] ?? 0 : null;

    private List<GenericRewardsPayloadData>? GetMissionRewards(string eventId, int missionIndex)
    {
        if (GetMissionRewardsPayloadData(eventId, missionIndex) is { Count: > 0 } waiting)
            return waiting;
        logger.Error($"Unable to claim rewards, eventId: {eventId}, missionIndex: {missionIndex}", GenericProgressConst.GPE);
        return null;
    }

    private void OnPendingRewardsReceived()
    {
        // Goes over a copy of the keys, because a listener that changes the states during the loop
        // would otherwise break it.
        foreach (var eventId in progress.States.Keys.ToList())
        {
            // A track with nothing unclaimed sends no signal, so listeners never get an empty list
            // from here.
            if (GetUnclaimedMissions(eventId) is { Count: > 0 } missions)
                SignalBus.Get<GenericProgressUnclaimedMissionsChangeSignal>().Invoke(eventId, missions);
        }
    }
}

/// <summary>Gives the player what was claimed.</summary>
public sealed class GenericProgressClaimRewardsFlowHandler(
    IAccumulatedRewardsService pendingRewards, ICollectedAccumulatedRewardsService collectedRewards, IGenericRewardsDataFlowHandler claims)
    : GameService
{
    public override Task InitializeAsync()
    {
        Listen<GenericProgressClaimButtonClickedSignal>(ClaimRewardsView);
        return Task.CompletedTask;
    }

    /// <summary>Each is acknowledged as it is given: if the next one fails, this one doesn't come again.</summary>
    public void ClaimRewardsView(List<GenericRewardsPayloadData>? rewards)
    {
        // A null list counts as empty.
        foreach (var reward in rewards ?? [])
        {
            BaseData.SaveOrUndo(() =>
            {
                // The contents are gathered while the reward is still pending, and the whole list
                // is acknowledged only after the reward was given.
                var taken = WithContents(reward);
                ProcessGenericProgressRewards(reward, isImmediateClaim: true);
                pendingRewards.AcknowledgeRewards(taken);
            });
        }
    }

    /// <param name="reward">A reward that the backend holds.</param>
    /// <param name="isImmediateClaim">Otherwise it is shown later.</param>
    public void ProcessGenericProgressRewards(GenericRewardsPayloadData reward, bool isImmediateClaim)
    {
        var payload = CreateAndGetInventoryPayload(reward);
        // The items come from the collected rewards under this reward's id, not from the payload.
        // If there are none, an empty list goes on.
        var items = RewardsUtil.GetCollectablesAggregatedRewards([.. collectedRewards.GetGenericRewardsByRewardId(reward.RewardId) ?? []]);
        if (isImmediateClaim)
            claims.ProcessClaimImmediateRewards(items, payload);
        else
            claims.QueueRewards(items, payload, clientRewardId: null);
    }

    /// <summary>
    /// Records where the items come from: the reason, the reward's id and its analytics values.
    /// Without analytics data only the first two are there.
    /// </summary>
    public InventoryUpdatePayload CreateAndGetInventoryPayload(GenericRewardsPayloadData reward)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.GenericProgress, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("reward_id", reward.RewardId);
        foreach (var (key, value) in reward.RewardData?.AnalyticsData ?? [])
            payload.AddExtraInfoStreaming(key, value);
        return payload;
    }

    /// <summary>The backend counts the contents of a chest as rewards of their own.</summary>
    private List<GenericRewardsPayloadData> WithContents(GenericRewardsPayloadData reward)
    {
        var all = new List<GenericRewardsPayloadData> { reward };
        // The list grows while the loop walks it, so chests inside chests are found, too. If A
        // holds B and B holds C, the first pass adds B, the second adds C and the third adds
        // nothing. Contents that aren't pending are left out, and those already listed aren't
        // added again, so chests that refer to each other can't keep the loop going.
        for (var i = 0; i < all.Count; i++)
            all.AddRange(
                all[i]
                    .GenericRewardsData.OfType<CollectedGenericRewardChestData>()
                    .Select(chest => pendingRewards.GetPendingRewardByRewardId(chest.ContentRewardId))
                    .OfType<GenericRewardsPayloadData>()
                    .Where(content => !all.Contains(content))
                    .ToList());
        return all;
    }
}

[RootInstaller]
public sealed class GenericProgressInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<GenericProgressServerStates>().AsInterfaces().Single();
        container.Bind<GenericProgressService>().AsInterfaces().Single();
        // Claims reach this handler by signal, so without this line the claim signal would find no
        // handler here to pay the rewards out.
        container.Bind<GenericProgressClaimRewardsFlowHandler>().AsInterfaces().Single();
        container.Bind<GenericProgressRewardsService>().AsInterfaces().Single();
    }
}
