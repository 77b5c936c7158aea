using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Settings;

/// <summary>Which of the settings' screens belongs to where the player is.</summary>
public sealed class SettingsPopupNameResolver(IGameStateManager gameStateManager)
{
    public const string InLevel = "SettingsPopupInLevel";

    public string GetName() => gameStateManager.GameState == GameState.LOBBY ? SettingsPopUpLifeSystem.ScreenName : InLevel;
}

/// <summary>The gear.</summary>
public sealed class SettingsScreenOpenButton : Component
{
    private IAppCycleAnalyticsService? _analytics;
    private SettingsPopupNameResolver? _popupName;
    [Inject]
    public void Construct(IAppCycleAnalyticsService? analytics = null, SettingsPopupNameResolver? popupName = null) =>
        (_analytics, _popupName) = (analytics, popupName);

    public enum Location { Lobby = 0, NormalInGame = 1, DailyInGame = 2, HamburgerMenu = 3 }

    private readonly Location _location;

    public SettingsScreenOpenButton(Location location, float size)
    {
        _location = location;
        IconButton("gear", OnSettingsButtonDown, Blue, size).SceneObject.With(this);
    }

    public void Activate() => SceneObject.Active = true;
    public void Deactivate() => SceneObject.Active = false;

    public void OnSettingsButtonDown()
    {
        _analytics?.SendSettingsButtonClickedStat(_location);
        OpenSettings();
    }

    /// <summary>A running level is held from the first signal to the second.</summary>
    public void OpenSettings()
    {
        if (_popupName?.GetName() is not { } name || UIContainer.Instance?.screenManager is not { } screens || screens.IsScreenActive(name))
            return;
        SignalBus.Get<SettingsPopupOpenedSignal>().Invoke();
        screens.OpenScreen(name, new SettingsScreenArguments(_location, static () => SignalBus.Get<SettingsPopupClosedSignal>().Invoke()));
    }
}
