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
    private readonly RisingRewards _rewards;

    /// <param name="title">The words on the ribbon.</param>
    /// <param name="description">Below it.</param>
    /// <param name="button">Takes the rewards.</param>
    /// <param name="place">The scene in which the present is opened.</param>
    protected RewardListPopup(string title, string description, string button, GivingPlace place)
    {
        _rewards = new(place);
        buttonText = ButtonLabel();
        buttonText.SetLocalization(button, button);
        Screen(
            place.Sky,
            Giving(
                (titleText = FeastTitle(title)).Whole, close: null, (descriptionText = FeastMessageAbove(description)).Whole,
                place, _rewards.SceneObject, Button(buttonText, GoOn)))
            .With(this);
        _showScenario = [.. Unveil(place.Sky, titleText.Whole)];
        _hideScenario = [Sink(SceneObject)];
    }

    protected virtual void GoOn() => Close();

    protected void ShowRewards(List<IGenericRewardData> rewards) => _rewards.SetRewards(new GenericRewardsData(rewards), default);
}
