using Nelvora.Core.Signals;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Modules.InviteFriends;

/// <summary>Tells the backend what the player has been told of and has had.</summary>
public interface IInviteFriendsAcknowledgeService
{
    void SendFacebookAcknowledge();
    void SendProgressAcknowledge();
    void SendWelcomeChallengeAcknowledge();
}

public sealed class InviteFriendsAcknowledgeService(
    IWebsocketRequestService requests, IInviteFriendsService invitations, ILiveOpModelProvider<InviteFriendsLocalModel> localModels, ILogger logger)
    : GameService, IInviteFriendsAcknowledgeService
{
    private const string Topic = "invite-service", Action = "acknowledge";

    public override Task InitializeAsync()
    {
        Listen<InviteFriendsCommonDataUpdatedSignal>(SendWhatWasLost);
        return Task.CompletedTask;
    }

    public void SendFacebookAcknowledge() => Send(data => FacebookOf(invitations.IsFacebookToggleActive() ? data.InviteFriendsMergedInfo.Progress.PendingFbConnections ?? [] : []));

    public void SendProgressAcknowledge() => Send(static data =>
        ProgressOf(data, data.InviteFriendsMergedInfo.Progress.PendingPoints, data.InviteFriendsMergedInfo.Progress.PendingInvitees ?? []));

    public void SendWelcomeChallengeAcknowledge() => Send(static _ => Challenge());

    /// <summary>What was told without a connection, the backend still takes for news: another device would pay it once more.</summary>
    private void SendWhatWasLost(InviteFriendsCommonData data)
    {
        var (server, local) = (data.InviteFriendsMergedInfo.Progress, localModels.Load(data.PermanentEventId));
        var points = Math.Clamp(local.GetCachedPoints() - server.Points, 0, server.PendingPoints);
        var friends = Both(server.PendingInvitees, local.GetClaimedPendingInvitees());
        if (points > 0 || friends.Count > 0)
            Send(ProgressOf(data, points, friends));
        if (Both(server.PendingFbConnections, local.GetClaimedFacebookFriendConnections()) is { Count: > 0 } connections)
            Send(FacebookOf(connections));
        if (local.GetChallengeRewardsClaimed() && !server.ChallengeRewardsClaimed)
            Send(Challenge());
    }

    private static List<string> Both(List<string>? pending, List<string> claimed) => [.. (pending ?? []).Intersect(claimed)];

    private static JObject ProgressOf(InviteFriendsCommonData data, int points, List<string> friends) => new()
    {
        ["missionIndex"] = data.InviteFriendsMergedInfo.MergedMissions.PermanentAndBonusPairedData[^1].MissionIndex,
        ["pendingPoints"] = points,
        ["pendingInvitees"] = new JArray(friends),
    };

    private static JObject FacebookOf(List<string> connections) => new() { ["pendingFbConnections"] = new JArray(connections) };
    private static JObject Challenge() => new() { ["challengeRewardsClaimed"] = true };

    private void Send(Func<InviteFriendsCommonData, JObject> write)
    {
        if (invitations.TryGetInviteFriendsData(out var data))
            Send(write(data));
        else
            logger.Error("Invite Friends tried sending acknowledge with null data!", InviteFriendsConst.InviteFriendsErrorTag);
    }

    private void Send(JObject payload) => requests.Send(Topic, Action, payload);
}
