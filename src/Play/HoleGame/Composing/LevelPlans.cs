using System.Globalization;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>The levels in the order in which they are played. Each is drawn in a file of its own: content/levels/plans.</summary>
public static partial class LevelPlans
{
    private static readonly string Shipped = Path.Combine(AppContext.BaseDirectory, "content", "levels");

    public static IReadOnlyList<LevelPlan> All => field ??= [.. In(Shipped)];

    /// <summary>One for each day of a month. Where nobody has drawn it, the island is a picture by its outline.</summary>
    public static IReadOnlyList<LevelPlan> Daily => field ??=
        [.. DailyPictures().Select(static (picture, day) => FileOf(Shipped, LevelBook.FirstDaily + day) is var file && File.Exists(file) ? LevelPlanFile.Read(file) : picture)];

    public static IEnumerable<LevelPlan> In(string folder)
    {
        for (var number = 1; File.Exists(FileOf(folder, number)); number++)
            yield return LevelPlanFile.Read(FileOf(folder, number));
    }

    public static string FileOf(string folder, int number) => Path.Combine(folder, "plans", number.ToString(CultureInfo.InvariantCulture) + ".txt");
}
