using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using Nelvora.Backend.Events;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Accounts;

/// <param name="SocialName">Only set right after a sign-in at Facebook: at other times, players keep the name that they have chosen.</param>
/// <param name="IsDeleted">The player's account has been deleted, and the device must forget it, too.</param>
internal sealed record Caller(string Player, string Device, string SocialName = "", bool IsDeleted = false);

/// <summary>Knows which player each device belongs to, and which player belongs to a sign-in.</summary>
internal sealed class AccountBook(Database database, Tokens tokens, FriendBook friends, EventDesk events, TimeProvider clock)
{
    private const string Deletion = "deletion";

    /// <summary>Replaces the social networks' sign-in windows, which don't exist on this machine.</summary>
    private const string SignIn = "test:";

    private const int LongestFacts = 8000, MostIdleDevices = 1000;

    public string Register(JObject facts)
    {
        var device = NewId();
        database.Run($"insert into devices (id, player, facts) values ({device}, null, {TextOf(facts)})");
        // A game logs in right after registering its device. So devices without a player are abandoned, and only the latest of them are kept.
        database.Run($"""
            delete from devices where rowid in (select rowid from devices where player is null and id not in (select device from emptied)
            order by rowid desc limit -1 offset {MostIdleDevices})
            """);
        return tokens.Issue("device", device);
    }

    public string Update(Caller caller, JObject facts)
    {
        database.Run($"update devices set facts = {TextOf(facts)} where id = {caller.Device}");
        return tokens.Issue("device", caller.Device);
    }

    /// <param name="deviceToken">Identifies the device.</param>
    /// <param name="hasSignedOut">The player who signed in there has signed out again, so the device goes back to the one it had before.</param>
    public Caller LogIn(string deviceToken, bool hasSignedOut = false) => database.Together(() =>
    {
        var device = Device(deviceToken);
        DeleteIfAsked(PlayerOf(device));
        if (Deleted(device) is { } deleted)
            return deleted;
        var player = (hasSignedOut ? GuestOf(device) : null) ?? PlayerOf(device) ?? NewPlayer(null);
        if (hasSignedOut)
            database.Run($"insert or ignore into guests (device, player) values ({device}, {player})");
        return Enter(device, player);
    });

    /// <param name="deviceToken">Identifies the device.</param>
    /// <param name="provider">The service where the player has an account.</param>
    /// <param name="token">Proves the identity.</param>
    /// <param name="isAsked">True if the player has just signed in. If the device did so by itself at its start, no
    /// deleted account is brought back.</param>
    public Caller LogIn(string deviceToken, string provider, string token, bool isAsked) => database.Together(() =>
    {
        var (device, subject) = (Device(deviceToken), SubjectOf(provider, token));
        DeleteIfAsked(PlayerOf(device));
        DeleteIfAsked(Find(provider, subject));
        if (Deleted(device) is { } deleted)
            return deleted;
        var player = Find(provider, subject);
        if (player == null)
        {
            if (!isAsked && DeletedPlayerOf(device) != null)
                throw new Refusal(403, "Unauthorized", "This account was deleted.");
            player = FreeGameOn(device, provider) ?? NewPlayer(subject);
            // If the backend has lost its data, the device still has the player's game. So only a player who has just signed in
            // beside another one starts with an empty game.
            if (isAsked && PlayerOf(device) is { } present && present != player)
                database.Run($"insert into beginners (player) values ({player})");
            database.Run($"insert into identities (provider, subject, player) values ({provider}, {subject}, {player})");
            database.Run($"update players set name = {subject} where id = {player}");
        }
        var entered = Enter(device, player) with { SocialName = provider == "facebook" ? subject : "" };
        // The device's own player is back, so no other player waits there any more, and the one who has just left has no claim to it.
        database.Run($"delete from guests where device = {device} and player = {player}");
        return entered;
    });

    /// <summary>
    /// Returns the player who would replace the caller on this device, if the sign-in belongs to somebody
    /// else. Empty if that player has yet to begin.
    /// </summary>
    public string? PlayerInsteadOf(Caller caller, string provider, string token)
    {
        var player = Find(provider, SubjectOf(provider, token)) ?? FreeGameOn(caller.Device, provider) ?? "";
        return player != caller.Player ? player : null;
    }

    /// <summary>True if the player has begun with an empty game, although the first device had the game of another player.</summary>
    public bool BeginsAnew(string player) => database.Text($"select player from beginners where player = {player}") != null;

    /// <summary>A social id is no secret, so it only opens the game that this device already has.</summary>
    public Caller LogInById(string deviceToken, string provider, string subject) => database.Together(() =>
    {
        var device = Device(deviceToken);
        return Find(provider, subject) is { } player && player == PlayerOf(device) ? Enter(device, player) : throw Refusal.NotYours();
    });

    /// <summary>Returns the player's number if it exists, and throws otherwise.</summary>
    public string Known(string player) =>
        database.Text($"select id from players where id = {player}") ?? throw new Refusal(404, "DataNotFound", "Nobody has this number.");

    /// <summary>A player's number may be known to others. This ticket is known only to the player's own game.</summary>
    public string DeletionTicket(string player) => tokens.Issue(Deletion, player);

    /// <summary>Returns the player whose account may be deleted with this ticket; null if the ticket isn't genuine.</summary>
    public string? PlayerToDelete(string ticket) => tokens.Read(Deletion, ticket) is [var player] ? player : null;

    /// <summary>The account is deleted when one of the player's devices comes back.</summary>
    public void AskToDelete(string ticket) =>
        database.Run($"insert or ignore into deletions (player) values ({Known(PlayerToDelete(ticket) ?? throw Refusal.UnknownToken())})");

    /// <summary>The player's devices notice it at their next login. Devices that had another player before go back to that one.</summary>
    public void Remove(string player) => database.Together(() =>
    {
        var inviter = friends.InviterOf(player);
        friends.Leave(player);
        // The inviter can still claim the prizes for this player.
        if (inviter != null)
            events.PushPartnerships(inviter);
        database.Run($"delete from guests where player = {player}");
        database.Run($"insert or ignore into emptied (device, former) select id, player from devices where player = {player}");
        database.Run($"update devices set player = (select guests.player from guests where device = id) where player = {player}");
        // Every table with data about players has a column of this name.
        foreach (var table in database.Read(
            $"select name from sqlite_master m where type = 'table' and exists (select 1 from pragma_table_info(m.name) where name = 'player')",
            static row => row.GetString(0)))
            database.Run(FormattableStringFactory.Create($"delete from {table} where player = {{0}}", player));
        database.Run($"delete from players where id = {player}");
        return player;
    });

    /// <summary>A device that now belongs to another player must not access the former one's data.</summary>
    public Caller Who(string userToken) =>
        tokens.Read("player", userToken) is [var player, var device] && PlayerOf(device) == player
            ? new Caller(player, device)
            : throw Refusal.UnknownToken();

    public string TokenOf(Caller caller) => tokens.Issue("player", caller.Player, caller.Device);

    private static string SubjectOf(string provider, string token)
    {
        token = Unwrap(token);
        return token.StartsWith(SignIn, StringComparison.Ordinal) && token[SignIn.Length..].Trim() is { Length: > 0 and <= 64 } subject
            ? subject : throw new Refusal(403, "Unauthorized", $"{provider} doesn't know this sign-in.");
    }

    /// <summary>Google sends its code inside a JSON object.</summary>
    private static string Unwrap(string token)
    {
        try
        {
            return token.StartsWith('{') && Json.Parse(token)["authCode"] is JValue { Value: string code } ? code : token;
        }
        catch (JsonException)
        {
            return token;
        }
    }

    private static string TextOf(JObject facts) =>
        facts.ToString(Formatting.None) is { Length: <= LongestFacts } text ? text : throw new Refusal(413, "Other", "No device is so remarkable.");

    private static string NewId() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(12));

    private string Device(string token) =>
        tokens.Read("device", token) is [var device] && database.Text($"select id from devices where id = {device}") != null
            ? device : throw Refusal.UnknownToken();

    private string? PlayerOf(string device) =>
        database.Text($"select players.id from devices join players on players.id = player where devices.id = {device}");

    /// <summary>The player to whom the device returns after a sign-out.</summary>
    private string? GuestOf(string device) => database.Text($"select player from guests where device = {device}");

    /// <summary>The player of this device who was deleted.</summary>
    private string? DeletedPlayerOf(string device) => database.Text($"select former from emptied where device = {device}");

    private Caller? Deleted(string device) =>
        PlayerOf(device) == null && DeletedPlayerOf(device) is { } deleted ? new Caller(deleted, device, IsDeleted: true) : null;

    private void DeleteIfAsked(string? player)
    {
        if (player != null && database.Text($"select player from deletions where player = {player}") != null)
            Remove(player);
    }

    /// <summary>Upper and lower case don't matter. If there are already two accounts that differ only in that, each keeps its own.</summary>
    private string? Find(string provider, string subject) => database
        .Read(
            $"select subject, player from identities where provider = {provider} order by subject <> {subject}",
            static row => (Subject: row.GetString(0), Player: row.GetString(1)))
        .Find(known => known.Subject.Equals(subject, StringComparison.OrdinalIgnoreCase)).Player;

    /// <summary>
    /// The device's present player, if a new account can be tied to that player: one who has no account there, and hasn't signed out of another.
    /// </summary>
    private string? FreeGameOn(string device, string provider) =>
        PlayerOf(device) is { } player
        && database.Text($"select subject from identities where player = {player} and (provider = {provider} or player = {GuestOf(device)})") == null
            ? player : null;

    private string NewPlayer(string? name)
    {
        var player = NewId();
        database.Run($"insert into players (id, name, seen) values ({player}, {name}, 0)");
        return player;
    }

    /// <summary>Gives the device to the player. The first player whom it had before gets it back after a sign-out.</summary>
    private Caller Enter(string device, string player)
    {
        if (PlayerOf(device) is { } former && former != player)
            database.Run($"insert or ignore into guests (device, player) values ({device}, {former})");
        database.Run($"update devices set player = {player} where id = {device}");
        database.Run($"update players set seen = {clock.GetUtcNow().ToUnixTimeSeconds()} where id = {player}");
        return new Caller(player, device);
    }
}
