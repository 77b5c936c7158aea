using System.Diagnostics.CodeAnalysis;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Streaks;

/// <summary>The boosters that a step of the streak puts onto the next board.</summary>
public sealed record LevelWinStreakStep(List<PreBoosterKind> PreBoosters);

/// <summary>The streak that fills the next board with presents.</summary>
public interface ILevelWinStreakService
{
    /// <summary>The progress when the level began.</summary>
    int InitialProgress { get; set; }
    int FeatureUnlockLevel { get; }

    /// <summary>How many wins in a row count: 3 or 5.</summary>
    int MaxSteps { get; }
    void IncrementStep();

    /// <summary>A loss would cost the player a streak.</summary>
    bool HasRewardsToLoose();
    void ResetProgress();
    int GetCurrentStep();
    bool GetFeatureActiveState();
    bool GetFeatureUnlockedState();
    bool HasTutorialBeenShown();
    void SetTutorialShownState(bool isShown);

    /// <summary>Does nothing while it is locked.</summary>
    void SetStep(int step);
    void ValidateActiveStatusOnProgressUpdated();

    /// <summary>The first step first.</summary>
    List<LevelWinStreakStep> GetStepRewards();

    /// <summary>Gets the boosters that the streak brings into the next level.</summary>
    bool TryGetExistentCurrentReward([NotNullWhen(true)] out LevelWinStreakStep? step);
}

/// <summary>The presents of the streak lie on the board.</summary>
public sealed class LevelWinStreakItemsCreatedSignal : Signal;
