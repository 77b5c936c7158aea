/*
 * Shows a short notice before an interstitial and takes it away again. InterstitialAdsPopUp builds
 * the view, and InterstitialAdsPopUpsController opens and closes it through the popup service. The
 * controller keeps the open popup in a field, so that closing needs no argument and at most one is
 * remembered.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Ads;

/// <summary>Says that an advertisement follows, so that none begins under the player's finger.</summary>
public sealed class InterstitialAdsPopUp : PopupViewBase, IPopupDataInitializable<string>
{
    /// <summary>
    /// The controller asks for the popup by this same name, so both strings have to change
    /// together.
    /// </summary>
    [Template("InterstitialAdsTransitionPopup")]
    public InterstitialAdsPopUp()
    {
        var title = NoticeTitle("A short break…");
        var notice = Notice(title, close: null, [Asleep("owl", x: -110), Beside("video")], Group(NoticeWords, 6).Bottom(0));
        // Without other parts, the title is in the middle.
        title.Top(74);
        Screen(Shade(), notice).With(this);
        _showScenario = [Pop(notice, 0.2f)];
        _hideScenario = [Fade(SceneObject, 0, 0.15f)];
    }

    [Sample("interstitialAdsPopUp")]
    public static string Sample() => "";

    /// <summary>
    /// The notice has fixed words, so there is nothing to take from the data.
    /// </summary>
    public void Initialize(string data) { }
}

public interface IInterstitialAdsPopUpsController
{
    Task OpenTransitionPopUp();
    Task CloseTransitionPopUp();
}

public sealed class InterstitialAdsPopUpsController(IPopupService popupService) : IInterstitialAdsPopUpsController
{
    private IPopupView? _transitionPopup;

    public async Task OpenTransitionPopUp()
    {
        await CloseTransitionPopUp();
        _transitionPopup = await popupService.ShowAsync(new ResourceAsset("InterstitialAdsTransitionPopup"), "");
    }

    public async Task CloseTransitionPopUp()
    {
        // With nothing open this does nothing, so callers may close without knowing whether a
        // popup was opened.
        if (_transitionPopup is not { } popup)
            return;
        await popup.CloseAsync();
        // Cleared only after closing has succeeded. If CloseAsync throws, the popup stays
        // remembered and the next call tries again.
        _transitionPopup = null;
    }
}
