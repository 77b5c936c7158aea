using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Nelvora.Game.Ads;

/// <summary>Tells the player why there was no video.</summary>
public abstract class RewardedAdsViewBase : GameView
{
    /// <summary>What the message points at; without it there is none.</summary>
    protected RectTransform? TooltipAnchor { get; set; }

    protected void ShowErrorTooltip(RewardedAdsError error, string impressionSource)
    {
        var (key, defaultText) = RewardedAdsErrorUtils.GetErrorLocalizationData(error);
        if (key.Length == 0 || TooltipAnchor == null)
            return;
        SignalBus.Get<ShowTooltipSignal>().Invoke(new(new AddressableAsset(GenericTextTooltip.Address), new GenericTextTooltipData(TooltipAnchor, key, defaultText)));
        SignalBus.Get<RewardedAdsErrorTooltipShownSignal>().Invoke(new() { PlacementName = impressionSource, Type = $"{error}" });
    }
}
