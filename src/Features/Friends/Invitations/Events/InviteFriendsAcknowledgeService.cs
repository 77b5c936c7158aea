using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Modules.InviteFriends;

/// <summary>Tells the backend what the player has seen and received.</summary>
public interface IInviteFriendsAcknowledgeService
{
    void SendFacebookAcknowledge();
    void SendProgressAcknowledge();
    void SendWelcomeChallengeAcknowledge();
}

public sealed class InviteFriendsAcknowledgeService(
    IWebsocketRequestService requests, IInviteFriendsService invitations,
    ILiveOpModelProvider<InviteFriendsLocalModel> localModels, IStateReplicationLoop replicationLoop, ILogger logger)
    : GameService, IInviteFriendsAcknowledgeService
{
    private const string Topic = "invite-service", Action = "acknowledge";

    public override Task InitializeAsync()
    {
        Listen<InviteFriendsCommonDataUpdatedSignal>(ResendMissing);
        return Task.CompletedTask;
    }

    public void SendFacebookAcknowledge() => Send(SendConnections);
    public void SendProgressAcknowledge() => Send(SendProgress);
    public void SendWelcomeChallengeAcknowledge() => Send(SendChallenge);

    /// <summary>The backend still counts news that were shown offline as unseen, so another device would pay for them again.</summary>
    private void ResendMissing(InviteFriendsCommonData data)
    {
        SendProgress(data);
        SendConnections(data);
        SendChallenge(data);
    }

    /// <summary>Sends only what was paid, since more friends may have joined in the meantime.</summary>
    private void SendProgress(InviteFriendsCommonData data)
    {
        var (server, local) = (data.InviteFriendsMergedInfo.Progress, localModels.Load(data.PermanentEventId));
        var points = Math.Clamp(local.GetCachedPoints() - server.Points, 0, server.PendingPoints);
        var friends = Both(server.PendingInvitees, local.GetClaimedPendingInvitees());
        if (points == 0 && friends.Count == 0)
            return;
        Send(new JObject
        {
            ["missionIndex"] = data.InviteFriendsMergedInfo.MergedMissions.PermanentAndBonusPairedData[^1].MissionIndex,
            ["pendingPoints"] = points,
            ["pendingInvitees"] = new JArray(friends),
        });
    }

    private void SendConnections(InviteFriendsCommonData data)
    {
        if (Both(
            data.InviteFriendsMergedInfo.Progress.PendingFbConnections,
            localModels.Load(data.PermanentEventId).GetClaimedFacebookFriendConnections()) is { Count: > 0 } connections)
            Send(new JObject { ["pendingFbConnections"] = new JArray(connections) });
    }

    private void SendChallenge(InviteFriendsCommonData data)
    {
        if (localModels.Load(data.PermanentEventId).GetChallengeRewardsClaimed() && !data.InviteFriendsMergedInfo.Progress.ChallengeRewardsClaimed)
            Send(new JObject { ["challengeRewardsClaimed"] = true });
    }

    private static List<string> Both(List<string>? pending, List<string> claimed) => [.. (pending ?? []).Intersect(claimed)];

    private void Send(Action<InviteFriendsCommonData> send)
    {
        if (invitations.TryGetInviteFriendsData(out var data))
            send(data);
        else
            logger.Error("Invite Friends tried sending acknowledge with null data!", InviteFriendsConst.InviteFriendsErrorTag);
    }

    /// <summary>
    /// Sends the receipt only after the player's states. Otherwise, another device could start in between, and would have
    /// neither the reward nor the news about it.
    /// </summary>
    private void Send(JObject payload) => replicationLoop.QueueOnceSaved(() => requests.Send(Topic, Action, payload));
}
