using FeatureToggles.Runtime;
using Levels.Difficulty;
using Nelvora.Core;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.LevelScreens;

/// <summary>Asks a player who has lost, or wants to leave, whether to give up.</summary>
public sealed class TriggerAreYouSurePopupCommand(
    IAreYouSureService service, IConfigDefaultsService toggles, ILevelDifficultyService difficulty, IGameStateManager gameStates)
{
    /// <summary>False when nobody asks: the caller shows its older screen.</summary>
    public bool TryShowPopup(AreYouSureReason reason)
    {
        if (!toggles.GetToggle("are_you_sure_new_logic") || reason == AreYouSureReason.OutOfSpace)
            return false;
        var state = gameStates.GameState;
        service.ShowPopup(state, reason, state == GameState.NORMALSEQUENCE ? difficulty.GetLevelDifficultyForProgress() : LevelDifficulty.Normal).Forget();
        return true;
    }
}
