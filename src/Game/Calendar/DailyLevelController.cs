/*
 * Passes the events of a level on to a Timer that exists only for daily levels. LevelInitialize
 * removes the last timer and may create a new one; the other overrides forward to it if it is
 * there. Pause signals and popups stop and resume it. DestroyTimer undoes the popup subscriptions
 * and the timer together, both before a new level and when this controller is destroyed.
 */
using Core.Event;
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Calendar;

/// <summary>
/// Has a second clock, which is only used for reports; players see the board's clock. The second one stops while a popup covers the level,
/// or anything else holds it.
/// </summary>
public sealed class DailyLevelController : LevelController
{
    private IGameStateManager _gameState = null!;
    private IConfigDefaultsService _toggles = null!;
    private ITimeProvider _time = null!;
    private IDailyPuzzleController? _dailyPuzzle;
    private IRunningLevel _board = null!;
    /// <summary>
    /// Null outside daily levels and in those that InitializeTimer leaves out, hence the null
    /// checks at each use.
    /// </summary>
    private Timer? _timer;

    private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    [Inject]
    public void Construct(
        IGameStateManager gameState, IConfigDefaultsService toggles, ITimeProvider time, IRunningLevel board,
        IDailyPuzzleController? dailyPuzzle = null) =>
        (_gameState, _toggles, _time, _dailyPuzzle, _board) = (gameState, toggles, time, dailyPuzzle, board);

    public override void LevelInitialize(LevelEntranceDetails details)
    {
        // Removes the timer of the level before, even if the new level needs none; otherwise
        // popups would still reach the old one.
        DestroyTimer();
        // Details without a levelProperty count as not daily, so no timer is made.
        if (details.levelProperty?.isDailyQuiz == true)
            InitializeTimer(details);
        base.LevelInitialize(details);
    }

    public override void LevelFail(LevelLostEventParams levelLostEventParams)
    {
        // The timer hears of the event before the base class handles it, as with a revival and a
        // win.
        _timer?.LevelFail(levelLostEventParams);
        base.LevelFail(levelLostEventParams);
    }

    public override void LevelCancel(LevelCancelParams levelCancelParams) => _timer?.LevelCancel(levelCancelParams);

    public override void LevelRevive(LevelReviveParams levelReviveParams)
    {
        _timer?.LevelRevive(levelReviveParams);
        base.LevelRevive(levelReviveParams);
    }

    public override void OnBeforeLevelWon() => _timer?.BeforeLevelWon();

    public override void LevelWin(LevelWinParams levelWinParams)
    {
        _timer?.LevelWin(levelWinParams);
        base.LevelWin(levelWinParams);
    }

    public override void LevelCompleted() => _timer?.LevelCompleted();

    protected override void OnWake()
    {
        base.OnWake();
        Listen<LevelPauseSignal>(StopTimer);
        Listen<LevelContinueSignal>(ResumeTimer);
    }

    protected override void OnDestroy() => DestroyTimer();

    private void InitializeTimer(LevelEntranceDetails details)
    {
        // Both conditions must hold: a level marked isDailyQuiz in another game state gets its
        // timer even when IsVorlandaAlgo is true.
        if (details.gameState == GameState.DAILYQUEST && _dailyPuzzle?.IsVorlandaAlgo == true)
            return;
        SceneObject.With(_timer = new Timer(_gameState, _toggles, _dailyPuzzle, _time, _board));
        // LevelInitialize has already found isDailyQuiz on levelProperty, so it can't be null
        // here. A new caller has to check that too.
        _timer.Initialize(details.levelProperty!.duration);
        _timer.LevelInitialize(details);
        // Without a screen manager the timer still runs and obeys the pause signals, but popups
        // don't stop it.
        if (Screens is not { } screens)
            return;
        // The handlers are bound to this very timer, so DestroyTimer has to remove them while
        // _timer still refers to it.
        screens.screenOpenedEventHandler.PopUpOpenedInLevelEvent += _timer.StopTimer;
        screens.screenClosedEventHandler.PopUpClosedInLevelEvent += _timer.ResumeTimer;
    }

    private void StopTimer() => _timer?.StopTimer();
    private void ResumeTimer() => _timer?.ResumeTimer();

    private void DestroyTimer()
    {
        // Makes a second call harmless, for instance when the controller is destroyed after a
        // level without a timer.
        if (_timer == null)
            return;
        // At the end the screens may be gone before this controller; then only the timer is left
        // to destroy.
        if (Screens is { } screens)
        {
            screens.screenOpenedEventHandler.PopUpOpenedInLevelEvent -= _timer.StopTimer;
            screens.screenClosedEventHandler.PopUpClosedInLevelEvent -= _timer.ResumeTimer;
        }
        _timer.DestroyNow();
        _timer = null;
    }
}
