using Nelvora.Backend.Accounts;
using Nelvora.Backend.Events;
using Nelvora.Backend.Leaderboards;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Nelvora.Backend.Watching;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Friends;

/// <summary>Keeps gifts until the player's device says that the player has had them. All of them are cards.</summary>
internal sealed class GiftDesk(Database database, EventDesk events, FriendBook friends, SocketLines lines, TimeProvider clock)
{
    public const string Channel = "gifts";

    private const string Album = "seasonal_album", Card = "card", FromFriends = "cards", FromTheOperator = "mass_comp";
    private const int MostOfACard = 10;
    private const long Month = 30 * TimeSpan.MillisecondsPerDay;

    /// <summary>The cards of the album that players are collecting now; empty if there is none.</summary>
    private List<string> CardsOfNow => events.DataOfType(Album).Select(TradableIn).FirstOrDefault() ?? [];

    /// <summary>Gifts that arrived while the player was offline.</summary>
    public JObject? WaitingFor(string player)
    {
        var now = clock.GetUtcNow().ToUnixTimeMilliseconds();
        // No device ever confirms these gifts. They are kept longer, in case the clock is only ahead.
        database.Run($"delete from gifts where player = {player} and json_extract(body, '$.until') < {now - Month}");
        var gifts = database.Read($"select body from gifts where player = {player} order by rowid", static row => Json.Parse(row.GetString(0)))
            .FindAll(gift => (long?)gift["until"] is not { } until || until > now);
        if (gifts.Count == 0)
            return null;
        // Devices refuse a card from a player who isn't a friend, such as one who has deleted the account. So
        // such a gift is sent in the operator's name.
        foreach (var gift in gifts.Where(
            gift => (string?)gift["fromUser"] is { } sender && (!friends.TryFind(player, sender, out var friend) || friend.HasGone)))
        {
            gift["source"] = FromTheOperator;
            gift["fromUser"] = null;
        }
        var cards = CardsOfNow;
        foreach (var gift in gifts.Select(static gift => gift["gift"]!))
            gift["name"] = AsOfNow((string)gift["name"]!, cards);
        return Batch([.. gifts]);
    }

    public void Forget(string player, string id) => database.Run($"delete from gifts where player = {player} and id = {id}");

    /// <summary>
    /// A message that arrives twice delivers its gifts only once. Invented friends answer with another card.
    /// Gifts to a friend who has gone come back.
    /// </summary>
    public void Send(string player, JObject letter)
    {
        if ((string?)letter["source"] != FromFriends || !friends.TryFind(player, (string?)letter["targetUserId"] ?? "", out var friend))
            throw Refusal.Malformed("Only cards can be sent, and only to friends.");
        var (gifts, cards) = (letter["gifts"] as JArray ?? [], CardsOfNow);
        if (!gifts.All(CanBeSent))
            throw Refusal.Malformed("This can't be sent.");
        foreach (var gift in gifts)
        {
            var (id, card, amount) = ($"{gift["id"]}", AsOfNow((string)gift["name"]!, cards), (int)gift["amount"]!);
            if (friend.HasGone)
                Give(player, FromTheOperator, sender: null, id, card, amount);
            else if (friend.Player is { } account)
                Give(account, FromFriends, LeaderboardDesk.HashOf(player), id, card, amount, (long?)gift["ttl"]);
            else if (cards.FindAll(other => other != card) is { Count: > 0 } others)
                Give(player, FromFriends, friend.Id, id, OneOf(others), 1);
        }
    }

    /// <summary>A friend who doesn't exist thinks of the player.</summary>
    public void SendFrom(string friend, string player) => Give(player, FromFriends, friend, NewId(), AnyOfNow(), 1);

    /// <summary>Gives the same card to all players who are known today.</summary>
    public void SendToAll()
    {
        var (id, card) = (NewId(), AnyOfNow());
        foreach (var player in database.Read($"select id from players", static row => row.GetString(0)))
            Give(player, FromTheOperator, sender: null, id, card, 1);
    }

    /// <summary>
    /// Stores a gift. Devices remember claimed gifts and rewards by their names, so the sender's part of the
    /// name must not make it look like another one.
    /// </summary>
    private void Give(string player, string source, string? sender, string id, string card, int amount, long? until = null)
    {
        var gift = new JObject { ["id"] = $"{sender ?? source}:{id}", ["type"] = Card, ["name"] = card, ["amount"] = amount };
        var body = new JObject { ["source"] = source, ["fromUser"] = sender, ["gift"] = gift, ["until"] = until };
        if (database.Run($"insert or ignore into gifts values ({player}, {(string)gift["id"]!}, {body.ToString(Formatting.None)})") > 0)
            lines.Push(player, new Frame(Channel, Batch([body])));
    }

    private static JObject Batch(JArray gifts) => new() { ["gifts"] = gifts };

    private static List<string> TradableIn(JObject album) =>
        [
            .. album["config"]!["sets"]!
                .SelectMany(static set => set["cards"]!)
                .Where(static card => (bool)card["tradable"]!)
                .Select(static card => (string)card["id"]!),
        ];

    /// <summary>Also true for a card of an album that has closed: the message may have waited for a connection.</summary>
    private bool CanBeSent(JToken gift) =>
        (string?)gift["type"] == Card
        && (int?)gift["amount"] is >= 1 and <= MostOfACard
        && events.EveryOfType(Album).Any(album => TradableIn(album).Contains((string?)gift["name"] ?? ""));

    /// <summary>If the card's album has closed in the meantime, returns a card of the new album instead.</summary>
    private static string AsOfNow(string card, List<string> cards) => cards.Count == 0 || cards.Contains(card) ? card : OneOf(cards);

    private string AnyOfNow() => CardsOfNow is { Count: > 0 } cards ? OneOf(cards) : throw Refusal.Malformed("There is no album now.");
    private static string OneOf(List<string> cards) => cards[Random.Shared.Next(cards.Count)];
    private static string NewId() => Guid.NewGuid().ToString();
}

internal sealed class GiftService : Topic
{
    private readonly GiftDesk _desk;
    private readonly StateShelf _states;

    public GiftService(GiftDesk desk, StateShelf states, SocketLines lines, ErrorBook errors)
    {
        _desk = desk;
        _states = states;
        lines.Opened += line =>
        {
            try
            {
                if (desk.WaitingFor(line.Player) is { } gifts)
                    line.Send(new Frame(GiftDesk.Channel, gifts));
            }
            // The gifts keep waiting. This error must not stop other messages on the connection.
            catch (Exception error) when (!Database.MayPass(error))
            {
                errors.Note("backend", error);
            }
        };
    }

    public override string Name => "gifts-service";

    public override void Receive(Call call)
    {
        switch (call.Action)
        {
            case "getAll":
                if (_desk.WaitingFor(call.Player) is { } gifts)
                    call.Push(GiftDesk.Channel, gifts);
                break;
            // If the player has continued on another device, nothing from this one is saved. The player still has the sent
            // cards there, and can still get the gifts.
            case "send" or "ack" when _states.IsElsewhere(call.Player, call.Device): break;
            case "send": _desk.Send(call.Player, call.Payload); break;
            case "ack":
                foreach (var gift in call.Payload["AppliedGifts"] as JArray ?? [])
                    _desk.Forget(call.Player, $"{gift["Id"]}");
                break;
            default: throw Refusal.Malformed("there is no such action.");
        }
    }
}
