using Data;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Rewards.Runtime;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>Shows presents. They fly to their places when the player has taken them and no other popup comes.</summary>
public abstract class PresentPopUp : PopUp
{
    private readonly StandingRewards _prizes = new(780, 220);
    private bool _isOpen;

    protected PresentPopUp(string title, string text, SceneObject header) =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(title, 1330, null,
                header,
                Label(text, LargeInk, 820, lines: 2).Top(490),
                _prizes.Top(668),
                Button("Claim", OnContinueButtonDown).Bottom(64)))
            .With(this);

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _isOpen = true;
    }

    /// <summary>A second tap while it closes gives nothing more.</summary>
    public void OnContinueButtonDown()
    {
        if (!_isOpen)
            return;
        _isOpen = false;
        Take();
        Close();
        _screenArguments?.onCompleteAction?.Invoke();
    }

    protected void Show(List<GiftData> gifts) => _prizes.SetRewards(new([.. RewardsUtil.CreateGenericRewardsListFromGiftsList(gifts)]), default);

    /// <summary>Where the presents are only given now.</summary>
    protected virtual void Take() { }
}
