/*
 * Asks the player to confirm sending a card to a friend, and passes on exactly one answer.
 * Initialize keeps the caller's callback and fills in the friend and the card. The button sets a
 * flag and then closes the popup, so yes and no both leave through Close. Close calls the callback
 * with that flag and sends its result on as TradingConfirmationSignal.
 */
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Game.Friends;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <param name="FriendDataModel">Gets the card.</param>
/// <param name="CardViewData">The card.</param>
/// <param name="Color">The colour of its set.</param>
/// <param name="OnConfirm">Gets the answer and the popup's two names for reports. Returns true if the card was sent.</param>
public sealed record TradeConfirmationPopupViewData(
    FriendDataModel FriendDataModel, CardViewData CardViewData, Color Color, Func<bool, string, string, bool> OnConfirm);

/// <summary>Asks once more before a card goes.</summary>
public sealed class TradeConfirmationPopupView : PopupViewBase, IPopupDataInitializable<TradeConfirmationPopupViewData>
{
    private readonly FacebookProfileAvatarView _profileAvatarView = new(230);
    private readonly LocalizedText _playerName, _youAreAboutToText;
    private readonly SceneObject _cardContainer;
    /// <summary>
    /// Comes by injection and is used in Initialize, so injection has to happen first.
    /// </summary>
    private CardViewPool _cardViewPool = null!;
    /// <summary>
    /// Null until Initialize and again after the first Close, which is how Close knows whether an
    /// answer is still due.
    /// </summary>
    private Func<bool, string, string, bool>? _onConfirm;
    private bool _confirmed;

    public string AnalyticsPageName = "send_card_confirmation", AnalyticsSourceName = "friend_selected";

    [Template("AlbumSendConfirmation")]
    public TradeConfirmationPopupView()
    {
        SceneObject panel, arrow;
        Screen(
            Shade(),
            panel = Popup("Send a card", height: 1130, Close,
                PostOffice(MeadowHeight),
                _cardContainer = Group(CardWidth, CardHeight).Top(130, -270),
                arrow = Icon("next", 130).Top(270, 10),
                _profileAvatarView.Top(190, 280),
                _playerName = Nickname(LargeInk, 340).Top(470, 280),
                _youAreAboutToText = Label("", LargeInk, 840, lines: 2).Top(620),
                Button("Send", Confirm).Bottom(64)))
            .With(this);
        _showScenario = [Pop(panel), ComeFrom(arrow, x: -120)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("albumSend")]
    public static TradeConfirmationPopupViewData Sample()
    {
        var card = SampleAlbum.Card("guitar", amount: 3);
        return new(SampleAlbum.Friends[0], card.ViewData, card.Color, static (_, _, _) => true);
    }

    [Inject]
    public void Inject(CardViewPool cardViewPool) => _cardViewPool = cardViewPool;

    public void Initialize(TradeConfirmationPopupViewData data)
    {
        _onConfirm = data.OnConfirm;
        // The name fills {0}. A friend without a profile hands null to NameOf instead of failing
        // here.
        _youAreAboutToText.SetLocalization(
            "cards_confirmationpoup_explanation_text", "Send this card to {0}?", FriendNames.NameOf(data.FriendDataModel.Profile?.NickName));
        _profileAvatarView.ShowAvatar(data.FriendDataModel);
        data.FriendDataModel.ShowNameIn(_playerName);
        var card = _cardViewPool.Get(_cardContainer);
        _cardContainer.Add(card.SceneObject);
        card.At(0, 0).Show();
        // Not awaited, so Initialize returns without waiting for the card to finish its own
        // set-up.
        card.Initialize(data.CardViewData, data.Color, showDuplicatesBadge: false, showMissingCardFrame: true, isClickable: false).Forget();
    }

    /// <summary>Closing the popup without the button counts as a no.</summary>
    public override void Close()
    {
        // A second tap sends no second card.
        var answer = _onConfirm;
        // Cleared before the callback runs, so a Close that arrives during the call finds null as
        // well.
        _onConfirm = null;
        // The callback also hears a no, as false. The signal carries what the callback returned,
        // not what the player chose: a yes whose sending fails is reported as false.
        if (answer != null)
            SignalBus.Get<TradingConfirmationSignal>().Invoke(answer(_confirmed, AnalyticsPageName, AnalyticsSourceName));
        base.Close();
    }

    private void Confirm()
    {
        // Must be set before Close, which reads it to tell a yes from a no.
        _confirmed = true;
        Close();
    }
}
