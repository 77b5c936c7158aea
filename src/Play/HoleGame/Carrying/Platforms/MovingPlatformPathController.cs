/*
 * Works out where a platform can stop and which floor pieces lie beside it at each stop, and
 * stores both in the group. The first display cell is the anchor: path points are places of that
 * cell, and the platform's other cells are found by their offset from it. CalculatePathForGroup
 * has to fill PathWorldPositions before CalculateAllPathConnections goes through them, and the
 * latter also needs the group's views.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.MovingPlatform.Data;
using Nelvora.Game.HoleGame.Floor;

namespace Modules.HoleGame.Runtime.Controllers;

public interface IMovingPlatformPathController
{
    void CalculatePathForGroup(MovingPlatformGroupData group, HoleGameModularSurfaceView surfaceView);
    List<Coordinates2Int> GetOccupiedCells(MovingPlatformGroupData group, HoleGameModularSurfaceView surfaceView);
    SceneObject CreateGroupParent(MovingPlatformGroupData group, SceneObject surfaceParent, int groupId);
}

/// <summary>Finds the way of a platform, and the floor beside it.</summary>
public sealed class MovingPlatformPathController(ILogger logger) : IMovingPlatformPathController
{
    /// <summary>
    /// North is the side with the lower second coordinate: from (2, 3), it leads to (2, 2).
    /// </summary>
    internal static readonly (Coordinates2Int Step, Direction Direction)[] Sides =
        [(new(0, -1), Direction.North), (new(1, 0), Direction.East), (new(0, 1), Direction.South), (new(-1, 0), Direction.West)];

    public void CalculatePathForGroup(MovingPlatformGroupData group, HoleGameModularSurfaceView surfaceView)
    {
        // Without cells there is no anchor to measure from, so the group keeps the path it had.
        if (group.DisplayCells.Count == 0 || group.PathCells.Count == 0)
        {
            logger.Error($"Moving platform group {group.GroupId} has invalid cells.", HoleGameMovingPlatformController.Tag);
            return;
        }
        var anchor = group.DisplayCells[0];
        var start = surfaceView.CoordinatesToWorldPosition(anchor);
        // Keeps a cell if the whole platform fits into the path with its anchor there. With
        // display cells (2, 0) and (3, 0) on a path from (2, 0) to (5, 0), the anchor may stand at
        // 2, 3 and 4, but not at 5, since (6, 0) isn't in the path.
        var points = group.PathCells
            .Where(cell => group.DisplayCells.TrueForAll(part => group.PathCells.Contains(cell + part - anchor)))
            .Select(surfaceView.CoordinatesToWorldPosition);
        group.PathWorldPositions = SortChronologicalPath([.. points]);
        if (group.PathWorldPositions.Count == 0)
            logger.Error($"Moving platform group {group.GroupId} has no valid path positions!", HoleGameMovingPlatformController.Tag);
        group.CurrentPathIndex = FindNearestPointIndex(group.PathWorldPositions, start);
    }

    public List<Coordinates2Int> GetOccupiedCells(MovingPlatformGroupData group, HoleGameModularSurfaceView surfaceView) =>
        CellsAt(group, surfaceView, group.ParentObject?.Transform.Position ?? Vector3.Zero);

    public SceneObject CreateGroupParent(MovingPlatformGroupData group, SceneObject surfaceParent, int groupId)
    {
        group.PathProgress = 0;
        group.ParentObject = new SceneObject($"MovingPlatformGroup_{groupId}");
        surfaceParent.Add(group.ParentObject);
        return group.ParentObject;
    }

    public static void CalculateAllPathConnections(MovingPlatformGroupData group, HoleGameModularSurfaceView surfaceView)
    {
        group.ConnectionsByPathIndex.Clear();
        group.OccupiedCellsByPathIndex.Clear();
        if (group.DisplayCells.Count == 0 || group.Views.Count == 0)
            return;
        for (var i = 0; i < group.PathWorldPositions.Count; i++)
        {
            var occupied = CellsAt(group, surfaceView, group.PathWorldPositions[i]);
            group.OccupiedCellsByPathIndex.Add(i, occupied);
            var connections = occupied.SelectMany(cell => ConnectionsOf(group, surfaceView, cell, occupied[0])).ToList();
            // A stop without neighbours gets no entry here, although it has one in
            // OccupiedCellsByPathIndex, so a lookup by index can miss.
            if (connections.Count > 0)
                group.ConnectionsByPathIndex.Add(i, connections);
        }
    }

    private static IEnumerable<MovingPlatformConnectionsData> ConnectionsOf(
        MovingPlatformGroupData group, HoleGameModularSurfaceView surfaceView, Coordinates2Int cell, Coordinates2Int first)
    {
        // Shifts the piece's coordinates by the way of the anchor: with the anchor moved from (2,
        // 0) to (5, 0), the piece of (3, 0) is sought at (6, 0). Cells without a living piece give
        // no connections.
        if (group.Views.Find(view => view.Alive() && view.Coordinates - group.DisplayCells[0] + first == cell) is not { } piece)
            yield break;
        foreach (var (step, direction) in Sides)
        {
            if (surfaceView.GetSurfaceItemView(cell + step) is { } neighbor)
                yield return new MovingPlatformConnectionsData(direction, piece, neighbor);
        }
    }

    private static List<Coordinates2Int> CellsAt(MovingPlatformGroupData group, HoleGameModularSurfaceView surfaceView, Vector3 position)
    {
        var first = surfaceView.GetCoordinatesFromWorldPosition(position);
        return group.DisplayCells.ConvertAll(cell => first + cell - group.DisplayCells[0]);
    }

    /// <summary>Beginning with any point, adds the nearest remaining one to the closer end.</summary>
    private static List<Vector3> SortChronologicalPath(List<Vector3> points)
    {
        if (points.Count < 2)
            return points;
        // Made anew with the same argument, the generator gives the same start for the same
        // points, so the order can be repeated.
        var start = points[new SubtractiveRandom(0).Next(points.Count)];
        var chain = new List<Vector3> { start };
        points.Remove(start);
        while (points.Count > 0)
        {
            var next = points.MinBy(point => MathF.Min(Vector3.Distance(point, chain[0]), Vector3.Distance(point, chain[^1])));
            points.Remove(next);
            // Equal distances add to the end. Points at 0, 1, 2 and 3 with 2 as the start grow to
            // 2-1, 2-1-0 and then 3-2-1-0, so a start in the middle still gives one line.
            chain.Insert(Vector3.Distance(next, chain[0]) < Vector3.Distance(next, chain[^1]) ? 0 : chain.Count, next);
        }
        return chain;
    }

    /// <summary>-1 when there are no points.</summary>
    private static int FindNearestPointIndex(List<Vector3> points, Vector3 place) =>
        points.Count == 0 ? -1 : points.IndexOf(points.MinBy(point => Vector3.DistanceSquared(point, place)));
}
