using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The standings of a round. The backend sends them with the event, and after each change.</summary>
public sealed class LeaderboardStateData : ILiveOpsData
{
    public string EventId { get; set; } = "";
    [JsonProperty("states")] public List<LeaderboardUserStateData>? UsersStates { get; set; }
    public long? StartTime { get; set; }

    /// <summary>Only a higher version is new.</summary>
    public long Version { get; set; }

    /// <summary>Replaces the prizes in the event's data.</summary>
    [JsonProperty("roundConfig")] public TournamentRoundRewardsData? RoundRewards { get; set; }

    public LeaderboardStateData Clone() => new()
    {
        EventId = EventId,
        UsersStates = UsersStates?.ConvertAll(static user => user.Clone()),
        StartTime = StartTime,
        Version = Version,
        RoundRewards = RoundRewards,
    };
}

/// <summary>One player in a round.</summary>
public sealed class LeaderboardUserStateData
{
    public LeaderboardUserStatus Status { get; set; }
    [JsonProperty("hUserId")] public string? LeaderboardUserId { get; set; }

    /// <summary>0 when there is none.</summary>
    public int NextRound { get; set; }

    /// <summary>How other players see this one.</summary>
    public JObject? UserMetadata { get; set; }
    public long Score { get; set; }

    /// <summary>From 1.</summary>
    public int Round { get; set; }
    public int PlayedRounds { get; set; }

    /// <summary>Counted from 1, or 0 for a player without a rank.</summary>
    public int Rank { get; set; }
    public bool IsFinal { get; set; }
    public bool IsWinner { get; set; }
    public bool IsLoser { get; set; }

    /// <summary>In milliseconds of the server's clock. Until then, the player has to wait.</summary>
    [JsonProperty("cooldownExpireTime")] public long CooldownExpireTime { get; set; }

    [JsonIgnore] public string NickName => (string?)UserMetadata?["nickName"] ?? "";
    [JsonIgnore] public int ProfilePicture => (int?)UserMetadata?["profilePicture"] ?? 0;
    [JsonIgnore] public int FrameIndex => (int?)UserMetadata?["frameIndex"] ?? 0;
    [JsonIgnore] public string AvatarUrl => (string?)UserMetadata?["avatarUrl"] ?? "";

    public LeaderboardUserStateData Clone() => new()
    {
        Status = Status,
        LeaderboardUserId = LeaderboardUserId,
        NextRound = NextRound,
        Score = Score,
        Round = Round,
        PlayedRounds = PlayedRounds,
        Rank = Rank,
        IsFinal = IsFinal,
        IsWinner = IsWinner,
        UserMetadata = (JObject?)UserMetadata?.DeepClone(),
    };
}

[JsonConverter(typeof(LeaderboardUserStatusConverter))]
public enum LeaderboardUserStatus
{
    None = 0,
    NotActive = 1,

    /// <summary>The player may join.</summary>
    PreEnroll = 2,

    /// <summary>The player has joined, and still needs some points.</summary>
    BeforeLb = 3,
    NotStarted = 4,
    Started = 5,
    Completed = 6,
}

/// <summary>The backend's format. An empty status is null.</summary>
public sealed class LeaderboardUserStatusConverter : JsonConverter<LeaderboardUserStatus>
{
    private static readonly string?[] Names = [null, "not-active", "pre-enroll", "before-lb", "not-started", "started", "completed"];

    public override void WriteJson(JsonWriter writer, LeaderboardUserStatus value, JsonSerializer serializer) =>
        writer.WriteValue(
            (int)value < Names.Length && value >= 0
                ? Names[(int)value]
                : throw new JsonSerializationException($"Unknown LeaderboardUserStatus value: {value}"));

    public override LeaderboardUserStatus ReadJson(
        JsonReader reader, Type objectType, LeaderboardUserStatus existingValue, bool hasExistingValue, JsonSerializer serializer) =>
        Array.IndexOf(Names, reader.Value?.ToString()) is >= 0 and var status
            ? (LeaderboardUserStatus)status
            : throw new JsonSerializationException($"Unknown status value: {reader.Value}");
}

public sealed record TournamentRoundConfigData
{
    public int LeaderboardSize { get; set; }
    public int Winners { get; set; }
    public List<string>? Actions { get; set; }

    /// <summary>From 1.</summary>
    public int Index { get; set; }
    [JsonProperty("pointGoal")] public int TargetPoint { get; set; }
    [JsonProperty("winsData")] public List<RoundWinRewardsData>? RoundRewards { get; set; }

    /// <summary>For ranks without their own prize.</summary>
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? CompensationRewards { get; set; }
    public int FixedDurationMinutes { get; set; }
}

public sealed record RoundWinRewardsData
{
    public int Rank { get; set; }
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; set; }
}

public sealed class TournamentRoundRewardsData
{
    [JsonProperty("winsData")] public List<RoundWinRewardsData>? RoundRewards { get; set; }
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? CompensationRewards { get; set; }
}

/// <summary>The prizes that the strip of rounds shows.</summary>
public sealed record SettingsRoundRewards
{
    public int Index { get; set; }
    public List<RoundWinRewardsData>? Rewards { get; set; }
}
