using Modules.Gift.Scripts;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

public sealed record PromotionRegistrationData(PromotionLiveOpConfig Config, string Id);
public sealed record PromotionTutorialAssetsAvailablePayload(string EventType, RemoteBundleHandle RemoteBundleHandle);
public sealed record PromotionClosePopupPayload(string PromotionId);
public sealed record PromotionTriggeredPayload(PromotionViewData PromotionViewData);
public sealed record PromotionImpressionPayload(PromotionViewData PromotionViewData, PromotionOfferViewData?[] VisibleOffers);
public sealed record PromotionAnimationStatePayload(PromotionViewData PromotionViewData, int OfferIndex);

/// <param name="UnlockingOfferIndex">-1 if no other offer has opened it.</param>
public sealed record PromotionOfferUnlockedPayload(PromotionViewData PromotionViewData, int OfferIndex, int UnlockingOfferIndex);
public sealed record PromotionTabClickedSignalData(int TabIndex, bool DisplayEntranceAnimation);
public sealed record PromotionTabUnlockedSignalPayload(int TabIndex);
public sealed record PromotionTooltipDisplayedPayload(PromotionOfferViewData PromotionOfferViewData, int Step);
public sealed record PromotionTooltipDisplayedAnalyticsPayload(
    PromotionOfferViewData PromotionOfferViewData, PromotionViewData PromotionViewData, int Step);
public sealed record TabAnalyticSignalData(
    string EventName, string PromotionId, int TabIndex, PromotionLiveOpConfig PromotionLiveOpConfig, PromotionViewData PromotionViewData);
public sealed record PromotionOfferPurchaseClickedPayload(PromotionViewData PromotionViewData, PromotionOfferClickedData? offerClickData);
public sealed record PromotionViewOfferPurchasedPayload(PromotionViewData PromotionViewData, string OfferId);

/// <param name="ShouldClose">The store opens in the popup's place.</param>
public sealed record PromotionViewOfferPurchasedFailedOutOfCoinsPayload(
    PromotionViewData PromotionViewData, string OfferId, bool ShouldClose, string SubType);

public sealed record PromotionPurchaseCompletedPayload(
    string Id, PromotionLiveOpOffersData OfferData, InventoryUpdatePayload InventoryUpdatePayload, bool IsRestore, string ImpressionSource)
{
    /// <summary>Set by the listener that has given the goods. Otherwise they are given after all listeners have been called.</summary>
    public bool IsGranted { get; set; }
}

public sealed record PromotionRewardClaimInfo(string PromotionId, bool IsPopupDisplayed, List<IGenericRewardData> Rewards, string OfferId);

// Signals about a promotion's life. The key of the first two is the promotion's type.

public sealed class PromotionRegisterSignal : IdentitySignal<string, PromotionRegistrationData>;
public sealed class PromotionRemoveSignal : IdentitySignal<string, PromotionRegistrationData>;

/// <summary>The game itself has no listener for it.</summary>
public sealed class PromotionDataUpdatedSignal : Signal<string>;
public sealed class PromotionTutorialAssetsAvailableSignal : Signal<PromotionTutorialAssetsAvailablePayload>;

/// <summary>The key is the promotion's id; the value says how much waits to be fetched.</summary>
public sealed class PromotionClaimableRewardsAmountSignal : IdentitySignal<string, int>;

public sealed class PromotionEventCompletedSignal : Signal<PromotionViewData>;

// Its popup and its icon.

/// <summary>The popup is about to come; until it is closed, the level waits.</summary>
public sealed class PromotionTriggeredSignal : Signal<PromotionTriggeredPayload>;

public sealed class PromotionDisplayedSignal : Signal<PromotionImpressionPayload>;
public sealed class PromotionPopupClosedSignal : Signal<PromotionImpressionPayload>;
public sealed class PromotionClosePopupSignal : Signal<PromotionClosePopupPayload>;

/// <summary>Closes the explanation of a promotion, by its id.</summary>
public sealed class PromotionClosePopupIdentitySignal : IdentitySignal<string>;

/// <summary>Carries the button's name.</summary>
public sealed class PromotionButtonClickedSignal : Signal<PromotionViewData, string>;
public sealed class PromotionIconShownSignal : Signal<string, PromotionLiveOpConfig, PromotionViewData>;
public sealed class PromotionIconClickedSignal : Signal<string, PromotionLiveOpConfig, PromotionViewData>;

/// <summary>The player wants the promotion explained that has this id.</summary>
public sealed class PromotionInfoClickedSignal : IdentitySignal<string>;
public sealed class PromotionInfoPopupOpenedSignal : Signal<PromotionViewData>;
public sealed class PromotionInfoPopupClickedSignal : Signal<PromotionViewData, string>;
public sealed class PromotionInfoPopupClosedSignal : Signal<PromotionViewData>;
public sealed class PromotionAnimationStartedSignal : Signal<PromotionAnimationStatePayload>;
public sealed class PromotionAnimationFinishedSignal : Signal<PromotionAnimationStatePayload>;

/// <summary>The data that offers show has changed; carries the promotion's id.</summary>
public sealed class PromotionOfferViewUpdatedSignal : Signal<string>;

/// <summary>The bought rewards have flown to the player. The id is the promotion's, then "_", then the offer's.</summary>
public sealed class PromotionViewOfferCollectableAnimationFinishSignal : IdentitySignal<string, PromotionRewardClaimInfo>;

// Offers and tabs; tabs by the promotion's id.

public sealed class PromotionOfferUnlockedSignal : Signal<PromotionOfferUnlockedPayload>;
public sealed class PromotionTabClickedSignal : IdentitySignal<string, PromotionTabClickedSignalData>;
public sealed class PromotionTabUnlockedSignal : IdentitySignal<string, PromotionTabUnlockedSignalPayload>;
public sealed class PromotionTooltipDisplayedSignal : Signal<string, PromotionTooltipDisplayedPayload>;
public sealed class PromotionTooltipDisplayedAnalyticsSignal : Signal<string, PromotionTooltipDisplayedAnalyticsPayload>;
public sealed class StageAnalyticSignal : Signal<TabAnalyticSignalData>;

// Purchases: first the signals for the popup, then those for the service.

public sealed class PromotionOfferPurchaseClickedSignal : Signal<PromotionOfferPurchaseClickedPayload>;
public sealed class PromotionViewOfferPurchaseStartedSignal : Signal<PromotionViewOfferPurchasedPayload>;
public sealed class PromotionViewOfferPurchaseFailedSignal : Signal<PromotionViewOfferPurchasedPayload>;
public sealed class PromotionViewOfferPurchasedSignal : Signal<PromotionViewOfferPurchasedPayload>;
public sealed class PromotionViewOfferPurchaseFailedOutOfCoinsSignal : Signal<PromotionViewOfferPurchasedFailedOutOfCoinsPayload>;
public sealed class PromotionPurchaseCompletedSignal : Signal<PromotionPurchaseCompletedPayload>;
public sealed class PromotionPurchaseClaimedSignal : Signal<string, PromotionLiveOpOffersData>;
public sealed class PromotionPurchaseFailedSignal : Signal<string, PromotionLiveOpOffersData>;
