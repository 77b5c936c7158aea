/*
 * Turns signals of the mission track into analytics events. InitializeAsync subscribes one handler
 * per signal, and each handler names an event and gives Report a callback that fills it in. The
 * filling is layered: AddPage and AddMission add their own values and prizes, and AddTrack adds
 * what GetGenericProgressAnalytics computes from the track's state and config. That data is looked
 * up in the progress service when the callback runs, so a track must have been handed to the
 * service before its signals are sent. Without one, the track values are left out.
 */
using System.Runtime.CompilerServices;
using Core.Analytics;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Reports players who start on a track, and the missions they complete.</summary>
public sealed class GenericProgressAnalyticsService(
    EventMaker events, IGenericProgressService progress, IGenericProgressRewardsService rewards, ITimeProvider time, ILogger logger)
    : FeatureReporter(events, logger, GenericProgressConst.GPE), IGenericProgressAnalyticsService
{
    private const string Displayed = "special_event_popup_displayed", Clicked = "special_event_popup_clicked", Closed = "special_event_popup_closed";

    public override Task InitializeAsync()
    {
        Listen<GenericProgressIconShownSignal>(OnGenericProgressIconShown);
        Listen<GenericProgressIconClickedSignal>(OnGenericProgressIconClicked);
        Listen<GenericProgressActivatedSignal>(OnGenericProgressActivated);
        Listen<GenericProgressPopupShownSignal>(OnGenericProgressPopupShown);
        Listen<GenericProgressPopupCloseSignal>(OnGenericProgressPopupClosed);
        Listen<GenericProgressPopupClickedSignal>(OnGenericProgressPopupClicked);
        Listen<GenericProgressAreYouSurePopupShownSignal>(OnGenericProgressAreYouSurePopupShown);
        Listen<GenericProgressMissionCompletedShownSignal>(OnGenericProgressMissionCompletedShown);
        Listen<GenericProgressMissionClaimClickedSignal>(OnGenericProgressMissionClaimClickedSignal);
        return Task.CompletedTask;
    }

    /// <summary>Adds data about a mission's prize that the player looks at.</summary>
    public Dictionary<string, object> GetTooltipAnalyticData(string eventId, int missionIndex)
    {
        // No mission is passed, so the other values describe the one where the player is, not the
        // one tapped. Without a track, only the tapped index is returned.
        var stat = GetGenericProgressAnalytics(eventId) ?? [];
        stat["mission_index_clicked"] = missionIndex;
        return stat;
    }

    private void OnGenericProgressIconShown(string id) => ReportTrip("badge_in", stat => AddTrack(stat, id));
    private void OnGenericProgressIconClicked(string id) => ReportTrip("badge_clicked", stat => AddTrack(stat, id));
    private void OnGenericProgressActivated(string id) => ReportTrip("special_event_activated", stat => AddTrack(stat, id));
    private void OnGenericProgressPopupShown(GenericProgressPopupShownPayload shown) =>
        ReportTrip(Displayed, stat => AddPage(stat, shown.Id, shown.Impression, shown.PageName));
    private void OnGenericProgressPopupClosed(GenericProgressPopupClosePayload closed) =>
        ReportTrip(Closed, stat => AddPage(stat, closed.Id, closed.Impression, closed.PageName));

    private void OnGenericProgressPopupClicked(GenericProgressPopupClickedPayload clicked) =>
        ReportTrip(Clicked, stat => AddPage(stat, clicked.Id, clicked.Impression, clicked.PageName).AddParam("clicked_button", clicked.ButtonSource));

    /// <summary>
    /// Calls Report directly for its own log tag, and so must name the handler itself, which
    /// ReportTrip does for the others.
    /// </summary>
    private void OnGenericProgressAreYouSurePopupShown(string id) =>
        Report(
            "are_you_sure_popup_displayed", stat => AddTrack(stat, id).AddParams(GetGenericProgressRewardsAnalytics(id)),
            handler: nameof(OnGenericProgressAreYouSurePopupShown), logTag: "Global");

    private void OnGenericProgressMissionCompletedShown(string id, int mission) =>
        ReportTrip("special_event_mission_completed", stat => AddMission(stat, id, mission));
    private void OnGenericProgressMissionClaimClickedSignal(string id, int mission) =>
        ReportTrip(Clicked, stat => AddMission(stat.AddParam("clicked_button", "claim"), id, mission));

    /// <summary>
    /// CallerMemberName fills in the name of the calling method, such as
    /// OnGenericProgressIconShown, so renaming a handler changes the name that Report receives.
    /// </summary>
    private void ReportTrip(string name, Action<IAnalyticsEvent> fill, [CallerMemberName] string handler = "") =>
        Report(name, fill, handler: handler);

    /// <summary>
    /// The inner calls are evaluated first, so page and prize values go in before those of the
    /// track.
    /// </summary>
    private IAnalyticsEvent AddPage(IAnalyticsEvent stat, string id, string impression, string page) => AddTrack(
        stat.AddParam("source", impression)
            .AddParam("page_name", page)
            .AddParams(GetGenericProgressUnclaimedRewardsAnalytics(id))
            .AddParams(GetGenericProgressRewardsAnalytics(id)), id);

    private Dictionary<string, object?> GetGenericProgressUnclaimedRewardsAnalytics(string id)
    {
        var unclaimed = rewards.GetUnclaimedMissions(id);
        return new() { ["unclaimed_mission_count"] = unclaimed.Count, ["unclaimed_mission_items"] = JsonConvert.SerializeObject(unclaimed) };
    }

    private void AddMission(IAnalyticsEvent stat, string id, int mission) => AddTrack(stat, id, mission)
        .AddParams(GetMissionGenericProgressRewardsAnalytics(id, mission)).AddParams(GetGenericProgressRewardsAnalytics(id, mission));

    /// <summary>
    /// Only the first waiting reward is reported; if none waits, nothing is added.
    /// </summary>
    private Dictionary<string, object?> GetMissionGenericProgressRewardsAnalytics(string id, int mission) =>
        rewards.GetMissionRewardsPayloadData(id, mission) is [var waiting, ..]
            ? new() { ["reward_id"] = waiting.RewardId, ["reward_items"] = JsonConvert.SerializeObject(waiting.GenericRewardsData) }
            : [];

    private IAnalyticsEvent AddTrack(IAnalyticsEvent stat, string id, int? mission = null)
    {
        foreach (var (key, value) in GetGenericProgressAnalytics(id, mission) ?? [])
            stat.AddParam(key, value);
        return stat;
    }

    private Dictionary<string, object?> GetGenericProgressRewardsAnalytics(string id, int? asked = null)
    {
        if (FindTrack(id) is not { } track)
            return [];
        // An unknown track gives no values, but a known track without the asked mission throws,
        // unlike GetGenericProgressAnalytics, which returns null then.
        var mission = FindMission(track, asked) ?? throw new InvalidOperationException($"{id} has no mission {asked ?? track.State!.MissionIndex}");
        // LegacyRewards counts only if Rewards is null. A Rewards object with an empty list
        // doesn't fall back on it and yields no values.
        if ((mission.Rewards ?? mission.LegacyRewards) is not { Rewards.Count: > 0 } prize)
            return [];
        var stat = new Dictionary<string, object?> { ["reward_items"] = JsonConvert.SerializeObject(prize) };
        RewardsUtil.AddAllRewardParams(stat, RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(prize)));
        return stat;
    }

    /// <summary>Written into the track's own dictionary, so later reports also include the prize that the player has looked at last.</summary>
    /// <param name="id">The event's.</param>
    /// <param name="asked">The one where the player is, if none is asked for.</param>
    private Dictionary<string, object>? GetGenericProgressAnalytics(string id, int? asked = null)
    {
        if (FindTrack(id) is not { } track || FindMission(track, asked) is not { } mission)
            return null;
        var (state, config, last) = (track.State!, track.Config!, track.Config!.Missions![^1]);
        // StartPoint, TargetPoint and CurrentAmount count from the start of the track, not of the
        // mission. With a start of 30 and a target of 50, mission_target is 20; an amount of 42
        // gives 12 points in the mission, 70 gives 20 and 10 gives 0. Math.Clamp throws if the
        // target lies below the start.
        var target = mission.TargetPoint - mission.StartPoint;
        var stat = track.Analytics ?? [];
        stat["current_mission_index"] = mission.MissionIndex;
        stat["last_mission_ind"] = mission.MissionIndex == last.MissionIndex ? 1 : 0;
        stat["total_missions_count"] = config.Missions!.Count;
        stat["total_event_points_required"] = last.TargetPoint;
        stat["mission_target"] = target;
        stat["initial_items_left"] = GenericProgressLifeData.Of(state)?.LifeItem ?? 0;
        stat["current_points_in_mission"] = Math.Clamp(state.CurrentAmount - mission.StartPoint, 0, target);
        stat["last_checkpoint"] = GenericProgressUtility.GetCheckpointMission(config, mission.MissionIndex)?.MissionIndex ?? 0;
        AddGenericProgressTimeAnalytics(stat);
        return stat;
    }

    /// <summary>
    /// The dates come from GetDefaultLiveOpsAnalytics as boxed long values. The casts accept no
    /// other type, so an int there would throw. If either date is missing, both values are left
    /// out.
    /// </summary>
    private void AddGenericProgressTimeAnalytics(Dictionary<string, object> stat)
    {
        if (stat.TryGetValue("start_date", out var start) && stat.TryGetValue("end_date", out var end))
        {
            stat["time_left"] = Minutes((long)end - time.ServerTimeInMilliseconds);
            stat["duration"] = Minutes((long)end - (long)start);
        }
    }

    /// <summary>
    /// The one gate to the data: callers rely on State, Config and at least one mission being
    /// there, and use them without checking again.
    /// </summary>
    private GenericProgressData? FindTrack(string id) => progress.GetData(id) is { State: not null, Config.Missions.Count: > 0 } track ? track : null;
    private static GenericProgressMission? FindMission(GenericProgressData track, int? asked) =>
        GenericProgressUtility.GetMission(track.Config, asked ?? track.State!.MissionIndex);

    /// <summary>
    /// Drops the part of a minute: 119,999 ms is 1, and 59,999 ms is 0. From a minute after the
    /// end, time_left is negative.
    /// </summary>
    private static int Minutes(long milliseconds) => (int)TimeSpan.FromMilliseconds(milliseconds).TotalMinutes;
}
