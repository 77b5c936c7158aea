/*
 * Shows one of the two Vanity Island tutorials on request and reports its start and its
 * completion. The show signal brings the event id and a step number, which picks an entry from
 * Steps. The completion signal brings only a step id, so the event id is remembered in between and
 * the step is found again in the same table.
 */
using Core.Signal;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime
{
    public sealed record StepFtuePayload(string EventId, string StepName, int StepIndex);

    /// <summary>Carries the event, and which of its two steps the island wants to explain.</summary>
    public sealed class ShowVanityIslandFtueSignal : Signal<string, int>;
    public sealed class VanityIslandStepFtueStartedSignal : Signal<StepFtuePayload>;
    public sealed class VanityIslandStepFtueCompletedSignal : Signal<StepFtuePayload>;
}

namespace Nelvora.Game.Lobby.Tutorials.Flows.VanityIsland
{
    /// <summary>Explains how to build on the island, and what waits at its end.</summary>
    public sealed class VanityIslandTutorialFlowController(TutorialFlowController<VanityIslandTutorialFlowService> tutorialFlowController)
        : GameService
    {
        /// <summary>
        /// Position gives the step number: the first entry is step 1. The names are those sent to
        /// listeners.
        /// </summary>
        private static readonly (string TutorialId, string StepName)[] Steps =
            [(TutorialIdMap.VanityIslandFtueStep1, "item_in_shop_build"), (TutorialIdMap.VanityIslandFtueStep2, "grand_prize_bar_pressed")];

        private string _eventId = "";

        public override Task InitializeAsync()
        {
            Listen<ShowVanityIslandFtueSignal>(ShowVanityIslandFtue);
            Listen<TutorialStepCompletedAnalyticSignal>(OnStepCompleted);
            return Task.CompletedTask;
        }

        private void ShowVanityIslandFtue(string eventId, int step)
        {
            _eventId = eventId;
            // Steps count from 1 and the array from 0, so step 2 reads Steps[1]. A 0 or a 3 is
            // stopped before the array is read, and no start is reported unless the tutorial was
            // really triggered.
            if (step >= 1 && step <= Steps.Length && tutorialFlowController.TryTriggerTutorial(Steps[step - 1].TutorialId))
                SignalBus.Get<VanityIslandStepFtueStartedSignal>().Invoke(new StepFtuePayload(eventId, Steps[step - 1].StepName, step));
        }

        private void OnStepCompleted(string stepId, string stepDescription, string source)
        {
            // FindIndex gives -1 for the steps of other tutorials, which are then ignored.
            var place = Array.FindIndex(Steps, step => step.TutorialId == stepId);
            if (place >= 0)
                SignalBus.Get<VanityIslandStepFtueCompletedSignal>().Invoke(new StepFtuePayload(_eventId, Steps[place].StepName, place + 1));
        }
    }
}
