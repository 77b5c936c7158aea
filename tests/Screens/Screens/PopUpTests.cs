/*
 * Checks the life of popups: growing in, closing early, closing all at once, hiding the lobby and
 * being made anew. Some tests open by name through Screens. Others build a popup by hand and call
 * OnLoad before Activate themselves. Animations and loading go on only while the host runs, so an
 * assertion without a run before it checks what must hold at once.
 */
using Nelvora.Core.Views;
using Nelvora.Engine.Canvases;
using Nelvora.Game.Screens;
using UI.PopUpNs;

namespace Nelvora.Game.Tests.Screens;

public sealed class PopUpTests : ScreensFixture
{
    [Fact]
    public void ThePanelGrowsAndCanBeTouchedWhenItIsThere()
    {
        var popUp = Open("RateUsPopUp");
        Assert.Equal(0.7f, popUp.Panel.Transform.LocalScale.X);
        Assert.False(popUp.CanBeTouched);
        // The 0.02 carries the run past the end of the animation, so the final scale is exact.
        Host.Run(UiAnimationCurveData.Default.PopUpPanelEnterDuration + 0.02f);
        Assert.Equal(1, popUp.Panel.Transform.LocalScale.X);
        Assert.True(popUp.CanBeTouched);
        Screens.CloseScreen("RateUsPopUp");
        // Touch ends with the call, before any time has run, so a popup on its way out takes no
        // more taps.
        Assert.False(popUp.CanBeTouched);
        Host.Run(1);
        Assert.False(popUp.IsShown);
    }

    [Fact]
    public void APopupClosedWhileItOpensIsGone()
    {
        var popUp = Open("RateUsPopUp");
        Host.Run(0.05f);
        // Comes in the middle of the opening. The second that follows would reveal an opening that
        // goes on and shows the popup again.
        Screens.CloseAllScreensNow();
        Host.Run(1);
        Assert.False(popUp.IsShown);
    }

    [Fact]
    public async Task AllOpenPopupsAreKnownAndClosed()
    {
        var provider = new LegacyPopUpsProvider();
        await provider.InitializeAsync();
        var (rate, update) = (Open("RateUsPopUp"), Open("UpdatePopUp"));
        Screens.CloseScreen("UpdatePopUp");
        // Activated directly, so it is in use again although Screens has closed it.
        update.Activate(null);
        // Loading needs frames, and only the host's run supplies them. Awaiting the task before
        // the run would wait for a frame that doesn't come.
        var opening = Screens.OpenScreenAsync(Asset);
        Host.Run(0.1f);
        var piggy = await opening;
        var closing = provider.CloseAllLegacyPopUps();
        Host.Run(1);
        // The closing isn't awaited for the same reason: it has to be complete after the second
        // that was run.
        Assert.True(closing.IsCompletedSuccessfully);
        Assert.True(piggy!.IsDestroyed);
        Assert.False(rate.IsShown);
        await provider.DeinitializeAsync();
    }

    [Theory]
    [InlineData(null, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void AFullScreenPopupHidesTheLobbyUnlessItIsAskedNotTo(bool? hidesLobby, bool isLobbyShown)
    {
        Screens.OpenScreen(Lobby);
        var popUp = Area().Add(new FastAndFullScreenPopUp());
        Container.GeneralParent.Add(popUp.SceneObject);
        popUp.OnLoad();
        Screens.SetSortOrder(popUp);
        // Null passes no arguments at all and must hide the lobby just as true does. Only an
        // explicit false keeps it in sight.
        popUp.Activate(hidesLobby is { } hides ? new ScreenArguments { HideLobby = hides } : null);
        Host.Run(0.5f);
        Assert.Equal(isLobbyShown, ((TestScreen)Screens.GetScreen(Lobby)!).IsShown);
        // The lobby must be back with this very call, as no time runs before the next check.
        popUp.Deactivate(default);
        Assert.True(((TestScreen)Screens.GetScreen(Lobby)!).IsShown);
    }

    [Fact]
    public void AnInstantOneNeverLetsTheLobbyBeSeenAroundIt()
    {
        Screens.OpenScreen(Lobby);
        var lobby = (TestScreen)Screens.GetScreen(Lobby)!;
        var popUp = Area().Add(new FastAndFullScreenPopUp());
        Container.GeneralParent.Add(popUp.SceneObject);
        popUp.OnLoad();
        // A first, ordinary opening and closing comes before the instant one, so that the instant
        // one has to cope with the state they leave.
        popUp.Activate(null);
        Host.Run(0.5f);
        popUp.Deactivate(default);
        Host.Run(0.5f);
        popUp.Activate(new ScreenArguments { IsInstant = true });
        // No time has run since Activate, so the lobby must be hidden and the mask off in the same
        // frame.
        Assert.Equal((false, false), (lobby.IsShown, popUp.SceneObject.Get<Mask>()!.Enabled));
        popUp.Deactivate(default);
        Assert.Equal((true, 0), (lobby.IsShown, popUp.SceneObject.Get<CanvasGroup>()!.Alpha));
    }

    [Fact]
    public void APopupWithPicturesIsMadeAnewForEachOpening()
    {
        var former = Area().Add(new PicturePopUp());
        Container.GeneralParent.Add(former.SceneObject);
        former.OnLoad();
        // Enters the popup as already loaded, so the first opening takes this instance instead of
        // creating one.
        Container.uiLoader.LoadedScreensById.Add(former.GetName(), former);
        Screens.OpenScreen(former.GetName());
        Screens.CloseScreen(former.GetName());
        // The cast in Open is a check too: the former instance is a PicturePopUp and would fail
        // it, so this has to be a new one from the template.
        var next = Open(former.GetName());
        Host.Run(1);
        Assert.Equal((true, true), (former.IsDestroyed, next.IsShown));
    }

    private sealed class PicturePopUp : PopUpContainsSprite
    {
        public override string GetName() => "UpdatePopUp";
    }

    private TestPopUp Open(string name) => (TestPopUp)Screens.OpenScreen(name);
}
