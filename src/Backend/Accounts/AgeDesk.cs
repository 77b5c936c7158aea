using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Accounts;

/// <summary>Knows which players are old enough. The web page that asks for the age proves with a ticket which player it is about.</summary>
internal sealed class AgeDesk(Database database, Tokens tokens, SocketLines lines)
{
    private const string Purpose = "age", Minor = "MINOR", Unrestricted = "AGE_NOT_RESTRICTED";

    public string StatusOf(string player) => database.Text($"select status from ages where player = {player}") ?? "UNKNOWN";

    /// <summary>The address of the page where players state their age.</summary>
    public string PageFor(string player, Uri server) => $"{server}age-check/{tokens.Issue(Purpose, player)}";

    public void Keep(string player, string status)
    {
        if (status is not (Minor or Unrestricted))
            throw Refusal.Malformed($"\"status\" must be {Minor} or {Unrestricted}.");
        database.Run($"insert into ages (player, status) values ({player}, {status}) on conflict do update set status = excluded.status");
    }

    /// <summary>The player's devices learn it at once.</summary>
    public void Settle(string ticket, string status)
    {
        if (tokens.Read(Purpose, ticket) is not [var player])
            throw Refusal.UnknownToken();
        Keep(player, status);
        lines.Push(player, new Frame("ageVerification", new JObject
        {
            ["status"] = status,
            ["ageCategory"] = status == Minor ? "minor" : "adult",
            ["method"] = "own word",
        }));
    }
}
