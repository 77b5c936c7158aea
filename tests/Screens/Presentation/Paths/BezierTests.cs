/*
 * Checks movement along Bezier curves, from the evaluator that turns progress into a position up
 * to the components that move a Transform. The tests use points on the x axis, so that the
 * expected place can be reckoned from lengths. Place puts each component on an object of its own
 * in the host's world, and tests that depend on the components' own updates run a frame before
 * they look.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using TechArt.BezierTool;

namespace Nelvora.Game.Tests.Presentation.Paths;

public sealed class BezierTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly Transform _moved = new SceneObject("moved").Transform;

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Progress is a share of the length, not of the segments: the curve is 4 long, so 0.25 is at x
    /// = 1 and 0.5 at x = 2, within the long segment. Values outside 0 to 1 stop at the ends.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.25f, 1)]
    [InlineData(0.5f, 2)]
    [InlineData(2, 4)]
    public void ACurveIsWalkedAtAnEvenSpeed(float progress, float x)
    {
        // The handle makes the speed along the long segment uneven.
        var curve = new BezierCurve(
            At(0), new BezierPoint(At(1).Point, new Vector3(2, 0, 0), Vector3.Zero), new BezierPoint(At(4).Point, default, Vector3.Zero));
        Assert.Equal(x, new BezierCurveEvaluator(curve).EvaluatePosition(progress).X, 0.01f);
    }

    [Fact]
    public void AChangedCurveIsNoticed()
    {
        var (curve, flat) = (new BezierCurve(At(0), At(2)), new BezierCurve(At(3), At(3)));
        var evaluator = new BezierCurveEvaluator(curve);
        Assert.Equal(2, evaluator.AllLength, 0.001f);
        // The length was already measured as 2. After this change, half way must be at 3, so the
        // evaluator can't go on using the old measure.
        curve.SetEndPoint(new Vector3(6, 0, 0));
        Assert.Equal(3, evaluator.EvaluatePosition(0.5f).X, 0.001f);
        // A curve without length must give its point and not a division by zero, and one without
        // points gives the origin.
        Assert.Equal(new Vector3(3, 0, 0), new BezierCurveEvaluator(flat).EvaluatePosition(0.5f));
        Assert.Equal(Vector3.Zero, new BezierCurveEvaluator(new BezierCurve()).EvaluatePosition(1));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMoverGoesFromOnePlaceOfTheWorldToAnother(bool worldSpace)
    {
        var curve = new BezierCurveComponent
        {
            _isWorldSpaceMode = worldSpace,
            _resetToInitialPathOnDisable = true,
            _curve = { Points = { At(0), At(1), At(2) } },
        };
        // Scale and position make local and world points differ widely: x = 5 in the world is (5 -
        // 7) / 0.01 = -200 on the curve's object. A forgotten conversion would therefore be
        // noticed.
        Place(curve).Transform.LocalScale = new Vector3(0.01f);
        curve.Transform.Position = new Vector3(7, 7, 7);
        var mover = Place(new BezierMoveComponent(_moved, curve));
        _host.Run(0.1f);
        mover.SetStartEndWorldPointsForCurve(new Vector3(1, 2, 3), new Vector3(5, 6, 3));
        mover.Progress = 1;
        Assert.True(Vector3.Distance(new Vector3(5, 6, 3), _moved.Position) < 0.001f);
        // Switching the object off brings back the points it began with, so the last one is at 2
        // again.
        curve.SceneObject.Active = false;
        Assert.Equal(2, curve._curve.Points[^1].Point.X);
    }

    [Fact]
    public void AnInvalidPointIsTheCallersError()
    {
        // The curve has no points, so index 1 names none.
        var mover = Place(new BezierMoveComponent(_moved, Place(new BezierCurveComponent())));
        Assert.Throws<ArgumentException>(() => mover.SetPointWorldPosition(1, default));
    }

    /// <summary>
    /// The whole part chooses the curve and the rest is the progress on it: 1.25 is a quarter of
    /// the way from 10 to 11. Beyond the three curves, the expected places are the ends of the
    /// first one, 0 and 1.
    /// </summary>
    [Theory]
    [InlineData(1.25f, 10.25f)]
    [InlineData(-2, 0)]
    [InlineData(7, 1)]
    public void EachWholeNumberIsACurveOfItsOwn(float progress, float x)
    {
        var mover = Place(new MultipleBezierMoveComponent(_moved, Line(0), Line(10), Line(20)));
        _host.Run(0.1f);
        mover.Progress = progress;
        _host.Run(0.1f);
        Assert.Equal(x, _moved.Position.X, 0.001f);
    }

    /// <summary>
    /// With an offset of 0 the members move one after another: 0.5 of four is 2, so two are done
    /// and two haven't begun. With 1 they all move together.
    /// </summary>
    [Theory]
    [InlineData(0, new[] { 1f, 1, 0, 0 })]
    [InlineData(1, new[] { 0.5f, 0.5f, 0.5f, 0.5f })]
    public void AGroupSpreadsItsProgress(float together, float[] expected)
    {
        var group = Place(new GroupProgressComponent { _progressComponentOffset = together });
        // The array keeps the movers that were added to the group. A lazy sequence would create
        // new ones when it is read again below.
        var movers = expected.Select(_ => Place(new BezierMoveComponent(_moved, Line(0)))).ToArray();
        Array.ForEach(movers, group.AddProgressComponent);
        group.Progress = 0.5f;
        Assert.Equal(expected, movers.Select(mover => MathF.Round(mover.Progress, 4)));
    }

    [Fact]
    public void TheMirroredWayKeepsItsEnds()
    {
        // The way goes from 0 to 3 and back to 0, so its middle is at 3. A MirrorValue of 0.5
        // brings the middle down to 0, level with both ends.
        var curve = Place(new BezierCurveComponent { _autoMirroring = true, _curve = { Points = { At(0), At(3), At(0) } } });
        Assert.Equal(3, curve.EvaluatePosition(0.5f).X, 0.01f);
        curve.MirrorValue = 0.5f;
        Assert.Equal(0, curve.EvaluatePosition(0.5f).X, 0.01f);
    }

    private static BezierPoint At(float x) => new(new Vector3(x, 0, 0));

    /// <summary>
    /// The line is one unit long, so the progress on it is also the distance from x.
    /// </summary>
    private BezierCurveComponent Line(float x) => Place(new BezierCurveComponent { _curve = { Points = { At(x), At(x + 1) } } });

    private T Place<T>(T component) where T : Component
    {
        _host.World.Add(new SceneObject().With(component));
        return component;
    }
}
