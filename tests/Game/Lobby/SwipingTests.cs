/*
 * Checks through the lobby menu that a page turns after a long drag or a short quick one, and
 * otherwise slides back to home.
 */
using System.Numerics;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.Lobby;

public sealed class SwipingTests : ScreensFixture
{
    private const int Home = 2, Width = 450;

    [Theory]
    [InlineData(0.6f, 1, 1)]
    [InlineData(0.4f, 1, 2)]
    [InlineData(0.1f, 0.1f, 1)]
    [InlineData(0.05f, 0.1f, 2)]
    [InlineData(-0.6f, 1, 2)]
    public void APageTurnsWhenItIsDrawnFarOrFast(float share, float seconds, int expected)
    {
        Screens.OpenScreen(Lobby);
        var menu = Container.menuManager;
        // The drag begins without naming a page, while the later calls name home.
        menu.OnBeginDrag(new Vector2(200, 0));
        Host.Run(seconds);
        var finger = new Vector2(200 + share * Width, 0);
        menu.OnDrag(finger, Home);
        menu.OnEndDrag(finger, Home);
        Host.Run(1);
        Assert.True(menu.IsInScreen(expected));
        // Single also fails if two pages, or none, are still shown after the settling second.
        Assert.Equal(expected, menu.swipeMenuManager.swipeMenuItems.Single(item => item.screen is TestScreen { IsShown: true }).PageIndex);
    }
}
