using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Makes level files of plans. The same plan always gives the same file.</summary>
public sealed class LevelComposer(IReadOnlyCollection<ItemDefinition> catalogue)
{
    private const string Bomb = "BombBall";

    private readonly Dictionary<string, ItemDefinition> _items = catalogue.ToDictionary(item => item.Id);

    /// <param name="remarks">Takes a line about each thing that couldn't be put where the plan wants it.</param>
    public HoleGameLevelData Compose(LevelPlan plan, int number, ICollection<string>? remarks = null)
    {
        if (plan.GoalIds.FirstOrDefault(id => !_items.ContainsKey(id)) is { } unknown)
            throw new FormatException($"there is no \"{unknown}\" to be swallowed");
        if (FloorMaterials.Find(plan.Floor) == null)
            throw new FormatException($"there is no floor called \"{plan.Floor}\"");
        var land = Read(plan.Rows, plan.Rows);
        if (land.Values.FirstOrDefault(static sign => sign is not ('.' or '@')) is var strange and not '\0')
            throw new FormatException($"'{strange}' means nothing on the map");
        var over = OverlaysOf(plan, land);
        var level = new HoleGameLevelData
        {
            FormatVersion = plan.Format,
            Goals = [.. plan.GoalIds],
            SurfaceMaterialId = plan.Floor,
            ModularSurfaceData = FloorOf(plan, number, land, over),
        };
        var start = land.First(static cell => cell.Value == '@').Key;
        CheckWays(start, [.. land.Keys], [.. over.Where(static cell => cell.Value is 'p' or 'P').Select(static cell => cell.Key)]);
        var grid = new ModularSurfaceViewData(selectedCells: null, level.ModularSurfaceData);
        level.SpawnPosition = new Vector2(grid.PositionOf(start).X, grid.PositionOf(start).Z);
        // Things that a ferry carries from the start stand where the ferry waits.
        HashSet<Coordinates2Int> decks = [.. land.Keys, .. over.Where(static cell => cell.Value == 'P').Select(static cell => cell.Key)];
        var drawing = new Drawing(plan, _items, new Shore(CornerOf(plan.Rows), decks, grid));
        level.ModularSurfaceData.Rugs = drawing.Grounds;
        foreach (var remark in remarks == null
            ? []
            : drawing.Remarks.Concat(LevelHints.About(drawing.Things, plan.GoalIds, grid.PositionOf(start), land.Count)))
            remarks!.Add(remark);
        CheckLooks(plan, [.. drawing.Things.Select(static placed => placed.Item.Id).Distinct()]);
        level.Board = [.. drawing.Things.Select(ToElement)];
        level.BlockersConfigurationData = LocksOf(plan);
        LevelRules.Check(drawing.Things, level.BlockersConfigurationData, plan.GoalIds, grid.PositionOf(start), _items);
        level.UsedItems = [.. level.Board.Select(element => (string)element.Configurations![0]["itemId"]!).Distinct().Order(StringComparer.Ordinal)];
        return level.Goals.Except(level.UsedItems).FirstOrDefault() is { } missing
            ? throw new FormatException($"there is no {missing} to be found")
            : level;
    }

    /// <summary>Bombs must be as easy to recognise as the goals.</summary>
    private static void CheckLooks(LevelPlan plan, string[] used)
    {
        if (Lookalikes.Find(used.Contains(Bomb) ? [.. plan.GoalIds, Bomb] : plan.GoalIds, used) is var (goal, other))
            throw new FormatException($"who looks for a {goal} is led astray by a {other}");
    }

    /// <summary>If an island can't be reached, the level can't be won.</summary>
    private static void CheckWays(Coordinates2Int start, HashSet<Coordinates2Int> land, HashSet<Coordinates2Int> ferries)
    {
        var (seen, open) = (new HashSet<Coordinates2Int> { start }, new Queue<Coordinates2Int>([start]));
        while (open.TryDequeue(out var cell))
        {
            foreach (var next in land.Concat(ferries).Where(other => other.IsNeighbor(cell) && seen.Add(other)).ToList())
                open.Enqueue(next);
        }
        if (land.Except(seen).ToList() is { Count: > 0 } lonely)
            throw new FormatException($"no way leads to {string.Join(' ', lonely)}");
    }

    private static Dictionary<Coordinates2Int, char> OverlaysOf(LevelPlan plan, Dictionary<Coordinates2Int, char> cells)
    {
        var over = Read(plan.OverRows, plan.Rows).Where(cell => cell.Value != '.').ToDictionary();
        foreach (var (cell, kind) in over)
        {
            if (kind is 'p' or 'P' == cells.ContainsKey(cell))
                throw new FormatException($"'{kind}' lies {(kind is 'p' or 'P' ? "on land" : "in the water")}");
        }
        return over;
    }

    /// <summary>Returns the cell for a map's first letter, with which the map's middle comes to the middle of the grid.</summary>
    internal static Coordinates2Int CornerOf(string[] frame) =>
        new(ModularSurfaceConst.Columns / 2 - frame.Max(row => row.Length) / 2, ModularSurfaceConst.Rows / 2 + (frame.Length - 1) / 2);

    private static Dictionary<Coordinates2Int, char> Read(string[] rows, string[] frame)
    {
        var corner = CornerOf(frame);
        return (from row in Enumerable.Range(0, rows.Length)
                from column in Enumerable.Range(0, rows[row].Length)
                where rows[row][column] != ' '
                select (Cell: corner + new Coordinates2Int(column, -row), Kind: rows[row][column]))
                    .ToDictionary(entry => entry.Cell, entry => entry.Kind);
    }

    private static ModularSurfaceData FloorOf(
        LevelPlan plan, int number, Dictionary<Coordinates2Int, char> cells, Dictionary<Coordinates2Int, char> over) =>
        new()
        {
            Rows = ModularSurfaceConst.Rows,
            Columns = ModularSurfaceConst.Columns,
            MaterialSurfaceId = plan.Floor,
            IsRounded = true,
            AddonsSeed = number * 11,
            Decals = new ModularSurfaceDecalsData { Seed = number },
            SelectedCells = [.. cells.Keys.OrderBy(cell => cell.X).ThenBy(cell => cell.Y)],
            SurfacesBlockers = [.. Overlays.GroupsOf(over).Select(group => Dressed(group, plan))],
        };

    /// <summary>Gives a gate the look that its lock names. Without one, it is a hedge.</summary>
    private static ModularSurfaceSelectedData Dressed(ModularSurfaceSelectedData group, LevelPlan plan)
    {
        if (group.Type == ModularSurfaceType.Gate
            && LocksIn(plan).Any(words => words is [[var sign], _, _, FloorModels.Curtain] && Overlays.LockOf(sign).Group == group.GroupId))
            group.ThemeId = FloorModels.Curtain;
        return group;
    }

    private static HoleGameLevelDataElement ToElement(Placed placed, int index)
    {
        List<JToken> configurations = [new JObject { ["name"] = "BoardItem", ["itemId"] = placed.Item.Id }];
        if (placed.Group >= 0)
            configurations.Add(new JObject { ["name"] = "Group", ["groupId"] = placed.Group });
        if (placed.Item.Producer)
            configurations.Add(new JObject { ["name"] = "Producer", ["producedItemIds"] = new JArray("firework") });
        return new HoleGameLevelDataElement
        {
            Id = $"{index}",
            Type = "BoardItem",
            Coordinates = new Vector3(MathF.Round(placed.Place.X, 2), MathF.Round(placed.Place.Y, 2), MathF.Round(placed.Place.Z, 2)),
            Rotation = new Vector3(0, placed.Turn, 0),
            Configurations = configurations,
        };
    }

    private static IEnumerable<string[]> LocksIn(LevelPlan plan) =>
        plan.Locks.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(static line =>
            line.Split(' ') is [[>= 'A' and <= 'J'], var count, _, .. var more] words
            && int.TryParse(count, out _)
            && (more is [] or [FloorModels.Curtain] || AreGifts(more))
                ? words
                : throw new FormatException($"\"{line}\" is no lock, like A 8 apple, or C 14 candy gives 4 gumball"));

    private static bool AreGifts(string[] words) =>
        words is ["gives", _, _, ..] && words.Length % 2 == 1 && words.Skip(1).Chunk(2).All(static pair => int.TryParse(pair[0], out _));

    private static HoleGameBlockersConfigurationData? LocksOf(LevelPlan plan)
    {
        if (plan.Locks.Length == 0)
            return null;
        var byType = new Dictionary<HoleGameBlockerType, Dictionary<int, HoleGameGoalBlockerGroupData>>();
        foreach (var words in LocksIn(plan))
        {
            var (type, group) = Overlays.LockOf(words[0][0]);
            if (!byType.TryGetValue(type, out var groups))
                byType.Add(type, groups = []);
            var data = new HoleGameGoalBlockerGroupData
            {
                BlockerGroupId = group,
                BlockerType = type,
                BlockerGoalAmount = int.Parse(words[1]),
                BlockerGoalType = Drawing.IdOf(words[2]),
                ChestContents = type == HoleGameBlockerType.Chest
                    ? [.. words.Skip(4).Chunk(2).Select(pair => new ChestContentItemData(Drawing.IdOf(pair[1]), int.Parse(pair[0])))]
                    : null,
            };
            if (!groups.TryAdd(group, data))
                throw new FormatException($"two locks are called {words[0]}");
        }
        return new HoleGameBlockersConfigurationData { GoalBlockerDataByType = byType };
    }
}
