/*
 * Checks that Beside gives 0 inside a spared rectangle and 1 far from it, until ForgetWords drops
 * the rectangle.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Tests.Drawing;

public class BrushTests
{
    [Fact]
    public void FlyingPartsDontCoverTheTextsOfACanvas()
    {
        using var host = new GameHost();
        var canvases = host.Part<CanvasRenderer>();
        var brush = new Brush(canvases.Batch, host.Part<SpriteAtlas>()) { ToScreen = Matrix3x2.CreateScale(0.4f) };
        brush.Spare(new Rect(0, 0, 100, 40));
        // The first point is the rectangle's middle, the second lies 40 beyond its edge.
        Assert.Equal((0, 1), (brush.Beside(new(50, 20), 20), brush.Beside(new(50, 80), 20)));
        brush.ForgetWords();
        Assert.Equal(1, brush.Beside(new(50, 20), 20));
    }
}
