using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Nelvora.Game.Ads;

/// <summary>Tells the player why there was no video.</summary>
public abstract class RewardedAdsViewBase : GameView
{
    /// <summary>The message points at it; without an anchor there is no message.</summary>
    protected RectTransform? TooltipAnchor { get; set; }

    /// <summary>For views with their own button. Returns false if there is nothing to say.</summary>
    public static bool TryShowReason(RewardedAdsError error, RectTransform anchor)
    {
        var (key, defaultText) = RewardedAdsErrorUtils.GetErrorLocalizationData(error);
        if (key.Length == 0)
            return false;
        SignalBus.Get<ShowTooltipSignal>().Invoke(
            new(new AddressableAsset(GenericTextTooltip.Address), new GenericTextTooltipData(anchor, key, defaultText)));
        return true;
    }

    protected void ShowErrorTooltip(RewardedAdsError error, string impressionSource)
    {
        if (TooltipAnchor != null && TryShowReason(error, TooltipAnchor))
            SignalBus.Get<RewardedAdsErrorTooltipShownSignal>().Invoke(new() { PlacementName = impressionSource, Type = $"{error}" });
    }
}
