/*
 * Adds its total amount to the gift that GiftManager finds under the booster's number; when it
 * finds none, applying does nothing.
 */
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;

namespace Modules.Reward.Scripts.Booster;

public abstract class BoosterAmountReward(int amount, int multiplier, RewardType rewardType, BoosterType booster) : AmountReward(amount, multiplier)
{
    public BoosterType Booster => booster;

    public override RewardType GetRewardType() => rewardType;
    public override void Apply() => GiftManager.FindBooster((int)booster)?.Add(GetTotalAmount());
}
