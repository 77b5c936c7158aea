using Data.DataBaseNS;
using Modules.Level.Scripts;
using Nelvora.Core;

/// <summary>A daily level leaves the player's own row of levels as it is.</summary>
public sealed class DailyPuzzleProgressionStrategy : IProgressionLevelStrategy
{
    public GameState GameState => GameState.DAILYQUEST;
    public string GetProgressionType() => "dailypuzzle";
    public int GetProgressionLevel() => PlayerData.Progress;
}
