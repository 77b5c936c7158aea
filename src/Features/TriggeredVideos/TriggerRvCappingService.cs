/*
 * Counts watched videos per placement and tells when a limit is reached. Initialize must come
 * first, as it sets the limits and the daily reset time; until then nothing is capped. The counts
 * live in the shared ad data under the placement's name, and stale ones are set to zero when
 * IsPlacementCapped is asked.
 */
using System.Globalization;
using Nelvora.Game.Ads;

namespace Nelvora.Features.TriggeredVideos;

public interface ITriggerRvCappingService
{
    void Initialize(RVConfiguration.Settings? globalSettings, Dictionary<RVPlacementType, int> placementCappings);

    /// <summary>True if the player has watched enough videos there today.</summary>
    bool IsPlacementCapped(RVPlacementType type);
    void OnAdWatched(RVPlacementType type);

    /// <summary>Returns the number of watched videos and the limit, for statistics.</summary>
    string GetCappingData();
}

/// <summary>Counts with the other videos, under names of its own.</summary>
public sealed class TriggerRvCappingService(IRewardedAdsData data, ITimeProvider time, ILogger logger) : ITriggerRvCappingService
{
    private Dictionary<RVPlacementType, int> _placementCappings = [];
    private int _globalCap;
    private TimeSpan? _resetAt;

    public void Initialize(RVConfiguration.Settings? globalSettings, Dictionary<RVPlacementType, int> placementCappings)
    {
        _placementCappings = placementCappings;
        _globalCap = globalSettings?.Capping ?? 0;
        // Needs two digits for the hour: "06:30" parses, "6:30" doesn't. A missing or empty time
        // gives null without an error, and the counts are then never reset here.
        _resetAt = TimeSpan.TryParseExact(globalSettings?.ResetAtUtc, @"hh\:mm", CultureInfo.InvariantCulture, out var resetAt) ? resetAt : null;
        if (_resetAt == null && !string.IsNullOrEmpty(globalSettings?.ResetAtUtc))
            logger.Error($"\"{globalSettings.ResetAtUtc}\" is no time of day: offers that were watched never come again", RVConsts.ErrorTag);
        var counts = data.PlacementsStateData ?? [];
        // TryAdd leaves stored counts alone, so initializing again doesn't give back watched
        // videos.
        foreach (var type in placementCappings.Keys)
            counts.TryAdd($"{type}", 0);
        data.PlacementsStateData = counts;
    }

    public bool IsPlacementCapped(RVPlacementType type)
    {
        TryResetCaps();
        // Either limit is enough, and reaching it counts: with a cap of 3, the third video closes
        // the placement. Limits of 0 or less are skipped.
        return _globalCap > 0 && TotalCount() >= _globalCap || _placementCappings.GetValueOrDefault(type) is > 0 and var cap && CountOf(type) >= cap;
    }

    public void OnAdWatched(RVPlacementType type)
    {
        data.LastAdViewTime = time.ServerTimeInMilliseconds;
        data.IncrementPlacementData($"{type}");
    }

    /// <summary>
    /// Gives, for example, "{global:3/10},{Lobby:2/5},{Level:1/0}", where 0 stands for no limit.
    /// </summary>
    public string GetCappingData() => _placementCappings.Count == 0
        ? ""
        : string.Join(
            ',',
            _placementCappings.Select(cap => $"{{{cap.Key}:{CountOf(cap.Key)}/{cap.Value}}}").Prepend($"{{global:{TotalCount()}/{_globalCap}}}"));

    private int CountOf(RVPlacementType type) => data.PlacementsStateData?.GetValueOrDefault($"{type}") ?? 0;
    /// <summary>
    /// Adds up only placements that have a cap entry, even one of 0.
    /// </summary>
    private int TotalCount() => _placementCappings.Keys.Sum(CountOf);

    private void TryResetCaps()
    {
        // A video watched since the last boundary means that the counts belong to the current day
        // and must stay.
        if (_resetAt is not { } resetAt || data.WasAnyWatchedSince(ComputeResetBoundaryMs(resetAt)))
            return;
        foreach (var type in _placementCappings.Keys)
            data.ResetPlacementData($"{type}");
    }

    private long ComputeResetBoundaryMs(TimeSpan resetAtUtc)
    {
        // Today's reset may still lie ahead. With 06:30 as the reset, 05:00 gives yesterday's
        // 06:30 and 07:00 gives today's.
        var boundary = time.GetServerTimeStartOfDay((long)resetAtUtc.TotalMilliseconds);
        return boundary > time.ServerTimeInMilliseconds ? boundary - TimeSpan.MillisecondsPerDay : boundary;
    }
}
