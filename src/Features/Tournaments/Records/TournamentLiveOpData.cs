using Nelvora.Game.Lobby.Icons;
using Newtonsoft.Json;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A tournament, a race or a streak quest from the backend.</summary>
public sealed class TournamentLiveOpData : ILiveOpData, ILockedLiveOpData
{
    public string? Status { get; set; }
    public string? EventType { get; set; }
    public string? EventSubType { get; set; }

    /// <summary>Both in the server's milliseconds; after the second only prizes are fetched.</summary>
    public long StartDate { get; set; }
    public long EndDate { get; set; }
    public int? Priority { get; set; }
    public List<LiveOpTriggerData>? DisplayTriggers { get; set; }
    public LiveOpThemeData? Theme { get; set; }
    [JsonProperty("state")] public TournamentLiveOpStateData? TournamentLiveOpState { get; set; }
    public TournamentLiveOpSettings? Settings { get; set; }

    [JsonIgnore] public TournamentDataModel? Leaderboard => TournamentLiveOpState?.LeaderboardStateAndConfig?.Data;
    [JsonIgnore] public bool IsStreakQuest => EventType == TournamentLiveOpConst.StreakQuest;
    [JsonIgnore] public bool IsRace => EventType == TournamentLiveOpConst.Race;
    [JsonIgnore] public bool IsRushRace => EventSubType == TournamentLiveOpConst.RushRace;

    /// <summary>If false, only winners have a prize.</summary>
    [JsonIgnore] public bool MayPayAnyPlace => EventType == TournamentLiveOpConst.Tournament || (IsRace && IsRushRace);
    [JsonIgnore] public bool IsEventInCompensationPeriod => Status == LiveOpConst.CompensationPeriod;

    /// <summary>After this time, rewards can no longer be claimed.</summary>
    [JsonIgnore] public long RewardsTtl => EndDate + (long)TimeSpan.FromDays(Settings?.RewardExpirationDays ?? 0).TotalMilliseconds;

    /// <summary>After this time, the event is no longer shown, but still gives out rewards that were won.</summary>
    [JsonIgnore] public long EndOfShow => EndDate + (long)TimeSpan.FromHours(Settings?.RewardExpirationHours ?? 0).TotalMilliseconds;
}

public sealed class TournamentLiveOpStateData
{
    public TournamentLeaderboardStateAndConfig? LeaderboardStateAndConfig { get; set; }

    /// <summary>The multiplier for wins in a row.</summary>
    public GenericProgressData? StreakStateAndConfig { get; set; }
}

public sealed class TournamentLeaderboardStateAndConfig
{
    public string? Status { get; set; }
    public TournamentDataModel? Data { get; set; }
}

public sealed record TournamentDataModel
{
    /// <summary>The player's name on the boards.</summary>
    [JsonProperty("hUserId")] public string? LeaderboardUserId { get; set; }
    [JsonProperty("eventState")] public LeaderboardStateData? LeaderboardState { get; set; }
    [JsonProperty("roundsConfig")] public List<TournamentRoundConfigData>? TournamentRoundsConfig { get; set; }
    [JsonProperty("settings")] public TournamentLeaderboardSettingsData? Settings { get; set; }
}

public sealed class TournamentLeaderboardSettingsData
{
    [JsonProperty("leaderboardThresholdPoints")] public int thresholdPoints { get; set; }

    /// <summary>The number of levels after the end for which the icon stays.</summary>
    public int? levelsToShowBadge { get; set; }
}

/// <summary>Switches are texts, and on only when they are exactly that.</summary>
public sealed class TournamentLiveOpSettings
{
    public double RewardExpirationDays { get; set; }
    public double RewardExpirationHours { get; set; }

    /// <summary>In the last minutes before the end, players aren't invited to join.</summary>
    public double BlockLastMinutes { get; set; }
    public SequenceKind SequenceKind { get; set; } = SequenceKind.Lobby;
    public IconContainerType IconContainerType { get; set; } = IconContainerType.LobbyLeft;
    public string TournamentTopic { get; set; } = "tournament-service";
    public string ForceJoinToggle { get; set; } = TournamentLiveOpConst.On;
    public string AnimationToggle { get; set; } = TournamentLiveOpConst.Off;
    public string PreLevelLeaderboardToggle { get; set; } = TournamentLiveOpConst.Off;
    public string PreLevelStartToggle { get; set; } = TournamentLiveOpConst.Off;
    public string RepeatLastRound { get; set; } = TournamentLiveOpConst.False;
    public string ShowLevelBackground { get; set; } = TournamentLiveOpConst.Off;
    public string LeaderboardBetweenLevels { get; set; } = TournamentLiveOpConst.Off;

    /// <summary>The grand prize, for events whose rounds don't define it.</summary>
    public int GrandPrizeDisplay { get; set; }

    /// <summary>From then on, no new round of a streak quest begins.</summary>
    public long SchedulerEndDate { get; set; }
    [JsonProperty("rewards")] public List<SettingsRoundRewards>? RoundRewards { get; set; }
    public ClientPayTable? ClientPayTable { get; set; }

    /// <summary>For joining.</summary>
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? ActivationRewards { get; set; }

    [JsonIgnore] public bool JoinsByForce => ForceJoinToggle == TournamentLiveOpConst.On;
    [JsonIgnore] public bool RepeatsLastRound => RepeatLastRound == TournamentLiveOpConst.True;
}

/// <summary>The points for a win, by its stars.</summary>
public sealed class ClientPayTable
{
    public List<PayTableEntry>? AttemptWin { get; set; }
}

public sealed class PayTableEntry
{
    public int Value { get; set; }
    public int Earn { get; set; }
}

/// <summary>One event of the backend's list.</summary>
public sealed record TournamentResponse(string EventId, string EventType, TournamentLiveOpData Data)
    : LiveOpData<TournamentLiveOpData>(EventId, EventType, Data);
