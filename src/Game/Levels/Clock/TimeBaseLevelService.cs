/*
 * Ties the clock to the course of a level. PrepareLevel sets the time, from the config or from an
 * interrupted level, and the clock then stands until StartTimerFlow, which the signals in _starts
 * lead to. IsTimeBaseLevelFlowStarted lets only the first of them count. When the timer reports
 * that time is up, the level is declared lost; a revival starts the timer again. Clear takes the
 * clock down before the next level and when the play screen goes.
 */
using Core.Signal;
using Levels;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.LevelScreens;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Levels;

/// <summary>Sets the clock for each level. It begins to run with the player's first movement.</summary>
public sealed class TimeBaseLevelService(
    ITimeBaseLevelTimerController timer, ITimeBaseLevelDataController data, ITimeBaseLevelActivationProvider activation,
    ITimeBaseLevelPauseController pause, ITimeBaseLevelViewProvider views, ILevelRecoveryModeStateProvider recovery)
    : GameService, ITimeBaseLevelService
{
    /// <summary>Signals that start the level's clock.</summary>
    private readonly Listeners _starts = new();

    private bool WasLostToBomb => recovery.LoadedSnapshot?.HoleGameRecoverySnapshotData?.LoseReason == (int)HoleGameLoseReason.BombExploded;

    public override Task InitializeAsync()
    {
        Listen<TimeBaseLevelTimeIsUpSignal>(LoseLevel);
        Listen<PlayScreenDeactivatedSignal>(Clear);
        // The win never releases this freeze; the next Initialize sets the count back to zero.
        // Until then the timer can't report that time is up, so a won level isn't lost afterwards.
        Listen<TriggerLevelWinSignal>(timer.FreezeTimer);
        Listen<LevelReviveSignal>(GoOn);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _starts.End();
        return base.DeinitializeAsync();
    }

    public void PrepareLevel(TimeBaseLevelConfigData config)
    {
        Clear();
        var restored = TryRecoveryTimeBaseLevel();
        if (restored == null)
            Lengthen(config);
        // Only a new level loses the tolerance, since the minus binds tighter than ??. A duration
        // of 60 is 61 after Lengthen, so the clock starts just below 61; a saved time is taken as
        // it is.
        var seconds = restored?.remainingTime ?? config.duration - TimeBaseLevelConst.TimeBaseLevelTimerTolerance;
        data.SetCurrentLevelConfig(restored?.levelConfig ?? config);
        activation.ActivateTimeBaseLevel();
        timer.Initialize(seconds);
        views.GetTimerView()?.PlayIntroScenario();
        // A restored level without time, or lost to a bomb, starts its flow at once, because GoOn
        // restarts the timer only if the flow has started.
        if (restored == null)
            pause.DeactivatePausePopUp();
        else if (seconds <= TimeBaseLevelConst.TimeBaseLevelTimerTolerance || WasLostToBomb)
            StartTimerFlow();
        else
            _starts.Listen<HoleGameLevelStartedSignal>(ContinueRestoredLevel);
        _starts.Listen<TimeBaseLevelInputDetectedSignal>(StartTimerFlow);
        _starts.Listen<HoleGameBoosterActivationStateUpdateSignal>(OnAnyBooster);
    }

    /// <summary>The clock of an interrupted level.</summary>
    private TimeBaseLevelRecoveryData? TryRecoveryTimeBaseLevel() =>
        recovery.IsSnapshotLoaded
        && recovery.TryLoadGameStateData<TimeBaseLevelRecoveryData>(TimeBaseLevelConst.TimeBaseLevelRecoveryDomain, out var kept)
        && kept.levelConfig != null
            ? kept : null;

    /// <summary>The level's full time is to be read on the clock, so it starts just below the next second.</summary>
    private static void Lengthen(TimeBaseLevelConfigData config)
    {
        // The limit must be compared before the duration grows. The warning moves by the same
        // second, so 10 becomes 11. This changes the caller's object, which is also what gets
        // saved; a restored config has its second already.
        config.endTimeIndication = 1 + (config.duration >= TimeBaseLevelConst.LowerDurationForOverrideBlinking
            ? config.endTimeIndication : TimeBaseLevelConst.DefaultOverrideBlinkingDuration);
        config.duration++;
    }

    private void Clear()
    {
        _starts.End();
        activation.Clear();
        timer.Deinitialize();
        data.ClearData();
        pause.DeactivatePausePopUp();
    }

    private void StartTimerFlow()
    {
        if (activation.IsTimeBaseLevelFlowStarted)
            return;
        // The reason is the same for a movement, a booster and a restored level.
        SignalBus.Get<TimeBaseLevelTimeStartedSignal>().Invoke("player_clicked");
        activation.IsTimeBaseLevelFlowStarted = true;
        timer.StartLevel();
    }

    /// <summary>After a bomb, the last time may have run out before the question whether to play on was open.</summary>
    private void GoOn()
    {
        if (activation.IsTimeBaseLevelFlowStarted)
            timer.StartLevel();
    }

    private void OnAnyBooster(ISignal signal) => StartTimerFlow();

    /// <summary>The restored level waits for the player under the settings.</summary>
    private void ContinueRestoredLevel(HoleGameLevelState state)
    {
        // Works once: a second start signal must not open the pop-up again.
        SignalBus.Get<HoleGameLevelStartedSignal>().Unsubscribe(ContinueRestoredLevel);
        StartTimerFlow();
        pause.ActivatePausePopUp(true);
    }

    private static void LoseLevel() => SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.TimeOver);
}
