/*
 * Sends a metric when the friends' tab is shown and when friends are missing from the leaderboard.
 * InitializeAsync subscribes to the signals; the update signal sets a flag that later decides the
 * status of an impression.
 */
using Nelvora.Game.Friends;

namespace Nelvora.Features.Masters.Reports;

/// <summary>Measures whether the friends' table has anybody in it.</summary>
public sealed class FriendsLeaderboardMetricsService(IMetricsReporter metrics, ILogger logger) : GameService
{
    private const string Metric = "friends_leaderboard";

    /// <summary>
    /// Stays true after the first update signal, even if that list was empty. An impression before
    /// it is sent as an error, whatever its number of friends.
    /// </summary>
    private bool _hasReceiveFriends;

    public override Task InitializeAsync()
    {
        Listen<LeaderboardImpressionSignal>(OnImpression);
        Listen<UpdateFriendsLeaderboardSignal>((List<FriendDataModel> _) => { _hasReceiveFriends = true; });
        Listen<LeaderboardFriendMissingDataSignal>(OnFriendsWithoutData);
        return Task.CompletedTask;
    }

    private void OnImpression(LeaderboardImpressionPayload shown)
    {
        if (shown.LeaderboardToggleType != LeaderboardToggleType.Friends)
            return;
        MetricDimension[] status = _hasReceiveFriends ? [new("status", "OK")] : [new("status", "Error"), new("reason", "friends_list_not_received")];
        Send(shown.Friends, status);
    }

    private void OnFriendsWithoutData(int count) => Send(count, new MetricDimension("action", "friends_not_in_leaderboard"));

    private void Send(int value, params MetricDimension[] dimensions)
    {
        // A failure while sending is logged and ends here, so it doesn't leave the signal's
        // handler.
        try
        {
            metrics.Send(Metric, value, dimensions);
        }
        catch (Exception error)
        {
            logger.Error($"{error}", "FriendsLeaderboard");
        }
    }
}
