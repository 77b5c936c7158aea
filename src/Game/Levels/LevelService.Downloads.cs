/*
 * Fetches levels and their assets ahead of play and remembers which level ids have been
 * downloaded. DownloadLevelsTask loads the first level with its assets, then the others at once,
 * and then the assets for the next attempts. If offline mode is on, it takes only a first portion
 * of the list and starts a slower round in the background, which StopOfflineDownload can cancel.
 * Both ways load through GetSingleLevel, and a level stored with valid contents comes back through
 * RememberDownloaded, which saves the ids and has the count of available levels renewed.
 */
using Data.DataBaseNS;
using Levels.Signals;
using Modules.HoleGame.Runtime.Serialization;
using NewBoardEngine.Blockers;
using Quillfen.Nelvora.OfflineMode;

namespace Levels;

/// <summary>Levels that are fetched before they are needed.</summary>
public sealed partial class LevelService
{
    private const double LongestWaitForLevels = 2;

    /// <summary>Levels whose assets couldn't be loaded the last time.</summary>
    private readonly HashSet<int> _levelsWithoutAssets = [];
    private HashSet<int> _downloadedLevelIds = [];
    private CancellationTokenSource? _cancellationTokenSource;
    private int _consecutiveCountCached;
    private bool _consecutiveIsCached;

    public int ConsecutiveAvailableLevelsCount
    {
        get
        {
            if (_consecutiveIsCached)
                return _consecutiveCountCached;
            _consecutiveIsCached = true;
            var ahead = configDefaultsService.GetClientDefault("levels_lookahead_count", 3);
            var ids = contentBlockService.IsAlreadyEnteredEGT || contentBlockService.IsEligibleToEnterEGT
                ? levelProgressService.GetRequiredLevelsNelvoMaster(ahead)
                : levelProgressService.GetRequiredLevelsRegular(ahead);
            // Counts up to the first gap: with 11, 12, 13 and 14 required and 13 not downloaded,
            // the result is 2. It is kept until RememberDownloaded drops it.
            return _consecutiveCountCached = ids.TakeWhile(_downloadedLevelIds.Contains).Count();
        }
    }

    private CancellationToken Shutdown => gameShutdownCancellationTokenProvider.Token;
    private int DelayBetweenLevelDownloads => configDefaultsService.GetClientDefault("delay_between_offline_levels_downloads_sec", 1);
    private int AmountOfLevelDownloadImmediately => configDefaultsService.GetClientDefault("amount_of_level_download_immediately", 6);

    /// <summary>
    /// The backend may not have sent the list of levels yet. The start waits only for levels that can't be downloaded: a
    /// broken one is reported when it is its turn, and the others can be played.
    /// </summary>
    public async Task<bool> EnsureHasLevelsToStartGame()
    {
        try
        {
            if (levelStateService is { SegmentedLevelsEnabled: true, LevelStateData: null } && !await LevelsArrive())
                return false;
            // With segmented levels, a player who has made progress starts without waiting for a
            // download here.
            if (levelStateService.SegmentedLevelsEnabled && PlayerData.Progress != 0)
                return true;
            // Even after a failed download the start goes on if at least one of the next levels
            // has no fault, or a fault other than a missing source. An empty list gives false.
            return await DownloadLevelsForFutureAttemptsAsync(3, 3)
                || levelProgressService.GetRequiredLevelsIds(0, 0).Exists(id => FaultOf(id) is not { Cause: MissingSource });
        }
        catch (Exception error)
        {
            logger.Error(error.Message + error.StackTrace);
            return false;
        }
    }

    public Task<bool> DownloadLevelsForFutureAttemptsAsync(int normalAttempts, int nelvoMastersAttempts)
    {
        levelProgressService.DebugRequiredLevels(normalAttempts, nelvoMastersAttempts, CurrentlySelectedDailyDate);
        return DownloadLevelsTask(normalAttempts, nelvoMastersAttempts);
    }

    private static async Task<bool> LevelsArrive()
    {
        var levels = new SignalAwaiter<LevelsDataFetchedSignal, LevelStateData>();
        var arrival = levels.AwaitSignalAsync();
        try
        {
            // The result is true only if the signal comes before the wait ends. The finally block
            // takes the listener off in both cases.
            return await Task.WhenAny(arrival, Wait.OutsideSeconds(LongestWaitForLevels)) == arrival;
        }
        finally
        {
            levels.Unsubscribe();
        }
    }

    private async Task<bool> DownloadLevelsTask(int normalAttempts, int nelvoMastersAttempts)
    {
        var required = LevelsInTheirOrder(normalAttempts, nelvoMastersAttempts);
        if (levelStateService.SegmentedLevelsEnabled && required.Count == 0)
            return false;
        // With offline mode on and the default of 6, nine required levels give six here: the first
        // alone, then five together.
        var coming = required.Take(offlineService.IsEnable ? AmountOfLevelDownloadImmediately : required.Count).ToList();
        var isHere = true;
        if (coming is [var first, ..])
        {
            isHere = await GetSingleLevel(first, logger);
            // A level that was found but can't be read doesn't stop the others from loading,
            // though the result is still false in the end. Any other failure ends the round here,
            // after the background download has been started.
            if (!isHere && !_unreadableLevels.Contains(first))
            {
                DownloadLevelsForOfflineMode();
                return false;
            }
            if (isHere && !await PreloadAssets([first]))
                return false;
        }
        // The asset preload below may include the day's levels, and Layouts finds only boards that
        // are already in memory.
        await _dailyLevels;
        var results = await Task.WhenAll(coming.Skip(1).Select(id => GetSingleLevel(id, logger)).ToList());
        DownloadLevelsForOfflineMode();
        return isHere && !results.Contains(false) && await PreloadAssets(GetListOfLevelsToAssetsPreload());
    }

    private async Task<bool> PreloadAssets(List<int> levels)
    {
        var areLoaded = await holeGameAssetsPreloadService.PreloadLevelsAsync(Layouts(levels), Shutdown);
        // One failure marks the whole group, as the result doesn't say which level caused it. A
        // later success clears the marks, and EnsureLevelAssetsAreLoaded logs failed items only
        // for marked levels.
        _levelsWithoutAssets.ExceptWith(levels);
        if (!areLoaded)
            _levelsWithoutAssets.UnionWith(levels);
        return areLoaded;
    }

    /// <summary>
    /// Returns the levels to load, the next ones first. In the masters mode, those are the masters' levels, and the regular ones have to wait.
    /// </summary>
    private List<int> LevelsInTheirOrder(int normalAttempts, int nelvoMastersAttempts)
    {
        var (regular, masters) =
            (levelProgressService.GetRequiredLevelsRegular(normalAttempts), levelProgressService.GetRequiredLevelsNelvoMaster(nelvoMastersAttempts));
        return contentBlockService.IsAlreadyEnteredEGT ? [.. masters, .. regular] : [.. regular, .. masters];
    }

    /// <summary>
    /// The arms are tried in order, so the end of content wins over the levels remaining. With 3 or
    /// more left the request is (1, -1), with 2 left it is (1, 0) and with 1 left (0, 0).
    /// </summary>
    private List<int> GetListOfLevelsToAssetsPreload() =>
        [.. _isDayNext ? levelProgressService.GetRequiredLevelsDailyQuest(CurrentlySelectedDailyDate) : [], .. contentBlockService switch
        {
            { IsEndOfContent: true } => levelProgressService.GetRequiredLevelsIds(0, 1),
            { LevelsRemainingUntilEGT: >= 3 } => levelProgressService.GetRequiredLevelsIds(1, -1),
            { LevelsRemainingUntilEGT: var left } => levelProgressService.GetRequiredLevelsIds(left - 1, 0),
        }];

    /// <summary>
    /// Distinct is needed because ToDictionary throws on a repeated key. A level that isn't in
    /// memory, or is another kind of board, gets null.
    /// </summary>
    private Dictionary<int, HoleGameBoardLayoutData?> Layouts(List<int> ids) =>
        ids.Distinct().ToDictionary(static id => id, id => GetBoardLayout(id) as HoleGameBoardLayoutData);

    private void DownloadLevelsForOfflineMode()
    {
        if (!offlineService.IsEnable)
            return;
        var (regular, masters) = levelStateService.CalculateOfflineLevelDistribution(PlayerData.Progress);
        if (regular < 1 && masters < 1)
            return;
        var ids = levelProgressService.GetRequiredLevelsIds(regular, masters);
        DownloadOfflineLevelsAsync(ids).Forget();
        holeGameAssetsPreloadService.DownloadLevelsDependencies(Layouts(ids), Shutdown).Forget();
    }

    /// <summary>Downloads one after the other with pauses, since the player plays at the same time. A new round replaces the one before.</summary>
    private async Task DownloadOfflineLevelsAsync(List<int> ids)
    {
        StopOfflineDownload();
        _cancellationTokenSource = new CancellationTokenSource();
        // The token is kept in a local variable because the next round replaces the field.
        // GetSingleLevel doesn't take it, so a level that is already being loaded is finished
        // before a cancelled round ends.
        var token = _cancellationTokenSource.Token;
        try
        {
            foreach (var id in ids)
            {
                token.ThrowIfCancellationRequested();
                await GetSingleLevel(id, logger: null);
                await Wait.Seconds(DelayBetweenLevelDownloads, token);
            }
        }
        catch (OperationCanceledException) { }
    }

    private void StopOfflineDownload()
    {
        _cancellationTokenSource?.Cancel();
        _cancellationTokenSource?.Dispose();
        _cancellationTokenSource = null;
    }

    private void RememberDownloaded(int levelId)
    {
        // The new id may close a gap, so the count has to be worked out again.
        _consecutiveIsCached = false;
        _downloadedLevelIds.Add(levelId);
        SaveDownloadedLevelIds().Forget();
    }

    private async Task LoadDownloadedLevelIds()
    {
        try
        {
            var stored = await offlineStorageService.GetDataAsync<DownloadedLevelIdsData>(OfflineStorageType.DownloadedLevelIds);
            _downloadedLevelIds.UnionWith(stored?.LevelIds ?? []);
            if (_downloadedLevelIds.Count > 0)
                return;
            // Nothing was stored, so the ids are taken from the cached levels instead and saved
            // for the next time.
            _downloadedLevelIds = [.. levelDataService.GetAllCachedLevelIds()];
            if (_downloadedLevelIds.Count > 0)
                await SaveDownloadedLevelIds();
        }
        catch (Exception error)
        {
            logger.Error($"Failed to load downloaded level IDs: {error}");
            _downloadedLevelIds = [.. levelDataService.GetAllCachedLevelIds()];
        }
    }

    private async Task SaveDownloadedLevelIds()
    {
        try
        {
            await offlineStorageService.SaveDataAsync(
                OfflineStorageType.DownloadedLevelIds, new DownloadedLevelIdsData { LevelIds = [.. _downloadedLevelIds] });
        }
        catch (Exception error)
        {
            logger.Error($"Failed to save downloaded level IDs: {error}");
        }
    }
}
