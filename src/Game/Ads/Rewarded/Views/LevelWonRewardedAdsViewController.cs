/*
 * Offers a video on the win screen, either the usual one for extra coins or a triggered offer that
 * replaces it. Activate chooses between them, sets the amount and shows or hides the button;
 * OnClick then follows the same choice through _isTriggered. The usual video runs through the base
 * class and ends in AdShownSuccessfully, while a triggered one is handed to its placement. While
 * such an offer is heard, its hiding leads back to Activate with the same coins, and its failure
 * to a tooltip.
 */
using Data;
using Levels.Difficulty;
using Modules.Core.Scripts.Stats;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Animations.Service;
using Modules.Reward.Scripts.Coin;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Ads;

/// <summary>More coins for a won level, if the player watches a video. An offer of its own takes the place of the usual one.</summary>
public sealed class LevelWonRewardedAdsViewController : RewardedAdsViewController
{
    private const string LevelWon = RewardedAdsConsts.LevelWon, TriggeredOffer = "rv_win_screen";
    private const float SubtleScale = 0.7f;

    private readonly LocalizedText addCoinsAmountText;
    private readonly Action _adShown;
    private ILobbyRewardAnimationService _lobbyRewards = null!;
    private ILevelDifficultyService _levelDifficultyService = null!;
    private IWinScreenRvPlacement? _winScreenRvPlacement;
    private AppCycleAnalyticsService _analytics = null!;
    private ILogger _logger = null!;
    /// <summary>
    /// The base class reads this for its checks, signals and the video itself, so it has to match
    /// the current offer.
    /// </summary>
    private string _placementKey = LevelWon;
    private int _lastCoins;
    /// <summary>
    /// _hearsOffer is true exactly while both offer subscriptions are in place; only HearOffer and
    /// ForgetOffer change it.
    /// </summary>
    private bool _isTriggered, _hearsOffer;

    public LevelWonRewardedAdsViewController(Action adShown)
    {
        _adShown = adShown;
        VideoButton(out addCoinsAmountText, 524, 140).SceneObject.With(this);
    }

    public int CoinsAmount { get; private set; }
    public int MultiplyCoinsBy { get; private set; }

    protected override string placementKey => _placementKey;

    [Inject]
    public void ReceiveRewards(
        ILogger logger, ILobbyRewardAnimationService lobbyRewards, ILevelDifficultyService levelDifficultyService,
        AppCycleAnalyticsService analytics, IWinScreenRvPlacement? winScreenRvPlacement = null) =>
        (_logger, _lobbyRewards, _levelDifficultyService, _winScreenRvPlacement, _analytics) =
        (logger, lobbyRewards, levelDifficultyService, winScreenRvPlacement, analytics);

    /// <param name="coins">The coins that the level has paid.</param>
    public void Activate(int coins)
    {
        // Kept so that OnOfferHidden can work out the usual offer again for the same win.
        _lastCoins = coins;
        // A click on a triggered offer changes the key. It must be back before IsRewardedAdEnabled
        // is read below, or the wrong place would be asked about.
        _placementKey = LevelWon;
        _isTriggered = false;
        if (_winScreenRvPlacement is { IsActive: true } offer)
        {
            HearOffer(offer);
            _isTriggered = true;
            CoinsAmount = offer.CoinAmount;
            // A triggered offer has a fixed amount, so no multiplier applies.
            MultiplyCoinsBy = 0;
            SceneObject.Transform.LocalScale = new(1);
            ShowAmount();
            return;
        }
        // No configuration, or one of another type, ends as 0 coins, which hides the button in
        // ShowAmount.
        var data = IsRewardedAdEnabled ? RewardedAdsService?.GetConfig(LevelWon) as LevelWonRewardedAdsPlacementData : null;
        (CoinsAmount, MultiplyCoinsBy) = data == null ? (0, 0) : WorthOf(data, coins);
        SceneObject.Transform.LocalScale = new(data?.Flavor == "Subtle" ? SubtleScale : 1);
        ShowAmount();
    }

    /// <summary>
    /// Only the usual offer goes through the base class, with its guard against a second tap and
    /// its loader. The triggered one skips both, and doesn't reach AdShownSuccessfully from here.
    /// </summary>
    public override void OnClick()
    {
        if (!_isTriggered)
        {
            base.OnClick();
            return;
        }
        _placementKey = TriggeredOffer;
        _winScreenRvPlacement?.TriggerAd();
        _analytics.SendWinScreenButtonClicked("triggered_rv_level_won");
    }

    public override void Deactivate()
    {
        // Let go first, so that the offer can't call back into a view that is being closed.
        ForgetOffer();
        SceneObject.Active = false;
        base.Deactivate();
    }

    protected override void Cancel()
    {
        base.Cancel();
        // Cancel also comes from OnDisable. If the object is still active in the hierarchy, the
        // offer stays heard, so its hiding can still bring the usual one back.
        if (!SceneObject.ActiveInHierarchy)
            ForgetOffer();
    }

    protected override void AdShownSuccessfully()
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Rewarded, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("multiplier_coeff", MultiplyCoinsBy);
        // The player has the coins, whether or not there is anything in which they can fly.
        var coins = new CoinReward(CoinsAmount);
        coins.AddToQueue();
        _lobbyRewards.LobbyRewardQueue.AddToQueueOnlyAnimation(coins);
        // The callback runs before the inventory command below, so it mustn't rely on that command
        // having been executed.
        _adShown();
        InventoryUpdateCommand.Execute(InventoryUpdateRequest.Create(new GiftData(CoinsAmount, 0, GiftType.Coin), payload), productId: null);
    }

    /// <summary>
    /// Gives the coins to add and the multiplier to report. Without a list of values, 40 coins and
    /// a multiplier of 3 give (120, 3), and the 120 come on top of the 40 already paid. With a
    /// list, the entry for the level's difficulty gives a fixed amount and multiplier 0.
    /// </summary>
    private (int Coins, int Multiplier) WorthOf(LevelWonRewardedAdsPlacementData data, int coins)
    {
        if (data.AdCoinValues is not { } values)
            return (coins * data.MultiplyCoinsBy, data.MultiplyCoinsBy);
        // Entries are matched by the text of the difficulty, so LevelType must be spelled exactly
        // like it, including case.
        var difficulty = $"{_levelDifficultyService.GetLevelDifficultyForProgressForLevelWin()}";
        if (values.Find(value => value.LevelType == difficulty) is { } worth)
            return (worth.CoinsAmount, 0);
        // An empty list ends here too: it doesn't fall back to the multiplier, and the button
        // stays hidden.
        _logger.Error($"Rewarded ads for {difficulty} level  is not configured", "RewardedAds");
        return (0, 0);
    }

    private void ShowAmount()
    {
        // A triggered offer is shown even with 0 coins, because its rewards may be of another
        // kind.
        SceneObject.Active = CoinsAmount > 0 || _isTriggered;
        addCoinsAmountText.SetNonLocalizedText(
            _isTriggered && _winScreenRvPlacement?.RewardsData is { } rewards
                ? WordsOf(rewards) : $"+{CoinsAmount} <sprite=coin>");
    }

    /// <summary>Such an offer may bring more than coins.</summary>
    private static string WordsOf(GenericRewardsData rewards) => string.Join(
        "  ",
        RewardsUtil.GetOrderedAggregatedGiftsFromGenericRewards(rewards)
            .Select(static gift => $"+{GiftPictures.AmountOf(gift).TrimStart('x')} <sprite={GiftPictures.Of(gift)}>"));

    private void HearOffer(IWinScreenRvPlacement offer)
    {
        // Activate can run again while the same offer is active; a second subscription would make
        // each handler run twice.
        if (_hearsOffer)
            return;
        _hearsOffer = true;
        offer.OnHidden += OnOfferHidden;
        SignalBus.Get<TriggerRvAdFailedSignal>().Subscribe(OnOfferFailed);
    }

    private void ForgetOffer()
    {
        if (!_hearsOffer)
            return;
        _hearsOffer = false;
        _winScreenRvPlacement!.OnHidden -= OnOfferHidden;
        SignalBus.Get<TriggerRvAdFailedSignal>().Unsubscribe(OnOfferFailed);
    }

    private void OnOfferHidden()
    {
        // Must come before Activate, which may subscribe again if an offer is still active;
        // forgetting afterwards would drop that new subscription.
        ForgetOffer();
        if (SceneObject.ActiveInHierarchy)
            Activate(_lastCoins);
    }

    private void OnOfferFailed(TriggerRvAdFailedPayload failure)
    {
        // The signal is shared by all kinds of placement, so failures in the lobby or in a level
        // are passed over.
        if (failure.PlacementType == RVPlacementType.WinScreen)
            ShowErrorTooltip(failure.Error, $"RV{failure.PlacementType}");
    }
}
