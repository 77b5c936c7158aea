using Core.Signal;
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Closes the curtain, switches between lobby and level behind it, and opens it again.</summary>
public sealed class EnvironmentGameStateChangerWithCurtain(
    EnvironmentGameStateChangerParams services, IBetweenLevelsEventsProvider betweenLevelsEvents) : EnvironmentGameStateChanger(services)
{
    /// <summary>Counts the switches: a return to the lobby cancels an entry that is still running.</summary>
    private int _switches;

    public override void EnterLevel(LevelEntranceDetails details)
    {
        Screens.curtain.BlockInput();
        CloseScreens(isCovered: false);
        DeactivateLobby();
        Enter(details, ++_switches).Forget();
    }

    public override async Task ReturnToLobby(ScreenArguments arguments, GameState lastGameState, LevelState levelState)
    {
        _switches++;
        Screens.curtain.BlockInput();
        DoAll(
            ReturnToLobbyPrepareUi,
            static () => CloseScreens(isCovered: false),
            ReturnToLobbyPrepareMusic,
            () => ShowBetweenLevels(lastGameState, levelState),
            Services.Ads.HideBanner);
        await Screens.curtain.CloseCurtain();
        DoAll(
            static () => CloseScreens(isCovered: true),
            SignalBus.Get<NelvoPassLobbyReturnSignal>().Invoke,
            () => OpenLobby(lastGameState));
        // The level's last objects are released when the lobby is first drawn. A short pause isn't noticed behind the curtain.
        await Wait.Drawn();
        ProcessMemory.GiveBack();
        // Giving memory back makes the next frame slow: it, too, passes behind the curtain.
        await Wait.Drawn();
        (Screens.LobbyScreen as LobbyScreen)?.Arrive();
        await Screens.curtain.OpenCurtain();
        DoAll(
            static () => AdsManager.Instance.ShowInter(ignoreConditions: false),
            () => Services.LobbyReturnActions.PlayTheSequence(arguments, levelState),
            Screens.curtain.DontBlockInput,
            () => Services.ActionSequencer.ChangeSequenceKind(SequenceKind.Lobby),
            () => NotifyOfReturn(lastGameState));
    }

    private void ShowBetweenLevels(GameState lastGameState, LevelState levelState)
    {
        if (lastGameState == GameState.NORMALSEQUENCE && levelState != LevelState.Other)
            betweenLevelsEvents.ShowEvent(levelState == LevelState.LevelWon ? "HomeWinScreen" : "areYouSure");
    }

    private async Task Enter(LevelEntranceDetails details, int entry)
    {
        try
        {
            await Switch(details, entry);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            if (entry == _switches)
                LeaveFailedEntry(error);
        }
    }

    private async Task Switch(LevelEntranceDetails details, int entry)
    {
        Services.ActionSequencer.ChangeSequenceKind(SequenceKind.Curtain);
        Screens.curtain.Announce(Services.NextLevel.GoalsOf(details.gameState));
        await Screens.curtain.CloseCurtain();
        if (entry != _switches)
            return;
        SignalBus.Get<EnterCurtainLoadingSignal>().Invoke();
        LoadUIState();
        SignalBus.Get<EnterLevelCurtainShownSignal>().Invoke();
        await Wait.EndOfFrame();
        if (entry != _switches)
            return;
        CloseScreens(isCovered: true);
        LevelManager.Instance!.LevelInitialize(details);
        // The first frame loads more, so memory is cleaned up after it. During the level, a pause would be seen and heard.
        await Wait.Drawn();
        ProcessMemory.CleanUp();
        if (entry != _switches)
            return;
        await Screens.curtain.OpenCurtain();
        if (entry != _switches)
            return;
        LevelManager.Instance.LevelStart(details);
        Services.SnapshotTasks.TrySetSnapshotPlayedSuccess();
        Services.Ads.ShowBanner();
        Screens.curtain.DontBlockInput();
        Services.ActionSequencer.ChangeSequenceKind(SequenceKind.Level);
        SignalBus.Get<OnLevelShownSignal>().Invoke();
    }
}
