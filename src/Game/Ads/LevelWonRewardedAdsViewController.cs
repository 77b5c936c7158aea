/*
 * Shows a button that offers extra coins after a won level. Activate works out the amount from the
 * placement's multiplier and hides the button when there is nothing to offer. After a watched
 * video, AdShownSuccessfully grants the stored CoinsAmount and then calls the action given to the
 * constructor, so Activate has to come first.
 */
using Data;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Animations.Service;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Ads;

/// <summary>More coins for a won level, if the player watches a video.</summary>
public sealed class LevelWonRewardedAdsViewController : RewardedAdsViewController
{
    private readonly LocalizedText addCoinsAmountText;
    private readonly Action _adShown;
    private ILobbyRewardAnimationService? _lobbyRewards;

    public LevelWonRewardedAdsViewController(Action adShown)
    {
        _adShown = adShown;
        VideoButton(OnClick, out addCoinsAmountText, 560, 140).SceneObject.With(this);
    }

    public int CoinsAmount { get; private set; }
    public int MultiplyCoinsBy { get; private set; }

    protected override string placementKey => "levelWon";

    [Inject]
    public void ReceiveRewards(ILobbyRewardAnimationService? lobbyRewards = null) => _lobbyRewards = lobbyRewards;

    /// <param name="coins">What the level has paid.</param>
    public void Activate(int coins)
    {
        // No enabled video, no service or a configuration of another type all give 0, which hides
        // the button below.
        MultiplyCoinsBy = IsRewardedAdEnabled && RewardedAdsService?.GetConfig(placementKey) is LevelWonRewardedAdsPlacementData offer ? offer.MultiplyCoinsBy : 0;
        // The product is the whole extra amount: 40 coins with a multiplier of 3 show and grant
        // +120. With 0 coins there is no offer either.
        CoinsAmount = coins * MultiplyCoinsBy;
        SceneObject.Active = CoinsAmount > 0;
        addCoinsAmountText.SetNonLocalizedText($"+{CoinsAmount} <sprite=coin>");
    }

    public override void Deactivate()
    {
        SceneObject.Active = false;
        base.Deactivate();
    }

    protected override void AdShownSuccessfully()
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Rewarded, isWithCachedDefaults: false);
        // Grants the amount kept by Activate, the same one the button showed, without asking the
        // configuration again. The reward service is optional and may be null here.
        new LobbyRewardClaimAnimationService(_lobbyRewards).ClaimReward([new GiftData(CoinsAmount, 0, GiftType.Coin)], payload);
        _adShown();
    }
}
