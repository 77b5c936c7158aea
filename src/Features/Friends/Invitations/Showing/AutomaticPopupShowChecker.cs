using Core.Signal;
using Nelvora.Core.Signals;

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

    /// <summary>False if the popup would only introduce itself.</summary>
    public bool IsThereNews =>
        invitations.IsThereUnclaimedFriend() || invitations.IsThereUnclaimedFacebookFriend() || _isInviteeWelcomeMetPopupJustShown;

    public bool ShouldShowInviteFriendsPopupAutomatically() =>
        IsThereNews || tutorial.IsTutorialActive(InviteFriendsConst.InviteFriendsTutorialId);

    /// <summary>A player who has just had a gift for being invited is told next how to invite others.</summary>
    public void SetInviteeWelcomeMetPopupShown() => _isInviteeWelcomeMetPopupJustShown = true;

    private void Forget() => _isInviteeWelcomeMetPopupJustShown = false;
}
