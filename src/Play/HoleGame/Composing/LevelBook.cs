using Modules.HoleGame.Runtime.Data.Layout;
using Nelvora.Engine;
using Nelvora.Game.HoleGame.Catalogue;
using Newtonsoft.Json;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Writes the levels' files from their plans, and enters them in the lists.</summary>
public sealed class LevelBook(ItemContentProvider catalogue)
{
    /// <summary>Daily levels have numbers of their own.</summary>
    public const int FirstDaily = 1001;

    private static readonly JsonSerializerSettings Short = new() { NullValueHandling = NullValueHandling.Ignore };

    public static string FileOf(int number) => $"Level_{number}.json";

    /// <summary>Composes one level, or all. Returns the remarks about each.</summary>
    public IEnumerable<string> Write(string folder, int? only)
    {
        int[] starts = only is { } number ? [number] : [1, FirstDaily];
        return !Array.Exists(starts, first => File.Exists(LevelPlans.FileOf(folder, first)))
            ? throw new BadInputException($"there is no {LevelPlans.FileOf(folder, starts[0])}")
            : starts.SelectMany(
                first => LevelPlans.In(folder, first).Take(only == null ? int.MaxValue : 1).SelectMany((plan, i) => Write(folder, first + i, plan)));
    }

    private List<string> Write(string folder, int number, LevelPlan plan)
    {
        var remarks = new List<string>();
        try
        {
            var level = new LevelComposer(catalogue.Items).Compose(plan, number, remarks);
            File.WriteAllText(Path.Combine(folder, FileOf(number)), Lines(level));
            LevelList.Enter(folder, number, level, plan.IsBonus);
            return [$"{number} {plan.Name}: {level.Board.Count} things; {Count(level)}", .. remarks.Select(static remark => $"   {remark}")];
        }
        catch (FormatException error)
        {
            throw new BadInputException($"{number} {plan.Name}: {error.Message}", error);
        }
    }

    /// <summary>Lists how many of each thing there are, the goals first.</summary>
    private static string Count(HoleGameLevelData level) => string.Join(
        ", ",
        level.Board.CountBy(static element => (string)element.Configurations![0]["itemId"]!)
            .OrderBy(kind => level.Goals.IndexOf(kind.Key) is var goal and >= 0 ? goal : int.MaxValue)
            .ThenByDescending(static kind => kind.Value)
            .Select(kind => $"{kind.Value} {kind.Key}{(level.Goals.Contains(kind.Key) ? " (goal)" : "")}"));

    /// <summary>Writes the level with one line for each item. That is short, and changes can still be read.</summary>
    private static string Lines(HoleGameLevelData level)
    {
        var text = JsonConvert.SerializeObject(level, Short);
        return text.Replace("{\"id\":", "\n{\"id\":", StringComparison.Ordinal)
            .Replace(",\"modular_surface\"", ",\n\"modular_surface\"", StringComparison.Ordinal)
            + "\n";
    }
}
