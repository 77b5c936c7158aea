/*
 * Turns stored rewards, in which a chest only names its contents by id, into rewards that hold
 * those contents. Find looks up an id and Convert maps the list it gets, calling Find again for
 * each chest, so the two recurse through nested chests. They share the set of ids being opened,
 * which ends the recursion when a chest leads back to itself.
 */
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

public sealed class CollectedAccumulatedRewardsService(IAccumulatedRewardsService _accumulatedRewardsService) : ICollectedAccumulatedRewardsService
{
    public IReadOnlyList<IGenericRewardData>? GetGenericRewardsByRewardId(string? rewardId) => Find(rewardId, []);
    public IReadOnlyList<IGenericRewardData> ConvertCollectedRewardsToGenericRewards(List<ICollectedGenericRewardData> rewards) =>
        Convert(rewards, []);

    /// <param name="rewardId">The id of the chest's contents.</param>
    /// <param name="around">The chests around it. Needed since a chest can't contain itself.</param>
    private List<IGenericRewardData>? Find(string? rewardId, HashSet<string> around)
    {
        if (rewardId == null
            || _accumulatedRewardsService.GetPendingRewardByRewardId(rewardId) is not { GenericRewardsData: { Count: > 0 } rewards }
            || !around.Add(rewardId))
            return null;
        var found = Convert(rewards, around);
        // Only enclosing chests may block an id: two chests side by side with the same id both get
        // their contents.
        around.Remove(rewardId);
        return found;
    }

    private List<IGenericRewardData> Convert(List<ICollectedGenericRewardData> rewards, HashSet<string> around) => [.. rewards.Select(reward =>
        reward is CollectedGenericRewardChestData chest
            ? new GenericRewardChestData(chest.Type, chest.Name, Find(chest.ContentRewardId, around) ?? [])
            : (IGenericRewardData)reward)];
}
