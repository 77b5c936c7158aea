/*
 * Draws a bar of five tabs and turns a tap into PageChosen with the tab's index. A tap doesn't
 * mark the tab by itself: whoever listens opens the page and calls ShowPage.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby;

/// <summary>The bar along the lower edge that leads to the lobby's pages.</summary>
public sealed class MenuScreen : Screen
{
    /// <summary>In the order of the pages.</summary>
    private readonly TabView[] _tabs;

    [Template("MenuScreen")]
    public MenuScreen()
    {
        // The number in each handler must equal the tab's place in the array, because ShowPage
        // compares against that place.
        _tabs = [Tab("gem", "Collection", () => Choose(0)), Tab("cards", "Album", () => Choose(1)), Tab("home", "Home", () => Choose(2)),
            Tab("puzzle", "Daily", () => Choose(3)), Tab("trophy", "League", () => Choose(4))];
        Screen(TabBar(_tabs)).With(this);
    }

    public event Action<int>? PageChosen;

    public override string GetName() => nameof(MenuScreen);

    /// <summary>
    /// Selects one tab and clears the others; an index outside 0 to 4 clears them all.
    /// </summary>
    public void ShowPage(int pageIndex)
    {
        for (var i = 0; i < _tabs.Length; i++)
            _tabs[i].IsSelected = i == pageIndex;
    }

    private void Choose(int pageIndex) => PageChosen?.Invoke(pageIndex);
}
