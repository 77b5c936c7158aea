/*
 * Turns each InventoryUpdatedSignal into an "earned" analytics event. Once InitializeAsync has
 * subscribed, the signal's request and product id reach SendEarnedStat, which drops one
 * combination of reason and gift type and hands the rest to Describe. Describe writes the common
 * parameters first, then lets the report parts, the payload's extra info and the currency provider
 * add theirs.
 */
using Core.Analytics;
using Data;
using FeatureToggles.Runtime;
using Modules.Reward.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.Gift.Scripts;

/// <summary>The player was given something. The text is the product's id if it was bought.</summary>
public sealed class InventoryUpdatedSignal : Signal<InventoryUpdateRequest, string?>;

/// <summary>Reports everything that the player is given.</summary>
public sealed class EarnedAnalyticsService(
    EventMaker events, ILogger logger, Lazy<IEconomyReportPart[]> parts, IConfigDefaultsService toggles,
    IDynamicCurrencyAnalyticsProvider currencies)
    : FeatureReporter(events, logger, "rewards")
{
    public override Task InitializeAsync()
    {
        Listen<InventoryUpdatedSignal>(SendEarnedStat);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Both halves must match for a skip: a Booster given for IAPSoftCurrency is dropped, but a
    /// LimitedBooster with that reason, or a Booster with another, is reported.
    /// </summary>
    private void SendEarnedStat(InventoryUpdateRequest request, string? productId)
    {
        // A purchase reports its contents itself.
        if (request.Payload.Reason != InventoryUpdateReason.IAPSoftCurrency
            || request.GiftData.giftType is not (GiftType.Booster or GiftType.NewPrebooster))
            Report("earned", stat => Describe(stat, request, productId), flushImmediately: true);
    }

    private void Describe(IAnalyticsEvent earned, InventoryUpdateRequest request, string? productId)
    {
        var (payload, gift) = (request.Payload, request.GiftData);
        // Never null, because it also fills product_id when the product id is null or empty.
        var reason = payload.Reason.AsText() ?? "";
        earned.AddParam("amount", request.Amount)
            .AddParam("reason", reason)
            .AddParam("product_id", string.IsNullOrEmpty(productId) ? reason : productId)
            .AddParam("status", 1)
            .AddParam("type", request.GiftTypeString)
            .AddParam("group_type", request.GroupType)
            .AddParam("coins_amount", request.ValueInCoins)
            .AddParam(
                "level_source",
                LevelOrigin.ResolveOtaSource(
                    toggles, payload.Reason == InventoryUpdateReason.DailyPuzzle ? GameState.DAILYQUEST : GameState.NORMALSEQUENCE));
        foreach (var part in parts.Value)
            part.DecorateEarnedEvent(earned, gift, payload, productId);
        // Either collection may be null. Streaming entries are added first, and only the key
        // gameState is renamed.
        foreach (var (name, value) in (payload.ExtraInfoStreaming ?? []).Concat(payload.ExtraInfo ?? []))
            earned.AddParam(name == "gameState" ? "game_state" : name, value);
        // For these two kinds the amount counts minutes, as GiftManager.Apply reads it: 30 there
        // means TimeSpan.FromMinutes(30). The amount parameter keeps that number, and duration
        // carries the converted one.
        if (gift.giftType is GiftType.LimitedBooster or GiftType.NewLimitedPrebooster)
            earned.AddParam("duration", RewardsUtil.ConvertMinuteBasedRewardsToSeconds(request.Amount));
        // Other gifts end here, so a step meant for every kind belongs above this line.
        if (gift is not DynamicCurrencyGiftData currency)
            return;
        var details = new Dictionary<string, object?>();
        currencies.DecorateEvent(details, "earned", currency);
        earned.AddParams(details);
    }
}
