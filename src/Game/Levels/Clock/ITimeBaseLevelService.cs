namespace Nelvora.Game.Levels;

/// <summary>The seconds of one level.</summary>
public sealed class TimeBaseLevelConfigData
{
    internal const int UsualAlert = 10;
    private const int LongAlert = 30;

    public int duration, endTimeIndication;

    /// <summary>Bonus levels end without a warning.</summary>
    public bool DisableAlert;

    /// <summary>Long levels warn earlier.</summary>
    public static TimeBaseLevelConfigData Of(int duration) => new()
    {
        duration = duration,
        endTimeIndication = duration >= TimeBaseLevelConst.LowerDurationForOverrideBlinking ? LongAlert : UsualAlert,
    };
}

/// <summary>Gets the clock ready for a level.</summary>
public interface ITimeBaseLevelService
{
    void PrepareLevel(TimeBaseLevelConfigData config);
}

/// <summary>Whether the level is played against time, and whether its clock has begun to run.</summary>
public interface ITimeBaseLevelActivationProvider
{
    bool IsTimeBaseLevelActive { get; }
    bool IsTimeBaseLevelFlowStarted { get; set; }
    void ActivateTimeBaseLevel();
    void DeactivateTimeBaseLevel();
    void Clear();
}
