using Newtonsoft.Json;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Modules.InviteFriends;

/// <summary>The backend's description of an invitation event of any kind.</summary>
public interface IInviteFriendsData : ILiveOpData
{
    string EventId { get; }
    string EventType { get; }
}

/// <summary>The fields that both kinds of event share.</summary>
public abstract class InvitationEventData : IInviteFriendsData, ITimedLiveOpData
{
    public long StartDate { get; init; }
    public long EndDate { get; init; }
    public string? Status { get; set; }
    public int? Priority { get; set; }

    /// <summary>The id and the type belong to the event itself, so the data don't contain them.</summary>
    [JsonIgnore] public string EventId { get; set; } = "";
    [JsonIgnore] public string EventType { get; set; } = "";
    public string? EventSubType { get; init; }
    public LiveOpThemeData? Theme { get; init; }
    public List<LiveOpTriggerData>? DisplayTriggers { get; init; }
}

/// <summary>The permanent event: the player's link, the missions, and the progress.</summary>
public sealed class PermanentInviteFriendsLiveOpData : InvitationEventData
{
    [JsonProperty("Invite")] public InviteFriendsInfo? InviteFriendsInfo { get; set; }
}

/// <summary>The bonus event: for a limited time, each friend brings more.</summary>
public sealed class InviteFriendsLiveOpData : InvitationEventData
{
    [JsonProperty("invite")] public BonusInviteFriendsInfo? BonusInviteFriendsInfo { get; set; }
}

public sealed class InviteFriendsInfo
{
    public string? InviteUrl { get; init; }
    public Progress? Progress { get; init; }

    /// <summary>The level from which on the player can invite.</summary>
    public int UnlockLevel { get; init; }
    public List<Mission>? Missions { get; init; }
    [JsonProperty("fbInviteeConfig")] public FbConfig? FbConfig { get; init; }

    /// <summary>Only set for an invited player.</summary>
    public InviteeChallenge? InviteeChallenge { get; init; }

    /// <summary>Friends count as invited once they have reached this level.</summary>
    public int InviteeGoalLevel { get; init; }

    /// <summary>The level at which this player counts for the inviter. Null if the player wasn't invited.</summary>
    public int? GoalLevel { get; init; }
}

/// <summary>The progress according to the backend.</summary>
public sealed class Progress
{
    public int Points { get; init; }

    /// <summary>Points that, according to the backend, the player hasn't seen yet, like the friends below.</summary>
    public int PendingPoints { get; init; }
    public List<string>? PendingInvitees { get; init; }
    public List<string>? PendingFbConnections { get; init; }
    public bool ChallengeRewardsClaimed { get; init; }
}

/// <param name="Points">The total number of points that completes it.</param>
public sealed record Mission(
    int MissionIndex, int Points, [property: JsonConverter(typeof(GenericRewardsJsonConverter))] GenericRewardsData? Rewards);

/// <param name="RepeatLastMissions">How many of the last missions repeat after the end of the list. More than one only
/// works if missions are counted from 1.</param>
public sealed record BonusInviteFriendsInfo(BonusMission[]? BonusMissions, int RepeatLastMissions);

/// <param name="MissionIndex">The mission that also pays these rewards.</param>
public sealed record BonusMission(int MissionIndex, [property: JsonConverter(typeof(GenericRewardsJsonConverter))] GenericRewardsData? Rewards);

/// <summary>Paid for each invited friend who connects Facebook.</summary>
public sealed record FbConfig([property: JsonConverter(typeof(GenericRewardsJsonConverter))] GenericRewardsData? Rewards);

/// <summary>A gift for an invited player.</summary>
/// <param name="ShowLevel">The level from which on the player hears of it.</param>
/// <param name="ChallengeLevel">The level at which the player gets it.</param>
public sealed record InviteeChallenge(
    int ShowLevel, int ChallengeLevel, [property: JsonConverter(typeof(GenericRewardsJsonConverter))] GenericRewardsData? Rewards);

/// <summary>Namespace "inviteFriend".</summary>
public sealed class InviteFriendsServerStateData : ServerStateData
{
    [JsonProperty("Invite")] public InviteFriendsInfo? InviteFriendsInfo { get; set; }
}

public sealed record InviteFriendsBonusLiveOpActivationData([JsonProperty("invite")] BonusInviteFriendsInfo? BonusInviteFriendsInfo);
public sealed record PermanentInviteFriendsLiveOpActivationData([JsonProperty("state")] InviteFriendsInfo? InviteFriendsInfo);
