namespace Modules.InviteFriends;

/// <summary>How things stand with the invitations, as all parts of the feature see it.</summary>
public sealed class InviteFriendsCommonDataUpdatedSignal : Signal<InviteFriendsCommonData>;

/// <summary>The backend has sent new progress.</summary>
public sealed class InviteFriendsServerStateDataUpdateSignal : Signal<InviteFriendsServerStateData>;

/// <summary>The data saved on the device has changed.</summary>
public sealed class OnInviteFriendsStateDataChanged : Signal;

public sealed class InviteFriendsSpecialEventActivatedSignal : Signal;
public sealed class InviteFriendsSpecialEventEndedSignal : Signal;

/// <summary>The lesson after the first popup is over, or there was none.</summary>
public sealed class InviteFriendsTutorialActionCompletedSignal : Signal;
