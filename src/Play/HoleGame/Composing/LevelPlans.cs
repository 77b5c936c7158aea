using System.Globalization;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>The levels in the order in which they are played. Each is drawn in a file of its own: content/levels/plans.</summary>
public static partial class LevelPlans
{
    public static IReadOnlyList<LevelPlan> All => field ??= [.. In(Path.Combine(AppContext.BaseDirectory, "content", "levels"))];

    /// <summary>One for each day of a month: every island is a picture.</summary>
    public static IReadOnlyList<LevelPlan> Daily => field ??= [.. DailyPictures()];

    public static IEnumerable<LevelPlan> In(string folder)
    {
        for (var number = 1; File.Exists(FileOf(folder, number)); number++)
            yield return LevelPlanFile.Read(FileOf(folder, number));
    }

    public static string FileOf(string folder, int number) => Path.Combine(folder, "plans", number.ToString(CultureInfo.InvariantCulture) + ".txt");
}
