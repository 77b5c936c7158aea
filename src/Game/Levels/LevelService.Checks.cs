/*
 * Decides whether the boards of the next attempt can be played, and names the cause if not.
 * FaultOf judges from the boards in memory and from the ids that loading has marked as unreadable;
 * its callers differ in which levels they ask about. For the daily quest,
 * AreBoardsValidForNextAttempt also starts reading the levels shipped with the game, and
 * DownloadLevelsTask waits for that work. _isDayNext, set in the same call, later adds the day's
 * levels to the asset preload.
 */
using Data.SharedData.Levels;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Core;
using Nelvora.Game.Masters;
using Newtonsoft.Json;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Levels;

/// <summary>Whether the next attempt can begin, and if not, why.</summary>
public sealed partial class LevelService
{
    /// <summary>Completes when the levels of the daily calendar are loaded.</summary>
    private Task _dailyLevels = Task.CompletedTask;
    private bool _isDayNext;

    public (bool valid, bool compatibilityPopupOpened, int boardId, string cause) AreBoardsValidForNextAttempt(
        GameState gameState, INelvoMasterProgressService nelvoMasterProgressService)
    {
        _isDayNext = gameState == GameState.DAILYQUEST;
        if (_isDayNext)
            _dailyLevels = PrepareDailyQuestLocalLevel();
        var ids = GetBoardIdsForCurrentAttempt(gameState, nelvoMasterProgressService);
        if (ids.Count == 0)
            return (false, false, 0, MissingLevels);
        // The first board with a fault ends the search, so boardId and cause describe that one
        // only. Id 0 goes with an empty list and with success.
        foreach (var id in ids)
        {
            if (FaultOf(id) is { } fault)
                return (false, fault.NeedsNewGame, id, fault.Cause);
        }
        return (true, false, 0, "");
    }

    /// <summary>
    /// Looks at the regular levels only, whatever mode is on. A missing or empty list counts as not
    /// ready.
    /// </summary>
    public bool CanBeginNextLevel =>
        levelProgressService.GetRequiredLevelsRegular(0) is { Count: > 0 } ids && ids.TrueForAll(id => FaultOf(id) == null);

    /// <summary>
    /// Checks only that the boards are in memory, exist in the source and have a supported version.
    /// Assets are not looked at, so this can be true while FaultOf still finds a cause.
    /// </summary>
    public bool HasLevelsForNextAttempt(GameState gameState, INelvoMasterProgressService nelvoMasterProgressService) =>
        GetBoardIdsForCurrentAttempt(gameState, nelvoMasterProgressService)
            .TrueForAll(id => _levels.TryGetValue(id, out var board) && board is { IsMissingInSource: false, IsVersionSupported: true });

    /// <summary>
    /// The order of the arms matters: an id without a board is unreadable if loading has marked it,
    /// and missing otherwise. Assets come last, because checking them takes a readable board of a
    /// supported version.
    /// </summary>
    private (string Cause, bool NeedsNewGame)? FaultOf(int id) => GetBoardLayout(id) switch
    {
        null when _unreadableLevels.Contains(id) => (UnreadableLevel, false),
        null or { IsMissingInSource: true } => (MissingSource, false),
        { IsSerializationInvalid: true } => (UnreadableLevel, true),
        { IsVersionSupported: false } => ("new_level_format", true),
        var board => EnsureLevelAssetsAreLoaded(id, board, out var errorReason, out var shouldSoftUpdate) ? null : (errorReason, shouldSoftUpdate),
    };

    private bool EnsureLevelAssetsAreLoaded(int levelId, IBoardLayoutData board, out string errorReason, out bool shouldSoftUpdate)
    {
        errorReason = "";
        shouldSoftUpdate = false;
        if (board is not HoleGameBoardLayoutData holeGame)
            return true;
        foreach (var item in holeGame.HoleGameLayout?.UsedItems ?? [])
        {
            // The version is settled before the assets, so an unsupported item is reported as such
            // even if it is also still loading. The first bad item ends the loop.
            shouldSoftUpdate = !holeGameAssetsPreloadService.IsItemVersionSupported(item);
            if (!shouldSoftUpdate && levelContent.IsAssetsValid(item))
                continue;
            errorReason = shouldSoftUpdate ? "items_version_not_supported"
                : holeGameAssetsPreloadService.IsAssetLoading(item) ? "items_didnt_load_yet" : "items_fail_to_load";
            // Most levels are looked at before anybody has fetched what is in them: then the next step does that.
            if (errorReason == "items_fail_to_load" && _levelsWithoutAssets.Contains(levelId))
                logger.Error($"Item: {item} at level: {levelId} assets couldn't load properly so level wont load.", "HoleConfiguration");
            return false;
        }
        if (levelContent.HasSurfaceMaterial(holeGame.HoleGameLayout?.ModularSurfaceData?.MaterialSurfaceId))
            return true;
        errorReason = "surface and default surface default dosen't load";
        return false;
    }

    /// <summary>The daily levels of all months, except for months that bring their own levels.</summary>
    private List<int> DailyLevels() => !configDefaultsService.GetToggle("new_daily_puzzle")
        ? levelProgressService.GetRequiredLevelsDailyQuest(CurrentlySelectedDailyDate)
        : [
            .. (dailyPuzzleController?.GetAllMonthsConfiguration() ?? [])
                .Where(static month => month.LevelAlgorithm != LevelAlgorithm.Vorlanda)
                .SelectMany(static month => month.Levels)
                .SelectMany(static day => day.LevelModel)
                .Select(static board => LevelIdParser.Parse(board.LevelId))];

    /// <summary>Daily levels are shipped with the game. One that can't be read is left out.</summary>
    private async Task PrepareDailyQuestLocalLevel()
    {
        foreach (var id in DailyLevels())
        {
            if (_levels.TryGetValue(id, out var known) && known.ContentsValid)
                continue;
            try
            {
                var board = Deserialize(id, JsonConvert.DeserializeObject<HoleGameLevelData>(await _levelBuildInSource.GetLevel(id) ?? ""));
                // TryAdd keeps a board that is already there, such as one stored while the text
                // was being read, and then no event is sent.
                if (_levels.TryAdd(id, board))
                    OnLevelDownloaded?.Invoke(board);
            }
            catch (Exception error)
            {
                logger.Info($"daily level {id} is left out: {error.Message}");
            }
        }
    }
}
