/*
 * Turns the body of a refused call into an error type and a message that callers can act on. The
 * body is read as a map with the keys "type" and "message", and a missing key gets a default.
 * Existing numbers must stay as they are, since answers are matched against them.
 */
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Network;

/// <summary>The reason why the backend has refused a call. The numbers are part of its answers.</summary>
public enum ErrorType
{
    Unspecified = 0,
    Other = 1,
    Empty = 2,
    DataNotFound = 3,
    CantAdjust = 4,
    CouldNotRegen = 5,
    InvalidTime = 6,
    NotEnrolled = 7,
    AlreadyEnrolled = 8,
    LeagueFinished = 9,
    LeagueNotFinished = 10,
    TreasureHuntAlreadyJoined = 11,
    TreasureHuntAlreadyWonRace = 12,
    TreasureHuntRaceIsFinished = 13,
    TreasureHuntCredentialsNotFound = 14,
    TreasureHuntRaceNotFound = 15,
    TreasureHuntEventIsFinished = 16,
    TreasureHuntEventIsNotStarted = 17,
    Unauthorized = 18,
    TreasureHuntRaceIsNotFinished = 19,
    UserDidNotClaimRace = 20,
    AlreadyClaimedNelvoMasters = 21,
    NelvoMastersNotFinished = 22,
    UserDidNotClaimNelvoMasters = 23,
    NelvoMastersCredentialsNotFound = 24,
    DavereVuvuvevidoRaceIsFinished = 25,
    DavereVuvuvevidoRaceNotFound = 26,
    DavereVuvuvevidoRaceIsNotFinished = 27,
    DavereVuvuvevidoTournamentIsFinished = 28,
    DavereVuvuvevidoTournamentIsNotStarted = 29,
}

public static class HttpMigrationUtilities
{
    /// <summary>Reads the body of an error. A body in another format is used as the message itself.</summary>
    public static void GetErrorTypeAndMessage(string details, out ErrorType errorType, out string errorMessage)
    {
        try
        {
            var body = JsonConvert.DeserializeObject<Dictionary<string, object?>>(details)!;
            // Takes a number or an exact name: 18 and "Unauthorized" give the same value. A number
            // without a member, such as 99, passes unchanged.
            errorType = Enum.Parse<ErrorType>(body.GetValueOrDefault("type", 0)!.ToString()!);
            errorMessage = body.GetValueOrDefault("message", "")!.ToString()!;
        }
        catch (Exception error) when (error is JsonException or ArgumentException or NullReferenceException or OverflowException)
        {
            // Replaces a type that was already parsed: {"type":18,"message":null} fails at the
            // message and ends as Unspecified with the whole body as text.
            errorType = ErrorType.Unspecified;
            errorMessage = details;
        }
    }
}
