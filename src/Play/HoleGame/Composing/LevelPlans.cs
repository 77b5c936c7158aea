using System.Globalization;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>The levels in the order in which they are played. Each is drawn in a file of its own: content/levels/plans.</summary>
public static class LevelPlans
{
    private static readonly string Shipped = Path.Combine(AppContext.BaseDirectory, "content", "levels");

    public static IReadOnlyList<LevelPlan> All => field ??= [.. In(Shipped, 1)];

    /// <summary>One plan for each day of a month. Each island has the shape of a picture.</summary>
    public static IReadOnlyList<LevelPlan> Daily => field ??= [.. In(Shipped, LevelBook.FirstDaily)];

    /// <summary>Reads the plans from one number on, until there is none.</summary>
    public static IEnumerable<LevelPlan> In(string folder, int first)
    {
        for (var number = first; File.Exists(FileOf(folder, number)); number++)
            yield return LevelPlanFile.Read(FileOf(folder, number));
    }

    public static string FileOf(string folder, int number) => Path.Combine(folder, "plans", number.ToString(CultureInfo.InvariantCulture) + ".txt");
}
