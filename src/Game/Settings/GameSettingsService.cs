using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Login;
using UI.PopUpNs;

namespace Nelvora.Game.Settings;

/// <summary>Everything that the settings can change or open. Each switch returns its new value.</summary>
public interface IGameSettingsService
{
    bool IsMusicOn { get; }
    bool IsSoundOn { get; }
    bool IsVibrationOn { get; }

    /// <summary>Whether the device can; without it the row is hidden, as are the two below.</summary>
    bool IsVibrationEnabled { get; }
    bool IsNotificationsOn { get; }
    bool IsNotificationsEnabled { get; }
    bool IsPrivacyPreferencesEnabled { get; }
    bool ToggleMusic(SettingsScreenArguments arguments);
    bool ToggleSound(SettingsScreenArguments arguments);
    bool ToggleVibration(SettingsScreenArguments arguments);
    void ToggleNotifications(SettingsScreenArguments arguments, Action<bool>? onNotificationsStateChanged);
    void OpenPrivacyPolicy(SettingsScreenArguments arguments);
    void OpenTermsAndConditions(SettingsScreenArguments arguments);
    void DeleteAccount(SettingsScreenArguments arguments);
    void OpenSupport(SettingsScreenArguments arguments);
    Task OpenPrivacyPreferences(CancellationToken token);
}

/// <summary>
/// Each preference lies with its owner; the service only remembers which page of the web the player was sent to, to tell
/// when they come back. Consent needs a service that this version doesn't have.
/// </summary>
public sealed class GameSettingsService(IUserInfo userInfo, IConfigDefaultsService defaults) : GameService, IGameSettingsService
{
    /// <summary>Switched on, players get messages from outside as well, and can refuse them.</summary>
    public const string PushMessages = "onesignal_push_notifications";

    private enum SettingsOutAction { None = 0, PrivacyPolicy = 1, TermsAndConditions = 2 }

    private SettingsOutAction _settingsOutAction;

    public bool IsMusicOn => PlayerData.IsMusicOn;
    public bool IsSoundOn => PlayerData.IsSoundOn;
    public bool IsVibrationOn => VibrationManager.IsVibrating;
    public bool IsVibrationEnabled => VibrationData.IsVibrationEnabled();
    public bool IsNotificationsOn => PlayerData.IsNotificationsOn;
    public bool IsNotificationsEnabled => defaults.GetToggle(PushMessages);
    public bool IsPrivacyPreferencesEnabled => false;

    private static DeviceServices Device => GameHost.Current.Part<DeviceServices>();

    public override Task InitializeAsync()
    {
        Listen<OnApplicationFocusSignal>(OnApplicationFocus);
        return Task.CompletedTask;
    }

    public bool ToggleMusic(SettingsScreenArguments arguments)
    {
        PlayerData.IsMusicOn = !PlayerData.IsMusicOn;
        MusicManager.Instance?.MusicSwitchButtonDown(
            isInGame: arguments.location is SettingsScreenOpenButton.Location.NormalInGame or SettingsScreenOpenButton.Location.DailyInGame);
        Report(arguments, "Music Toggle");
        return IsMusicOn;
    }

    public bool ToggleSound(SettingsScreenArguments arguments)
    {
        PlayerData.IsSoundOn = !PlayerData.IsSoundOn;
        Report(arguments, "Sound Toggle");
        return IsSoundOn;
    }

    public bool ToggleVibration(SettingsScreenArguments arguments)
    {
        VibrationManager.IsVibrating = !VibrationManager.IsVibrating;
        Report(arguments, "Vibration Toggle");
        return IsVibrationOn;
    }

    public void ToggleNotifications(SettingsScreenArguments arguments, Action<bool>? onNotificationsStateChanged)
    {
        Report(arguments, "Notifications");
        PlayerData.IsNotificationsOn = !PlayerData.IsNotificationsOn;
        SignalBus.Get<NotificationsStateUpdatedSignal>().Invoke("settings");
        onNotificationsStateChanged?.Invoke(IsNotificationsOn);
    }

    public void OpenPrivacyPolicy(SettingsScreenArguments arguments) =>
        OpenLegalPage(arguments, "Privacy Policy", SettingsOutAction.PrivacyPolicy, static pages => pages.GetLocalizedPrivacyURL());

    public void OpenTermsAndConditions(SettingsScreenArguments arguments) =>
        OpenLegalPage(arguments, "Terms", SettingsOutAction.TermsAndConditions, static pages => pages.GetLocalizedTermsAndConditionsURL());

    public void DeleteAccount(SettingsScreenArguments arguments)
    {
        Report(arguments, "Delete Account");
        OpenPage(WebAddresses.At(WebAddresses.Current.PrivacyRequests, "privacy-request/"));
    }

    public void OpenSupport(SettingsScreenArguments arguments)
    {
        Report(arguments, "Support");
        var language = LocalizationUtil.DoesSupportTheCurrentLanguage() ? LocalizationUtil.GetCurrentLocalizationCode : "en-us";
        var subject = Uri.EscapeDataString($"&device_id={userInfo.ClientDeviceId}&user_id={userInfo.UserId}");
        OpenPage(WebAddresses.At(WebAddresses.Current.HelpDesk, $"hc/{language}/requests/new?body=0&subject=0{subject}&ticket_form_id={WebAddresses.Current.HelpDeskForm}"));
    }

    public Task OpenPrivacyPreferences(CancellationToken token)
    {
        if (!token.IsCancellationRequested)
            GeneralErrorPopUp.Tell(SomethingWentWrongPopUpType.CCPA);
        return Task.CompletedTask;
    }

    /// <summary>Without a browser, the player learns at least where the page is.</summary>
    private static void OpenPage(string address)
    {
        if (!Device.OpenUrl(address))
            UIContainer.Instance?.warningNotificationManager.WarnMessageWithOutTranslation(address.Split('?')[0]);
    }

    private static void Report(SettingsScreenArguments arguments, string button) =>
        ServiceLocator.Get<IAppCycleAnalyticsService>()?.SendInsideSettingsButtonClickedStat(arguments.location, button);

    private void OpenLegalPage(SettingsScreenArguments arguments, string button, SettingsOutAction action, Func<ITermsAndConditionsService, string> page)
    {
        Report(arguments, button);
        if (ServiceLocator.Get<ITermsAndConditionsService>() is not { } pages)
            return;
        _settingsOutAction = action;
        OpenPage(page(pages));
    }

    /// <summary>Each page is reported once, when the player has come back from it.</summary>
    private void OnApplicationFocus(bool hasFocus)
    {
        if (!hasFocus || _settingsOutAction == SettingsOutAction.None)
            return;
        if (_settingsOutAction == SettingsOutAction.PrivacyPolicy)
            ServiceLocator.Get<IAppCycleAnalyticsService>()?.SendPrivacyPolicyUrlOpenedStat(TermsAndConditionsSource.SettingsPopup);
        else
            ServiceLocator.Get<IAppCycleAnalyticsService>()?.SendTermsAndConditionsUrlOpenedStat(TermsAndConditionsSource.SettingsPopup);
        _settingsOutAction = SettingsOutAction.None;
    }
}

[RootInstaller]
public sealed class SettingsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<GameSettingsService>().AsInterfaces().Single();
        container.Bind<SettingsPopupNameResolver>().Single();
    }
}
