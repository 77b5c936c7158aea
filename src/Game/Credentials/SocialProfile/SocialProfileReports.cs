/*
 * Turns profile, login and popup signals into analytics events and metrics. Two services listen
 * independently of each other: SocialProfileAnalyticsService reports through its FeatureReporter
 * base, SocialProfileMetricsService through IMetricsReporter. Both subscribe in InitializeAsync,
 * and the installer binds each of them under its interfaces.
 */
using Core.Analytics;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.SocialProfile.Runtime.Signals;

namespace Quillfen.Nelvora.SocialProfile.Runtime;

/// <summary>Reports when a player chooses a name or a picture.</summary>
public sealed class SocialProfileAnalyticsService(EventMaker events, ILogger logger) : FeatureReporter(events, logger, "SocialProfile")
{
    private const string Popup = "social_profile";

    public override Task InitializeAsync()
    {
        Listen<SocialProfileUpdateSignal>(SendSocialProfileUpdate);
        // The provider is dropped here; only the place where the button was pressed decides
        // whether there is a report.
        Listen<AuthButtonLoginSignal>((AuthProviders _, string source) => OnLoginClick(source));
        return Task.CompletedTask;
    }

    private void SendSocialProfileUpdate(SocialProfileUpdatePayload profile) => Report("social_profile_update", stat => stat
        .AddParam("name", profile.Name).AddParam("avatar_id", profile.AvatarId).AddParam("source", profile.Source).AddParam("type", profile.Type));

    /// <summary>Reports use the same name for the button, whichever service the player uses.</summary>
    private void OnLoginClick(string source)
    {
        // A login from elsewhere, with a source such as "settings", sends nothing.
        if (source == Popup)
            Report("feature_popup_clicked", static stat => stat.AddParam("type", Popup).AddParam("button_type", "facebook_login"));
    }
}

/// <summary>
/// Sends only the type and source of a profile change; the name and the avatar id go to analytics
/// alone.
/// </summary>
public sealed class SocialProfileMetricsService(IMetricsReporter metricsReporter) : GameService
{
    private const string Name = "social_profile";

    public override Task InitializeAsync()
    {
        Listen<SocialProfileUpdateSignal>(SendSocialProfileUpdate);
        Listen<EditProfilePopupSignal>(OnEditProfilePopupOpened);
        return Task.CompletedTask;
    }

    private void SendSocialProfileUpdate(SocialProfileUpdatePayload profile) =>
        metricsReporter.Send(Name, new MetricDimension("type", profile.Type), new("source", profile.Source));

    /// <summary>
    /// Here "social_profile" is the value of the type dimension, not the metric's name as above. A
    /// popup with reason "Social" and no connected account is sent as type "social_profile", status
    /// "OK", reason "Social", action "not_connected".
    /// </summary>
    private void OnEditProfilePopupOpened(EditProfilePopupPayload popup) => metricsReporter.Send(
        "client_popup_show", new MetricDimension("type", Name), new("status", "OK"),
        new("reason", popup.Reason), new("action", popup.IsConnected ? "connected" : "not_connected"));
}

[RootInstaller]
public sealed class SocialProfileMigrationInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // One instance of each: a second one, once initialized, would subscribe as well and send
        // its reports twice.
        container.Bind<SocialProfileAnalyticsService>().AsInterfaces().Single();
        container.Bind<SocialProfileMetricsService>().AsInterfaces().Single();
    }
}
