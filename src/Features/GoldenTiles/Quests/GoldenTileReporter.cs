/*
 * Builds the quest's statistics events and sends them. Of creates an event with the quest's shared
 * parameters, Mission adds the current step and its rewards, and WithFinal adds how the quest
 * ended up. These helpers return the event unsent, so the public methods have to finish with Send.
 * BarOnLobby and Seen start from a bare event instead, as they need fewer parameters.
 */
using Core.Analytics;
using Data;
using Nelvora.Game.Analytics;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>What the statistics hear of the quest.</summary>
public sealed class GoldenTileReporter(EventMaker events, IConfigurationSourceCreator sources) : AnalyticsServiceBase(events)
{
    public const string Type = "GAE";
    public const string Theme = "defaultTheme";
    private const string Action = "collect_golden_tiles";

    /// <summary>
    /// A negative queue is reported as 0, and a queue above the target as the target: 20 tiles for
    /// a step of 15 give 15.
    /// </summary>
    public void MissionStarted(IGoldenTileService quest, DateTime start, DateTime end, string segment, List<GiftData> gifts) => Mission(
        "gae_mission_started", quest, start, end, segment, gifts, quest.GetGoldenTileQueue() < 0 ? 0 : Math.Min(quest.GetCurrentStepTargetGoldenTileCount(), quest.GetGoldenTileQueue())).Send();

    /// <summary>
    /// Reads target, index and tiles from the quest at the time of the call, so the completed step
    /// must still be the current one.
    /// </summary>
    public void MissionCompleted(IGoldenTileService quest, DateTime start, DateTime end, string segment, List<GiftData> gifts, (int Overflow, int StepIndex) final) =>
        WithFinal(Mission("gae_mission_completed", quest, start, end, segment, gifts, quest.GetGoldenTile()), final).Send();

    public void PointsGranted(IGoldenTileService quest, DateTime start, DateTime end, string segment, int amount, List<GiftData> gifts, (int Overflow, int StepIndex) final)
    {
        // Tiles in the bar and in the queue count together, but no further than the step: 8 and 10
        // with a target of 15 give 15. The amount is sent as it was passed in.
        var points = Math.Min(quest.GetGoldenTileQueue() + quest.GetGoldenTile(), quest.GetCurrentStepTargetGoldenTileCount());
        WithFinal(Mission("gae_event_points_granted", quest, start, end, segment, gifts, points).AddParam("amount", amount), final).Send();
    }

    public void Ended(IGoldenTileService quest, DateTime start, DateTime end, string segment) => Of("gae_event_ended", quest, start, end, segment).Send();

    public void Activated(IGoldenTileService quest, DateTime start, DateTime end, string segment, string? configurationName)
    {
        var activated = Of("special_event_activated", quest, start, end, segment).AddParam("creative", Theme);
        // Null and empty names are treated alike: the parameter is left out instead of being sent
        // blank.
        if (!string.IsNullOrEmpty(configurationName))
            activated.AddParam("configuration_name", configurationName);
        activated.Send();
    }

    /// <summary>Each time that the lobby's bar changes.</summary>
    public void BarOnLobby(IGoldenTileService quest) => CreateEvent("golden_bar_on_lobby")
        .AddParam("golden_bar_stage", quest.GetCurrentGoldenTileQuestStepIndex()).AddParam("status", quest.GetStatus())
        .AddParam("total_collected_golden_tile", quest.GetTotalCollectedGoldenTileCountInEvent()).AddParam("configuration_origin", sources.GetGAEConfigSource())
        .Send();

    /// <summary>The badge came into view, or a popup was opened, tapped or closed.</summary>
    public void Seen(string what, OnlineGaeEvent quest, string? page = null)
    {
        // Works from a ready-made stat and not from the service, so the caller decides the action
        // and theme by how it creates that stat.
        var seen = CreateEvent(what).AddParam("event_id", quest.eventId).AddParam("type", quest.eventName).AddParam("action", quest.action)
            .AddParam("total_missions_count", quest.totalMissionsCount).AddParam("creative", quest.themeName).AddParam("state", quest.State);
        if (page != null)
            seen.AddParam("page_name", page);
        // Added when the stat names an unlock level; a null level leaves the parameter out.
        if (quest.UnlockLevel is { } level)
            seen.AddParam("unlock_level", level);
        seen.Send();
    }

    /// <summary>
    /// The event id is generated during this call, so the quest must not have been cleared yet. An
    /// empty segment is left out, while a null one would fail at its length.
    /// </summary>
    private IAnalyticsEvent Of(string name, IGoldenTileService quest, DateTime start, DateTime end, string segment)
    {
        var report = CreateEvent(name).AddParam("type", Type).AddParam("start_date", Milliseconds(start)).AddParam("end_date", Milliseconds(end))
            .AddParam("event_id", quest.GenerateEventId()).AddParam("action", Action).AddParam("total_missions_count", quest.GetGoldenTileQuestStepsCount())
            .AddParam("configuration_origin", sources.GetGAEConfigSource());
        return segment.Length > 0 ? report.AddParam("segment", segment) : report;
    }

    private IAnalyticsEvent Mission(string name, IGoldenTileService quest, DateTime start, DateTime end, string segment, List<GiftData> gifts, int points)
    {
        // The index counts from 0 and is sent counting from 1. At step 4 of 5 the last-mission
        // mark is 1 and the mission index 5; at step 3 they are 0 and 4.
        var (step, steps) = (quest.GetCurrentGoldenTileQuestStepIndex(), quest.GetGoldenTileQuestStepsCount());
        var report = Of(name, quest, start, end, segment).AddParam("mission_target", quest.GetCurrentStepTargetGoldenTileCount())
            .AddParam("last_mission_ind", step == steps - 1 ? 1 : 0).AddParam("current_mission_index", step + 1).AddParam("points_balance", points);
        // The helper writes into a dictionary, so the rewards are gathered there and then added to
        // the event in one go.
        var rewards = new Dictionary<string, object?>();
        RewardsUtil.AddAllRewardParams(rewards, gifts);
        return report.AddParams(rewards);
    }

    /// <summary>
    /// An overflow of 0 or less adds no parameter, so its absence means that no tiles were left
    /// over. The step index is sent counting from 1.
    /// </summary>
    private static IAnalyticsEvent WithFinal(IAnalyticsEvent report, (int Overflow, int StepIndex) final)
    {
        report.AddParam("final_mission_index", final.StepIndex + 1);
        return final.Overflow > 0 ? report.AddParam("final_mission_overflow", final.Overflow) : report;
    }

    /// <summary>
    /// SpecifyKind relabels the time as UTC without shifting it. Without it, a time of unspecified
    /// or local kind would be converted with the device's own offset. One minute past midnight on 1
    /// January 1970 gives 60000 in any time zone.
    /// </summary>
    private static long Milliseconds(DateTime time) => new DateTimeOffset(DateTime.SpecifyKind(time, DateTimeKind.Utc)).ToUnixTimeMilliseconds();
}
