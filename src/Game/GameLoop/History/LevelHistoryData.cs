using Core;
using Core.Event;
using Data.DataBaseNS.RemoteDataNS;
using DefaultNamespace;
using Nelvora.Core;
using Nelvora.Game.GameLoop;

namespace Data.DataBaseNS;

/// <summary>Remembers which level runs and how the last ones ended.</summary>
[LoadedAtStart(39)]
public sealed class LevelHistoryData : BaseData<LevelHistoryDataModel, LevelHistoryData>, RemoteDataParser
{
    private const int MostKept = 11, HardcoreProgress = 9, HardcoreSeconds = 650;

    private static List<LevelHistory> Entries => Instance.model.levelHistories;

    public static void AddToLevelHistory(LevelEntranceDetails details)
    {
        if (Entries.Count >= MostKept)
            Entries.RemoveAt(Entries.Count - 1);
        Entries.Insert(0, new LevelHistory { gameState = details.gameState, startDateTime = DeviceClock.Now, progress = PlayerData.Progress });
        SaveData();
    }

    public static void RemoveLast()
    {
        if (Entries.Count > 0)
            Entries.RemoveAt(0);
        SaveData();
    }

    /// <summary>Without any history, returns a won level, since no level can have been lost.</summary>
    public static LevelHistory GetLastLevelHistory() => Entries.Count > 0
        ? Entries[0]
        : new LevelHistory { levelState = LevelState.LevelWon, gameState = GameState.NORMALSEQUENCE, startDateTime = DeviceClock.Now };

    public static void SetLevelStateOfLastLevelHistory(LevelState levelState)
    {
        GetLastLevelHistory().levelState = levelState;
        SaveData();
    }

    public static void OnLevelWin(LevelWinParams levelWinParams)
    {
        if (Entries.Count == 0 || DeviceClock.Now.Since(Entries[0].startDateTime).TotalSeconds is not (> 0 and var seconds))
            return;
        Instance.model.totalDurationsOfTheLevelsThatPlayerWin += (int)seconds;
        SaveData();
    }

    /// <summary>True for players who have already spent much time in the game when they win the tenth level: they like it hard.</summary>
    public static bool LikesItHard => GetLastLevelHistory() is { progress: HardcoreProgress, gameState: GameState.NORMALSEQUENCE }
        && Instance.model.totalDurationsOfTheLevelsThatPlayerWin > HardcoreSeconds;
}
