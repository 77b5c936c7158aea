using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

// Signals with an identity are only sent to listeners of the same event.

/// <summary>The backend has counted points.</summary>
public sealed class NelvoPassStateUpdateSignal : Signal<NelvoPassServerStateData>;

/// <summary>Carries the place from which it was opened.</summary>
public sealed class NelvoPassShowMainPopupSignal : IdentitySignal<string, string>;
public sealed class NelvoPassShowOfferPopupSignal : IdentitySignal<string, NelvoPassSourceData>;

/// <summary>The player presses the price.</summary>
public sealed class NelvoPassOfferPurchaseClickedSignal : IdentitySignal<string, NelvoPassSourceData>;

/// <summary>The player has bought the pass.</summary>
public sealed class NelvoPassOfferPurchaseSuccessSignal : IdentitySignal<string, NelvoPassOfferData>;

/// <summary>The player has paid, and the store will deliver the purchase later.</summary>
public sealed class SeasonPassOfferPaidAheadSignal : IdentitySignal<string, NelvoPassOfferData>;
public sealed class NelvoPassOfferPurchaseFailedSignal : IdentitySignal<string, NelvoPassOfferData>;

/// <summary>The player was thanked, and can get the first rewards.</summary>
public sealed class NelvoPassOfferPurchaseClaimSignal : IdentitySignal<string, NelvoPassOfferData>;

/// <summary>The player has all the first rewards: the golden road opens.</summary>
public sealed class NelvoPassOfferRewardsClaimedSignal : IdentitySignal<string>;

/// <summary>A purchase whose first rewards weren't fetched.</summary>
public sealed class NelvoPassRestoreClaimFlowSignal : IdentitySignal<string>;

/// <summary>The player has seen what came with the purchase.</summary>
public sealed class NelvoPassPurchaseCompleted : IdentitySignal<string>;

public sealed class NelvoPassActivationSucceededSignal : Signal<NelvoPassActivationSucceededData>;
public sealed class NelvoPassActivationFailedSignal : Signal<NelvoPassActivationFailedData>;
public sealed class NelvoPassPopupShownSignal : Signal<NelvoPassPopupShownData>;
public sealed class NelvoPassPopupClickedSignal : Signal<NelvoPassPopupClickedData>;
public sealed class NelvoPassPopupClosedSignal : Signal<NelvoPassPopupCloseData>;
public sealed class NelvoPassBadgeSignal : Signal<NelvoPassAnalyticsIconData>;

/// <summary>The player has tapped a reward that isn't available. Every pass that runs reports it.</summary>
public sealed class NelvoPassTooltipOpenedSignal : Signal<SeasonPassTooltip>;
public sealed class NelvoPassTooltipClickedSignal : Signal<NelvoPassTooltipData>;

public sealed class NelvoPassPurchaseSuccessfulMetricSignal : Signal<string>;
public sealed class NelvoPassRewardClaimedMetricSignal : Signal<NelvoPassRewardClaimedPayloadMetricData>;

/// <summary>Whether its time was up.</summary>
public sealed class NelvoPassCompletedMetricSignal : Signal<bool>;

public sealed record NelvoPassActivationSucceededData(string EventId, NelvoPassLiveOpData Data, int UnclaimedRewardsCount);
public sealed record NelvoPassActivationFailedData(string EventId, string EventType, string? Error);

/// <param name="MissionOverflowValue">The points that were left over when a mission was full.</param>
public sealed record NelvoPassAnalyticsCommonData(NelvoPassLiveOpData Data, string Id, int MissionOverflowValue, string Source, string Page);

public sealed record NelvoPassPopupShownData(NelvoPassAnalyticsCommonData Common, int UnclaimedRewardsCount);
public sealed record NelvoPassPopupClickedData(NelvoPassAnalyticsCommonData Common, int UnclaimedRewardsCount, string ClickedButton);
public sealed record NelvoPassPopupCloseData(NelvoPassAnalyticsCommonData Common, int UnclaimedRewardsCount, string ClickedButton);
public sealed record NelvoPassAnalyticsIconData(string BadgeAction, NelvoPassAnalyticsCommonData Data, int UnclaimedRewardsCount);

/// <param name="TooltipType">"collected", "locked" or "chest".</param>
/// <param name="PageName">What the tooltip explains.</param>
public sealed record SeasonPassTooltip(Rewards.Runtime.GenericRewardsData? Rewards, string TooltipType, string PageName);
public sealed record NelvoPassTooltipData(NelvoPassAnalyticsCommonData Common, SeasonPassTooltip Tooltip);

/// <param name="isFinalClaim">The pass is over.</param>
public sealed record NelvoPassRewardClaimedPayloadMetricData(NelvoPassRewardClaimType RewardType, int RewardTypeClaimedCount, bool isFinalClaim);
