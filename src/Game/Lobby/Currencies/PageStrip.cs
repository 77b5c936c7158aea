using Modules.UI.Settings.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Currencies;

/// <summary>The lobby's strip leaves with its first page: every other page brings one that looks the same, with what is played for there.</summary>
public sealed class PageStrip : Component
{
    /// <summary>Below it a page has its name.</summary>
    public const float Below = 186;

    private readonly CoinVisualizer _coins = new(402);
    private readonly LifeSystemDataVisualizer? _lives;

    /// <param name="tickets">Where days are played, in place of the lives.</param>
    public PageStrip(SceneObject? tickets = null)
    {
        _lives = tickets == null ? new(320) : null;
        Group(1085, 150,
            (tickets ?? _lives!.Whole).Left(62),
            Pressable(_coins, "coins", _coins.GetMoreCoin).Left(470),
            new SettingsScreenOpenButton(SettingsScreenOpenButton.Location.Lobby, 118).Right(15)).Top(40).With(this);
    }

    protected override void OnStart()
    {
        _coins.Activate();
        _lives?.Activate();
    }
}
