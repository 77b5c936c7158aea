/*
 * Defines the record of the player's level progress: level numbers, boosters, lives, rewarded ads,
 * the reward multiplier and win streaks. It holds data and starting values only and copies nothing
 * to or from a model. A new LevelStateData has a zeroed entry for each kind of booster and
 * prebooster, while its other nested parts start as null.
 */
using Modules.Booster.Scripts;
using Quillfen.Nelvora.Common.Common;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "level": the heart of the player's progress. A class of the same name in Game/Levels has what the backend says.</summary>
public sealed class LevelStateData : State
{
    public int Level { get; set; }
    public int egtLevel { get; set; }

    /// <summary>Not used by the game, but stored and sent with the rest.</summary>
    public int secondaryLevel { get; set; }
    /// <summary>
    /// Built anew for each instance, so instances share no entries. BoosterToStringMapper must give
    /// each type a name of its own, since ToDictionary throws on a duplicate key.
    /// </summary>
    public Dictionary<string, BoosterStateData>? Boosters { get; set; } =
        Enum.GetValues<BoosterType>().ToDictionary(
            BoosterToStringMapper.AsString, static _ => new BoosterStateData(
                Amount: 0, TimeLimitedActivationTime: 0, TimeLimitedDuration: 0,
                TimeLimitedInventory: 0, TutorialShowKind.None, ClaimedInitialInventory: false));
    /// <summary>
    /// PreBoosterKind.None gets no entry. Unlike in Boosters, a value may be null here, so check it
    /// before use.
    /// </summary>
    public Dictionary<string, PreboosterStateData?>? PreBoosters { get; set; } =
        Enum.GetValues<PreBoosterKind>().Where(kind => kind != PreBoosterKind.None).ToDictionary(
            PreBoosterMapper.ToStateName,
            static _ => (PreboosterStateData?)new PreboosterStateData(0, 0, 0, ClaimedInitialInventory: false));
    public LifeStateData? Life { get; set; }
    public RewardedAdsStateData? RewardedAds { get; set; }
    public RewardMultiplierStateData? RewardMultiplier { get; set; }
    public LevelWinStreakStateData? LevelWinStreakData { get; set; }
    public int GeneralLevelWinStreak { get; set; }
    public RewardedAdsV2StateData? RewardedAdsV2 { get; set; }
    public int FreeBombUsage { get; set; }
    public int TotalScore { get; set; }
}

/// <summary>
/// Its properties can't be set after creation: to change an amount, put a copy such as "old with {
/// Amount = 3 }" back into the dictionary.
/// </summary>
public sealed record BoosterStateData(
    int Amount, long TimeLimitedActivationTime, long TimeLimitedDuration, long TimeLimitedInventory,
    TutorialShowKind LimitedTimeTutorialState, bool ClaimedInitialInventory);

public sealed record PreboosterStateData(int Amount, long TimeLimitedActivationTime, long TimeLimitedDuration, bool ClaimedInitialInventory);

public sealed record LifeStateData(
    int LifeCount, long RefillStartTime, long LimitlessLifeStartTime, long LimitlessLifeStartTimeUTC, int LimitlessLifeDuration, int LifeQueue);

public sealed record RewardedAdsStateData(int ImpressionCount, int ImpressionDay);

/// <summary>
/// Record equality compares the dictionary by reference, so two instances with equal placements in
/// separate dictionaries aren't equal.
/// </summary>
public sealed record RewardedAdsV2StateData(Dictionary<string, int>? PlacementsData, long LastAdView);

public sealed record RewardMultiplierStateData(long LastUsedDateTime, long EndDateTime);

public sealed record LevelWinStreakStateData(int LevelWinStreak, bool LevelWinStreakTutorialShown);
