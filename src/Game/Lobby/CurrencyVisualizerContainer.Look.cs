using Data.DataBaseNS;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby;

public partial class CurrencyVisualizerContainer
{
    private readonly LocalizedText _lives, _coins;
    private readonly SettingsScreenOpenButton _settings;

    [Template("CurrencyPanel")]
    public CurrencyVisualizerContainer() =>
        Screen(Group(1085, 150,
            _lives = Counter("heart", "Full", 270).Left(200),
            _coins = Counter("coin", "0", 330).Left(540),
            _settings = new SettingsScreenOpenButton(SettingsScreenOpenButton.Location.Lobby, 118).Right(0))
            .Top(40))
            .With(this);

    private void ShowLives()
    {
        if (LifeSystemData.IsInLimitlessLife())
            _lives.SetNonLocalizedText($"{TimeSpan.FromSeconds(LifeSystemData.GetTimeLeftForLimitlessLife()):mm\\:ss}");
        else if (LifeSystemData.IsLivesFull())
            _lives.SetLocalization("Full", "Full");
        else
            _lives.SetNonLocalizedText($"{LifeSystemData.CurrentLifeCount}  {TimeSpan.FromSeconds(LifeSystemData.GetTimeLeftForClaimLife()):mm\\:ss}");
    }

    protected virtual void ShowParts(CurrencyPanelVisibility visibility)
    {
        _lives.Whole.Active = visibility.ShowLife;
        _coins.Whole.Active = visibility.ShowCoin;
        _settings.SceneObject.Active = visibility.ShowSettings;
    }
}
