using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>A few words, and rewards that rise out of a present.</summary>
public abstract class RewardListPopup : PopupViewBase
{
    protected readonly LocalizedText titleText, descriptionText, buttonText;
    private readonly RisingRewards _rewards = new();

    /// <param name="title">On the ribbon.</param>
    /// <param name="description">Below it.</param>
    /// <param name="button">Takes the rewards.</param>
    /// <param name="pattern">On the present's paper.</param>
    /// <param name="paper">Its colour.</param>
    /// <param name="ribbon">Around it.</param>
    /// <param name="animals">Two who are glad with the player.</param>
    protected RewardListPopup(string title, string description, string button, GiftPattern pattern, Look paper, Look ribbon, (string Left, string Right) animals)
    {
        SceneObject sky, box;
        buttonText = ButtonLabel();
        buttonText.SetLocalization(button, button);
        Screen(
            sky = TreasureSky(),
            Giving((titleText = FeastTitle(title)).Whole, null, (descriptionText = TellingAbove(description)).Whole, box = GiftBox(pattern, paper, ribbon, animals.Left, animals.Right),
                _rewards.SceneObject, Button(buttonText, GoOn)))
            .With(this);
        _showScenario = [.. Unveil(sky, titleText.Whole, box, _rewards.SceneObject)];
        _hideScenario = [Sink(SceneObject)];
    }

    protected virtual void GoOn() => Close();

    protected void ShowRewards(List<IGenericRewardData> rewards) => _rewards.SetRewards(new GenericRewardsData(rewards), default);
}
