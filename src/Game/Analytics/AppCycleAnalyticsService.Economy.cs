using FeatureToggles.Runtime;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Analytics;

/// <summary>Hears of everything that the player is given.</summary>
public interface IEarnedAnalytics
{
    /// <param name="request">What was given.</param>
    /// <param name="productId">What was bought for it, if anything was.</param>
    void SendEarnedStat(InventoryUpdateRequest request, string? productId);
}

/// <summary>What the player spends, and what a won level shows him.</summary>
public sealed partial class AppCycleAnalyticsService : IEarnedAnalytics
{
    public void SendSoftCurrencyStat(
        InventorySpendType type, InventorySpendSource source, InventorySpendReason reason, int amount, int coinAmount, Dictionary<string, object>? additionalParams)
    {
        if (reason == InventorySpendReason.InAppPurchaseSoftCurrency)
            return;
        var isBombUndo = LevelManager.Instance is { BombExplosionOccured: true, levelState: LevelState.LevelFailed };
        var spent = CreateEvent("spent")
            .AddParam("type", $"{type}").AddParam("source", $"{source}").AddParam("reason", $"{reason}").AddParam("is_bomb_undo", isBombUndo ? 1 : 0)
            .AddParam("amount", amount).AddParam("coins_amount", coinAmount).AddParam("game_state", $"{GameStateManager.Instance?.gameState ?? GameState.LOBBY}");
        foreach (var (name, value) in additionalParams ?? [])
            spent.AddParam(name, value);
        spent.Send(flushImmediately: true);
    }

    public void SendEarnedStat(InventoryUpdateRequest request, string? productId)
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
        earned.Send(flushImmediately: true);
    }

    public void SendOutOfCoins(InventorySpendReason reason, int coinPrice) =>
        CreateEvent("out_of_coins").AddParam("reason", $"{reason}").AddParam("price", coinPrice).Send();

    public void SendWinScreenOpened(WinScreenOpenedAnalyticsPayload payload)
    {
        var opened = CreateEvent("level_completed_popup_impression")
            .AddParam("reward_coins", payload.RewardCoins).AddParam("extra_coin", payload.ExtraCoins).AddParam("multiplier_coeff", payload.Multiplier)
            .AddParam("displayed_rewarded_ads_coins", payload.AdCoins);
        if (ServiceLocator.Get<IConfigDefaultsService>()?.GetToggle("new_level_complete_screen_510") == true)
            opened.AddParam("next_unlock_item", payload.CurrentUnlockItemName).AddParam("next_unlock_steps_completed", payload.CurrentUnlockItemProgress)
                .AddParam("next_unlock_total_steps", payload.CurrentUnlockItemTarget);
        opened.AddParamIfNotNull("button_value", payload.ButtonValue).AddParamIfNotNull("extra_reward", payload.ExtraReward).Send();
    }

    public void SendWinScreenButtonClicked(string clickedButton) =>
        CreateEvent("level_completed_popup_clicked").AddParam("clicked_button", clickedButton).Send();
}
