namespace Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;

/// <summary>The button that the player has pressed. The main button's meaning depends on the content.</summary>
public enum AreYouSureClickType
{
    X = 0,
    PlayOn = 1,
    MoreTime = 2,
    BombUndo = 3,
    Quit = 4,
    Unspecified = 5,
}

// All payloads share one record of the popup, so later changes to it also show up in earlier payloads.
public sealed record AreYouSurePopupImpressionPayload(AreYouSureAnalyticsDataWrapper? DataWrapper, AreYouSureContentType ContentType);
public sealed record AreYouSureStripImpressionPayload(AreYouSureAnalyticsDataWrapper? DataWrapper);
public sealed record AreYouSurePopupClickedPayload(
    AreYouSureAnalyticsDataWrapper? DataWrapper, AreYouSureContentType ContentType, AreYouSureClickType ClickType);
public sealed record AreYouSureBannerImpressionPayload(AreYouSureAnalyticsDataWrapper? DataWrapper, AreYouSureBundleAnalyticsData BundleData);
public sealed record AreYouSureBannerClickedPayload(AreYouSureAnalyticsDataWrapper? DataWrapper, AreYouSureBundleAnalyticsData BundleData);
public sealed record AreYouSureHoldToSeeBoardPayload(AreYouSureAnalyticsDataWrapper? DataWrapper);
public sealed record AreYouSureCoinBalanceClickedPayload(AreYouSureAnalyticsDataWrapper? DataWrapper);

public sealed class AreYouSurePopupImpressionSignal : Signal<AreYouSurePopupImpressionPayload>;
public sealed class AreYouSureStripImpressionSignal : Signal<AreYouSureStripImpressionPayload>;
public sealed class AreYouSurePopupClickedSignal : Signal<AreYouSurePopupClickedPayload>;
public sealed class AreYouSureBannerImpressionSignal : Signal<AreYouSureBannerImpressionPayload>;
public sealed class AreYouSureBannerClickedSignal : Signal<AreYouSureBannerClickedPayload>;
public sealed class HoldToSeeTheBoardClickedSignal : Signal;
public sealed class AreYouSureHoldToSeeBoardSignal : Signal<AreYouSureHoldToSeeBoardPayload>;
public sealed class AreYouSureCoinBalanceClickedSignal : Signal<AreYouSureCoinBalanceClickedPayload>;

/// <summary>The player goes on playing the level.</summary>
public sealed class AreYouSureReviveSignal : Signal;
public sealed class AreYouSureNelvoPassPurchasedSignal : Signal;
public sealed class AreYouSureClosePopupSignal : Signal;
