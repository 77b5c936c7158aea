using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Accounts;

/// <param name="SocialName">Only for who has just signed in at Facebook: others keep the name that they have chosen.</param>
internal sealed record Caller(string Player, string Device, string SocialName = "");

/// <summary>Which device plays for whom, and by which sign-in a player is found again.</summary>
internal sealed class AccountBook(Database database, Tokens tokens, FriendBook friends, TimeProvider clock)
{
    private const string Deletion = "deletion";

    /// <summary>Stands for the sign-in windows of the social networks, which aren't on this machine.</summary>
    private const string SignIn = "test:";

    public string Register(JObject facts)
    {
        var device = NewId();
        database.Run($"insert into devices (id, player, facts) values ({device}, null, {facts.ToString(Formatting.None)})");
        return tokens.Issue("device", device);
    }

    public string Update(Caller caller, JObject facts)
    {
        database.Run($"update devices set facts = {facts.ToString(Formatting.None)} where id = {caller.Device}");
        return tokens.Issue("device", caller.Device);
    }

    public Caller LogIn(string deviceToken) => database.Together(() =>
    {
        var device = Device(deviceToken);
        return Enter(device, PlayerOf(device) ?? NewPlayer(null));
    });

    public Caller LogIn(string deviceToken, string provider, string token) => database.Together(() =>
    {
        var device = Device(deviceToken);
        token = Unwrap(token);
        if (!token.StartsWith(SignIn, StringComparison.Ordinal) || token[SignIn.Length..].Trim() is not { Length: > 0 and <= 64 } subject)
            throw new Refusal(403, "Unauthorized", $"{provider} doesn't know this sign-in.");
        var player = Find(provider, subject);
        if (player == null)
        {
            player = PlayerOf(device) is { } present && !IsSignedIn(present, provider) ? present : NewPlayer(subject);
            database.Run($"insert into identities (provider, subject, player) values ({provider}, {subject}, {player})");
            database.Run($"update players set name = {subject} where id = {player}");
        }
        return Enter(device, player) with { SocialName = provider == "facebook" ? subject : "" };
    });

    /// <summary>A social id is no secret: it opens only what this device has opened before.</summary>
    public Caller LogInById(string deviceToken, string provider, string subject) => database.Together(() =>
    {
        var device = Device(deviceToken);
        return Find(provider, subject) is { } player && player == PlayerOf(device) ? Enter(device, player) : throw Refusal.NotYours();
    });

    /// <summary>Returns the player's number, if somebody has it.</summary>
    public string Known(string player) => database.Text($"select id from players where id = {player}") ?? throw new Refusal(404, "DataNotFound", "Nobody has this number.");

    /// <summary>Others may know a player's number; this only his own game has.</summary>
    public string DeletionTicket(string player) => tokens.Issue(Deletion, player);

    /// <summary>Whose account the page may delete; nobody's if the ticket isn't ours.</summary>
    public string? PlayerToDelete(string ticket) => tokens.Read(Deletion, ticket) is [var player] ? player : null;

    /// <summary>It is done at the next login, so that the device forgets everything as well.</summary>
    public void AskToDelete(string ticket) =>
        database.Run($"insert or ignore into deletions (player) values ({Known(PlayerToDelete(ticket) ?? throw Refusal.UnknownToken())})");

    public bool DeleteIfAsked(string player)
    {
        if (database.Text($"select player from deletions where player = {player}") == null)
            return false;
        Remove(player);
        return true;
    }

    /// <summary>Their devices stay, and get a new player at the next login.</summary>
    public void Remove(string player) => database.Together(() =>
    {
        friends.Leave(player);
        database.Run($"update devices set player = null where player = {player}");
        // Whatever knows something of players has a column of this name.
        foreach (var table in database.Read($"select name from sqlite_master m where type = 'table' and exists (select 1 from pragma_table_info(m.name) where name = 'player')", static row => row.GetString(0)))
            database.Run(FormattableStringFactory.Create($"delete from {table} where player = {{0}}", player));
        database.Run($"delete from players where id = {player}");
        return player;
    });

    /// <summary>A device that plays for somebody else now has no business with the former player.</summary>
    public Caller Who(string userToken) =>
        tokens.Read("player", userToken) is [var player, var device] && PlayerOf(device) == player ? new Caller(player, device) : throw Refusal.UnknownToken();

    public string TokenOf(Caller caller) => tokens.Issue("player", caller.Player, caller.Device);

    /// <summary>Google's code comes inside of an object.</summary>
    private static string Unwrap(string token)
    {
        try
        {
            return token.StartsWith('{') && JObject.Parse(token)["authCode"] is JValue { Value: string code } ? code : token;
        }
        catch (JsonException)
        {
            return token;
        }
    }

    private static string NewId() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(12));

    private string Device(string token) =>
        tokens.Read("device", token) is [var device] && database.Text($"select id from devices where id = {device}") != null ? device : throw Refusal.UnknownToken();

    private string? PlayerOf(string device) => database.Text($"select players.id from devices join players on players.id = player where devices.id = {device}");

    private string? Find(string provider, string subject) =>
        database.Text($"select player from identities where provider = {provider} and subject = {subject}");

    private bool IsSignedIn(string player, string provider) =>
        database.Text($"select subject from identities where provider = {provider} and player = {player}") != null;

    private string NewPlayer(string? name)
    {
        var player = NewId();
        database.Run($"insert into players (id, name, seen) values ({player}, {name}, 0)");
        return player;
    }

    private Caller Enter(string device, string player)
    {
        database.Run($"update devices set player = {player} where id = {device}");
        database.Run($"update players set seen = {clock.GetUtcNow().ToUnixTimeSeconds()} where id = {player}");
        return new Caller(player, device);
    }
}
