/*
 * Runs the streak quest tutorial, saves its two parts and reports its five steps. A start signal
 * stores the payload and begins a fresh action sequence, to which further signals add actions or a
 * canvas. Step signals from the tutorial are turned into tournament analytics, and finishing step
 * 2 or 5 marks a part as seen. If the game moves to a sequence kind outside the tutorial's own,
 * the tutorial is aborted. All of this reads the event from _data, the payload of the last start.
 */
using Core.Signal;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Tournament.Runtime;
using Quillfen.Nelvora.Tutorial;

namespace Quillfen.Nelvora.Tournament.Runtime
{
    /// <param name="OverridePriority">Below 1 the tutorial keeps the priority that it has.</param>
    public sealed record StartStreakQuestFtueSignalPayload(
        string EventId, string EventSubType, SequenceKind SequenceKind, IAction FirstAction, int OverridePriority);

    /// <param name="StepIndex">Counted from 1.</param>
    public sealed record TournamentFtueAnalyticTriggerPayload(
        string EventId, TournamentAnalyticTriggerType TriggerType, int StepIndex, string StepDescription, string ImpressionSource)
        : TournamentAnalyticTriggerPayload(EventId, TriggerType, ImpressionSource);

    public sealed class StartStreakQuestFtueSignal : Signal<StartStreakQuestFtueSignalPayload>;
    /// <summary>
    /// Handled by AddTutorialAction of the base class, which takes the same two values.
    /// </summary>
    public sealed class AddStreakTutorialAction : Signal<SequenceKind, IAction>;
    public sealed class TriggerStreakQuestTutorialCanvasSignal : Signal<IAsset>;
    public sealed class CrocFirstStepTutorialCompletedSignal : Signal;
}

namespace Nelvora.Game.Lobby.Tutorials.Flows.StreakQuest
{
    /// <summary>Two parts: how to join, and how to read the table. Each is remembered for its kind of quest.</summary>
    public sealed class StreakQuestTutorialFlowController(
        IActionSequencerService actionSequencerService,
        TutorialFlowController<StreakQuestTutorialFlowService> tutorialFlowController, TutorialsDataModel tutorialsDataModel)
        : TutorialFlowControllerBase(actionSequencerService)
    {
        /// <summary>
        /// The order counts: a step's place here plus 1 is the index that is reported, so moving an
        /// entry changes the analytics.
        /// </summary>
        private static readonly string[] Steps =
        [
            TutorialIdMap.StreakQuestFtueStep1, TutorialIdMap.StreakQuestFtueStep2, TutorialIdMap.StreakQuestFtueStep3,
            TutorialIdMap.StreakQuestFtueStep4, TutorialIdMap.StreakQuestFtueStep5,
        ];

        /// <summary>
        /// Null until the first start signal; until then canvas requests, aborts, marks and reports
        /// are dropped. It stays set after the tutorial has ended.
        /// </summary>
        private StartStreakQuestFtueSignalPayload? _data;

        public override Task InitializeAsync()
        {
            Listen<StartStreakQuestFtueSignal>(ShowStreakQuestFtue);
            Listen<AddStreakTutorialAction>(AddTutorialAction);
            Listen<TriggerStreakQuestTutorialCanvasSignal>(TriggerTutorialCanvas);
            Listen<TutorialStepStartedAnalyticSignal>(OnStepStarted);
            Listen<TutorialStepCompletedAnalyticSignal>(OnStepCompleted);
            Listen<SequenceKindChangedSignal>(OnSequenceKindChanged);
            return Task.CompletedTask;
        }

        private void ShowStreakQuestFtue(StartStreakQuestFtueSignalPayload data)
        {
            _data = data;
            // A new sequence comes first, so the first action isn't added to what an earlier start
            // left behind.
            InitializeTutorialSequence(new ActionSequence());
            StartTutorialSequence(data.SequenceKind, data.FirstAction, data.OverridePriority);
        }

        private void TriggerTutorialCanvas(IAsset asset)
        {
            if (_data != null)
                tutorialFlowController.TryTriggerTutorial(asset, _data.EventId);
        }

        /// <summary>On another screen, there is nothing left to point at.</summary>
        private void OnSequenceKindChanged(SequenceKind kind)
        {
            // Kinds are compared as bit flags, so one shared bit is enough to go on. If the
            // tutorial's kind were 6, a change to 4 would keep it (4 & 6 = 4), and a change to 1
            // would abort it (1 & 6 = 0).
            if (_data != null && (kind & _data.SequenceKind) == 0)
                SignalBus.Get<AbortTutorialSignal>().Invoke(_data.EventId);
        }

        private void OnStepStarted(string stepId, string description, string source) =>
            Report(TournamentAnalyticTriggerType.StreakQuestFtueStepAppeared, stepId, description, source);

        private void OnStepCompleted(string stepId, string description, string source)
        {
            // Step 1 only tells listeners that it is over. The parts end with steps 2 and 5, so a
            // player who stops at step 4 has the first part marked but not the second.
            if (stepId == TutorialIdMap.StreakQuestFtueStep1)
                SignalBus.Get<CrocFirstStepTutorialCompletedSignal>().Invoke();
            else if (stepId == TutorialIdMap.StreakQuestFtueStep2)
                Mark(TutorialIdMap.StreakQuestFtueFirstPart);
            else if (stepId == TutorialIdMap.StreakQuestFtueStep5)
                Mark(TutorialIdMap.StreakQuestFtueSecondPart);
            Report(TournamentAnalyticTriggerType.StreakQuestFtueStepClosed, stepId, description, source);
        }

        /// <summary>
        /// Stored under the sub-type and not the event id, so a later event of the same sub-type
        /// finds the part already marked.
        /// </summary>
        private void Mark(string part)
        {
            if (_data != null)
                tutorialsDataModel.SetMetaData(_data.EventSubType, part, true);
        }

        private void Report(TournamentAnalyticTriggerType type, string stepId, string description, string source)
        {
            // IndexOf gives -1 for the steps of other tutorials, which keeps them out of the
            // report. StreakQuestFtueStep4 is at place 3 and is reported as 4.
            var place = Array.IndexOf(Steps, stepId);
            if (_data != null && place >= 0)
                SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(
                    new TournamentFtueAnalyticTriggerPayload(_data.EventId, type, place + 1, description, source));
        }
    }
}
