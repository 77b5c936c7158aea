/*
 * Offers a video as a way to go on, once for a lack of space and once for a lack of time.
 * TryToActivate looks up the configuration under the controller's placementKey, shows or hides the
 * controller to match, and returns whether it is shown. AreYouSureButtonComponentView uses that
 * answer to decide what else to show. When a video has been shown successfully, each controller
 * calls the action it got in its constructor.
 */
using Nelvora.Game.Ads;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.RewardedAdsV2.Runtime.View.Placements;

/// <summary>Brings the player back into the level for a video, or for coins as usual.</summary>
public sealed class OutOfSpaceRewardedAdsViewController : RewardedAdsViewController
{
    private readonly LocalizedText _adButtonText, _offerButtonText;
    private readonly Action _adShown;

    public OutOfSpaceRewardedAdsViewController(Action playOn, Action adShown)
    {
        _adShown = adShown;
        _offerButtonText = ButtonLabel(Green, AreYouSureButtonComponentView.Width, AreYouSureButtonComponentView.Height);
        Column(AreYouSureButtonComponentView.Gap,
            Button(_offerButtonText, playOn, Green, AreYouSureButtonComponentView.Width, AreYouSureButtonComponentView.Height),
            VideoButton(out _adButtonText)).With(this);
    }

    protected override string placementKey => "outOfSpace";

    public bool TryToActivate(AreYouSureButtonComponentData data)
    {
        // Null if rewarded ads are off, the service is absent, or the configuration is missing or
        // of another type, which "as" turns into null.
        var offered = IsRewardedAdEnabled ? RewardedAdsService?.GetConfig(placementKey) as OutOfSpaceRewardedAdsPlacementData : null;
        // Set before the early return, so that a call without an offer also hides what an earlier
        // call has shown.
        SceneObject.Active = offered != null;
        if (offered == null)
            return false;
        _offerButtonText.SetLocalization(AreYouSureConst.PlayOnKey, data.ButtonDefaultText, data.ReviveCost);
        // Only an amount of exactly 1 takes the text for one tile.
        _adButtonText.SetLocalization(
            offered.RewardAmount == 1 ? "qv_ads_out_of_space_button_one_tile" : "qv_ads_out_of_space_button_multiple_tiles", "Play On");
        return true;
    }

    protected override void AdShownSuccessfully() => _adShown();
}

/// <summary>Gives more time for a video. The button for coins keeps its place.</summary>
public sealed class OutOfTimeRewardedAdsViewController : RewardedAdsViewController
{
    private const string _outOfTimeAdsLocalizationKey = "ads_out_of_time_button";

    private readonly LocalizedText _adButtonText;
    private readonly Action _adShown;

    public OutOfTimeRewardedAdsViewController(Action adShown)
    {
        _adShown = adShown;
        // The video button itself becomes this controller's view. There is no button for coins
        // here, because the main one stays visible above it.
        VideoButton(out _adButtonText).SceneObject.With(this);
    }

    protected override string placementKey => "outOfTime";

    public bool TryToActivate(AreYouSureButtonComponentData data)
    {
        var offered = IsRewardedAdEnabled ? RewardedAdsService?.GetConfig(placementKey) as OutOfTimeRewardedAdsPlacementData : null;
        SceneObject.Active = offered != null;
        // The label is set only for a real offer. With TimeInSeconds at 30 the default text reads
        // "Add 30 seconds".
        if (offered != null)
            _adButtonText.SetLocalization(_outOfTimeAdsLocalizationKey, "Add {0} seconds", offered.TimeInSeconds);
        return offered != null;
    }

    protected override void AdShownSuccessfully() => _adShown();
}
