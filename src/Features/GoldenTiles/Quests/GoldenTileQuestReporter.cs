/*
 * Sends the quest's events to the statistics and adds the quest's parameters to level and reward
 * events. The three mission events go through Mission, which builds on AddQuest for the parameters
 * shared with the ended event and then lets the caller add its own. Values are read from the quest
 * while the event is being filled, so a report must be sent before the quest is reset or moves to
 * another step.
 */
using Analytics.GameStats.UserStats;
using Core.Analytics;
using Core.BoardNS;
using Data;
using Modules.Gift.Scripts;
using Modules.Level.Scripts.Stats;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>Reports the quest to the statistics.</summary>
public sealed class GoldenTileQuestReporter(
    EventMaker events, IConfigurationSourceCreator sources, ILogger logger, IGameStateManager gameState, GoldenTileQuestController levelTiles,
    ITimeProvider time, IRewardMultiplierService multiplier)
    : SpecialEventReporter(events, logger, "golden-tiles", time), IEconomyReportPart, ILevelReportPart
{
    /// <summary>
    /// Also part of the event id that CalendricGoldenTileService generates, so a change here
    /// changes the ids too.
    /// </summary>
    public const string Type = "GAE";
    public const string Theme = "defaultTheme";
    private const string Action = "collect_golden_tiles";
    private const int Doubled = 2;

    /// <summary>
    /// The balance is the queue, held between 0 and the step's target: with a target of 15, a queue
    /// of 20 gives 15 and a queue of -1 gives 0.
    /// </summary>
    public void SendGaeMissionStartedStat(IGoldenTileService quest, DateTime start, DateTime end, string segment, List<GiftData> gifts) =>
        Mission("gae_mission_started", quest, start, end, segment, gifts,
            () => quest.GetGoldenTileQueue() < 0 ? 0 : Math.Min(quest.GetCurrentStepTargetGoldenTileCount(), quest.GetGoldenTileQueue()));

    /// <summary>
    /// The balance is the tiles in the bar, without the queue. The final overflow and step are
    /// handed in by the caller, not read from the quest.
    /// </summary>
    public void SendGaeMissionCompletedStat(
        IGoldenTileService quest, DateTime start, DateTime end, string segment,
        List<GiftData> gifts, (int Overflow, int StepIndex) final) =>
        Mission("gae_mission_completed", quest, start, end, segment, gifts, quest.GetGoldenTile, stat => AddFinal(stat, final));

    /// <summary>
    /// The balance counts bar and queue together, up to the target: 8 in the bar and 10 queued give
    /// 15 of 15. While a reward multiplier has time left, the amount is reported doubled, 10 as 20,
    /// but the balance is not.
    /// </summary>
    public void SendGaeEventPointsGrantedStat(
        IGoldenTileService quest, DateTime start, DateTime end, string segment,
        int amount, List<GiftData> gifts, (int Overflow, int StepIndex) final) =>
        Mission("gae_event_points_granted", quest, start, end, segment, gifts,
            () => Math.Min(quest.GetGoldenTileQueue() + quest.GetGoldenTile(), quest.GetCurrentStepTargetGoldenTileCount()),
            stat => AddFinal(stat.AddParam("amount", multiplier.TryGetRemainingSeconds(out _) ? Doubled * amount : amount), final));

    public void SendGaeEventEndedStat(IGoldenTileService quest, DateTime start, DateTime end, string segment) =>
        Report("gae_event_ended", stat => AddQuest(stat, quest, start, end, segment));

    public void SendSpecialEventActivatedStat(IGoldenTileService quest, DateTime start, DateTime end, string segment, string? configurationName) =>
        Report("special_event_activated", stat =>
        {
            // The quest's own stat supplies the general fields; its times and segment are then
            // overwritten with the caller's.
            var began = quest.CreateGaeEventStat(Action, Theme);
            began.startTime = start;
            began.endTime = end;
            began.segment = segment;
            // An empty configuration name is turned into null first, because AddParamIfNotNull
            // would let an empty string through.
            AddGenericParamsForLiveOpEvents(stat, began).AddParam("action", Action).AddParam("configuration_origin", sources.GetGAEConfigSource())
                .AddParamIfNotNull("configuration_name", string.IsNullOrEmpty(configurationName) ? null : configurationName);
        });

    /// <summary>Sent each time the lobby's bar changes.</summary>
    public void SendGoldenBarOnLobby(IGoldenTileService quest)
    {
        const string name = "golden_bar_on_lobby";
        // Read once, so that the two events sent below carry the same numbers.
        var (collected, stage, status) =
            (quest.GetTotalCollectedGoldenTileCountInEvent(), quest.GetCurrentGoldenTileQuestStepIndex(), quest.GetStatus());
        new StatSender(name).AddExtraStat("TotalCollectedGoldenTile", collected).AddExtraStat("GoldenBarStage", stage)
            .AddExtraStat("CollectedGoldenTileCountInStage", quest.GetGoldenTile()).AddExtraStat("Status", status).Send();
        Report(name, stat => stat.AddParam("golden_bar_stage", stage).AddParam("status", status).AddParam("total_collected_golden_tile", collected)
            .AddParam("configuration_origin", sources.GetGAEConfigSource()));
    }

    public void DecorateLevelEvent(IAnalyticsEvent analyticsEvent, LevelStatus status)
    {
        // The "or"s belong to the pattern, so the game state is required for all four statuses.
        // The count comes from the level's controller and not from the quest's total, although
        // golden_bar_on_lobby uses the same parameter name for that.
        if (gameState.GameState == GameState.NORMALSEQUENCE
            && status is LevelStatus.Fail or LevelStatus.Success or LevelStatus.Continue or LevelStatus.RewardedContinue)
            analyticsEvent.AddParam("total_collected_golden_tile", levelTiles.CollectedGoldenTileCount);
    }

    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        // Other rewards pass through here too; the reason picks out those granted for a filled
        // step.
        if (payload.Reason == InventoryUpdateReason.GoldenCollection)
            earned.AddParamIfNotNull("configuration_origin", sources.GetGAEConfigSource());
    }

    private void Mission(
        string name, IGoldenTileService quest, DateTime start, DateTime end, string segment,
        List<GiftData> gifts, Func<int> countPoints, Action<IAnalyticsEvent>? fill = null) =>
        Report(name, stat =>
    {
        // The step counts from 0: of 5 steps, index 4 is sent as mission 5 and marked as the last.
        // With no steps, 0 is compared with -1 and nothing is marked.
        var (step, steps) = (quest.GetCurrentGoldenTileQuestStepIndex(), quest.GetGoldenTileQuestStepsCount());
        AddQuest(stat, quest, start, end, segment)
            .AddParam("mission_target", quest.GetCurrentStepTargetGoldenTileCount())
            .AddParam("last_mission_ind", step == steps - 1 ? 1 : 0)
            .AddParam("current_mission_index", step + 1)
            .AddParam("points_balance", countPoints())
            .AddRewards(gifts);
        // Runs last, after the shared parameters and rewards are in place.
        fill?.Invoke(stat);
    });

    /// <summary>
    /// Returns the same event so that callers can go on adding to it. The segment may be empty, in
    /// which case it is left out, but not null, as its length is read.
    /// </summary>
    private IAnalyticsEvent AddQuest(IAnalyticsEvent stat, IGoldenTileService quest, DateTime start, DateTime end, string segment) => stat
        .AddParam("type", Type)
        .AddParam("start_date", Milliseconds(start))
        .AddParam("end_date", Milliseconds(end))
        .AddParam("event_id", quest.GenerateEventId())
        .AddParam("action", Action)
        .AddParam("total_missions_count", quest.GetGoldenTileQuestStepsCount())
        .AddParam("configuration_origin", sources.GetGAEConfigSource())
        .AddParamIfNotNull("segment", segment.Length > 0 ? segment : null);

    /// <summary>
    /// The step index is sent counting from 1, and an overflow of 0 is omitted: (3, 4) gives index
    /// 5 and overflow 3, (0, 4) gives index 5 alone.
    /// </summary>
    private static void AddFinal(IAnalyticsEvent stat, (int Overflow, int StepIndex) final) =>
        stat.AddParam("final_mission_index", final.StepIndex + 1)
            .AddParamIfNotNull("final_mission_overflow", final.Overflow > 0 ? final.Overflow : null);
}
