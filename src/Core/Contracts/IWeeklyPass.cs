using Nelvora.Core.Signals;

namespace Modules.NelvoPass.Scripts;

/// <summary>The weekly pass, which is fed with cups. Without the feature, and while it is off, there is none.</summary>
public interface IWeeklyPass
{
    /// <summary>Whether it is open to this player.</summary>
    bool IsActive { get; }

    /// <summary>The highest number of lives that a bought pass allows; 0 without one.</summary>
    int LifeCount { get; }
    bool IsAvailableToClaimCups();

    /// <summary>Returns how many cups the pass took.</summary>
    int TryClaimCups(int cups, DateTime losAngelesTime);
}

/// <summary>A win without a failed attempt pays most.</summary>
public static class PassCups
{
    /// <param name="attempts">The number of attempts before the level begins.</param>
    public static int GetClaimableCupsAccordingToRetryCountBeforeLevel(int attempts) => attempts switch { 0 => 3, 1 => 2, _ => 1 };

    /// <param name="attempt">The one that was won, counted from 1.</param>
    public static int GetClaimableCupsAccordingToRetryCountInLevel(int attempt) => attempt switch { 1 => 3, 2 => 2, _ => 1 };
}

/// <summary>The pass was bought, or its week is over.</summary>
public sealed class WeeklyPassChangedSignal : Signal;
