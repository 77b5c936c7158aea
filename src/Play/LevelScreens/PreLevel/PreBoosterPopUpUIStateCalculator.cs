/*
 * Decides which label and which header the popup before a level shows, without keeping any state.
 * The label and header controllers pass in what their services report and apply the enum value
 * they get back.
 */
using Nelvora.Core;

namespace Nelvora.Game.LevelScreens.PreLevel;

public enum PreBoosterPopUpLabelState
{
    RewardMultiplier = 0,
    Hard = 1,
    SuperHard = 2,
    HardRewardMultiplier = 3,
    SuperHardRewardMultiplier = 4,
    None = 5,
}

public enum PreBoosterHeaderState
{
    Default = 0,

    /// <summary>Used for players in the masters mode.</summary>
    EGT = 1,
    SuperHard = 2,
    Hard = 3,
}

public static class PreBoosterPopUpUIStateCalculator
{
    /// <summary>
    /// The arms are tried from the top, so their order matters. The first one rules out every state
    /// but NORMALSEQUENCE, and the general multiplier arm has to stay below the two for hard
    /// levels, or it would catch them. With a multiplier, Hard gives HardRewardMultiplier; without
    /// one, a normal level gives None.
    /// </summary>
    public static PreBoosterPopUpLabelState CalculateLabelState(GameState gameState, bool hasMultiplier, LevelDifficulty levelDifficulty) =>
        (gameState, hasMultiplier, levelDifficulty) switch
        {
            (not GameState.NORMALSEQUENCE, _, _) => PreBoosterPopUpLabelState.None,
            (_, true, LevelDifficulty.SuperHard) => PreBoosterPopUpLabelState.SuperHardRewardMultiplier,
            (_, true, LevelDifficulty.Hard) => PreBoosterPopUpLabelState.HardRewardMultiplier,
            (_, true, _) => PreBoosterPopUpLabelState.RewardMultiplier,
            (_, _, LevelDifficulty.SuperHard) => PreBoosterPopUpLabelState.SuperHard,
            (_, _, LevelDifficulty.Hard) => PreBoosterPopUpLabelState.Hard,
            _ => PreBoosterPopUpLabelState.None,
        };

    /// <summary>
    /// Difficulty beats membership: a masters player before a Hard level in NORMALSEQUENCE gets the
    /// Hard header, not EGT. In other game states the difficulty is ignored and membership alone
    /// decides.
    /// </summary>
    public static PreBoosterHeaderState CalculatePreBoosterHeaderState(
        GameState gameState, bool hasJoinNelvoMaster, LevelDifficulty levelDifficulty) =>
        (gameState, levelDifficulty) switch
        {
            (GameState.NORMALSEQUENCE, LevelDifficulty.Hard) => PreBoosterHeaderState.Hard,
            (GameState.NORMALSEQUENCE, LevelDifficulty.SuperHard) => PreBoosterHeaderState.SuperHard,
            _ => hasJoinNelvoMaster ? PreBoosterHeaderState.EGT : PreBoosterHeaderState.Default,
        };
}
