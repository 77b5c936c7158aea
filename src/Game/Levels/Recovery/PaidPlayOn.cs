using Data.DataBaseNS;
using Levels;
using Nelvora.Core.Signals;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>
/// Who has paid to play on is in the level again, but the disk knows of that only a moment later. If the game ends in between,
/// the level comes back as lost, and the coins come back with it.
/// </summary>
public sealed class PaidPlayOn(ILevelRecoveryModeStateProvider kept) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<LevelRecoverySnapShotSavedSignal>(OnLevelKept);
        Listen<LevelRecoverySnapShotSignal>(OnLevelRead);
        return Task.CompletedTask;
    }

    public static void Note(int coins)
    {
        LevelHistoryData.GetLastLevelHistory().coinsForPlayOn = coins;
        LevelHistoryData.SaveData();
    }

    private static void OnLevelKept(string status, string reason)
    {
        if (status == "ok" && LevelHistoryData.GetLastLevelHistory().coinsForPlayOn > 0)
            Note(0);
    }

    private void OnLevelRead()
    {
        if (LevelHistoryData.GetLastLevelHistory().coinsForPlayOn is not (> 0 and var coins))
            return;
        BaseData.SaveTogether(() =>
        {
            if (kept.LoadedSnapshot?.HoleGameRecoverySnapshotData?.LoseReason != null)
                PlayerData.Coin += coins;
            Note(0);
        });
    }
}
