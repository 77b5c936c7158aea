/*
 * Turns the buttons of the question into effects on the level. The popup is never closed from here
 * directly: a revive fires AreYouSureReviveSignal, giving up fires AreYouSureClosePopupSignal, and
 * AreYouSureService closes the popup on either. A payment that fails fires neither, so the
 * question stays open.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Modules.HoleGame.Runtime.Balance;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Common.Common.BetweenLevels;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>What the buttons of the question do.</summary>
public interface IAreYouSureActions
{
    void OutOfSpacePlayOn();
    void OutOfTimePlayOn();
    void FreeBomb();
    void QuitLevel();
    void FailLevel();
    void Continue();
}

public sealed class AreYouSureActions(IAreYouSureReviveService revive, IHoleGameDataModel data, ShowPreLevelPopupCommand showPreLevelPopup, IBetweenLevelsEventsProvider? betweenLevelsEvents = null) : IAreYouSureActions
{
    public void OutOfSpacePlayOn() => PlayOn(AreYouSureReason.OutOfSpace);
    public void OutOfTimePlayOn() => PlayOn(AreYouSureReason.OutOfTime);

    public void FreeBomb()
    {
        revive.PerformFreeBombUndo();
        SignalBus.Get<AreYouSureReviveSignal>().Invoke();
        data.UseFreeBomb();
    }

    public void QuitLevel()
    {
        new QuitLevelCommand().Execute();
        betweenLevelsEvents?.ShowEvent("areYouSure");
        new ReturnToLobbyCommand(ButtonLocation.AreYouSureScreenQuitButton, LevelState.LevelCancelled).Execute();
        SignalBus.Get<AreYouSureClosePopupSignal>().Invoke();
    }

    /// <summary>The level is lost; the player may try it again.</summary>
    public void FailLevel()
    {
        new QuitLevelCommand().Execute();
        betweenLevelsEvents?.ShowEvent("restart");
        SignalBus.Get<AreYouSureClosePopupSignal>().Invoke();
        // Serves as both the mode to open and the current one, so a lost daily level is offered
        // again as a daily level.
        var state = GameStateManager.Instance!.GetGameState();
        showPreLevelPopup.ExecuteAsync(state, ButtonLocation.FailScreenRestartButton, isFromContinue: false, state).Forget();
    }

    public void Continue() { }

    /// <summary>
    /// TryUseRevive takes the coins and revives the level in one call, so the signal here only has
    /// to close the popup. On false the player can press again, for instance after buying coins.
    /// </summary>
    private void PlayOn(AreYouSureReason reason)
    {
        if (revive.TryUseRevive(reason))
            SignalBus.Get<AreYouSureReviveSignal>().Invoke();
        else
            UIContainer.Instance?.warningNotificationManager.WarnMessageWithOutTranslation("Not enough coins");
    }
}
