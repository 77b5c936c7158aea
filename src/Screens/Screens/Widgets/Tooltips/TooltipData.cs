namespace Quillfen.Nelvora.Tooltip.Runtime.Data
{
    /// <summary>The content of a tooltip, and the object to which it points.</summary>
    public interface ITooltipData
    {
        string? LocalisationTitleKey { get; }
        string? DefaultTitleText { get; }
        RectTransform Target { get; }

        /// <summary>How near it may come to the screen's edges, as a part of the screen.</summary>
        float ScreenBoundariesOffsetPercentage { get; }
        Vector3 NewTooltipScale { get; }
        bool ShouldOverrideTooltipScale { get; }
    }
}

namespace Quillfen.Nelvora.Tooltip.Runtime
{
    using Data;

    public sealed class GenericTextTooltipData(
        RectTransform target, string localisationTitleKey, string defaultTitleText,
        float screenBoundariesOffsetPercentage = 0.05f, params object[] dynamicParams)
        : ITooltipData
    {
        public string LocalisationTitleKey => localisationTitleKey;
        public string DefaultTitleText => defaultTitleText;
        public RectTransform Target => target;
        public float ScreenBoundariesOffsetPercentage => screenBoundariesOffsetPercentage;
        public Vector3 NewTooltipScale { get; private set; }
        public bool ShouldOverrideTooltipScale { get; private set; }
        public object[] DynamicParams => dynamicParams;

        public void OverrideTooltipScale(Vector3 newScale)
        {
            NewTooltipScale = newScale;
            ShouldOverrideTooltipScale = true;
        }
    }
}
