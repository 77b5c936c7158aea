using Nelvora.Game.GameLoop.Environment;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.InviteFriends;

/// <summary>The data of the invitations' popup: the player's progress, and the news since the last visit.</summary>
public sealed record InviteFriendsMainPopupData
{
    public int Points { get; init; }
    public int PendingPoints { get; init; }
    public List<string> FbConnections { get; init; } = [];
    public List<string> PendingInvitees { get; init; } = [];

    /// <summary>The last mission is in progress. With the new points, those before it are complete.</summary>
    public List<PermanentAndBonusPairedData> Missions { get; init; } = [];

    /// <summary>The mission that the popup shows first.</summary>
    public PermanentAndBonusPairedData? InitializeMission { get; init; }
    public GenericRewardsData? FacebookRewardsData { get; init; }
    public string SharingUrl { get; init; } = "";
    public RequestFrom RequestFrom { get; init; }
    public string PermanentEventId { get; init; } = "";
    public int InviteeGoalLevel { get; init; }

    /// <summary>This and the end are those of the bonus event, if there is one.</summary>
    public long? StartDate { get; init; }
    public long? EndDate { get; init; }
    public string? AnalyticEventId { get; init; }
    public string ImpressionSource { get; init; } = "";

    /// <summary>True if a friend has joined of whom the player doesn't know, while there are still prizes to win.</summary>
    public bool HasNewFriends => Missions.Count > 0 && (PendingInvitees.Count > 0 || PendingPoints > 0);

    /// <summary>The missions that are complete, possibly including the last one.</summary>
    public IEnumerable<PermanentAndBonusPairedData> CompletedMissions => Missions.Where(mission => mission.Points <= Points + PendingPoints);

    /// <summary>Given once for each friend who has connected Facebook.</summary>
    public GenericRewardsData? FacebookRewards
    {
        get
        {
            if (FacebookRewardsData == null)
                return null;
            var rewards = RewardsUtil.DeepCopy(FacebookRewardsData);
            foreach (var reward in rewards.Rewards)
                reward.Amount *= FbConnections.Count;
            return rewards;
        }
    }
}

/// <summary>The data of the popup for an invited player.</summary>
/// <param name="CanClaimRewards">The level is reached, and the gift is the player's.</param>
public sealed record InviteFriendsWelcomeChallengeViewData(GenericRewardsData Rewards, int ChallengeLevel, bool CanClaimRewards, string EventId);

/// <summary>The sources that open the popup, as reports name them. The names of triggers are used too.</summary>
public static class ImpressionSources
{
    public const string Settings = "LobbySettingsClicked", Tutorial = "Tutorial", FriendJoined = "FriendJoined";
}
