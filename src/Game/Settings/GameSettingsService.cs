/*
 * Carries out what the player taps in the settings: it flips switches, opens pages and popups, and
 * reports each tap to analytics. Ways out of the game that need a report on return leave a mark in
 * _settingsOutAction before they open; OnApplicationFocus takes that mark when the game has focus
 * again, sends the matching report and, for notifications, finishes the toggle. Privacy
 * preferences need the consent service to be loaded first. The two invitation services may be
 * missing, and their buttons then count as inactive.
 */
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.AgeVerification;
using Modules.Core.Scripts.Stats;
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Modules.SocialLogin.Scripts;
using Modules.UI.Settings.Scripts;
using Nelvora.Core.Contracts;
using Nelvora.Engine.Devices;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings;
using Nelvora.Game.Settings.Consent;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Promotions.Runtime;
using UI.PopUpNs;

namespace UI.ScreenNS.SettingsNs;

/// <summary>
/// Each setting is stored by the part of the game that it belongs to. This service only remembers which page outside the game
/// was opened, to report the player's return.
/// </summary>
public sealed class GameSettingsService(
    AppCycleAnalyticsService analytics, IUserInfo userInfo, ICcpaConsentProvider ccpa, IOneTrustService oneTrust, IAgeVerificationService ages,
    ITermsAndConditionsService _termsAndConditionsService, IConfigDefaultsService defaults, INotificationPermission permission,
    IInvitations? inviteFriends = null, IInvitePartnerProvider? invitePartner = null) : GameService, IGameSettingsService
{
    /// <summary>Switched on, players get messages from outside as well, and can refuse them.</summary>
    public const string PushMessages = "onesignal_push_notifications";

    /// <summary>The text for a menu while nobody can play with a partner, nor soon.</summary>
    public const string NoPartnerEvent = "partner_info_no_event";

    private const double LongestWaitForPartner = 2;

    private enum SettingsOutAction { None = 0, PrivacyPolicy = 1, TermsAndConditions = 2, NotificationPermission = 3 }

    /// <summary>
    /// Set just before the player is sent out, then read and cleared by OnApplicationFocus. None
    /// means that there is nothing to report.
    /// </summary>
    private SettingsOutAction _settingsOutAction;
    /// <summary>
    /// False while ShowInviteFriends is running, so that further taps are dropped.
    /// </summary>
    private bool _canPressToInviteFriendsButton = true;
    /// <summary>
    /// Kept in a field because the answer may come after the return from the device's settings. A
    /// new toggle replaces the callback of the last.
    /// </summary>
    private Action<bool>? _onNotificationsStateChanged;

    /// <summary>
    /// False without an invitations service, since the comparison with true turns null into false.
    /// </summary>
    public bool IsInviteFriendsButtonActive => inviteFriends?.IsFeatureFlagActive() == true && inviteFriends.IsUnlocked();
    public bool IsMusicOn => PlayerData.IsMusicOn;
    public bool IsSoundOn => PlayerData.IsSoundOn;
    public bool IsVibrationOn => VibrationManager.IsVibrating;
    public bool IsVibrationEnabled => VibrationData.IsVibrationEnabled();
    public bool IsNotificationsOn => permission.NotificationsEnabled;
    public bool IsNotificationsEnabled => defaults.GetToggle(PushMessages);
    public bool IsPrivacyPreferencesEnabled => ages.IsAdult && ccpa.CcpaEligible();
    public bool IsSocialLoginEnabled => SocialLoginConfigData.Instance.model.enabled;
    public bool IsUserAlreadyLoggedIn => !string.IsNullOrEmpty(SocialLoginData.FacebookId) || !string.IsNullOrEmpty(SocialLoginData.AppleId);
    public bool IsInvitePartnerButtonEnabled => invitePartner?.IsButtonActive() == true;
    /// <summary>
    /// Gives an empty key for a working button, partner_info_dis while an event is active but the
    /// button is not, and NoPartnerEvent otherwise, also without a provider.
    /// </summary>
    public string InvitePartnerButtonTooltipKey =>
        IsInvitePartnerButtonEnabled ? "" : invitePartner?.IsActiveEvent() == true ? "partner_info_dis" : NoPartnerEvent;

    private static DeviceServices Device => GameHost.Current.Part<DeviceServices>();

    public override Task InitializeAsync()
    {
        Listen<OnApplicationFocusSignal>(OnApplicationFocus);
        return Task.CompletedTask;
    }

    public bool ToggleMusic(SettingsScreenArguments arguments)
    {
        PlayerData.IsMusicOn = !PlayerData.IsMusicOn;
        // The setting is already stored, so a missing MusicManager loses no choice. Normal and
        // daily games count as in-game, other locations do not.
        MusicManager.Instance?.MusicSwitchButtonDown(
            isInGame: arguments.location is SettingsScreenOpenButton.Location.NormalInGame or SettingsScreenOpenButton.Location.DailyInGame);
        Report(arguments, "Music Toggle");
        return IsMusicOn;
    }

    public bool ToggleSound(SettingsScreenArguments arguments)
    {
        PlayerData.IsSoundOn = !PlayerData.IsSoundOn;
        // Play the sound of the tap now, because sounds were still off when the player tapped.
        if (IsSoundOn)
            SoundManager.Instance?.PlaySoundFx(SoundFxType.ButtonDown, 0, isLooping: false);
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
        _onNotificationsStateChanged = onNotificationsStateChanged;
        Report(arguments, "Notifications");
        // If the device need not be asked, the switch flips at once. Otherwise nothing changes
        // yet: OnApplicationFocus flips it if the player comes back with permission, while a
        // refusal leaves the switch alone and the callback uncalled.
        if (!permission.ShouldRequestNativePermission)
        {
            FlipNotifications();
            return;
        }
        analytics.SendNotificationPermissionNativePopupOpened("AC");
        // Must be set before the device's settings open, or the return could find None and go
        // unreported.
        _settingsOutAction = SettingsOutAction.NotificationPermission;
        permission.OpenNotificationDeviceSettings();
    }

    public void OpenPrivacyPolicy(SettingsScreenArguments arguments)
    {
        analytics.SendSettingsPrivacyPolicyClickedStat();
        Report(arguments, "Privacy Policy");
        // The click has been reported by now; this mark makes OnApplicationFocus report the opened
        // page on return.
        _settingsOutAction = SettingsOutAction.PrivacyPolicy;
        Device.OpenUrl(_termsAndConditionsService.GetLocalizedPrivacyURL());
    }

    public void OpenTermsAndConditions(SettingsScreenArguments arguments)
    {
        analytics.SendSettingsTermsConsClickedStat();
        Report(arguments, "Terms");
        _settingsOutAction = SettingsOutAction.TermsAndConditions;
        Device.OpenUrl(_termsAndConditionsService.GetLocalizedTermsAndConditionsURL());
    }

    public void DeleteAccount(SettingsScreenArguments arguments)
    {
        analytics.SendDeleteAccountClicked();
        Report(arguments, "Delete Account");
        // No mark is set, so the return is not reported. The ticket is escaped because characters
        // such as & or + would otherwise change the query.
        Device.OpenUrl(WebAddresses.At(
            WebAddresses.Current.PrivacyRequests,
            $"privacy-request/?ticket={Uri.EscapeDataString(userInfo.DeletionTicket)}&lang={LocalizationManager.CurrentLanguageCode}"));
    }

    public void OpenSupport(SettingsScreenArguments arguments)
    {
        Report(arguments, "Support");
        var language = LocalizationUtil.DoesSupportTheCurrentLanguage() ? LocalizationManager.CurrentLanguageCode : "en-us";
        // Already percent-encoded: %26 stands for & and %3D for =. The device and user ids thus
        // stay inside the one subject value instead of becoming parameters of the address.
        var subject = $"0%26device_id%3D{userInfo.ClientDeviceId}%26user_id%3D{userInfo.UserId}";
        Device.OpenUrl(WebAddresses.At(
            WebAddresses.Current.HelpDesk,
            $"hc/{language}/requests/new?body=0&subject={subject}&ticket_form_id={WebAddresses.Current.HelpDeskForm}"));
    }

    public async Task OpenPrivacyPreferences(CancellationToken token)
    {
        analytics.SendSettingsPrivacyPreferencesClickedStat();
        // Comes before the load, so that the SDK does not start with an unreadable profile or one
        // from another device.
        oneTrust.DeleteCorruptedFile();
        var isReady = await oneTrust.LoadOneTrust(token);
        // LoadOneTrust returns false for a cancel as well as for a failure. This check keeps a
        // cancelled call from showing the error popup.
        if (token.IsCancellationRequested)
            return;
        if (isReady)
            UIContainer.Instance?.screenManager?.OpenScreen(PrivacyPreferencesPopUp.ScreenName, args: null);
        else
            GeneralErrorPopUp.ShowError(SomethingWentWrongPopUpType.CCPA);
    }

    public void OpenInviteFriends(SettingsScreenArguments arguments)
    {
        if (!_canPressToInviteFriendsButton)
            return;
        Report(arguments, "Invite Friends");
        ShowInviteFriends().Forget();
    }

    public async Task OpenInvitePartner(SettingsScreenArguments arguments)
    {
        Report(arguments, "Invite Partners");
        // Without an event id nothing is announced, yet the wait below still runs.
        if (invitePartner?.EventId is { } eventId)
            SignalBus.Get<SettingBadgeButtonClickSignal>().Invoke(eventId);
        // Ends when the popup is open or after 2 seconds, whichever comes first, so a popup that
        // never appears cannot hold the caller.
        await Tasks.Race(Wait.Until(() => invitePartner?.IsPopupOpen == true), Wait.Seconds(LongestWaitForPartner));
    }

    private async Task ShowInviteFriends()
    {
        _canPressToInviteFriendsButton = false;
        try
        {
            if (inviteFriends == null || !await inviteFriends.TryShowMainPopupAsync("LobbySettingsClicked"))
                GeneralErrorPopUp.ShowError(SomethingWentWrongPopUpType.InviteFriends);
        }
        finally
        {
            // In a finally block, so that an exception from the popup does not leave the button
            // dead.
            _canPressToInviteFriendsButton = true;
        }
    }

    private void Report(SettingsScreenArguments arguments, string button) =>
        analytics.SendInsideSettingsButtonClickedStat(arguments.location, button);

    private void FlipNotifications()
    {
        PlayerData.IsNotificationsOn = !PlayerData.IsNotificationsOn;
        SignalBus.Get<NotificationsStateUpdatedSignal>().Invoke("settings");
        // Passes what the permission service says now, not the flipped switch itself.
        _onNotificationsStateChanged?.Invoke(IsNotificationsOn);
    }

    /// <summary>Each way out of the game is reported once, when the player has returned.</summary>
    private void OnApplicationFocus(bool hasFocus)
    {
        // Losing focus is the way out; the mark must survive it until the return.
        if (!hasFocus)
            return;
        var cameFrom = _settingsOutAction;
        // Cleared before the reports, so the next focus finds None and nothing is counted twice.
        _settingsOutAction = SettingsOutAction.None;
        switch (cameFrom)
        {
            case SettingsOutAction.PrivacyPolicy:
                analytics.SendPrivacyPolicyUrlOpenedStat(TermsAndConditionsSource.SettingsPopup);
                break;
            case SettingsOutAction.TermsAndConditions:
                analytics.SendTermsAndConditionsUrlOpenedStat(TermsAndConditionsSource.SettingsPopup);
                break;
            case SettingsOutAction.NotificationPermission:
                analytics.SendNotificationPermissionNativePopupClosed("AC", permission.NativePermissionsAllowed);
                if (permission.NativePermissionsAllowed)
                    FlipNotifications();
                break;
            case SettingsOutAction.None:
                break;
        }
    }
}
