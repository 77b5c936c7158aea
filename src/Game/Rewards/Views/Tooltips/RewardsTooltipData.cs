/*
 * Carries a chest's rewards and the target rectangle to RewardsTooltip. The scale is the only part
 * that can be set after construction.
 */
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Tells what is in a chest.</summary>
public sealed class RewardsTooltipData(
    RectTransform target, List<IGenericRewardData> rewards, TooltipAnalyticData tooltipAnalyticData, float screenBoundariesOffsetPercentage)
    : ITooltipData
{
    public string? LocalisationTitleKey => null;
    public string? DefaultTitleText => null;
    public RectTransform Target => target;
    /// <summary>
    /// This is the caller's own list, not a copy, so later changes to it show up here.
    /// </summary>
    public List<IGenericRewardData> Rewards => rewards;
    public float ScreenBoundariesOffsetPercentage => screenBoundariesOffsetPercentage;
    public TooltipAnalyticData TooltipAnalyticData => tooltipAnalyticData;
    public Vector3 NewTooltipScale { get; private set; }
    public bool ShouldOverrideTooltipScale { get; private set; }

    /// <summary>
    /// Call this before the tooltip is initialized, because RewardsTooltip reads the flag only
    /// then. Without the call, the scale stays at its default and is ignored.
    /// </summary>
    public void OverrideTooltipScale(Vector3 scale)
    {
        NewTooltipScale = scale;
        ShouldOverrideTooltipScale = true;
    }
}
