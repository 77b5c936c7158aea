using Data.SharedData.Levels;
using Nelvora.Core;
using Nelvora.Game.Masters;

namespace Levels;

/// <summary>The boards in memory: which ones the next attempt needs, and whether it can begin.</summary>
public interface ILevelService
{
    DateTime CurrentlySelectedDailyDate { get; }
    IBoardLayoutData? GetBoard(int id);
    bool TryGetBoard(int id, out IBoardLayoutData? board);

    /// <summary>Fetches the next level and as many more as are asked for, the next one first.</summary>
    Task<bool> DownloadLevelsForFutureAttemptsAsync(int normalAttempts, int nelvoMastersAttempts);
    List<int> GetBoardIdsForCurrentAttempt(GameState gameState, INelvoMasterProgressService nelvoMasterProgressService);
    void Deinitialize();
    event Action<IBoardLayoutData>? OnLevelDownloaded;

    /// <summary>If a new download can't help, a popup asks the player to update the game.</summary>
    (bool valid, bool compatibilityPopupOpened, int boardId, string cause) AreBoardsValidForNextAttempt(
        GameState gameState, INelvoMasterProgressService nelvoMasterProgressService);

    /// <summary>Whether a player outside the masters mode can play the next level now.</summary>
    bool CanBeginNextLevel { get; }

    /// <summary>How many of the next levels are here already.</summary>
    int ConsecutiveAvailableLevelsCount { get; }
}

/// <summary>Reads a level from the text that was saved with an interrupted game.</summary>
public interface IRecoveryLevelService
{
    Task<IBoardLayoutData?> GetBoardLayoutData(int levelId, string? levelJsonString, ILogger? logger);
}
