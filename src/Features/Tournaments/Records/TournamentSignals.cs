using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

// If a signal has a key, it is the event's id, so that two events don't receive each other's signals.

// 1. Messages from the backend, and requests to it.

public sealed class TournamentLiveOpDataChangedSignal : IdentitySignal<string, TournamentLiveOpData>;
public sealed record TournamentActivatedFailedPayload(string EventId, string? ShortError);
public sealed class TournamentActivatedFailedSignal : Signal<TournamentActivatedFailedPayload>;

/// <summary>Carries the event's id.</summary>
public sealed class TournamentDeactivatedSignal : Signal<string>;

/// <summary>Carries the event's id.</summary>
public sealed class TournamentEnrollSentSignal : Signal<string>;

/// <summary>Carries the event's id.</summary>
public sealed class TournamentClaimSentSignal : Signal<string>;

/// <summary>The event has nothing left for the player.</summary>
public sealed class TournamentEndEventSignal : IdentitySignal<string>;

/// <summary>Only the prize can still be claimed.</summary>
public sealed class TournamentPendingRewardsPeriodSignal : IdentitySignal<string>;
public sealed class TournamentUserLostRound : IdentitySignal<string>;
public sealed class TournamentUserEndRound : IdentitySignal<string>;
public sealed record TournamentOnStatusArrivedPayload(string EventId, string EventType, LeaderboardUserStatus Status);
public sealed class TournamentOnStatusArrivedSignal : Signal<TournamentOnStatusArrivedPayload>;
public sealed record TournamentPushReceivedPayload(LeaderboardUserStateData LeaderboardUserStateData, LeaderboardStateData LeaderboardStateData);
public sealed class TournamentPushReceivedSignal : IdentitySignal<string, TournamentPushReceivedPayload>;
public sealed class TournamentLeaderboardUpdatedSignal : IdentitySignal<string>;

/// <summary>Whether a streak quest is being climbed.</summary>
public sealed class CrocBoardBackgroundStatusSignal : IdentitySignal<string, bool>;
public sealed class TournamentUserPassedThresholdSignal : IdentitySignal<string>;
public sealed class UserEnrolledToTournamentRoundSignal : IdentitySignal<string>;

/// <summary>The player has come straight into a running round.</summary>
public sealed class TournamentForceJoinedSignal : IdentitySignal<string, LeaderboardStateData>;
public sealed class TournamentResetEndRoundSignal : IdentitySignal<string>;
public sealed class TournamentCooldownStartedSignal : IdentitySignal<string>;

// 2. The icon, the popups, and what the player does there.

public sealed class TournamentBadgeClickedSignal : IdentitySignal<string>;
public sealed class TournamentIconViewEnableSignal : IdentitySignal<string>;
public sealed class TournamentCooldownExpiredSignal : IdentitySignal<string>;
public sealed class TournamentIconFinishedStatusDisplayedSignal : IdentitySignal<string>;
public sealed class TournamentInfoButtonClickedSignal : IdentitySignal<string>;
public sealed class TournamentOnInfoButtonClickedSignal : Signal<string>;
public sealed class TournamentFtuePopupShownSignal : Signal<string>;

/// <param name="Source">Goes on to the popup that explains.</param>
public sealed record TournamentFtueTriggerPayload(string Source);
public sealed class TournamentFtueTriggerSignal : IdentitySignal<string, TournamentFtueTriggerPayload>;

/// <summary>Carries the name of the moment.</summary>
public sealed class TournamentInvokePopupSignal : IdentitySignal<string, string>;
public sealed record TournamentShowLeaderboardSignalPayload(string Source);
public sealed class TournamentShowLeaderboardSignal : IdentitySignal<string, TournamentShowLeaderboardSignalPayload>;

/// <summary>The player wants to join. Carries the place of the button.</summary>
public sealed class TournamentPopupSentEnroll : IdentitySignal<string, string>;

/// <summary>The player wants to claim the prize. Carries the place of the button.</summary>
public sealed class TournamentLeaderboardClaimReward : IdentitySignal<string, string>;

/// <summary>The player has seen how the round ended.</summary>
public sealed class TournamentRoundRewardsClaimedSignal : IdentitySignal<string>;
public sealed class TournamentUserClaimedRoundReward : IdentitySignal<string>;
public sealed class TournamentLeaderboardOpenedLoseStateSignal : IdentitySignal<string>;
public sealed class TournamentLeaderboardPopupShownSignal : IdentitySignal<string>;

/// <summary>The event's id, and which kind of view has shown the last state.</summary>
public sealed class TournamentShownSignal : Signal<string, string>;

// 3. Reports.

/// <summary>The fields that all reports of popups share.</summary>
public sealed record TournamentAnalyticsCommonPayload
{
    public string EventId = "", Source = "", PageName = "";
    public TournamentLiveOpData? TournamentLiveOpData;
    public GenericProgressData? GenericProgressData;
    public LeaderboardUserStateData? UserStateData;
    public int CurrentLeaderboardSize, LeaderboardMaxSize;
}

public sealed record TournamentActivatedPayload(string EventId, TournamentLiveOpData Data);
public sealed class TournamentActivatedSignal : Signal<TournamentActivatedPayload>;
public sealed record TournamentIconShowedPayload(
    string EventId, TournamentLiveOpData Data, int roundIndex, LeaderboardUserStateData? UserStateData, bool isWinner);
public sealed class TournamentIconShownSignal : Signal<TournamentIconShowedPayload>;

/// <param name="badgeIndicationEnabled">The red mark is on…</param>
/// <param name="badgeIndicationShowing">…and can be seen.</param>
public sealed record TournamentIconClickedPayload(
    string EventId, int CurrentLeaderboardSize, TournamentLiveOpData Data, LeaderboardUserStateData? UserState,
    int roundIndex, bool badgeIndicationEnabled, bool badgeIndicationShowing);
public sealed class TournamentIconClickedSignal : Signal<TournamentIconClickedPayload>;

/// <param name="RoundRewards">The prize of a race's winner.</param>
public sealed record TournamentPopupShownPayload(
    TournamentAnalyticsCommonPayload CommonPayload, string EventId, TournamentLiveOpData Data,
    bool badgeIndicationEnabled, bool badgeIndicationShowing, GenericRewardsData? RoundRewards);
public sealed class TournamentPopupShownSignal : Signal<TournamentPopupShownPayload>;
public sealed record TournamentPopupClosePayload(TournamentAnalyticsCommonPayload CommonPayload, GenericRewardsData? RoundRewards);
public sealed class TournamentPopupCloseSignal : Signal<TournamentPopupClosePayload>;
public sealed record TournamentPopupClickedPayload(
    TournamentAnalyticsCommonPayload CommonPayload, string ButtonSource, GenericRewardsData? RoundRewards);
public sealed class TournamentPopupClickedSignal : Signal<TournamentPopupClickedPayload>;
public sealed class TournamentAreYouSurePopupShownSignal : Signal<TournamentAnalyticsCommonPayload>;
public sealed class TournamentPreLevelBannerPopupShownSignal : Signal<TournamentAnalyticsCommonPayload>;
public sealed class TournamentPreLevelBannerPopupClickedSignal : Signal<TournamentAnalyticsCommonPayload>;
public sealed record TournamentFtueStepStartedPayload(TournamentAnalyticsCommonPayload CommonPayload, string StepName, int StepIndex);
public sealed class TournamentFtueStepStartedSignal : Signal<TournamentFtueStepStartedPayload>;
public sealed record TournamentFtueStepCompletedPayload(TournamentAnalyticsCommonPayload CommonPayload, string StepName, int StepIndex);
public sealed class TournamentFtueStepCompletedSignal : Signal<TournamentFtueStepCompletedPayload>;
