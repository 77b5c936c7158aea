/*
 * Turns the location of the button into the name used in reports and sends it with a fixed event
 * name through the analytics service. The events for the settings ask for the clock with
 * tellsClock, while those for the menu leave it at its default. Clicks inside the settings also
 * say which of the two surfaces they belong to.
 */
using Modules.Core.Scripts.Stats;

namespace Modules.UI.Settings.Scripts;

/// <summary>Reports what the player does in the settings, and from where they were opened.</summary>
public static class SettingsReports
{
    public static void SendSettingsButtonClickedStat(this AppCycleAnalyticsService analytics, SettingsScreenOpenButton.Location location) =>
        analytics.SendFrom(NameOf(location), "settings_button_clicked", tellsClock: true);

    public static void SendMenuButtonClickedStat(this AppCycleAnalyticsService analytics, SettingsScreenOpenButton.Location location) =>
        analytics.SendFrom(NameOf(location), "menu_button_clicked");

    public static void SendSettingsImpressionEvent(this AppCycleAnalyticsService analytics, SettingsScreenOpenButton.Location location) =>
        analytics.SendFrom(NameOf(location), "settings_impression", tellsClock: true);

    public static void SendMenuImpressionEvent(this AppCycleAnalyticsService analytics, SettingsScreenOpenButton.Location location) =>
        analytics.SendFrom(NameOf(location), "menu_impression");

    /// <summary>
    /// Only the lobby with the new menu counts as Menu. Lobby then sends "Home" with Menu, whereas
    /// HamburgerMenu sends "Menu" with Settings, because the settings behind the menu are a popup
    /// of their own.
    /// </summary>
    public static void SendInsideSettingsButtonClickedStat(
        this AppCycleAnalyticsService analytics, SettingsScreenOpenButton.Location location, string button) =>
        analytics.SendInsideSettingsButtonClickedStat(NameOf(location), button,
            location == SettingsScreenOpenButton.Location.Lobby && analytics.HasNewMenu
                ? AppCycleAnalyticsService.Menu
                : AppCycleAnalyticsService.Settings);

    /// <summary>
    /// An undefined location falls in with the lobby and gives "Home" instead of throwing.
    /// </summary>
    private static string NameOf(SettingsScreenOpenButton.Location location) => location switch
    {
        SettingsScreenOpenButton.Location.NormalInGame => "In Level",
        SettingsScreenOpenButton.Location.DailyInGame => "In Daily Puzzle",
        SettingsScreenOpenButton.Location.HamburgerMenu => "Menu",
        SettingsScreenOpenButton.Location.Lobby or _ => "Home",
    };
}
