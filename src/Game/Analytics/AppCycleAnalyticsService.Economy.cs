/*
 * Turns spending, a lack of coins, life refills and the win screen into events.
 * SendSoftCurrencyStat does the most: it joins its arguments with the game state, the level and
 * the toggles, then lets the economy parts and the caller add parameters. The win screen events
 * take advertisement data from WithRewardedAds and CurrentEcpm, and the refill events let the
 * RefillOffer add its share. Meet must have set the toggles and the lazy parts before these are
 * used.
 */
using Core.Analytics;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;

namespace Modules.Core.Scripts.Stats;

/// <summary>Reports what the player spends, and what the game shows after a win.</summary>
public sealed partial class AppCycleAnalyticsService
{
    /// <summary>These parts come from all over the game, and are made later than this service.</summary>
    private Lazy<IEconomyReportPart[]> _economy = null!;

    public void SendSoftCurrencyStat(
        InventorySpendType type, InventorySpendSource source, InventorySpendReason reason,
        int amount, int coinAmount, Dictionary<string, object?>? additionalParams)
    {
        // Spending with this reason sends nothing at all, as the method returns before an event is
        // made.
        if (reason == InventorySpendReason.InAppPurchaseSoftCurrency)
            return;
        // State is null while the game state is NOTINITIALIZED. LOBBY then stands in, so
        // "game_state" and "level_source" rest on the same value.
        var gameState = State ?? GameState.LOBBY;
        // True only if a level manager exists, its bomb went off and its level has failed. Without
        // a manager the pattern doesn't match, and the event carries 0.
        var isBombUndo = LevelManager.Instance is { BombWentOff: true, levelState: LevelState.LevelFailed };
        var spent = CreateEvent("spent")
            .AddParam("type", $"{type}")
            .AddParam("source", $"{source}")
            .AddParam("reason", $"{reason}")
            .AddParam("is_bomb_undo", isBombUndo ? 1 : 0)
            .AddParam("amount", amount)
            .AddParam("coins_amount", coinAmount)
            .AddParam("game_state", $"{gameState}")
            .AddParam("level_source", LevelOrigin.ResolveOtaSource(_toggles, gameState));
        // For other reasons the key is missing, which differs from 0: a 0 means that the reason
        // was a time freeze and the toggle was off.
        if (reason is InventorySpendReason.TimeFreeze or InventorySpendReason.LimitedTimeFreeze)
            spent.AddParam("is_toggle_on", _toggles.GetToggle("reshuffle_fixed_on") ? 1 : 0);
        foreach (var part in _economy.Value)
            part.DecorateSpentEvent(spent, reason);
        // A null dictionary counts as an empty one. The caller's parameters are added last, after
        // those of the economy parts.
        foreach (var (name, value) in additionalParams ?? [])
            spent.AddParam(name, value);
        spent.Send(flushImmediately: true);
    }

    public void SendOutOfCoins(InventorySpendReason reason, int coinPrice) =>
        CreateEvent("out_of_coins").AddParam("reason", $"{reason}").AddParam("price", coinPrice).Send();

    public void SendWinScreenOpened(WinScreenOpenedAnalyticsPayload payload)
    {
        var opened = WithRewardedAds(CreateEvent("level_completed_popup_impression")
            .AddParam("reward_coins", payload.RewardCoins).AddParam("extra_coin", payload.ExtraCoins).AddParam("multiplier_coeff", payload.Multiplier)
            .AddParam("displayed_rewarded_ads_coins", payload.AdCoins), payload.PlacementName);
        // With the toggle off, the three unlock keys are left out and not sent as empty values.
        if (_toggles.GetToggle("new_level_complete_screen_510"))
            opened.AddParam("next_unlock_item", payload.CurrentUnlockItemName)
                .AddParam("next_unlock_steps_completed", payload.CurrentUnlockItemProgress)
                .AddParam("next_unlock_total_steps", payload.CurrentUnlockItemTarget);
        // The button value and the extra reward are left out if null, but "value" is sent in each
        // case, as 0 if no rewarded advertisement keys are bound.
        opened.AddParamIfNotNull("button_value", payload.ButtonValue)
            .AddParamIfNotNull("extra_reward", payload.ExtraReward)
            .AddParam("value", CurrentEcpm)
            .Send();
    }

    /// <param name="reason">"exit_button", "life_purchased" or "bundle_purchased".</param>
    /// <param name="offer">What the player could have had.</param>
    /// <param name="secondsToNextLife">Only if the player waits.</param>
    public void SendOutOfLifePopupClose(string reason, RefillOffer offer, int secondsToNextLife) =>
        offer.AddTo(CreateEvent("out_of_life_popup_close"))
            .AddParam("reason", reason)
            .AddParam("game_state", GameStateName)
            .AddParam("time_left", secondsToNextLife)
            .Send();

    /// <param name="reason">How the lives were paid for.</param>
    /// <param name="offer">What the player could have had.</param>
    public void SendRefillStat(RefillUsageReason reason, RefillOffer offer) =>
        offer.AddBundleTo(CreateEvent("refill").AddParam("type", reason.type).AddParam("amount", (int)reason.amount)).Send();

    /// <param name="placement">The place of the video that brings a life.</param>
    public void SendRefillPopupOpenedStat(string placement) => WithRewardedAds(CreateEvent("refill_popup_opened"), placement).Send();

    /// <summary>
    /// CurrentEcpm is read again at the click, so "value" can differ from the one that was sent
    /// when the screen opened.
    /// </summary>
    public void SendWinScreenButtonClicked(string clickedButton) =>
        CreateEvent("level_completed_popup_clicked").AddParam("clicked_button", clickedButton).AddParam("value", CurrentEcpm).Send();
}
