/*
 * Opens the main invitation popup, and shows the general error popup instead if there is no
 * invitation service or it reports that nothing was shown.
 */
using Nelvora.Game.Settings;
using UI.PopUpNs;

namespace Nelvora.Game.Friends;

public interface IShowInviteFriendsMainPopupCommand
{
    void Execute();
}

/// <summary>Opens the invitation from the table of friends.</summary>
public sealed class ShowInviteFriendsMainPopupCommand(IInvitations? invitations = null) : IShowInviteFriendsMainPopupCommand
{
    /// <summary>
    /// Returns without waiting for the popup, so the caller doesn't learn the outcome.
    /// </summary>
    public void Execute() => Show().Forget();

    private async Task Show()
    {
        if (invitations == null || !await invitations.TryShowMainPopupAsync("friends_leaderboard"))
            GeneralErrorPopUp.ShowError(SomethingWentWrongPopUpType.InviteFriends);
    }
}
