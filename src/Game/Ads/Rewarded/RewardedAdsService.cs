/*
 * Decides which placements may offer a video now, and keeps their daily caps. InitializeConfig
 * must run first: it turns each configured section into a placement object and makes sure that
 * each has a stored count. CanShow then clears the counts of a past day, checks the common limit,
 * and leaves the rest to the placement. The counts live in the shared daily data, where ShowAd
 * raises them, so they outlast a change of configuration.
 */
using FeatureToggles.Runtime;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Ads;

/// <summary>Videos that the player may watch for a reward, by the place that offers them. The place itself gives the reward.</summary>
public interface IRewardedAdsService
{
    bool IsFeatureActive { get; }

    /// <summary>Watched in the running level.</summary>
    int RewardedAdsCounterPerAttempt { get; }
    bool CanShow(string placementName);

    /// <summary>The configuration of the place; null if there is none.</summary>
    IRewardedAdsPlacementData? GetConfig(string placementName);

    /// <summary>Waits for a video if there is none yet. The reward is earned only if it was watched to its end.</summary>
    Task<(bool IsShown, RewardedAdsError Error)> ShowAd(string placementName, CancellationToken token);
    void InitializeConfig(RewardedAdsConfigData? rewardedAdsConfigData);
    RewardedAdsAnalyticsPayload GetAnalyticsPayload();
}

public sealed class RewardedAdsConfigAnalyticsPayload
{
    public int GlobalAdsLimit;
    public string? ConfigurationName, ResetAdsHour, Capping;
}

public sealed class RewardedAdsAnalyticsPayload
{
    public string ImpressionLog = "{}";
    public int GlobalAdsCounter;
    public RewardedAdsConfigAnalyticsPayload Config = new();
}

public sealed partial class RewardedAdsService(
    IAdsManager ads, ITimeProvider time, IRewardedAdsData daily, IRewardedAdsInLevelData inLevel,
    IConfigDefaultsService toggles, IOfflineService offline, PlacementQuestions player, ILogger logger)
    : IRewardedAdsService, IService
{
    /// <summary>
    /// Null until InitializeConfig has received general settings; until then CanShow refuses every
    /// placement.
    /// </summary>
    private RewardedAdsDataSettings? _settings;
    private Dictionary<string, IRewardedAdsPlacement> _rewardedAdsPlacements = [];
    private RewardedAdsConfigAnalyticsPayload _configAnalyticsPayload = new();

    /// <summary>
    /// Read from the toggle on each call, so a switch takes effect without a new InitializeConfig.
    /// </summary>
    public bool IsFeatureActive => toggles.GetToggle("rewarded_ads_V2");
    public int RewardedAdsCounterPerAttempt => inLevel.WatchCounter;

    public Task InitializeAsync() => Task.CompletedTask;

    public Task DeinitializeAsync()
    {
        DisposePlacements();
        return Task.CompletedTask;
    }

    /// <summary>Also called when a new configuration arrives during play. Without its general section, no videos are offered.</summary>
    public void InitializeConfig(RewardedAdsConfigData? rewardedAdsConfigData)
    {
        // Returning here leaves earlier settings and placements in force, if there are any.
        if (rewardedAdsConfigData is not { RewardedAdsDataSettings: { } settings })
            return;
        // The old placements must be disposed before the dictionary is replaced, since they can't
        // be reached from here afterwards.
        DisposePlacements();
        _settings = settings;
        _rewardedAdsPlacements = [];
        foreach (var (name, config) in rewardedAdsConfigData.PlacementsConfigData ?? [])
        {
            // Null for an unknown name or a section that can't be read; only that placement is
            // left out, and the others still work.
            if (Create(name, config) is not { } placement)
                continue;
            placement.SetPlacementName(name);
            _rewardedAdsPlacements[name] = placement;
        }
        // TryAdd keeps the counts of the running day: a levelWon that stands at 2 stays at 2,
        // while a newly configured placement starts at 0.
        var counts = daily.PlacementsStateData ?? [];
        foreach (var name in _rewardedAdsPlacements.Keys)
            counts.TryAdd(name, 0);
        // The additions above only change the dictionary; assigning it passes them through the
        // setter that stores them.
        daily.PlacementsStateData = counts;
        // Built once per configuration and reused by each payload. A reset time of 5,400,000 ms
        // gives "01:30", and Capping becomes JSON such as {"levelWon":3}.
        _configAnalyticsPayload = new RewardedAdsConfigAnalyticsPayload
        {
            GlobalAdsLimit = settings.GlobalCapLimitPerDay,
            ConfigurationName = settings.ConfigurationName,
            ResetAdsHour = $"{TimeSpan.FromMilliseconds(settings.AdResetTimeUtc):hh\\:mm}",
            Capping = JsonConvert.SerializeObject(_rewardedAdsPlacements.ToDictionary(
                static placement => placement.Key, static placement => placement.Value.GetPlacementData().CapLimit)),
        };
    }

    public IRewardedAdsPlacementData? GetConfig(string placementName) => _rewardedAdsPlacements.GetValueOrDefault(placementName)?.GetPlacementData();

    public bool CanShow(string placementName)
    {
        // && binds before ||, so a purchase of no ads only blocks videos while its toggle is off.
        if (!IsFeatureActive || _settings == null || ads.NoAdsPurchased && !toggles.GetToggle("show_rewarded_ads_for_no_ads_offer"))
            return false;
        // Must come before the counts are read, or yesterday's views would still use up today's
        // caps.
        TryResetCaps(_settings);
        // With a common limit of 5, three views of levelWon and two of outOfLives block all main
        // placements. Small-game views are neither added to this sum nor stopped by it; their own
        // cap still applies below.
        if (!RewardedAdsConsts.IsSecondaryLoopPlacement(placementName)
            && _rewardedAdsPlacements.Keys.Where(static name => !RewardedAdsConsts.IsSecondaryLoopPlacement(name)).Sum(CountOf)
                >= _settings.GlobalCapLimitPerDay)
            return false;
        // An unknown placement gives null here, which == true turns into false.
        return _rewardedAdsPlacements.GetValueOrDefault(placementName)?.CanShow(CountOf(placementName)) == true;
    }

    public RewardedAdsAnalyticsPayload GetAnalyticsPayload()
    {
        // Leaves out the keys that carry the pre-booster mark, so they don't add to the total.
        // Unlike the sum in CanShow, this one includes the small game's views.
        var counts = (daily.PlacementsStateData ?? []).Where(static count => !count.Key.Contains(PreBoosterRVPlacement.KeyMark)).ToDictionary();
        return new RewardedAdsAnalyticsPayload
        {
            ImpressionLog = JsonConvert.SerializeObject(counts),
            GlobalAdsCounter = counts.Values.Sum(),
            Config = _configAnalyticsPayload,
        };
    }

    private int CountOf(string placementName) => daily.PlacementsStateData?.GetValueOrDefault(placementName) ?? 0;

    /// <summary>The day may begin while the game runs.</summary>
    private void TryResetCaps(RewardedAdsDataSettings settings)
    {
        // If the day begins at 06:00 and it is 04:00 now, a start of 06:00 today lies ahead, so
        // the running day began at 06:00 yesterday.
        var dayBegan = time.GetServerTimeStartOfDay(settings.AdResetTimeUtc);
        if (dayBegan > time.ServerTimeInMilliseconds)
            dayBegan -= TimeSpan.MillisecondsPerDay;
        if (daily.WasAnyWatchedSince(dayBegan))
            return;
        // Until the day's first view, this runs on each CanShow. ResetPlacementData skips counts
        // that are already 0, so it doesn't save each time.
        foreach (var (name, placement) in _rewardedAdsPlacements)
        {
            daily.ResetPlacementData(name);
            placement.OnCapsReset(daily);
        }
    }

    /// <summary>
    /// Each arm matches only if its section can be read; otherwise the name falls through to null.
    /// The pre-booster section is a list of offers, not a single object.
    /// </summary>
    private IRewardedAdsPlacement? Create(string name, JToken config)
    {
        return name switch
        {
            RewardedAdsConsts.LevelWon when Read<LevelWonRewardedAdsPlacementData>() is { } data => new LevelWonRewardedAdsPlacement(data, player),
            RewardedAdsConsts.OutOfSpace when Read<OutOfSpaceRewardedAdsPlacementData>() is { } data =>
                new OutOfSpaceRewardedAdsPlacement(data, player),
            RewardedAdsConsts.OutOfLives when Read<OutOfLivesRewardedAdsPlacementData>() is { } data =>
                new OutOfLivesRewardedAdsPlacement(data, player),
            RewardedAdsConsts.OutOfTime when Read<OutOfTimeRewardedAdsPlacementData>() is { } data => new OutOfTimeRewardedAdsPlacement(data, player),
            RewardedAdsConsts.BombExploded when Read<BombRewardedAdsPlacementData>() is { } data => new BombRewardedAdsPlacement(data, player),
            RewardedAdsConsts.SaveThePiggyCooldown when Read<SaveThePiggyCooldownRewardedAdsPlacementData>() is { } data =>
                new SaveThePiggyCooldownRewardedAdsPlacement(data, player),
            RewardedAdsConsts.SaveThePiggyHint when Read<SaveThePiggyHintRewardedAdsPlacementData>() is { } data =>
                new SaveThePiggyHintRewardedAdsPlacement(data, player),
            RewardedAdsConsts.PreBoosterRv when Read<List<PreBoosterRVConfigItem>>() is { } offers => new PreBoosterRVPlacement(new(offers), player),
            _ => null,
        };

        T? Read<T>() where T : class => config.Read<T>(logger);
    }

    private void DisposePlacements()
    {
        // Only placements that implement IDisposable have something to release; the others are
        // passed over.
        foreach (var placement in _rewardedAdsPlacements.Values)
            (placement as IDisposable)?.Dispose();
    }
}

[RootInstaller]
public sealed class RewardedAdsServiceInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // One instance serves the service, which hands it to each placement it creates.
        container.Bind<PlacementQuestions>().Single();
        container.Bind<RewardedAdsService>().AsInterfaces().Single();
    }
}
