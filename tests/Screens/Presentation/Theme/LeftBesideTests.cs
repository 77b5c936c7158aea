/*
 * Checks when a tap outside a popup's panel runs the action of its cross. The action only counts
 * in a local variable and closes nothing, so the popup is still there for the next tap. Time runs
 * after each tap so that it is handled before the count is read.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Gallery;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class LeftBesideTests
{
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void ATapBesideAPopupIsOneOnItsCross_AndOneOnThePopupIsNot(bool hasCross, int expected)
    {
        using var screen = new ScreenHost();
        var (host, left) = (screen.Game, 0);
        host.World.Add(Screen(Shade(), Popup("Rules", 900, hasCross ? () => left++ : null)));
        host.Run(1);
        // The middle of the screen lies on the panel and 0.04 lies beside it. Only the second tap
        // may count, which makes 1 with a cross and 0 without.
        foreach (var height in (float[])[0.5f, 0.04f])
        {
            new Finger(host).TapAt(host.Part<CanvasRenderer>().ScreenSize * new Vector2(0.5f, height));
            host.Run(1);
        }
        Assert.Equal(expected, left);
    }

    /// <summary>The tap ends the writing, and the text must not be lost.</summary>
    [Fact]
    public void ATapBesideAPopupWithAFieldLeavesItOpen()
    {
        using var screen = new ScreenHost();
        var (host, left) = (screen.Game, 0);
        // This popup does have a cross action, so only the field can be the reason that the count
        // stays 0.
        host.World.Add(Screen(Shade(), Popup("Your profile", 900, () => left++, Field("Your name", 740, 20).SceneObject)));
        host.Run(1);
        new Finger(host).TapAt(host.Part<CanvasRenderer>().ScreenSize * new Vector2(0.5f, 0.04f));
        host.Run(1);
        Assert.Equal(0, left);
    }
}
