/*
 * Offers a rewarded video as the way to undo a bomb. The constructor builds the button,
 * TryToActivate shows or hides it, and the base class's hook runs the caller's callback once the
 * ad has been shown.
 */
using Nelvora.Game.Ads;
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime.Modules.AreYouSureV2.Runtime.Views;

/// <summary>A bomb undone for a video.</summary>
public sealed class BombRewardedAdsViewController : RewardedAdsViewController
{
    private readonly LocalizedText _adButtonText;
    private readonly BaseUndoButtonVisuals _undoButtonVisuals;
    private readonly Action _adShown;

    public BombRewardedAdsViewController(BaseUndoButtonVisuals undoButtonVisuals, Action adShown)
    {
        _undoButtonVisuals = undoButtonVisuals;
        _adShown = adShown;
        VideoButton(out _adButtonText).SceneObject.With(this);
    }

    protected override string placementKey => "bombExploded";

    public bool TryToActivate()
    {
        // The condition assigns as well as tests, so when no ad is available the button is hidden
        // before false is returned.
        if (!(SceneObject.Active = IsRewardedAdEnabled))
            return false;
        _undoButtonVisuals.SetViews();
        _adButtonText.SetLocalization("ads_bomb_exploded_button", "Undo");
        return true;
    }

    protected override void AdShownSuccessfully() => _adShown();
}
