/*
 * Runs each switch as a chain of waits around the curtain: close it, change screens and level
 * behind it, open it, then release input. EnterLevel returns at once and leaves the chain running,
 * so a return to the lobby can begin in the middle of an entry. The counter _switches settles
 * this: each entry keeps its own number and gives up when the counter has moved on. Input stays
 * blocked from the first step until the switch that wins has ended.
 */
using Core.Signal;
using Levels;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Closes the curtain, switches behind it, and opens it again.</summary>
public sealed class EnvironmentGameStateChangerWithCurtain(
    LobbyReturnActions lobbyReturnActions, IActionSequencerService actionSequencer, IPlayerProgress playerProgress, ILevelService levelService,
    IContentBlockService contentBlockService, IBetweenLevelsEventsProvider betweenLevelsEvents)
    : EnvironmentGameStateChanger(lobbyReturnActions, actionSequencer, playerProgress, levelService, contentBlockService)
{
    /// <summary>A return ends an entry that is still on its way.</summary>
    private int _switches;

    public override void EnterLevel(LevelEntranceDetails details)
    {
        Screens.curtain.BlockInput();
        CloseScreens(isCovered: false);
        // The entry takes the new count as its number. If it is 1 and a return then raises the
        // counter to 2, the entry's next check finds 1 against 2 and stops.
        Enter(details, ++_switches).Forget();
    }

    public override async Task ReturnToLobby(ScreenArguments arguments, GameState lastGameState, LevelState levelState)
    {
        // Must come before the first wait, so that an entry which wakes up meanwhile sees that it
        // is outdated.
        _switches++;
        Screens.curtain.BlockInput();
        CloseScreens(isCovered: false);
        ReturnToLobbyPrepareMusic();
        betweenLevelsEvents.ShowEvent(levelState == LevelState.LevelWon ? "HomeWinScreen" : "areYouSure");
        await Screens.curtain.CloseCurtain();
        // Only now is the level covered, so screens can go and the lobby can be built unseen.
        CloseScreens(isCovered: true);
        PrepareLobby(arguments);
        await Screens.curtain.OpenCurtain();
        LobbyReturnActions.PlayTheSequence(arguments, lastGameState);
        Screens.curtain.DontBlockInput();
        ActionSequencer.ChangeSequenceKind(SequenceKind.Lobby);
        SignalBus.Get<ReturnToLobbySignal>().Invoke();
    }

    private async Task Enter(LevelEntranceDetails details, int entry)
    {
        try
        {
            await Switch(details, entry);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // A level that can't be built must not leave the player behind a closed curtain.
            ReportFailedEntry(error);
            // If a newer switch has begun, it already decides where the player ends up, and a
            // second return would disturb it.
            if (entry == _switches)
                GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelCancelled);
        }
    }

    private async Task Switch(LevelEntranceDetails details, int entry)
    {
        ActionSequencer.ChangeSequenceKind(SequenceKind.Curtain);
        await Screens.curtain.CloseCurtain();
        DeactivateLobby();
        LoadUIState();
        SignalBus.Get<EnterLevelCurtainShownSignal>().Invoke();
        await Wait.NextFrame();
        // The waits above gave a return time to begin. Stopping here keeps the level from being
        // built over the lobby.
        if (entry != _switches)
            return;
        CloseScreens(isCovered: true);
        LevelManager.Instance!.LevelInitialize(details);
        await Screens.curtain.OpenCurtain();
        // Opening takes time too. The level is built by now, but must not start, and input is left
        // to the newer switch to release.
        if (entry != _switches)
            return;
        LevelManager.Instance.LevelStart(details);
        Screens.curtain.DontBlockInput();
        ActionSequencer.ChangeSequenceKind(SequenceKind.Level);
        SignalBus.Get<OnLevelShownSignal>().Invoke();
    }
}
