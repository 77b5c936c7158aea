/*
 * Sorts the items of a chest for opening: basic rewards go to BasicRewards, nested chests and
 * packs go to OpenLater, and RewardItems is built from the whole list.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Opens the game's own chests. The player has what is in them since they were won.</summary>
public sealed class ConfigChestClaimStrategy : BaseChestClaimStrategy<GenericRewardChestData>
{
    protected override void InitializeContentRewards()
    {
        RemoveRangesOfRewards();
        BasicRewards.Clear();
        foreach (var item in ChestData.RewardItems)
        {
            if (item is GenericRewardData basic)
                BasicRewards.Add(basic);
            else if (item is GenericRewardChestData or GenericRewardPackData)
                OpenLater(item);
        }
        RewardItems = new GenericRewardsData(ChestData.RewardItems);
    }

    /// <summary>Decides the amounts now.</summary>
    private void RemoveRangesOfRewards()
    {
        // Amount is read once and written to both ends, so Min equals Max afterwards.
        foreach (var promised in ChestData.RewardItems.OfType<GenericRewardConfigData>())
            promised.Min = promised.Max = promised.Amount;
    }

    /// <summary>
    /// Silent only when both conditions hold; a null popup or one of another type fails the pattern
    /// and gives false.
    /// </summary>
    protected override Task OnPopupClose(IPopupView popup) =>
        ClaimGifts(_claimChestSilently && popup is ChestClaimRewardsPopup { IsSpecialClaim: true });
}
