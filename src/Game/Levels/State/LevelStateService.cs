/*
 * Holds the current list of levels, which can come from a websocket message, the device's storage
 * or an HTTP request. A received list wins over the shipped one, which is offered only after the
 * stored list has been looked for. Messages and stored lists raise LevelsDataFetchedSignal, while
 * the HTTP path just replaces the held list. The class also works out how many regular and master
 * levels to ask for ahead of the player.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels.Signals;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.Channel;

namespace Levels;

/// <summary>The latest list of levels that the backend has sent. It is kept, so that the game can be played without a connection.</summary>
public sealed class LevelStateService(
    IConfigDefaultsService configDefaultsService, IContentBlockService contentBlockService,
    IContentPacksDataController contentPacks, ILogger logger, HttpProxyFactory http, IBackendConfiguration backend,
    IWebSocketChannelService channels, IOfflineStorageService offlineStorageService)
    : GameService, ILevelStateService
{
    internal const string Topic = "levelProgression";

    private const string Tag = nameof(LevelStateService);
    private const int DefaultLookAhead = 50;

    private readonly HttpProxy _http = http.Create();
    private readonly ShippedLevelState _shipped = new();
    private LevelStateData? _received;
    /// <summary>
    /// Set once the storage has been asked, and not reset. Until then LevelStateData stays null if
    /// nothing was received.
    /// </summary>
    private bool _isShipped;

    public LevelStateData? LevelStateData => _received ?? (_isShipped ? _shipped.For(PlayerData.Progress) : null);
    public bool DlbEnable => configDefaultsService.GetToggleWithDefaultValueTrue("dynamic_level_balancing");
    public bool SeedSelectionEnabled => configDefaultsService.GetToggle("seeds_selection_implementation");
    public bool SegmentedLevelsEnabled => configDefaultsService.GetToggle("level_progression_by_segment");

    public override Task InitializeAsync()
    {
        channels.Subscribe<LevelStateData>(Topic, OnMessageReceivedAction);
        Listen<ProgressIncreasedSignal>(NotifyOfShippedLevels);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        channels.Unsubscribe<LevelStateData>(Topic, OnMessageReceivedAction);
        return base.DeinitializeAsync();
    }

    /// <summary>Receives the state from the backend. An older one than the current one has arrived late, and is ignored.</summary>
    public void OnMessageReceivedAction(LevelStateData? data)
    {
        // Without a current list the comparison with null is false, so the first message is
        // accepted. With a current timestamp of 200, a message of 150 is dropped, and another of
        // 200 replaces the list.
        if (data == null || data.EventTimestamp < _received?.EventTimestamp)
            return;
        Hold(data);
        Cache(data).Forget();
    }

    /// <summary>A device that has never heard of any list plays the shipped one.</summary>
    public async Task LoadCachedLevelStateDataAsync()
    {
        try
        {
            if (await offlineStorageService.GetDataAsync<LevelStateData>(OfflineStorageType.LevelStateData) is { } cached)
                Hold(cached);
        }
        catch (Exception error)
        {
            logger.Error($"Failed to load cached LevelStateData: {error}", Tag);
        }
        // Reached after a failed read as well, so an unreadable store still leads to the shipped
        // list. If a stored list was found, Hold has already signalled it and the next call does
        // nothing.
        _isShipped = true;
        NotifyOfShippedLevels();
    }

    public async Task RequestsLevelStateData(string url, LevelStatePayload payload)
    {
        // This request serves the mode without segmented levels; with the toggle on, lists come
        // through the websocket topic instead.
        if (SegmentedLevelsEnabled)
            return;
        try
        {
            // An empty answer keeps the list held at that moment. A communication failure also
            // leaves it alone, while other exceptions reach the caller.
            _received = await _http.Post<LevelStateData>(new UriBuilder(backend.ApiGatewayHostName) { Path = url, Query = "" }.Uri, payload)
                ?? _received;
        }
        catch (BackendCommunicationException error)
        {
            logger.Info($"no balancing for this level: {error.Message}");
        }
    }

    public DynamicLevelBalancingData? GetDlbData() => LevelStateData?.DynamicLevelBalancingData;

    public (int Regular, int Masters) CalculateOfflineLevelDistribution(int currentProgress)
    {
        var ahead = configDefaultsService.GetClientDefault("levels_lookahead_count", DefaultLookAhead);
        // As long as nothing follows them, the regular levels continue.
        var left = contentBlockService.IsEndOfContent
            ? contentPacks.MaxContentPackLevel - currentProgress
            : contentBlockService.LevelsRemainingUntilEGT;
        // Master levels fill what the regular ones leave of the look-ahead. With a look-ahead of
        // 50, 20 remaining levels give (20, 30), and 80 give (50, 0). The regular count has no
        // lower limit, so callers must expect a negative one.
        var regular = Math.Min(ahead, left);
        return (regular, Math.Max(0, ahead - regular));
    }

    public int CalculateSecondaryLevelCount() => Math.Max(
        configDefaultsService.GetClientDefault("levels_lookahead_count", DefaultLookAhead),
        configDefaultsService.GetClientDefault("levels_secondary_lookup_count", DefaultLookAhead));

    /// <summary>
    /// The player's round indexes the master levels and progress the regular ones, so index and
    /// flag must change together. The result is null without a list or a matching level.
    /// </summary>
    public string? GetCurrentLevelConfigurationName() => contentBlockService.IsAlreadyEnteredEGT
        ? LevelStateData?.GetCurrentLevelConfig(PlayerData.Round, isNelvoMasterLevel: true)?.ConfigurationName
        : LevelStateData?.GetCurrentLevelConfig(PlayerData.Progress, isNelvoMasterLevel: false)?.ConfigurationName;

    /// <summary>The shipped list moves on with the player.</summary>
    private void NotifyOfShippedLevels()
    {
        // With _isShipped set, LevelStateData falls back to the shipped list and can't be null
        // here.
        if (_received == null && _isShipped)
            SignalBus.Get<LevelsDataFetchedSignal>().Invoke(LevelStateData!);
    }

    private void Hold(LevelStateData data)
    {
        // Assigned before the signal, so that handlers which read LevelStateData already see the
        // new list.
        _received = data;
        SignalBus.Get<LevelsDataFetchedSignal>().Invoke(data);
    }

    private async Task Cache(LevelStateData data)
    {
        // The caller doesn't await this task, so a failed write is logged here; the list in memory
        // stays in use.
        try
        {
            await offlineStorageService.SaveDataAsync(OfflineStorageType.LevelStateData, data);
        }
        catch (Exception error)
        {
            logger.Error($"Failed to cache LevelStateData: {error}", Tag);
        }
    }
}
