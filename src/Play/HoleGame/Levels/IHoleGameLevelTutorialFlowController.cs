namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>Leads a new player through the first levels.</summary>
public interface IHoleGameLevelTutorialFlowController
{
    /// <summary>Goals are still being explained.</summary>
    bool ShouldShowGoalFtue { get; }

    /// <summary>The hole grows for the first time.</summary>
    bool ShouldShowSizeIncreaseFtue { get; }

    /// <summary>The player has understood that.</summary>
    bool IsSizeIncreaseFtueCompleted { get; }
}
