using Analytics.GameStats;
using Data.DataBaseNS;
using Modules.Level.Scripts.Stats;

namespace Levels.Difficulty;

/// <summary>Reports how hard the level is that the player is about to begin.</summary>
public sealed class LevelDifficultyStatSender(ILevelDifficultyService levelDifficultyService, LevelAnalyticsService levels)
{
    /// <param name="isRvEligible">A video is offered as well.</param>
    public void SendPreBoosterPopUpOpened(bool isRvEligible)
    {
        var difficulty = levelDifficultyService.GetLevelDifficultyForProgress();
        levels.SendPreBoosterPopUpOpenedStat(difficulty, isRvEligible);
        GameStatsManager.PreBoosterPopUpOpened(PlayerData.Progress, difficulty, isRvEligible);
    }
}
