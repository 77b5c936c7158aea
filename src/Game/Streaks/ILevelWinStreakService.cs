using Nelvora.Core.Signals;

namespace Nelvora.Game.Streaks;

/// <summary>The streak that fills the next board with presents.</summary>
public interface ILevelWinStreakService
{
    bool GetFeatureActiveState();
    bool GetFeatureUnlockedState();

    /// <summary>How many wins in a row count: 3 or 5.</summary>
    int MaxSteps { get; }
    int InitialProgress { get; set; }

    /// <summary>A loss would cost the player a streak.</summary>
    bool HasRewardsToLoose();
    void IncrementStep();
    void ResetProgress();
    int GetCurrentStep();
    void ValidateActiveStatusOnProgressUpdated();

    /// <summary>The player has been told what the streak is.</summary>
    bool HasTutorialBeenShown();
    void SetTutorialShownState(bool value);
}

/// <summary>The presents of the streak lie on the board.</summary>
public sealed class LevelWinStreakItemsCreatedSignal : Signal;
