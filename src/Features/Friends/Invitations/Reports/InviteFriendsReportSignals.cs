using Modules.InviteFriends.PopupJobs;

namespace Modules.InviteFriends.Analytics.Signals;

/// <summary>The popup has opened. Carries what it shows first.</summary>
public sealed class InviteFriendsPopupImpressionSignal : Signal<InviteFriendsPopupImpressionSignal.Parameters>
{
    public sealed record Parameters(IInviteFriendsPopupJob? Job, InviteFriendsMainPopupData MainPopupData);
}

/// <summary>Friends have joined, and the popup shows their faces.</summary>
public sealed class InviteFriendsAddedAnimationSignal : Signal<InviteFriendsAddedAnimationSignal.Parameters>
{
    public sealed record Parameters(InviteFriendsMainPopupData MainPopupData);
}

public sealed class InviteFriendsMissionCompletedSignal : Signal<InviteFriendsMissionCompletedSignal.Parameters>
{
    public sealed record Parameters(InviteFriendsMainPopupData MainPopupData, int completedMissionIndex);
}

public sealed class InviteFriendsPopupClickedSignal : Signal<InviteFriendsPopupClickedSignal.Parameters>
{
    public sealed record Parameters(IInviteFriendsPopupJob? Job, string ButtonType, InviteFriendsMainPopupData MainPopupData);
}

public sealed class InviteFriendsPopupClosedSignal : Signal<InviteFriendsPopupClosedSignal.Parameters>
{
    public sealed record Parameters(IInviteFriendsPopupJob? Job, InviteFriendsMainPopupData MainPopupData);
}

/// <summary>The player can share the link now. Carries the place where that was.</summary>
public sealed class InviteFriendsShareDialogOpenSignal : Signal<string>;

/// <summary>The player sees the invitations for the first time. Carries the level from which on they exist.</summary>
public sealed class InviteFriendsUnlockLevelSignal : Signal<int>;

public sealed class InviteFriendsWelcomeChallengeImpressionSignal : Signal<InviteFriendsWelcomeChallengeImpressionSignal.Parameters>
{
    public sealed record Parameters(InviteFriendsWelcomeChallengeViewData MainPopupData);
}

public sealed class InviteFriendsWelcomeChallengeClickedSignal : Signal<InviteFriendsWelcomeChallengeClickedSignal.Parameters>
{
    public sealed record Parameters(string ButtonType, InviteFriendsWelcomeChallengeViewData MainPopupData);
}

public sealed class InviteFriendsWelcomeChallengeClosedSignal : Signal<InviteFriendsWelcomeChallengeClosedSignal.Parameters>
{
    public sealed record Parameters(InviteFriendsWelcomeChallengeViewData ViewData);
}
