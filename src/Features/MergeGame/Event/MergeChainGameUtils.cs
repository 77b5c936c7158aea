/*
 * Decides whether an event's configuration is complete, builds the ids under which rewards stand
 * in the ledger, and splits a prize into energy and the rest. The strategy pays the energy when
 * the player claims an order, and the rest when it later collects what is due. Both halves ask the
 * same test, so what one pays the other leaves out.
 */
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

public static class MergeChainGameUtils
{
    /// <summary>Checks the configuration. Null counts as missing.</summary>
    /// <returns>Returns what is missing, or null.</returns>
    public static string? Validate(MergeChainGameConfigData? config) =>
        config == null ? "config"
        : config.Items is not { Count: > 0 } ? "items"
        : config.Board is not { Count: > 0 } board ? "board"
        : board.Exists(static row => row is not { Count: > 0 }) ? "board_row"
        : config.Chains is not { Count: > 0 } chains ? "chains"
        : chains.Select(static chain => chain.Key.Length == 0 ? "chain_name" : chain.Value is { Count: > 0 } ? null : "chain")
            .FirstOrDefault(static missing => missing != null) is { } part ? part
        : config.OrdersData?.Orders is not { Count: > 0 } orders ? "orders"
        : orders.Exists(static order => order?.Items is not { Count: 1 }) ? "order_items"
        : config.PowerBoostConfig == null ? "PowerBoostConfig is null"
        : config.PowerBoostConfig.Multipliers == null ? "PowerBoostConfig.Multipliers are null"
        : null;

    /// <summary>
    /// The ledger is searched for exactly this text: event "e1" and order "o3" give
    /// "e1_OrderReward_o3". With another format, prizes that were already paid would count as due
    /// again.
    /// </summary>
    public static string GetOrderRewardId(string eventId, string orderId) => $"{eventId}_OrderReward_{orderId}";
    /// <summary>
    /// The entity id keeps two resources of the same item apart, so that each of them is paid.
    /// </summary>
    public static string GetEntityRewardId(string eventId, MergeGameEntity entity) =>
        $"{eventId}_CollectedResource_{entity.itemId.Id}_EntityId_{entity.id.Id}";

    /// <summary>The energy among the rewards, also that in chests.</summary>
    public static List<IGenericRewardData> GetDynamicRewards(GenericRewardsData rewards) =>
        [.. rewards.Rewards.SelectMany(static reward => reward is GenericRewardChestData chest ? chest.RewardItems : [reward]).Where(IsDynamic)];

    /// <summary>All other rewards. A chest that held only energy is left out.</summary>
    public static List<IGenericRewardData> FilterDynamicRewards(GenericRewardsData rewards) =>
        rewards.Rewards.ConvertAll(WithoutEnergy)
            .FindAll(static reward => !IsDynamic(reward) && reward is not GenericRewardChestData { RewardItems.Count: 0 });

    /// <summary>
    /// Builds a new chest, since the given one belongs to the order's own rewards and must keep its
    /// energy. Only one level is opened, as in GetDynamicRewards.
    /// </summary>
    private static IGenericRewardData WithoutEnergy(IGenericRewardData reward) => reward is not GenericRewardChestData chest ? reward
        : new GenericRewardChestData(chest.Type, chest.Name, chest.RewardItems.FindAll(static item => !IsDynamic(item))) { Amount = chest.Amount };

    private static bool IsDynamic(IGenericRewardData reward) =>
        string.Equals(reward.Type, GenericRewardData.Dynamic, StringComparison.OrdinalIgnoreCase);
}
