using Data.DataBaseNS;

namespace Nelvora.Game.Ads;

/// <summary>How often the player has watched advertisements for a reward.</summary>
public sealed class RewardedAdsStateDataModel : DataModel
{
    /// <summary>By the server's clock; 0 before the first video.</summary>
    public long LastAdView;

    /// <summary>Since the day began, by the name of the place that offers them.</summary>
    public Dictionary<string, int>? PlacementsStateData = [];

    /// <summary>The start of the day to which the counts belong, by the name of their owner.</summary>
    public Dictionary<string, long> Days = [];
}

/// <summary>The day's data that all placements share.</summary>
public interface IRewardedAdsData
{
    long LastAdViewTime { get; set; }

    /// <summary>Changing the dictionary alone doesn't save it; the next change through this interface does.</summary>
    Dictionary<string, int>? PlacementsStateData { get; set; }
    void ResetCapsData();
    void IncrementPlacementData(string placementName);

    /// <summary>Only changes placements that have a count.</summary>
    void ResetPlacementData(string placementName);

    /// <summary>True once for each day: then the counts of a former day are to be cleared.</summary>
    /// <param name="counts">Names whose counts they are: others may have watched something today already.</param>
    /// <param name="dayBegan">By the server's clock.</param>
    bool TryBeginDay(string counts, long dayBegan);
}

[LoadedAtStart(13)]
public sealed class RewardedAdsV2Data : BaseData<RewardedAdsStateDataModel, RewardedAdsV2Data>, IRewardedAdsData
{
    public long LastAdViewTime { get => Instance.model.LastAdView; set => Set(ref Instance.model.LastAdView, value); }
    public Dictionary<string, int>? PlacementsStateData
    {
        get => Instance.model.PlacementsStateData;
        set => Set(ref Instance.model.PlacementsStateData, value);
    }

    public void ResetCapsData()
    {
        if (PlacementsStateData is { } counts)
            PlacementsStateData = counts.ToDictionary(static count => count.Key, static _ => 0);
    }

    public void IncrementPlacementData(string placementName)
    {
        var counts = PlacementsStateData ?? [];
        counts[placementName] = counts.GetValueOrDefault(placementName) + 1;
        PlacementsStateData = counts;
    }

    public void ResetPlacementData(string placementName)
    {
        if (PlacementsStateData?.ContainsKey(placementName) != true)
            return;
        PlacementsStateData[placementName] = 0;
        SaveData();
    }

    public bool TryBeginDay(string counts, long dayBegan)
    {
        var days = Instance.model.Days;
        var isKnown = days.TryGetValue(counts, out var last);
        if (isKnown && last >= dayBegan && !IsFromAClockThatRanAhead(last, dayBegan))
            return false;
        days[counts] = dayBegan;
        SaveData();
        // On a new device, only the time of the last video says how old the counts are.
        return isKnown || LastAdViewTime < dayBegan;
    }

    /// <summary>True if the saved day is in the future, because the clock was wrong. Nothing would be offered until that day has come.</summary>
    private static bool IsFromAClockThatRanAhead(long day, long today) => day - today > TimeSpan.MillisecondsPerDay;
}
