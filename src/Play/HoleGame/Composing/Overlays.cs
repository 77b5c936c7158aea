/*
 * Turns a map of signs into surface groups for the level data. GroupsOf takes the first cell that
 * is left, lets TakeGroup collect and remove what touches it, and maps the sign to a surface type
 * with its extra data. Gates and chests get their group from the sign through LockOf; the others
 * are numbered in the order they are found.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Reads what a plan lays over its floor: cells of one sign that touch are one group.</summary>
internal static class Overlays
{
    public static IEnumerable<ModularSurfaceSelectedData> GroupsOf(Dictionary<Coordinates2Int, char> over)
    {
        // Sorted, so that the numbers don't depend on the order of the dictionary.
        var left = over.Keys.OrderBy(cell => cell.X).ThenBy(cell => cell.Y).ToList();
        // The groups from LockOf run from 1 to 8, so counting from 10 keeps the two kinds of id
        // apart.
        var number = 10;
        while (left.Count > 0)
        {
            var sign = over[left[0]];
            // This also shrinks the list, which is what ends the loop.
            var cells = TakeGroup(left, over, sign);
            yield return sign switch
            {
                'm' => Group(ModularSurfaceType.Mud, number++, cells),
                'i' => Group(ModularSurfaceType.Ice, number++, cells),
                'A' or 'B' => Group(ModularSurfaceType.Gate, LockOf(sign).Group, MiddleFirst(cells)),
                >= 'C' and <= 'J' => Group(ModularSurfaceType.Chest, LockOf(sign).Group, cells, ("direction", "Up")),
                'p' or 'P' => Group(
                    ModularSurfaceType.MovingPlatform, number++, cells,
                    ("displayCells", JToken.FromObject(cells.Where(cell => over[cell] == 'P')))),
                'o' => Group(ModularSurfaceType.ConveyorBelt, number++, cells, ("direction", "Right"), ("isCircular", true)),
                _ => Group(ModularSurfaceType.ConveyorBelt, number++, cells, ("direction", DirectionOf(sign)), ("isCircular", false)),
            };
        }
    }

    /// <summary>
    /// The letter gives the number: B is gate 2 and C is chest 1. Any sign but A and B is taken for
    /// a chest, so pass only A to J.
    /// </summary>
    public static (HoleGameBlockerType Type, int Group) LockOf(char sign) =>
        sign is 'A' or 'B' ? (HoleGameBlockerType.Gate, sign - 'A' + 1) : (HoleGameBlockerType.Chest, sign - 'C' + 1);

    /// <summary>The first piece of a gate carries its counter, so the middle cell comes first.</summary>
    private static List<Coordinates2Int> MiddleFirst(List<Coordinates2Int> cells)
    {
        // Whole division rounds an even span down: columns 2 to 5 give 3. The middle needn't be in
        // the group, as the nearest cell comes first.
        var middle = new Coordinates2Int(
            (cells.Min(cell => cell.X) + cells.Max(cell => cell.X)) / 2, (cells.Min(cell => cell.Y) + cells.Max(cell => cell.Y)) / 2);
        return [.. cells.OrderBy(middle.Distance)];
    }

    /// <summary>
    /// GroupsOf is an iterator, so an unknown sign throws while the groups are read, not when it is
    /// called.
    /// </summary>
    private static string DirectionOf(char sign) => sign switch
    {
        '<' => "Left",
        '>' => "Right",
        '^' => "Up",
        'v' => "Down",
        _ => throw new FormatException($"'{sign}' means nothing over a floor"),
    };

    private static List<Coordinates2Int> TakeGroup(List<Coordinates2Int> left, Dictionary<Coordinates2Int, char> over, char sign)
    {
        var group = new List<Coordinates2Int>();
        var open = new Queue<Coordinates2Int>([left[0]]);
        while (open.TryDequeue(out var cell))
        {
            // A cell can be queued by several neighbours; only the first time is it still in the
            // list.
            if (!left.Remove(cell))
                continue;
            group.Add(cell);
            // Ignoring case joins 'p' and 'P' into one platform; the last condition makes other
            // signs match exactly, so touching A and B stay two gates.
            foreach (var next in left.Where(
                other => other.IsNeighbor(cell)
                    && char.ToLowerInvariant(over[other]) == char.ToLowerInvariant(sign)
                    && (sign is 'p' or 'P' || over[other] == sign)))
                open.Enqueue(next);
        }
        return group;
    }

    private static ModularSurfaceSelectedData Group(
        ModularSurfaceType type, int id, List<Coordinates2Int> cells, params (string Name, JToken Value)[] more) =>
        new()
        {
            Type = type,
            GroupId = id,
            SelectedCells = cells,
            AdditionalData = more.Length == 0 ? null : new JObject(more.Select(entry => new JProperty(entry.Name, entry.Value))),
        };
}
