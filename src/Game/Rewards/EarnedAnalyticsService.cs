using Core.Analytics;
using Data;
using Modules.Reward.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.Gift.Scripts;

/// <summary>The player was given something, for a bought product if its id is told.</summary>
public sealed class InventoryUpdatedSignal : Signal<InventoryUpdateRequest, string?>;

/// <summary>Reports everything that the player is given.</summary>
public sealed class EarnedAnalyticsService(EventMaker events, IDynamicCurrencyAnalyticsProvider? currencies = null) : AnalyticsServiceBase(events)
{
    public override Task InitializeAsync()
    {
        Listen<InventoryUpdatedSignal>(SendEarnedStat);
        return Task.CompletedTask;
    }

    private void SendEarnedStat(InventoryUpdateRequest request, string? productId)
    {
        var (payload, group) = (request.Payload, request.GiftData.giftType);
        // A purchase tells of what it brings by itself.
        if (payload.Reason == InventoryUpdateReason.IAPSoftCurrency && group is GiftType.Booster or GiftType.NewPrebooster)
            return;
        var reason = payload.Reason.AsText() ?? "";
        var earned = CreateEvent("earned")
            .AddParam("amount", request.Amount).AddParam("reason", reason).AddParam("product_id", string.IsNullOrEmpty(productId) ? reason : productId)
            .AddParam("status", 1).AddParam("type", request.GiftTypeString).AddParam("group_type", request.GroupType).AddParam("coins_amount", request.ValueInCoins);
        foreach (var (name, value) in (payload.ExtraInfoStreaming ?? []).Concat(payload.ExtraInfo ?? []))
            earned.AddParam(name == "gameState" ? "game_state" : name, value);
        if (group is GiftType.LimitedBooster or GiftType.NewLimitedPrebooster)
            earned.AddParam("duration", RewardsUtil.ConvertMinuteBasedRewardsToSeconds(request.Amount));
        if (request.GiftData is DynamicCurrencyGiftData currency && currencies != null)
        {
            var details = new Dictionary<string, object?>();
            currencies.DecorateEvent(details, "earned", currency);
            foreach (var (name, value) in details)
                earned.AddParam(name, value);
        }
        earned.Send(flushImmediately: true);
    }
}
