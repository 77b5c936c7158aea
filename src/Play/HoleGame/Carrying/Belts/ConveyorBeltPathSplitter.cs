/*
 * Gives each cell of a belt the direction in which it carries things. A straight belt has one
 * direction throughout. A circular one is first cut into tracks, by walking from cell to cell
 * until the track closes or ends; then each track is turned the right way round, and last the
 * directions are read off from neighbouring cells. That order matters, since reversing a track
 * swaps the previous and next cell of each step. The result lands in the group's PathDirections,
 * which ConveyorBeltPhysicsSyncController looks up by cell.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Way = Modules.HoleGame.Runtime.Data.ConveyorBeltDirection;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Finds the closed tracks of a circular belt and the way through each of its cells.</summary>
public static class ConveyorBeltPathSplitter
{
    /// <summary>
    /// The order decides ties: where two neighbours are equally good, the walk takes the one whose
    /// side comes first here.
    /// </summary>
    private static readonly Coordinates2Int[] Sides = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];

    public static void SplitIntoPaths(ConveyorBeltGroupData group)
    {
        if (!group.IsCircular)
        {
            foreach (var cell in group.BeltCells)
                group.PathDirections[cell] = new PathDirectionsData(group.Direction, IsCorner: false);
            return;
        }
        group.PathDirections = [];
        foreach (var path in SplitCircularBeltIntoPaths(group))
            BuildPathDirections(path, group.Direction, group.PathDirections);
    }

    public static List<List<Coordinates2Int>> SplitCircularBeltIntoPaths(ConveyorBeltGroupData group)
    {
        // A set that only ever loses members keeps their order.
        var (unassigned, paths) = (new HashSet<Coordinates2Int>(group.BeltCells), new List<List<Coordinates2Int>>());
        // Each walk takes at least its start cell out of the set, so the loop ends, and cells left
        // over by one track begin another.
        while (unassigned.Count > 0)
            paths.Add(BuildPath(GetStartCell(unassigned), unassigned));
        NormalizePathDirections(paths, group.Direction);
        return paths;
    }

    /// <summary>Returns the cell with the fewest neighbours.</summary>
    private static Coordinates2Int GetStartCell(HashSet<Coordinates2Int> unassigned) =>
        unassigned.MaxBy(cell => Sides.Count(side => !unassigned.Contains(cell + side)));

    /// <summary>Follows the track from a cell on. At a fork, it stays at the edge of the belt.</summary>
    private static List<Coordinates2Int> BuildPath(Coordinates2Int start, HashSet<Coordinates2Int> unassigned)
    {
        // The walk remembers the last cells seen beyond its edge, for places where it has none
        // beside it.
        var (path, outside) = (new List<Coordinates2Int>(), new List<Coordinates2Int>());
        for (Coordinates2Int? step = start; step is { } cell;)
        {
            path.Add(cell);
            unassigned.Remove(cell);
            step = FindUnassignedNeighbor(cell, path, unassigned, ref outside);
            // A null step ends the loop by its condition. The start's own successor is always
            // beside the start, so only later cells can close the track.
            if (step is not { } last || cell == start || !last.IsNeighbor(start))
                continue;
            // The closing cell is added here, because the break keeps the loop from reaching it.
            path.Add(last);
            unassigned.Remove(last);
            break;
        }
        return path;
    }

    private static Coordinates2Int? FindUnassignedNeighbor(
        Coordinates2Int cell, List<Coordinates2Int> path, HashSet<Coordinates2Int> unassigned, ref List<Coordinates2Int> outside)
    {
        var around = Sides.Select(side => cell + side).ToList();
        var candidates = around.FindAll(unassigned.Contains);
        if (candidates.Count == 0)
            return null;
        // Cells of earlier tracks count as outside too, as they are no longer unassigned. The
        // current track's own cells don't, or the walk would cling to itself.
        var beyond = around.FindAll(side => !unassigned.Contains(side) && !path.Contains(side));
        if (beyond.Count > 0)
            outside = beyond;
        return outside.Count == 0 ? candidates[0] : FindClosestPoint(candidates, outside);
    }

    private static Coordinates2Int FindClosestPoint(List<Coordinates2Int> candidates, List<Coordinates2Int> outside) =>
        candidates.MinBy(candidate => outside.Min(candidate.Distance));

    /// <summary>Turns the tracks in the right direction: clockwise for "Right" and "Up", counter-clockwise for the others.</summary>
    private static void NormalizePathDirections(List<List<Coordinates2Int>> paths, Way direction)
    {
        foreach (var path in paths)
        {
            if (IsClockwise(path) != (direction is Way.Right or Way.Up))
                path.Reverse();
        }
    }

    private static bool IsClockwise(List<Coordinates2Int> path)
    {
        // Right turns count 1 and left turns -1, with Y pointing up. A ring of 3 by 3 cells
        // without its middle gives 4 when clockwise and -4 otherwise. A track without turns, or
        // with fewer than three cells, gives 0 and passes as clockwise.
        var turns = 0;
        for (var i = 0; i < path.Count && path.Count >= 3; i++)
        {
            var (a, b, c) = (path[i], path[(i + 1) % path.Count], path[(i + 2) % path.Count]);
            if (a.X != c.X && a.Y != c.Y && CalculateDirection(a, b) is { } first && CalculateDirection(b, c) is { } second)
                turns += (first, second) is (Way.Right, Way.Down) or (Way.Down, Way.Left) or (Way.Left, Way.Up) or (Way.Up, Way.Right) ? 1 : -1;
        }
        return turns >= 0;
    }

    /// <summary>Returns null if the cells aren't side by side.</summary>
    private static Way? CalculateDirection(Coordinates2Int from, Coordinates2Int to) => (to.X - from.X, to.Y - from.Y) switch
    {
        (1, 0) => Way.Right,
        (-1, 0) => Way.Left,
        (0, 1) => Way.Up,
        (0, -1) => Way.Down,
        _ => null,
    };

    private static void BuildPathDirections(
        List<Coordinates2Int> path, Way defaultDirection, Dictionary<Coordinates2Int, PathDirectionsData> directions)
    {
        for (var i = 0; i < path.Count; i++)
        {
            // The indices wrap round, so the first cell follows the last. Adding the count before
            // subtracting 1 keeps the index from becoming negative.
            var (previous, next) = (path[(i + path.Count - 1) % path.Count], path[(i + 1) % path.Count]);
            var (into, outOf) = (CalculateDirection(previous, path[i]), CalculateDirection(path[i], next));
            // Coming in by Right and going out by Down gives Down and a corner. If the last cell
            // doesn't touch the first, it has no way out and keeps its way in. A single cell has
            // neither, and takes the belt's direction.
            directions[path[i]] = new PathDirectionsData(outOf ?? into ?? defaultDirection, outOf != null && into != outOf)
            {
                PreviousDirection = into,
                NextCoordinates = next,
                PreviousCoordinates = previous,
            };
        }
    }
}
