/*
 * Keeps two counts of wins in a row: a step that picks the presents for the next level, and a
 * general count with neither an unlock level nor an upper limit. Both live in static data models
 * and are written out with SaveData. Once authentication has finished, InitializeConfig reads the
 * unlock level, clears both counts if the last level was abandoned, checks the unlock and then
 * clamps the step, in this order. Callers move the step with IncrementStep, SetStep and
 * ResetProgress, and get its presents from TryGetExistentCurrentReward.
 */
using System.Diagnostics.CodeAnalysis;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Wins in a row bring presents into the next level, up to a highest step. Giving up a level ends the streak.</summary>
public sealed class LevelWinStreakService(
    IPlayerProgress progress, IConfigDefaultsService toggles, ILevelRecoveryModeStateProvider recovery, IReadOnlyConfigurationResolver configuration,
    ILogger logger)
    : GameService, ILevelWinStreakService, IGeneralLevelWinStreakService
{
    private const int UsualUnlockLevel = 55;
    private const PreBoosterKind Lightning = PreBoosterKind.Lightning, Hourglass = PreBoosterKind.Hourglass, XpExtra = PreBoosterKind.XpExtra;

    /// <summary>
    /// A step lists everything it brings, not what it adds to the step before. GetStepRewards hands
    /// out these static lists without a copy, so a caller that altered one would alter it for
    /// everybody.
    /// </summary>
    private static readonly List<LevelWinStreakStep> ThreeSteps =
        [new([Lightning, Hourglass]), new([Lightning, Lightning, Hourglass, Hourglass]), new([Lightning, Lightning, Hourglass, Hourglass, XpExtra])];

    private static readonly List<LevelWinStreakStep> FiveSteps =
    [
        new([Lightning]), new([Lightning, Hourglass]), new([Lightning, Lightning, Hourglass]),
        new([Lightning, Lightning, Hourglass, Hourglass]), new([Lightning, Lightning, Hourglass, Hourglass, XpExtra]),
    ];

    public int InitialProgress { get; set; }
    int IGeneralLevelWinStreakService.InitialProgress { get; set; }
    public int FeatureUnlockLevel { get; private set; } = UsualUnlockLevel;
    public int MaxSteps => GetStepRewards().Count;

    private static LevelWinStreakDataModel Data => LevelWinStreakData.Instance.model;
    private static GeneralLevelWinStreakDataModel General => GeneralLevelWinStreakData.Instance.model;

    /// <summary>Levels are counted from 1.</summary>
    private int ConvertedProgress => progress.GetProgress + 1;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(InitializeConfig);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Goes by InitialProgress, which is set from outside, and not by the current step.
    /// </summary>
    public bool HasRewardsToLoose() => Data.IsUnlocked && InitialProgress > 0;
    public void ResetProgress() => SetStep(0);
    public int GetCurrentStep() => Data.CurrentStep;
    public bool GetFeatureActiveState() => Data.IsActive;
    public bool GetFeatureUnlockedState() => Data.IsUnlocked;
    public bool HasTutorialBeenShown() => Data.HasTutorialBeenShown;
    /// <summary>
    /// Steps count from 1 but the list from 0, so step 1 gives the first entry. Step 0 asks for
    /// index -1, for which ElementAtOrDefault gives null, so there is no reward.
    /// </summary>
    public bool TryGetExistentCurrentReward([NotNullWhen(true)] out LevelWinStreakStep? step) =>
        (step = Data.IsUnlocked ? GetStepRewards().ElementAtOrDefault(Data.CurrentStep - 1) : null) != null;

    public List<LevelWinStreakStep> GetStepRewards() => toggles.GetToggle("qv_streak_five") ? FiveSteps : ThreeSteps;

    /// <summary>The win that unlocks it doesn't count yet.</summary>
    public void IncrementStep()
    {
        // With unlock level 55 and GetProgress at 53, ConvertedProgress is 54 and 54 + 1 equals
        // 55, so this win leaves the step alone.
        if (ConvertedProgress + 1 != FeatureUnlockLevel)
            SetStep(Data.CurrentStep + 1);
    }

    public void SetStep(int step)
    {
        if (!Data.IsUnlocked)
            return;
        // The highest step depends on a toggle. If five steps have become three, a stored 5 turns
        // into 3 when InitializeConfig sets the step again.
        Data.CurrentStep = Math.Clamp(step, 0, MaxSteps);
        LevelWinStreakData.SaveData();
    }

    public void SetTutorialShownState(bool isShown)
    {
        Data.HasTutorialBeenShown = isShown;
        LevelWinStreakData.SaveData();
    }

    public void ValidateActiveStatusOnProgressUpdated()
    {
        Data.IsActive = toggles.GetToggle("level_streak_280");
        Data.IsUnlocked = Data.IsActive && ConvertedProgress >= FeatureUnlockLevel;
        // Written directly, because SetStep returns without a change while the feature is locked.
        if (!Data.IsUnlocked)
            Data.CurrentStep = 0;
        LevelWinStreakData.SaveData();
    }

    int IGeneralLevelWinStreakService.GetGeneralLevelWinStreak() => General.GeneralLevelWinStreak;
    void IGeneralLevelWinStreakService.IncrementStep() => SetGeneral(General.GeneralLevelWinStreak + 1);
    void IGeneralLevelWinStreakService.ResetProgress() => SetGeneral(0);

    private static void SetGeneral(int wins)
    {
        General.GeneralLevelWinStreak = wins;
        GeneralLevelWinStreakData.SaveData();
    }

    private void InitializeConfig()
    {
        InitializeUnlockLevel();
        ValidateCurrentStepOnProgressUpdated();
        ValidateActiveStatusOnProgressUpdated();
        SetStep(Data.CurrentStep);
    }

    private void InitializeUnlockLevel()
    {
        var streak = configuration.AdminConfiguration?.HoleGameSettings?.BubbleStreak;
        // Without a match, FirstOrDefault gives an empty pair whose Value is null. Missing
        // settings and a missing entry therefore both end at the usual level.
        var presents = streak?.FirstOrDefault(static present => present.Key != PreBoosterKind.None).Value;
        if (presents == null)
            logger.Error("BubbleStreak configuration is null, setting default unlock level" + (streak == null ? "." : ""));
        FeatureUnlockLevel = presents?.UnlockLevel ?? UsualUnlockLevel;
    }

    /// <summary>A player who left a level by closing the game has lost the streak.</summary>
    private void ValidateCurrentStepOnProgressUpdated()
    {
        if (LevelHistoryData.GetLastLevelHistory() is { gameState: GameState.NORMALSEQUENCE } last && last.WasLeft(recovery))
        {
            // Not saved here: InitializeConfig calls ValidateActiveStatusOnProgressUpdated next,
            // and that saves the step.
            Data.CurrentStep = 0;
            SetGeneral(0);
        }
    }
}
