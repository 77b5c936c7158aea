namespace Modules.InviteFriends;

/// <summary>The state of the invitations: the backend's data, without what this device has already shown and paid.</summary>
/// <param name="Points">Friends that the player already knows about.</param>
/// <param name="PendingPoints">Friends that the player hasn't been told about yet.</param>
/// <param name="Missions">The unpaid missions, up to the one in progress. All except that last one are complete.</param>
public sealed record InviteFriendsAuthoritativeData(
    int Points, int PendingPoints, bool ChallengeRewardClaimed, List<PermanentAndBonusPairedData> Missions,
    List<string> FbConnections, List<string> PendingInvitees);

public sealed class InviteFriendsAuthoritativeDataProvider(IMetricsReporter metrics)
{
    public const string Metric = "client_invite_friends";

    public InviteFriendsAuthoritativeData Create(InviteFriendsCommonData commonData, InviteFriendsLocalModel localModel)
    {
        var (info, progress) = (commonData.InviteFriendsMergedInfo, commonData.InviteFriendsMergedInfo.Progress);
        var (points, pending) = CalculatePoints(progress, localModel);
        return new InviteFriendsAuthoritativeData(
            points, pending, CalculateChallengeRewardClaimed(progress, localModel),
            CalculateMissions(info.MergedMissions.PermanentAndBonusPairedData, points, pending),
            GetSanitizedFbConnections(progress, localModel), GetSanitizedPendingInvitees(progress, localModel));
    }

    private (int Points, int Pending) CalculatePoints(Progress server, InviteFriendsLocalModel local)
    {
        if (local.GetCachedPoints() < server.Points)
        {
            SendSyncErrorMetric("server_point");
            local.SetCurrentPoints(server.Points);
            local.AddReceipt();
        }
        var points = local.GetCachedPoints();
        var pending = server.PendingPoints + server.Points - points;
        if (server.Points != points && pending != 0)
            SendSyncErrorMetric("acknowledge_point");
        return (points, pending);
    }

    private bool CalculateChallengeRewardClaimed(Progress server, InviteFriendsLocalModel local)
    {
        if (server.ChallengeRewardsClaimed != local.GetChallengeRewardsClaimed())
            SendSyncErrorMetric("challenge_reward");
        if (server.ChallengeRewardsClaimed && !local.GetChallengeRewardsClaimed())
        {
            local.SetChallengeRewardsClaimed(true);
            local.AddReceipt();
        }
        return local.GetChallengeRewardsClaimed();
    }

    /// <summary>Returns the unpaid missions up to the one in progress. Later ones are left out.</summary>
    private static List<PermanentAndBonusPairedData> CalculateMissions(List<PermanentAndBonusPairedData> all, int points, int pending)
    {
        var ahead = all.FindAll(mission => mission.Points > points);
        var inProgress = ahead.FindIndex(mission => mission.Points > points + pending);
        return inProgress < 0 ? ahead : ahead[..(inProgress + 1)];
    }

    private static List<string> GetSanitizedFbConnections(Progress server, InviteFriendsLocalModel local) =>
        Without(server.PendingFbConnections, local.GetClaimedFacebookFriendConnections());
    private static List<string> GetSanitizedPendingInvitees(Progress server, InviteFriendsLocalModel local) =>
        Without(server.PendingInvitees, local.GetClaimedPendingInvitees());
    private static List<string> Without(List<string>? all, List<string> claimed) => [.. (all ?? []).Where(id => !claimed.Contains(id))];

    private void SendSyncErrorMetric(string reason) => metrics.Send(Metric, new MetricDimension("action", "sync_discrepancy"), new("reason", reason));
}
