/*
 * Builds the rewards of the current pass from its data, hands them out, and lists those that still
 * wait for the player. GetMissionReward and GetBonusVaultReward create a reward whose id is the
 * key under which its claim is remembered. ClaimImmediateRewards and Queue differ in the call that
 * hands the reward over; both go through Claim, which checks, gives and records. Data must hold
 * the current event first, since ids, amounts and the purchase state are read from it at each
 * call.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Newtonsoft.Json;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The rewards of a pass, and which of them the player has received.</summary>
public interface INelvoPassRewardsController
{
    NelvoPassRewardData GetMissionReward(int missionIndex, bool forPaidPath);

    /// <summary>All coins of the vault as one reward.</summary>
    NelvoPassRewardData GetBonusVaultReward();
    bool IsRewardAlreadyClaimed(string rewardId);

    /// <summary>Rewards that the player has reached and owns, but hasn't claimed. Doesn't include the vault.</summary>
    List<NelvoPassRewardData> GetUnclaimedRewards();

    /// <summary>Gives the reward at once. Returns false if the player already had it.</summary>
    /// <param name="autoClaimed">True if the player didn't claim it by hand.</param>
    bool ClaimImmediateRewards(NelvoPassRewardData reward, bool autoClaimed);

    /// <summary>Opens the packs in it.</summary>
    void PlayClaimRewards(NelvoPassRewardData reward);
}

public sealed class NelvoPassRewardsController(
    INelvoPassBalanceDataProvider balance, IClaimableClientRewardsService claimed, IGenericRewardsDataFlowHandler flow) : INelvoPassRewardsController
{
    public NelvoPassLiveOpData Data { get; set; } = new();

    public bool IsPurchased => balance.IsPurchased(Data.EventId);

    /// <summary>
    /// The tag keeps the two paths apart, so claiming the free reward of mission 3 leaves its paid
    /// one open. SeasonPassSale also takes the claimed id of paid mission 0 as proof of a purchase.
    /// A changed id format would lose that proof and make claimed rewards claimable again.
    /// </summary>
    public NelvoPassRewardData GetMissionReward(int missionIndex, bool forPaidPath) => forPaidPath
        ? new(
            IdOf($"{missionIndex}_{NelvoPassLiveOpConst.PaidRewardTag}"),
            missionIndex,
            NelvoPassRewardClaimType.Paid,
            NelvoPassUtils.GetPaidRewardsForMissionIndex(Data, missionIndex))
        : new(
            IdOf($"{missionIndex}_{NelvoPassLiveOpConst.FreeRewardTag}"),
            missionIndex,
            NelvoPassRewardClaimType.Free,
            NelvoPassUtils.GetFreeRewardsForMissionIndex(Data, missionIndex));

    /// <summary>
    /// The id carries no mission index, so a single claim covers the vault, and coins added later
    /// can't be claimed under it. The amount is worked out at the call.
    /// </summary>
    public NelvoPassRewardData GetBonusVaultReward() => new(
        IdOf(NelvoPassLiveOpConst.Vault), Data.Settings.VaultFirstMissionIndex, NelvoPassRewardClaimType.Vault,
        new([new GenericRewardData(GenericRewardData.Basic, "coin", 0, (int)GiftType.Coin, NelvoPassUtils.GetAccumulatedBonusVault(Data))]));

    public bool IsRewardAlreadyClaimed(string rewardId) => claimed.IsRewardAlreadyClaimed(rewardId);

    /// <summary>
    /// With 5 missions reached and a vault that starts at index 3, this looks at missions 0, 1 and
    /// 2. The outer Math.Max is there because Range throws on a negative count. Within a mission
    /// the free reward comes before the paid one, which is looked at only after a purchase.
    /// </summary>
    public List<NelvoPassRewardData> GetUnclaimedRewards() =>
    [
        .. from index in Enumerable.Range(0, Math.Max(Math.Min(ReachedMissions, Data.Settings.VaultFirstMissionIndex), 0))
           from isPaid in IsPurchased ? (bool[])[false, true] : [false]
           let reward = GetMissionReward(index, isPaid)
           where reward.HasRewards && !IsRewardAlreadyClaimed(reward.Id)
           select reward,
    ];

    /// <summary>
    /// RewardsData is read inside the callback, which Claim runs only once HasRewards was true.
    /// </summary>
    public bool ClaimImmediateRewards(NelvoPassRewardData reward, bool autoClaimed) =>
        Claim(reward, payload => flow.ProcessClaimImmediateRewards(reward.RewardsData!.Rewards, payload), autoClaimed);

    /// <summary>The player already has the reward. This queues its animation.</summary>
    public bool Queue(NelvoPassRewardData reward, bool autoClaimed) =>
        Claim(reward, payload => flow.QueueRewards(reward.RewardsData!.Rewards, payload, reward.Id), autoClaimed);

    public void PlayClaimRewards(NelvoPassRewardData reward)
    {
        // Nothing is saved here. A reward without data becomes an empty list and sends no signal.
        if (RewardsUtil.GetImmediatePlayableRewards(reward.RewardsData?.Rewards ?? [], aggregate: true) is { Count: > 0 } packs)
            SignalBus.Get<Rewards.Runtime.Signals.ImmediateClaimPlayableRewardsSignal>().Invoke(packs);
    }

    /// <summary>The last mission counts once it is full.</summary>
    private int ReachedMissions => NelvoPassUtils.IsNelvoPassCompleted(Data) ? Data.Config.Missions.Count : Data.State.MissionIndex;

    private string IdOf(string suffix) => LiveOpsUtility.GetLiveOpsClientRewardsId(Data.EventType, Data.EventSubType, Data.EventId, suffix);

    /// <summary>The reward and the note of it reach the disk in one write.</summary>
    private bool Claim(NelvoPassRewardData reward, Action<InventoryUpdatePayload> give, bool autoClaimed)
    {
        // A repeated call ends here, so SeasonPassSale can queue the first golden reward twice in
        // one flow without paying twice.
        if (!reward.HasRewards || IsRewardAlreadyClaimed(reward.Id))
            return false;
        // If the reward were kept without its note, the next call would give it again.
        BaseData.SaveOrUndo(() =>
        {
            give(GetInventorPayload(reward, autoClaimed));
            claimed.AddClaimedReward(reward.Id, NelvoPassUtils.GetRewardsTtl(Data), Data.EventType);
        });
        return true;
    }

    internal InventoryUpdatePayload GetInventorPayload(NelvoPassRewardData reward, bool autoClaimed)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.NelvoPassV2, isWithCachedDefaults: false);
        // Serialized once, because the same text is sent as reward_items and also yields
        // reward_id.
        var items = JsonConvert.SerializeObject(
            RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(reward.RewardsData!)));
        foreach (var (key, value) in (ReadOnlySpan<(string, object?)>)[
            ("event_id", Data.EventId), ("combo", Data.SubEventIndex),
            ("configuration_name", Data.Analytics?.ConfigName), ("is_nelvo_pass_premium", IsPurchased ? 1 : 0),
            ("nelvo_pass_step", reward.MissionIndex), ("reason", $"{Data.EventType}&{Data.EventSubType}"), ("is_auto_collect", autoClaimed ? 1 : 0),
            ("current_mission_index", NelvoPassUtils.GetMissionIndex(Data)), ("last_mission_ind", NelvoPassUtils.GetLastMissionInd(Data)),
            ("reward_id", RewardsUtil.GetRewardId(items)), ("reward_items", items)])
            payload.AddExtraInfoStreaming(key, value);
        return payload;
    }
}
