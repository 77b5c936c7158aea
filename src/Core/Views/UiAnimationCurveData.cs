using Nelvora.Engine.Motion;

namespace Nelvora.Core.Views;

/// <summary>Times, in seconds, and curves that all popups and panels share.</summary>
public sealed class UiAnimationCurveData
{
    public float PopupStartAlpha = 0.35f, PanelFadeDuration = 0.12f, PopUpPanelEnterDuration = 0.4f;
    public Ease PopUpEntranceEase = Ease.OutBack;

    public float BackGroundAlpha = 0.72f, BackGroundFadeInStartPosition, BackGroundFadeInDuration = 0.25f;

    public float PopUpExitCurveTime = 0.16f, AlphaDecayStartPosition = 0.06f, AlphaDecayDuration = 0.1f, BackGroundDecayTime = 0.16f;

    /// <summary>The panel's size while it leaves.</summary>
    public AnimationCurve PopUpExitCurve = new(new CurveKey(0, 1), new CurveKey(0.35f, 1.05f), new CurveKey(1, 0.7f, -1.2f));

    public static UiAnimationCurveData Default { get; } = new();
}
