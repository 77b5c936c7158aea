/*
 * Merges the data of the permanent invitation event with those of an optional bonus event into one
 * view, which the controller builds anew after each change. The constructor takes schedule,
 * status, priority, type, theme and triggers from the bonus where it has them, while link,
 * progress, levels and missions come from the permanent event. It passes both descriptions to
 * InviteFriendsMergedInfo, where MergedMissionsData pairs each permanent mission with its bonus
 * rewards. Construction throws if the permanent event, its info or its mission list is absent, but
 * an empty list is accepted.
 */
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.InviteFriends;

/// <summary>Combines both invitation events. The missions come from the permanent event; the bonus event may replace everything else.</summary>
public sealed class InviteFriendsCommonData
{
    public const int DefaultPriority = 40;

    public InviteFriendsCommonData(Dictionary<string, IInviteFriendsData> dataByEventType)
    {
        // Null without a bonus event, or if the entry has another type; the fallbacks below then
        // take the permanent event's values.
        var bonus = dataByEventType.GetValueOrDefault(InviteFriendsConst.LiveOpInviteFriendsEventType) as InviteFriendsLiveOpData;
        if (dataByEventType.GetValueOrDefault(
            InviteFriendsConst.PermanentInviteFriendsEventType) is not PermanentInviteFriendsLiveOpData { InviteFriendsInfo: { } info } permanent)
            throw new NotSupportedException("InviteFriendsInfo is null, it's not supported.");
        (StartDate, EndDate) = bonus == null ? (permanent.StartDate, permanent.EndDate) : (bonus.StartDate, bonus.EndDate);
        Status = bonus?.Status ?? permanent.Status;
        // The first priority that is set wins: a bonus without one takes the permanent event's,
        // and 40 applies only if neither has any.
        Priority = bonus?.Priority ?? permanent.Priority ?? DefaultPriority;
        PermanentEventId = permanent.EventId;
        LiveOpEventId = bonus?.EventId;
        InviteeGoalLevel = info.InviteeGoalLevel;
        EventType = bonus?.EventType ?? permanent.EventType;
        EventSubType = bonus?.EventSubType ?? permanent.EventSubType;
        Theme = bonus?.Theme ?? permanent.Theme;
        DisplayTriggers = bonus?.DisplayTriggers ?? permanent.DisplayTriggers ?? [];
        InviteFriendsMergedInfo = new InviteFriendsMergedInfo(info, bonus?.BonusInviteFriendsInfo);
    }

    public long StartDate { get; }
    public long EndDate { get; }
    public string? Status { get; }
    public int Priority { get; }
    public string PermanentEventId { get; }

    /// <summary>The id of the bonus event, if there is one.</summary>
    public string? LiveOpEventId { get; }
    public int InviteeGoalLevel { get; }
    public string EventType { get; }
    public string? EventSubType { get; }
    public LiveOpThemeData? Theme { get; }
    public List<LiveOpTriggerData> DisplayTriggers { get; }
    public InviteFriendsMergedInfo InviteFriendsMergedInfo { get; }
}

public sealed class InviteFriendsMergedInfo(InviteFriendsInfo permanent, BonusInviteFriendsInfo? bonus)
{
    public string InviteUrl { get; } = permanent.InviteUrl ?? "";
    /// <summary>
    /// Missing progress becomes an empty one, which means zero points and no pending friends.
    /// </summary>
    public Progress Progress { get; } = permanent.Progress ?? new();
    public MergedMissionsData MergedMissions { get; } = new(permanent, bonus);
    public FbConfig? FbConfig { get; } = permanent.FbConfig;
    public InviteeChallenge? InviteeChallenge { get; } = permanent.InviteeChallenge;
    public int? GoalLevel { get; } = permanent.GoalLevel ?? 0;
    public int UnlockLevel { get; } = permanent.UnlockLevel;
}

/// <summary>A mission with all that it brings.</summary>
/// <param name="Points">The total number of points that completes it.</param>
public sealed record PermanentAndBonusPairedData(int MissionIndex, int Points, GenericRewardsData? PermanentRewards, GenericRewardsData? BonusRewards)
{
    public List<IGenericRewardData> AllRewards => RewardsUtil.ExtractGenericRewardData([PermanentRewards, BonusRewards]);
}

public sealed class MergedMissionsData
{
    public MergedMissionsData(InviteFriendsInfo permanent, BonusInviteFriendsInfo? bonus)
    {
        var missions = permanent.Missions ?? throw new NotSupportedException("Invitations have no missions.");
        PermanentAndBonusPairedData = [.. missions.Select(mission =>
            new PermanentAndBonusPairedData(mission.MissionIndex, mission.Points, mission.Rewards, BonusFor(mission.MissionIndex, bonus)))];
    }

    public List<PermanentAndBonusPairedData> PermanentAndBonusPairedData { get; }

    /// <summary>Returns the bonus for a mission. After the last mission with its own bonus, the last few of these bonuses repeat.</summary>
    private static GenericRewardsData? BonusFor(int mission, BonusInviteFriendsInfo? bonus)
    {
        if (bonus?.BonusMissions is not { Length: > 0 } missions)
            return null;
        // A bonus with the mission's own index goes before any repetition, even if its rewards are
        // null.
        if (Array.Find(missions, own => own.MissionIndex == mission) is { } found)
            return found.Rewards;
        // A count of zero or less still repeats the last bonus, and the modulo below never divides
        // by zero.
        var repeated = Math.Max(1, bonus.RepeatLastMissions);
        // With 5 bonuses of which 2 repeat, mission 6 gets index 5 - 2 + 0 = 3, mission 7 gets
        // index 4, and mission 8 gets index 3 again.
        return missions[missions.Length - repeated + (mission - missions.Length - 1) % repeated].Rewards;
    }
}
