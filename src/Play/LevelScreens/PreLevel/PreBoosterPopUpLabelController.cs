using Levels.Difficulty;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>What a hard level pays on top.</summary>
public sealed class LevelDifficultyLabelView(SceneObject label, SceneObject hardAsset, SceneObject superHardAsset, LocalizedText rewardText)
{
    public void SwitchBackground(bool isSuperHard) => (hardAsset.Active, superHardAsset.Active) = (!isSuperHard, isSuperHard);

    public void Activate(int amount)
    {
        rewardText.SetNonLocalizedText($"{amount}");
        label.Active = true;
    }

    public void Deactivate() => label.Active = false;
}

/// <summary>Tells before a level that it is hard, or that it pays twice as much.</summary>
public sealed class PreBoosterPopUpLabelController(
    SceneObject rewardMultiplierView, LevelDifficultyLabelView levelDifficultyLabelView, LevelDifficultyLabelView levelDifficultyLabelAndRewardMultiplierView)
{
    public void Activate(GameState gameState)
    {
        var hasMultiplier = ServiceLocator.Get<IRewardMultiplierService>()?.TryGetRemainingSeconds(out _) == true;
        var difficulty = ServiceLocator.Get<ILevelDifficultyService>();
        ActivateLabelAccordingToState(
            PreBoosterPopUpUIStateCalculator.CalculateLabelState(gameState, hasMultiplier, difficulty?.GetLevelDifficultyForProgress() ?? LevelDifficulty.Normal),
            difficulty?.GetHardLevelRewardAmount() ?? 0, difficulty?.GetSuperHardLevelRewardAmount() ?? 0);
    }

    private void ActivateLabelAccordingToState(PreBoosterPopUpLabelState state, int hardReward, int superHardReward)
    {
        rewardMultiplierView.Active = state == PreBoosterPopUpLabelState.RewardMultiplier;
        levelDifficultyLabelView.Deactivate();
        levelDifficultyLabelAndRewardMultiplierView.Deactivate();
        var isSuperHard = state is PreBoosterPopUpLabelState.SuperHard or PreBoosterPopUpLabelState.SuperHardRewardMultiplier;
        var label = state switch
        {
            PreBoosterPopUpLabelState.Hard or PreBoosterPopUpLabelState.SuperHard => levelDifficultyLabelView,
            PreBoosterPopUpLabelState.HardRewardMultiplier or PreBoosterPopUpLabelState.SuperHardRewardMultiplier => levelDifficultyLabelAndRewardMultiplierView,
            PreBoosterPopUpLabelState.RewardMultiplier or PreBoosterPopUpLabelState.None => null,
        };
        label?.SwitchBackground(isSuperHard);
        label?.Activate(isSuperHard ? superHardReward : hardReward);
    }
}
