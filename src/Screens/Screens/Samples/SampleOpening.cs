using Nelvora.Game.Lobby.Menu;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Samples;

/// <summary>Shows a screen with its sample's arguments.</summary>
public static class SampleOpening
{
    /// <param name="screen">The screen to open.</param>
    /// <param name="arguments">The screen's arguments.</param>
    /// <param name="behind">By default, only the sky.</param>
    /// <param name="then">Shows what the game would only have later.</param>
    public static SceneObject Open(Screen screen, ScreenArguments arguments, SceneObject? behind = null, Action? then = null) =>
        Screen(behind ?? DaySky()).Add(screen.SceneObject).Add(new SceneObject("Opener").With(new WhenShown(() =>
        {
            screen.OnLoad();
            screen.Activate(arguments);
            then?.Invoke();
        })));

    /// <summary>A page of the lobby, above the bar that leads to it.</summary>
    /// <param name="page">As in the page's sample.</param>
    /// <param name="place">The position in the bar, from the left.</param>
    public static SceneObject InLobby(SceneObject page, int place)
    {
        SceneObject[] tabs =
        [
            NavigationMenuItem.Collection(), NavigationMenuItem.Album(), NavigationMenuItem.Home(),
            NavigationMenuItem.DailyPuzzle(), NavigationMenuItem.League(),
        ];
        var bar = TabBar();
        foreach (var (i, tab) in tabs.Index())
            AddTab(bar, tab, i, tabs.Length);
        tabs[place].Get<NavigationMenuItem>()!.Select(true);
        return page.Add(bar);
    }
}
