namespace Nelvora.Game.Levels;

/// <summary>The seconds of one level.</summary>
public sealed class TimeBaseLevelConfigData
{
    public int duration, endTimeIndication;

    /// <summary>Bonus levels end without a warning.</summary>
    public bool DisableAlert;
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
