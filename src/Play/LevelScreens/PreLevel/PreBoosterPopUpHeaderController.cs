/*
 * Picks the header of the popup and the matching style of the level text. Activate reads masters
 * membership and level difficulty from the injected services, lets
 * PreBoosterPopUpUIStateCalculator turn them into one state, and applies that state to the header
 * objects and the text. Construct has to run first, since Activate uses both services without a
 * null check.
 */
using Levels.Difficulty;
using Nelvora.Core;
using Nelvora.Game.Masters;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>The popup's upper part has a colour for each difficulty.</summary>
public sealed class PreBoosterPopUpHeaderController(
    SceneObject defaultHeader, SceneObject nelvoMasterHeader, SceneObject superHardHeader, SceneObject hardHeader,
    LevelTextAdjusterAccordingToDifficulties levelTextAdjusterAccordingToDifficulties) : Component
{
    private INelvoMasterProgressService _masters = null!;
    private ILevelDifficultyService _difficulty = null!;

    [Inject]
    public void Construct(INelvoMasterProgressService masters, ILevelDifficultyService difficulty) => (_masters, _difficulty) = (masters, difficulty);

    public void Activate(GameState gameState) => SwitchHeaderAssetAccordingToState(PreBoosterPopUpUIStateCalculator.CalculatePreBoosterHeaderState(
        gameState, _masters.HasJoined(),
        _difficulty.GetLevelDifficultyForProgress()));

    private void SwitchHeaderAssetAccordingToState(PreBoosterHeaderState state)
    {
        // Each header is set from the same state, so turning one on also turns off the one left
        // from an earlier call.
        defaultHeader.Active = state == PreBoosterHeaderState.Default;
        nelvoMasterHeader.Active = state == PreBoosterHeaderState.EGT;
        superHardHeader.Active = state == PreBoosterHeaderState.SuperHard;
        hardHeader.Active = state == PreBoosterHeaderState.Hard;
        // Masters players get the normal text style. There is no default arm, so a header state
        // added to the enum needs one here, or the switch throws after the headers have already
        // been changed.
        Action adjust = state switch
        {
            PreBoosterHeaderState.Default or PreBoosterHeaderState.EGT => levelTextAdjusterAccordingToDifficulties.ActivateNormal,
            PreBoosterHeaderState.Hard => levelTextAdjusterAccordingToDifficulties.ActivateHardText,
            PreBoosterHeaderState.SuperHard => levelTextAdjusterAccordingToDifficulties.ActivateSuperHardText,
        };
        adjust();
    }
}
