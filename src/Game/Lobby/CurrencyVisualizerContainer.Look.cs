using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Lobby;

public partial class CurrencyVisualizerContainer
{
    private readonly Counter _lives, _coins;
    private readonly Button _settings;

    [Template("CurrencyPanel")]
    public CurrencyVisualizerContainer() =>
        Area(Group(1085, 130,
            _lives = Counter("heart", "Full", 270).Left(200),
            _coins = Counter("coin", "0", 330).Left(540),
            _settings = IconButton("settings", null).Right(0))
            .Top(50))
            .With(this);

    protected virtual void ShowParts(CurrencyPanelVisibility visibility)
    {
        _lives.SceneObject.Active = visibility.ShowLife;
        _coins.SceneObject.Active = visibility.ShowCoin;
        _settings.SceneObject.Active = visibility.ShowSettings;
    }
}
