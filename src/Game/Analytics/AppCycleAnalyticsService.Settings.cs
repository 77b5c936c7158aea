/*
 * Takes in the service's injected dependencies through Meet, and builds the events about menus,
 * legal consent and notification permission. The fields are null until Meet has run, and the other
 * parts of the class read several of them too. Menu events get further parameters from _keys
 * before they are sent. Events of the legal popups start in CreateLegalEvent, which adds the
 * country flag, and those for opening or confirming a popup go through SendOfPlayer, which adds
 * the player's id and flushes.
 */
using Core.Analytics;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.LegalPermissions.Scripts.AllowToTrack;
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Login;

namespace Modules.Core.Scripts.Stats;

/// <summary>The settings, and what the player agrees to.</summary>
public sealed partial class AppCycleAnalyticsService
{
    /// <summary>
    /// The exact text of Menu matters: SendInsideSettingsButtonClickedStat compares menuName with
    /// it to choose the event's name.
    /// </summary>
    public const string Menu = "HamburgerMenuPopup", Settings = "settings";

    private IUserInfo _user = null!;
    private IConfigDefaultsService _toggles = null!;
    private Lazy<ISettingsKeys> _keys = null!;

    /// <summary>
    /// Ignores case, so "us" counts as well as "US". The literal stands first, so a null country
    /// code gives false and doesn't throw.
    /// </summary>
    private bool IsUnitedStates => "US".Equals(_user.CountryCode, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Stores the lazy dependencies without reading their Value, since the features behind them may
    /// not exist yet. The tuple's two sides must stay in the same order; game is the third
    /// parameter but comes last in the tuple.
    /// </summary>
    [Inject]
    public void Meet(
        IUserInfo user, IConfigDefaultsService toggles, IGameStateManager game, Lazy<IRewardedAdsKeys[]> rewardedAds,
        Lazy<IEconomyReportPart[]> economy, Lazy<ISettingsKeys> keys) =>
        (_user, _toggles, _rewardedAds, _economy, _keys, _game) = (user, toggles, rewardedAds, economy, keys, game);

    /// <summary>
    /// Asks the toggle at each read, so the answer follows a change of the toggle and isn't kept
    /// here.
    /// </summary>
    public bool HasNewMenu => _toggles.GetToggle("new_menu");

    /// <param name="location">The place in the game.</param>
    public void SendFrom(string location, string name, bool tellsClock = false)
    {
        // The keys object writes straight into this event, so both of its calls have to come
        // before Send. The level clock is added only if the caller asks for it.
        var told = CreateEvent(name).AddParam("source", location);
        _keys.Value.AddSocialData(told);
        if (tellsClock)
            _keys.Value.AddLevelClock(told);
        told.Send();
    }

    /// <summary>
    /// A menuName equal to Menu gives "inside_menu_clicked", and any other gives
    /// "inside_settings_button_clicked". For the "Notifications" button, call this before the
    /// setting changes: the reason is the opposite of the present value, so a call made after the
    /// change would report the wrong direction.
    /// </summary>
    public void SendInsideSettingsButtonClickedStat(string location, string button, string menuName)
    {
        var clicked = CreateEvent(menuName == Menu ? "inside_menu_clicked" : "inside_settings_button_clicked")
            .AddParam("source", location)
            .AddParam("clicked_button", button);
        // Says what the switch is about to do.
        if (button == "Notifications")
            clicked.AddParam("reason", PlayerData.IsNotificationsOn ? "OFF" : "ON");
        _keys.Value.AddSocialData(clicked);
        clicked.Send();
    }

    public void SendSettingsPrivacyPolicyClickedStat() => CreateEvent("settings_privacy_policy_clicked").Send();
    public void SendSettingsTermsConsClickedStat() => CreateEvent("settings_terms_clicked").Send();
    public void SendSettingsPrivacyPreferencesClickedStat() => CreateEvent("settings_privacy_preferences_clicked").Send();
    public void SendDeleteAccountClicked() => CreateEvent("delete_account_clicked").Send();

    public void SendTermsAndConditionsUrlOpenedStat(TermsAndConditionsSource source) =>
        CreateEvent("terms_and_conditions_url_opened").AddParam("source", ConvertSourceToString(source)).Send();
    public void SendPrivacyPolicyUrlOpenedStat(TermsAndConditionsSource source) =>
        CreateEvent("privacy_policy_url_opened").AddParam("source", ConvertSourceToString(source)).Send();

    /// <summary>
    /// The switch runs before an event is made, so NothingChanged or an undefined value throws and
    /// sends nothing. Callers have to make sure that there is something to show.
    /// </summary>
    public void SendPrivacyPolicyPopupOpenedStat(LegalPermissionDisplayType type) => SendOfPlayer(type switch
    {
        LegalPermissionDisplayType.NewUser => "terms_and_condition_privacy_policy_popup_opened",
        LegalPermissionDisplayType.PrivacyPolicyChanged => "privacy_policy_popup_opened",
        LegalPermissionDisplayType.TermsAndConditionsChanged => "terms_and_condition_popup_opened",
        LegalPermissionDisplayType.NothingChanged or _ => throw new ArgumentOutOfRangeException(nameof(type)),
    });

    /// <summary>
    /// Throws for the same values as the method for opening. The names can't be derived from the
    /// opening ones: a changed privacy policy gives "privacy_policy_confirm_button_clicked", while
    /// the other two end in "popup_clicked".
    /// </summary>
    public void SendPrivacyPolicyPopupConfirmButtonClickedStat(LegalPermissionDisplayType type) => SendOfPlayer(type switch
    {
        LegalPermissionDisplayType.NewUser => "terms_and_condition_privacy_policy_popup_clicked",
        LegalPermissionDisplayType.PrivacyPolicyChanged => "privacy_policy_confirm_button_clicked",
        LegalPermissionDisplayType.TermsAndConditionsChanged => "terms_and_condition_popup_clicked",
        LegalPermissionDisplayType.NothingChanged or _ => throw new ArgumentOutOfRangeException(nameof(type)),
    });

    /// <summary>
    /// The two link clicks carry the country flag, but no player id, and they don't ask for an
    /// immediate flush, as they bypass SendOfPlayer.
    /// </summary>
    public void SendPrivacyPolicyPopupPpClickedStat() => CreateLegalEvent("privacy_policy_popup_pp_clicked").Send();
    public void SendPrivacyPolicyPopupTermsClickedStat() => CreateLegalEvent("privacy_policy_popup_terms_clicked").Send();

    public void SendPrivacyPreferencesPopUpOpened(bool optIn) =>
        CreateEvent("privacy_preferences_popup_opened").AddParam("result", optIn ? 1 : 0).Send();
    public void SendPrivacyPreferencesPopUpClosed(bool acceptAll) =>
        CreateEvent("privacy_preferences_popup_closed").AddParam("result", acceptAll ? 1 : 0).Send();

    public void SendNotificationPermissionFlowStarted() => CreateEvent("notification_permission_flow_started").Send(flushImmediately: true);
    public void SendNotificationPermissionNewDeviceID() => CreateEvent("notification_permission_new_device_id").Send(flushImmediately: true);
    public void SendNotificationPermissionAuthorized() => CreateEvent("notification_permission_authorized").Send(flushImmediately: true);

    public void SendNotificationPermissionNativePopupOpened(string source) =>
        CreateEvent("push_notification_native_popup_opened").AddParam("source", source).Send();

    /// <param name="source">Where the player came from.</param>
    /// <param name="isAllowed">True if the device now allows reminders.</param>
    public void SendNotificationPermissionNativePopupClosed(string source, bool isAllowed) => CreateEvent("push_notification_native_popup_closed")
        .AddParam("source", source).AddParam("reason", isAllowed ? "allow" : "don't allow").AddParam("type", "native").Send();

    /// <summary>Before the first login, the backend has no id for the player.</summary>
    private void SendOfPlayer(string name) => CreateLegalEvent(name)
        .AddParam("user_id", _user.UserId.Length > 0 ? _user.UserId : _user.NelvoId).Send(flushImmediately: true);

    /// <summary>
    /// The flag goes out as the text "True" or "False", unlike the switches elsewhere in this class
    /// that are sent as 1 or 0. The caller has to send the event.
    /// </summary>
    private IAnalyticsEvent CreateLegalEvent(string name) => CreateEvent(name).AddParam("is_us_popup", $"{IsUnitedStates}");

    /// <summary>
    /// Any value without a case of its own gives "unknown", so a new source doesn't throw, but
    /// stays hidden in the reports until it gets a case here.
    /// </summary>
    private static string ConvertSourceToString(TermsAndConditionsSource source) => source switch
    {
        TermsAndConditionsSource.PrivacyPolicyPopup => "popup",
        TermsAndConditionsSource.SettingsPopup => "settings",
        TermsAndConditionsSource.PrivacyPreferencesPopUp or TermsAndConditionsSource.Unknown or _ => "unknown",
    };
}
