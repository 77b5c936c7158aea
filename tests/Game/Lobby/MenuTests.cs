/*
 * Drives the lobby menu through drags, taps and signals, and checks which page it ends on. The
 * constructor opens the lobby, so each test starts on the home page. Drags go straight to the menu
 * as a begin, moves and an end, and the host then runs for a second so that the page can settle.
 * Finger turns a share of the page width into a position, and Shown and LeftOf read the result
 * from the pages themselves.
 */
using System.Numerics;
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.UI.Runtime.Signals;

namespace Nelvora.Game.Tests.Lobby;

public sealed class MenuTests : ScreensFixture
{
    private const int AlbumIndex = 1, Home = 2, Daily = 3, Width = 450;

    public MenuTests() => Screens.OpenScreen(Lobby);

    private MenuManager Menu => Container.menuManager;
    private List<SwipeMenuItem> Pages => Menu.swipeMenuManager.swipeMenuItems;
    /// <summary>
    /// The indices are sorted, so comparisons don't depend on the order in which the menu keeps its
    /// pages.
    /// </summary>
    private int[] Shown => [.. Pages.Where(static item => ((TestScreen)item.screen).IsShown).Select(static item => item.PageIndex).Order()];

    /// <summary>
    /// A slow drag has to go far: 0.6 of the width (270 units) turns the page, 0.4 (180 units)
    /// doesn't. Within 0.1 seconds 45 units are enough, but 22.5 aren't. Dragging 0.6 the other way
    /// also ends at home.
    /// </summary>
    [Theory]
    [InlineData(0.6f, 1, AlbumIndex)]
    [InlineData(0.4f, 1, Home)]
    [InlineData(0.1f, 0.1f, AlbumIndex)]
    [InlineData(0.05f, 0.1f, Home)]
    [InlineData(-0.6f, 1, Home)]
    public void APageTurnsWhenItIsDrawnFarOrFast(float share, float seconds, int expected)
    {
        Menu.OnBeginDrag(Finger(0), Home);
        Host.Run(seconds);
        Menu.OnDrag(Finger(share), Home);
        Menu.OnEndDrag(Finger(share), Home);
        Host.Run(1);
        Assert.True(Menu.IsInScreen(expected));
        Assert.Equal([expected], Shown);
    }

    /// <summary>A long name in smaller letters would look like a mistake.</summary>
    [Fact]
    public void TheTabsAreNamedInLettersOfOneSizeInEveryLanguage()
    {
        var texts = Host.Part<ContentResources>().LoadTable<Dictionary<string, string>>("texts");
        // The query runs only when the assertion reads it. A tab's text is at first the key of its
        // translations, and that lookup happens once per tab, before SizeOf overwrites the text
        // with each translation in turn. Words drawn below 90 percent of the style's size are
        // listed with their language.
        var small = from tab in (SceneObject[])[
            NavigationMenuItem.Collection(), NavigationMenuItem.Album(), NavigationMenuItem.DailyPuzzle(), NavigationMenuItem.League()]
                    let name = tab.GetAllInChildren<Text>(includeInactive: true)[0]
                    from translation in texts[name.Value]
                    where SizeOf(name, translation.Value) < 0.9f * name.Style.Size
                    select $"{translation.Value} ({translation.Key})";
        Assert.Empty(small);

        static float SizeOf(Text text, string words)
        {
            text.Value = words;
            // Reading Layout makes the text fit the new words, so that ShownSize belongs to them
            // and not to the words before.
            _ = text.Layout;
            return text.ShownSize;
        }
    }

    [Fact]
    public void OnlyPagesInSightAreDrawn_AndOthersHearWhereTheyAre()
    {
        var place = 0f;
        Menu.onPageMoveAction += position => place = position;
        Menu.OnBeginDrag(Finger(0), Home);
        Menu.OnDrag(Finger(-0.3f), Home);
        // Moving the finger left by 0.3 of a page moves the position from 2 to 2.3. Parts of pages
        // 2 and 3 are then in sight, so exactly these two are shown.
        Assert.Equal(2.3f, place, 0.001f);
        Assert.Equal([Home, Daily], Shown);
    }

    /// <summary>A page that can't be seen would otherwise lie over the one that can, and take its touches.</summary>
    [Fact]
    public void InAWindowThatHasBecomeWiderThePagesAreStillSideBySide()
    {
        var canvas = Host.Part<CanvasRenderer>();
        Menu.OpenPage(AlbumIndex);
        canvas.HeadlessSize = new(1920, 1000);
        Host.Run(0.5f);
        // Home comes after the album, so its left edge has to lie beyond the right edge of the
        // widened screen.
        Assert.True(LeftOf(Home) > canvas.ScreenUnits.X);
        // This drag covers 100 units in half a second, too little to turn the page, so the album
        // has to come back to exactly 0.
        Menu.OnBeginDrag(new(900, 0), AlbumIndex);
        Host.Run(0.5f);
        Menu.OnDrag(new(800, 0), AlbumIndex);
        Menu.OnEndDrag(new(800, 0), AlbumIndex);
        Host.Run(1);
        Assert.Equal((0, AlbumIndex), (LeftOf(AlbumIndex), Menu.CurrentScreenIndex));
    }

    /// <summary>A prize may lock the lobby while the player swipes.</summary>
    [Fact]
    public void AHalfTurnedPageGoesBackWhenSwipingEnds()
    {
        Menu.OnBeginDrag(Finger(0), Home);
        Menu.OnDrag(Finger(0.6f), Home);
        // The drag has already gone far enough to turn the page. Once swiping is off, the later
        // move to 0.9 and the lift mustn't turn it, nor leave it halfway.
        Menu.DeactivateSwipe();
        Menu.OnDrag(Finger(0.9f), Home);
        Menu.OnEndDrag(Finger(0.9f), Home);
        Host.Run(1);
        Assert.Equal((0, Home), (LeftOf(Home), Menu.CurrentScreenIndex));
    }

    [Fact]
    public void ALobbyThatGoesHomeUnderAFingerIsHomeWhenItLifts()
    {
        Menu.OpenPage(AlbumIndex);
        Menu.OnBeginDrag(Finger(0), AlbumIndex);
        Menu.OnDrag(Finger(0.2f), AlbumIndex);
        // The signal arrives in the middle of a drag that began on the album. The events after it
        // still name the album, yet mustn't bring it back.
        SignalBus.Get<OpenLobbyScreenSignal>().Invoke();
        Menu.OnDrag(Finger(0.3f), AlbumIndex);
        Menu.OnEndDrag(Finger(0.3f), AlbumIndex);
        Host.Run(1);
        Assert.Equal((0, Home), (LeftOf(Home), Menu.CurrentScreenIndex));
    }

    [Fact]
    public void AButtonLeadsToItsPageAndTellsOnlyOfAnotherOne()
    {
        var told = new List<int>();
        SignalBus.Get<NavigationMenuChangedSignal>().Subscribe(told.Add);
        using var hand = new ScreenHost(Host);
        hand.Tap("Album");
        // The second tap leads to the page that is already open, so it adds nothing to the list.
        hand.Tap("Album");
        // Two separate locks are tried on Daily: first the whole menu is disabled, then only this
        // item's click. Neither tap may change the page or be reported.
        Container.menuManager.DisableMenuItems();
        hand.Tap("Daily");
        Container.menuManager.EnableMenuItems();
        Menu.navigationMenuManager.navigationMenuItems[Daily].isClickActive = false;
        hand.Tap("Daily");
        hand.Run(1);
        Assert.Equal([AlbumIndex], Shown);
        // Going home by signal is reported like a tap, which gives the second entry in the list.
        SignalBus.Get<OpenLobbyScreenSignal>().Invoke();
        hand.Run(1);
        SignalBus.Get<NavigationMenuChangedSignal>().Unsubscribe(told.Add);
        Assert.Equal([Home], Shown);
        Assert.Equal([AlbumIndex, Home], told);
    }

    [Fact]
    public void ContentOfTheAlbumHandsItsDragsToTheAlbumsPage()
    {
        var service = new MenuSwipeService(Logger);
        service.InitializeScreenPageIndex((ScreenType)7);
        // A screen type that the service can't place is logged as one error and doesn't throw, and
        // the service can still be set up afterwards.
        Assert.Single(Logger.Errors);
        service.InitializeScreenPageIndex(ScreenType.SeasonalAlbum);
        Menu.OpenPage(AlbumIndex);
        service.OnBeginDrag(Finger(0));
        // The drag is only 90 units long, but no time passes between its begin and its end, so it
        // turns the page from the album to home.
        service.OnDrag(Finger(-0.2f));
        service.OnEndDrag(Finger(-0.2f));
        Host.Run(1);
        Assert.Equal([Home], Shown);
    }

    private static Vector2 Finger(float share) => new(200 + share * Width, 0);
    private float LeftOf(int page) => Pages.Single(item => item.PageIndex == page).Transform.LocalPosition.X;
}
