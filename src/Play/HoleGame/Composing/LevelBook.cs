using Modules.HoleGame.Runtime.Data.Layout;
using Nelvora.Engine;
using Nelvora.Game.HoleGame.Catalogue;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Writes the files of all levels and the list that names them with their times.</summary>
public sealed class LevelBook(ItemContentProvider catalogue)
{
    private const float LongestTrial = 400;

    /// <summary>So many times as long as a hand needs that knows the way.</summary>
    private const float AtFirst = 2.7f, AtLast = 2.1f;

    /// <summary>The level from which on a player is as good as he gets.</summary>
    private const int Learned = 30;

    /// <summary>Daily levels have numbers of their own.</summary>
    public const int FirstDaily = 1001;

    private static readonly JsonSerializerSettings Short = new() { NullValueHandling = NullValueHandling.Ignore };

    public static string FileOf(int number) => $"Level_{number}.json";

    /// <summary>Returns a line about each level; each is played twice, by a hand that knows the way and by one that doesn't.</summary>
    public IEnumerable<string> Write(string folder)
    {
        Directory.CreateDirectory(folder);
        return [.. Write(folder, "catalogue.json", [.. LevelPlans.In(folder)], 1), .. Write(folder, "daily.json", LevelPlans.Daily, FirstDaily)];
    }

    /// <summary>Composes a single level in a moment, without trying it. Its clock stays as it is: the exam sets it.</summary>
    public IEnumerable<string> WriteOne(string folder, int number)
    {
        var file = LevelPlans.FileOf(folder, number);
        if (!File.Exists(file))
            throw new BadInputException($"there is no {file}");
        var (plan, remarks) = (LevelPlanFile.Read(file), new List<string>());
        var level = Compose(plan, number, remarks);
        File.WriteAllText(Path.Combine(folder, FileOf(number)), Lines(level));
        var listFile = Path.Combine(folder, number >= FirstDaily ? "daily.json" : "catalogue.json");
        var list = JObject.Parse(File.ReadAllText(listFile));
        var entry = list["levelData"]![number >= FirstDaily ? number - FirstDaily : number - 1]!;
        entry.Replace(Entry(plan, number, level, (int)entry["uniqTileBoardModels"]![0]!["duration"]!));
        File.WriteAllText(listFile, list.ToString());
        return [.. remarks, $"{number} {plan.Name}: {level.Board.Count} things; {Count(level)}"];
    }

    private HoleGameLevelData Compose(LevelPlan plan, int number, List<string> remarks)
    {
        try
        {
            return new LevelComposer(catalogue.Items).Compose(plan, number, remarks);
        }
        catch (FormatException error)
        {
            throw new BadInputException($"{number} {plan.Name}: {error.Message}", error);
        }
    }

    /// <summary>The goals first.</summary>
    private static string Count(HoleGameLevelData level) => string.Join(", ", level.Board.CountBy(static element => (string)element.Configurations![0]["itemId"]!)
        .OrderBy(kind => level.Goals.IndexOf(kind.Key) is var goal and >= 0 ? goal : int.MaxValue).ThenByDescending(static kind => kind.Value)
        .Select(kind => $"{kind.Value} {kind.Key}{(level.Goals.Contains(kind.Key) ? " (goal)" : "")}"));

    private IEnumerable<string> Write(string folder, string listName, IReadOnlyList<LevelPlan> all, int first)
    {
        var remarks = new List<string>();
        var plans = all.Select((plan, i) => (Plan: plan, Number: first + i, Level: Compose(plan, first + i, remarks))).ToList();
        foreach (var remark in remarks)
            yield return remark;
        var items = catalogue.Items.ToDictionary(item => item.Id, item => catalogue.FindItem(item.Id)!);
        var list = new JArray();
        foreach (var (entry, line) in plans.AsParallel().AsOrdered().WithDegreeOfParallelism(4).Select(level => Try(items, level.Plan, level.Number, level.Level)))
        {
            list.Add(entry);
            yield return line;
        }
        foreach (var (_, number, level) in plans)
            File.WriteAllText(Path.Combine(folder, FileOf(number)), Lines(level));
        File.WriteAllText(Path.Combine(folder, listName), new JObject { ["levelData"] = list }.ToString());
    }

    private static (JObject Entry, string Line) Try(Dictionary<string, HoleGameRemoteItemData> items, LevelPlan plan, int number, HoleGameLevelData level)
    {
        using var trial = new LevelTrial(items, level, plan.IsBonus);
        var isWon = trial.Run(LongestTrial);
        var seconds = (int)(MathF.Ceiling(trial.Seconds * float.Lerp(AtFirst, AtLast, MathF.Min(number / (float)Learned, 1)) / plan.Pressure / 5) * 5);
        if (plan.IsKind)
            seconds = Math.Max(seconds, SecondsToWander(items, level));
        using var wanderer = new LevelTrial(items, level, plan.IsBonus, number);
        var isEasy = wanderer.Run(seconds);
        var result = isWon ? $"won in {trial.Seconds:F0} of {seconds} s" : $"NOT WON: {trial.GoalsLeft} left{(trial.IsLost ? ", a bomb" : "")}";
        var line = $"{number,2} {plan.Name,-18} {level.Board.Count,4} items, {level.UsedItems!.Count} kinds, size {trial.Size} ({trial.LargestGoal} needed), {result}; wandering {(isEasy ? "wins, too" : $"leaves {wanderer.GoalsLeft}{(wanderer.IsLost ? " and hits a bomb" : "")}")}";
        return (Entry(plan, number, level, seconds), line);
    }

    private static int SecondsToWander(Dictionary<string, HoleGameRemoteItemData> items, HoleGameLevelData level) => Enumerable.Range(100, 5).Max(seed =>
    {
        using var trial = new LevelTrial(items, level, isBonus: false, seed);
        trial.Run(LongestTrial);
        return (int)(MathF.Ceiling(trial.Seconds * 1.1f / 5) * 5);
    });

    private static JObject Entry(LevelPlan plan, int number, HoleGameLevelData level, int seconds) => new()
    {
        ["uniqTileBoardModels"] = new JArray(new JObject
        {
            ["levelId"] = $"Level_{number}",
            ["assetPath"] = $"levels/{FileOf(number)}",
            ["uniqTileCount"] = level.Goals.Count,
            ["goals"] = new JArray(level.Goals.Select(goal => new JObject { ["name"] = goal, ["maxDepth"] = 0 })),
            ["duration"] = seconds,
            ["isBonusLevel"] = plan.IsBonus,
        }),
    };

    /// <summary>One line an item: short enough, and a change can still be read.</summary>
    private static string Lines(HoleGameLevelData level)
    {
        var text = JsonConvert.SerializeObject(level, Short);
        return text.Replace("{\"id\":", "\n{\"id\":", StringComparison.Ordinal).Replace(",\"modular_surface\"", ",\n\"modular_surface\"", StringComparison.Ordinal) + "\n";
    }
}
