using System.Numerics;
using Nelvora.Engine.Canvases;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Tells what is in a chest.</summary>
public sealed class RewardsTooltipData(
    RectTransform target, List<IGenericRewardData> rewards, TooltipAnalyticData tooltipAnalyticData, float screenBoundariesOffsetPercentage)
    : ITooltipData
{
    public string? LocalisationTitleKey => DefaultTitleText;

    /// <summary>How the chest is earned, above what is in it.</summary>
    public string? DefaultTitleText { get; init; }
    public RectTransform Target => target;
    public List<IGenericRewardData> Rewards => rewards;
    public float ScreenBoundariesOffsetPercentage => screenBoundariesOffsetPercentage;
    public TooltipAnalyticData TooltipAnalyticData => tooltipAnalyticData;
    public Vector3 NewTooltipScale { get; private set; }
    public bool ShouldOverrideTooltipScale { get; private set; }

    public void OverrideTooltipScale(Vector3 scale)
    {
        NewTooltipScale = scale;
        ShouldOverrideTooltipScale = true;
    }
}
