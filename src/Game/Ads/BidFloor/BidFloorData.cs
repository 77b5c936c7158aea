/*
 * Stores which advertisements and purchases the player has had, as the material for price
 * predictions. BidFloorOptimizationService calls Initialize once and then feeds in prices, watched
 * advertisements and purchases; BidFloorFetcherService reads them for its requests. Methods that
 * change the stored data save it at once. The counts of the session and the training data live
 * only in memory and start afresh with Initialize.
 */
using Core.Data.Runtime;
using Nelvora.Game.Outside.Advertising;
using Newtonsoft.Json;

namespace Nelvora.Game.Ads;

/// <summary>What the player has watched and bought so far. Times are the server's, in milliseconds; -1 stands for never.</summary>
public sealed class BidFloorData
{
    /// <summary>
    /// The first is the sum of all counted purchases in dollars, the second the amount of the first
    /// one alone.
    /// </summary>
    public float LtvGross, FtdAmount;
    public long FtdTime = -1, LastPurchaseTime = -1;
    public Dictionary<AdUnitType, int> AdCountLifeTime = [], AdCountDaily = [];
    /// <summary>
    /// Initialize enters 0 for a kind that was never watched, so a reader must take anything below
    /// 1 as never.
    /// </summary>
    public Dictionary<AdUnitType, long> LastAdWatchTime = [];

    /// <summary>The prices of the last advertisements for a thousand showings, the oldest first.</summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public Dictionary<AdUnitType, Queue<float>> EcpmHistory = [];
    /// <summary>
    /// Moves only when a new day is found, so it tells when the current day was first seen, not
    /// when the last check was made.
    /// </summary>
    public long LastDailyAdCountSyncTime = -1;
}

public sealed class BidFloorDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : DataModel<BidFloorData>(dataModelDirtyObserver, fileSystem, logger, nameof(BidFloorDataModel))
{
    private const int Remembered = 15;

    /// <summary>
    /// Banners are left out: they get no counters from Initialize and no daily reset.
    /// </summary>
    private static readonly AdUnitType[] Counted = [AdUnitType.Interstitial, AdUnitType.Rewarded];

    /// <summary>How many of each kind were shown in this run.</summary>
    public Dictionary<AdUnitType, int> AdCountSession { get; private set; } = [];

    /// <summary>The data from which the last received prediction was made.</summary>
    public Dictionary<AdUnitType, Dictionary<string, object?>?> TrainEnrichment { get; private set; } = [];

    /// <summary>
    /// TryAdd fills only the gaps, so counts and prices from earlier runs stay.
    /// </summary>
    public void Initialize()
    {
        foreach (var type in Counted)
        {
            Data.AdCountLifeTime.TryAdd(type, 0);
            Data.AdCountDaily.TryAdd(type, 0);
            Data.LastAdWatchTime.TryAdd(type, 0);
            Data.EcpmHistory.TryAdd(type, []);
        }
        AdCountSession = Counted.ToDictionary(static type => type, static _ => 0);
        TrainEnrichment = Counted.ToDictionary(static type => type, static _ => (Dictionary<string, object?>?)null);
        Save();
    }

    /// <summary>A new day, UTC, begins at 0.</summary>
    public void TryResetDailyAdCounters(long timeMs)
    {
        // On the very first call there is no earlier day to compare with, so the time is noted and
        // the counts are left alone.
        var isFirst = Data.LastDailyAdCountSyncTime == -1;
        // Whole division numbers the days: 86,399,999 ms is still day 0 and 86,400,000 ms is day
        // 1, so that step of one millisecond resets the counts.
        if (!isFirst && timeMs / TimeSpan.MillisecondsPerDay == Data.LastDailyAdCountSyncTime / TimeSpan.MillisecondsPerDay)
            return;
        Data.LastDailyAdCountSyncTime = timeMs;
        if (!isFirst)
        {
            foreach (var type in Counted)
                Data.AdCountDaily[type] = 0;
        }
        Save();
    }

    public void RegisterEcpmValue(AdUnitType type, float value)
    {
        if (!Data.EcpmHistory.TryGetValue(type, out var history))
            Data.EcpmHistory[type] = history = [];
        history.Enqueue(value);
        // With 15 prices stored, the sixteenth pushes out the oldest. The loop also shortens a
        // longer list that was loaded.
        while (history.Count > Remembered)
            history.Dequeue();
        Save();
    }

    public void CountWatched(AdUnitType type, long timeMs)
    {
        // The array holds the dictionaries themselves, so each write lands in the real counter. A
        // kind without an entry starts at 0 and becomes 1.
        foreach (var counter in (Dictionary<AdUnitType, int>[])[Data.AdCountLifeTime, Data.AdCountDaily, AdCountSession])
            counter[type] = counter.GetValueOrDefault(type) + 1;
        Data.LastAdWatchTime[type] = timeMs;
        Save();
    }

    public void CountPurchase(float dollars, long timeMs)
    {
        // Only the first purchase sets these two. After purchases of 5 and then 10 dollars,
        // FtdAmount is still 5 and LtvGross is 15.
        if (Data.FtdTime < 1)
        {
            Data.FtdAmount = dollars;
            Data.FtdTime = timeMs;
        }
        Data.LastPurchaseTime = timeMs;
        Data.LtvGross += dollars;
        Save();
    }

    /// <summary>
    /// Not saved, since it belongs to the last prediction of this run. Null means that the last
    /// request went unanswered.
    /// </summary>
    public void UpdateTrainEnrichment(AdUnitType type, Dictionary<string, object?>? enrichment) => TrainEnrichment[type] = enrichment;
}
