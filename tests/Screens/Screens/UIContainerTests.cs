/*
 * Tests UIContainer as the keeper of shared UI state: input blocking, lobby interactivity, loading
 * by UI state, the offline message and the navigation places. Blocking and resting both work with
 * keys, and the UI comes back when the last key has been returned. Whether touches are blocked is
 * judged from outside, by a hit test in the middle of the screen.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.OfflineMode.Modules.OfflineMode.View;
using Quillfen.Nelvora.UI.Runtime;

namespace Nelvora.Game.Tests.Screens;

public sealed class UIContainerTests : ScreensFixture
{
    private bool IsBlocked => HitsOnTop() == "InputBlocker";

    [Fact]
    public void TouchesAreBlockedUntilEveryKeyIsBack()
    {
        var (first, second) = (new object(), new object());
        Container.BlockInput(first);
        Container.BlockInput(second);
        // A frame has to pass so that the blocker can be found by the hit test.
        Host.Run(0.1f);
        Container.DontBlockInput(first);
        // One of two keys is back, and the other still holds the block.
        Assert.True(IsBlocked);
        Container.DontBlockInput(second);
        Assert.False(IsBlocked);
        Container.BlockInput();
        Container.BlockInput();
        // Calls without a key share one key and are not counted, so a single release undoes both
        // blocks.
        Container.DontBlockInput();
        Assert.False(IsBlocked);
    }

    [Fact]
    public async Task AnActionThatFailsGivesTheTouchesBack()
    {
        // The action throws after the block is seen to be on. The exception must reach the caller,
        // and the block must be lifted all the same.
        await Assert.ThrowsAsync<InvalidOperationException>(() => new UIContainerService().RunBlockedAction(() =>
        {
            Host.Run(0.1f);
            Assert.True(IsBlocked);
            throw new InvalidOperationException();
        }));
        Assert.False(IsBlocked);
    }

    [Fact]
    public void TheLobbyRestsUntilEveryKeyIsBack()
    {
        Screens.OpenScreen(Lobby);
        Container.MakeUINotInteractable("tutorial");
        Container.MakeUINotInteractable();
        // Returns just the shared key. The one named "tutorial" still holds, so both the page and
        // the swiping stay off until it is returned too.
        Container.MakeUIInteractable();
        Assert.Equal((false, false), (Page.CanBeTouched, Container.menuManager.swipeMenuManager.isEnabled));
        Container.MakeUIInteractable("tutorial");
        Assert.Equal((true, true), (Page.CanBeTouched, Container.menuManager.swipeMenuManager.isEnabled));
    }

    [Fact]
    public void ALevelSwitchesOtherScreensOffAndHasItsOwnReady()
    {
        // WinScreen belongs to MENU and is not preloaded, so it comes into being when that state
        // is loaded.
        Container.uiLoader.PostLoadUIStates([UIState.MENU, UIState.DAILY]);
        Assert.NotNull(Screens.GetScreen("WinScreen"));
        // With MENU no longer among the states the screen is kept but switched off. Opening it has
        // to switch it on again.
        Container.uiLoader.PostLoadUIStates([UIState.DAILY]);
        Assert.False(Screens.GetScreen("WinScreen")!.SceneObject.Active);
        Screens.OpenScreen("WinScreen");
        Assert.True(((TestScreen)Screens.GetScreen("WinScreen")!).IsShown);
    }

    [Fact]
    public void AMessageGoesByItselfAndIsNotReplacedWhileItIsSeen()
    {
        var signal = SignalBus.Get<ShowOfflineFloatingMessageSignal>();
        signal.Invoke(FloatingMessageType.General);
        Host.Run(0.5f);
        // Half a second in, the first message is still visible, so this one is dropped and the
        // text stays that of General.
        signal.Invoke(FloatingMessageType.InsufficientCoins);
        var banner = Host.World.Find<OfflineFloatingMessageView>()!;
        Assert.Equal("Connect to the internet!", banner.SceneObject.GetInChildren<Text>()!.Value);
        Host.Run(3);
        Assert.False(banner.SceneObject.Active);
    }

    /// <summary>
    /// The registry lists four places, 0 to 3, so -1 and 4 lie just outside on either side.
    /// </summary>
    [Theory]
    [InlineData(-1, false, "")]
    [InlineData(1, true, Album)]
    [InlineData(4, false, "")]
    public void TheNavigationKnowsItsPlaces(int index, bool exists, string name) =>
        Assert.Equal((exists, name), (Container.TryGetNavigationModel(index, out var found), found));

    private TestScreen Page => (TestScreen)Screens.GetScreen(Lobby)!;

    /// <summary>
    /// Gives the name of the frontmost graphic under the centre of the screen, relying on FindAll
    /// listing the front one first, or null when nothing is hit.
    /// </summary>
    private string? HitsOnTop()
    {
        var found = new List<Graphic>();
        HitTest.FindAll(Host.Part<CanvasRenderer>().ScreenSize / 2, found);
        return found.FirstOrDefault()?.Name;
    }
}
