/*
 * Tests what single screens do while they open and close, and how sorted parts follow their
 * screen's order. Screens are opened through the fixture's ScreenManager, and Host.Run moves time
 * to chosen points of the fade. The last test builds its own SortOrderGroup and needs no screen.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Sorting;

namespace Nelvora.Game.Tests.Screens;

public sealed class ScreenTests : ScreensFixture
{
    [Fact]
    public void AClosingScreenWaitsThenFadesButIsDeadToTheTouchAtOnce()
    {
        var screen = (TestScreen)Screens.OpenScreen("WinScreen");
        Assert.True(screen.IsShown && screen.CanBeTouched);
        screen.Deactivate(new CloseScreenArguments(0.5f));
        Assert.True(screen.IsShown && !screen.CanBeTouched);
        // At 0.45 seconds the delay of 0.5 is not over, so alpha is still 1. At 0.6 the fade is
        // under way, and by 0.75 the canvas is off.
        Host.Run(0.45f);
        Assert.Equal(1, screen.SceneObject.Get<CanvasGroup>()!.Alpha);
        Host.Run(0.15f);
        Assert.InRange(screen.SceneObject.Get<CanvasGroup>()!.Alpha, 0.1f, 0.9f);
        Host.Run(0.15f);
        Assert.False(screen.SceneObject.Get<Canvas>()!.Enabled);
    }

    [Fact]
    public void AScreenThatComesBackWhileItFadesIsWhole()
    {
        var screen = (TestScreen)Screens.OpenScreen("WinScreen");
        Screens.CloseScreen("WinScreen");
        Host.Run(0.1f);
        Screens.OpenScreen("WinScreen");
        // Runs well past the end of the interrupted fade, which would otherwise still switch the
        // reopened screen off.
        Host.Run(1);
        Assert.True(screen.IsShown && screen.CanBeTouched);
    }

    [Fact]
    public void TheCurrencyPanelGoesBackToWhatItShowedBeforeTheScreen()
    {
        var panel = Container.GetCurrencyContainer();
        panel.CurrencyPanelVisibility = new CurrencyPanelVisibility(true, false, false, false, false, 7);
        // PlayScreen is not preloaded, so it is opened and closed once to exist before WithPanel
        // can change it.
        Screens.OpenScreen("PlayScreen");
        Screens.CloseScreenNow("PlayScreen");
        var screen = ((TestScreen)Screens.GetScreen("PlayScreen")!).WithPanel(new CurrencyPanelVisibility(false, true, false, false, false, 0));
        Screens.OpenScreen("PlayScreen");
        // The second opening must not remember the screen's own panel as the earlier state, or
        // closing would bring back life instead of coin and 7.
        Screens.OpenScreen("PlayScreen");
        var shown = panel.CurrencyPanelVisibility;
        Assert.Equal((false, true, screen.Order + 1), (shown.ShowCoin, shown.ShowLife, shown.SortingOrder));
        Screens.CloseScreen("PlayScreen");
        shown = panel.CurrencyPanelVisibility;
        Assert.Equal((true, false, 7), (shown.ShowCoin, shown.ShowLife, shown.SortingOrder));
    }

    [Fact]
    public void SortedPartsKeepTheirDistanceToTheScreen()
    {
        var group = Area().Add(new SortOrderGroup());
        var (near, hidden) = (Part(3), Part(1));
        group.SceneObject.Add(near.SceneObject).Add(hidden.SceneObject.Off());
        Host.World.Add(group);
        // Each part gets the group's order plus its local one, 160 + 3 and 160 + 1, even the part
        // that is switched off.
        group.Initialize(160);
        Assert.Equal((163, 161), (near.Order, hidden.Order));
        // The active part drops to the group's 160, while the inactive one keeps 161.
        group.ReturnToDefault();
        Assert.Equal((160, 161), (near.Order, hidden.Order));
    }

    private static Canvas Part(int localOrder)
    {
        var canvas = Area().Add(new Canvas());
        canvas.SceneObject.Add(new SortOrderCanvasElement(canvas) { localSortOrder = localOrder });
        return canvas;
    }
}
