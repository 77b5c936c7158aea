/*
 * Chooses and shows how a play button announces a hard level. The calculator turns the player's
 * situation and a LevelDifficulty into a state without touching any object. The view offers one
 * method for each look, and the adjuster moves the level's number and switches the texts beside
 * it. Nothing here links the three: a caller has to translate the state into calls on the other
 * two.
 */
using Nelvora.Core;
using Quillfen.ScenarioEditor;

namespace Levels.Difficulty;

public enum PlayButtonLevelDifficultyState { Default, LevelHard, LevelSuperHard, NelvoMasterHard, NelvoMasterSuperHard }

public static class LevelDifficultyPlayButtonStateCalculator
{
    /// <summary>
    /// Joining decides first: a joined player gets a NelvoMaster state even when all levels are
    /// completed. Only a player who has completed them without joining is forced to Default,
    /// whatever the difficulty. For example, (true, true, Hard) gives NelvoMasterHard, but (false,
    /// true, Hard) gives Default.
    /// </summary>
    public static PlayButtonLevelDifficultyState CalculatePlayButtonDifficultyState(
        bool hasJoinNelvoMaster, bool isAllLevelsCompleted, LevelDifficulty levelDifficulty) =>
        isAllLevelsCompleted && !hasJoinNelvoMaster ? PlayButtonLevelDifficultyState.Default
        : hasJoinNelvoMaster ? GetPlayButtonStateForNelvoMaster(levelDifficulty)
        : GetPlayButtonStateForLevel(levelDifficulty);

    /// <summary>
    /// Normal, EGT and any other value fall through to Default.
    /// </summary>
    public static PlayButtonLevelDifficultyState GetPlayButtonStateForLevel(LevelDifficulty levelDifficulty) => levelDifficulty switch
    {
        LevelDifficulty.Hard => PlayButtonLevelDifficultyState.LevelHard,
        LevelDifficulty.SuperHard => PlayButtonLevelDifficultyState.LevelSuperHard,
        _ => PlayButtonLevelDifficultyState.Default,
    };

    public static PlayButtonLevelDifficultyState GetPlayButtonStateForNelvoMaster(LevelDifficulty levelDifficulty) => levelDifficulty switch
    {
        LevelDifficulty.Hard => PlayButtonLevelDifficultyState.NelvoMasterHard,
        LevelDifficulty.SuperHard => PlayButtonLevelDifficultyState.NelvoMasterSuperHard,
        _ => PlayButtonLevelDifficultyState.Default,
    };
}

/// <summary>Dresses a play button for the level that waits behind it.</summary>
public sealed class LevelDifficultyPlayButtonView : Component
{
    public ScenarioBase? hardLevelScenario, hardNelvoMasterScenario, superHardLevelScenario,
        superHardNelvoMasterScenario, timeBaseLevelScenario, defaultLevelScenario;

    public void ShowDefaultScenario() => defaultLevelScenario.ExecuteSafe();
    public void ShowHardLevel() => hardLevelScenario.ExecuteSafe();
    public void ShowSuperHardLevel() => superHardLevelScenario.ExecuteSafe();
    public void ShowHardNelvoMaster() => hardNelvoMasterScenario.ExecuteSafe();
    public void ShowSuperHardNelvoMaster() => superHardNelvoMasterScenario.ExecuteSafe();
    /// <summary>
    /// No PlayButtonLevelDifficultyState stands for this look, so the caller must decide on it
    /// separately.
    /// </summary>
    public void ShowTimeBaseLevel() => timeBaseLevelScenario.ExecuteSafe();
}

/// <summary>Makes room for "Hard" beside the number of the level.</summary>
public sealed class LevelTextAdjusterAccordingToDifficulties(
    RectTransform upperRectTransform, RectTransform lowerRectTransform,
    RectTransform levelTextRectTransform, SceneObject hardText, SceneObject superHardText)
    : Component
{
    /// <summary>
    /// While this is false, the three Activate methods change nothing, and whatever they showed
    /// before stays as it is.
    /// </summary>
    public bool useLevelTextAdjuster = true;

    public void ActivateNormal() => Adjust(lowerRectTransform.AnchoredPosition, isHard: false, isSuperHard: false);
    public void ActivateHardText() => Adjust(upperRectTransform.AnchoredPosition, isHard: true, isSuperHard: false);
    public void ActivateSuperHardText() => Adjust(upperRectTransform.AnchoredPosition, isHard: false, isSuperHard: true);
    /// <summary>
    /// Works regardless of useLevelTextAdjuster, and leaves the level's number where it is.
    /// </summary>
    public void DeactivateAll()
    {
        hardText.Active = false;
        superHardText.Active = false;
    }

    /// <summary>
    /// Sets both texts on each call, so switching from hard to super hard needs no DeactivateAll in
    /// between.
    /// </summary>
    private void Adjust(Vector2 place, bool isHard, bool isSuperHard)
    {
        if (useLevelTextAdjuster)
        {
            levelTextRectTransform.AnchoredPosition = place;
            hardText.Active = isHard;
            superHardText.Active = isSuperHard;
        }
    }
}
