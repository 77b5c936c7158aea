/*
 * Keeps how often each interstitial moment came up, when the last interstitial, purchase and
 * rewarded video took place, and two totals for statistics. The data sits in one model that the
 * base class holds. Readers use the properties of the interface, and writers use its setters,
 * which change the model either through the base class's Set or directly, followed by SaveData.
 * The installer at the end makes this state available to the container.
 */
using Data.DataBaseNS;

namespace Nelvora.Game.Ads;

/// <summary>The times from which the pauses between advertisements count, in UTC on the device's clock.</summary>
public sealed class InterstitialAdsStateModel : DataModel
{
    /// <summary>
    /// A moment that has never come up has no entry, which counts as 0.
    /// </summary>
    public Dictionary<InterstitialAdTrigger, int> TriggerAttempts = [];

    /// <summary>Not used by any rule yet.</summary>
    public Dictionary<InterstitialAdTrigger, DateTime> LastTriggerTimes = [];
    /// <summary>
    /// Until first set, each is DateTime.MinValue, not null.
    /// </summary>
    public DateTime LastInterstitialAdTime, LastPurchaseTime, LastRewardedAdTime;
    public int InterstitialAdsCounter;
    public bool WasActivationAnalyticReported;
}

public interface IInterstitialAdsState
{
    /// <summary>Counted since the last one that was shown for the moment.</summary>
    IReadOnlyDictionary<InterstitialAdTrigger, int> TriggerAttempts { get; }
    DateTime LastInterstitialAdTime { get; }
    DateTime LastPurchaseTime { get; }
    DateTime LastRewardedAdTime { get; }
    bool WasActivationAnalyticReported { get; }
    int InterstitialAdsCounter { get; }
    void SetTriggerAttempt(InterstitialAdTrigger trigger);
    void SetLastInterstitialAdTime(DateTime time);
    void SetLastPurchaseTime(DateTime time);
    void SetLastRewardedAdTime(DateTime time);
    void SetInterstitialAdsCounter();
    void SetAnalyticsData(bool wasReported);
    void ResetTrigger(InterstitialAdTrigger trigger);
}

[LoadedAtStart(15)]
public sealed class InterstitialAdsState : BaseData<InterstitialAdsStateModel, InterstitialAdsState>, IInterstitialAdsState
{
    /// <summary>
    /// This is the model's own dictionary behind a read-only type, so a reader who keeps it sees
    /// later counts too.
    /// </summary>
    public IReadOnlyDictionary<InterstitialAdTrigger, int> TriggerAttempts => model.TriggerAttempts;
    public DateTime LastInterstitialAdTime => model.LastInterstitialAdTime;
    public DateTime LastPurchaseTime => model.LastPurchaseTime;
    public DateTime LastRewardedAdTime => model.LastRewardedAdTime;
    public bool WasActivationAnalyticReported => model.WasActivationAnalyticReported;
    public int InterstitialAdsCounter => model.InterstitialAdsCounter;

    public void SetTriggerAttempt(InterstitialAdTrigger trigger)
    {
        // A missing entry reads as 0, so the first call stores 1 and the second 2. The dictionary
        // is changed in place, so SaveData has to be called here.
        model.TriggerAttempts[trigger] = model.TriggerAttempts.GetValueOrDefault(trigger) + 1;
        SaveData();
    }

    public void SetLastInterstitialAdTime(DateTime time) => Set(ref model.LastInterstitialAdTime, time);
    public void SetLastPurchaseTime(DateTime time) => Set(ref model.LastPurchaseTime, time);
    public void SetLastRewardedAdTime(DateTime time) => Set(ref model.LastRewardedAdTime, time);
    /// <summary>
    /// Takes no value: it adds one to the stored count.
    /// </summary>
    public void SetInterstitialAdsCounter() => Set(ref model.InterstitialAdsCounter, model.InterstitialAdsCounter + 1);
    public void SetAnalyticsData(bool wasReported) => Set(ref model.WasActivationAnalyticReported, wasReported);

    public void ResetTrigger(InterstitialAdTrigger trigger)
    {
        // Without an entry there is nothing to reset, so nothing is saved either.
        if (!model.TriggerAttempts.ContainsKey(trigger))
            return;
        model.TriggerAttempts[trigger] = 0;
        SaveData();
    }
}

[RootInstaller]
public sealed class InterstitialAdsMigrationInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // The container gets the object that the static Instance returns, so injected code and
        // code that uses Instance share one model.
        container.BindMethod(static _ => InterstitialAdsState.Instance).As<IInterstitialAdsState>().Single();
        container.Bind<InterstitialAdsInAppService>().AsInterfaces().Single();
        container.Bind<InternetService>().AsInterfaces().Single();
    }
}
