using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.GameLoop.Restart;

namespace Nelvora.Game.GameLoop;

/// <summary>Restarts the game, and charges the cost of a level that was still running when the game last ended.</summary>
public sealed class GameManager : SceneSingleton<GameManager>
{
    public void RestartGame(string reason) => new RestartGameCommand(reason).Execute();

    protected override void OnWake() => InitializeLevelEventDependentSingletons();

    /// <summary>A level that still ran when the game ended is paid for now.</summary>
    private static void InitializeLevelEventDependentSingletons() => BaseData.SaveTogether(static () =>
    {
        var last = LevelHistoryData.GetLastLevelHistory();
        SignalBus.Get<LastLevelFoundSignal>().Invoke(last);
        if (last.levelState == LevelState.InLevel)
            LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelCancelled);
    });
}
