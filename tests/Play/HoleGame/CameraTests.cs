/*
 * Checks how the camera follows the hole and how its zoom and target are worked out. The first
 * test plays CameraFollow in a running host, where tweens advance as the host runs. The others
 * call HoleGameCameraUtility, Shores or CameraTarget directly, and most of them judge the result
 * by projecting points of the board onto the screen. The tests share one BoardCamera, which the
 * follower moves in the first test and LookFrom places in others.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Cameras;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class CameraTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly SceneObject _hole = new("hole"), _eye = new("camera");
    private readonly BoardCamera _camera = new();
    private readonly CameraFollow _follow;

    public CameraTests()
    {
        _follow = new CameraFollow(_camera, _hole.Transform) { smoothSpeed = 6 };
        _host.World.Add(_hole);
        _host.World.Add(_eye).Add(_follow);
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void TheCameraWaitsForTheIntroThenFollowsAndLooksElsewhereUntilItIsReleased()
    {
        _hole.Transform.Position = new Vector3(10, 0, 0);
        // A second passes with the hole at 10, but the target stays at 0, since following begins
        // only with the zoom tween.
        _host.Run(1);
        Assert.Equal(0, _camera.Target.X, 0.001f);

        // The task is let go instead of awaited, because the Run after it is what gives the tween
        // time to play.
        _follow.UpdateZoomTween(1.5f, 3, 1, 0, Ease.OutQuad).Forget();
        _host.Run(3);
        Assert.Equal(10, _camera.Target.X, 0.001f);
        Assert.Equal(15, _camera.Position.Y, 0.001f);

        _follow.LookAtObject(new Vector3(-5, 0, 4), 0.5f, Ease.Linear).Forget();
        _host.Run(2);
        Assert.Equal(new Vector3(-5, 0, 4), Rounded(_camera.Target));

        _follow.ReleaseLookAt(0.5f, Ease.Linear).Forget();
        // Only half of the release has played when the next look begins. The new look has to win,
        // or the unfinished release would pull the target back to the hole.
        _host.Run(0.25f);
        _follow.LookAtObject(new Vector3(-5, 0, 4), 0.5f, Ease.Linear).Forget();
        _host.Run(2);
        Assert.Equal(new Vector3(-5, 0, 4), Rounded(_camera.Target));
    }

    [Fact]
    public void TheWholeBoardFitsByItsLengthAndACellToSpare()
    {
        var camera = new BoardCamera { FieldOfView = 60, Screen = new Vector2(500, 1000) };
        Assert.Equal(4.456f, HoleGameCameraUtility.CalculateZoomToFitWidth(camera, 10, 1.5f), 0.001f);
        // The second coordinates run from 2 to 7, which is six cells, and one to spare makes
        // seven. The first coordinates span just five, so the length decides.
        Assert.Equal(
            HoleGameCameraUtility.CalculateZoomToFitWidth(camera, 7, 1),
            HoleGameCameraUtility.CalculateStartZoomLevel(camera, [new(5, 2), new(1, 7)], 1, 1));
    }

    /// <summary>
    /// A wide, a nearly square and a narrow window, as the side that limits the view changes with
    /// the shape.
    /// </summary>
    [Theory, InlineData(1280, 800), InlineData(800, 1000), InlineData(360, 800)]
    public void NoWindowCutsOffTheBoardsLength(int width, int height)
    {
        var camera = new BoardCamera { Screen = new Vector2(width, height) };
        // Seven cells and one to spare, each 3 wide, make 24. Seen from the middle that is 12 to
        // either side, the two points checked below.
        var zoom = HoleGameCameraUtility.CalculateStartZoomLevel(camera.Upright, [new(0, 0), new(0, 6)], 3, 1);
        camera.LookFrom(CameraFollow.UsualOffset * zoom, Vector3.Zero);
        Assert.InRange(camera.ToScreen(new Vector3(0, 0, 12)).Y, 0, height);
        Assert.InRange(camera.ToScreen(new Vector3(0, 0, -12)).Y, 0, height);
    }

    [Fact]
    public void TheBoardsMiddleIsShownUnlessTheHoleWouldBeOutOfSight()
    {
        var offset = new Vector3(0, 5, -3);
        Vector3 TargetFor(Vector3 hole) => HoleGameCameraUtility.CalculateOptimalCameraTarget(_camera, hole, Vector3.Zero, offset, 10, 0.1f);
        Assert.Equal(Vector3.Zero, TargetFor(new Vector3(1, 0, 0)));
        var target = TargetFor(new Vector3(30, 0, 0));
        Assert.InRange(target.X, 15, 29);
        Assert.True(HoleGameCameraUtility.IsVisibleInViewport(_camera, new Vector3(30, 0, 0), target, 10, offset, 0.1f));
        // Moving the target back by just 0.2 loses the hole, so the target was shifted no further
        // from the middle than it had to be.
        Assert.False(HoleGameCameraUtility.IsVisibleInViewport(_camera, new Vector3(30, 0, 0), target - new Vector3(0.2f, 0, 0), 10, offset, 0.1f));
    }

    /// <summary>Six columns reach down to row 0, but the first three only to row 3.</summary>
    [Fact]
    public void TheViewEndsWhereTheShoreIsAndGlidesToWhereItIsLower()
    {
        const float cell = ModularSurfaceConst.UnitSize;
        var shores = new Shores(
            [.. from x in Enumerable.Range(0, 9) from z in Enumerable.Range(0, 8) where x > 2 || z > 2 select new Vector3(x, 0, z) * cell]);
        // Asks for the shore at row 3 and turns the world distance back into cells. Cells are
        // centred on their coordinates, so land from row 3 on ends at 2.5 and land from row 0 on
        // ends at -0.5.
        float From(float x) => shores.Ends(new Vector3(x, 0, 3) * cell)!.Value.Near / cell;
        Assert.Equal(2.5f, From(0), 0.01f);
        Assert.Equal(-0.5f, From(6), 0.01f);
        // The shore drops by three cells in all. A sudden step would show up as a difference of 3
        // between two neighbouring samples, while a glide stays within 0.3 and never climbs back.
        for (var x = 0f; x < 6; x += 0.1f)
            Assert.InRange(From(x) - From(x + 0.1f), -0.001f, 0.3f);
    }

    /// <summary>The far part of the board is half as wide, except for one row that reaches out to the left.</summary>
    [Theory, InlineData(6, 12), InlineData(0, 8)]
    public void WhereTheBoardIsNarrowTheViewKeepsToItsLandAndTheHoleInSight(float x, float z)
    {
        // Columns 6 to 11 are land in all twenty rows, columns 0 to 5 only in rows 0 to 2 and in
        // row 8. The first case puts the hole at the left edge of the narrow part, the second at
        // the tip of row 8.
        const float cell = ModularSurfaceConst.UnitSize, radius = 1.6f, zoom = 10;
        List<Vector3> ground =
        [
            .. from column in Enumerable.Range(0, 12)
               from row in Enumerable.Range(0, 20)
               where column > 5 || row is < 3 or 8
               select new Vector3(column, 0, row) * cell,
        ];
        var (hole, board) = (new Vector3(x, 0, z) * cell, new Bounds(new Vector3(5.5f, 0, 9.5f) * cell, new Vector3(12, 0, 20) * cell));
        var target = CameraTarget.PlaceOn(board, new Shores(ground), hole, radius, zoom);
        _camera.LookFrom(target + CameraFollow.UsualOffset * zoom, target);
        Assert.InRange(_camera.ToScreen(hole - new Vector3(radius, 0, 0)).X, 0.02f * _camera.Screen.X, _camera.Screen.X / 2);
        // Column 5.5 is the shore only in the first case, and there it must lie in the left fifth
        // of the screen, so that little is shown beyond the land. In row 8 the land runs on past
        // it.
        if (x > 5)
            Assert.InRange(_camera.ToScreen(hole with { X = 5.5f * cell }).X, 0, 0.2f * _camera.Screen.X);
    }

    [Theory, InlineData(1.6f, 10), InlineData(4, 14)]
    public void AtTheNearShoreTheHoleAndItsSizeStandAboveTheBoosters(float radius, float zoom)
    {
        var board = new Bounds(Vector3.Zero, new Vector3(60, 0, 80));
        // The board is 80 long around zero, so the hole stands at -40, right on the near edge.
        var hole = new Vector3(0, 0, board.Min.Z);
        var target = CameraTarget.PlaceOn(board, shores: null, hole, radius, zoom);
        _camera.LookFrom(target + CameraFollow.UsualOffset * zoom, target);
        // Screen heights count upwards from the bottom. With a radius of 4 the point checked is
        // 4.64 nearer than the hole's middle.
        Assert.True(_camera.ToScreen(hole - new Vector3(0, 0, 1.16f * radius)).Y > 0.15f * _camera.Screen.Y);
    }

    private static Vector3 Rounded(Vector3 v) => new(MathF.Round(v.X, 2), MathF.Round(v.Y, 2), MathF.Round(v.Z, 2));
}
