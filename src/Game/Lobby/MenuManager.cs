/*
 * Keeps the lobby's pages, the swiping between them and the bar in step. The constructor picks the
 * pages from the loaded screens, gives each its index and listens to the bar and to two signals. A
 * page can be opened by a jump, by a slide or by the end of a drag, and these ways all end in
 * SetCurrent, which stores the index, marks the tab and announces a change. The remaining methods
 * apply one change to the pages together, so that neighbours are ready when they are swiped into
 * view.
 */
using System.Numerics;
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Motion;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.UI.Runtime.Signals;

namespace Nelvora.Game.Lobby;

/// <summary>The lobby's pages, which open and close as one.</summary>
public sealed class MenuManager
{
    private int _currentScreenIndex = CardsScreenIndex, _lastSelectedPageIndex;

    public MenuManager(SwipeMenuManager swipeMenuManager, Dictionary<string, Screen> loadedScreens, UIData uiData)
    {
        this.swipeMenuManager = swipeMenuManager;
        navigationMenuItemModels = [.. uiData.navigationMenuItemModels];
        foreach (var (name, screen) in loadedScreens)
        {
            // A page's index is its place among the navigation items, not the order of loading. An
            // inactive item gets no page but still takes up its index: if item 1 is inactive,
            // items 0 and 2 keep their numbers.
            for (var i = 0; i < navigationMenuItemModels.Count; i++)
            {
                if (navigationMenuItemModels[i].screenName == name && navigationMenuItemModels[i].isActive)
                    AddPage(name, screen, i);
            }
            if (name == uiData.menuScreen)
                menuScreen = screen;
        }
        // Has to come after the loop, which finds the bar among the loaded screens.
        if (menuScreen is MenuScreen bar)
            bar.PageChosen += page => OpenPageSlowly(page);
        SignalBus.Get<OpenLobbyScreenSignal>().Subscribe(OpenMainPage);
        SignalBus.Get<GameRestartSignal>().Subscribe(OnGameRestart);
    }

    public const int CardsScreenIndex = 1, MainScreenIndex = 2, DailyScreenIndex = 3;

    public int currentScreenIndex => _currentScreenIndex;
    public SwipeMenuManager swipeMenuManager { get; }
    public List<NavigationMenuItemModel> navigationMenuItemModels { get; }

    /// <summary>In the order in which they were loaded.</summary>
    public Dictionary<string, Screen> menuScreens { get; } = [];
    public Screen? menuScreen { get; }

    public void ActivateAndSetOrderOfAllMenuScreens(ScreenArguments? args, ScreenManager screenManager)
    {
        foreach (var page in menuScreens.Values)
        {
            screenManager.SetSortOrder(page);
            page.Activate(args);
        }
        swipeMenuManager.ForgetVisible();
    }

    /// <summary>
    /// The bar is ordered and activated before the page is opened. The name must belong to a loaded
    /// page, even when there is no bar.
    /// </summary>
    public void OpenAndSetOrderMenuPanel(string name, ScreenArguments? args, ScreenManager screenManager)
    {
        if (menuScreen != null)
        {
            screenManager.SetSortOrder(menuScreen);
            menuScreen.Activate(args);
        }
        OpenPage(PageIndexOf(name));
    }

    /// <summary>
    /// Closing one page closes the lobby: the bar goes first, then the other pages, the last loaded
    /// first. The named page is skipped and left to the caller, and a name that isn't a page
    /// changes nothing.
    /// </summary>
    public void CheckIfItIsMenuScreenAndDeactivateMenuScreens(string name, float delay)
    {
        if (!menuScreens.ContainsKey(name))
            return;
        var arguments = new CloseScreenArguments(delay);
        menuScreen?.Deactivate(arguments);
        foreach (var (other, page) in menuScreens.Reverse())
        {
            if (other != name)
                page.Deactivate(arguments);
        }
    }

    /// <summary>
    /// Jumps without a slide, for the first showing of the lobby, and reports the selection as
    /// "app_loaded".
    /// </summary>
    public void OpenPage(int pageIndex)
    {
        swipeMenuManager.JumpTo(pageIndex);
        swipeMenuManager.Select(pageIndex, "app_loaded");
        SetCurrent(pageIndex);
    }

    /// <summary>
    /// The page counts as current as soon as the slide begins, so the bar and GetCurrentScreen
    /// already speak of the target. The returned movement lets a caller follow the slide.
    /// </summary>
    public Movement OpenPageSlowly(int pageIndex)
    {
        SetCurrent(pageIndex);
        swipeMenuManager.Select(pageIndex, "navigation_bar");
        return swipeMenuManager.SlideTo(pageIndex);
    }

    /// <summary>
    /// Null when no page has the current index, as when its navigation item is inactive.
    /// </summary>
    public Screen? GetCurrentScreen() =>
        swipeMenuManager.swipeMenuItems.Find(item => item.PageIndex == _currentScreenIndex)?.screen;

    /// <summary>
    /// Goes from the name to the screen and from there to its swipe item. An unknown name throws at
    /// the dictionary lookup.
    /// </summary>
    public int PageIndexOf(string name) => swipeMenuManager.swipeMenuItems.Find(item => item.screen == menuScreens[name])!.PageIndex;

    public void ActivateSwipe() => SetSwipe(true);
    public void DeactivateSwipe() => SetSwipe(false);
    public void MakeMenuScreensInteractable() => ForAll(page => page.SetInteractable(true));
    public void MakeMenuScreensNotInteractable() => ForAll(page => page.SetInteractable(false));
    public void SetCanvasAlphaToOneOfMenuScreens() => ForAll(page => page.SetCanvasAlphaOne());
    public void SetCanvasAlphaToZeroOfMenuScreens() => ForAll(page => page.SetCanvasAlphaZero());

    public bool IsInScreen(int index) => index == _currentScreenIndex;

    public void OnBeginDrag(Vector2 position) => swipeMenuManager.BeginDrag(position);
    public void OnDrag(Vector2 position, int pageIndex) => swipeMenuManager.Drag(position, pageIndex);

    /// <summary>Far enough, or fast enough, and the page turns.</summary>
    public void OnEndDrag(Vector2 position, int pageIndex)
    {
        // The result may be the page where the drag began; SetCurrent then sends no change signal.
        var next = swipeMenuManager.EndDrag(position, pageIndex);
        swipeMenuManager.Select(next, "navigation_bar");
        SetCurrent(next);
    }

    private void OpenMainPage() => OpenPageSlowly(MainScreenIndex);

    /// <summary>
    /// The signal bus would otherwise keep this manager alive after a restart, and it would go on
    /// answering requests to open the lobby.
    /// </summary>
    private void OnGameRestart()
    {
        SignalBus.Get<OpenLobbyScreenSignal>().Unsubscribe(OpenMainPage);
        SignalBus.Get<GameRestartSignal>().Unsubscribe(OnGameRestart);
    }

    private void SetCurrent(int pageIndex)
    {
        // Set before the signal is sent, so that a listener that asks for the current page gets
        // the new one.
        _currentScreenIndex = pageIndex;
        (menuScreen as MenuScreen)?.ShowPage(pageIndex);
        // Choosing the same page again is silent: opening 2, 2 and then 3 announces 2 and 3 once
        // each.
        if (pageIndex != _lastSelectedPageIndex)
            SignalBus.Get<NavigationMenuChangedSignal>().Invoke(pageIndex);
        _lastSelectedPageIndex = pageIndex;
    }

    /// <summary>
    /// Both collections must hold the same pages, since PageIndexOf finds a screen in one and looks
    /// for it in the other.
    /// </summary>
    private void AddPage(string name, Screen screen, int pageIndex)
    {
        swipeMenuManager.swipeMenuItems.Add(screen.SceneObject.Add(new SwipeMenuItem { PageIndex = pageIndex, screen = screen, menuManager = this }));
        menuScreens.Add(name, screen);
    }

    /// <summary>
    /// The bar is blocked together with the swipe, so that a tap on a tab can't turn the page while
    /// swiping is off.
    /// </summary>
    private void SetSwipe(bool isOn)
    {
        swipeMenuManager.isEnabled = isOn;
        if (menuScreen != null)
            menuScreen.canvasGroup.BlocksRaycasts = isOn;
    }

    private void ForAll(Action<Screen> change)
    {
        foreach (var page in menuScreens.Values)
            change(page);
    }
}
