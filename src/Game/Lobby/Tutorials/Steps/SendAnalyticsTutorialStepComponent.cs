using Core.Signal;

namespace Quillfen.Nelvora.Tutorial;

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
