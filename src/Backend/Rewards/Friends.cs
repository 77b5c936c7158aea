/*
 * Gives every player the same fixed friends, who answer gifts of cards with other cards.
 * FriendList sends the list and decides which ids are friends; GiftService relies on it before it
 * accepts a gift. An answer is first stored in the gifts table and then pushed, so getAll can send
 * it again until an ack deletes it.
 */
using System.Security.Cryptography;
using System.Text;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Events;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Rewards;

/// <summary>The few friends that everybody has here. They are glad about every card, and send one back.</summary>
internal sealed class FriendList : Topic
{
    private static readonly (string Name, int Avatar, int Stars, int Frame)[] Friends = [("Mimi", 0, 214, 1), ("Otto", 7, 158, 0), ("Pia", 4, 96, 2), ("Bruno", 2, 41, 0)];

    public override string Name => "getFriends";

    public override void Receive(Call call)
    {
        if (call.Action != "getFriends")
            throw Refusal.Malformed("there is no such action.");
        // The hash is made as in LeaderboardDesk.HashOf, so it equals the userId of the player's
        // own row there. Change both together.
        call.Push(Name, new JObject
        {
            ["myHashedUserId"] = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(call.Player))),
            ["friends"] = new JArray(Friends.Select(static friend => new JObject
            {
                ["userId"] = IdOf(friend.Name),
                ["data"] = new JObject
                {
                    ["friendshipProviders"] = new JArray("FB"),
                    ["user"] = new JObject { ["nickName"] = friend.Name, ["totalScore"] = friend.Stars, ["frameIndex"] = friend.Frame, ["internalAvatar"] = friend.Avatar },
                },
            })),
        });
    }

    public static bool IsFriend(string id) => Array.Exists(Friends, friend => IdOf(friend.Name) == id);

    /// <summary>
    /// "Mimi" becomes "friend-mimi". Names must differ by more than case, and a new name means a
    /// new id, while stored gifts keep the old one in fromUser.
    /// </summary>
    private static string IdOf(string name) => "friend-" + name.ToLowerInvariant();
}

/// <summary>Keeps gifts until the player's device says that the player has had them.</summary>
internal sealed class GiftService(Database database, EventDesk events) : Topic
{
    private const string Channel = "gifts";

    public override string Name => "gifts-service";

    public override void Receive(Call call)
    {
        switch (call.Action)
        {
            case "getAll": Tell(call, Waiting(call.Player)); break;
            case "send": Answer(call); break;
            case "ack":
                // Deletes only among the caller's own gifts. The ids are those of the answers,
                // such as "answer-17", not those of the gifts sent.
                foreach (var gift in call.Payload["AppliedGifts"] as JArray ?? [])
                    database.Run($"delete from gifts where player = {call.Player} and id = {(string?)gift["Id"]}");
                break;
            default: throw Refusal.Malformed("there is no such action.");
        }
    }

    /// <summary>A letter that comes twice is answered once: the answer has the gift's own name.</summary>
    private void Answer(Call call)
    {
        var friend = (string?)call.Payload["targetUserId"] ?? "";
        if (!FriendList.IsFriend(friend))
            throw Refusal.Malformed("\"targetUserId\" must be a friend.");
        foreach (var gift in call.Payload["gifts"] as JArray ?? [])
        {
            // A gift is skipped without an error if no seasonal album has its card, or if that
            // album has no other tradable one.
            if (CardLike((string?)gift["name"] ?? "") is not { } card)
                continue;
            var answer = new JObject
            {
                ["source"] = "cards",
                ["fromUser"] = friend,
                ["gift"] = new JObject { ["id"] = $"answer-{gift["id"]}", ["type"] = "card", ["name"] = card, ["amount"] = 1 },
            };
            // Gift 17 gets the id "answer-17". When it comes again, a new card is drawn, but the
            // insert changes no row, so the first answer stays and nothing is pushed.
            if (database.Run($"insert or ignore into gifts values ({call.Player}, {(string)answer["gift"]!["id"]!}, {answer.ToString(Formatting.None)})") > 0)
                Tell(call, [answer]);
        }
    }

    /// <summary>Another one of the same album that may be given away.</summary>
    private string? CardLike(string card)
    {
        var album = events.DataOfType("seasonal_album").Select(static data => data["config"]!["sets"]!.SelectMany(static set => set["cards"]!).ToList())
            .FirstOrDefault(cards => cards.Exists(one => (string?)one["id"] == card));
        // The card that was sent needn't be tradable itself; only the answer must be, and it is
        // never the same card.
        var others = album?.FindAll(one => (bool)one["tradable"]! && (string?)one["id"] != card);
        return others is { Count: > 0 } ? (string?)others[Random.Shared.Next(others.Count)]["id"] : null;
    }

    /// <summary>
    /// Oldest first, with each body just as Answer stored it.
    /// </summary>
    private JArray Waiting(string player) => [.. database.Read($"select body from gifts where player = {player} order by rowid", static row => JObject.Parse(row.GetString(0)))];

    private static void Tell(Call call, JArray gifts)
    {
        if (gifts.Count > 0)
            call.Push(Channel, new JObject { ["gifts"] = gifts });
    }
}
