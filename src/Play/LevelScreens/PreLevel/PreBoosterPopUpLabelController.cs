/*
 * Shows what the difficulty of the next level pays and whether a reward multiplier is running. The
 * controller asks its services for the multiplier, the difficulty and both reward amounts, has
 * PreBoosterPopUpUIStateCalculator fold the first two into one label state, and then sets two
 * independent views from it. Each call sets both views, so nothing remains from an earlier one.
 */
using Levels.Difficulty;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Shows the whole pay for a hard level.</summary>
public sealed class LevelDifficultyLabelView(SceneObject label, LocalizedText rewardText)
{
    public void Activate(int amount)
    {
        // The text is set before the label appears, so an old amount doesn't show.
        rewardText.SetNonLocalizedText($"{amount}");
        label.Active = true;
    }

    public void Deactivate() => label.Active = false;
}

/// <summary>Tells before a level what its difficulty pays, and whether all of it counts twice.</summary>
public sealed class PreBoosterPopUpLabelController(SceneObject rewardMultiplierView, LevelDifficultyLabelView levelDifficultyLabelView) : Component
{
    private IRewardMultiplierService _multiplier = null!;
    private ILevelDifficultyService _difficulty = null!;

    [Inject]
    public void Construct(IRewardMultiplierService multiplier, ILevelDifficultyService difficulty) =>
        (_multiplier, _difficulty) = (multiplier, difficulty);

    public void Activate(GameState gameState)
    {
        // Only the fact that time remains counts here; the seconds themselves are dropped.
        var hasMultiplier = _multiplier.TryGetRemainingSeconds(out _);
        ActivateLabelAccordingToState(
            PreBoosterPopUpUIStateCalculator.CalculateLabelState(
                gameState, hasMultiplier, _difficulty.GetLevelDifficultyForProgress()),
            _difficulty.GetHardLevelRewardAmount(), _difficulty.GetSuperHardLevelRewardAmount());
    }

    private void ActivateLabelAccordingToState(PreBoosterPopUpLabelState state, int hardReward, int superHardReward)
    {
        // Independent of the difficulty label: HardRewardMultiplier shows both views, Hard only
        // the label, RewardMultiplier only this one.
        rewardMultiplierView.Active = state is PreBoosterPopUpLabelState.RewardMultiplier
            or PreBoosterPopUpLabelState.HardRewardMultiplier
            or PreBoosterPopUpLabelState.SuperHardRewardMultiplier;
        switch (state)
        {
            // The amount is passed on unchanged with or without a multiplier: a hardReward of 40
            // reads "40" in both cases, and only the view above tells them apart.
            case PreBoosterPopUpLabelState.Hard or PreBoosterPopUpLabelState.HardRewardMultiplier:
                levelDifficultyLabelView.Activate(hardReward);
                break;
            case PreBoosterPopUpLabelState.SuperHard or PreBoosterPopUpLabelState.SuperHardRewardMultiplier:
                levelDifficultyLabelView.Activate(superHardReward);
                break;
            case PreBoosterPopUpLabelState.RewardMultiplier or PreBoosterPopUpLabelState.None: levelDifficultyLabelView.Deactivate(); break;
        }
    }
}
