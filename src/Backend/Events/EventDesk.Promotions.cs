using System.Globalization;
using System.Text.RegularExpressions;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Leaderboards;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Events;

/// <summary>
/// Promotions are timed events, too, but devices get them in a list of their own. Those for boosters are in content/promotions, with one template for
/// each group. The game ships with the same templates, for times without a list.
/// </summary>
internal sealed partial class EventDesk
{
    private const string Promotion = "promotion", WinsSoFar = "@wins";

    private readonly Lazy<List<JObject>> _boosterPromotions = new(() =>
        [
            .. Directory.EnumerateFiles(Path.Combine(options.ContentFolder, "promotions"), "*.json")
                .Order(StringComparer.Ordinal)
                .SelectMany(ForEachBooster),
        ]);

    /// <summary>
    /// The promotions that a player hears of after winning these levels: those that open now, and those with tasks, which go on with each win.
    /// </summary>
    public JArray PromotionsAfterWin(string player, int before, int now)
    {
        var opened = OpeningBetween(before, now).Select(static timed => timed.Id).ToHashSet();
        return new(
            PromotionsFor(player)
                .Where(promotion => opened.Contains((string)promotion["id"]!) || promotion.SelectTokens("config.offers[*].mission").Any()));
    }

    /// <summary>Shows the player's inviter at once how far the player has come.</summary>
    public void PushToInviter(string player)
    {
        if (partners.InviterOf(player) is { } inviter)
            PushPartnerships(inviter);
    }

    public void PushPartnerships(string player)
    {
        if (PartnershipsOf(player) is { Count: > 0 } partnerships)
            lines.Push(player, new Frame("liveopsUpdates", new JObject { ["promotions"] = partnerships }));
    }

    /// <summary>Returns whether an event of the inviter counts this player's levels, and which ones.</summary>
    public JObject InviteeDataOf(string player)
    {
        var partnerships = partners.InviterOf(player) is { } inviter ? PartnershipsOf(inviter) : [];
        var goals = partnerships.SelectMany(promotion => PartnerDesk.GoalsOf(LeaderboardDesk.HashOf(player), promotion["config"]!)).ToList();
        return new JObject
        {
            ["IsInvitee"] = goals.Count > 0,
            ["LevelThreshold"] = goals.DefaultIfEmpty().Min(),
            ["MaxLevelGoal"] = goals.DefaultIfEmpty().Max(),
        };
    }

    private JArray PartnershipsOf(string player) =>
        new(PromotionsFor(player).Where(static promotion => (string?)promotion["type"] == PartnerDesk.Kind));

    private JArray Promotions(string player)
    {
        var defaults = configuration.GameplayDefaults;
        return new(PromotionsFor(player).Concat(_boosterPromotions.Value.Select(promotion => Priced(promotion, defaults))));
    }

    /// <summary>
    /// A booster costs the same whether its offer comes from here or the game has made it. The template's price
    /// only stands in for one that can't be read.
    /// </summary>
    private static JObject Priced(JObject promotion, JObject defaults)
    {
        var priced = (JObject)promotion.DeepClone();
        if (int.TryParse(
            (string?)defaults[$"{priced["config"]!["subType"]}_default_price"],
            NumberStyles.None, CultureInfo.InvariantCulture, out var price))
            priced["config"]!["offers"]![0]!["payment"]!["price"] = price;
        return priced;
    }

    private IEnumerable<JObject> PromotionsFor(string player)
    {
        var reached = states.Reached(player);
        var running = calendar.Events.Where(timed => timed.Type == Promotion && IsOpenTo(database, player, reached, timed));
        return running.Concat(calendar.Paying.Where(ended => ended.Type == Promotion && LatestWins(player, ended.Id) != null))
            .Where(timed => StatusOf(player, timed) != Over)
            .Select(timed => Try(timed, () => PromotionFor(player, timed)))
            .OfType<JObject>();
    }

    private JObject PromotionFor(string player, TimedEvent timed)
    {
        var data = timed.Data(player, Active);
        if ((string?)data["type"] == PartnerDesk.Kind)
            partners.Fill(data, player, timed.Start);
        var wins = WinsIn(player, timed, states.Wins(player));
        foreach (var progress in data.Descendants().OfType<JValue>().Where(static value => (value.Value as string) == WinsSoFar).ToList())
            progress.Replace(wins);
        // A newer one has more wins in it.
        return new JObject
        {
            ["id"] = timed.Id,
            ["type"] = data["type"],
            ["config"] = data,
            ["eventTimeStamp"] = timed.Start.ToUnixTimeMilliseconds() + wins,
        };
    }

    /// <summary>Only levels won while the promotion ran count. Players hear of it before, and are paid afterwards.</summary>
    private int WinsIn(string player, TimedEvent timed, int all)
    {
        var now = clock.GetUtcNow();
        if (now < timed.Start)
            database.Run($"insert or replace into promotion_starts values ({player}, {timed.Id}, {all})");
        else if (now < timed.End)
        {
            database.Run($"insert or ignore into promotion_starts values ({player}, {timed.Id}, {all})");
            // New levels restart the masters' rounds, which lowers the number of wins. Wins for this promotion must not get lost by that.
            if (LatestWins(player, timed.Id) - all is > 0 and var gone)
                database.Run($"update promotion_starts set level = level - {gone} where player = {player} and id = {timed.Id}");
            database.Run($"insert or replace into promotion_ends values ({player}, {timed.Id}, {all})");
        }
        var first = database.Read(
            $"select level from promotion_starts where player = {player} and id = {timed.Id}", static row => (int?)row.GetInt32(0))
            .FirstOrDefault()
            ?? all;
        return (LatestWins(player, timed.Id) ?? first) - first;
    }

    /// <summary>Null for a player who hasn't played while the promotion ran.</summary>
    private int? LatestWins(string player, string id) =>
        database.Read($"select level from promotion_ends where player = {player} and id = {id}", static row => (int?)row.GetInt32(0))
            .FirstOrDefault();

    private static IEnumerable<JObject> ForEachBooster(string file)
    {
        var template = File.ReadAllText(file);
        return from kind in ((JObject)Json.Parse(template)["kinds"]!).Properties()
               select Json.Parse(Filled(template, kind.Name, (int)kind.Value));
    }

    private static string Filled(string template, string name, int number) =>
        Placeholder().Replace(template, found => found.Groups["form"].Value switch
        {
            "LOWERCASE" => name.ToLowerInvariant(),
            "UPPERCASE" => name,
            _ => $"{number}",
        });

    [GeneratedRegex(@"\{(PRE_)?BOOSTER_KIND_(?<form>LOWERCASE|UPPERCASE)\}|""\{(PRE_)?BOOSTER_KIND_(?<form>NUMBER)\}""")]
    private static partial Regex Placeholder();
}
