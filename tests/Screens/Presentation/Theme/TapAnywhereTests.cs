/*
 * Checks that a pressable glass on a canvas takes a touch close to the edge of the screen, not
 * only one in its middle.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public sealed class TapAnywhereTests
{
    /// <summary>The text that asks for the tap is often there.</summary>
    [Fact]
    public void TheEdgeOfTheScreenBelongsToIt()
    {
        using var host = new GameHost();
        // The result isn't used: the call matters only for what it sets up in the host.
        host.Part<Pointer>();
        var (touch, clicks) = (host.Part<TouchInput>(), 0);
        Canvas.Create("canvas").SceneObject.Add(Pressable(Glass(), "anywhere", () => clicks++).SceneObject);
        host.Run(0.1f);
        var edge = host.Part<CanvasRenderer>().ScreenSize * new Vector2(0.5f, 0.02f);
        // The finger rests for 0.2 seconds, and the click is counted after the release.
        touch.Press(edge);
        host.Run(0.2f);
        touch.Release(edge);
        host.Run(0.1f);
        Assert.Equal(1, clicks);
    }
}
