using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.ContentPacks;

/// <summary>The prize for winning the last level of a pack.</summary>
public static class PackPrizes
{
    /// <summary>Gives the pack's prize to the player, once, and before any animation. Returns null if it isn't due.</summary>
    /// <param name="block">The pack.</param>
    /// <param name="lobby">If given, prizes with a counter appear there only after
    /// <see cref="IGenericRewardsDataFlowHandler.PlayRewardsClaim"/>.</param>
    public static GenericRewardsData? Take(ContentBlockViewData? block, IGenericRewardsDataFlowHandler? lobby = null)
    {
        if (block is not { State: ContentBlockState.Claimable, Rewards: { } rewards })
            return null;
        BaseData.SaveOrUndo(() =>
        {
            PlayerPrefs.Current.IfUndone(() => block.State = ContentBlockState.Claimable);
            block.State = ContentBlockState.Unlocked;
            SignalBus.Get<ContentPackRewardClaimedSignal>().Invoke(block.Id);
            var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Collection, isWithCachedDefaults: false);
            if (lobby != null)
                lobby.QueueRewards(rewards.Rewards, payload, clientRewardId: null);
            else
                SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(rewards.Rewards, payload);
        });
        return rewards;
    }
}
