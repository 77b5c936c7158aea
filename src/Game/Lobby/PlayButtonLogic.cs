/*
 * Decides what a play button says and does, both from the lobby button state of the masters
 * progress service. GetDisplayType turns that state into a kind of text, and OnPlayAction into an
 * action: the masters flow, a popup or the game. The state is read again at each call, so a press
 * follows the state of that moment, even if the text was drawn earlier.
 */
using Analytics.GameStats;
using Core.Signal;
using Levels;
using Modules.OnlineOnlyMode.Service;
using Modules.UI.AssetManagement.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.Lobby.Masters;
using Nelvora.Game.Masters;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Lobby;

/// <summary>The text of the button.</summary>
public enum PlayButtonDisplayType
{
    None = 0,
    Round = 1,
    Level = 2,
    Daily = 3,
    AllCompleted = 4,
    NelvoMasterJoined = 5,
    ComingSoon = 6,
}

/// <summary>Decides what a play button does: nearly always it leads to the next level, unless the masters mode has something else first.</summary>
public sealed class PlayButtonLogic(
    GameState gameState, ILobbyPlay lobbyPlay, INelvoMasterProgressService progressService, INelvoMasterViews masterViews,
    IContentBlockService contentBlockService, IPopupService popupService, IConnectionCheckService connectionCheckService)
{
    /// <summary>
    /// There is no default arm, so a state not listed here throws, while OnPlayAction would start
    /// the game for it. ForceUpdate and FailedToLoadContent look like an ordinary level: only the
    /// press brings up their popup.
    /// </summary>
    public PlayButtonDisplayType GetDisplayType() => progressService.GetLobbyButtonState() switch
    {
        LobbyButtonState.Final => PlayButtonDisplayType.Round,
        LobbyButtonState.JoinMaster => PlayButtonDisplayType.NelvoMasterJoined,
        LobbyButtonState.ComingSoon => PlayButtonDisplayType.ComingSoon,
        LobbyButtonState.Tutorial or LobbyButtonState.Normal or LobbyButtonState.LevelOnly or LobbyButtonState.ForceUpdate
            or LobbyButtonState.FailedToLoadContent => PlayButtonDisplayType.Level,
    };

    public void OnPlayAction(bool inLobby)
    {
        // Comes before the state is read, so the choice below rests on the state after the attempt
        // to quit.
        contentBlockService.TryQuitEGT();
        switch (progressService.GetLobbyButtonState())
        {
            case LobbyButtonState.JoinMaster:
                SignalBus.Get<EnterNelvoMasterFlowSignal>().Invoke(EnterNelvoMastersFlowStep.LobbyButtonClicked);
                contentBlockService.EnterEGT();
                break;
            case LobbyButtonState.ForceUpdate:
                masterViews.DisplayShouldUpdatePopup(static () => { });
                break;
            case LobbyButtonState.ComingSoon:
                popupService.ShowAsync(new AddressableAsset("PlayButtonComingSoon"), new ComingSoonViewData()).Forget();
                break;
            case LobbyButtonState.FailedToLoadContent:
                ShowFailToLoadContentPopup();
                break;
            // Final, Tutorial, Normal and LevelOnly end here.
            default:
                PlayGame(inLobby);
                break;
        }
    }

    private void PlayGame(bool inLobby)
    {
        lobbyPlay.Play(gameState);
        // The press is counted only for the lobby's button, and only when it leads to a game.
        if (inLobby)
            GameStatsManager.OnLobbyScreenLevelButtonDown();
    }

    private void ShowFailToLoadContentPopup()
    {
        // The popup about the lost connection goes first. The general one opens only if that was
        // not shown.
        if (!connectionCheckService.ConnectionLostView.TryShowInternetConnectionLostPopup(
            "PlayButtonLogic_ShowFailToLoadContentPopup", onCompleteAction: null))
            UIContainer.Instance?.screenManager?.OpenScreen("FailedToLoadPopup", new FailedToLoadPopupScreenArguments("play"));
    }
}
