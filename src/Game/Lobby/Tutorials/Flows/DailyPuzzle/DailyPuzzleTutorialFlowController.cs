using Core.Signal;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime
{
    /// <summary>Whether the player has seen the tutorial of the daily puzzle. Not bound if there is no puzzle.</summary>
    public interface IDailyPuzzleFtueDataProvider
    {
        bool HasFtueBeenShown { get; }
        void MarkFtueAsShown();
        bool IsDailyPuzzleUnlocked();
        int DailyPuzzleUnlockLevel { get; }
    }
}

namespace Nelvora.Game.Lobby.Tutorials.Flows.DailyPuzzle
{
    /// <summary>Leads to the daily puzzle in two steps. With it the months of an older version are taken over.</summary>
    public sealed class DailyPuzzleTutorialFlowController(
        TutorialFlowController<DailyPuzzleTutorialFlowService> tutorialFlowController, IConfigDefaultsService configDefaultsService,
        IDailyPuzzleFtueDataProvider? dailyPuzzleFtueDataProvider = null, IDailyPuzzleController? dailyPuzzleController = null) : GameService
    {
        private const int UsualPriority = 10000;

        private int Priority => configDefaultsService.GetClientDefault("daily_puzzle_ftue_priority", UsualPriority);

        public override Task InitializeAsync()
        {
            Listen<TutorialStepCompletedAnalyticSignal>(OnStepCompleted);
            Listen<DailyPuzzleInfoPopUpClickSignal>(MarkAsCompleted);
            return Task.CompletedTask;
        }

        /// <summary>The page asks for the first step, the second follows by itself.</summary>
        public void StartTutorialStep(int step)
        {
            if (!configDefaultsService.GetToggle("daily_puzzle_ftue"))
            {
                MigrateWithoutTutorial().Forget();
                return;
            }
            var id = step switch { 1 => TutorialIdMap.DailyPuzzleFtueStep1, 2 => TutorialIdMap.DailyPuzzleFtueStep2, _ => null };
            if (id != null && tutorialFlowController.TryTriggerTutorialAction(id, Priority))
                SignalBus.Get<DailyPuzzleFTUEOpenedSignal>().Invoke(step);
        }

        private void OnStepCompleted(string stepId, string stepDescription, string source)
        {
            if (stepId == TutorialIdMap.DailyPuzzleFtueStep1)
            {
                SignalBus.Get<DailyPuzzleFTUEClickSignal>().Invoke(1);
                StartTutorialStep(2);
            }
            else if (stepId == TutorialIdMap.DailyPuzzleFtueStep2)
            {
                SignalBus.Get<DailyPuzzleFTUEClickSignal>().Invoke(2);
                MarkAsCompleted();
            }
        }

        /// <summary>A player who has seen both steps or read the rules knows the page.</summary>
        private void MarkAsCompleted()
        {
            if (!configDefaultsService.GetToggle("new_daily_puzzle")
                || dailyPuzzleFtueDataProvider is not { HasFtueBeenShown: false } puzzle
                || !puzzle.IsDailyPuzzleUnlocked())
                return;
            dailyPuzzleController?.SwitchToMigratedMonth().Forget();
            puzzle.MarkFtueAsShown();
            SignalBus.Get<DailyPuzzleFTUECompletedSignal>().Invoke();
        }

        private async Task MigrateWithoutTutorial()
        {
            dailyPuzzleFtueDataProvider?.MarkFtueAsShown();
            if (dailyPuzzleController != null)
                await dailyPuzzleController.SwitchToMigratedMonth();
        }
    }
}
