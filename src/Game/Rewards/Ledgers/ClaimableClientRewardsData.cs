/*
 * Keeps the ids of claimed rewards in saved data, each with the time until which it matters.
 * Nothing here compares that time with a clock: ClaimableClientRewardsService finds the expired
 * ids and has them removed.
 */
using Data.DataBaseNS;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Rewards of the game itself that the player has had, so that none is given twice.</summary>
public sealed class ClaimableClientRewardsDataModel : DataModel
{
    public Dictionary<string, ClaimedClientRewardsData>? ClaimedClientRewards = [];
}

public interface IClaimableClientRewardsData
{
    /// <summary>Returns each reward with the time until which it is remembered.</summary>
    Dictionary<string, long>? GetClaimedRewards();
    void AddClaimedReward(string rewardId, long ttl);
    void RemoveClaimedReward(string rewardId);
    void RemoveClaimedRewards(List<string> rewardIds);
    bool IsRewardAlreadyClaimed(string rewardId);
}

[LoadedAtStart(98)]
public sealed class ClaimableClientRewardsData : BaseData<ClaimableClientRewardsDataModel, ClaimableClientRewardsData>, IClaimableClientRewardsData
{
    /// <summary>
    /// Builds a new dictionary, so changing the result leaves the saved claims alone.
    /// </summary>
    public Dictionary<string, long>? GetClaimedRewards() =>
        model.ClaimedClientRewards?.ToDictionary(static claim => claim.Key, static claim => claim.Value.ttl);

    /// <summary>
    /// Claiming an id again replaces its time instead of failing.
    /// </summary>
    public void AddClaimedReward(string rewardId, long ttl)
    {
        (model.ClaimedClientRewards ??= [])[rewardId] = new ClaimedClientRewardsData(ttl);
        SaveData();
    }

    public void RemoveClaimedReward(string rewardId)
    {
        // Saves only if the id was there.
        if (model.ClaimedClientRewards?.Remove(rewardId) == true)
            SaveData();
    }

    public void RemoveClaimedRewards(List<string> rewardIds)
    {
        if (model.ClaimedClientRewards is not { } claimed || rewardIds.Count == 0)
            return;
        // Ids that are not there are skipped, and one save covers the whole batch.
        foreach (var id in rewardIds)
            claimed.Remove(id);
        SaveData();
    }

    /// <summary>
    /// An id past its time still counts as claimed until it is removed.
    /// </summary>
    public bool IsRewardAlreadyClaimed(string rewardId) => model.ClaimedClientRewards?.ContainsKey(rewardId) == true;
}
