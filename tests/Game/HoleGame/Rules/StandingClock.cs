/*
 * Plays the level timer, its data, its activation and its service in one object, so that rules
 * asking for any of them read the same state. No time passes here: Left changes only when a caller
 * sets it, initializes the clock, prepares a level or adds seconds.
 */
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Tests.HoleGame.Rules;

/// <summary>Shows what a test sets.</summary>
internal sealed class StandingClock : ITimeBaseLevelTimerController, ITimeBaseLevelDataController, ITimeBaseLevelActivationProvider, ITimeBaseLevelService
{
    public float Left { get; set; } = 50;
    /// <summary>
    /// The balance of freezes and releases: 0 after matching calls, -1 after a release without a
    /// freeze.
    /// </summary>
    public int Freezes { get; private set; }
    public BindableProperty<bool> IsTimerActive { get; } = new() { Value = true };
    public bool IsTimeUp => Left <= 0;
    public bool IsTimeBaseLevelActive => true;
    public bool IsTimeBaseLevelFlowStarted { get; set; } = true;

    public float GetRemainingTime() => Left;
    public float GetRemainingTimeView() => Left;
    public TimeBaseLevelConfigData? GetLevelConfigData(bool isInNelvoMasters, string levelId) => new() { duration = 100 };
    public void FreezeTimer() => Freezes++;
    public void ReleaseFreeze() => Freezes--;
    public void Initialize(float totalSeconds) => Left = totalSeconds;
    public void PrepareLevel(TimeBaseLevelConfigData config) => Left = config.duration;
    /// <summary>
    /// The seconds count at once and the returned task is already complete; duration has no effect.
    /// </summary>
    public Task AddTime(float seconds, float duration) => Task.FromResult(Left += seconds);
    public void Deinitialize() { }
    public void StartLevel() { }
    public void ActivateTimeBaseLevel() { }
    public void DeactivateTimeBaseLevel() { }
    public void Clear() { }
}
