/*
 * Checks where layout groups, a paged scroll view and flying items end up in a running scene. Put
 * hangs the component on the canvas, the test fills it or sets it going, and Host.Run lets frames
 * pass before the positions are read. Movement paths are computed directly, without frames. Local
 * positions count from the parent's centre, so half the parent's size is its edge.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common.Common.UI;
using UI;
using UI.LayoutUtilities;

namespace Nelvora.Game.Tests.Widgets;

public sealed class LayoutAndFlightTests : WidgetsFixture
{
    [Theory]
    [InlineData(ChildAlignment.UpperLeft, new[] { -30f, 20, -30 }, new[] { -10f, -10, -50 })]
    [InlineData(ChildAlignment.LowerRight, new[] { 30f, -20, 30 }, new[] { 50f, 10, 10 })]    // the first row is the short one
    public void ChildrenFlowIntoRows(ChildAlignment alignment, float[] x, float[] y)
    {
        // Two boxes take 40 + 10 + 40 = 90 of the 100, so a third doesn't fit beside them. From
        // the upper left, the first centre is at -50 + 20 = -30, and the next row lies 30 + 10 =
        // 40 lower. From the lower right, rows are filled from the last child on, which leaves the
        // first child alone on top.
        var flow = Put(new DynamicFlowLayoutGroup { Spacing = 10, childAlignment = alignment }, 100, 10);
        for (var i = 0; i < 3; i++)
            flow.SceneObject.Add(Box(40, 30));
        Host.Run(0.05f);
        // The group keeps its height of 10 although two rows need 30 + 10 + 30 = 70: it only
        // reports what it would like to have.
        Assert.Equal((10, new Vector2(40, 70)), (((RectTransform)flow.Transform).Size.Y, flow.PreferredSize));
        Assert.Equal(
            x.Zip(y),
            Enumerable.Range(0, 3).Select(i => flow.SceneObject.Child(i).Transform.LocalPosition).Select(place => (place.X, place.Y)));
    }

    [Fact]
    public void ChildrenSpreadBetweenTheEdges()
    {
        var (column, row) = (Put(new EndPointsLayoutGroup { padding = 0.5f }, 100, 200), Put(new HorizontalEndPointsLayoutGroup(), 200, 100));
        for (var i = 0; i < 3; i++)
        {
            column.SceneObject.Add(Box(10, 10));
            row.SceneObject.Add(i == 1 ? Box(10, 10).Off() : Box(10, 10));
        }
        Host.Run(0.05f);
        // The centres are spread, not the borders: the row's ends are at 100, half of its 200. The
        // padding of 0.5 moves the column's ends 50 past its edges, to 150, and the first child is
        // the lowest.
        Assert.Equal([-150, 0, 150], Children(column).Select(place => MathF.Round(place.Y)));
        Assert.Equal([-100, 100], Children(row).Where((_, i) => i != 1).Select(place => MathF.Round(place.X)));
    }

    [Fact]
    public void ASwipeTurnsOnePage()
    {
        var content = new RectTransform { SizeDelta = new(1000, 100) };
        var view = Put(new ScrollView { Content = content, IsHorizontal = true }, 300, 100);
        view.SceneObject.Add(new SceneObject("content", content));
        var turned = new List<(int, SnapSource)>();
        var pages = new ScrollSnap(view, 300);
        pages.OnSnap += (page, source) => turned.Add((page, source));
        view.SceneObject.Add(pages);
        Host.Run(0.02f);
        pages.SnapToPage(2, SnapSource.OpeningButton);
        Host.Run(0.5f);
        Assert.Equal(-600, content.AnchoredPosition.X);
        Assert.Equal([(0, SnapSource.OpeningButton), (0, SnapSource.OpeningButton), (2, SnapSource.OpeningButton)], turned);
        pages.SnapToPage(1, SnapSource.OpeningButton);
        // No frame passes between these two calls, and the reset wins: the content ends at 0, not
        // at -300.
        pages.ResetSnapper(SnapSource.OpeningButton);
        Host.Run(0.5f);
        Assert.Equal(0, content.AnchoredPosition.X);

        view.SceneObject.Add(new Image { RaycastTarget = true });
        var middle = Host.Part<CanvasRenderer>().ScreenSize / 2;
        Host.Part<Pointer>();
        Host.Part<TouchInput>().Press(middle);
        // Moving 40 to the left between press and release is enough for a whole page of 300.
        Host.Part<TouchInput>().Release(middle - new Vector2(40, 0));
        Host.Run(0.5f);
        Assert.Equal(-300, content.AnchoredPosition.X);
    }

    [Theory]
    [InlineData(5, 1.5f)]
    [InlineData(20, 2)]
    [InlineData(-20, -2)]
    public void APathBendsMoreTheFartherItLeads(float end, float bend)
    {
        // The bend grows from 1 to 2 over a distance of 10 and then stays: 5 gives 1.5, and 20
        // gives 2. It takes the sign of the direction, so an end at -20 puts the middle point at
        // -10 - 2 = -12.
        var config = new GenericAtoBConfig
        {
            MovementCurveOffset = new CurveOffset { Enabled = true, MinPosition = new(1, 0), MaxPosition = new(2, 0), Distance = 10 },
        };
        var path = GenericAToB.CreateMovementPath(Vector3.Zero, new Vector3(end, 0, 0), config);
        Assert.Equal(end / 2 + bend, path[1].X);
        config.MovementCurveOffset.Enabled = false;
        Assert.Equal(2, GenericAToB.CreateMovementPath(Vector3.Zero, Vector3.One, config).Length);
    }

    [Fact]
    public void AnItemPopsUpFliesAndArrivesSmall()
    {
        var item = Put(new AnimatingToTargetItemView());
        SceneObject? arrived = null;
        item.AnimateItemToTarget(Vector3.Zero, new Vector3(1, 1, 0), true, done => arrived = done, new Vector3(0.5f));
        Assert.Equal(0, item.Transform.LocalScale.X);
        Host.Run(0.4f);
        Assert.Equal(1, item.Transform.LocalScale.X, 0.01f);
        Host.Run(0.5f);
        // 0.9 seconds have passed here and 1.1 at the next check, so the arrival has to fall
        // between them.
        Assert.Null(arrived);
        Host.Run(0.2f);
        Assert.Same(item.SceneObject, arrived);
        Assert.Equal((0.5f, 1), (item.Transform.LocalScale.X, MathF.Round(item.Transform.Position.X, 3)));
    }

    /// <summary>
    /// Positions are read when the result is enumerated, not when this is called.
    /// </summary>
    private static IEnumerable<Vector3> Children(Component parent) =>
        Enumerable.Range(0, parent.SceneObject.ChildCount).Select(i => parent.SceneObject.Child(i).Transform.LocalPosition);
}
