/*
 * Stands for a chest whose worth lies in its list: applying it applies the rewards inside, in list
 * order. Its own amount and multiplier only feed the totals and the text.
 */
using Modules.Gift.Scripts;
using Modules.UI.Chest.Scripts;

namespace Modules.Reward.Scripts.Chest;

public sealed class ChestReward(int amount, int multiplier, ChestType chestType, List<IReward> rewardList) : IAmountReward
{
    public int Amount { get; set; } = amount;
    public int Multiplier { get; set; } = multiplier;
    public ChestType ChestType => chestType;
    public List<IReward> RewardList => rewardList;
    public InventoryUpdateReason InventoryUpdateReason { get; set; }

    public int GetTotalAmount() => Amount * Multiplier;
    public int GetTotalMultiplier() => Multiplier;
    public void AddMultiplier(int multiplier) => Multiplier *= multiplier;
    public string GetDisplayText() => $"{GetTotalAmount()}";
    public RewardType GetRewardType() => RewardType.Chest;
    public string GetRewardUniqString() => $"{GetRewardType()}-{chestType}";
    /// <summary>
    /// A chest with a total of 2 still applies each reward once, because neither Amount nor
    /// Multiplier is passed on.
    /// </summary>
    public void Apply() => rewardList.ForEach(static reward => reward.Apply());
}
