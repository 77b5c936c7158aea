using Modules.UI.Settings.Scripts;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Currencies;

/// <summary>The lobby's strip leaves with its first page: every other page brings one that looks the same, with what is played for there.</summary>
public sealed class PageStrip : Component
{
    /// <summary>The strip's lower edge. A page's name is below it.</summary>
    public const float Below = 186;

    /// <summary>The menu's distance from the middle of the window. A page's own button stands below it.</summary>
    public const float Menu = 468;

    private readonly CoinVisualizer _coins = new(402);
    private readonly LifeSystemDataVisualizer? _lives;

    /// <param name="tickets">Stands where days are played, in place of the lives.</param>
    public PageStrip(SceneObject? tickets = null)
    {
        _lives = tickets == null ? new(320) : null;
        Lay(tickets ?? _lives!.Whole, _coins, new SettingsScreenOpenButton(SettingsScreenOpenButton.Location.Lobby, 118)).With(this);
    }

    /// <summary>Arranges the strip in the same way on every page.</summary>
    /// <param name="played">The counter of what is played for.</param>
    /// <param name="coins">The counter beside it.</param>
    /// <param name="menu">The button at the end.</param>
    public static SceneObject Lay(SceneObject played, CoinVisualizer coins, SettingsScreenOpenButton menu) =>
        Group(1085, 150, played.Left(62), Pressable(coins, "coins", coins.GetMoreCoin).Left(470), menu.At(Menu, 0)).Top(40);

    protected override void OnStart()
    {
        _coins.Activate();
        _lives?.Activate();
    }
}
