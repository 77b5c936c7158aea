using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Analytics;
using Nelvora.Game.Screens;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Settings;

/// <summary>What all settings have in common: the switches, and the service behind them.</summary>
public abstract class SettingsPopUp : PopUp
{
    protected readonly SwitchButtonController musicButton, soundButton, vibrationButton;
    private IAppCycleAnalyticsService? _analytics;

    protected SettingsPopUp() => (musicButton, soundButton, vibrationButton) =
        (new("music", OnMusicButtonDown), new("sound", OnSoundButtonDown), new("vibration", OnVibrationButtonDown));

    [Inject]
    public void Construct(IGameSettingsService? settings = null, IAppCycleAnalyticsService? analytics = null) => (GameSettingsService, _analytics) = (settings, analytics);

    protected IGameSettingsService? GameSettingsService { get; private set; }

    /// <summary>Whoever opens the popup by its name alone is in the lobby.</summary>
    protected SettingsScreenArguments SettingsScreenArguments { get; private set; } = new(SettingsScreenOpenButton.Location.Lobby, null);

    public virtual void OnExitButtonDown() => UIContainer.Instance?.screenManager?.CloseScreen(GetName());
    public void OnMusicButtonDown() => Toggle(musicButton, static (service, arguments) => service.ToggleMusic(arguments));
    public void OnSoundButtonDown() => Toggle(soundButton, static (service, arguments) => service.ToggleSound(arguments));
    public void OnVibrationButtonDown() => Toggle(vibrationButton, static (service, arguments) => service.ToggleVibration(arguments));
    public void OnSupportButtonDown() => GameSettingsService?.OpenSupport(SettingsScreenArguments);

    protected void ShowSettings(ScreenArguments? arguments)
    {
        SettingsScreenArguments = arguments as SettingsScreenArguments ?? new(SettingsScreenOpenButton.Location.Lobby, arguments?.onCompleteAction);
        if (GameSettingsService is { } service)
        {
            musicButton.Activate(service.IsMusicOn);
            soundButton.Activate(service.IsSoundOn);
            vibrationButton.Activate(service.IsVibrationOn);
        }
        _analytics?.SendSettingsImpressionEvent(SettingsScreenArguments.location);
    }

    protected static SceneObject SettingRow(string icon, string text, SceneObject control) =>
        Card(Cream, 820, 142, Icon(icon, 92).Left(36), Label(text, LargeInk, 440, align: -1).Left(160), control.Right(34));

    private void Toggle(SwitchButtonController button, Func<IGameSettingsService, SettingsScreenArguments, bool> toggle)
    {
        if (GameSettingsService is { } service)
            button.SmoothActivate(toggle(service, SettingsScreenArguments));
    }
}
