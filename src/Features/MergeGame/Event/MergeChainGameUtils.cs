using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.MergeGameEngine.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

public static class MergeChainGameUtils
{
    /// <summary>Checks the configuration. Null counts as missing.</summary>
    /// <returns>Returns what is missing, or null.</returns>
    public static string? Validate(MergeChainGameConfigData? config) =>
        config == null ? "config"
        : config.Items is not { Count: > 0 } items ? "items"
        : config.Board is not { Count: > 0 } board ? "board"
        : board.Exists(static row => row is not { Count: > 0 }) ? "board_row"
        : config.Chains is not { Count: > 0 } chains ? "chains"
        : chains.ContainsKey("") ? "chain_name"
        : chains.Any(static chain => chain.Value is not { Count: > 0 }) ? "chain"
        : config.OrdersData?.Orders is not { Count: > 0 } orders ? "orders"
        : orders.Exists(static order => order?.Items is not { Count: 1 }) ? "order_items"
        : config.PowerBoostConfig == null ? "PowerBoostConfig is null"
        : items.ConvertAll(static item => item.AssetCapability?.AssetKey)
            .Find(static key => key is { Length: > 0 } && !Pieces.HasPicture(key)) is { } picture
            ? $"picture {picture}"
        : null;

    public static string GetOrderRewardId(string eventId, string orderId) => $"{eventId}_OrderReward_{orderId}";
    public static string GetEntityRewardId(string eventId, MergeGameEntity entity) =>
        $"{eventId}_CollectedResource_{entity.itemId.Id}_EntityId_{entity.id.Id}";
}
