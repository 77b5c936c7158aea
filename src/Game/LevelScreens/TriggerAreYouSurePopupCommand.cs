using FeatureToggles.Runtime;
using Levels.Difficulty;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.LevelScreens;

/// <summary>Asks a player who has lost, or wants to leave, whether to give up.</summary>
public sealed class TriggerAreYouSurePopupCommand
{
    /// <summary>False when nobody asks: the caller shows its older screen.</summary>
    public bool TryShowPopup(AreYouSureReason reason)
    {
        if (ServiceLocator.Get<IConfigDefaultsService>()?.GetToggle("are_you_sure_new_logic") != true)
            return false;
        var state = GameStateManager.Instance!.GetGameState();
        var difficulty = state == GameState.NORMALSEQUENCE ? ServiceLocator.Get<ILevelDifficultyService>()?.GetLevelDifficultyForProgress() : null;
        return ServiceLocator.Get<IAreYouSureService>()?.TryShowPopup(state, reason, difficulty ?? LevelDifficulty.Normal) == true;
    }
}
