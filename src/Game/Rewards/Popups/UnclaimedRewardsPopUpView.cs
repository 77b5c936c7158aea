/*
 * Lists rewards from a past event in a present popup and raises a signal at each stage. Initialize
 * keeps the data, raises the displayed signal, takes the event's texts if it has them and shows
 * the rewards. The button runs GoOn, then OnTapToContinueClicked, which raises the clicked signal
 * and calls Close, which raises the closed one. Without data the popup still closes, but raises
 * neither of these two.
 */
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Shows the rewards that the player had won in a past event but not claimed.</summary>
public sealed class UnclaimedRewardsPopUpView : RewardListPopup, IPopupDataInitializable<UnclaimedRewardsViewData>
{
    public const string Address = "Popups/UnclaimedRewardsPopUp";

    private const int MaxSupportedRewards = 24;

    private UnclaimedRewardsViewData? _data;

    [Template(Address)]
    public UnclaimedRewardsPopUpView() : base("Don't forget this!", "Here is what you won!", "Continue", Pieces.Ceremony("owl", "penguin")) { }

    [Sample("unclaimedRewards")]
    public static UnclaimedRewardsViewData Sample() => new(
        new UnclaimedRewardsEventData("sample", "achievements", EventSubType: "", RewardsTtl: 0, EventKeys: null, ExtraPayload: null),
        [.. RewardsUtil.CreateGenericRewardsListFromGiftsList(
            [
                new(250, 0, GiftType.Coin), new(1800, 0, GiftType.LimitlessLife),
                new(2, (int)BoosterType.Magnet, GiftType.Booster), new(1, (int)BoosterType.TimeFreeze, GiftType.Booster)])]);

    public void Initialize(UnclaimedRewardsViewData data)
    {
        _data = data;
        SignalBus.Get<UnclaimedRewardsPopUpDisplayedSignal>().Invoke(data);
        // Without event keys the texts from the constructor stay, as with Sample, which passes
        // null.
        if (data.EventData.EventKeys is { } words)
        {
            titleText.SetLocalization(words.titleKey, words.fallbackTitle);
            descriptionText.SetLocalization(words.subTitleKey, words.fallbackSubTitle);
        }
        // The list is cut but not merged here, so equal rewards count one by one: of 30 entries
        // the first 24 are shown.
        ShowRewards([.. data.Rewards.Take(MaxSupportedRewards)]);
    }

    public void OnTapToContinueClicked()
    {
        if (_data != null)
            SignalBus.Get<UnclaimedRewardsPopUpClickedSignal>().Invoke(_data);
        Close();
    }

    public override void Close()
    {
        if (_data != null)
            SignalBus.Get<UnclaimedRewardsPopUpClosedSignal>().Invoke(_data);
        base.Close();
    }

    /// <summary>
    /// The base version would close at once, without the clicked signal.
    /// </summary>
    protected override void GoOn() => OnTapToContinueClicked();
}
