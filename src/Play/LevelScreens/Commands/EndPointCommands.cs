/*
 * Holds what the buttons before and after a level finally do. The popup's command picks by
 * location: a lost level is restarted if a life can be used, the lobby starts play, and a won
 * level leads on to the next. Restarting and continuing share one pattern: close the screens, run
 * the level calls inside a try, and show ads only if nothing was thrown. An exception goes to
 * AbandonLevel instead.
 */
using Data.DataBaseNS;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Ads;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Lives;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens.Commands;

/// <summary>The button of the popup before a level. What it does depends on where the popup was opened.</summary>
public sealed class PreBoosterPlayOrRestartOrContinueCommand(
    PreBoosterPopUpLocation preBoosterPopUpLocation, GameState willOpenGameState, ButtonLocation buttonLocation, bool isFromContinue)
{
    public bool IsFromContinue => isFromContinue;

    public void Execute()
    {
        // Sent before the location is looked at, so it goes out even when the press only leads to
        // the popup about missing lives.
        SignalBus.Get<SendLevelWinStreakMetrics>().Invoke(false);
        switch (preBoosterPopUpLocation)
        {
            // This guarded case has to stand before the plain FailScreen one, which catches the
            // same location when no life can be used.
            case PreBoosterPopUpLocation.FailScreen when LifeSystemData.CanUseLives():
                new RestartEndPointCommand(buttonLocation, willOpenGameState).Execute();
                break;
            case PreBoosterPopUpLocation.FailScreen:
                new ShowNoLivesLeftPopupCommand(isOutOfLives: true).Execute();
                break;
            case PreBoosterPopUpLocation.Lobby:
                new PlayEndPointCommand(willOpenGameState, ServiceLocator.Get<IRewardMultiplierService>()!).Execute();
                break;
            case PreBoosterPopUpLocation.WinScreen:
                new ContinueEndPointCommand().Execute();
                break;
        }
    }
}

/// <summary>Plays the lost level again.</summary>
public sealed class RestartEndPointCommand(ButtonLocation buttonLocation, GameState willOpenGameState)
{
    public void Execute()
    {
        // Only the normal sequence starts the reward multiplier. A restarted daily level, for
        // example, leaves it untouched.
        if (willOpenGameState == GameState.NORMALSEQUENCE)
            ServiceLocator.Get<IRewardMultiplierService>()!.StartLevel();
        UIContainer.Instance?.screenManager?.CloseAllScreens();
        try
        {
            // The level is entered with the state that the game is in now. willOpenGameState
            // decides only about the multiplier above.
            LevelManager.Instance?.LevelRestart(new LevelEntranceDetails(GameStateManager.Instance!.gameState));
        }
        catch (Exception error)
        {
            GameStateManager.Instance!.AbandonLevel(error);
            return;
        }
        AdAfterButton.Show(buttonLocation);
    }
}

/// <summary>Goes from a won level straight to the next one, without the lobby. Prizes that the lobby would have counted up are paid here.</summary>
public sealed class ContinueEndPointCommand
{
    public void Execute()
    {
        // The queues are claimed before the next level is set up, as no lobby follows that could
        // do it.
        PlayerData.ClaimLotusQue();
        PlayerData.ClaimCoinQue();
        LifeSystemData.ClaimLifeQueue();
        UIContainer.Instance?.screenManager?.CloseAllScreens();
        SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
        SignalBus.Get<InitializeSeedSignal>().Invoke();
        var details = new LevelEntranceDetails(GameState.NORMALSEQUENCE);
        try
        {
            // Initialising, starting the multiplier and starting the level run in this order, and
            // both level calls get the same details object.
            LevelManager.Instance?.LevelInitialize(details);
            ServiceLocator.Get<IRewardMultiplierService>()!.StartLevel();
            LevelManager.Instance?.LevelStart(details);
            // This frame is long anyway. During the level, a pause would be noticed.
            ProcessMemory.CleanUp();
        }
        catch (Exception error)
        {
            GameStateManager.Instance!.AbandonLevel(error);
            return;
        }
        // Reached only when the level has started. The advertisement keeps its usual conditions
        // here, while the one after a restart follows the button's configuration.
        AdsManager.Instance.ShowInter(ignoreConditions: false);
        AdsManager.Instance.ShowBanner(GameState.NORMALSEQUENCE);
    }
}
