/*
 * Builds the JSON that a device gets after any login. Answers.Welcome creates an instance from the
 * request's services, passes the caller and the server's address to To, and sends the result. To
 * stores nothing in this class: it gathers values from the account, age, state and configuration
 * services.
 */
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Configuration;
using Nelvora.Backend.Content;
using Nelvora.Backend.Leaderboards;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Http;

/// <summary>What a device learns about its player at login.</summary>
internal sealed class LoginAnswer(AccountBook accounts, AgeDesk ages, StateShelf states, ContentShelf shelf, ConfigDesk configuration)
{
    /// <summary>Profile pictures for players who sign in with an outside account.</summary>
    private static readonly string[] Portraits = ["penguin", "tiger", "owl", "koala", "chick"];

    /// <summary>
    /// The portrait follows from the social name alone: its character codes are added up, and the
    /// remainder by the number of Portraits picks one. "Al" gives 65 + 108 = 173, and 173 % 5 = 3
    /// is "koala". Reordering or extending Portraits therefore changes the pictures of existing
    /// players. The server's address ends with a slash, so the portrait's path is appended
    /// directly.
    /// </summary>
    public JObject To(Caller caller, Uri server) => new()
    {
        ["profileData"] = new JObject
        {
            ["profileGroup"] = ConfigDesk.Profile,
            ["profileId"] = ConfigDesk.Profile,
            ["changeTimestamp"] = configuration.ChangedAt,
            ["changePurpose"] = "",
            ["reason"] = "",
        },
        ["userId"] = caller.Player,
        ["userIdHash"] = LeaderboardDesk.HashOf(caller.Player),
        ["token"] = accounts.TokenOf(caller),
        ["forceSoftUpdate"] = new JObject { ["type"] = 0 },
        ["country"] = configuration.BeforeLogin["country"],
        ["userData"] = new JObject
        {
            ["progress"] = 0,
            ["forceFetch"] = false,
            ["newSystemProgress"] = states.Level(caller.Player),
            ["newSystemForceFetch"] = false,
            ["newSystemForceFetchPerNs"] = new JObject(),
            ["beginsAnew"] = accounts.BeginsAnew(caller.Player),
            ["socialAvatarUrl"] = caller.SocialName.Length > 0
                ? $"{server}{shelf.PortraitOf(Portraits[caller.SocialName.Sum(static letter => letter) % Portraits.Length])}"
                : "",
            ["socialUserName"] = caller.SocialName,
        },
        ["ageVerification"] = new JObject { ["status"] = ages.StatusOf(caller.Player), ["url"] = ages.PageFor(caller.Player, server) },
        ["deletionTicket"] = accounts.DeletionTicket(caller.Player),
        ["deletionInProgress"] = caller.IsDeleted,
    };
}
