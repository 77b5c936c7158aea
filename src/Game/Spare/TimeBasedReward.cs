/*
 * Holds a duration and a multiplier for rewards that last a while; subclasses say what kind they
 * are and how they are applied.
 */
using Nelvora.Game.Presentation.Localization;

namespace Modules.Reward.Scripts;

/// <summary>Something for a while.</summary>
public abstract class TimeBasedReward(TimeSpan duration, int multiplier) : ITimeBasedReward
{
    protected TimeBasedReward(TimeSpan duration) : this(duration, 1) { }
    protected TimeBasedReward() : this(TimeSpan.Zero) { }

    public virtual TimeSpan rewardDuration { get; set; } = duration;
    public virtual int Multiplier { get; set; } = multiplier;

    /// <summary>
    /// Drops fractions before multiplying: 90.5 seconds twice are 180.
    /// </summary>
    public virtual int GetTotalSeconds() => Multiplier * (int)rewardDuration.TotalSeconds;
    /// <summary>
    /// Whole minutes are multiplied: 90 seconds twice give 2 here, though GetTotalSeconds gives
    /// 180.
    /// </summary>
    public int GetTotalMinute() => Multiplier * (int)rewardDuration.TotalMinutes;
    public virtual int GetTotalMultiplier() => Multiplier;
    public virtual void AddMultiplier(int multiplier) => Multiplier *= multiplier;
    public abstract void Apply();
    public virtual string GetRewardUniqString() => $"{GetRewardType()}";
    public abstract RewardType GetRewardType();
    public virtual string GetDisplayText() => DurationNamingConvention.SecondsToOneLetterFormat(GetTotalSeconds());
}
