using Newtonsoft.Json;

namespace Data.DataBaseNS;

/// <summary>Tickets for daily levels. The names are those of the stored record; the earliest date means "never".</summary>
public sealed class BlueHeartSystemModel : DataModel
{
    public int CurrentBlueHearts = 1, MaxBlueHeartsCount = 5;

    /// <summary>Extra tickets above the usual maximum, while the player has a perk for that.</summary>
    public int AdditionalLivesCount;
    public int BlueHeartsRefillDurationInSeconds = 60;
    public DateTime RefillBlueStartTime;
    public bool IsBlueHeart = true;
    public int blueHeartsQueue;

    /// <summary>The time when the last waiting period began, in ticks.</summary>
    public long RefillEndTime;
    public int PlayOnCost, MoreTimeCost, OnLevelFailAddXSeconds, MissClickReduceXSeconds;
    public string? vorlandaModeZoom;
    public bool IsRandomSeedDailyPuzzle;

    /// <summary>Absent until the settings have come.</summary>
    public SkipSettingsDataModel? skipSettings;

    /// <summary>Absent until the settings have come.</summary>
    public AdsSettingsDataModel? adsSettings;
    public int unlockLevel = int.MaxValue;
    public DateTime? LastPickedDay;
}

/// <summary>The price in coins for not waiting any longer.</summary>
public sealed class SkipSettingsDataModel : DataModel
{
    public int MaxCostForSkippingCooldown, MinCostForSkippingCooldown;

    /// <summary>True where it is offered, whatever the name says: ask <see cref="OffersSkip"/>.</summary>
    public bool IsSkipInCoinsDisabled;
    public int IntervalsTimeInMinutes, IntervalReductionCost;

    [JsonIgnore] public bool OffersSkip => IsSkipInCoinsDisabled;
}

/// <summary>How much a video shortens the waiting, in minutes, and how many there are.</summary>
public sealed class AdsSettingsDataModel : DataModel
{
    public int adsCoolDownReduction, adsResetTime, adsCapping;

    /// <summary>True where it is offered, whatever the name says: ask <see cref="OffersVideo"/>.</summary>
    public bool isAdsButtonDisabled;

    [JsonIgnore] public bool OffersVideo => isAdsButtonDisabled;
}
