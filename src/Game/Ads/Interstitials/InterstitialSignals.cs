using System.Runtime.Serialization;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Ads;

/// <summary>Moments at which an advertisement may fill the screen. The configuration and the network know them by these names.</summary>
public enum InterstitialAdTrigger
{
    [EnumMember(Value = "interstitial_ads_level_win")] LevelWin = 0,
    [EnumMember(Value = "interstitial_ads_level_fail")] LevelFail = 1,
    [EnumMember(Value = "interstitial_ads_level_attempt")] LevelAttempt = 2,
    [EnumMember(Value = "interstitial_ads_secondary_win")] SecondaryWin = 3,
    [EnumMember(Value = "interstitial_ads_secondary_lose")] SecondaryLose = 4,
}

/// <summary>Why there was none, in words for the statistics.</summary>
public enum InterstitialAdsError
{
    [EnumMember(Value = "no error")] NoError = 0,
    [EnumMember(Value = "unspecified")] Unspecified = 1,
    [EnumMember(Value = "feature disabled")] FeatureDisabled = 2,
    [EnumMember(Value = "no network connection")] NoNetworkConnection = 3,
    [EnumMember(Value = "cant find ad")] CantFindAd = 4,
    [EnumMember(Value = "no ads pack")] NoAdsPack = 5,
    [EnumMember(Value = "config not loaded")] ConfigNotLoaded = 6,
    [EnumMember(Value = "below unlock level")] BelowUnlockLevel = 7,
    [EnumMember(Value = "frequency not met")] FrequencyNotMet = 8,
    [EnumMember(Value = "cooldown last interstitial")] CooldownLastInterstitial = 9,
    [EnumMember(Value = "cooldown last rewarded")] CooldownLastRewarded = 10,
    [EnumMember(Value = "cooldown last purchase")] CooldownLastPurchase = 11,
    [EnumMember(Value = "ad show failed")] AdShowFailed = 12,
    [EnumMember(Value = "canceled by user")] Canceled = 13,
    [EnumMember(Value = "not supported trigger")] NotSupportedTrigger = 14,
}

/// <summary>A moment at which an advertisement may fill the screen, once the named sequence comes to it.</summary>
public sealed class ShowInterstitialAdSignal : Signal<InterstitialAdTrigger, SequenceKind>;

/// <summary>The game itself has no listener for it.</summary>
public sealed class InterstitialAdsStartLoadingSignal : Signal;

/// <summary>The game itself has no listener for it.</summary>
public sealed class InterstitialAdsEndLoadingSignal : Signal;

/// <summary>Carries the name of the moment. The game itself has no listener for it.</summary>
public sealed class InterstitialAdsSuccessSignal : Signal<string>;
public sealed class InterstitialAdsErrorSignal : Signal<InterstitialAdsError, InterstitialAdTrigger>;

/// <summary>Carries the product that was bought.</summary>
public sealed class InterstitialAdsInAppPurchaseSuccess : Signal<string>;
