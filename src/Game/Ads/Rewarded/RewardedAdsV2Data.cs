using Data.DataBaseNS;

namespace Nelvora.Game.Ads;

/// <summary>How often the player has watched advertisements for a reward.</summary>
public sealed class RewardedAdsStateDataModel : DataModel
{
    /// <summary>By the server's clock; 0 before the first video.</summary>
    public long LastAdView;

    /// <summary>Since the day began, by the name of the place that offers them.</summary>
    public Dictionary<string, int>? PlacementsStateData = [];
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

    /// <summary>If false, all counts belong to a former day, and are to be cleared.</summary>
    /// <param name="dayBegan">By the server's clock.</param>
    bool WasAnyWatchedSince(long dayBegan);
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
        if (PlacementsStateData?.GetValueOrDefault(placementName) is null or 0)
            return;
        PlacementsStateData[placementName] = 0;
        SaveData();
    }

    /// <summary>A time from a clock that ran ahead doesn't count: nothing would be offered until that day has come.</summary>
    public bool WasAnyWatchedSince(long dayBegan) => LastAdViewTime - dayBegan is >= 0 and < 2 * TimeSpan.MillisecondsPerDay;
}
