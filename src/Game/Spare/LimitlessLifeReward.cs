/*
 * Defines three rewards that can also be put into a queue: coins, the second currency and
 * limitless life. Apply gives the reward itself, while AddToQueue and RemoveFromQueue change only
 * the matching queue. The coin reward differs, as its Apply and its removals do nothing.
 */
using Data.DataBaseNS;

namespace Modules.Reward.Scripts.TimeBaseBonus
{
    /// <summary>Coins that the player has already, but is still to see.</summary>
    public sealed class TimeBaseBonusReward : AmountReward, IRewardDataQueue
    {
        public TimeBaseBonusReward(int amount, int multiplier) : base(amount, multiplier) { }
        public TimeBaseBonusReward(int amount) : base(amount) { }
        public TimeBaseBonusReward() { }

        public override RewardType GetRewardType() => RewardType.Coin;
        public override void Apply() { }
        /// <summary>
        /// The total goes to the coin queue alone; adding it to the balance here would count the
        /// coins twice.
        /// </summary>
        public void AddToQueue() => PlayerData.AddOnlyToCoinQueue(GetTotalAmount());
        /// <summary>
        /// Callers may treat this like any other queued reward, but the coin queue is not reduced
        /// through it.
        /// </summary>
        public void RemoveFromQueue(int amount) { }
        public void RemoveFromQueue() { }
    }
}

namespace Modules.Reward.Scripts.Lotus
{
    /// <summary>The second currency, which nothing gives any more.</summary>
    public sealed class LotusReward : AmountReward, IRewardDataQueue
    {
        public LotusReward(int amount, int multiplier) : base(amount, multiplier) { }
        public LotusReward(int amount) : base(amount) { }
        public LotusReward() { }

        public override RewardType GetRewardType() => RewardType.Lotus;
        public override void Apply() => PlayerData.AddToLotus(GetTotalAmount());
        public void AddToQueue() => PlayerData.AddToLotusQueue(GetTotalAmount());
        public void RemoveFromQueue(int amount) => PlayerData.GetFromLotusQueue(amount);
        /// <summary>
        /// Without an amount the whole total is taken out, the same number that AddToQueue puts in.
        /// </summary>
        public void RemoveFromQueue() => RemoveFromQueue(GetTotalAmount());
    }
}

namespace Modules.Reward.Scripts.Life
{
    /// <summary>A while in which no life is lost.</summary>
    public sealed class LimitlessLifeReward : TimeBasedReward, IRewardDataQueue
    {
        public LimitlessLifeReward(TimeSpan duration, int multiplier) : base(duration, multiplier) { }
        public LimitlessLifeReward(TimeSpan duration) : base(duration) { }
        public LimitlessLifeReward() { }

        public override RewardType GetRewardType() => RewardType.LimitlessLife;
        public override void Apply() => LifeSystemData.AddToLimitlessLifeAsSeconds(GetTotalSeconds());
        /// <summary>
        /// The life queue holds seconds, so an amount given to RemoveFromQueue must be in seconds
        /// too, not in minutes or rewards.
        /// </summary>
        public void AddToQueue() => LifeSystemData.AddToLifeQueue(GetTotalSeconds());
        public void RemoveFromQueue(int amount) => LifeSystemData.GetFromLifeQueue(amount);
        public void RemoveFromQueue() => RemoveFromQueue(GetTotalSeconds());
    }
}
