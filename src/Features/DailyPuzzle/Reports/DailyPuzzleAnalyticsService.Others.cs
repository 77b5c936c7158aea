/*
 * Adds daily puzzle fields to level, economy, ad and broken-off-level events that are created
 * elsewhere and handed in; nothing is sent from here. The methods test the game state, the toggle
 * or the reason, and add no fields where these don't match. AddDailyPuzzle and AddCooldown hold
 * the steps that several of them share. GetEvent, AddAds and TextOf are shared with the reports
 * that this class sends itself. Values are read from the controller and BlueHeartsSystemData at
 * the moment of the call, so it matters when a caller decorates its event.
 */
using Core.Analytics;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Level.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Analytics;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Adds the month's fields to the reports of other features.</summary>
public sealed partial class DailyPuzzleAnalyticsService : ILevelReportPart, IEconomyReportPart
{
    /// <summary>
    /// Null while no day is stored; the date parameter then gets null.
    /// </summary>
    private static string? LastDay => BlueHeartsSystemData.LastDay is { } day ? TextOf(day) : null;

    /// <summary>Other reports include the month only if the player can play it.</summary>
    private bool IsReported => configDefaultsService.GetToggle("new_daily_puzzle") && gameState.GameState is GameState.DAILYQUEST or GameState.LOBBY;

    public void DecorateEvent(IAnalyticsEvent analyticsEvent) { }

    public void DecorateLevelEvent(IAnalyticsEvent analyticsEvent, LevelStatus status)
    {
        // Level events of other modes leave here unchanged.
        if (gameState.GameState != GameState.DAILYQUEST || !configDefaultsService.GetToggle("new_daily_puzzle"))
            return;
        // The calls run from the inside out: tickets, ad counts, mission, cooldown. AddCooldown
        // returns nothing, so it has to be the outermost.
        AddCooldown(puzzle.AddDailyPuzzleMissionParams(AddAds(analyticsEvent.AddParam("tickets", BlueHeartsSystemData.CurrentBlueLifeCount))));
        analyticsEvent.AddParam("daily_quest_date", TextOf(puzzle.CurrentSelectedDay))
            .AddParam("daily_quest_algo", puzzle.GetAnalyticsValueForSelectedLevelsAlgo())
            .AddParam("is_random_seed", BlueHeartsSystemData.IsRandomSeedDailyPuzzle ? 1 : 0);
        // Only these four statuses get time fields, and the status goes to the controller as its
        // number.
        if (status is LevelStatus.Fail or LevelStatus.Success or LevelStatus.Start or LevelStatus.Continue)
            foreach (var (key, value) in puzzle.AddTimeRelatedParameters((int)status))
                analyticsEvent.AddParam(key, value);
    }

    /// <summary>The ticket that it costs is taken only after that.</summary>
    public void DecorateBrokenOff(IAnalyticsEvent analyticsEvent, GameState brokenOff)
    {
        if (brokenOff != GameState.DAILYQUEST)
            return;
        analyticsEvent.AddParam("daily_quest_date", LastDay);
        // With 3 tickets at this moment the report says 2, the count after the loss.
        if (configDefaultsService.GetToggle("new_daily_puzzle"))
            analyticsEvent.AddParam("tickets", BlueHeartsSystemData.CurrentBlueLifeCount - 1);
    }

    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        // Gains for other reasons stay untouched. The day is added only for Dailyquest, not for
        // gains from waiting, skipping or a mission.
        if (payload.Reason is InventoryUpdateReason.Dailyquest or InventoryUpdateReason.CooldownFinished
            or InventoryUpdateReason.SkipCooldown or InventoryUpdateReason.DailyQuestMissionComplete)
            AddDailyPuzzle(earned, withDay: payload.Reason == InventoryUpdateReason.Dailyquest);
    }

    /// <summary>In a daily level, the month's fields are added even if there is no month.</summary>
    public void DecorateSpentEvent(IAnalyticsEvent spent, InventorySpendReason reason)
    {
        if (gameState.GameState == GameState.DAILYQUEST)
        {
            // The nulls go in before the mission's own values, so the order of these two steps
            // must stay.
            foreach (var key in (ReadOnlySpan<string>)[
                "total_missions_count", "current_mission_index", "mission_target", "current_points_in_mission", "accumulated_points"])
                spent.AddParam(key, null);
            puzzle.AddDailyPuzzleMissionParams(spent).AddParam("game_state", puzzle.AnalyticsGameState);
            if (configDefaultsService.GetToggle("new_daily_puzzle"))
                spent.AddParam("daily_quest_date", LastDay);
        }
        // This also applies in the lobby, where the block above is skipped; in a daily level both
        // blocks can run.
        if (reason == InventorySpendReason.TicketCooldownSkip && IsReported)
            AddCooldown(spent.AddParam("tickets", BlueHeartsSystemData.CurrentBlueLifeCount).AddParam("ads_watched", puzzle.GetAdsWatched()));
    }

    public void DecorateAdEvent(IAnalyticsEvent impression)
    {
        if (gameState.GameState == GameState.DAILYQUEST)
            impression.AddParam("game_state", puzzle.AnalyticsGameState);
        // AddDailyPuzzle tests IsReported itself, so this call needs no condition.
        AddDailyPuzzle(impression, withDay: true);
        if (IsReported)
            AddCooldown(impression.AddParam("configured_ad_capping", BlueHeartsSystemData.AdsCapping));
    }

    private void AddDailyPuzzle(IAnalyticsEvent stat, bool withDay)
    {
        if (!IsReported)
            return;
        // Without a live event there are no tickets or mission fields, but the watched ads below
        // are still added.
        if (GetEvent() != null)
            puzzle.AddDailyPuzzleMissionParams(stat.AddParam("tickets", BlueHeartsSystemData.CurrentBlueLifeCount));
        stat.AddParam("ads_watched", puzzle.GetAdsWatched());
        if (withDay)
            stat.AddParam("daily_quest_date", LastDay);
    }

    private static void AddCooldown(IAnalyticsEvent stat)
    {
        // With full tickets the key is left out rather than sent as zero.
        if (!BlueHeartsSystemData.IsBlueLivesFull)
            stat.AddParam("cooldown", BlueHeartsSystemData.GetTimeLeftForClaimBlueLife());
    }
}
