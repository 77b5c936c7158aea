using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.MovingPlatform.Data;
using Nelvora.Game.HoleGame.Floor;

namespace Modules.HoleGame.Runtime.Controllers;

public interface IMovingPlatformBorderController
{
    void UpdateBorders(MovingPlatformGroupData group);
}

/// <summary>Opens the borders between a platform and the floor that it reaches, and closes them as it leaves.</summary>
public sealed class MovingPlatformBorderController : IMovingPlatformBorderController
{
    /// <summary>How far a hole that fills the whole deck can still move to each side.</summary>
    private const float Play = 0.3f;

    public MovingPlatformBorderController(HoleGameModularSurfaceView surfaceView)
    {
        var platforms = surfaceView.BlockerGroupsViews.GetValueOrDefault(ModularSurfaceType.MovingPlatform)?.Values.SelectMany(group => group) ?? [];
        foreach (var piece in surfaceView.Items.Concat(platforms).Where(piece => piece.Alive()))
        {
            piece.EnableAllBorder();
            piece.ResetScale();
        }
    }

    /// <summary>Tells each rail how much deck there is in front of it.</summary>
    public static void FitRails(MovingPlatformGroupData group)
    {
        var deck = group.Views.Select(static piece => piece.Coordinates).ToHashSet();
        foreach (var piece in group.Views)
        {
            foreach (var (outward, direction) in MovingPlatformPathController.Sides)
            {
                var cells = 0;
                for (var next = piece.Coordinates; deck.Contains(next); next -= outward)
                    cells++;
                foreach (var rail in piece.GetBorderView(direction)?.borders ?? [])
                    rail.Tag = new Rail(cells * ModularSurfaceConst.HalfUnitSize - Play);
            }
        }
    }

    public void UpdateBorders(MovingPlatformGroupData group)
    {
        if (group.PreviousPathIndex != group.CurrentPathIndex && group.PreviousPathIndex != group.NextPathIndex)
            Update(group, group.PreviousPathIndex);
        Update(group, group.NextPathIndex);
        // Where it stands comes last: a side that passes along a shore has another neighbour at each point.
        Update(group, group.CurrentPathIndex);
    }

    private static void Update(MovingPlatformGroupData group, int pathIndex)
    {
        if (!group.ConnectionsByPathIndex.TryGetValue(pathIndex, out var connections))
            return;
        foreach (var connection in connections)
        {
            var ratio = ClosedShare(connection);
            connection.ItemView?.SetBorderScale(connection.Direction, ratio);
            connection.NeighborView?.SetBorderScale(connection.Direction, ratio);
        }
    }

    /// <summary>
    /// Returns how far the border is closed: 0 where both sides touch, 1 from a gap of one cell on. Sides that meet only in
    /// part would let the hole out beside them.
    /// </summary>
    private static float ClosedShare(MovingPlatformConnectionsData connection)
    {
        if (!connection.ItemView.Alive() || !connection.NeighborView.Alive())
            return 1;
        var gap = Vector3.Distance(
            MiddleOf(connection.NeighborView, connection.Direction, 1), MiddleOf(connection.ItemView, connection.Direction, -1));
        return Math.Clamp(gap / ModularSurfaceConst.UnitSize, 0, 1);
    }

    /// <summary>Returns the middle of one side. The platform's pieces name each side after the opposite direction.</summary>
    private static Vector3 MiddleOf(HoleGameModularSurfaceItemView piece, Direction direction, float sign)
    {
        var way = (Direction)(((int)direction + piece.Angle) % 360) switch
        {
            Direction.North => Vector3.UnitZ,
            Direction.East => -Vector3.UnitX,
            Direction.South => -Vector3.UnitZ,
            Direction.West => Vector3.UnitX,
        };
        return piece.Transform.ToWorld(way * (ModularSurfaceConst.HalfUnitSize * sign));
    }
}
