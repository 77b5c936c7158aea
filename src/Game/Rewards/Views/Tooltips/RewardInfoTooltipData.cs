/*
 * Carries one reward and the rectangle that its tooltip belongs to, in the form that ITooltipData
 * asks for. Apart from what the constructors receive, its values are fixed, and it never asks for
 * another scale.
 */
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Tells of one reward.</summary>
public sealed class RewardInfoTooltipData<T>(T data, RectTransform target, TooltipAnalyticData analyticData) : ITooltipData
{
    /// <summary>
    /// Sets the title and the offset, but leaves the analytics at their default. The primary
    /// constructor does the reverse: it takes analytics and leaves the titles null and the offset
    /// 0.
    /// </summary>
    public RewardInfoTooltipData(
        T data, RectTransform target, string localisationTitleKey, string defaultTitleText, float screenBoundariesOffsetPercentage)
        : this(data, target, default) =>
        (LocalisationTitleKey, DefaultTitleText, ScreenBoundariesOffsetPercentage) =
            (localisationTitleKey, defaultTitleText, screenBoundariesOffsetPercentage);

    public string? LocalisationTitleKey { get; }
    public string? DefaultTitleText { get; }
    public RectTransform Target => target;
    public float ScreenBoundariesOffsetPercentage { get; }
    public Vector3 NewTooltipScale => default;
    public bool ShouldOverrideTooltipScale => false;
    public TooltipAnalyticData AnalyticData => analyticData;
    public T Data => data;
}
