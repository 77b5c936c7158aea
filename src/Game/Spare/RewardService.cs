/*
 * Gives out rewards and queues them for showing, and turns gift data into rewards.
 * QueueRewardCommand hands its reward to RewardService, which executes it if it is a command and
 * then stores it under its unique string. GiftDataToRewardConverter makes coin and chest rewards,
 * and RewardBuilder raises a reward's multiplier.
 */
using Core.CommandNS;
using Data;
using Logger.Services;
using Modules.DavereVuvuvevido.Tournament.Scripts;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Chest;
using Modules.Reward.Scripts.Coin;

namespace Modules.Reward.Scripts.Coin
{
    /// <summary>A reward and what it is for.</summary>
    public sealed class InventoryReward(IAmountReward reward, InventoryUpdateReason reason) : IReward
    {
        public InventoryUpdateReason InventoryUpdateReason => reason;
        /// <summary>
        /// Reads and writes go straight to the wrapped reward, so both show the same multiplier.
        /// </summary>
        public int Multiplier { get => reward.Multiplier; set => reward.Multiplier = value; }

        public int GetTotalMultiplier() => reward.GetTotalMultiplier();
        public void AddMultiplier(int multiplier) => reward.AddMultiplier(multiplier);
        public string GetRewardUniqString() => reward.GetRewardUniqString();
        public RewardType GetRewardType() => reward.GetRewardType();
        public void Apply() => reward.Apply();
        /// <summary>
        /// The wrapper has no text of its own: callers must ask the wrapped reward, or this throws.
        /// </summary>
        public string GetDisplayText() => throw new NotImplementedException("show the reward itself");
    }
}

namespace Modules.Reward.Scripts.Service
{
    /// <summary>Keeps rewards until somebody shows them, one of each kind.</summary>
    public interface IRewardService
    {
        List<IReward> GetQueuedRewards();
        void QueueReward(IReward reward);
        void ApplyReward(IApplier applier);
    }

    /// <summary>Gives them at once, and lets them be shown later.</summary>
    public sealed class RewardService : IRewardService
    {
        private readonly Dictionary<string, IReward> _queued = [];

        /// <summary>
        /// Copies the values into a new list, so callers can change it without touching the queue.
        /// </summary>
        public List<IReward> GetQueuedRewards() => [.. _queued.Values];

        public void QueueReward(IReward reward)
        {
            (reward as ICommand)?.Execute();
            // The reward is already given by now if it is a command. Add throws on a string that
            // is queued already, so a kind can be queued once.
            _queued.Add(reward.GetRewardUniqString(), reward);
        }

        public void ApplyReward(IApplier applier) => applier.Apply();
    }

    /// <summary>Gives a reward, to be shown later.</summary>
    public sealed class QueueRewardCommand(IReward reward, IRewardService service) : ICommand
    {
        public void Execute() => service.QueueReward(reward);
    }

    /// <summary>Knows when the player did something last.</summary>
    public interface ILastUserDateTimeService
    {
        void UpdateLastUserTime();
        DateTime GetLastUserDateTime();
    }

    /// <summary>The player has just done something.</summary>
    public sealed class UpdateLastUserDateTimeCommand(ILastUserDateTimeService service) : ICommand
    {
        public void Execute() => service.UpdateLastUserTime();
    }

    /// <summary>A reward that counts several times.</summary>
    public sealed class RewardBuilder(IReward reward)
    {
        public IReward GetReward(GiftType giftType) => reward;

        /// <summary>
        /// Multiplies what is there: a multiplier of 2 with 3 added becomes 6. It changes the
        /// reward passed in and returns that same object.
        /// </summary>
        public IReward AddMultiplier(int multiplier)
        {
            reward.Multiplier *= multiplier;
            return reward;
        }
    }

    /// <summary>Only coins have both forms.</summary>
    public static class GiftDataToRewardConverter
    {
        /// <summary>
        /// A missing gift list gives an empty chest. Gifts without a reward form come back as null,
        /// and OfType drops them.
        /// </summary>
        public static ChestReward GetReward(ChestInfo chest) =>
            new(1, 1, chest.chestType, [.. (chest.giftList ?? []).Select(GetReward).OfType<IReward>()]);

        /// <summary>
        /// Logs an error and returns null for anything but coins, so callers must expect null.
        /// </summary>
        public static IReward? GetReward(GiftData gift)
        {
            if (gift.giftType == GiftType.Coin)
                return new CoinReward(gift.amount);
            CoreLogger.LogError("Did not implemented to gift data to reward converter", "Rewards");
            return null;
        }
    }
}
