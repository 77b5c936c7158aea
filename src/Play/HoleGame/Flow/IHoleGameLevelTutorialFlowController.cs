namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>Leads a new player through the first level.</summary>
public interface IHoleGameLevelTutorialFlowController
{
    /// <summary>Goals are still being explained.</summary>
    bool ShouldShowGoalFtue { get; }
}
