/*
 * Reports the steps of loading and login, the session's limits, moves to and from the background,
 * and the rating and update popups. Each method builds one event and keeps nothing, so durations
 * and gaps have to be measured by the caller. The loading, install and login steps ask Send for an
 * immediate flush, while the rest leave that to its default. SendReturnFromBackgroundStat is the
 * one that may send nothing, depending on the game state.
 */
using Core.Analytics;
using Nelvora.Engine.Devices;

namespace Modules.Core.Scripts.Stats;

/// <summary>Reports the way from the program's start to the lobby.</summary>
public sealed partial class AppCycleAnalyticsService
{
    public void SendLoadingStartedStat() => CreateEvent("loading_started").Send(flushImmediately: true);

    /// <param name="seconds">Since the start of the program, without the time in the background.</param>
    public void SendLoadingFinishedStat(float seconds) => CreateEvent("loading_finished").AddParam("duration", seconds).Send(flushImmediately: true);
    /// <summary>
    /// The package comes from QZDeviceInfo, which answers "desktop", so this event and "app_loaded"
    /// carry the same value.
    /// </summary>
    public void SendNewInstallStat() =>
        CreateEvent("new_install").AddParam("package", QZDeviceInfo.GetPackageInstallSource()).Send(flushImmediately: true);
    public void SendDeviceIdCreationStat() => CreateEvent("device_id_creation").Send(flushImmediately: true);
    public void SendLoginToExistingUserStat() => CreateEvent("login_to_existing_user").Send(flushImmediately: true);
    public void SendUserIdConnectedStat() => CreateEvent("user_id_connected").Send(flushImmediately: true);

    /// <summary>"connection" is true without one: those who read the reports know it so.</summary>
    /// <param name="background">The player has just left.</param>
    public void SendIsInternetActive(bool background) => CreateEvent("isInternetActive").AddParam("state", background ? "background" : "foreground")
        .AddParam("connection", $"{GameHost.Current.Part<DeviceServices>().Reachability == Reachability.None}").Send();

    public void SendSessionEndStat(string reason) => CreateEvent("session_end").AddParam("reason", reason).Send();

    public void SendReturnFromBackgroundStat()
    {
        // State is null while the game state is NOTINITIALIZED, so a player who comes back that
        // early causes no event.
        if (State != null)
            CreateEvent("return_from_background")
                .AddParam("page_name", AnalyticUtils.GetCurrentScreenAnalyticsName())
                .AddParam("game_state", GameStateName)
                .Send();
    }

    /// <param name="duration">In seconds.</param>
    public void SendPrevSessionDuration(float duration) => CreateEvent("prevSessionDuration").AddParam("duration", duration).Send();

    /// <param name="gap">In seconds.</param>
    public void SendLogPreviousSessionStat(float gap) => CreateEvent("timeDiffBtwnSession").AddParam("duration", gap).Send();

    /// <summary>
    /// Carries no parameters: the event's arrival is all that it tells.
    /// </summary>
    public void SendAppsflyerSdkActivatedStat() => CreateEvent("appsflyer_sdk_activated").Send();
    /// <summary>
    /// The choice is sent as text under "reason". For example, session 3, level 20, rate 5 and true
    /// give "showed_session" 3, "showed_level" 20, "rate" 5 and "reason" "True". Session and level
    /// are both integers, so swapped arguments would compile unnoticed.
    /// </summary>
    public void SendRateUsChoice(int session, int level, int rate, bool choice) => CreateEvent("rate_us_choice")
        .AddParam("reason", $"{choice}").AddParam("showed_level", level).AddParam("rate", rate).AddParam("showed_session", session).Send();

    public void SendSoftUpdateDisplayedStat() => CreateEvent("soft_update_popup_displayed").Send();
    public void SendSoftUpdateClickedStat() => CreateEvent("soft_update_popup_button_clicked").Send();
    public void SendSoftUpdateClosedStat() => CreateEvent("soft_update_popup_closed").Send();
    /// <summary>
    /// The forced update reports its display and its click, but has no event for closing as the
    /// soft one does.
    /// </summary>
    public void SendForceUpdateDisplayedStat() => CreateEvent("force_update_popup_displayed").Send();
    public void SendForceUpdateClickedStat() => CreateEvent("force_update_popup_button_clicked").Send();
}
