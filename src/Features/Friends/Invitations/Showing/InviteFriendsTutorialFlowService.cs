/*
 * Decides whether the invite-friends lesson may run: the feature must be available, its unlock
 * level passed and the lesson not yet seen. Showing it marks it in the tutorial data, together
 * with an unlocked flag.
 */
using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.Tutorial;

namespace Modules.InviteFriends;

/// <summary>The feature has one lesson: after the first popup it shows where the invitations are found again.</summary>
public sealed class InviteFriendsTutorialFlowService(IInviteFriendsService invitations, TutorialsDataModel tutorials) : TutorialFlowService
{
    private const string Id = InviteFriendsConst.InviteFriendsTutorialId;

    /// <summary>
    /// The argument plays no part: with a single lesson, any id gets the same answer.
    /// </summary>
    public override bool IsTutorialActive(string tutorialId) =>
        invitations.IsFeatureAvailable() && invitations.IsUnlockLevelPassed() && !tutorials.IsSeenFtue(Id);
    public override string[] GetTutorialIdList() => [Id];

    public override void SaveTutorialAsShown(string tutorialId)
    {
        tutorials.SetFtueState(tutorialId, true);
        tutorials.SetMetaData(tutorialId, InviteFriendsController.IsUnlockedFlag, true);
    }

    public void SaveTutorialAsShown() => SaveTutorialAsShown(Id);
}
