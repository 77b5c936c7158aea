using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>A panel with a few words, some rewards and a button; it is as high as the rewards need.</summary>
public abstract class RewardListPopup : PopupViewBase
{
    private const float AboveRewards = 510, BelowRewards = 316;
    private const int MostOnStand = 4;

    protected readonly LocalizedText titleText, descriptionText, buttonText;
    private readonly RewardsHolderView _rewardsHolder = new(820) { IsAsLargeAsCanBe = true };
    private readonly StandingRewards _stand = new(840, 190);
    private readonly SceneObject _panel;

    protected RewardListPopup(string title, string description, string button, string picture)
    {
        SceneObject shade, present;
        buttonText = ButtonLabel();
        buttonText.SetLocalization(button, button);
        Screen(
            shade = Shade(),
            _panel = Popup(titleText = PopupTitle(title), AboveRewards + BelowRewards, null,
                Shining(300, present = Icon(picture, 200).SceneObject),
                descriptionText = Label(description, LargeInk, 840, lines: 2).Top(345),
                _rewardsHolder.Top(AboveRewards), _stand.Top(AboveRewards - 20),
                Button(buttonText, GoOn).Bottom(64)))
            .With(this);
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(_panel), Pulse(present)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    protected virtual void GoOn() => Close();

    protected void ShowRewards(List<IGenericRewardData> rewards)
    {
        var isFew = RewardsUtil.AggregateByType(rewards).Count <= MostOnStand;
        (_stand.SceneObject.Active, _rewardsHolder.SceneObject.Active) = (isFew, !isFew);
        if (isFew)
            _stand.SetRewards(new GenericRewardsData(rewards), default);
        else
            _rewardsHolder.SetRewards(new GenericRewardsData(rewards), default);
        var height = isFew ? Placing.RectOf(_stand).SizeDelta.Y + 20 : _rewardsHolder.LinesOf(_rewardsHolder.Views.Count).Rows * _rewardsHolder.Pitch.Y;
        Placing.RectOf(_panel).SizeDelta = new Vector2(PopupWidth, AboveRewards + height + BelowRewards);
    }
}
