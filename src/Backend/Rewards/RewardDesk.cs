using Nelvora.Backend.Accounts;
using Nelvora.Backend.Http;
using Nelvora.Backend.MissionTracks;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Rewards;

/// <summary>Holds rewards until the player's device says that the player has them.</summary>
internal sealed class RewardDesk(Database database, SocketLines lines, MissionTrackMessages messages)
{
    public const string Topic = "reward-service";

    /// <summary>Gives rewards to a player. The contents of a chest are stored as a separate reward, which the chest refers to.</summary>
    /// <param name="player">Must exist.</param>
    /// <param name="source">What the reward is for: a type, and texts for the player.</param>
    /// <param name="gifts">In the form that devices expect; chests contain their "gifts".</param>
    public void Give(string player, JObject source, JArray gifts)
    {
        if (database.Text($"select id from players where id = {player}") == null)
            throw Refusal.Malformed("There is no such player.");
        database.Together(() => Keep(player, source, gifts));
        lines.Push(player, new Frame(Topic, MessageFor(player)));
    }

    /// <summary>Gives the reward that the message has earned. It is sent with the reply, and again if the reply is lost.</summary>
    public void Give(Call call, JObject source, JArray gifts)
    {
        Keep(call.Player, source, gifts);
        call.Push(Topic, MessageFor(call.Player));
    }

    public void Take(string player, IEnumerable<string> ids)
    {
        foreach (var id in ids)
            database.Run($"delete from rewards where player = {player} and id = {id}");
    }

    /// <summary>Devices ignore what isn't newer than the last.</summary>
    public JObject MessageFor(string player)
    {
        var timestamp = messages.Next();
        var rewards = database.Read($"select id, gifts, source from rewards where player = {player} order by rowid", static row =>
            new JObject { ["id"] = row.GetString(0), ["gifts"] = Json.Parse<JArray>(row.GetString(1)), ["source"] = Json.Parse(row.GetString(2)) });
        return new JObject
        {
            ["states"] = new JObject { ["rewardsV2"] = new JObject { ["timestamp"] = timestamp, ["rewards"] = new JArray(rewards) } },
        };
    }

    private string Keep(string player, JObject source, JArray gifts)
    {
        var kept = new JArray(gifts.Select(gift => Checked(player, source, gift as JObject ?? throw Refusal.Malformed("A gift must be an object."))));
        if (kept.Count == 0)
            throw Refusal.Malformed("There is nothing to give.");
        var id = Guid.NewGuid().ToString();
        database.Run($"insert into rewards values ({id}, {player}, {kept.ToString(Formatting.None)}, {source.ToString(Formatting.None)})");
        return id;
    }

    /// <summary>Checks a gift before it is stored. If a device can't read one gift of a list, it ignores the whole list.</summary>
    private JObject Checked(string player, JObject source, JObject gift) => gift.Text("type") switch
    {
        "chest" => new JObject
        {
            ["type"] = "chest",
            ["name"] = gift.Text("name"),
            ["amount"] = 1,
            ["contentRewardId"] = Keep(player, source, gift["gifts"] as JArray ?? throw Refusal.Malformed("A chest must hold \"gifts\".")),
        },
        "pack" => new JObject { ["type"] = "pack", ["name"] = gift.Text("name") },
        var type and ("basic" or "dynamic") => new JObject
        {
            ["type"] = type,
            ["name"] = type == "dynamic" ? gift.Text("name") : null,
            ["rewardType"] = gift.Number("rewardType"),
            ["subType"] = gift.Number("subType"),
            ["amount"] = gift.Number("amount") is > 0 and var amount ? amount : throw Refusal.Malformed("\"amount\" must be more than nothing."),
        },
        _ => throw Refusal.Malformed("\"type\" must be \"basic\", \"dynamic\", \"chest\" or \"pack\"."),
    };
}
