using Logger.Services;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The event's orders, one after another. Those with a prize are its milestones; the last of them brings the grand prize.</summary>
public sealed class MergeChainOrdersController(OrdersBalanceData balance)
{
    /// <summary>Raised with the item that has fulfilled the order.</summary>
    public event Action<OrderData, MergeGameEntity>? OrderCompleted;

    public event Action<OrderData>? OrderClaimed;

    public List<OrderData> Orders { get; private set; } = [];
    public IEnumerable<OrderData> OrdersWithRewards => Orders.Where(static order => order.IsMilestone);
    public OrderData? GrandPrizeOrder => OrdersWithRewards.LastOrDefault();

    /// <summary>The first order that isn't fulfilled.</summary>
    public OrderData? Next => Orders.Find(order => !IsCompleted(order));

    public int UnclaimedOrdersAmount => OrdersWithRewards.Count(CanClaim);
    public bool IsFinished => Orders.Count > 0 && IsCompleted(Orders[^1]);

    /// <summary>True for the order that finishes the garden, even if earlier ones are still open.</summary>
    public bool IsLastOrder(OrderData order) => PlaceOf(order) == Orders.Count - 1;

    /// <summary>The item that the producer makes.</summary>
    public string GetRequiredItemForFirstOrder() => Orders[0].Item;

    /// <summary>Replaces the orders after the event was read again. They must be the same ones.</summary>
    public void Update(List<OrderData> orders) => Orders = orders;

    /// <summary>Compares ids, so that it also finds an order that was read before the last update.</summary>
    public int PlaceOf(OrderData order) => Orders.FindIndex(other => other.OrderId == order.OrderId);

    /// <summary>The milestone's number, counted from 1. Returns 0 for an order without a prize.</summary>
    public int NumberOf(OrderData order) => OrdersWithRewards.ToList().FindIndex(other => other.OrderId == order.OrderId) + 1;

    public bool IsCompleted(OrderData order) => balance.CompletedOrders.Contains(order.OrderId);
    public bool IsClaimed(OrderData order) => balance.ClaimedOrders.Contains(order.OrderId);
    public bool CanClaim(OrderData order) => order.IsMilestone && IsCompleted(order) && !IsClaimed(order);

    /// <summary>The prize that was paid for the order, even if the event now pays something else; null if it hasn't been claimed.</summary>
    public GenericRewardsData? GetClaimedRewards(OrderData order)
    {
        // Gardens from older versions of the game lack some of these entries.
        var areKept = balance.ClaimedRewards.Count == balance.ClaimedOrders.Count;
        return areKept && balance.ClaimedOrders.IndexOf(order.OrderId) is >= 0 and var place ? balance.ClaimedRewards[place] : null;
    }

    /// <summary>Fulfils the order for an item that was just made. If several orders ask for this item, only the first one is checked.</summary>
    public void OnOrdersUpdated(MergeGameEntity item)
    {
        if (!item.hasItemId || Orders.Find(order => order.Item == item.itemId.Id) is not { } order || IsCompleted(order)
            || order.BlockedBy.Exists(before => !balance.CompletedOrders.Contains(before)))
            return;
        balance.CompletedOrders.Add(order.OrderId);
        OrderCompleted?.Invoke(order, item);
    }

    public bool TryClaimOrder(OrderData order)
    {
        if (order.Rewards == null)
            CoreLogger.LogError("Cannot claim order because order reward is null", MiniGameConst.MergeChainGameSubtype);
        if (!CanClaim(order))
            return false;
        var (orders, rewards) = (balance.ClaimedOrders.Count, balance.ClaimedRewards.Count);
        PlayerPrefs.Current.IfUndone(() =>
        {
            balance.ClaimedOrders.RemoveRange(orders, balance.ClaimedOrders.Count - orders);
            balance.ClaimedRewards.RemoveRange(rewards, balance.ClaimedRewards.Count - rewards);
        });
        balance.ClaimedOrders.Add(order.OrderId);
        balance.ClaimedRewards.Add(order.Rewards!);
        OrderClaimed?.Invoke(order);
        return true;
    }
}
