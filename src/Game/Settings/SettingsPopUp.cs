/*
 * Gives the settings popups their music, sound and vibration switches, and the rows they sit in.
 * Construct supplies the services; then a derived popup calls ShowSettings, which takes the
 * arguments, sets the switches to the service's state and reports the impression. Clicks pass the
 * current arguments to the service, and the switch follows its answer.
 */
using Modules.Core.Scripts.Stats;
using Modules.UI.Settings.Scripts;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.SettingsNs;

/// <summary>The base of all settings popups: the switches, and the service behind them.</summary>
public abstract class SettingsPopUp : PopUp
{
    protected readonly SwitchButtonController musicButton, soundButton, vibrationButton;
    private readonly SceneObject _vibrationRow;
    private AppCycleAnalyticsService _analytics = null!;

    protected SettingsPopUp()
    {
        musicButton = new("music switch", OnMusicButtonDown);
        soundButton = new("sound switch", OnSoundButtonDown);
        vibrationButton = new("vibration switch", OnVibrationButtonDown);
        // Built once and kept, as ShowSettings has to change its visibility. The switch has to
        // exist before this line, since it sits in the row.
        _vibrationRow = SettingRow("vibration", "Vibration", vibrationButton, OnVibrationButtonDown);
    }

    [Inject]
    public void Construct(IGameSettingsService settings, AppCycleAnalyticsService analytics) =>
        (GameSettingsService, _analytics) = (settings, analytics);

    protected IGameSettingsService GameSettingsService { get; private set; } = null!;

    /// <summary>Without arguments, the popup was opened in the lobby.</summary>
    protected SettingsScreenArguments SettingsScreenArguments { get; private set; } = new(
        SettingsScreenOpenButton.Location.Lobby, onCompleteAction: null);

    public virtual void OnExitButtonDown() => Close();
    public void OnMusicButtonDown() => Toggle(musicButton, static (service, arguments) => service.ToggleMusic(arguments));
    public void OnSoundButtonDown() => Toggle(soundButton, static (service, arguments) => service.ToggleSound(arguments));
    public void OnVibrationButtonDown() => Toggle(vibrationButton, static (service, arguments) => service.ToggleVibration(arguments));
    public void OnSupportButtonDown() => GameSettingsService.OpenSupport(SettingsScreenArguments);

    /// <summary>
    /// The row takes the same action as its switch, so a tap beside the switch works too.
    /// </summary>
    protected SceneObject MusicRow() => SettingRow("music", "Music", musicButton, OnMusicButtonDown);
    protected SceneObject SoundRow() => SettingRow("sound", "Sound", soundButton, OnSoundButtonDown);

    /// <summary>Hidden where the configuration forbids vibration.</summary>
    protected SceneObject VibrationRow() => _vibrationRow;

    protected void ShowSettings(ScreenArguments? arguments)
    {
        // Arguments of another kind still hand over their completion action, with the lobby as the
        // location; null gives the lobby and no action.
        SettingsScreenArguments = arguments as SettingsScreenArguments ?? new(SettingsScreenOpenButton.Location.Lobby, arguments?.onCompleteAction);
        _vibrationRow.Active = GameSettingsService.IsVibrationEnabled;
        musicButton.Activate(GameSettingsService.IsMusicOn);
        soundButton.Activate(GameSettingsService.IsSoundOn);
        vibrationButton.Activate(GameSettingsService.IsVibrationOn);
        // Comes after the arguments were replaced, or it would report the location of an earlier
        // showing.
        _analytics.SendSettingsImpressionEvent(SettingsScreenArguments.location);
    }

    protected void ReportClick(string button) => _analytics.SendInsideSettingsButtonClickedStat(SettingsScreenArguments.location, button);

    protected static SceneObject SettingRow(string icon, string text, SceneObject end, Action click) =>
        QuietRow(icon, Label(text, LargeInk, 440, align: -1), end, click);

    /// <summary>
    /// The switch shows what the service returns instead of flipping its own state, so a toggle
    /// that answers false leaves it off.
    /// </summary>
    private void Toggle(SwitchButtonController button, Func<IGameSettingsService, SettingsScreenArguments, bool> toggle) =>
        button.SmoothActivate(toggle(GameSettingsService, SettingsScreenArguments));
}
