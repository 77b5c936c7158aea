/*
 * Turns the signals of the invitation popups, the tutorial and the special event into analytics
 * reports. InitializeAsync ties each signal to a handler, which passes Report a callback that
 * fills in the values; small helpers add the parts that several reports share. Three fields carry
 * state from one signal to a later one: the number of friends goes from the popup's opening to the
 * clicks in it, and the activation flag and the cached data serve event signals that bring no
 * data.
 */
using Core.Analytics;
using Core.Signal;
using Modules.InviteFriends.Analytics.Signals;
using Modules.InviteFriends.PopupJobs;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.InviteFriends.Analytics;

/// <summary>Reports what players see of the invitations, and what they do there.</summary>
public sealed class InviteFriendsAnalyticsService(EventMaker events, IInviteFriendsService invitations, ILogger logger)
    : FeatureReporter(events, logger, InviteFriendsConst.InviteFriendsErrorTag), IEventKeys
{
    private const string Type = "invite_friends";

    /// <summary>The number that the popup showed when it last opened.</summary>
    private int? _newFriendsNumber;
    /// <summary>
    /// Set by the activation signal and cleared by the next data update, which brings the values
    /// that the report needs.
    /// </summary>
    private bool _shouldSendEventActivatedAnalytics;
    /// <summary>
    /// The data of the latest update. An end signal that comes before the first update finds null
    /// and reports nothing.
    /// </summary>
    private InviteFriendsCommonData? _inviteFriendsCommonDataCache;

    public override Task InitializeAsync()
    {
        Listen<InviteFriendsUnlockLevelSignal>((int level) => ReportInvitation("feature_unlocked", stat => stat.AddParam("min_level", level)));
        Listen<LobbyTutorialDisplayedSignal>((string id) => ReportLesson(id, "feature_tutorial_step_impression", static _ => { }));
        Listen<TutorialStepCompletedAnalyticSignal>((string id, string _, string _) =>
            ReportLesson(id, "feature_tutorial_step_click", static stat => stat.AddParam("button_type", "clicked_setting")));
        Listen<InviteFriendsShareDialogOpenSignal>((string source) => ReportInvitation("share_dialog_open", stat => stat.AddParam("source", source)));
        Listen<InviteFriendsPopupImpressionSignal>(ReportImpression);
        Listen<InviteFriendsAddedAnimationSignal>(ReportFriends);
        Listen<InviteFriendsPopupClickedSignal>(ReportClick);
        Listen<InviteFriendsPopupClosedSignal>(ReportClose);
        Listen<InviteFriendsMissionCompletedSignal>(ReportMission);
        Listen<InviteFriendsWelcomeChallengeImpressionSignal>(
            (InviteFriendsWelcomeChallengeImpressionSignal.Parameters shown) => ReportChallenge("welcome_challenge_impression", shown.MainPopupData));
        Listen<InviteFriendsWelcomeChallengeClickedSignal>((InviteFriendsWelcomeChallengeClickedSignal.Parameters click) =>
            ReportChallenge("welcome_challenge_clicked", click.MainPopupData, click.ButtonType));
        Listen<InviteFriendsWelcomeChallengeClosedSignal>(
            (InviteFriendsWelcomeChallengeClosedSignal.Parameters closed) => ReportChallenge("welcome_challenge_closed", closed.ViewData));
        Listen<InviteFriendsSpecialEventEndedSignal>(() => ReportEvent("special_event_ended", _inviteFriendsCommonDataCache));
        Listen<InviteFriendsSpecialEventActivatedSignal>(OnActivated);
        Listen<InviteFriendsCommonDataUpdatedSignal>(OnDataUpdated);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Without an event id, the dictionary stays as it is.
    /// </summary>
    public void AddTo(Dictionary<string, object?> parameters)
    {
        if (invitations.GetAnalyticsEventId() is { } id)
            parameters["invite_friends_event_id"] = id;
    }

    private void OnActivated() => _shouldSendEventActivatedAnalytics = true;

    private void OnDataUpdated(InviteFriendsCommonData data)
    {
        _inviteFriendsCommonDataCache = data;
        if (_shouldSendEventActivatedAnalytics)
            ReportEvent("special_event_activated", data);
        // Cleared even if ReportEvent found no mission and sent nothing, so a later update doesn't
        // report this activation.
        _shouldSendEventActivatedAnalytics = false;
    }

    private void ReportImpression(InviteFriendsPopupImpressionSignal.Parameters shown)
    {
        var data = shown.MainPopupData;
        // Asked at the opening and kept, so that clicks report the same number even if the friends
        // have been claimed since. Null means that no friend was unclaimed, and leaves the
        // parameter out.
        _newFriendsNumber = invitations.IsThereUnclaimedFriend() ? data.PendingInvitees.Count : null;
        ReportInvitation("feature_popup_impression", stat =>
        {
            // The step is the points without the pending ones, and the mission is the first in the
            // list: the state from which the animations start.
            AddMission(stat.AddParam("content", NameOf(shown.Job)).AddParam("step", data.Points), data, data.Missions.FirstOrDefault())
                .AddParam("impression_source", data.ImpressionSource).AddParam("facebook_id", FacebookId);
            AddNewFriends(stat, data);
            if (data.Missions.Count > 0)
                AddRewards(stat, data.Missions[0].PermanentRewards);
        });
    }

    private void ReportClick(InviteFriendsPopupClickedSignal.Parameters click)
    {
        var data = click.MainPopupData;
        ReportInvitation("feature_popup_clicked", stat => AddNewFriends(
            AddMission(stat.AddParam("content", NameOf(click.Job)).AddParam("step", data.Points), data, data.Missions.FirstOrDefault())
                .AddParam("impression_source", data.ImpressionSource).AddParam("button_type", click.ButtonType), data));
    }

    /// <summary>
    /// Reports the state after the animations, unlike the impression. With 2 points, 3 pending and
    /// missions at 4 and 10, the popup opens with step 2 and target 4, and closes with step 5 and
    /// target 10.
    /// </summary>
    private void ReportClose(InviteFriendsPopupClosedSignal.Parameters closed)
    {
        var data = closed.MainPopupData;
        ReportInvitation("feature_popup_closed", stat =>
            AddMission(
                stat.AddParam("content", NameOf(closed.Job)).AddParam("step", data.Points + data.PendingPoints),
                data,
                data.Missions.LastOrDefault()));
    }

    private void ReportFriends(InviteFriendsAddedAnimationSignal.Parameters shown)
    {
        var data = shown.MainPopupData;
        Report("friends_added_animation", stat =>
        {
            stat.AddParam("step", data.Points + data.PendingPoints).AddParam("new_friends_number", data.PendingInvitees.Count);
            if (data.Missions is [.., var last])
                stat.AddParam("mission_target", last.Points).AddParam("missions_completed", data.Missions.Count - 1);
            stat.AddParam("new_friends_value", ValueOf(data));
        });
    }

    private void ReportMission(InviteFriendsMissionCompletedSignal.Parameters completed)
    {
        var data = completed.MainPopupData;
        // Looks for the mission's own index, not its place in the list. If no mission has it,
        // nothing is reported.
        if (data.Missions.Find(mission => mission.MissionIndex == completed.completedMissionIndex) is not { } mission)
            return;
        Report("special_event_mission_completed", stat =>
        {
            // Step and target are both the mission's goal, not the player's points. The index goes
            // out one higher: 0 is reported as 1.
            stat.AddParam("event_id", data.AnalyticEventId)
                .AddParam("type", Type)
                .AddParam("step", mission.Points)
                .AddParam("mission_target", mission.Points)
                .AddParam("current_mission_index", mission.MissionIndex + 1)
                .AddParamIfNotNull("start_date", data.StartDate)
                .AddParamIfNotNull("end_date", data.EndDate);
            AddRewards(stat, mission.PermanentRewards);
        });
    }

    private void ReportEvent(string name, InviteFriendsCommonData? data)
    {
        // Needs the merged info and at least one mission, because the first one gives the target
        // and the index. Otherwise the report is dropped.
        if (data is not { InviteFriendsMergedInfo: { MergedMissions.PermanentAndBonusPairedData: [var first, ..] } info })
            return;
        Report(
            name,
            stat => stat.AddParam("event_id", data.LiveOpEventId)
                .AddParam("type", Type)
                .AddParam("start_date", data.StartDate)
                .AddParam("end_date", data.EndDate)
                .AddParam("mission_target", first.Points)
                .AddParam("step", info.Progress.Points)
                .AddParam("current_mission_index", first.MissionIndex + 1));
    }

    private void ReportChallenge(string name, InviteFriendsWelcomeChallengeViewData data, string? button = null) => Report(name, stat =>
    {
        stat.AddParam("content", data.CanClaimRewards ? "challenge_completed" : "challenge_introduced")
            .AddParamIfNotNull("button_type", button)
            .AddParam("mission_target", data.ChallengeLevel);
        AddRewards(stat, data.Rewards);
    });

    /// <summary>
    /// Drops the ids of other tutorials, so the listeners can pass on whatever id they get.
    /// </summary>
    private void ReportLesson(string id, string name, Action<IAnalyticsEvent> fill)
    {
        if (id == InviteFriendsConst.InviteFriendsTutorialId)
            ReportInvitation(name, stat => fill(stat.AddParam("name", "guide_to_settings")));
    }

    /// <summary>
    /// Adds the type before the caller's parameters. Code that calls Report directly has to add it
    /// itself, as ReportMission and ReportEvent do.
    /// </summary>
    private void ReportInvitation(string name, Action<IAnalyticsEvent> fill) => Report(name, stat => fill(stat.AddParam("type", Type)));

    /// <summary>
    /// Without a mission, the event comes back unchanged, so callers can go on chaining. The
    /// completed count leaves out one mission of the list: three missions give 2.
    /// </summary>
    private static IAnalyticsEvent AddMission(IAnalyticsEvent stat, InviteFriendsMainPopupData data, PermanentAndBonusPairedData? mission) =>
        mission == null
            ? stat
            : stat.AddParam("mission_target", mission.Points)
                .AddParam("current_mission_index", mission.MissionIndex + 1)
                .AddParam("missions_completed", data.Missions.Count - 1);

    private void AddNewFriends(IAnalyticsEvent stat, InviteFriendsMainPopupData data) =>
        stat.AddParam("new_friends_value", ValueOf(data)).AddParamIfNotNull("new_friends_number", _newFriendsNumber);

    /// <summary>
    /// Pending points count only together with pending friends: 3 points with an empty list give 0.
    /// </summary>
    private static int ValueOf(InviteFriendsMainPopupData data) => data.PendingInvitees.Count > 0 ? data.PendingPoints : 0;

    private static void AddRewards(IAnalyticsEvent stat, GenericRewardsData? rewards)
    {
        if (rewards == null)
            return;
        // The gifts are gathered first and then summed up. The same sums go out twice: through
        // AddRewards and as JSON text.
        var sums = RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards));
        stat.AddRewards(sums).AddParam("reward_items", JsonConvert.SerializeObject(sums));
    }

    /// <summary>
    /// Null unless the login is through Facebook and the id isn't empty. Read anew at each use, so
    /// a changed login counts.
    /// </summary>
    private static string? FacebookId => AuthStateData.Instance is { Provider: AuthProviders.Facebook, UserId: { Length: > 0 } id } ? id : null;

    /// <summary>
    /// The reports contain these names, so renaming one separates new data from old. A null job, or
    /// a type without a case here, becomes "unknown".
    /// </summary>
    private static string NameOf(IInviteFriendsPopupJob? job) => job switch
    {
        InviteFriendsMainPopupTutorialJob => "tavrel_joined",
        IdleJob => "default_view",
        FriendsJoinedJob => "friend_joined",
        FacebookFriendJoinedJob => "friend_connected_to_facebook",
        _ => "unknown",
    };
}
