using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Fills what a plan leaves open: the farther a cell lies from the start, the larger is what stands on it.</summary>
internal static class Distances
{
    /// <summary>A little slower than the way, or the hole would stand before things that it can't take yet.</summary>
    private const float Patience = 1.2f;

    public static Dictionary<Coordinates2Int, char> Fill(
        Dictionary<Coordinates2Int, char> cells, IEnumerable<Coordinates2Int> ferries, ItemDefinition[] goals, IEnumerable<ItemDefinition> cast, SubtractiveRandom random)
    {
        if (!cells.Values.Any(static kind => kind is LevelPlan.Open or LevelPlan.AnyGoal))
            return cells;
        var ways = WaysFrom(cells.First(static cell => cell.Value == '@').Key, [.. cells.Keys, .. ferries]);
        var (farthest, largest, turn) = (cells.Keys.Max(cell => ways.GetValueOrDefault(cell)), cast.Concat(goals).Max(static item => item.Size), 0);
        var filled = cells.ToDictionary(static cell => cell.Key, cell => cell.Value switch
        {
            LevelPlan.Open => (char)('0' + Math.Max(SizeAt(cell.Key) - (random.Next(3) == 0 ? 1 : 0), 0)),
            LevelPlan.AnyGoal => GoalFor(SizeAt(cell.Key)),
            var kind => kind,
        });
        // What is too large for every place that is left stands on the farthest.
        for (var goal = LevelPlan.FirstGoal; goal < LevelPlan.FirstGoal + goals.Length; goal++)
        {
            if (!filled.ContainsValue(goal))
                filled[cells.Keys.Where(cell => cells[cell] == LevelPlan.AnyGoal && filled.Values.Count(kind => kind == filled[cell]) > 1).MaxBy(cell => ways.GetValueOrDefault(cell))] = goal;
        }
        return filled;

        int SizeAt(Coordinates2Int cell) => (int)(MathF.Pow(ways.GetValueOrDefault(cell) / (float)farthest, Patience) * (Math.Min(largest, 7) + 0.95f));

        char GoalFor(int size)
        {
            var fitting = goals.Where(goal => goal.Size <= size).GroupBy(static goal => goal.Size).MaxBy(static alike => alike.Key)?.ToArray() ?? [goals.MinBy(static goal => goal.Size)!];
            return (char)(LevelPlan.FirstGoal + Array.IndexOf(goals, fitting[turn++ % fitting.Length]));
        }
    }

    /// <summary>In cells, around the water.</summary>
    private static Dictionary<Coordinates2Int, int> WaysFrom(Coordinates2Int start, HashSet<Coordinates2Int> ground)
    {
        var (ways, open) = (new Dictionary<Coordinates2Int, int> { [start] = 0 }, new Queue<Coordinates2Int>([start]));
        while (open.TryDequeue(out var cell))
        {
            foreach (var next in ground.Where(other => other.IsNeighbor(cell) && !ways.ContainsKey(other)).ToList())
            {
                ways[next] = ways[cell] + 1;
                open.Enqueue(next);
            }
        }
        return ways;
    }
}
