using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.ContentPacks;

/// <summary>A pack whose prize the player has just claimed.</summary>
/// <param name="Coins">What the player had before.</param>
public sealed record ClaimedPack(ContentBlockViewData Pack, int Coins);

/// <summary>The prize for winning the last level of a pack.</summary>
public static class PackPrizes
{
    /// <summary>Gives the pack's prize to the player, once, and before any animation. Returns null if it isn't due.</summary>
    public static ClaimedPack? Take(ContentBlockViewData? block)
    {
        if (block is not { State: ContentBlockState.Claimable, Rewards: { } rewards })
            return null;
        var coins = PlayerData.Coin;
        BaseData.SaveOrUndo(() =>
        {
            PlayerPrefs.Current.IfUndone(() => block.State = ContentBlockState.Claimable);
            block.State = ContentBlockState.Unlocked;
            SignalBus.Get<ContentPackRewardClaimedSignal>().Invoke(block.Id);
            SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(
                rewards.Rewards, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Collection, isWithCachedDefaults: false));
        });
        return new(block, coins);
    }
}
