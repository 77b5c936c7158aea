/*
 * Chooses a level's lessons from the player's progress and the level's state, and queues them.
 * OnLevelStarted drops the last level's handlers, then sets flags and attaches new ones: progress
 * 0 queues phase 1 immediately, while progress 1 and bonus levels wait for the play screen. A
 * queued action sends HoleGameLevelShowTutorialSignal when it runs, which comes back to
 * ShowLevelFtue and opens the canvas. StopWatching must run before _state is replaced, because it
 * detaches from the state stored there.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using static Modules.HoleGame.Runtime.Tutorials.HoleGameTutorialConst;

namespace Modules.HoleGame.Runtime.Tutorials;

/// <summary>Explains the game in the first levels. Follows the player's actions, and reports the tutorial on the screen.</summary>
public sealed partial class HoleGameLevelTutorialFlowController(
    IActionSequencerService actionSequencerService, IPlayerProgress playerProgress,
    TutorialFlowController<HoleGameLevelTutorialFlowService> tutorialFlowController,
    HoleGameLevelTutorialFlowService tutorialFlowService, IConfigDefaultsService configDefaultsService)
    : TutorialFlowControllerBase(actionSequencerService), IHoleGameLevelTutorialFlowController
{
    private const float XpThreshold = 0.3f;

    /// <summary>
    /// Set only while one of the first two levels is watched. It must be the same object that the
    /// handlers were attached to, or they couldn't be removed.
    /// </summary>
    private HoleGameLevelState? _state;
    private bool _shouldShowGoalFtue, _shouldShowSizeIncreaseFtue, _shouldShowBonusLevelTutorial, _shouldShowClockTutorial;

    /// <summary>
    /// The flag is set whether or not the updated lessons are on; the toggle is applied only when
    /// someone asks.
    /// </summary>
    public bool ShouldShowGoalFtue => _shouldShowGoalFtue && IsUpdated;
    public bool ShouldShowSizeIncreaseFtue => _shouldShowSizeIncreaseFtue && IsUpdated;
    public bool IsSizeIncreaseFtueCompleted { get; private set; }
    protected override bool IsSupportedInOfflineMode => true;

    /// <summary>
    /// Read anew at each use, not kept from the level's start.
    /// </summary>
    private bool IsUpdated => configDefaultsService.GetToggle("qv_updated_ftue");

    public override Task InitializeAsync()
    {
        Listen<HoleGameLevelShowTutorialSignal>(ShowLevelFtue);
        Listen<HoleGameLevelStartedSignal>(OnLevelStarted);
        Listen<LevelAttemptOverSignal>(OnLevelOver);
        Listen<HoleGameLevelUnloadSignal>(OnLevelOver);
        // A loss ends the lesson alone. The handlers on the state stay until the level is over,
        // unloaded or replaced.
        Listen<HoleGameLostSignal>((HoleGameLoseReason _) => EndLesson());
        Listen<HoleGameGoalReachedShownSignal>(OnGoalReached);
        Listen<HoleGameTimeLevelTutorialClickedSignal>(OnTimeLevelTutorialClicked);
        Listen<HoleGameSizeIncreaseTutorialClickedSignal>(OnSizeIncreaseTutorialClicked);
        Listen<HoleGameGoalTutorialClickedSignal>(OnGoalReachedTutorialClicked);
        Listen<HoleGameBonusLevelTutorialClickedSignal>(OnBonusLevelTutorialClicked);
        Listen<HoleGamePlayScreenActivateCompleted>(OnPlayScreenActivated);
        return base.InitializeAsync();
    }

    public override Task DeinitializeAsync()
    {
        StopWatching();
        return base.DeinitializeAsync();
    }

    private void OnLevelStarted(HoleGameLevelState? state)
    {
        // Comes before the null check, so that a start without a state also lets go of the
        // previous level.
        StopWatching();
        _shouldShowGoalFtue = false;
        _shouldShowSizeIncreaseFtue = false;
        _shouldShowClockTutorial = false;
        var progress = playerProgress.GetProgress;
        if (state == null)
            return;
        // A bonus level with an unseen lesson returns before _state is set, so experience and
        // growth aren't watched in it. Once the lesson is seen, a bonus level is treated by
        // progress like the others.
        if (state.IsBonusLevel && tutorialFlowService.IsTutorialActive(BonusLevelTimerTutorialId))
        {
            _shouldShowBonusLevelTutorial = true;
            return;
        }
        // The first level hides the joystick until the hole moves.
        if (progress == 0)
            SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Subscribe(OnMovementDetected);
        // Progress counts from 0, so the third level and those after it get no lesson from here.
        if (progress > 1)
            return;
        // Must be set before the handlers are attached, since they use _state without a null
        // check.
        _state = state;
        if (progress == 0)
            BeginFirstLevel(state);
        else
            BeginSecondLevel(state);
    }

    private void BeginFirstLevel(HoleGameLevelState state)
    {
        _shouldShowGoalFtue = true;
        state.PlayerXp.ValueChanged += OnPlayerXpChangedInFirstLevelFtue;
        state.PlayerLevel.OnValueChanged += OnPlayerLevelChangedInFirstLevelFtue;
        // The highest number, so that the tutorial comes after everything else at the level's start.
        StartPhase(1, int.MaxValue);
    }

    private void BeginSecondLevel(HoleGameLevelState state)
    {
        // A broken-off level starts behind its settings, or with a question whether to go on, and this lesson would cover that.
        _shouldShowClockTutorial = !state.IsRecoveryMode;
        // Growth is explained in the second level, once the hole's level changes, and the
        // completion mark starts afresh for it.
        _shouldShowSizeIncreaseFtue = true;
        IsSizeIncreaseFtueCompleted = false;
        // Phase 3 exists only as an alternative template, so without the toggle there would be no
        // canvas to show.
        if (IsUpdated)
            state.PlayerLevel.OnValueChanged += OnPlayerLevelChangedInTimeLevelFtue;
    }

    /// <summary>
    /// Phase 1 gives QV_Alternative_Tutorial_Main_Flow_Phase_1 with the toggle on, and
    /// QV_Tutorial_Main_Flow_Phase_1 with it off. The names must match the templates in
    /// FirstLevelLessons. The phases share one tutorial id, whichever canvas they use.
    /// </summary>
    private void StartPhase(int phase, int overridePriority = 0) =>
        Start($"QV_{(IsUpdated ? "Alternative_" : "")}Tutorial_Main_Flow_Phase_{phase}", TutorialId, overridePriority);

    private void Start(string canvas, string tutorialId, int overridePriority = 0) =>
        StartTutorialSequence(
            SequenceKind.Level, new HoleGameLevelShowTutorialGameAction(new AddressableAsset(canvas), tutorialId), overridePriority);

    /// <summary>
    /// Reached from the queued action, not directly from Start, so the canvas opens only when its
    /// turn has come.
    /// </summary>
    private void ShowLevelFtue(HoleGameLevelShowTutorialPayload tutorial) =>
        tutorialFlowController.TryTriggerTutorial(tutorial.TutorialAsset, tutorial.TutorialId);

    /// <summary>The level that the lesson explains has gone, or is only seen until it goes.</summary>
    private void OnLevelOver()
    {
        StopWatching();
        _shouldShowBonusLevelTutorial = false;
        EndLesson();
    }

    /// <summary>
    /// One id is enough to end any of the three phases. The bonus lesson runs under its own id, and
    /// BonusSteps closes itself when the level unloads.
    /// </summary>
    private static void EndLesson() => SignalBus.Get<AbortTutorialSignal>().Invoke(TutorialId);

    private void StopWatching()
    {
        // This subscription belongs to a signal and not to the state, so it is removed even if
        // _state is null.
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Unsubscribe(OnMovementDetected);
        if (_state is not { } state)
            return;
        // Detaching a handler that was never attached does nothing in C#, so the first and second
        // level need no separate cases.
        state.PlayerXp.ValueChanged -= OnPlayerXpChangedInFirstLevelFtue;
        state.PlayerLevel.OnValueChanged -= OnPlayerLevelChangedInFirstLevelFtue;
        state.PlayerLevel.OnValueChanged -= OnPlayerLevelChangedInTimeLevelFtue;
        // Lets go of the old level, and makes a repeated call return early.
        _state = null;
    }
}
