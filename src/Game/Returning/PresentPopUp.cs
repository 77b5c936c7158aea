using Data;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Rewards.Runtime;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>Shows presents. They fly to their places when the player has taken them.</summary>
public abstract class PresentPopUp : PopUp
{
    private readonly RisingRewards _prizes;
    private bool _isOpen;

    /// <param name="title">The words on the ribbon.</param>
    /// <param name="text">Below it.</param>
    /// <param name="place">The scene in which the present is opened.</param>
    /// <param name="isGoodbye">The text comes when everything has been seen.</param>
    protected PresentPopUp(string title, string text, GivingPlace place, bool isGoodbye = false)
    {
        _prizes = new(place);
        var telling = FeastMessageAbove(text).Whole;
        if (isGoodbye)
            place.Present.LastComes(telling);
        Screen(
            place.Sky,
            PopUpContainer = Giving(FeastTitle(title).Whole, close: null, telling, place, _prizes.SceneObject, Button("Claim", OnContinueButtonDown)))
            .With(this);
    }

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
        Leave().Forget();
    }

    protected void Show(List<GiftData> gifts) => _prizes.SetRewards(new([.. RewardsUtil.CreateGenericRewardsListFromGiftsList(gifts)]), default);

    /// <summary>For popups that give the presents only now.</summary>
    protected virtual void Take() { }

    /// <summary>Another popup would cover what still flies.</summary>
    private async Task Leave()
    {
        var (arrived, complete) = (_prizes.SetOut(), _screenArguments?.onCompleteAction);
        Close();
        await arrived;
        complete?.Invoke();
    }
}
