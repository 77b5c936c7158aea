/*
 * Holds the loaded boards in _levels and connects the service to the game's events.
 * InitializeAsync starts listening and loads the remembered ids; from then on, a level start or a
 * new list of levels starts a round of downloads. A list that arrives before the progress service
 * is ready is picked up when that service sends its own signal. Deinitialize ends the listening
 * and the background download and sets _isOver, after which GetSingleLevel returns false.
 */
using Core.Event;
using Core.Signal;
using Data.SharedData.Levels;
using FeatureToggles.Runtime;
using Levels.FileSource;
using Levels.Signals;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Levels;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.OfflineMode;

namespace Levels;

/// <summary>Turns the numbers of boards into boards, keeps them until their level is won, and fetches those of later levels ahead of time.</summary>
public sealed partial class LevelService(
    ILogger logger, LevelProgressService levelProgressService, LevelDataService levelDataService,
    ILevelContent levelContent, IConfigDefaultsService configDefaultsService, ILevelStateService levelStateService,
    IGameShutdownCancellationTokenProvider gameShutdownCancellationTokenProvider,
    IHoleGameAssetsPreloadService holeGameAssetsPreloadService, IContentBlockService contentBlockService,
    IOfflineService offlineService, IOfflineStorageService offlineStorageService,
    ILevelBackupService levelBackupService, IDailyPuzzleController? dailyPuzzleController = null)
    : ILevelService, IRecoveryLevelService, IService, IDisposable
{
    /// <summary>Why an attempt can't begin.</summary>
    public const string UnreadableLevel = "serialization_invalid";
    private const string MissingLevels = "missing_levels", MissingSource = "missing_source";

    private readonly Listeners _signals = new();
    /// <summary>
    /// A format is read only if it falls in a serializer's range, so a new one needs an entry here
    /// or a wider range.
    /// </summary>
    private readonly List<IBoardLayoutDataSerializer> _versionSerializerList =
        [new HoleGameLayoutDataSerializer(logger, minVersion: 1, maxVersion: 2)];
    private readonly LevelBuildInSource _levelBuildInSource = new();
    private readonly Dictionary<int, IBoardLayoutData> _levels = [];
    /// <summary>
    /// The levels that were next at the last level start. ForgetWonLevels compares them with those
    /// needed now.
    /// </summary>
    private List<int> _lastPlayed = [];

    /// <summary>True if the game has ended. Loads that still run then must not report anything.</summary>
    private bool _isOver;

    /// <summary>
    /// Also sent for a board whose contents aren't valid, so its arrival alone doesn't mean that
    /// the level can be played.
    /// </summary>
    public event Action<IBoardLayoutData>? OnLevelDownloaded;

    public DateTime CurrentlySelectedDailyDate => SignalBus.Get<OnDailyDateTimeChangedSignal>().SelectedDay;

    public Task InitializeAsync()
    {
        EventManager.LevelStartEvent += CallOnLevelStart;
        _signals.Listen<LevelsDataFetchedSignal>(OnLevelsDataFetched);
        _signals.Listen<LevelProgressServiceInitializedSignal>(OnLevelProgressServiceInitialized);
        LoadDownloadedLevelIds().Forget();
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        Deinitialize();
        return Task.CompletedTask;
    }

    public IBoardLayoutData? GetBoardLayout(int id) => _levels.GetValueOrDefault(id);
    public bool TryGetBoard(int id, out IBoardLayoutData? board) => _levels.TryGetValue(id, out board);

    public IBoardLayoutData? GetBoard(int id)
    {
        if (!_levels.TryGetValue(id, out var board))
            logger.Error($"Level {id} not found in loaded levels", "LevelService.GetBoard");
        return board;
    }

    /// <summary>The loaded boards stay.</summary>
    public void Deinitialize()
    {
        // Set first, so loads that end during the shutdown stay quiet. Nothing sets it back, so
        // GetSingleLevel loads nothing afterwards.
        _isOver = true;
        EventManager.LevelStartEvent -= CallOnLevelStart;
        _signals.End();
        StopOfflineDownload();
    }

    public void Dispose() => Deinitialize();

    /// <summary>
    /// A player who has joined the masters gets their levels only in the normal sequence. The daily
    /// quest gives the day's levels with or without joining, and all other cases give the regular
    /// ones.
    /// </summary>
    public List<int> GetBoardIdsForCurrentAttempt(GameState gameState, INelvoMasterProgressService nelvoMasterProgressService) =>
        (nelvoMasterProgressService.HasJoined(), gameState) switch
        {
            (true, GameState.NORMALSEQUENCE) => levelProgressService.GetRequiredLevelsNelvoMaster(0),
            (_, GameState.DAILYQUEST) => levelProgressService.GetRequiredLevelsDailyQuest(CurrentlySelectedDailyDate),
            _ => levelProgressService.GetRequiredLevelsRegular(0),
        };

    private void CallOnLevelStart(LevelEntranceDetails details)
    {
        ForgetWonLevels();
        DownloadLevelsForFutureAttemptsAsync(3, 3).Forget();
    }

    /// <summary>A won level may come again, as one of the masters' or of a day.</summary>
    private void ForgetWonLevels()
    {
        // If 11 was next at the last start and is tried again, it is still required and stays.
        // Once it is won and the list begins at 12, it is removed, unless a daily level has the
        // same id.
        foreach (var won in _lastPlayed.Except([.. levelProgressService.GetRequiredLevelsIds(3, 3), .. DailyLevels()]))
            _levels.Remove(won);
        _lastPlayed = levelProgressService.GetRequiredLevelsIds(0, 0);
    }

    private void OnLevelsDataFetched(LevelStateData data)
    {
        // Before that, the download is left to OnLevelProgressServiceInitialized, which starts it
        // if segmented levels are on and the data is there.
        if (levelProgressService.IsInitialized)
            DownloadAll(data);
    }

    private void OnLevelProgressServiceInitialized()
    {
        if (levelStateService is { SegmentedLevelsEnabled: true, LevelStateData: { } data })
            DownloadAll(data);
    }

    /// <summary>
    /// A missing list counts as 0 attempts.
    /// </summary>
    private void DownloadAll(LevelStateData? data) =>
        DownloadLevelsForFutureAttemptsAsync(data?.ProgressionLevels?.Count ?? 0, data?.NelvoMasterLevels?.Count ?? 0).Forget();
}
