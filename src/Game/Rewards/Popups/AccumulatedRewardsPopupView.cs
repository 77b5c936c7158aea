/*
 * Fills a present popup with rewards from a backend payload. The constructor hands the usual texts
 * and the scene to RewardListPopup, which builds the screen. Initialize then takes the text keys
 * out of the payload, replaces the texts that have one, and passes the converted rewards, merged
 * and cut to a limit, to ShowRewards. Inject must run before Initialize, which calls the service.
 * Derived popups give their own texts through the protected constructor and can read the text keys
 * once Initialize has run.
 */
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>
/// Gives rewards that the backend has kept for the player. The reward brings its own texts; where one is missing, the popup's usual text stays.
/// </summary>
public class AccumulatedRewardsPopupView : RewardListPopup, IPopupDataInitializable<GenericRewardsPayloadData>
{
    private ICollectedAccumulatedRewardsService _collectedAccumulatedRewards = null!;

    public int _maxRewardToShow = 20;

    [Template("Popups/AccumulatedRewardsPopup")]
    public AccumulatedRewardsPopupView()
        : this("For you!", "This has been waiting for you.", Pieces.Surprise(GiftPattern.Stars, Pieces.Blue, Pieces.Pink, "bear", "bunny")) { }

    protected AccumulatedRewardsPopupView(string title, string description, GivingPlace place) : base(title, description, "Claim", place) { }

    protected AccumulatedRewardsPopupViewData _accumulatedRewardsPopupViewData { get; private set; } = new(
        TitleId: null, DescriptionId: null, ButtonTextId: null);

    [Sample("accumulatedRewards")]
    public static GenericRewardsPayloadData Sample() => new()
    {
        GenericRewardsData =
        [
            new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 1250),
            new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.LimitlessLife, 3600),
            new GenericRewardData(GenericRewardData.Basic, 4, (int)GiftType.Booster, 3),
            new GenericRewardData(GenericRewardData.Basic, 1, (int)GiftType.NewLimitedPrebooster, 30),
            new GenericRewardPackData("gold", 2), new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.MultiplierBy2, 900),
        ],
    };

    [Inject]
    public void Inject(ICollectedAccumulatedRewardsService collectedAccumulatedRewards) =>
        _collectedAccumulatedRewards = collectedAccumulatedRewards;

    public virtual void Initialize(GenericRewardsPayloadData data)
    {
        _accumulatedRewardsPopupViewData = AccumulatedRewardsPopupViewData.Of(data);
        Say(titleText, _accumulatedRewardsPopupViewData.TitleId);
        Say(descriptionText, _accumulatedRewardsPopupViewData.DescriptionId);
        Say(buttonText, _accumulatedRewardsPopupViewData.ButtonTextId);
        var rewards = _collectedAccumulatedRewards.ConvertCollectedRewardsToGenericRewards(data.GenericRewardsData);
        // Merging comes before the cut, so the limit counts merged entries: of 25 the first 20 are
        // shown.
        ShowRewards([.. RewardsUtil.AggregateRewards([.. rewards]).Take(_maxRewardToShow)]);
    }

    private static void Say(LocalizedText text, string? key)
    {
        // A null or empty key leaves the label as the constructor set it. Otherwise the label's
        // present text goes along as the fallback, or an empty one if there is no Text.
        if (!string.IsNullOrEmpty(key))
            text.SetLocalization(key, text.SceneObject.Get<Text>()?.Value ?? "");
    }
}
