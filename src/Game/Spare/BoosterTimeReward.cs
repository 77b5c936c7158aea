/*
 * Defines rewards that give boosters, either as an amount or as a span of free use, and one that
 * doubles levels for a while. The concrete booster classes only bind a RewardType to a
 * BoosterType; the base classes BoosterAmountReward and BoosterTimeReward do the rest. Go by the
 * bound types and not by the class names: SuperUndo stands for Compass, Shuffle for TimeFreeze and
 * Undo for SizeIncrease.
 */
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;

namespace Modules.Reward.Scripts.Booster
{
    /// <summary>Compasses.</summary>
    public sealed class SuperUndoReward(int amount = 0, int multiplier = 1)
        : BoosterAmountReward(amount, multiplier, RewardType.BoosterCompass, BoosterType.Compass);

    /// <summary>Time freezes.</summary>
    public sealed class ShuffleReward(int amount = 0, int multiplier = 1)
        : BoosterAmountReward(amount, multiplier, RewardType.BoosterTimeFreeze, BoosterType.TimeFreeze);

    /// <summary>The booster "Shrink".</summary>
    public sealed class UndoReward(int amount = 0, int multiplier = 1)
        : BoosterAmountReward(amount, multiplier, RewardType.BoosterSizeIncrease, BoosterType.SizeIncrease);

    /// <summary>Magnets.</summary>
    public sealed class MagnetReward(int amount = 0, int multiplier = 1)
        : BoosterAmountReward(amount, multiplier, RewardType.BoosterMagnet, BoosterType.Magnet);

    /// <summary>Uses of a booster that cost nothing for a while.</summary>
    public abstract class BoosterTimeReward(TimeSpan duration, int multiplier, RewardType rewardType, BoosterType booster)
        : TimeBasedReward(duration, multiplier)
    {
        /// <summary>
        /// Comes from the subclass and is one of the Limited types, which keeps a span of free
        /// compasses apart from a number of them.
        /// </summary>
        public override RewardType GetRewardType() => rewardType;
        /// <summary>
        /// The booster is looked up by the number of its enum value, and if none is found, nothing
        /// is given. The length comes from GetTotalMinute, in minutes, and is turned back into a
        /// TimeSpan.
        /// </summary>
        public override void Apply() => GiftManager.FindBooster((int)booster)?.AddTimeLimited(TimeSpan.FromMinutes(GetTotalMinute()));
    }

    /// <summary>Compasses for a while.</summary>
    public sealed class SuperUndoTimeReward(TimeSpan duration, int multiplier = 1)
        : BoosterTimeReward(duration, multiplier, RewardType.LimitedBoosterCompass, BoosterType.Compass);

    /// <summary>Time freezes for a while.</summary>
    public sealed class ShuffleTimeReward(TimeSpan duration, int multiplier = 1)
        : BoosterTimeReward(duration, multiplier, RewardType.LimitedBoosterTimeFreeze, BoosterType.TimeFreeze);

    /// <summary>The booster "Shrink" for a while.</summary>
    public sealed class UndoTimeReward(TimeSpan duration, int multiplier = 1)
        : BoosterTimeReward(duration, multiplier, RewardType.LimitedBoosterSizeIncrease, BoosterType.SizeIncrease);

    /// <summary>Magnets for a while.</summary>
    public sealed class MagnetTimeReward(TimeSpan duration, int multiplier = 1)
        : BoosterTimeReward(duration, multiplier, RewardType.LimitedBoosterMagnet, BoosterType.Magnet);
}

namespace Modules.Reward.Scripts.Multiplier
{
    /// <summary>A while in which levels pay twice. It can't be multiplied itself.</summary>
    public sealed class MultiplierBy2(TimeSpan duration, int multiplier = 1) : TimeBasedReward(duration, multiplier)
    {
        public override RewardType GetRewardType() => RewardType.MultiplierBy2;
        /// <summary>
        /// Hands over rewardDuration itself, where the booster rewards go through GetTotalMinute;
        /// the multiplier is only passed to the base class.
        /// </summary>
        public override void Apply() => GiftManager.DoubleLevels(rewardDuration);
    }
}
