using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.HoleGame.Hole;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>From how far away a level is seen before play begins: its whole board fits below the goals.</summary>
internal static class FirstLook
{
    /// <summary>In shares of the screen, from its lower left corner.</summary>
    private static readonly Vector2 Least = new(0.02f, 0.03f), Most = new(0.98f, 0.84f);

    /// <summary>What a level file tells: the screen's width for each cell of the board's length.</summary>
    public static float DistanceFor(List<Coordinates2Int> cells, ModularSurfaceViewData grid, Vector3 start)
    {
        var corners = cells.Select(grid.PositionOf).SelectMany(static place => CornersOf(place)).ToList();
        var middle = grid.PositionOf(new Coordinates2Int(
            (cells.Min(cell => cell.X) + cells.Max(cell => cell.X)) / 2, (cells.Min(cell => cell.Y) + cells.Max(cell => cell.Y)) / 2));
        var camera = new BoardCamera();
        for (var distance = 0.1f; ; distance += 0.01f)
        {
            var zoom = HoleGameCameraUtility.CalculateStartZoomLevel(camera, cells, distance, HoleGamePlayerView.FirstZoom);
            var target = HoleGameCameraUtility.CalculateOptimalCameraTarget(camera, start, middle, CameraFollow.UsualOffset, zoom, HoleGamePlayerView.StartZoomScreenMargin);
            camera.LookFrom(target + CameraFollow.UsualOffset * zoom, target);
            if (corners.TrueForAll(corner => IsSeen(camera.ToScreen(corner) / camera.Screen)))
                return MathF.Round(distance, 2);
        }
    }

    private static IEnumerable<Vector3> CornersOf(Vector3 place) =>
        from x in (float[])[-1, 1]
        from z in (float[])[-1, 1]
        select place + new Vector3(x, 0, z) * ModularSurfaceConst.HalfUnitSize;

    private static bool IsSeen(Vector2 place) => place.X >= Least.X && place.Y >= Least.Y && place.X <= Most.X && place.Y <= Most.Y;
}
