/*
 * Works out how the camera frames the board: the zoom at which a given stretch fills the picture's
 * width, and the spot to look at so that the hole stays in view. The start zoom treats the board's
 * length as such a width. The target search tries spots on the line from the board's middle to the
 * hole, and puts each to the visibility test. Nothing is remembered between calls.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Cameras;

/// <summary>Frames the whole board before play begins.</summary>
public static class HoleGameCameraUtility
{
    /// <summary>Twice the camera's usual distance at a zoom of 1.</summary>
    private const float UsualDepth = 11.661903f;
    private const float Precision = 0.1f;

    public static float CalculateZoomToFitWidth(BoardCamera camera, float targetWidth, float baseZoom) =>
        targetWidth / (camera.Screen.X / camera.Screen.Y * MathF.Tan(camera.FieldOfView * MathF.PI / 360) * UsualDepth) * baseZoom;

    /// <summary>Returns the zoom that shows the board's length, with a cell to spare.</summary>
    public static float CalculateStartZoomLevel(BoardCamera camera, IReadOnlyCollection<Coordinates2Int> cells, float distance, float baseZoom) =>
        CalculateZoomToFitWidth(camera, (cells.Max(cell => cell.Y) - cells.Min(cell => cell.Y) + 2) * distance, baseZoom);

    public static bool IsVisibleInViewport(
        BoardCamera? camera, Vector3 positionToCheck, Vector3 cameraTarget, float zoom, Vector3 cameraOffset, float margin)
    {
        // Without a camera everything counts as seen, so the target search returns the board's
        // middle.
        if (camera == null)
            return true;
        // The test uses a camera of its own, so that the real one isn't moved.
        var probe = new BoardCamera { FieldOfView = camera.FieldOfView, Screen = camera.Screen };
        probe.LookFrom(cameraTarget + cameraOffset * zoom, cameraTarget);
        // A point behind the camera could still be projected into the picture, so it is ruled out
        // first.
        if (Vector3.Dot(positionToCheck - probe.Position, probe.Forward) <= 0)
            return false;
        var place = probe.ToScreen(positionToCheck) / probe.Screen;
        return place.X >= margin && place.X <= 1 - margin && place.Y >= margin && place.Y <= 1 - margin;
    }

    /// <summary>The point nearest to the board's middle from which the hole is still seen.</summary>
    public static Vector3 CalculateOptimalCameraTarget(
        BoardCamera? camera, Vector3 playerPosition, Vector3 surfaceCenter, Vector3 cameraOffset, float zoomLevel, float margin)
    {
        bool SeesHoleFrom(Vector3 target) => IsVisibleInViewport(camera, playerPosition, target, zoomLevel, cameraOffset, margin);
        if (SeesHoleFrom(surfaceCenter))
            return surfaceCenter;
        var (low, high) = (0f, Vector3.Distance(playerPosition, surfaceCenter));
        var way = high > 0.00001f ? (playerPosition - surfaceCenter) / high : Vector3.Zero;
        // The low end has failed the test, and the high end, at first the hole itself, is taken to
        // pass. A distance of 10 is halved seven times, to about 0.078, before the gap is within
        // the precision.
        for (var step = 0; step < 100 && high - low > Precision; step++)
        {
            var middle = (high + low) / 2;
            if (SeesHoleFrom(surfaceCenter + way * middle))
                high = middle;
            else
                low = middle;
        }
        // This is the last spot that passed, or the hole's own place if none in between did.
        return surfaceCenter + way * high;
    }
}
