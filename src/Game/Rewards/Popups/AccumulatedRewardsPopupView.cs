using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Views;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>What the backend held for the player. The reward itself brings the words; what it doesn't say stays as it is.</summary>
public sealed class AccumulatedRewardsPopupView : RewardListPopup, IPopupDataInitializable<GenericRewardsPayloadData>
{
    private ICollectedAccumulatedRewardsService? _collectedAccumulatedRewards;

    public int _maxRewardToShow = 20;

    [Template("Popups/AccumulatedRewardsPopup")]
    public AccumulatedRewardsPopupView() : this("For you!", "This has been waiting for you.", "gift") { }

    private AccumulatedRewardsPopupView(string title, string description, string picture) : base(title, description, "Claim", picture) { }

    [Template("Popups/MassCompPopUp")]
    public static AccumulatedRewardsPopupView ForCompensation() => new("Sorry!", "Something went wrong. Please take this as a thank you for your patience.", "heart");

    [Sample("accumulatedRewards")]
    public static GenericRewardsPayloadData Sample() => new()
    {
        GenericRewardsData =
        [
            new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 1250), new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.LimitlessLife, 3600),
            new GenericRewardData(GenericRewardData.Basic, 4, (int)GiftType.Booster, 3), new GenericRewardData(GenericRewardData.Basic, 1, (int)GiftType.NewLimitedPrebooster, 30),
            new GenericRewardPackData("gold", 2), new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.MultiplierBy2, 900),
        ],
    };

    [Inject]
    public void Inject(ICollectedAccumulatedRewardsService? collectedAccumulatedRewards = null) => _collectedAccumulatedRewards = collectedAccumulatedRewards;

    public void Initialize(GenericRewardsPayloadData data)
    {
        var words = data.RewardData?.MetaData;
        Say(titleText, words, "title");
        Say(descriptionText, words, "description");
        Say(buttonText, words, "button");
        var rewards = _collectedAccumulatedRewards?.ConvertCollectedRewardsToGenericRewards(data.GenericRewardsData) ?? data.GenericRewardsData.OfType<IGenericRewardData>();
        ShowRewards([.. RewardsUtil.AggregateRewards([.. rewards]).Take(_maxRewardToShow)]);
    }

    private static void Say(LocalizedText text, JObject? words, string member)
    {
        if (words?[member] is JValue { Value: string { Length: > 0 } key })
            text.SetLocalization(key, text.SceneObject.Get<Text>()?.Value ?? "");
    }
}
