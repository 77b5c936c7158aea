/*
 * Compares figures in Python scripts with the backend's own classes and data. The scripts are read
 * as text and not run: one test parses rows out of them, the others look for an exact piece of
 * source. So a line that is merely formatted differently there fails, too.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Nelvora.Backend.Leaderboards;
using Nelvora.Backend.Rewards;
using Nelvora.Backend.Topics;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

/// <summary>.ci/purse has its own copy of the backend's rules. If they differ, its figures are wrong.</summary>
public sealed partial class SimulationTests
{
    [Fact]
    public void RivalsWinAsMuchAsItSays()
    {
        var known = Known().Matches(Read("rivals.py"));
        // Assert.All accepts an empty list, so without this a changed row format would pass
        // unnoticed.
        Assert.NotEmpty(known);
        // A row (3, 1.5, 20) means: at place 3, 1.5 days after the start of 2020, a competitor has
        // 20 stars.
        Assert.All(known, static row => Assert.Equal(int.Parse(row.Groups["stars"].Value, CultureInfo.InvariantCulture), new Competitor(
            int.Parse(row.Groups["place"].Value, CultureInfo.InvariantCulture),
            new DateTimeOffset(2020, 1, 1, 0, 0, 0, TimeSpan.Zero)
                .AddDays(double.Parse(row.Groups["day"].Value, CultureInfo.InvariantCulture)), []).Stars));
    }

    [Fact]
    public void BoardsHoldAsManyCoinsAndPacksAsItSays()
    {
        var worth = JArray.Parse(File.ReadAllText(Path.Combine(new BackendOptions().ContentFolder, "configuration", "items.json")))
            .ToDictionary(static item => (string)item["id"]!, static item => (int?)item.SelectToken("reward.coins") ?? 0);
        var board = BoardRewards.At(30)!;
        var packs = BoardRewards.Packs.ToDictionary(static pack => (string)pack["id"]!, static pack => $"'{pack.SelectToken("rewards[0].name")}'");
        // Builds the Python text ([coins], [weights]), ([packs], [weights]). A set with two items
        // worth 50 coins each counts as 100; a set without packs becomes None.
        Assert.Contains(
            $"([{Each("coins", set => $"{set["items"]!.Sum(item => worth[(string)item["itemId"]!] * (int)item["itemsAmount"]!)}")}], [{Each("coins", Weight)}]), "
            + $"([{Each("packs", set => set["items"]!.FirstOrDefault() is { } pack ? packs[(string)pack["itemId"]!] : "None")}], [{Each("packs", Weight)}])",
            Read("player.py"));

        string Each(string kind, Func<JToken, string> tell) => string.Join(", ", board[kind]!.Select(tell));
        static string Weight(JToken set) => $"{set["weight"]}";
    }

    [Fact]
    public void CardsAreDrawnAsItSays()
    {
        var album = Read("album.py");
        Assert.Contains($"WEIGHTS = [{string.Join(", ", CardPacks.Weights)}]", album);
        Assert.Contains($"rng.random() < {CardPacks.NewAtFirst} + {CardPacks.MoreWithEach} * self.old_ones", album);
    }

    /// <summary>
    /// The compiler fills in the path of this source file. The first ../ drops the file's name, the
    /// other two lead from tests/Backend up to the root.
    /// </summary>
    private static string Read(string file, [CallerFilePath] string own = "") =>
        File.ReadAllText(Path.GetFullPath($"../../../.ci/simulation/{file}", own));

    [GeneratedRegex(@"\((?<place>\d+), (?<day>[\d.]+), (?<stars>\d+)\)")]
    private static partial Regex Known();
}
