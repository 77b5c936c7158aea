using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

public sealed class AdRequestedSignal : Signal<AdRequestedSignalPayload>;
public sealed class AdLoadFailedSignal : Signal<AdLoadFailedSignalPayload>;
public sealed class MaxAdsLoadedSignal : Signal<MaxAdsLoadedSignalPayload>;
public sealed class AdFailedToShowSignal : Signal<AdFailedToShowSignalPayload>;

/// <summary>An offer for an advertisement can be seen.</summary>
public sealed class AdSlotCreatedSignal : Signal<AdSlotCreatedSignalPayload>;
public sealed class AdWatchButtonClickedSignal : Signal<AdSlotCreatedSignalPayload>;

/// <summary>Carries the advertisement to be shown next, which was chosen from several units.</summary>
public sealed class AdWinnerConfirmedSignal : Signal<AdWinnerConfirmedSignalPayload>;

/// <summary>Carries the kind of advertisement.</summary>
public sealed class BidFloorPredictionFailedSignal : Signal<string>;

/// <summary>Carries the names of the configurations, and of all units if there are several.</summary>
public sealed class MaxSdkInitializedSignal : Signal<AdNetworkConfiguration, string, List<string>>;

/// <summary>All of these carry the place that offered the video.</summary>
public sealed class RewardedAdsStartedSignal : Signal<AdInfo, string>;
public sealed class RewardedAdFinishedSignal : Signal<AdInfo, string>;
public sealed class AdEarnedRewardSignal : Signal<AdEarnedRewardSignalPayload>;
public sealed class RewardedAdsHiddenSignal : Signal<RewardedAdsHiddenPayload>;
public sealed class RewardedAdsButtonClickSignal : Signal<string>;
public sealed class RewardedAdsLoadingSignal : Signal<string>;
public sealed class RewardedAdsFinishedLoadingSignal : Signal;
public sealed class RewardedAdsNotShownSignal : Signal<string>;
public sealed class RewardedAdsErrorTooltipShownSignal : Signal<RewardedAdsErrorAnalyticsPayload>;

/// <summary>An interstitial takes the place of a video.</summary>
public sealed class RvInterstitialFallbackSignal : Signal<RvInterstitialFallbackPayload>;

public sealed class InterstitialAdsStartSignal : Signal<InterstitialAdsStartSignalPayload>;

/// <summary>Carries the moment's name.</summary>
public sealed class InterstitialAdsEndSignal : Signal<AdInfo, string>;

/// <summary>A full-screen advertisement has closed.</summary>
public sealed class AdFinishedSignal : Signal<AdFinishedPayload>;
