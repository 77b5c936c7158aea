using System.Numerics;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.MovingPlatform.Data;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Floor;
using Line = Modules.HoleGame.Runtime.MovingPlatform.Data.MovingPlatformConnectionsData.Line;

namespace Modules.HoleGame.Runtime.Controllers;

public interface IMovingPlatformBorderController
{
    void UpdateBorders(MovingPlatformGroupData group);
}

/// <summary>Opens the borders between a platform and the floor that it reaches, and closes them as it leaves.</summary>
public sealed class MovingPlatformBorderController : IMovingPlatformBorderController
{
    public MovingPlatformBorderController(HoleGameModularSurfaceView surfaceView)
    {
        var platforms = surfaceView.BlockerGroupsViews.GetValueOrDefault(ModularSurfaceType.MovingPlatform)?.Values.SelectMany(group => group) ?? [];
        foreach (var piece in surfaceView.Items.Concat(platforms).Where(piece => piece.Alive()))
        {
            piece.EnableAllBorder();
            piece.ResetScale();
        }
    }

    public void UpdateBorders(MovingPlatformGroupData group)
    {
        if (group.PreviousPathIndex != group.CurrentPathIndex && group.PreviousPathIndex != group.NextPathIndex)
            Update(group, group.PreviousPathIndex);
        Update(group, group.CurrentPathIndex);
        Update(group, group.NextPathIndex);
    }

    private static void Update(MovingPlatformGroupData group, int pathIndex)
    {
        if (!group.ConnectionsByPathIndex.TryGetValue(pathIndex, out var connections))
            return;
        foreach (var connection in connections)
        {
            var ratio = OpenShare(connection);
            connection.ItemView?.SetBorderScale(connection.Direction, ratio);
            connection.NeighborView?.SetBorderScale(connection.Direction, ratio);
        }
    }

    /// <summary>0 where they touch, 1 from one cell's width on.</summary>
    private static float OpenShare(MovingPlatformConnectionsData connection)
    {
        if (!connection.ItemView.Alive() || !connection.NeighborView.Alive())
            return 1;
        var gap = SideOf(connection.NeighborView, connection.Direction, 1).DistanceTo(SideOf(connection.ItemView, connection.Direction, -1));
        return Math.Clamp(gap / ModularSurfaceConst.UnitSize, 0, 1);
    }

    /// <summary>The platform's pieces name each side after the opposite one.</summary>
    private static Line SideOf(HoleGameModularSurfaceItemView piece, Direction direction, float sign)
    {
        var reach = ModularSurfaceConst.HalfUnitSize * sign;
        var (from, to) = (Direction)(((int)direction + piece.Angle) % 360) switch
        {
            Direction.North => (new Vector3(-1, 0, 1), new Vector3(1, 0, 1)),
            Direction.East => (new Vector3(-1, 0, -1), new Vector3(-1, 0, 1)),
            Direction.South => (new Vector3(-1, 0, -1), new Vector3(1, 0, -1)),
            Direction.West => (new Vector3(1, 0, -1), new Vector3(1, 0, 1)),
        };
        return new Line(piece.Transform.ToWorld(from * reach), piece.Transform.ToWorld(to * reach));
    }
}
