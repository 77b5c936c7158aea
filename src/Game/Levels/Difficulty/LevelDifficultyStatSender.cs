using Analytics.GameStats;
using Data.DataBaseNS;
using Modules.Level.Scripts.Stats;
using Nelvora.Core.StartUp;

namespace Levels.Difficulty;

/// <summary>Reports how hard the level is that the player is about to begin.</summary>
public sealed class LevelDifficultyStatSender(ILevelDifficultyService levelDifficultyService)
{
    /// <param name="isRvEligible">A video is offered as well.</param>
    public void SendPreBoosterPopUpOpened(bool isRvEligible)
    {
        var difficulty = levelDifficultyService.GetLevelDifficultyForProgress();
        ServiceLocator.Get<LevelAnalyticsService>()?.SendPreBoosterPopUpOpenedStat(difficulty, isRvEligible);
        GameStatsManager.PreBoosterPopUpOpened(PlayerData.Progress, difficulty, isRvEligible);
    }
}
