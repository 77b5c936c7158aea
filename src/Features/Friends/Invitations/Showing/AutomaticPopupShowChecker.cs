using Core.Signal;

namespace Modules.InviteFriends.Services;

/// <summary>Decides whether there is news that opens the popup by itself.</summary>
public sealed class AutomaticPopupShowChecker(IInviteFriendsService invitations, InviteFriendsTutorialFlowService tutorial) : GameService
{
    private bool _isInviteeWelcomeMetPopupJustShown;

    public override Task InitializeAsync()
    {
        Listen<LobbyReturnActionsEndSignal>(Forget);
        Listen<WelcomeManagerEndSignal>(Forget);
        return Task.CompletedTask;
    }

    public bool ShouldShowInviteFriendsPopupAutomatically() =>
        invitations.IsThereUnclaimedFriend()
        || invitations.IsThereUnclaimedFacebookFriend()
        || tutorial.IsTutorialActive(InviteFriendsConst.InviteFriendsTutorialId)
        || _isInviteeWelcomeMetPopupJustShown;

    /// <summary>A player who has just had a gift for being invited is told next how to invite others.</summary>
    public void SetInviteeWelcomeMetPopupShown() => _isInviteeWelcomeMetPopupJustShown = true;

    private void Forget() => _isInviteeWelcomeMetPopupJustShown = false;
}
