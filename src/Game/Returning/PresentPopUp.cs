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
    private readonly RisingRewards _prizes = new();
    private bool _isOpen;

    /// <param name="title">On the ribbon.</param>
    /// <param name="text">Below it.</param>
    /// <param name="sky">Behind everything.</param>
    /// <param name="box">The present, with who brings it.</param>
    protected PresentPopUp(string title, string text, SceneObject sky, SceneObject box) =>
        Screen(
            sky,
            PopUpContainer = Giving(FeastTitle(title).Whole, null, TellingAbove(text).Whole, box, Prizes = Group(960, 700, _prizes.SceneObject.At(0, 0)), Button("Claim", OnContinueButtonDown)))
            .With(this);

    /// <summary>All that hovers above the present.</summary>
    protected SceneObject Prizes { get; }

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
