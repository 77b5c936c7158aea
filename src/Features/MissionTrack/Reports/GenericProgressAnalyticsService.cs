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
        var told = GetGenericProgressAnalytics(eventId) ?? [];
        told["mission_index_clicked"] = missionIndex;
        return told;
    }

    private void OnGenericProgressIconShown(string id) => ReportTrip("badge_in", told => AddTrack(told, id));
    private void OnGenericProgressIconClicked(string id) => ReportTrip("badge_clicked", told => AddTrack(told, id));
    private void OnGenericProgressActivated(string id) => ReportTrip("special_event_activated", told => AddTrack(told, id));
    private void OnGenericProgressPopupShown(GenericProgressPopupShownPayload shown) =>
        ReportTrip(Displayed, told => AddPage(told, shown.Id, shown.Impression, shown.PageName));
    private void OnGenericProgressPopupClosed(GenericProgressPopupClosePayload closed) =>
        ReportTrip(Closed, told => AddPage(told, closed.Id, closed.Impression, closed.PageName));

    private void OnGenericProgressPopupClicked(GenericProgressPopupClickedPayload clicked) =>
        ReportTrip(Clicked, told => AddPage(told, clicked.Id, clicked.Impression, clicked.PageName).AddParam("clicked_button", clicked.ButtonSource));

    private void OnGenericProgressAreYouSurePopupShown(string id) =>
        Report(
            "are_you_sure_popup_displayed", told => AddTrack(told, id).AddParams(GetGenericProgressRewardsAnalytics(id)),
            handler: nameof(OnGenericProgressAreYouSurePopupShown), logTag: "Global");

    private void OnGenericProgressMissionCompletedShown(string id, int mission) =>
        ReportTrip("special_event_mission_completed", told => AddMission(told, id, mission));
    private void OnGenericProgressMissionClaimClickedSignal(string id, int mission) =>
        ReportTrip(Clicked, told => AddMission(told.AddParam("clicked_button", "claim"), id, mission));

    private void ReportTrip(string name, Action<IAnalyticsEvent> fill, [CallerMemberName] string handler = "") =>
        Report(name, fill, handler: handler);

    private IAnalyticsEvent AddPage(IAnalyticsEvent told, string id, string impression, string page) => AddTrack(
        told.AddParam("source", impression)
            .AddParam("page_name", page)
            .AddParams(GetGenericProgressUnclaimedRewardsAnalytics(id))
            .AddParams(GetGenericProgressRewardsAnalytics(id)), id);

    private Dictionary<string, object?> GetGenericProgressUnclaimedRewardsAnalytics(string id)
    {
        var unclaimed = rewards.GetUnclaimedMissions(id);
        return new() { ["unclaimed_mission_count"] = unclaimed.Count, ["unclaimed_mission_items"] = JsonConvert.SerializeObject(unclaimed) };
    }

    private void AddMission(IAnalyticsEvent told, string id, int mission) => AddTrack(told, id, mission)
        .AddParams(GetMissionGenericProgressRewardsAnalytics(id, mission)).AddParams(GetGenericProgressRewardsAnalytics(id, mission));

    private Dictionary<string, object?> GetMissionGenericProgressRewardsAnalytics(string id, int mission) =>
        rewards.GetMissionRewardsPayloadData(id, mission) is [var waiting, ..]
            ? new() { ["reward_id"] = waiting.RewardId, ["reward_items"] = JsonConvert.SerializeObject(waiting.GenericRewardsData) }
            : [];

    private IAnalyticsEvent AddTrack(IAnalyticsEvent told, string id, int? mission = null)
    {
        foreach (var (key, value) in GetGenericProgressAnalytics(id, mission) ?? [])
            told.AddParam(key, value);
        return told;
    }

    private Dictionary<string, object?> GetGenericProgressRewardsAnalytics(string id, int? asked = null)
    {
        if (FindTrack(id) is not { } track)
            return [];
        var mission = FindMission(track, asked) ?? throw new InvalidOperationException($"{id} has no mission {asked ?? track.State!.MissionIndex}");
        if ((mission.Rewards ?? mission.LegacyRewards) is not { Rewards.Count: > 0 } prize)
            return [];
        var told = new Dictionary<string, object?> { ["reward_items"] = JsonConvert.SerializeObject(prize) };
        RewardsUtil.AddAllRewardParams(told, RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(prize)));
        return told;
    }

    /// <summary>Written into the track's own dictionary, so later reports also include the prize that the player has looked at last.</summary>
    /// <param name="id">The event's.</param>
    /// <param name="asked">The one where the player is, if none is asked for.</param>
    private Dictionary<string, object>? GetGenericProgressAnalytics(string id, int? asked = null)
    {
        if (FindTrack(id) is not { } track || FindMission(track, asked) is not { } mission)
            return null;
        var (state, config, last) = (track.State!, track.Config!, track.Config!.Missions![^1]);
        var target = mission.TargetPoint - mission.StartPoint;
        var told = track.Analytics ?? [];
        told["current_mission_index"] = mission.MissionIndex;
        told["last_mission_ind"] = mission.MissionIndex == last.MissionIndex ? 1 : 0;
        told["total_missions_count"] = config.Missions!.Count;
        told["total_event_points_required"] = last.TargetPoint;
        told["mission_target"] = target;
        told["initial_items_left"] = GenericProgressLifeData.Of(state)?.LifeItem ?? 0;
        told["current_points_in_mission"] = Math.Clamp(state.CurrentAmount - mission.StartPoint, 0, target);
        told["last_checkpoint"] = GenericProgressUtility.GetCheckpointMission(config, mission.MissionIndex)?.MissionIndex ?? 0;
        AddGenericProgressTimeAnalytics(told);
        return told;
    }

    private void AddGenericProgressTimeAnalytics(Dictionary<string, object> told)
    {
        if (told.TryGetValue("start_date", out var start) && told.TryGetValue("end_date", out var end))
        {
            told["time_left"] = Minutes((long)end - time.ServerTimeInMilliseconds);
            told["duration"] = Minutes((long)end - (long)start);
        }
    }

    private GenericProgressData? FindTrack(string id) => progress.GetData(id) is { State: not null, Config.Missions.Count: > 0 } track ? track : null;
    private static GenericProgressMission? FindMission(GenericProgressData track, int? asked) =>
        GenericProgressUtility.GetMission(track.Config, asked ?? track.State!.MissionIndex);

    private static int Minutes(long milliseconds) => (int)TimeSpan.FromMilliseconds(milliseconds).TotalMinutes;
}
