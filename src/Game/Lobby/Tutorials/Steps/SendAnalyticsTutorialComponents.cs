using Core.Signal;
using Modules.Core.Scripts.Stats;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;

namespace Quillfen.Nelvora.Tutorial;

/// <summary>Unused. What else such a report tells.</summary>
public sealed record AnalyticsParameter(string Name, string Value);

/// <summary>Unused. Reports that a tutorial has come to a certain point.</summary>
/// <param name="parameters">Each name once.</param>
public sealed class SendAnalyticsTutorialComponent(string eventName = "ftue_step_completed", bool shouldAddParameter = true, params AnalyticsParameter[] parameters)
    : Component
{
    private AppCycleAnalyticsService? _reports;

    [Inject]
    public void Receive(AppCycleAnalyticsService? reports = null) => _reports = reports;

    public void SendAnalytics() => _reports?.SendGenericTutorialAnalyticsEvent(
        eventName, shouldAddParameter ? parameters.ToDictionary(static parameter => parameter.Name, static parameter => (object?)parameter.Value) : []);
}

/// <summary>Tells the feature that its step has begun or ended: what follows is the feature's business.</summary>
public sealed class SendAnalyticsTutorialStepComponent(string tutorialId, string stepDescription = "", string source = "") : Component
{
    public void SendStepStartedSignal()
    {
        if (tutorialId.Length > 0)
            SignalBus.Get<TutorialStepStartedAnalyticSignal>().Invoke(tutorialId, stepDescription, source);
    }

    public void SendStepCompleteSignal()
    {
        if (tutorialId.Length > 0)
            SignalBus.Get<TutorialStepCompletedAnalyticSignal>().Invoke(tutorialId, stepDescription, source);
    }
}
