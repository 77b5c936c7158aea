using Core.Event;
using Core.Signal;
using Data.SharedData.Levels;
using FeatureToggles.Runtime;
using Levels.FileSource;
using Levels.Signals;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Levels;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.OfflineMode;
using TimeProvider = Core.TimeProvider;

namespace Levels;

/// <summary>Turns the numbers of boards into boards, keeps them, and fetches those of later levels ahead of time.</summary>
public sealed partial class LevelService : ILevelService, IRecoveryLevelService, IDisposable
{
    private const string MissingLevels = "missing_levels";

    private readonly ILogger _logger;
    private readonly LevelProgressService _levelProgressService;
    private readonly LevelDataService _levelDataService;
    private readonly IHoleGameConfiguration _holeGameConfiguration;
    private readonly IConfigDefaultsService _configDefaultsService;
    private readonly ILevelStateService _levelStateService;
    private readonly IGameShutdownCancellationTokenProvider _gameShutdownCancellationTokenProvider;
    private readonly IHoleGameAssetsPreloadService _holeGameAssetsPreloadService;
    private readonly IContentBlockService _contentBlockService;
    private readonly IOfflineService _offlineService;
    private readonly IOfflineStorageService _offlineStorageService;
    private readonly ILevelBackupService _levelBackupService;
    private readonly IDailyPuzzleController? _dailyPuzzleController;

    private readonly List<IBoardLayoutDataSerializer> _versionSerializerList;
    private readonly LevelBuildInSource _levelBuildInSource = new();
    private readonly Dictionary<int, IBoardLayoutData> _levels = [];

    /// <summary>Loads that still run when the game ends find nobody to tell.</summary>
    private bool _isOver;

    public LevelService(
        ILogger logger, LevelProgressService levelProgressService, LevelDataService levelDataService, IHoleGameConfiguration holeGameConfiguration,
        IConfigDefaultsService configDefaultsService, ILevelStateService levelStateService,
        IGameShutdownCancellationTokenProvider gameShutdownCancellationTokenProvider, IHoleGameAssetsPreloadService holeGameAssetsPreloadService,
        IContentBlockService contentBlockService, IOfflineService offlineService, IOfflineStorageService offlineStorageService,
        ILevelBackupService levelBackupService, IDailyPuzzleController? dailyPuzzleController = null)
    {
        (_logger, _levelProgressService, _levelDataService, _holeGameConfiguration) = (logger, levelProgressService, levelDataService, holeGameConfiguration);
        (_configDefaultsService, _levelStateService, _contentBlockService) = (configDefaultsService, levelStateService, contentBlockService);
        (_gameShutdownCancellationTokenProvider, _holeGameAssetsPreloadService) = (gameShutdownCancellationTokenProvider, holeGameAssetsPreloadService);
        (_offlineService, _offlineStorageService, _levelBackupService, _dailyPuzzleController) = (offlineService, offlineStorageService, levelBackupService, dailyPuzzleController);
        _versionSerializerList = [new HoleGameLayoutDataSerializer(logger, minVersion: 1, maxVersion: 2)];
        EventManager.LevelStartEvent += CallOnLevelStart;
        SignalBus.Get<LevelsDataFetchedSignal>().Subscribe(OnLevelsDataFetched);
        SignalBus.Get<LevelProgressServiceInitializedSignal>().Subscribe(OnLevelProgressServiceInitialized);
        LoadDownloadedLevelIds().Forget();
    }

    public event Action<IBoardLayoutData>? OnLevelDownloaded;

    public DateTime CurrentlySelectedDailyDate => SignalBus.Get<OnDailyDateTimeChangedSignal>().GetLast(TimeProvider.Current.Now);

    public IBoardLayoutData? GetBoardLayout(int id) => _levels.GetValueOrDefault(id);
    public bool TryGetBoard(int id, out IBoardLayoutData? board) => _levels.TryGetValue(id, out board);

    public IBoardLayoutData? GetBoard(int id)
    {
        if (!_levels.TryGetValue(id, out var board))
            _logger.Error($"Level {id} not found in loaded levels", "LevelService.GetBoard");
        return board;
    }

    /// <summary>The loaded boards stay.</summary>
    public void Deinitialize()
    {
        _isOver = true;
        EventManager.LevelStartEvent -= CallOnLevelStart;
        SignalBus.Get<LevelsDataFetchedSignal>().Unsubscribe(OnLevelsDataFetched);
        SignalBus.Get<LevelProgressServiceInitializedSignal>().Unsubscribe(OnLevelProgressServiceInitialized);
        StopOfflineDownload();
    }

    public void Dispose() => Deinitialize();

    public List<int> GetBoardIdsForCurrentAttempt(GameState gameState, INelvoMasterProgressService nelvoMasterProgressService) =>
        (nelvoMasterProgressService.HasJoined(), gameState) switch
        {
            (true, GameState.NORMALSEQUENCE) => _levelProgressService.GetRequiredLevelsNelvoMaster(0),
            (_, GameState.DAILYQUEST) => _levelProgressService.GetRequiredLevelsDailyQuest(CurrentlySelectedDailyDate),
            _ => _levelProgressService.GetRequiredLevelsRegular(0),
        };

    private void CallOnLevelStart(LevelEntranceDetails details) => DownloadLevelsForFutureAttemptsAsync(3, 3).Forget();

    private void OnLevelsDataFetched(LevelStateData data)
    {
        if (_levelProgressService.IsInitialized)
            DownloadAll(data);
    }

    private void OnLevelProgressServiceInitialized()
    {
        if (_levelStateService is { SegmentedLevelsEnabled: true, LevelStateData: { } data })
            DownloadAll(data);
    }

    private void DownloadAll(LevelStateData? data) =>
        DownloadLevelsForFutureAttemptsAsync(data?.ProgressionLevels?.Count ?? 0, data?.NelvoMasterLevels?.Count ?? 0).Forget();
}
