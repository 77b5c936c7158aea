using System.Security.Cryptography;
using System.Text;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Leaderboards;

/// <summary>Ranks a player among the competitors, in the whole world and in the player's own country.</summary>
internal sealed class LeaderboardDesk(StateShelf states, BackendOptions options, TimeProvider clock)
{
    /// <summary>
    /// How many times more slowly the competitors live on the tables than in tournaments. At the tournaments' speed, most of the first 20 would
    /// be replaced within a month.
    /// </summary>
    private const double Slowness = 20;

    /// <summary>At this time, the tables and the rounds show the same competitors.</summary>
    private static readonly DateTimeOffset SlowSince = new(2027, 1, 4, 0, 0, 0, TimeSpan.Zero);

    private readonly Lazy<string[]> _names = new(() => Load(Path.Combine(options.ContentFolder, "ShortNames.json")));

    public IReadOnlyList<string> Names => _names.Value;

    public JObject For(string player, string country)
    {
        var now = SlowSince + (clock.GetUtcNow() - SlowSince) / Slowness;
        var others = Enumerable.Range(0, Competitor.Count).Select(place => new Competitor(place, now, _names.Value)).ToList();
        return new()
        {
            ["Global"] = Table("World", others, player),
            ["Country"] = Table(country, others.Where(static other => other.IsCompatriot), player),
        };
    }

    private JObject Table(string name, IEnumerable<Competitor> others, string player)
    {
        var users = others.Select(static other => Row(HashOf(other.Id), other.Name, other.Stars, other.IconType, other.FrameIndex, ""))
            .Append(Own(player)).OrderByDescending(static user => (int)user["TotalScore"]!).ToList();
        foreach (var (index, user) in users.Index())
            user["Rank"] = index + 1;
        return new() { ["Name"] = name, ["Users"] = new JArray(users) };
    }

    /// <summary>
    /// The player's own row, from data that the player's devices have sent. Nonsense counts as nothing, since other players read it, too.
    /// </summary>
    public JObject Own(string player)
    {
        var (level, info) = (states.Find(player, "level"), states.Find(player, "userInfo"));
        var picture = info?["shouldUseSocialAvatar"] is JValue { Value: true } ? Text(info, "avatarUrl") : "";
        return Row(
            HashOf(player), Text(info, "nickName"), Number(level, "totalScore"),
            Number(info, "profilePicture"), Number(info, "frameIndex"), picture);

        static string Text(JObject? state, string name) => state?[name] is JValue text ? (string?)text ?? "" : "";
        static int Number(JObject? state, string name) =>
            state?[name] is JValue { Value: long and >= int.MinValue and <= int.MaxValue and var number } ? (int)number : 0;
    }

    private static JObject Row(string id, string name, int stars, int icon, int frame, string picture) => new()
    {
        ["userId"] = id,
        ["Nickname"] = name,
        ["Rank"] = 0,
        ["AvatarUrl"] = picture,
        ["TotalScore"] = stars,
        ["FrameIndex"] = frame,
        ["IconType"] = icon,
        ["NelvoMastersBlockId"] = "",
    };

    /// <summary>Hides the ids of other players.</summary>
    public static string HashOf(string player) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(player)));

    private static string[] Load(string file) => File.Exists(file) ? Json.Parse(File.ReadAllText(file))["names"]!.ToObject<string[]>()! : [];
}
