/*
 * Answers which page the lobby is on, and passes drags and locks on to the two helpers that do the
 * work. SwipeMenuManager moves the pages and NavigationMenuManager marks the buttons, while
 * CurrentScreenIndex is the one record of the choice. The swipe, the buttons and the bar as a
 * whole are switched separately, so code that locks one of them has to free the same one again.
 */
using Nelvora.Game.Screens;

namespace Nelvora.Game.Lobby.Menu;

public sealed partial class MenuManager
{
    public const int CardsScreenIndex = 1, MainScreenIndex = 2;
    private const int DailyScreenIndex = 3;

    public bool IsDailyMenuScreen => IsInScreen(DailyScreenIndex);

    /// <summary>
    /// Null when the current number belongs to a page that wasn't loaded, because swipeMenuItems
    /// holds only loaded pages.
    /// </summary>
    public Screen? GetCurrentScreen() => swipeMenuManager.swipeMenuItems.Find(item => item.PageIndex == CurrentScreenIndex)?.screen;
    public bool IsInScreen(int index) => index == CurrentScreenIndex;
    public bool CheckIfItIsMenuScreen(string name) => menuScreens.ContainsKey(name);

    /// <summary>-1 if the bar doesn't know it.</summary>
    public int GetPageNumberByName(string name) => NavigationMenuItemModels.FindIndex(model => model.screenName == name);

    public void OnBeginDrag(Vector2 position, int pageIndex) => swipeMenuManager.BeginDrag(position, pageIndex);
    public void OnDrag(Vector2 position, int pageIndex) => swipeMenuManager.Drag(position, pageIndex);
    /// <summary>
    /// EndDrag may answer with another page than the one under the finger: a neighbour after a far
    /// or fast swipe, or the page that a slide took over meanwhile. Its answer, not pageIndex,
    /// therefore becomes the current page.
    /// </summary>
    public void OnEndDrag(Vector2 position, int pageIndex) => SetCurrent(swipeMenuManager.EndDrag(position, pageIndex));

    public void EnableSwipe() => swipeMenuManager.isEnabled = true;
    public void DisableSwipe() => swipeMenuManager.isEnabled = false;
    public void EnableMenuItems() => navigationMenuManager.SetEnabled(true);
    public void DisableMenuItems() => navigationMenuManager.SetEnabled(false);

    public void ActivateSwipe()
    {
        EnableSwipe();
        menuScreen?.SetIsInteractable(true);
    }

    /// <summary>No page can be opened any more, neither by a swipe nor with the bar.</summary>
    public void DeactivateSwipe()
    {
        DisableSwipe();
        menuScreen?.SetIsInteractable(false);
    }

    public void ActivateActiveMode() => EnableSwipe();

    public void ActivateActiveModeNow()
    {
        menuScreen?.ActivateVisual();
        EnableSwipe();
    }

    /// <summary>The player stays on this page, without the bar.</summary>
    public void ActivateRestingModeNow()
    {
        menuScreen?.DeactivateVisual();
        DisableSwipe();
    }

    public void MakeMenuScreensInteractable() => ForAll(static page => page.SetInteractable(true));
    public void MakeMenuScreensNotInteractable() => ForAll(static page => page.SetInteractable(false));
    public void SetCanvasAlphaToOneOfMenuScreens() => ForAll(static page => page.SetCanvasAlphaOne());
    public void SetCanvasAlphaToZeroOfMenuScreens() => ForAll(static page => page.SetCanvasAlphaZero());

    private void ForAll(Action<Screen> change)
    {
        foreach (var page in menuScreens.Values)
            change(page);
    }
}
