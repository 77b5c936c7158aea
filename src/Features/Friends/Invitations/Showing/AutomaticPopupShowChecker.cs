using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens;

namespace Modules.InviteFriends.Services;

/// <summary>Decides whether there is news that opens the popup by itself.</summary>
public sealed class AutomaticPopupShowChecker(IInviteFriendsService invitations, InviteFriendsTutorialFlowService tutorial) : GameService
{
    private bool _isInviteeWelcomeMetPopupJustShown, _isBackFromLevel, _isInHurry;

    public override Task InitializeAsync()
    {
        Listen<LobbyReturnActionsEndSignal>(Forget);
        Listen<WelcomeManagerEndSignal>(Forget);
        Listen<LobbyReturnActionsStartSignal>(OnReturn);
        Listen<TapWaitsSignal>(OnTapWaits);
        return Task.CompletedTask;
    }

    public bool ShouldShowInviteFriendsPopupAutomatically() =>
        invitations.IsThereUnclaimedFriend() || invitations.IsThereUnclaimedFacebookFriend() || tutorial.IsTutorialActive(InviteFriendsConst.InviteFriendsTutorialId) || _isInviteeWelcomeMetPopupJustShown;

    /// <summary>
    /// True for news of friends. The first visit without any can wait for a moment in which the player isn't about to play: right after a won level, unless
    /// something in the lobby was tapped already.
    /// </summary>
    public bool IsGoodMoment => invitations.IsThereUnclaimedFriend() || invitations.IsThereUnclaimedFacebookFriend()
        || (_isBackFromLevel && !_isInHurry && LevelHistoryData.GetLastLevelHistory() is { levelState: LevelState.LevelWon, gameState: GameState.NORMALSEQUENCE });

    /// <summary>A player who has just had a gift for being invited is told next how to invite others.</summary>
    public void SetInviteeWelcomeMetPopupShown() => _isInviteeWelcomeMetPopupJustShown = true;

    private void OnReturn(ScreenArguments level) => (_isBackFromLevel, _isInHurry) = (true, false);
    private void OnTapWaits() => _isInHurry = true;
    private void Forget() => _isInviteeWelcomeMetPopupJustShown = false;
}
