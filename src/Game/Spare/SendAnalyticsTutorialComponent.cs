using Modules.Core.Scripts.Stats;

namespace Quillfen.Nelvora.Tutorial;

/// <summary>What else such a report tells.</summary>
public sealed record AnalyticsParameter(string Name, string Value);

/// <summary>Reports that a tutorial has come to a certain point.</summary>
/// <param name="parameters">Each name once.</param>
public sealed class SendAnalyticsTutorialComponent(
    string eventName = "ftue_step_completed", bool shouldAddParameter = true, params AnalyticsParameter[] parameters)
    : Component
{
    private AppCycleAnalyticsService _reports = null!;

    [Inject]
    public void Receive(AppCycleAnalyticsService reports) => _reports = reports;

    public void SendAnalytics() => _reports.SendGenericTutorialAnalyticsEvent(
        eventName,
        shouldAddParameter ? parameters.ToDictionary(static parameter => parameter.Name, static parameter => (object?)parameter.Value) : []);
}
