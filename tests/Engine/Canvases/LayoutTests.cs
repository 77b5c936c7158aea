/*
 * Checks where rectangles end up when a parent, a LayoutGroup or a turned and scaled transform
 * places them. Positions are measured from the parent's middle with y upwards, so the expected
 * values start from half the parent's size. The tests need no host: those with a LayoutGroup call
 * LayoutPass.Run themselves, while an edge distance must hold as soon as a size is set.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Canvases;

public class LayoutTests
{
    [Fact]
    public void AnEdgeKeepsItsDistanceWhenTheSizeChanges()
    {
        var parent = Box(1000, 500);
        var child = Box(100, 100).Bottom(70);
        parent.Add(child);
        // The parent's lower edge is at -250, the child's edge 70 above it and its middle another
        // 50: -130.
        Assert.Equal(-250 + 70 + 50, child.Transform.LocalPosition.Y);
        Placing.RectOf(child).Size = new Vector2(100, 300);
        Assert.Equal(-250 + 70 + 150, child.Transform.LocalPosition.Y);
        Placing.RectOf(parent).Size = new Vector2(1000, 1000);
        Assert.Equal(-500 + 70 + 150, child.Transform.LocalPosition.Y);
    }

    [Theory]
    [InlineData(400, 100, 100, 200)]      // the flexible one takes what is left
    [InlineData(180, 80, 80, 20)]         // all shrink to their least
    [InlineData(100, 80, 80, 20)]
    public void ARowSharesItsRoom(float width, float first, float second, float third)
    {
        var row = Box(width, 50);
        row.Add(new LayoutGroup { Flow = Flow.Row });
        // The wanted widths add up to 220. In 400, the 180 left over go to the flexible child: 20
        // + 180 = 200. The least widths add up to 180, so in 100 the row overflows instead of
        // shrinking further.
        foreach (var (wanted, least, flexible) in ((float, float, float)[])[(100, 80, 0), (100, 80, 0), (20, 20, 1)])
        {
            var child = Box(wanted, 50);
            child.Add(new LayoutElement { MinSize = new Vector2(least, 50), Flexible = new Vector2(flexible, 0) });
            row.Add(child);
        }
        LayoutPass.Run(row);
        Assert.Equal([first, second, third], Children(row).Select(rect => rect.Size.X));
    }

    [Fact]
    public void AColumnTakesTheSizeOfWhatIsShown()
    {
        var column = Box(0, 0);
        column.Add(new LayoutGroup { Flow = Flow.Column, Gap = new Vector2(10), Padding = new Margins(5), FitsHeight = true, FitsWidth = true });
        column.Add(Box(100, 40)).Add(Box(300, 60)).Add(Box(50, 500).Off()).Add(Box(10, 10));
        column.Child(3).Add(new LayoutElement { IsFree = true });
        LayoutPass.Run(column);
        // Only the first two children count, as the third is off and the fourth is free: 300 + 2 *
        // 5 wide, 40 + 10 + 60 + 2 * 5 high.
        Assert.Equal(new Vector2(310, 120), Placing.RectOf(column).Size);
        Assert.Equal(new Vector3(0, 60 - 5 - 20, 0), column.Child(0).Transform.LocalPosition);
        Assert.Equal(new Vector3(0, -60 + 5 + 30, 0), column.Child(1).Transform.LocalPosition);
    }

    [Fact]
    public void PartsThatDontFitWrapIntoTheNextRow()
    {
        var flow = Box(250, 0);
        flow.Add(new LayoutGroup { Flow = Flow.Wrap, Gap = new Vector2(10), FitsHeight = true, ChildAlign = new Vector2(0, 1) });
        flow.Add(Box(120, 40)).Add(Box(120, 60)).Add(Box(120, 30));
        LayoutPass.Run(flow);
        // Two parts fill the width exactly, 120 + 10 + 120 = 250, and must still share a row. The
        // height is 60 for the taller of them, 10 for the gap and 30 for the third.
        Assert.Equal(100, Placing.RectOf(flow).Size.Y);
        Assert.Equal(new Vector3(-125 + 60, -50 + 15, 0), flow.Child(2).Transform.LocalPosition);
    }

    [Fact]
    public void ATurnedAndScaledRectangleKnowsWhatItContains()
    {
        var parent = Box(1000, 1000);
        parent.Transform.LocalScale = new Vector3(0.01f);
        var child = Box(200, 20).At(100, 0).Turn(90);
        parent.Add(child);
        var rect = Placing.RectOf(child);
        Assert.True(rect.Contains(new Vector3(1, 0.9f, 0)));
        // Without the turn, the child would reach from 0 to 2 along x and contain this point.
        Assert.False(rect.Contains(new Vector3(1.9f, 0, 0)));
    }

    private static SceneObject Box(float width, float height) => new("box", new RectTransform { SizeDelta = new Vector2(width, height) });

    private static IEnumerable<RectTransform> Children(SceneObject node)
    {
        for (var i = 0; i < node.ChildCount; i++)
            yield return Placing.RectOf(node.Child(i));
    }
}
