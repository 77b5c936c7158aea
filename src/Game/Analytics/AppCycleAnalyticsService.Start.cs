namespace Nelvora.Game.Analytics;

/// <summary>From the program's start to the lobby.</summary>
public sealed partial class AppCycleAnalyticsService
{
    /// <summary>There is no shop that installs it.</summary>
    private const string InstallSource = "desktop";

    public void SendLoadingStartedStat() => CreateEvent("loading_started").Send(flushImmediately: true);

    /// <param name="seconds">Since the program has started, without the time in the background.</param>
    public void SendLoadingFinishedStat(float seconds) => CreateEvent("loading_finished").AddParam("duration", seconds).Send(flushImmediately: true);
    public void SendNewInstallStat() => CreateEvent("new_install").AddParam("package", InstallSource).Send(flushImmediately: true);
    public void SendDeviceIdCreationStat() => CreateEvent("device_id_creation").Send(flushImmediately: true);
    public void SendLoginToExistingUserStat() => CreateEvent("login_to_existing_user").Send(flushImmediately: true);
    public void SendUserIdConnectedStat() => CreateEvent("user_id_connected").Send(flushImmediately: true);

    public void SendSoftUpdateDisplayedStat() => CreateEvent("soft_update_popup_displayed").Send();
    public void SendSoftUpdateClickedStat() => CreateEvent("soft_update_popup_button_clicked").Send();
    public void SendSoftUpdateClosedStat() => CreateEvent("soft_update_popup_closed").Send();
    public void SendForceUpdateDisplayedStat() => CreateEvent("force_update_popup_displayed").Send();
    public void SendForceUpdateClickedStat() => CreateEvent("force_update_popup_button_clicked").Send();
}
