/*
 * Builds the lobby from the loaded screens and keeps pages, bar and current index in step. A
 * page's number is its place in NavigationMenuItemModels, and pages, buttons and positions all use
 * it. To open the lobby, ActivateAndSetOrderOfAllMenuScreens comes first and
 * OpenAndSetOrderMenuPanel second, since the sky is sorted below orders the pages must already
 * have. Later choices go through OpenPageSlowly or a drag, and both end in SetCurrent. Each move
 * of the pages comes back through OnPageMove, which hides what is out of sight.
 */
using Core.Signal;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.UI.Runtime.Signals;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>The lobby: pages side by side that open and close as one, and a bar that leads to them.</summary>
public sealed partial class MenuManager
{
    private readonly Listeners _signals = new();

    public MenuManager(
        SwipeMenuManager swipeMenuManager, NavigationMenuManager navigationMenuManager,
        Dictionary<string, Screen> loadedScreens, UIData uiData)
    {
        this.swipeMenuManager = swipeMenuManager;
        this.navigationMenuManager = navigationMenuManager;
        // Must be filled before the loop, since AddPage and AddBar both take their numbers from
        // it.
        NavigationMenuItemModels = [.. uiData.navigationMenuItemModels];
        foreach (var (name, screen) in loadedScreens)
        {
            AddPage(name, screen);
            if (name == uiData.menuScreen)
                AddBar((MenuScreen)screen);
        }
        menuScreensVisibilityController = new MenuScreensVisibilityController(swipeMenuManager.swipeMenuItems);
        swipeMenuManager.PageMoved += OnPageMove;
        _signals.Listen<OpenLobbyScreenSignal>(OpenLobbyScreen);
        _signals.Listen<GameRestartSignal>(OnGameRestart);
    }

    /// <summary>Raised with the position among the pages, from left to right, even while a finger moves them.</summary>
    public event Action<float>? onPageMoveAction;

    public SwipeMenuManager swipeMenuManager { get; }
    public NavigationMenuManager navigationMenuManager { get; }
    public MenuScreensVisibilityController menuScreensVisibilityController { get; }
    public List<NavigationMenuItemModel> NavigationMenuItemModels { get; }

    /// <summary>Listed in the order in which they were loaded.</summary>
    public Dictionary<string, Screen> menuScreens { get; } = [];

    /// <summary>The bar.</summary>
    public MenuScreen? menuScreen { get; private set; }

    /// <summary>Follows the player's choice at once, not the pages on their way.</summary>
    public int CurrentScreenIndex { get; private set; } = CardsScreenIndex;

    public void ActivateAndSetOrderOfAllMenuScreens(ScreenArguments? args, ScreenManager screenManager)
    {
        foreach (var page in menuScreens.Values)
        {
            screenManager.SetSortOrder(page);
            page.Activate(args);
        }
        // Activating has drawn all pages, so the remembered pair is out of date. Without the
        // reset, reopening on page 2 after closing on page 2 would look like no change, and the
        // other pages would stay drawn.
        menuScreensVisibilityController.Reset();
    }

    public void OpenAndSetOrderMenuPanel(string name, ScreenArguments? args, ScreenManager screenManager)
    {
        if (menuScreen != null)
        {
            screenManager.SetSortOrder(menuScreen);
            // Takes the lowest order among the pages and goes one below it: if that is 52, the sky
            // gets 51.
            menuScreen.PutSkyBehind(menuScreens.Values);
            menuScreen.Activate(args);
        }
        OpenPage(GetPageNumberByName(name));
    }

    public void CheckIfItIsMenuScreenAndDeactivateMenuScreens(string name, float delay)
    {
        if (!CheckIfItIsMenuScreen(name))
            return;
        var arguments = new CloseScreenArguments(delay);
        menuScreen?.Deactivate(arguments);
        // The other pages close in the reverse of the order in which they were activated. The
        // named page is left out, so closing it is up to the caller.
        foreach (var (other, page) in menuScreens.Reverse())
        {
            if (other != name)
                page.Deactivate(arguments);
        }
    }

    /// <summary>Shows on the page's button that it unlocks later.</summary>
    public void ShowLocked(string page, bool isLocked) =>
        navigationMenuManager.navigationMenuItems.Find(item => item.PageIndex == GetPageNumberByName(page))
            ?.SceneObject.Get<TabView>()
            ?.Locked(isLocked);

    public void OpenPage(int pageIndex)
    {
        // Places the pages without a slide, which also updates what is drawn: for page 2 the
        // position is exactly 2, so left and right are both 2 and only that page shows.
        swipeMenuManager.JumpTo(pageIndex);
        swipeMenuManager.Select(pageIndex, SwipeMenuManager.AsTheLobbyOpens);
        SetCurrent(pageIndex);
    }

    public Movement OpenPageSlowly(int pageIndex)
    {
        // The index and the bar change before the slide begins, so code that asks during the slide
        // gets the target. From page 1 to 2 the position passes 1.4, for example, where both pages
        // are drawn. A finger that still holds a page loses it to this slide.
        SetCurrent(pageIndex);
        var slide = swipeMenuManager.SlideTo(pageIndex);
        swipeMenuManager.Select(pageIndex, SwipeMenuManager.ByThePlayer);
        return slide;
    }

    /// <summary>Signals outlive the lobby.</summary>
    public void OnGameRestart() => _signals.End();

    private void OpenLobbyScreen() => OpenPageSlowly(MainScreenIndex);

    private void OnPageMove(float position)
    {
        menuScreensVisibilityController.Update(position);
        onPageMoveAction?.Invoke(position);
    }

    private void SetCurrent(int pageIndex)
    {
        // Set before the bar is told, because Select may raise NavigationMenuChangedSignal and its
        // listeners should already read the new index here.
        CurrentScreenIndex = pageIndex;
        navigationMenuManager.Select(pageIndex);
    }

    private void AddPage(string name, Screen screen)
    {
        // Counts inactive models too, so that a page's number matches its button's. With models A,
        // B and C and B inactive, C keeps number 2. A screen without an active model becomes no
        // page.
        var index = NavigationMenuItemModels.FindIndex(model => model.isActive && model.screenName == name);
        if (index < 0)
            return;
        swipeMenuManager.swipeMenuItems.Add(screen.SceneObject.Add(new SwipeMenuItem { PageIndex = index, screen = screen, menuManager = this }));
        menuScreens.Add(name, screen);
    }

    /// <summary>The bar also has a button for a page that is missing.</summary>
    private void AddBar(MenuScreen bar)
    {
        menuScreen = bar;
        for (var i = 0; i < NavigationMenuItemModels.Count; i++)
        {
            // A model without a prefab gets no button but still uses up its number, so the buttons
            // after it lead to the right pages.
            if (NavigationMenuItemModels[i].prefab is { } template)
                navigationMenuManager.Add(
                    bar.AddButton(Templates.Create(template), i, NavigationMenuItemModels.Count), i, page => OpenPageSlowly(page));
        }
    }
}
