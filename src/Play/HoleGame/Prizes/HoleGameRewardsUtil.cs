/*
 * Turns each reward into a record of type, name and amount and back again, so that an interrupted
 * level can offer the same rewards when it is resumed. The list versions convert one by one and
 * keep the order.
 */
using Modules.HoleGame.SharedData;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.HoleGame.Prizes;

/// <summary>Converts rewards on the board to the format of a saved level.</summary>
public static class HoleGameRewardsUtil
{
    private const string Pack = "pack";

    public static GenericRewardsData ToGenericRewardsData(List<HoleGameRecoveryRewardsMapItem> rewards) =>
        new(rewards.ConvertAll(ToGenericRewardData));

    /// <summary>
    /// ToRecoveryItem writes whatever type a reward has, but only these two can be read back, so a
    /// new type needs its own case here.
    /// </summary>
    public static IGenericRewardData ToGenericRewardData(HoleGameRecoveryRewardsMapItem reward) => reward.Type switch
    {
        GenericRewardData.Basic => GenericRewardConfigData.CreateBasic(reward.Amount, reward.Name),
        Pack => new GenericRewardPackData(reward.Name, reward.Amount),
        _ => throw new NotSupportedException($"Recovery reward type not configured for type: {reward.Type}"),
    };

    /// <summary>
    /// Null data gives an empty list.
    /// </summary>
    public static List<HoleGameRecoveryRewardsMapItem> ToRecoveryList(GenericRewardsData? data) => (data?.Rewards ?? []).ConvertAll(ToRecoveryItem);
    public static HoleGameRecoveryRewardsMapItem ToRecoveryItem(IGenericRewardData reward) =>
        new() { Type = reward.Type, Name = reward.Name, Amount = reward.Amount };
}
