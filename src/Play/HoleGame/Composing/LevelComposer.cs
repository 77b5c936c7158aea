using System.Numerics;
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
    private readonly Dictionary<string, ItemDefinition> _items = catalogue.ToDictionary(item => item.Id);

    /// <param name="remarks">Takes a line about each thing that couldn't be put where the plan wants it.</param>
    public HoleGameLevelData Compose(LevelPlan plan, int number, ICollection<string>? remarks = null)
    {
        if (plan.GoalIds.Concat(plan.CastIds).FirstOrDefault(id => !_items.ContainsKey(id)) is { } unknown)
            throw new FormatException($"there is no \"{unknown}\" to be swallowed");
        if (FloorMaterials.Find(plan.Floor) == null)
            throw new FormatException($"there is no floor called \"{plan.Floor}\"");
        var drawn = CellsOf(plan);
        var over = OverlaysOf(plan, drawn);
        var cells = Distances.Fill(
            drawn, over.Where(static cell => cell.Value is 'p' or 'P').Select(static cell => cell.Key), [.. plan.GoalIds.Select(id => _items[id])],
            plan.CastIds.Select(id => _items[id]), new SubtractiveRandom(number * 13 + 1));
        var level = new HoleGameLevelData
        {
            FormatVersion = plan.Format,
            Goals = [.. plan.GoalIds],
            SurfaceMaterialId = plan.Floor,
            ModularSurfaceData = FloorOf(plan, number, cells, over),
            StartZoomLevelDistance = plan.Overview,
            StartZoomLevelDuration = plan.Overview > 0 ? 1 : 0,
        };
        // A picture lies on free ground: with another seed the rugs lie elsewhere.
        while (plan.Drawing.Length == 0 && RugsOf(level.ModularSurfaceData).Keys.Any(cell => cells[cell] == LevelPlan.Picture))
            level.ModularSurfaceData.AddonsSeed++;
        var start = cells.First(cell => cell.Value == '@').Key;
        CheckWays(start, [.. cells.Keys], [.. over.Where(cell => cell.Value is 'p' or 'P').Select(cell => cell.Key)]);
        var grid = new ModularSurfaceViewData(null, level.ModularSurfaceData);
        level.SpawnPosition = new Vector2(grid.PositionOf(start).X, grid.PositionOf(start).Z);
        var things = Populate(plan, number, cells, over, level.ModularSurfaceData, grid).ToList();
        if (plan.Drawing.Length > 0)
        {
            var drawing = new Drawing(plan.Drawing, ItemsOf(plan), new Shore(CornerOf(plan.Rows), cells.Keys.ToHashSet(), grid), things);
            level.ModularSurfaceData.Rugs = drawing.Grounds;
            things.AddRange(drawing.Things);
            drawing.Remarks.ForEach(remark => remarks?.Add(remark));
        }
        foreach (var hint in remarks == null ? [] : LevelHints.About(things, plan.GoalIds, grid.PositionOf(start), cells.Count))
            remarks!.Add(hint);
        CheckLooks(plan, [.. things.Select(static placed => placed.Item.Id).Distinct()]);
        level.Board = [.. things.Select(ToElement)];
        level.BlockersConfigurationData = LocksOf(plan);
        level.UsedItems = [.. level.Board.Select(element => (string)element.Configurations![0]["itemId"]!).Distinct().Order(StringComparer.Ordinal)];
        return level.Goals.Except(level.UsedItems).FirstOrDefault() is { } missing
            ? throw new FormatException($"there is no {missing} to be found")
            : level;
    }

    /// <summary>Bombs must be told from all else as well as goals.</summary>
    private static void CheckLooks(LevelPlan plan, string[] used)
    {
        var bomb = Scenes.All[Scenes.Bomb].Middle;
        if (Lookalikes.Find(used.Contains(bomb) ? [.. plan.GoalIds, bomb] : plan.GoalIds, [.. plan.CastIds, .. used]) is var (goal, other))
            throw new FormatException($"who looks for a {goal} is led astray by a {other}");
    }

    /// <summary>The coins of a bonus level are real ones.</summary>
    private Dictionary<string, ItemDefinition> ItemsOf(LevelPlan plan) =>
        plan.IsBonus ? new Dictionary<string, ItemDefinition>(_items) { ["coin"] = _items["coin_s"] } : _items;

    private IEnumerable<Placed> Populate(
        LevelPlan plan, int number, Dictionary<Coordinates2Int, char> cells, Dictionary<Coordinates2Int, char> over, ModularSurfaceData floor, ModularSurfaceViewData grid)
    {
        var rugs = plan.Drawing.Length > 0 ? [] : RugsOf(floor);
        var items = ItemsOf(plan);
        var composer = new CellComposer(items, [.. plan.GoalIds.Select(id => items[id])], [.. plan.CastIds.Except(plan.GoalIds).Select(id => items[id])], new SubtractiveRandom(number * 37 + 5));
        var taken = new HashSet<Coordinates2Int>();
        foreach (var (cell, kind) in cells)
        {
            if (taken.Contains(cell) || over.GetValueOrDefault(cell) is >= 'A' and <= 'D')
                continue;
            Coordinates2Int[] block = [cell, cell + new Coordinates2Int(1, 0), cell - new Coordinates2Int(0, 1), cell + new Coordinates2Int(1, -1)];
            if (kind is '8' or LevelPlan.Picture && block.All(part => cells.GetValueOrDefault(part) == kind))
            {
                taken.UnionWith(block);
                var middle = (grid.PositionOf(cell) + grid.PositionOf(block[3])) / 2;
                foreach (var placed in kind == '8' ? [composer.Single(8)] : composer.Draw())
                    yield return placed with { Place = placed.Place + middle };
                continue;
            }
            var rug = over.ContainsKey(cell) ? null : rugs.GetValueOrDefault(cell);
            foreach (var placed in Overlays.WayOfBelt(cell, over) is { } way ? composer.Queue(kind, way) : composer.Fill(kind, rug))
                yield return placed with { Place = placed.Place + grid.PositionOf(cell) };
        }
    }

    /// <summary>The floor will strew them by its seed: the composer looks ahead.</summary>
    private static Dictionary<Coordinates2Int, string> RugsOf(ModularSurfaceData floor)
    {
        var pieces = new ModularSurfaceViewData(floor.SelectedCells, floor).Items.Where(piece => piece.Type != ModularSurfaceItemConfigType.Water).ToList();
        var ways = floor.SurfacesBlockers!.Where(group => group.Type == ModularSurfaceType.MovingPlatform).SelectMany(group => group.SelectedCells!).ToList();
        var lines = new ModularSurfaceCautionLinesData(ways, floor.SelectedCells, floor).Items.Select(line => line.GridPosition).ToHashSet();
        return HoleGameSurfaceAddonsView.Choose(pieces, piece => (piece.Type, piece.GridPosition), FloorMaterials.Find(floor.MaterialSurfaceId!), floor.AddonsSeed, lines)
            .ToDictionary(choice => choice.Place.GridPosition, choice => choice.Template.Name);
    }

    /// <summary>An island that nobody reaches would make a level that nobody wins.</summary>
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

    private static Dictionary<Coordinates2Int, char> CellsOf(LevelPlan plan) => Read(plan.Rows, plan.Rows);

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

    /// <summary>Where a map's first letter goes, so that its middle comes to the middle of the grid.</summary>
    internal static Coordinates2Int CornerOf(string[] frame) =>
        new(ModularSurfaceConst.Columns / 2 - frame.Max(row => row.Length) / 2, ModularSurfaceConst.Rows / 2 + (frame.Length - 1) / 2);

    private static Dictionary<Coordinates2Int, char> Read(string[] rows, string[] frame)
    {
        var corner = CornerOf(frame);
        return (from row in Enumerable.Range(0, rows.Length)
                from column in Enumerable.Range(0, rows[row].Length)
                where rows[row][column] != ' '
                select (Cell: corner + new Coordinates2Int(column, -row), Kind: rows[row][column])).ToDictionary(entry => entry.Cell, entry => entry.Kind);
    }

    private static ModularSurfaceData FloorOf(LevelPlan plan, int number, Dictionary<Coordinates2Int, char> cells, Dictionary<Coordinates2Int, char> over) => new()
    {
        Rows = ModularSurfaceConst.Rows,
        Columns = ModularSurfaceConst.Columns,
        MaterialSurfaceId = plan.Floor,
        IsRounded = true,
        AddonsSeed = number * 11,
        Decals = new ModularSurfaceDecalsData { Seed = number },
        SelectedCells = [.. cells.Keys.OrderBy(cell => cell.X).ThenBy(cell => cell.Y)],
        SurfacesBlockers = [.. Overlays.GroupsOf(over)],
    };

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

    private static HoleGameBlockersConfigurationData? LocksOf(LevelPlan plan)
    {
        if (plan.Locks.Length == 0)
            return null;
        var byType = new Dictionary<HoleGameBlockerType, Dictionary<int, HoleGameGoalBlockerGroupData>>();
        foreach (var words in plan.Locks.Split(", ").Select(text => text.Split(' ')))
        {
            var (type, group) = Overlays.LockOf(words[0][0]);
            if (!byType.TryGetValue(type, out var groups))
                byType.Add(type, groups = []);
            groups.Add(group, new HoleGameGoalBlockerGroupData
            {
                BlockerGroupId = group,
                BlockerType = type,
                BlockerGoalAmount = int.Parse(words[1]),
                BlockerGoalType = words[2],
                ChestContents = type == HoleGameBlockerType.Chest ? [.. words.Skip(4).Chunk(2).Select(pair => new ChestContentItemData(pair[1], int.Parse(pair[0])))] : null,
            });
        }
        return new HoleGameBlockersConfigurationData { GoalBlockerDataByType = byType };
    }
}
