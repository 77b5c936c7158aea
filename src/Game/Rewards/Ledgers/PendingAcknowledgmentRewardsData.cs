/*
 * Holds the ids of backend rewards that still have to be acknowledged, in saved data. Ids are
 * appended in the order they were taken, and both ways of adding share one method that saves once
 * for each call.
 */
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Quillfen.Nelvora.PendingRewards.Data;

/// <summary>Rewards of the backend that the player has taken, and of which the backend doesn't know yet.</summary>
public sealed class PendingAcknowledgmentRewardsDataModel : DataModel
{
    public List<string>? RewardsIdentifiers = [];
}

public interface IPendingAcknowledgmentRewardsData
{
    /// <summary>The list itself.</summary>
    List<string>? GetPendingAcknowledgmentRewards();
    void SetPendingAcknowledgmentRewards(List<string> rewardIds);
    void AddPendingAcknowledgmentRewards(List<string> rewardIds);
    void AddPendingAcknowledgmentReward(string rewardId);
    bool IsRewardAcknowledged(string rewardId);
}

[LoadedAtStart(95)]
public sealed class PendingAcknowledgmentRewardsData
    : BaseData<PendingAcknowledgmentRewardsDataModel, PendingAcknowledgmentRewardsData>, RemoteDataParser, IPendingAcknowledgmentRewardsData
{
    /// <summary>
    /// Changes that a caller makes to this list reach the model directly, but are not saved by that
    /// alone.
    /// </summary>
    public List<string>? GetPendingAcknowledgmentRewards() => model.RewardsIdentifiers;
    public void SetPendingAcknowledgmentRewards(List<string> rewardIds) => Set(ref model.RewardsIdentifiers, rewardIds);

    /// <summary>
    /// Duplicates are kept: adding an id twice lists it twice.
    /// </summary>
    public void AddPendingAcknowledgmentRewards(List<string> rewardIds)
    {
        (model.RewardsIdentifiers ??= []).AddRange(rewardIds);
        SaveData();
    }

    public void AddPendingAcknowledgmentReward(string rewardId) => AddPendingAcknowledgmentRewards([rewardId]);
    /// <summary>
    /// True means that the id is still in the waiting list, not that the backend has confirmed it.
    /// </summary>
    public bool IsRewardAcknowledged(string rewardId) => model.RewardsIdentifiers?.Contains(rewardId) == true;
}
