/*
 * Loads single levels and turns their JSON into boards. GetSingleLevel lets one load per level
 * run, FindBoard tries the cache, the source and the backup in turn, and Store puts the result
 * into _levels and tells the listeners. A null board means that no text was found, while a board
 * with IsSerializationInvalid means that there was text that couldn't be read; FindBoard relies on
 * that difference.
 */
using Data.SharedData.Levels;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Serialization;
using Newtonsoft.Json;

namespace Levels;

public sealed partial class LevelService
{
    private readonly Dictionary<int, TaskCompletionSource<bool>> _levelsBeingLoaded = [];

    /// <summary>Levels that were downloaded but couldn't be read. They are downloaded again each time, since the next copy may be intact.</summary>
    private readonly HashSet<int> _unreadableLevels = [];

    /// <summary>An unreadable level gives a board that says so.</summary>
    public async Task<IBoardLayoutData?> GetBoardLayoutData(int levelId, string? levelJsonString, ILogger? logger)
    {
        if (string.IsNullOrEmpty(levelJsonString))
        {
            logger?.Error($"Level JSON for level {levelId} is null or empty.", "Level JSON");
            return null;
        }
        try
        {
            // Parsing runs off the calling thread. A shutdown ends the wait with a cancellation,
            // which the catch turns into an unreadable board, and _isOver keeps that out of the
            // log.
            var data = await Task.Run(() => JsonConvert.DeserializeObject<HoleGameLevelData>(levelJsonString))
                .WaitAsync(gameShutdownCancellationTokenProvider.Token);
            return Deserialize(levelId, data);
        }
        catch (Exception error)
        {
            if (!_isOver)
                logger?.Exception(error, "Level JSON");
            return new HoleGameBoardLayoutData { IsSerializationInvalid = true };
        }
    }

    /// <summary>
    /// Loads a level from the device, or else from the source of levels. If both fail, another level takes its place.
    /// No level is loaded twice at the same time.
    /// </summary>
    private async Task<bool> GetSingleLevel(int levelId, ILogger? logger)
    {
        if (_isOver)
            return false;
        if (_levels.TryGetValue(levelId, out var known) && known.ContentsValid)
            return true;
        // A loop, not a single check: after a failed load several waiting callers go on, the first
        // starts a new load, and the others must find that one. Without the loop, their Add would
        // throw on the same key.
        while (_levelsBeingLoaded.TryGetValue(levelId, out var running))
        {
            if (await running.Task)
                return true;
        }
        var levelLoadCompletionSource = new TaskCompletionSource<bool>();
        _levelsBeingLoaded.Add(levelId, levelLoadCompletionSource);
        var loadResult = false;
        try
        {
            loadResult = await FindBoard(levelId, logger) is { } board && Store(levelId, board);
        }
        catch (Exception error)
        {
            if (!_isOver)
                logger?.Error($"Issue while loading level {levelId}. {error}");
        }
        finally
        {
            // The entry has to go before SetResult, which may run waiting callers at once: they
            // would find the finished task again and loop on its false result.
            _levelsBeingLoaded.Remove(levelId);
            levelLoadCompletionSource.SetResult(loadResult);
        }
        return loadResult;
    }

    private async Task<IBoardLayoutData?> FindBoard(int levelId, ILogger? logger)
    {
        var board = await LoadDeserializedLevel(levelId, useCache: true, logger);
        if (_isOver)
            return null;
        if (board is null or { IsSerializationInvalid: true })
            board = await LoadDeserializedLevel(levelId, useCache: false, logger);
        // Also true for a good board, but it counts only if no readable board is found in the end.
        // An unreadable cached copy followed by no fresh one counts as missing.
        var isUnreadable = board != null;
        // A level that comes over the air may only be late. Without that, an older game doesn't have each level that a newer backend lists.
        if (board is { IsSerializationInvalid: true } || board == null && !configDefaultsService.GetToggle("ota_levels_on"))
            board = await LoadBackupLevel(levelId, logger);
        if (board is { IsSerializationInvalid: false })
        {
            _unreadableLevels.Remove(levelId);
            return board;
        }
        if (isUnreadable)
            _unreadableLevels.Add(levelId);
        return null;
    }

    private bool Store(int levelId, IBoardLayoutData board)
    {
        // A board with invalid contents is stored too, so FaultOf can look at it, but
        // GetSingleLevel doesn't count it as loaded and tries again next time.
        _levels[levelId] = board;
        if (board.ContentsValid)
            RememberDownloaded(levelId);
        OnLevelDownloaded?.Invoke(board);
        return board.ContentsValid;
    }

    private async Task<IBoardLayoutData?> LoadDeserializedLevel(int levelId, bool useCache, ILogger? logger) =>
        await GetBoardLayoutData(levelId, await levelDataService.LoadLevel(levelId, useCache), logger);

    private async Task<IBoardLayoutData?> LoadBackupLevel(int levelId, ILogger? logger) =>
        await levelBackupService.LoadBackupLevel(levelId) is { } text ? await GetBoardLayoutData(levelId, text, logger) : null;

    private IBoardLayoutData Deserialize(int levelId, HoleGameLevelData? data)
    {
        var format = data?.FormatVersion ?? throw new InvalidDataException($"level {levelId} is empty");
        var serializer = GetVersionSerializer(format) ?? throw new InvalidDataException($"level {levelId} has the unknown format {format}");
        serializer.UseIndexCreation = configDefaultsService.GetToggle("creation_index_board_parser");
        return serializer.Deserialize(levelId, data);
    }

    /// <summary>
    /// Both ends belong to the range: with a serializer for 1 to 2, format 2 is read and format 3
    /// gives null, on which Deserialize throws.
    /// </summary>
    private IBoardLayoutDataSerializer? GetVersionSerializer(int levelFormat) =>
        _versionSerializerList.Find(serializer => serializer.MinVersion <= levelFormat && levelFormat <= serializer.MaxVersion);
}
