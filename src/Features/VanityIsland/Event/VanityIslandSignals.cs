namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <param name="Type">The place of the click.</param>
public sealed record VanityIslandBadgeClickedSignalPayload(VanityIslandViewData ViewData, string Type);

/// <param name="Source">Why the store has opened.</param>
public sealed record VanityIslandShopOpenedSignalPayload(VanityIslandViewData ViewData, string Source);
public sealed record VanityIslandStageCompletedPayload(VanityIslandViewData ViewData, VanityIslandSectionViewData SectionViewData, int SectionIndex);
public sealed record ItemPurchasePopupClosedSignalPayload(bool IsItemPurchased);

/// <param name="Holder">The place of the popup.</param>
public sealed record OpenItemPurchasePopupSignalPayload(
    SceneObject Holder, string TitleLocalizationKey, VanityIslandViewData IslandViewData, VanityIslandItemViewData ItemViewData);
public sealed record VanityIslandOpenShopSignalPayload(string source, string? lastItemClicked);

// The event.
public sealed class VanityIslandLiveOpActivatedSignal : Signal<VanityIslandViewData>;

// The lobby.
public sealed class VanityIslandBadgeShownSignal : Signal<VanityIslandViewData>;
public sealed class VanityIslandBadgeClickedSignal : Signal<VanityIslandBadgeClickedSignalPayload>;

/// <summary>Carries what has brought the player there.</summary>
public sealed class VanityIslandEnterIslandSignal : Signal<string>;

/// <summary>The number of tokens that have arrived at the badge.</summary>
public sealed class VanityIslandTokensCollectedSignal : Signal<int>;

/// <summary>The badge has counted them.</summary>
public sealed class VanityIslandTokensTextAnimationCompletedSignal : Signal;

// The island.
public sealed class VanityIslandVanityShownSignal : Signal<VanityIslandViewData>;

/// <summary>Carries the requesting object, and whether the island may be touched as far as that object is concerned.</summary>
public sealed class VanityIslandLockUIToggleSignal : Signal<object, bool>;
public sealed class VanityIslandCurrencyVisibleToggleSignal : Signal<bool>;
public sealed class VanityIslandCloseVanitySignal : Signal;
public sealed class VanityIslandExitVanitySignal : Signal;

/// <summary>A thing's name, and whether the store asks for it.</summary>
public sealed class VanityIslandPreviewItemSignal : Signal<string, bool>;
public sealed class VanityIslandShowCompletionPopupSignal : Signal;
public sealed class VanityIslandCompletionPopupClosedSignal : Signal;

// The store.
public sealed class VanityIslandOpenShopSignal : Signal<VanityIslandOpenShopSignalPayload>;
public sealed class VanityIslandShopOpenedSignal : Signal<VanityIslandShopOpenedSignalPayload>;
public sealed class VanityIslandCloseStoreSignal : Signal;
public sealed class VanityIslandShopItemClickedSignal : Signal<VanityIslandViewData, VanityIslandItemViewData>;

/// <summary>The store has shown that a stage begins.</summary>
public sealed class VanityIslandVisualStageStartedSignal : Signal<VanityIslandSectionViewData>;

/// <summary>The store has shown that a stage is complete.</summary>
public sealed class VanityIslandSectionClaimRewardsPlayedSignal : Signal<VanityIslandSectionViewData>;
public sealed class VanityIslandOnCompleteAllItemsSignal : Signal;

// Buying.
public sealed class VanityIslandOpenItemPurchasePopupSignal : Signal<OpenItemPurchasePopupSignalPayload>;
public sealed class VanityIslandPlacePopupOpenedSignal : Signal<VanityIslandViewData, VanityIslandItemViewData>;
public sealed class VanityIslandPlacePopupClickedSignal : Signal<VanityIslandViewData, VanityIslandItemViewData>;
public sealed class VanityIslandPlacePopupClosedSignal : Signal<VanityIslandViewData, VanityIslandItemViewData>;
public sealed class VanityIslandItemPurchasePopupClosedSignal : Signal<ItemPurchasePopupClosedSignalPayload>;

/// <summary>Carries the item's name.</summary>
public sealed class VanityIslandItemPurchaseClickedSignal : Signal<string>;
public sealed class VanityIslandItemPurchaseFinishedSignal : Signal<(string productId, bool success)>;
public sealed class VanityIslandOutOfTokensSignal : Signal<VanityIslandViewData, VanityIslandItemViewData>;

/// <summary>The event's id, and how many tokens.</summary>
public sealed class VanityIslandSpentTokensSignal : Signal<string, int>;
public sealed class VanityIslandItemPlacedSignal : Signal<VanityIslandViewData, VanityIslandItemViewData>;
public sealed class VanityIslandStageCompletedSignal : Signal<VanityIslandStageCompletedPayload>;

/// <summary>Carries the stage that is open now.</summary>
public sealed class VanityIslandStageStartedSignal : Signal<VanityIslandViewData, VanityIslandSectionViewData>;
