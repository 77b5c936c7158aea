/*
 * Builds the level that is played from the parsed level file, and throws at the first thing it
 * can't use, so a half-built layout is never returned. Deserialize copies the plain values, checks
 * the floor cells, then adds goals, chest contents and board elements in the order of the file.
 * UsedItems grows along the way: it starts with the file's own list and gains the chest contents,
 * the board items and what producers make.
 */
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Levels;

/// <summary>Makes a playable level of a level file, or throws.</summary>
public static class HoleGameLayoutDeserializer
{
    public static HoleGameLevelLayout Deserialize(HoleGameLevelData levelData)
    {
        // The spawn point has two numbers in the file, and its Y becomes z here: (3, 5) turns into
        // (3, 0, 5). The list usedItems may be empty but not absent; copying it into the set drops
        // duplicates and leaves the file's list unchanged.
        var layout = new HoleGameLevelLayout
        {
            SurfaceId = levelData.SurfaceId,
            ModularSurfaceData = levelData.ModularSurfaceData,
            SurfaceMaterialId = levelData.SurfaceMaterialId,
            SurfaceRotation = levelData.SurfaceRotation,
            BlockersConfigurationData = levelData.BlockersConfigurationData,
            UsedItems = [.. levelData.UsedItems ?? throw new InvalidDataException("the level names no usedItems")],
            SpawnPosition = new Vector3(levelData.SpawnPosition.X, 0, levelData.SpawnPosition.Y),
            StartLevelZoomDistance = levelData.StartZoomLevelDistance,
            StartLevelZoomDuration = levelData.StartZoomLevelDuration,
        };
        CheckCells(levelData.ModularSurfaceData);
        layout.Goals.AddRange(levelData.Goals);
        AddChestContents(layout);
        foreach (var element in levelData.Board)
            Add(layout, element, levelData.FormatVersion);
        return layout;
    }

    /// <summary>Checks the floor before building it, so that it can be finished.</summary>
    private static void CheckCells(ModularSurfaceData? floor)
    {
        if (floor == null)
            return;
        // Cells of the floor and of its blocker groups go through the same test, and a missing
        // list counts as empty.
        foreach (var cell in (floor.SelectedCells ?? []).Concat((floor.SurfacesBlockers ?? []).SelectMany(CellsOf)))
        {
            if (!floor.IsInRange(cell))
                throw new InvalidDataException($"floor cell {cell.ConvertToString()} lies outside the grid of {floor.Columns} x {floor.Rows}");
        }
    }

    /// <summary>A platform's body is named apart from its way.</summary>
    private static IEnumerable<Coordinates2Int> CellsOf(ModularSurfaceSelectedData group)
    {
        var cells = group.SelectedCells ?? [];
        // Only moving platforms have displayCells read. They are added to the selected cells, so
        // that the body is checked as well as the way.
        return group.Type == ModularSurfaceType.MovingPlatform && group.AdditionalData?["displayCells"] is { } body
            ? cells.Concat(body.ToObject<List<Coordinates2Int>>() ?? [])
            : cells;
    }

    private static void AddChestContents(HoleGameLevelLayout layout)
    {
        foreach (var content in layout.BlockersConfigurationData?.GetChestContents() ?? [])
            layout.UsedItems.Add(content.ItemId);
    }

    /// <summary>
    /// The format number only goes into the error text; it doesn't change how an element is read.
    /// </summary>
    private static void Add(HoleGameLevelLayout layout, HoleGameLevelDataElement element, int format)
    {
        switch (element.Type)
        {
            case "BoardItem":
                AddItem(layout, element);
                return;
            // These are in the floor's own section.
            case "DynamicShape" or "MovingPlatform" or "ConveyorBelt":
                return;
            default:
                throw new InvalidDataException($"Level deserialization failed. Unknown element type: {element.Type}, format: {format}");
        }
    }

    private static void AddItem(HoleGameLevelLayout layout, HoleGameLevelDataElement element)
    {
        var configurations = element.Configurations ?? throw new InvalidDataException($"board item {element.Id} has no configurations");
        var item = Find(configurations, "BoardItem")
            ?? throw new InvalidDataException($"Level deserialization failed. Board item with id: {element.Id} has no itemId configuration");
        // Without a Scale, Group or GoalBlockerDependency entry the item gets 1, -1 and -1. An
        // entry that is present must hold its value, since Member throws otherwise. A JSON null as
        // itemId gets past Member as a token and only becomes null in the cast, hence the second
        // check.
        var made = new HoleGameLevelLayoutElement
        {
            Id = element.Id,
            ItemId = (string?)Member(item, "itemId") ?? throw new InvalidDataException($"board item {element.Id} has an empty itemId"),
            Position = element.Coordinates,
            Rotation = element.Rotation,
            Scale = Find(configurations, "Scale") is { } scale ? (float)Member(scale, "scale") : 1,
            GroupId = Find(configurations, "Group") is { } group ? (int)Member(group, "groupId") : -1,
            BlockerDependencyGroupId = Find(configurations, "GoalBlockerDependency") is { } blocker ? (int)Member(blocker, "blockerGroupId") : -1,
        };
        // Negated so that NaN is refused too: NaN <= 0 would be false and let it through.
        if (!(made.Scale > 0))
            throw new InvalidDataException($"board item {element.Id} ({made.ItemId}) has the scale {made.Scale}: it must be above 0");
        // Group 0 counts as a group; only negative numbers mean none.
        made.IsGrouped = made.GroupId >= 0;
        if (Find(configurations, "Producer") is { } producer)
        {
            // Without producedItemIds the item is still a producer, with an empty list.
            made.ProducedItemIds = producer["producedItemIds"]?.ToObject<List<string>>() ?? [];
            layout.UsedItems.UnionWith(made.ProducedItemIds);
            layout.ProducerElements.Add(made);
        }
        layout.UsedItems.Add(made.ItemId);
        layout.Elements.Add(made);
    }

    /// <summary>
    /// Takes the first match. An entry without a name that comes before it throws, rather than
    /// being skipped.
    /// </summary>
    private static JToken? Find(List<JToken> configurations, string name) =>
        configurations.Find(configuration => (string?)Member(configuration, "name") == name);

    private static JToken Member(JToken configuration, string name) =>
        configuration[name]
        ?? throw new InvalidDataException($"a configuration has no \"{name}\": {configuration.ToString(Newtonsoft.Json.Formatting.None)}");
}
