/*
 * Shares fixed names across the invitation code, among them the two event types that key the
 * controller's dictionary.
 */
namespace Modules.InviteFriends;

public static class InviteFriendsConst
{
    public const string
        LiveOpInviteFriendsEventType = "invite_friends_bonus", PermanentInviteFriendsEventType = "invite_friends",
        InviteFriendsErrorTag = "InviteFriends", InviteFriendsTutorialId = "InviteFriendsFtue",
        ELIGIBLE = "ELIGIBLE", FUTURE = "FUTURE", ACTIVE = "ACTIVE";
}
