/*
 * Turns three leaderboard signals into analytics reports. InitializeAsync ties each signal to its
 * handler, and the handler fills in the parameters in the callback that it gives to Report. The
 * tab's name comes from one shared mapping, so the reports can be compared by their content.
 */
using Core.Analytics;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Game.Analytics;
using Nelvora.Game.Friends;

namespace Nelvora.Features.Masters.Reports;

/// <summary>Reports which leaderboards the player looks at.</summary>
public sealed class LeaderboardAnalyticsService(EventMaker events, ILogger logger, NelvoMasterService masters)
    : FeatureReporter(events, logger, "Leaderboard")
{
    public override Task InitializeAsync()
    {
        Listen<LeaderboardImpressionSignal>(SendFriendsLeaderboardImpression);
        Listen<LeaderboardPopupClickSignal>(SendFeaturePopupClick);
        Listen<SendFeatureInfoPopupImpressionSignal>(SendFeatureInfoPopupImpression);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The signal carries only the button, so the tab is fixed to the friends' one.
    /// </summary>
    private void SendFeaturePopupClick(string button) => Report("feature_popup_clicked", stat => stat
        .AddParam("type", "leaderboard")
        .AddParam("content", LeaderboardToggleTypeToString(LeaderboardToggleType.Friends))
        .AddParam("button_type", button));

    private void SendFeatureInfoPopupImpression(LeaderboardToggleType tab) =>
        Report("feature_info_popup_impression", stat => stat.AddParam("type", "leaderboard").AddParam("content", LeaderboardToggleTypeToString(tab)));

    private void SendFriendsLeaderboardImpression(LeaderboardImpressionPayload board) => Report("leaderboard_impression", stat =>
    {
        stat.AddParam("content", LeaderboardToggleTypeToString(board.LeaderboardToggleType))
            .AddParam("impression_source", board.Source)
            .AddParam("rank", board.Rank);
        // The other tabs leave the parameter out instead of sending 0.
        if (board.LeaderboardToggleType == LeaderboardToggleType.Friends)
            stat.AddParam("friend", board.Friends);
        // Past the last known journey, only the masters' entry follows. Its type isn't Current, so
        // both parameters are then left out.
        if (masters.TryGetCurrentCollectableProgressData(out var gem))
            stat.AddParam("collectable_id", gem!.collectableId).AddParam("collectable_count", gem.currentProgress);
    });

    /// <summary>
    /// A tab added to the enum needs an arm here, because a switch expression throws for a value
    /// that no arm matches.
    /// </summary>
    private static string LeaderboardToggleTypeToString(LeaderboardToggleType tab) => tab switch
    {
        LeaderboardToggleType.Global => "leaderboard_world_tab",
        LeaderboardToggleType.Country => "leaderboard_country_tab",
        LeaderboardToggleType.Friends => "leaderboard_friends_tab",
    };
}
