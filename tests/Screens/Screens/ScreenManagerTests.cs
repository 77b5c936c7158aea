/*
 * Tests how ScreenManager orders, stacks and closes screens and popups, using the registry of
 * ScreensFixture. Open and OpenAsset open something by name, and the tests then compare canvas
 * orders, the top of the stack and the number of open screens. Closing may take time to fade, so
 * tests that look at its end run the host first.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.Screens;

public sealed class ScreenManagerTests : ScreensFixture
{
    [Fact]
    public void LaterScreensAreInFrontAndPopupsAreAboveScreens()
    {
        // Screens count up from 52 in steps of 2. Opening WinScreen again moves it to the front
        // with a new order, 56.
        Assert.Equal((52, 54, 56), (Open("WinScreen"), Open("PlayScreen"), Open("WinScreen")));
        // Popups count from 160 in steps of 10. GetIncrementedOrder uses up 170 itself, so the
        // next popup gets 180.
        Assert.Equal((160, 170, 180), (Open("RateUsPopUp"), Screens.GetIncrementedOrder(), Open("UpdatePopUp")));
        Screens.CloseScreen("UpdatePopUp");
        // Closing a popup does not hand back its number while others are open, so it returns with
        // 190. After everything is closed both counts start over.
        Assert.Equal(190, Open("UpdatePopUp"));
        Screens.CloseAllScreensNow();
        Assert.Equal((0, 52, 160), (Screens.GetOpenedScreenAmount(), Open("PlayScreen"), Open("RateUsPopUp")));
    }

    [Fact]
    public void AnyPageOpensTheWholeLobbyAndLeavesIt()
    {
        Screens.OpenScreen(Album);
        // Opening one page opens all three pages and the bar, the bar in front with 60. On the
        // stack they are one entry under the lobby's name, so Album is not active even though it
        // is the page being shown.
        Assert.Equal((52, 58, 56, 60), (OrderOf(Album), OrderOf(Lobby), OrderOf("DailyQuestLobbyScreen"), OrderOf(Bar)));
        Assert.Equal((true, false, 1), (Screens.IsScreenActive(Lobby), Screens.IsScreenActive(Album), Screens.GetOpenedScreenAmount()));
        Assert.True(Page(Album).IsShown);
        Assert.False(Page(Lobby).IsShown);
        Assert.False(Screens.IsLobbySwipeScreenActive());

        // Closing by the page's name has to close the whole lobby, although the stack knows it as
        // Lobby.
        Screens.CloseScreen(Album);
        Host.Run(1);
        Assert.Equal(0, Screens.GetOpenedScreenAmount());
        Assert.All(
            [Album, Lobby, "DailyQuestLobbyScreen", Bar],
            name => Assert.False(Screens.GetScreen(name)!.SceneObject.Get<CanvasGroup>()!.Interactable));
    }

    [Fact]
    public void AClosedScreenTakesItsOwnNameOffTheStack()
    {
        Open("WinScreen");
        Open("RateUsPopUp");
        // WinScreen lies beneath the popup here, so closing must remove it by name and not simply
        // take the top entry.
        Screens.CloseScreen("WinScreen");
        Assert.Equal("RateUsPopUp", Screens.Peek()!.GetName());
        Assert.False(Screens.IsScreenActive("WinScreen"));
    }

    /// <summary>Otherwise the lobby would count as covered by an invisible screen.</summary>
    [Fact]
    public void AScreenOpenedTwiceIsClosedWithOneCall()
    {
        Open(Lobby);
        Open("RateUsPopUp");
        Open("RateUsPopUp");
        Screens.CloseScreen("RateUsPopUp");
        Assert.Equal(Lobby, Screens.Peek()!.GetName());
    }

    [Fact]
    public void PopupsCloseDownToTheFrontScreen()
    {
        Open("WinScreen");
        Open(Lobby);
        Open("RateUsPopUp");
        Open("UpdatePopUp");
        // Stops at the first screen from the top: both popups go, while Lobby and the WinScreen
        // below it stay, which makes 2.
        Screens.CloseAllPopUpsUntilScreen();
        Assert.Equal(Lobby, Screens.Peek()!.GetName());
        Assert.Equal(2, Screens.GetOpenedScreenAmount());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task AllScreensCloseEvenWhenOneIsGone(bool atOnce)
    {
        Open("WinScreen");
        await OpenAsset();
        Open("RateUsPopUp");
        // Removes the popup without closing it first, so the closing of all screens has to get
        // past an entry whose screen is gone.
        Screens.RemoveScreen("RateUsPopUp");
        if (atOnce)
            Screens.CloseAllScreensNow();
        else
            Screens.CloseAllScreens();
        Host.Run(1);
        Assert.Equal(0, Screens.GetOpenedScreenAmount());
        // The popup made from an asset is dropped after closing, while a registered screen is kept
        // for its next opening.
        Assert.Null(Screens.GetScreen(Asset));
        Assert.NotNull(Screens.GetScreen("WinScreen"));
        Assert.Equal(52, Open("PlayScreen"));
    }

    [Fact]
    public async Task AnAssetIsLoadedForEachOpening()
    {
        var first = await OpenAsset();
        Assert.Equal(160, ((TestPopUp)first!).Order);
        // A second opening while the popup is still open gives null and one error, and leaves the
        // first popup alone.
        Assert.Null(await OpenAsset());
        Assert.Equal(
            "An error occurred while attempting to open the popup: PiggyBankPopUp, the popup already opened: PiggyBankPopUp",
            Assert.Single(Logger.Errors));
        // The popup lives on while it fades. The task then yields that same instance, already
        // destroyed, and the name is free to be loaded again.
        var closing = Screens.CloseScreenAsync(Asset);
        Assert.False(first.IsDestroyed);
        Host.Run(1);
        Assert.Same(first, await closing);
        Assert.True(first.IsDestroyed);
        Assert.NotNull(await OpenAsset());

        // WinScreen is registered with a template and no asset, so the asynchronous way cannot
        // open it.
        Assert.Null(await Screens.OpenScreenAsync("WinScreen"));
        Assert.EndsWith("WinScreen, Popup addressable asset is null", Logger.Errors[^1]);
    }

    [Fact]
    public void ClosingAScreenThatIsntOpenDoesNothing()
    {
        Assert.Null(Screens.CloseScreen(Lobby));
        Open("PlayScreen");
        Assert.Null(Screens.CloseScreen("WinScreen"));
        Assert.Equal("PlayScreen", Screens.Peek()!.GetName());
    }

    /// <summary>
    /// Returns the canvas order, so that a test can open screens and compare their orders in one
    /// expression.
    /// </summary>
    private int Open(string name)
    {
        Screens.OpenScreen(name);
        return OrderOf(name);
    }

    private async Task<Screen?> OpenAsset()
    {
        var opening = Screens.OpenScreenAsync(Asset);
        // The host must run before the await, since loading moves on with its frames.
        Host.Run(0.1f);
        return await opening;
    }

    private int OrderOf(string name) => Screens.GetScreen(name)!.SceneObject.Get<Canvas>()!.Order;
    private TestScreen Page(string name) => (TestScreen)Screens.GetScreen(name)!;
}
