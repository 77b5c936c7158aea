/*
 * Plays the timer, its data, its activation and the level service in one object, so that they
 * agree on the time. Time doesn't pass by itself: Left changes when a test or a caller sets it,
 * also while the host runs frames. Tests steer it through Left, KnowsLevels and IsTimerActive, and
 * read Freezes to see what the rules did.
 */
using Data.DataBaseNS;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Tests.HoleGame.Rules;

/// <summary>A clock that shows what a test sets.</summary>
internal sealed class StandingClock
    : ITimeBaseLevelTimerController, ITimeBaseLevelDataController, ITimeBaseLevelActivationProvider, ITimeBaseLevelService
{
    public float Left { get; set; } = 50;
    public bool KnowsLevels { get; set; } = true;
    /// <summary>
    /// Counts freezes that haven't been released: 1 means that the clock is held, 2 that it was
    /// frozen twice.
    /// </summary>
    public int Freezes { get; private set; }
    public BindableProperty<bool> IsTimerActive { get; } = new() { Value = true };
    public bool IsTimeUp => Left <= 0;
    public bool IsTimeBaseLevelActive => true;
    public bool IsTimeBaseLevelFlowStarted { get; set; } = true;

    public float GetRemainingTime() => Left;
    public float GetRemainingTimeView() => Left;
    /// <summary>
    /// Any level lasts 100 seconds, whatever its id. Null makes the caller look for the duration
    /// elsewhere.
    /// </summary>
    public TimeBaseLevelConfigData? GetLevelConfigData(bool isInNelvoMasters, string levelId) => KnowsLevels ? new() { duration = 100 } : null;
    public AreYouSureOutOfTimeData? GetOutOfTimeData(int reviveCount) => null;
    public TimeBaseLevelConfigData? GetLevelConfigData(int levelId) => GetLevelConfigData(false, "");
    public TimeBaseLevelConfigData? GetCurrentLevelConfigData() => null;
    public void SetCurrentLevelConfig(TimeBaseLevelConfigData? config) { }
    public int GetAlertDuration() => 10;
    public void IncreaseRemainingTime(float value) => Left += value;
    /// <summary>
    /// The view has no time of its own, so this shortens the real time as well.
    /// </summary>
    public void DecreaseRemainingTimeView(float value) => Left -= value;
    public void ApplyRemainingTimeToView(float duration) { }
    public void SetRemainingTime(float remainingTime) => Left = remainingTime;
    public void ClearData() => Left = 0;
    public void FreezeTimer() => Freezes++;
    public void ReleaseFreeze() => Freezes--;
    public void Initialize(float totalSeconds) => Left = totalSeconds;
    public void PrepareLevel(TimeBaseLevelConfigData config) => Left = config.duration;
    /// <summary>
    /// The time is added at once and the duration is ignored, so the returned task is already
    /// complete.
    /// </summary>
    public Task AddTime(float seconds, float duration) => Task.FromResult(Left += seconds);
    public void Deinitialize() { }
    public void StartLevel() { }
    public void ActivateTimeBaseLevel() { }
    public void DeactivateTimeBaseLevel() { }
    public void Clear() { }
}
