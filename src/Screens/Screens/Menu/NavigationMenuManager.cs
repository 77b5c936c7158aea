/*
 * Holds the buttons that MenuManager adds, marks the one for the current page and tells the rest
 * of the game when that page changes. Every button is updated on each Select, even if the page is
 * the same.
 */
using Core.Signal;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>The bar's buttons, in the order of the pages.</summary>
public sealed class NavigationMenuManager
{
    /// <summary>
    /// Begins at 0, so a first Select(0) sends no signal, while a first Select(2) does.
    /// </summary>
    private int _lastSelectedPageIndex;

    public List<NavigationMenuItem> navigationMenuItems { get; } = [];

    public void Add(SceneObject button, int pageIndex, Action<int> open)
    {
        var item = button.Get<NavigationMenuItem>()
            ?? throw new InvalidOperationException($"\"{button.Name}\" can't be a button of the bar: it has no {nameof(NavigationMenuItem)}");
        item.Initialize(pageIndex, open);
        navigationMenuItems.Add(item);
    }

    /// <summary>Signals the page only if it has changed.</summary>
    public void Select(int pageIndex)
    {
        foreach (var item in navigationMenuItems)
            item.Select(item.PageIndex == pageIndex);
        if (pageIndex != _lastSelectedPageIndex)
            SignalBus.Get<NavigationMenuChangedSignal>().Invoke(pageIndex);
        _lastSelectedPageIndex = pageIndex;
    }

    public void SetEnabled(bool isEnabled)
    {
        foreach (var item in navigationMenuItems)
            item.IsEnabled = isEnabled;
    }
}
