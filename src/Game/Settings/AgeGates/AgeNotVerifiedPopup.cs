/*
 * Shows a notice with one button to players who may not go on, reports its opening and its click,
 * and tells the caller once when it goes. Initialize has to follow creation, since it brings the
 * callback. Close and OnDestroy both end in NotifyOnce.
 */
using Modules.AgeVerification;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AgeVerification;

/// <summary>Tells players who are too young that the game ends here.</summary>
public sealed class AgeNotVerifiedPopup : Component
{
    /// <summary>
    /// The name used in analytics, which differs from the template's name.
    /// </summary>
    private const string ReportedName = "AgeAssuranceGenericPopup";

    private Action? _onClosed;
    private IAgeVerificationAnalyticsService? _ageVerificationService;

    [Template(AgeVerificationService.LegalPopup)]
    public AgeNotVerifiedPopup()
    {
        var all = Screen(
            Shade(),
            Notice("Not yet!", close: null, [Somebody(Stance.Proud, "owl", x: -110), Beside("shield")],
                Label("AGE_NOT_VERIFIED", LargeInk, NoticeWords, lines: 5).Top(NoticeTop),
                Button("Close the game", Close).Bottom(NoticeButton)).At(0, 0))
            .With(this);
        var canvas = all.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        // Above the loading panel, which uses order 200 on the same layer.
        canvas.Order = 320;
    }

    public void Initialize(IAgeVerificationAnalyticsService ageVerificationAnalyticsService, Action onClose)
    {
        _ageVerificationService = ageVerificationAnalyticsService;
        _onClosed = onClose;
        _ageVerificationService.OnPopupOpened(ReportedName);
    }

    public void Close()
    {
        // Without Initialize, as in the sample, there is no service and the button just removes
        // the popup.
        _ageVerificationService?.OnPopupClicked(ReportedName);
        NotifyOnce();
        SceneObject.Destroy();
    }

    /// <summary>The caller is told in any case, however the popup was removed.</summary>
    protected override void OnDestroy() => NotifyOnce();

    private void NotifyOnce()
    {
        var tell = _onClosed;
        // Cleared before the call, so that the OnDestroy following Close, or a callback that
        // closes the popup again, finds nothing left to tell.
        _onClosed = null;
        tell?.Invoke();
    }

    [Sample("ageNotVerified")] public static SceneObject Sample() => new AgeNotVerifiedPopup().SceneObject;
}
