/*
 * Gives the sign-in code one interface to configuration, analytics, account switching and session
 * counts. Calls are mostly handed on; the rules added here decide which providers are supported,
 * which menu a click is reported for, and what replaces a missing configuration.
 */
using System.Globalization;
using Data.DataBaseNS.RemoteDataNS;
using FeatureToggles.Runtime;
using Modules.UI.Settings.Scripts;
using Nelvora.Game.Analytics;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Configuration;
using UI.ScreenNS.SettingsNs;

namespace Quillfen.Nelvora.Login;

/// <summary>The parts of the game that the sign-in calls.</summary>
public interface IAuthHelpers
{
    bool IsIosAttAuthorized();
    bool IsPlatformSupported(AuthProviders provider);
    void ShowFailedPopup(AuthProviders provider);
    void SendInsideSettingsLoginClicked(string location, string buttonName);

    /// <summary>Asks the player before the account's own game replaces the present one. Fails if the present one can't be saved.</summary>
    Task<bool> ConfirmAccount(string provider, string token);

    /// <summary>Returns whether the game must restart; fails when the backend doesn't accept the sign-in.</summary>
    Task<bool> RemoteDataResolverSocialLogin(string provider, string token, string source);

    /// <summary>Empty if sessions aren't counted.</summary>
    string GetSessionId();
    int GetSessionNumber();

    /// <summary>Separated by commas.</summary>
    string GetFacebookPermissionString();
}

/// <summary>
/// The resolver is lazy, so it is only fetched at the first social login and not together with this
/// class.
/// </summary>
public sealed class AuthHelpers(
    ConfigurationService configuration, IConfigDefaultsService toggles, Lazy<RemoteDataResolver> resolver, IAppCycleAnalyticsService analytics,
    AccountSwitch accounts, KVTAnalytics sessions)
    : IAuthHelpers
{
    /// <summary>
    /// Settings serves twice: as the location to compare with and as the reported name of the old
    /// menu.
    /// </summary>
    private const string Settings = "settings", NewMenu = "HamburgerMenuPopup";

    public bool IsIosAttAuthorized() => false;

    /// <summary>
    /// Google needs its flag in the client configuration and is unsupported while that
    /// configuration is missing. Providers not named here count as supported, so a new one also
    /// needs a case in AuthProviderFactory.
    /// </summary>
    public bool IsPlatformSupported(AuthProviders provider) => provider switch
    {
        AuthProviders.GooglePlay => configuration.ClientConfigData?.GooglePlayLogin == true,
        AuthProviders.Apple => false,
        _ => true,
    };

    /// <summary>
    /// Without a UI container or a screen manager, this does nothing.
    /// </summary>
    public void ShowFailedPopup(AuthProviders provider) => UIContainer.Instance?.screenManager?.OpenScreen(
        LogInFailedPopUp.ScreenName, new LoginFailScreenArguments(LoginFailScreenArguments.FailType.Normal, provider));

    public void SendInsideSettingsLoginClicked(string location, string buttonName)
    {
        // The toggle only counts for the settings, in upper or lower case. With it on, "Settings"
        // is reported as HamburgerMenuPopup; with it off, or for another location, the menu is
        // "settings".
        var isInNewMenu = location.Equals(Settings, StringComparison.OrdinalIgnoreCase) && toggles.GetToggle("new_menu");
        analytics.SendInsideSettingsButtonClickedStat(location, buttonName, isInNewMenu ? NewMenu : Settings);
    }

    public Task<bool> ConfirmAccount(string provider, string token) => accounts.Confirm(provider, token);
    public Task<bool> RemoteDataResolverSocialLogin(string provider, string token, string source) =>
        resolver.Value.TokenBasedSocialLogin(provider, token, source);

    /// <summary>
    /// The invariant culture keeps the id the same whatever the language of the device.
    /// </summary>
    public string GetSessionId() => sessions.GetSessionId().ToString(CultureInfo.InvariantCulture);
    public int GetSessionNumber() => sessions.UserData.AmountSession;

    /// <summary>
    /// A missing and an empty list both give the default, so the result is never empty.
    /// </summary>
    public string GetFacebookPermissionString() =>
        configuration.ClientConfigData?.FacebookPermissionList is { Length: > 0 } permissions ? permissions : "public_profile,email";
}
