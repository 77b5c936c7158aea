/*
 * Enters a level in a single call without waiting, and returns to the lobby with one short delay
 * before the waiting actions play. It never closes the curtain, but still sends the curtain's
 * signal for its listeners and uses the curtain to block input. Both calls of CloseScreens are
 * made, because the curtain decides which of them counts.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Levels;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Switches in place.</summary>
public sealed class EnvironmentGameStateChangerImmediate(
    LobbyReturnActions lobbyReturnActions, IActionSequencerService actionSequencer, IPlayerProgress playerProgress, ILevelService levelService,
    IContentBlockService contentBlockService, IConfigDefaultsService configDefaults)
    : EnvironmentGameStateChanger(lobbyReturnActions, actionSequencer, playerProgress, levelService, contentBlockService)
{
    private const float UsualDelay = 0.4f;

    public override void EnterLevel(LevelEntranceDetails details)
    {
        CloseScreens(isCovered: false);
        DeactivateLobby();
        LoadUIState();
        SignalBus.Get<EnterLevelCurtainShownSignal>().Invoke();
        CloseScreens(isCovered: true);
        try
        {
            LevelManager.Instance!.LevelInitialize(details);
            LevelManager.Instance.LevelStart(details);
        }
        catch (Exception error)
        {
            ReportFailedEntry(error);
            // The caller must learn that there is no level. The sequence kind then stays as it
            // was, and OnLevelShownSignal isn't sent.
            throw;
        }
        ActionSequencer.ChangeSequenceKind(SequenceKind.Level);
        SignalBus.Get<OnLevelShownSignal>().Invoke();
    }

    public override async Task ReturnToLobby(ScreenArguments arguments, GameState lastGameState, LevelState levelState)
    {
        CloseScreens(isCovered: false);
        ReturnToLobbyPrepareMusic();
        CloseScreens(isCovered: true);
        Screens.curtain.BlockInput();
        try
        {
            PrepareLobby(arguments);
            // The lobby is already open during this wait, 0.4 seconds unless configured otherwise,
            // which is why input is blocked around it.
            await Wait.Seconds(configDefaults.GetClientDefault("lobby_return_promotion_show_delay", UsualDelay));
            LobbyReturnActions.PlayTheSequence(arguments, lastGameState);
            // PlayTheSequence flushes its actions only in the next frame, so the kind is already
            // Lobby when they start.
            ActionSequencer.ChangeSequenceKind(SequenceKind.Lobby);
            SignalBus.Get<ReturnToLobbySignal>().Invoke();
        }
        finally
        {
            // Also runs when a step above throws, or the block would outlast the failed return.
            Screens.curtain.DontBlockInput();
        }
    }
}
