/*
 * Offers lives for a video when the player has none left, and plugs that offer in through a
 * factory bound to its interfaces. Activate reads the configuration and shows the button only if
 * there is one; after a watched video the base class calls AdShownSuccessfully, which claims the
 * lives and then reports back.
 */
using Modules.Gift.Scripts;
using Nelvora.Game.Lives;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Ads;

/// <summary>A life for a video, beside the full set for coins.</summary>
public sealed class OutOfLivesRewardedAdsViewController : RewardedAdsViewController, ILifeOffer
{
    private readonly LocalizedText adLifeAmountText;
    private readonly Action _adShown;
    private IGiftManager _giftManager = null!;
    /// <summary>
    /// Set by Activate and read again after the video, so the lives claimed match the amount shown.
    /// </summary>
    private OutOfLivesRewardedAdsPlacementData? _configData;

    /// <param name="adShown">The life has come.</param>
    public OutOfLivesRewardedAdsViewController(Action adShown)
    {
        _adShown = adShown;
        VideoButton(out adLifeAmountText, 700, 150).SceneObject.With(this);
    }

    protected override string placementKey => RewardedAdsConsts.OutOfLives;

    [Inject]
    public void ReceiveGifts(IGiftManager giftManager) => _giftManager = giftManager;

    public void Activate()
    {
        _configData = IsRewardedAdEnabled ? RewardedAdsService?.GetConfig(placementKey) as OutOfLivesRewardedAdsPlacementData : null;
        SceneObject.Active = _configData != null;
        // Without a configuration the number is left out of the text, but the button is hidden
        // then.
        adLifeAmountText.SetNonLocalizedText($"+{_configData?.RewardAmount} <sprite=heart>");
    }

    protected override void AdShownSuccessfully()
    {
        // The lives are claimed before the callback, so whoever hears of the gain comes after the
        // claim. If Activate has stored nothing, the amount is 0.
        _giftManager.ClaimLifeGift(
            _configData?.RewardAmount ?? 0,
            InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Rewarded, isWithCachedDefaults: false));
        _adShown();
    }
}

public sealed class VideosForLives : ILifeOfferFactory
{
    public ILifeOffer Create(Action gained) => new OutOfLivesRewardedAdsViewController(gained);
}

[RootInstaller]
public sealed class VideosForLivesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<VideosForLives>().AsInterfaces().Single();
}
