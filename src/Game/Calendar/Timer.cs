using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Nelvora.Game.Calendar;

/// <summary>
/// Measures the time of a daily level for reports. It follows the wall clock, so leaving the game stops it only while a popup covers the level. Play
/// screens can show its seconds, but the hole game's screen shows the board's own clock, against which the player plays:
/// <see cref="HoleGameLevelState.TimeLeft"/>.
/// </summary>
/// <param name="board">Its clock decides when the level ends, because it waits for the first touch, and boosters can stop it.</param>
public sealed class Timer(
    IGameStateManager gameState, IConfigDefaultsService toggles, IDailyPuzzleController? dailyPuzzle, ITimeProvider time, IRunningLevel board)
    : Component, ILevelStateResponse, IEachFrame
{
    private const float UsualExtraSeconds = 60, AlmostOver = 1;

    private float _duration, _moreTime, _currentSeconds;
    private bool _levelStarted, _isStopped;
    private DateTime _lastMeasuredDateTime;

    public bool IsNewDailyPuzzleGameState => gameState.GameState == GameState.DAILYQUEST && toggles.GetToggle("new_daily_puzzle");

    /// <summary>The seconds that a revive adds after the time has run out.</summary>
    public float FailAddXSeconds =>
        !IsNewDailyPuzzleGameState ? QuestData.GetOnLevelFailAddXSeconds()
        : BlueHeartsSystemData.Instance.model.OnLevelFailAddXSeconds is > 0 and var seconds ? seconds
        : UsualExtraSeconds;

    public void Initialize(int duration)
    {
        _duration = duration;
        _currentSeconds = duration;
        _lastMeasuredDateTime = time.UtcNow;
    }

    public void StopTimer() => _isStopped = true;
    public void ResumeTimer() => _isStopped = false;

    public void EachFrame()
    {
        if (_isStopped)
            _lastMeasuredDateTime = time.UtcNow;
        else if (_levelStarted)
        {
            _currentSeconds = MathF.Max(_currentSeconds - GetDeltaTime(), 0);
            EventManager.InvokeTimerChanged(_currentSeconds);
        }
    }

    public void LevelInitialize(LevelEntranceDetails levelEntranceDetails)
    {
        _moreTime = 0;
        dailyPuzzle?.SetTimeValues(_duration, 0);
        _levelStarted = true;
    }

    public void LevelFail(LevelLostEventParams levelLostEventParams) => StopAndUpdate();
    public void BeforeLevelWon() => StopAndUpdate();
    public void LevelCancel(LevelCancelParams levelCancelParams) => _levelStarted = false;
    public void LevelWin(LevelWinParams levelWinParams) => _levelStarted = false;
    public void LevelRestart(LevelEntranceDetails levelEntranceDetails) => _moreTime = 0;
    public void LevelStart(LevelEntranceDetails levelEntranceDetails) { }
    public void LevelCompleted() { }

    public void LevelRevive(LevelReviveParams levelReviveParams)
    {
        // The time on the fail screen doesn't count.
        _lastMeasuredDateTime = time.UtcNow;
        if (_currentSeconds < AlmostOver || levelReviveParams.FailReason == FailReason.TIMESISUP)
        {
            _currentSeconds = FailAddXSeconds;
            _moreTime += FailAddXSeconds;
        }
        UpdateDailyPuzzle();
        _levelStarted = true;
    }

    private void StopAndUpdate()
    {
        _levelStarted = false;
        _currentSeconds = board.CurrentLevelState?.SmallestRemainingTime.Value ?? _currentSeconds;
        UpdateDailyPuzzle();
    }

    private void UpdateDailyPuzzle() => dailyPuzzle?.SetTimeValues(_duration + _moreTime, _currentSeconds);

    private float GetDeltaTime()
    {
        var now = time.UtcNow;
        var seconds = (float)(now - _lastMeasuredDateTime).TotalSeconds;
        _lastMeasuredDateTime = now;
        return seconds;
    }
}
