using Core.Event;
using FeatureToggles.Runtime;
using Levels.Difficulty;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens.Fail;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Nelvora.Game.LevelScreens;

/// <summary>Asks a player who has lost, or wants to leave, whether to give up.</summary>
public sealed class TriggerAreYouSurePopupCommand(
    IAreYouSureService service, IAreYouSureReviveService revives, ITimeBaseLevelPauseController pause,
    IConfigDefaultsService toggles, ILevelDifficultyService difficulty, IGameStateManager gameStates)
{
    /// <summary>Offers the player to play on. A player who has already paid for that plays on at once.</summary>
    public void AskAfter(LevelLostEventParams lost)
    {
        if (revives.IsReviveOwed)
        {
            PlayOn().Forget();
            return;
        }
        var reason = lost.failReason switch
        {
            FailReason.BOMB => AreYouSureReason.Bomb,
            FailReason.TIMESISUP => AreYouSureReason.OutOfTime,
            FailReason.STACKOVERSHOOT or FailReason.RESTART or FailReason.QUIT => AreYouSureReason.OutOfSpace,
        };
        if (!TryShowPopup(reason))
            UIContainer.Instance?.screenManager?.OpenScreen(PlayOnScreenLifeSystem.ScreenName, new PlayOnScreenArguments(lost));
    }

    /// <summary>
    /// Continues a lost level and pauses it, since the player has only just returned to the game. This takes a
    /// frame, because the level must be lost first.
    /// </summary>
    private async Task PlayOn()
    {
        await Wait.EndOfFrame();
        revives.PerformOwedRevive();
        pause.ActivatePausePopUp(force: true);
    }

    /// <summary>Returns false if the question can't be asked. The caller then shows its older screen.</summary>
    public bool TryShowPopup(AreYouSureReason reason)
    {
        if (!toggles.GetToggle("are_you_sure_new_logic") || reason == AreYouSureReason.OutOfSpace)
            return false;
        var state = gameStates.GameState;
        service.ShowPopup(state, reason, state == GameState.NORMALSEQUENCE ? difficulty.GetLevelDifficultyForProgress() : LevelDifficulty.Normal)
            .Forget();
        return true;
    }
}
