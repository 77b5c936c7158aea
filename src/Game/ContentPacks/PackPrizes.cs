using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.ContentPacks;

/// <summary>What is due for a pack whose last level is won.</summary>
public static class PackPrizes
{
    /// <summary>It is the player's before it flies to him, and only once. Nothing if it isn't due.</summary>
    public static GenericRewardsData? Take(ContentBlockViewData? block)
    {
        if (block is not { State: ContentBlockState.Claimable, Rewards: { } rewards })
            return null;
        block.State = ContentBlockState.Unlocked;
        BaseData.SaveTogether(() =>
        {
            SignalBus.Get<ContentPackRewardClaimedSignal>().Invoke(block.Id);
            SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(
                rewards.Rewards, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Collection, isWithCachedDefaults: false));
        });
        return rewards;
    }
}
