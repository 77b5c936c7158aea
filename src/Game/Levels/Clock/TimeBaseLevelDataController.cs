/*
 * Keeps the level's time limit and its two remaining times, the real one and the one on display.
 * Limits come with LevelsDataFetchedSignal, which refills both maps, so lookups give null until it
 * has arrived. IncreaseRemainingTime changes only the real time; ApplyRemainingTimeToView then
 * closes the gap, at once or as a movement, while DecreaseRemainingTimeView takes seconds off
 * both, down to 0.
 */
using Data.DataBaseNS;
using Levels;
using Levels.Signals;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Levels;

public sealed class TimeBaseLevelDataController : GameService, ITimeBaseLevelDataController
{
    private readonly Dictionary<string, TimeBaseLevelConfigData> _regularLevelsConfigMap = [], _nelvoMasterLevelsConfigMap = [];
    private TimeBaseLevelConfigData? _currentLevelConfigData;
    private float _remainingTime, _remainingTimeView;
    private Movement? _catchUp;

    public override Task InitializeAsync()
    {
        Listen<LevelsDataFetchedSignal>(TakeDurations);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Revives past the end of the list keep its last step: with three steps, counts 2 and 7 both
    /// give the third. The count must not be negative.
    /// </summary>
    public AreYouSureOutOfTimeData? GetOutOfTimeData(int reviveCount) =>
        LevelBasedEconomyData.Instance.model.PlayOnOutOfTime is { Count: > 0 } steps ? steps[Math.Min(reviveCount, steps.Count - 1)] : null;

    public TimeBaseLevelConfigData? GetCurrentLevelConfigData() => _currentLevelConfigData;
    public void SetCurrentLevelConfig(TimeBaseLevelConfigData? config) => _currentLevelConfigData = config;

    public TimeBaseLevelConfigData? GetLevelConfigData(bool isInNelvoMasters, string levelId) =>
        (isInNelvoMasters ? _nelvoMasterLevelsConfigMap : _regularLevelsConfigMap).GetValueOrDefault(levelId);

    /// <summary>
    /// A name in both maps gives the regular level's limit.
    /// </summary>
    public TimeBaseLevelConfigData? GetLevelConfigData(int levelId) =>
        GetLevelConfigData(isInNelvoMasters: false, $"Level_{levelId}") ?? GetLevelConfigData(isInNelvoMasters: true, $"Level_{levelId}");

    public float GetRemainingTime() => _remainingTime;
    public float GetRemainingTimeView() => _remainingTimeView;
    public int GetAlertDuration() => _currentLevelConfigData?.endTimeIndication ?? TimeBaseLevelConfigData.UsualAlert;
    public void IncreaseRemainingTime(float value) => _remainingTime += value;

    public void DecreaseRemainingTimeView(float value)
    {
        _remainingTime = MathF.Max(_remainingTime - value, 0);
        _remainingTimeView = MathF.Max(_remainingTimeView - value, 0);
    }

    /// <summary>The clock may go on meanwhile, so only the missing seconds are added, bit by bit.</summary>
    public void ApplyRemainingTimeToView(float duration)
    {
        // Two movements at once would add the same seconds twice. The new gap is measured from the
        // time shown now, so it includes what the stopped one still owed.
        _catchUp?.Kill();
        if (duration <= 0)
        {
            _remainingTimeView = _remainingTime;
            return;
        }
        // Only the progress since the last step is added, so a countdown in between isn't undone:
        // from 20 to 30, a value of 4 shows 24, one second passes (23 of 29), and the final 10
        // adds 6 to reach 29.
        var added = 0f;
        _catchUp = Move.Value(0, _remainingTime - _remainingTimeView, duration, value =>
        {
            _remainingTimeView = MathF.Min(_remainingTimeView + value - added, _remainingTime);
            added = value;
        });
    }

    public void SetRemainingTime(float remainingTime)
    {
        // A running catch-up was measured against the old time, so it has to end before both are
        // set.
        _catchUp?.Kill();
        _remainingTime = _remainingTimeView = remainingTime;
    }

    public void ClearData() => SetRemainingTime(0);

    private void TakeDurations(LevelStateData levels)
    {
        Fill(_regularLevelsConfigMap, levels.ProgressionLevels);
        Fill(_nelvoMasterLevelsConfigMap, levels.NelvoMasterLevels);
    }

    private static void Fill(Dictionary<string, TimeBaseLevelConfigData> map, List<LevelConfig>? levels)
    {
        map.Clear();
        // Every board needs a LevelId, as the map takes no null key; of boards with the same one,
        // the last counts.
        foreach (var board in (levels ?? []).SelectMany(static level => level.UniqTileBoardModels ?? []))
            map[board.LevelId!] = TimeBaseLevelConfigData.Of(board.Duration);
    }
}

public static class TimeBaseLevelConst
{
    /// <summary>The name of the clock's part in a saved level.</summary>
    public const string TimeBaseLevelRecoveryDomain = "TBL";

    /// <summary>In seconds. If less time is left, the time is up.</summary>
    public const float TimeBaseLevelTimerTolerance = 0.001f;

    /// <summary>How many extra seconds a falling goal gets if the time ends.</summary>
    public const float TimeBaseLevelTimerToleranceInCaseOfGoalCollect = 0.75f;

    /// <summary>Levels from this length on warn as long before their end as they say.</summary>
    public const int LowerDurationForOverrideBlinking = 50;
    public const int DefaultOverrideBlinkingDuration = 10;
}
