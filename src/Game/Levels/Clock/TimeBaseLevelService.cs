using Core.Signal;
using Levels;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.LevelScreens;

namespace Nelvora.Game.Levels;

/// <summary>Sets the clock for each level. It begins to run with the player's first movement.</summary>
public sealed class TimeBaseLevelService(
    ITimeBaseLevelTimerController timer, ITimeBaseLevelDataController data, ITimeBaseLevelActivationProvider activation,
    ITimeBaseLevelPauseController pause, ITimeBaseLevelViewProvider views, ILevelRecoveryModeStateProvider recovery) : ITimeBaseLevelService, IService
{
    private bool WasLostToBomb => recovery.LoadedSnapshot?.HoleGameRecoverySnapshotData?.LoseReason == (int)HoleGameLoseReason.BombExploded;

    public Task InitializeAsync()
    {
        SignalBus.Get<TimeBaseLevelTimeIsUpSignal>().Subscribe(LoseLevel);
        SignalBus.Get<PlayScreenDeactivatedSignal>().Subscribe(Clear);
        SignalBus.Get<TriggerLevelWinSignal>().Subscribe(timer.FreezeTimer);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        SignalBus.Get<TimeBaseLevelTimeIsUpSignal>().Unsubscribe(LoseLevel);
        SignalBus.Get<PlayScreenDeactivatedSignal>().Unsubscribe(Clear);
        SignalBus.Get<TriggerLevelWinSignal>().Unsubscribe(timer.FreezeTimer);
        SignalBus.Get<HoleGameLevelStartedSignal>().Unsubscribe(ContinueRestoredLevel);
        IgnoreStarts();
        return Task.CompletedTask;
    }

    public void PrepareLevel(TimeBaseLevelConfigData config)
    {
        Clear();
        var restored = recovery.IsSnapshotLoaded && recovery.TryLoadGameStateData<TimeBaseLevelRecoveryData>(TimeBaseLevelConst.TimeBaseLevelRecoveryDomain, out var kept)
            && kept.levelConfig != null ? kept : null;
        if (restored == null)
            Lengthen(config);
        if (GameStateManager.Instance?.GetGameState() == GameState.DAILYQUEST)
            return;
        var seconds = restored?.remainingTime ?? config.duration - TimeBaseLevelConst.TimeBaseLevelTimerTolerance;
        data.SetCurrentLevelConfig(restored?.levelConfig ?? config);
        activation.ActivateTimeBaseLevel();
        timer.Initialize(seconds);
        views.GetTimerView()?.PlayIntroScenario();
        if (restored == null)
            pause.DeactivatePausePopUp();
        else if (seconds <= TimeBaseLevelConst.TimeBaseLevelTimerTolerance || WasLostToBomb)
            StartTimerFlow();
        else
            SignalBus.Get<HoleGameLevelStartedSignal>().Subscribe(ContinueRestoredLevel);
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Subscribe(StartTimerFlow);
        SignalBus.Get<HoleGameBoosterActivationStateUpdateSignal>().Subscribe(OnAnyBooster);
    }

    /// <summary>The level's full time is to be read on the clock, so it starts just below the next second.</summary>
    private static void Lengthen(TimeBaseLevelConfigData config)
    {
        config.endTimeIndication = 1 + (config.duration >= TimeBaseLevelConst.LowerDurationForOverrideBlinking
            ? config.endTimeIndication : TimeBaseLevelConst.DefaultOverrideBlinkingDuration);
        config.duration++;
    }

    private void IgnoreStarts()
    {
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Unsubscribe(StartTimerFlow);
        SignalBus.Get<HoleGameBoosterActivationStateUpdateSignal>().Unsubscribe(OnAnyBooster);
    }

    private void Clear()
    {
        IgnoreStarts();
        activation.Clear();
        timer.Deinitialize();
        data.ClearData();
        pause.DeactivatePausePopUp();
    }

    private void StartTimerFlow()
    {
        if (activation.IsTimeBaseLevelFlowStarted)
            return;
        SignalBus.Get<TimeBaseLevelTimeStartedSignal>().Invoke("player_clicked");
        activation.IsTimeBaseLevelFlowStarted = true;
        timer.StartLevel();
    }

    private void OnAnyBooster(ISignal signal)
    {
        SignalBus.Get<HoleGameBoosterActivationStateUpdateSignal>().Unsubscribe(OnAnyBooster);
        StartTimerFlow();
    }

    /// <summary>It waits for the player under the settings.</summary>
    private void ContinueRestoredLevel(HoleGameLevelState state)
    {
        SignalBus.Get<HoleGameLevelStartedSignal>().Unsubscribe(ContinueRestoredLevel);
        StartTimerFlow();
        pause.ActivatePausePopUp(true);
    }

    private static void LoseLevel() => SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.TimeOver);
}
