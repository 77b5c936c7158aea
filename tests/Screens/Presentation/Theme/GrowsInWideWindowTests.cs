/*
 * Checks the scale that a window-filling view takes from the window's size, the panel's height and
 * the presence of a shade behind the popup. The view joins the world, the host runs briefly so
 * that the layout settles, and then the scale and the rectangles are read.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class GrowsInWideWindowTests
{
    [Theory]
    [InlineData(450, 975, 1000, true, 1)]
    [InlineData(800, 1200, 1000, true, 1.2f)]
    [InlineData(800, 1200, 1800, true, 1)]    // there is no room above and below it
    [InlineData(800, 1200, 1000, false, 1)]   // a part of a page
    public void APopupGrowsWhereThereIsRoom_AndItsShadeStillFillsTheWindow(int width, int height, float panelHeight, bool isPopup, float growth)
    {
        using var host = new GameHost();
        host.Part<CanvasRenderer>().HeadlessSize = new Vector2(width, height);
        SceneObject behind = isPopup ? Shade() : Icon("star", 100), view = Group(0, 0, behind, Popup("Rules", panelHeight, null)).Fill();
        var window = Screen(view);
        host.World.Add(window);
        host.Run(0.1f);
        Assert.Equal(growth, view.Transform.LocalScale.X, 0.001f);
        // The scale multiplies the laid-out height, so a view grown by 1.2 must be laid out at
        // 1200 / 1.2 = 1000 to cover a height of 1200 exactly.
        Assert.Equal(Placing.RectOf(window).Size.Y, Placing.RectOf(view).Size.Y * growth, 0.1f);
    }
}
