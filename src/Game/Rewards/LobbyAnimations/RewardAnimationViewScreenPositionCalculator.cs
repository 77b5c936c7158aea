/*
 * Finds the start, the goal and the size of a reward's flight from the objects on the stage,
 * choosing start and goal in one switch so that they stay a pair.
 */
using Nelvora.Game.Rewards.Collectibles;

namespace Modules.Reward.Scripts.Animations;

/// <summary>Knows the start and the target of each kind of flying reward.</summary>
public sealed class RewardAnimationViewScreenPositionCalculator(CollectibleAnimationManager stage)
{
    public RewardAnimationSpawnInfo GetRewardAnimationSpawnInfo(RewardType kind)
    {
        // Lotus and boosters have no arm of their own: they leave from the booster's place for the
        // play button.
        var (start, end) = kind switch
        {
            RewardType.Coin => (stage.coinRectTransform, stage.GetCoinPosition()),
            RewardType.LimitlessLife => (stage.heartRectTransform, stage.GetHeartPosition()),
            RewardType.BasicTile => (stage.tileRectTransform, stage.GetPlayButtonPosition()),
            _ => (stage.boosterRectTransform, stage.GetPlayButtonPosition()),
        };
        return new RewardAnimationSpawnInfo(start.Position, end, CollectibleAnimationManager.GetWorldCorners(start));
    }
}
