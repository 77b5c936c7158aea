/*
 * Defines what is sent to the masters' backend and what comes back. Answers inherit the outcome of
 * a call from NelvoMastersResult, and those based on NelvoMastersBaseResponse can also carry an
 * error in Type and Message, which NelvoMasterSocialService turns into an ErrorType. The service
 * reads and writes them with default serializer settings, so renaming a property changes the JSON
 * unless an attribute keeps the old name.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Network;

namespace Nelvora.Features.Masters.Boards;

/// <summary>
/// An answer without a status reads as Unspecified, because 0 is the default value.
/// </summary>
public enum EventStatus { Unspecified = 0, Closed = 1, Open = 2 }

/// <summary>How a call has ended; the game sets it when the answer is there.</summary>
public class NelvoMastersResult
{
    public ErrorType ErrorType { get; set; }
    public string ErrorInfo { get; set; } = "";
    /// <summary>
    /// Stays false in the answers that the service builds for errors. GetLeaderboardAsync doesn't
    /// set it, so its callers test for null instead.
    /// </summary>
    public bool IsSuccessful { get; set; }
}

/// <summary>An answer that can contain an error.</summary>
public class NelvoMastersBaseResponse : NelvoMastersResult
{
    public const int SuccessResponseType = 2;

    public int? Type { get; set; }
    public string? Message { get; set; }

    /// <summary>
    /// No Type at all is as good as 2. Any other number, such as 5, marks an error, and the service
    /// casts that number to ErrorType.
    /// </summary>
    [JsonIgnore] public bool IsProcessable => Type is null or SuccessResponseType;
}

public sealed class ClaimRewardsHttpRequest
{
    public string? NelvoMastersId { get; set; }
    public string? NelvoMastersBlockId { get; set; }
    /// <summary>
    /// JToken lets each reward keep its own JSON shape, so one dictionary can hold numbers beside
    /// objects.
    /// </summary>
    public Dictionary<string, JToken>? Rewards { get; set; }
}

public sealed class SyncProgressHttpRequest
{
    public string? NelvoMastersBlockId { get; set; }
    public long LastJourneyCollectable { get; set; }
}

public sealed record FillLeaderboardHttpRequest(long BotCount);
public sealed record RecreateNelvoMasterHttpRequest(long NelvoMastersPeriod, long NelvoMastersStartBlock, long NelvoMastersEndBlock);
public sealed record ClearCorruptedNelvoMasterDataHttpRequest;
public sealed record JoinNelvoMastersHttpRequest;
public sealed record LeaveLastJourneyHttpRequest;

/// <summary>
/// Answers based directly on NelvoMastersResult have no Type or Message, so they can't pass through
/// the service's Checked, which requires NelvoMastersBaseResponse.
/// </summary>
public sealed class ClaimRewardsHttpResponse : NelvoMastersResult;
public sealed class JoinNelvoMastersHttpResponse : NelvoMastersResult;
public sealed class LeaveLastJourneyHttpResponse : NelvoMastersResult;
public sealed class FillLeaderboardHttpResponse : NelvoMastersResult;
public sealed class RecreateNelvoMasterHttpResponse : NelvoMastersResult;
public sealed class RemoveNelvoMastersUserHttpResponse : NelvoMastersResult;
public sealed class ClearCorruptedNelvoMasterDataHttpResponse : NelvoMastersBaseResponse;
public sealed class SyncProgressHttpResponse : NelvoMastersBaseResponse;

public sealed class GetStatusHttpResponse : NelvoMastersResult
{
    public string? NelvoMastersId { get; set; }
    public string? NelvoMastersBlockId { get; set; }
    public EventStatus Status { get; set; }
    public string? CountryCode { get; set; }
    public long SecondsLeft { get; set; }
    public long StartTimeEpoch { get; set; }
    public long EndTimeEpoch { get; set; }
}

public sealed class GetLeaderboardHttpResponse : NelvoMastersBaseResponse
{
    public LeaderboardData? Global { get; set; }
    public LeaderboardData? Country { get; set; }
}

public sealed class GetLeagueLeaderboardHttpResponse : NelvoMastersBaseResponse
{
    public string? NelvoMastersId { get; set; }
    public List<NelvoMastersPlayerData>? Players { get; set; }
    /// <summary>
    /// Relative to the moment of the answer. NelvoMasterState.Apply turns it into a finish time on
    /// the device's clock.
    /// </summary>
    public long LeaderboardSecondsLeft { get; set; }
    public bool IsRewardClaimed { get; set; }
}

public sealed class LeaderboardData
{
    public string? Name { get; set; }
    public List<NelvoMastersPlayerData>? Users { get; set; }
}

public sealed class NelvoMastersPlayerData
{
    /// <summary>
    /// Called userId in the JSON. TryGetPlayerRank compares it with the id that it is given.
    /// </summary>
    [JsonProperty("userId")] public string? HashUserId { get; set; }
    public string? Nickname { get; set; }
    /// <summary>
    /// Stays 0 if the JSON has none, which TryGetPlayerRank takes for no rank.
    /// </summary>
    public long Rank { get; set; }
    public string? AvatarUrl { get; set; }
    public int TotalScore { get; set; }
    public int FrameIndex { get; set; }
    public int IconType { get; set; }
    public string? NelvoMastersBlockId { get; set; }
}
