/*
 * Builds the analytics parameters that tell how the current level was balanced, and adds them to
 * level and economy events. DlbLevelReport has the description made anew before level events;
 * economy events use the last one made. DlbAnalyticsProvider makes it from the balancing entry for
 * the level and attempt, adds what the treatments report, and merges it into a cache by attempt.
 * That cache can be handed out and restored for an interrupted level.
 */
using System.Globalization;
using Core.Analytics;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Level.Scripts.Service;
using Modules.Level.Scripts.Stats;
using Nelvora.Game.Analytics;
using Nelvora.Game.Levels;

namespace Levels;

/// <summary>Describes how a level was balanced for its player, for each attempt.</summary>
public interface IDlbAnalyticsProvider
{
    Dictionary<string, object?> AnalyticsData { get; }

    /// <summary>With the group of each seed.</summary>
    List<(string, int)>? SeedData { get; }
    int SumTilesReduced { get; }
    void SetDlbAnalytics(DynamicLevelBalancingData? dlbData, int progress, int attemptNumber);
    Dictionary<string, object?> GetAnalyticsDataByAttempt(int attemptNumber);

    /// <summary>By attempt, for an interrupted level.</summary>
    Dictionary<int, Dictionary<string, object?>> GetAnalyticsCache();
    void RestoreAnalyticsCache(Dictionary<int, Dictionary<string, object?>>? cache);
    void Clear();
}

public sealed class DlbAnalyticsProvider(ILevelStateService levelStateService, IDlbTreatmentProvider[] treatments) : IDlbAnalyticsProvider
{
    private const int UsualHoleSize = 2;

    private readonly Dictionary<int, Dictionary<string, object?>> _analyticsDataCache = [];
    private int _cachedProgress;

    public Dictionary<string, object?> AnalyticsData { get; private set; } = [];
    public List<(string, int)>? SeedData { get; private set; }
    public int SumTilesReduced { get; private set; }

    public void SetDlbAnalytics(DynamicLevelBalancingData? dlbData, int progress, int attemptNumber)
    {
        // The cache is keyed by attempt alone, so entries of another level would be taken for this
        // one's if they stayed.
        if (progress != _cachedProgress)
            _analyticsDataCache.Clear();
        _cachedProgress = progress;
        AnalyticsData = GetAnalyticsData(dlbData?.GetDlbItem(progress, attemptNumber), attemptNumber);
        // Without balancing data, the description stays at dlb_activated = false and the
        // treatments are left out. With it, a treatment's value replaces one of the same name.
        if (dlbData != null)
            AddAll(
                AnalyticsData,
                treatments.SelectMany(static treatment => treatment.AnalyticsData)
                    .Select(static entry => KeyValuePair.Create(entry.Key, (object?)entry.Value)));
        // Merges into a separate dictionary: a name from an earlier call for this attempt stays
        // when the new description lacks it, while AnalyticsData holds the latest call alone.
        if (!_analyticsDataCache.TryGetValue(attemptNumber, out var kept))
            _analyticsDataCache.Add(attemptNumber, kept = []);
        AddAll(kept, AnalyticsData);
        SeedData = dlbData?.GetSeeds(progress, attemptNumber);
        SumTilesReduced = dlbData?.SumTilesReduced(progress, attemptNumber) ?? 0;
    }

    /// <summary>
    /// An attempt with no entry gets the latest description, whichever attempt that was made for.
    /// </summary>
    public Dictionary<string, object?> GetAnalyticsDataByAttempt(int attemptNumber) =>
        _analyticsDataCache.GetValueOrDefault(attemptNumber, AnalyticsData);
    public Dictionary<int, Dictionary<string, object?>> GetAnalyticsCache() => _analyticsDataCache;

    public void RestoreAnalyticsCache(Dictionary<int, Dictionary<string, object?>>? cache)
    {
        if (cache == null)
            return;
        _analyticsDataCache.Clear();
        // Each description is copied, since SetDlbAnalytics writes into the cached ones and would
        // otherwise change the caller's.
        foreach (var (attempt, description) in cache)
            _analyticsDataCache.Add(attempt, new(description));
    }

    public void Clear()
    {
        _analyticsDataCache.Clear();
        // Resets the rest by describing no level at all, which leaves one entry in the cache:
        // attempt 0 with dlb_activated = false.
        SetDlbAnalytics(null, 0, 0);
    }

    private Dictionary<string, object?> GetAnalyticsData(DynamicLevelBalancingItem? item, int attempt)
    {
        // The first board decides for the whole level: a reduction of 0 there means not balanced,
        // but a missing one doesn't.
        if (item?.Splits is not { Count: > 0 } splits || splits[0].TilesReduction == 0)
            return new() { ["dlb_activated"] = false };
        // Values of several boards are joined in order: reductions of 15 and 20 percent become
        // "0.15-0.2", with a dot in any language. Boards without a number are skipped there, while
        // a board without a segment leaves an empty place between the hyphens.
        var description = new Dictionary<string, object?>
        {
            ["dlb_activated"] = true,
            ["dlb_actual_unique_tile"] = Join(splits.Select(static split => split.UniqueTiles).OfType<int>()),
            ["dlb_current_unique_tile_reduction"] =
                Join(
                    splits.Select(static split => split.TilesReduction)
                        .OfType<int>()
                        .Select(static percent => (percent / 100.0).ToString("0.##", CultureInfo.InvariantCulture))),
            ["dlb_type"] = item.TreatmentType,
            ["dlb_current_segment"] = Join(splits.Select(static split => split.AppliedSegment)),
            ["dlb_attempts_counter_step"] = splits[0].TreatmentIndex,
            ["dlb_attempts_counter"] = attempt,
            ["dlb_min_size"] = levelStateService.LevelStateData?.DynamicLevelBalancingSettings?.ApplyFromHoleSize ?? UsualHoleSize,
        };
        for (var i = 0; i < splits.Count; i++)
        {
            // Boards count from 1 here, and one without an index is left out but keeps its number:
            // if only the second has one, just dlb_treatment_split_2 appears.
            if (splits[i].TreatmentIndex is { } index)
                description[$"dlb_treatment_split_{i + 1}"] = index;
        }
        return description;
    }

    private static string Join<T>(IEnumerable<T> values) => string.Join('-', values);

    private static void AddAll(Dictionary<string, object?> target, IEnumerable<KeyValuePair<string, object?>> entries)
    {
        foreach (var (key, value) in entries)
            target[key] = value;
    }
}

public sealed class DlbLevelReport(IDlbAnalyticsProvider analytics, ILevelAttemptNumberService attempts, ILevelStateService levels)
    : ILevelReportPart, IEconomyReportPart
{
    public void DecorateLevelEvent(IAnalyticsEvent analyticsEvent, LevelStatus status)
    {
        analyticsEvent.AddParamIfNotNull("configuration_name", levels.GetCurrentLevelConfigurationName() is { Length: > 0 } name ? name : null);
        DecorateGrowth(analyticsEvent);
    }

    public void DecorateGrowth(IAnalyticsEvent analyticsEvent)
    {
        // Refreshes first, then reads the merged entry for the attempt, so parameters from earlier
        // refreshes of it are included.
        Update();
        analyticsEvent.AddParams(analytics.GetAnalyticsDataByAttempt(attempts.GetLevelAttemptNumber()));
    }

    public void DecorateBeforeLevel(IAnalyticsEvent analyticsEvent)
    {
        Update();
        analyticsEvent.AddParams(analytics.AnalyticsData);
    }

    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId) =>
        earned.AddParams(analytics.AnalyticsData);
    public void DecorateSpentEvent(IAnalyticsEvent spent, InventorySpendReason reason) => spent.AddParams(analytics.AnalyticsData);
    public void DecoratePurchaseEvent(IAnalyticsEvent purchase, string productId) => purchase.AddParams(analytics.AnalyticsData);

    /// <summary>What is known may be from before the board was built, or already be about the next attempt.</summary>
    private void Update() => analytics.SetDlbAnalytics(
        levels.DlbEnable || levels.SeedSelectionEnabled ? levels.GetDlbData() : null, PlayerData.CurrentProgress, attempts.GetLevelAttemptNumber());
}
