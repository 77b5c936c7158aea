namespace Modules.Reward.Scripts.Animations.Service;

/// <summary>What the player has earned elsewhere and is to see in the lobby, one group for each kind.</summary>
public sealed class LobbyRewardQueue
{
    private readonly Dictionary<string, List<IReward>> rewardDictionary = [];

    /// <summary>The player has it from here on.</summary>
    public void AddToQueue(IReward reward)
    {
        if (reward is IRewardDataQueue queue)
            queue.AddToQueue();
        else
            reward.Apply();
        AddToQueueOnlyAnimation(reward);
    }

    /// <summary>For what was given elsewhere.</summary>
    public void AddToQueueOnlyAnimation(IReward reward)
    {
        if (!rewardDictionary.TryGetValue(reward.GetRewardUniqString(), out var group))
            rewardDictionary.Add(reward.GetRewardUniqString(), group = []);
        group.Add(reward);
    }

    public void ClearRewards() => rewardDictionary.Clear();
}
