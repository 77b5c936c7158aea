using Quillfen.Nelvora.Promotions.Runtime;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

public static class InvitePartnerConstants
{
    /// <summary>The promotion's type; the lessons are remembered under it, too.</summary>
    public const string InvitePartnerTag = "invite_partner";

    public const string ActivePartnerType = "activeGroup", FuturePartnerType = "futureGroup", RemovedPartnerType = "removedGroup";
    public const string InvitePartnerTutorialPart1 = "InvitePartnerFtuePart1", InvitePartnerTutorialPart2 = "InvitePartnerFtuePart2",
        InvitePartnerTutorialPart3 = "InvitePartnerFtuePart3";
    public const int InvitePartnerTutorialTotalSteps = 3;

    /// <summary>In seconds.</summary>
    public const int InvitePartnerInputLockTimeout = 5;
}

public sealed class InvitePartnerPopUpOpenedSignal : Signal;
public sealed class InvitePartnerPopUpClosedSignal : Signal;

/// <summary>The player has seen the partners of now.</summary>
public sealed class InvitePartnerSeenGroupChangedSignal : Signal;

/// <summary>The player sees a partner for the first time. Carries the partner's name.</summary>
public sealed class PartnerAddedToPartnerListSignal : Signal<PromotionViewData, string>;

/// <summary>The player sees for the first time that a partner has gone.</summary>
public sealed class PartnerRemovedSignal : Signal<PromotionViewData>;

/// <summary>The player wants to invite somebody. Carries the name of the button.</summary>
public sealed class PromotionInviteFriendsSignal : Signal<string>;
