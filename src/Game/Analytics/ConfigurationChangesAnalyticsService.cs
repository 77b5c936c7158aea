/*
 * Turns the signals of the profile check into analytics events. InitializeAsync connects each
 * signal to a handler, which creates an event, adds the signal's values as parameters and calls
 * Send. The installer binds the service by its interfaces as a single instance.
 */
using Configuration.Data;
using Core.Analytics;

namespace Quillfen.Nelvora.Configuration.Analytics;

/// <summary>Reports when the player's configuration was checked again, and the result.</summary>
public sealed class ConfigurationChangesAnalyticsService(EventMaker events) : AnalyticsServiceBase(events)
{
    public override Task InitializeAsync()
    {
        Listen<ProfileCheckStartedSignal>(OnStarted);
        Listen<ProfileCheckCompletedSignal>(OnCompleted);
        Listen<ProfileCheckFailedSignal>(OnFailed);
        Listen<PushedProfileUpdateSignal>(OnPushed);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Both values are strings, so exchanging them would still compile but put the reason under
    /// "msg".
    /// </summary>
    private void OnStarted(string reason, string message) =>
        CreateEvent("profile_check_api_started").AddParam("reason", reason).AddParam("msg", message).Send();

    private void OnCompleted(string message) => CreateEvent("profile_check_api_completed").AddParam("msg", message).Send();
    /// <summary>
    /// The signal's text goes under "reason" here, but under "msg" in OnCompleted.
    /// </summary>
    private void OnFailed(string reason) => CreateEvent("profile_check_api_failed").AddParam("reason", reason).Send();

    private void OnPushed(ProfileUpdateData update) =>
        CreateEvent("pushed_profile_received")
            .AddParam("profile_group", update.ProfileName)
            .AddParam("profile_version", update.ProfileVersion)
            .Send();
}

[RootInstaller]
public sealed class ConfigurationChangesAnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<ConfigurationChangesAnalyticsService>().AsInterfaces().Single();
}
