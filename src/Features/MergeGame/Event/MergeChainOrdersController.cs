using Nelvora.Engine.Storage;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The event's orders, one after another. Those with a prize are its milestones; the last of them brings the grand prize.</summary>
public sealed class MergeChainOrdersController(OrdersBalanceData balance)
{
    /// <summary>Carries the item that has fulfilled it.</summary>
    public event Action<OrderData, MergeGameEntity>? OrderCompleted;

    public event Action<OrderData>? OrderClaimed;

    public List<OrderData> Orders { get; private set; } = [];
    public IEnumerable<OrderData> OrdersWithRewards => Orders.Where(static order => order.IsMilestone);
    public OrderData? GrandPrizeOrder => OrdersWithRewards.LastOrDefault();

    /// <summary>The first that hasn't come true.</summary>
    public OrderData? Next => Orders.Find(order => !IsCompleted(order));

    public int UnclaimedOrdersAmount => OrdersWithRewards.Count(CanClaim);
    public bool IsFinished => Orders.Count > 0 && IsCompleted(Orders[^1]);

    /// <summary>This wish finishes the garden, although others may still be fulfilled.</summary>
    public bool IsLastOrder(OrderData order) => PlaceOf(order) == Orders.Count - 1;

    /// <summary>The producer makes it.</summary>
    public string GetRequiredItemForFirstOrder() => Orders[0].Item;

    /// <summary>The same wishes, read again.</summary>
    public void Update(List<OrderData> orders) => Orders = orders;

    /// <summary>Also finds a wish that was read before the last update.</summary>
    public int PlaceOf(OrderData order) => Orders.FindIndex(other => other.OrderId == order.OrderId);

    /// <summary>The first milestone is 1; any other wish has no number.</summary>
    public int NumberOf(OrderData order) => OrdersWithRewards.ToList().FindIndex(other => other.OrderId == order.OrderId) + 1;

    public bool IsCompleted(OrderData order) => balance.CompletedOrders.Contains(order.OrderId);
    public bool IsClaimed(OrderData order) => balance.ClaimedOrders.Contains(order.OrderId);
    public bool CanClaim(OrderData order) => order.IsMilestone && IsCompleted(order) && !IsClaimed(order);

    /// <summary>The prize that was paid for the order, even if the event now pays something else; null if it hasn't been claimed.</summary>
    public GenericRewardsData? GetClaimedRewards(OrderData order)
    {
        // A garden that was begun before they were kept has fewer of them.
        var areKept = balance.ClaimedRewards.Count == balance.ClaimedOrders.Count;
        return areKept && balance.ClaimedOrders.IndexOf(order.OrderId) is >= 0 and var place ? balance.ClaimedRewards[place] : null;
    }

    /// <summary>An item counts when it is made. Of several wishes for it only the first hears of it.</summary>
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
