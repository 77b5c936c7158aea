using Modules.Gift.Scripts;
using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.Rewards.Runtime
{
    /// <summary>Remembers which rewards the player has had, so that none is given twice.</summary>
    public interface IClaimableClientRewardsService
    {
        /// <summary>Kept until a moment of the server's time, in milliseconds.</summary>
        void AddClaimedReward(string rewardId, long ttl, string rewardSource);
        bool IsRewardAlreadyClaimed(string rewardId);
    }

    /// <summary>Grants at once what the player then sees.</summary>
    public sealed class ClaimImmediateRewardsSignal : Signal<List<IGenericRewardData>, InventoryUpdatePayload>;
}

namespace Quillfen.Nelvora.CollectedRewards.Runtime
{
    using Rewards.Runtime;

    /// <summary>Through it every feature grants rewards and shows them.</summary>
    public interface IGenericRewardsDataFlowHandler
    {
        /// <summary>Grants now, to be shown later.</summary>
        void QueueRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload, string? clientRewardId);

        /// <summary>Shows what was granted before.</summary>
        Task PlayRewardsClaim(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently);
        Task ClaimQueuedRewardsImmediately(List<IGenericRewardData> rewards);
        void ProcessClaimImmediateRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload);
    }
}
