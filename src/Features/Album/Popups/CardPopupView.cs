/*
 * Decides what the player can do with one card and carries it out. Initialize keeps the data, lets
 * ChooseState pick a scenario, borrows a card view from the pool, binds the timer and then reports
 * the popup through a signal. ChooseState also fills _tradeCardParams, so it has to run before
 * that signal. When the timer ends, a popup that was cooling down can turn to the send state.
 * Close undoes the handler and the timer, and OnDestroy gives the card view back.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;

namespace Modules.CardsLiveOp.Runtime.View;

/// <param name="ViewData">The card.</param>
/// <param name="Color">The colour of its set.</param>
/// <param name="TradingViewData">How many cards may still be given away.</param>
public sealed record CardPopupViewData(CardViewData ViewData, Color Color, CardsTradingViewData TradingViewData);

/// <summary>Shows one card, large. The player can give a spare card to a friend, or ask friends for a missing one.</summary>
public sealed partial class CardPopupView : PopupViewBase, IPopupDataInitializable<CardPopupViewData>
{
    private readonly TradeCardParams _tradeCardParams = new();
    private CardViewData _data = null!;
    private CardsTradingViewData _trading = null!;
    private CardViewPool _cardsPool = null!;
    private CardView? _cardView;
    private IOfflineService _offline = null!;
    /// <summary>
    /// True only from the cool-down choice until the send button is offered; it keeps the timer
    /// from changing the other states.
    /// </summary>
    private bool _isCoolingDown;

    [Inject]
    public void Inject(IOfflineService offline, CardViewPool cardsPool) => (_cardsPool, _offline) = (cardsPool, offline);

    public void Initialize(CardPopupViewData data)
    {
        _data = data.ViewData;
        _trading = data.TradingViewData;
        _tradeCardParams.RemainedCardsToSend = _trading.RemainingCardsToSend;
        ChooseState()?.ExecuteSafe();
        ShowCard(data.Color);
        _timer.OnTimerFinished += OnTimeFinished;
        _timer.BindTimer(_trading.TimeToNextReset);
        ShowDailyLimit();
        SignalBus.Get<CardPopupFocusedSignal>().Invoke(_data, _tradeCardParams);
    }

    public override void Close()
    {
        _sendAskButton.SetHandler(null);
        _timer.OnTimerFinished -= OnTimeFinished;
        _timer.UnBindTimer();
        base.Close();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Not done in Close, so the card stays in its container until the popup is destroyed.
        _cardsPool.Return(_cardView);
    }

    /// <summary>
    /// Only asks for closing, by signal; the shade, the cross and the card itself all lead here.
    /// </summary>
    private static void OnClick() => SignalBus.Get<CardPopupCloseSignal>().Invoke();

    private void ShowCard(Color color)
    {
        _cardView = _cardsPool.Get(_cardItemContainer);
        _cardItemContainer.Add(_cardView.Resize(CardSize).SceneObject);
        _cardView.Initialize(_data, color, showDuplicatesBadge: true, showMissingCardFrame: true, isClickable: true).Forget();
        _cardView.At(0, 0).Show();
        _cardView.ChangeButtonFunctionality(OnClick);
    }

    private ScenarioBase? ChooseState()
    {
        // The order matters. Rare comes first, so such a card gets its own message even if it is
        // not tradable; with trading off it falls to the empty state. After that the amount
        // decides: 1 leaves nothing to spare, 0 can be asked for if PlayersGroup exists, and 3 can
        // be sent while some of the daily number remains, or has to wait if none does.
        if (_trading.Enabled && _data.Type == CardType.Rare)
            return _goldenScenario;
        if (!_trading.Enabled || !_data.Tradable)
            return _emptyScenario;
        if (_data.Amount == 1)
            return _singleCardScenario;
        if (_data.Amount < 1)
        {
            if (!PlayersGroup.Exists)
                return _missingScenario;
            _tradeCardParams.IsAsk = 1;
            _sendAskButton.SetHandler(OnAskButtonPressed);
            return _askScenario;
        }
        if (_trading.RemainingCardsToSend > 0)
            return OfferToSend();
        _isCoolingDown = true;
        _tradeCardParams.IsSend = -1;
        return _sendCoolDownScneario;
    }

    private ScenarioBase OfferToSend()
    {
        // The signal in Initialize carries this same object, so a subscriber that keeps it sees
        // IsSend go from -1 to 1 when the wait ends.
        _tradeCardParams.IsSend = 1;
        _sendAskButton.SetHandler(OnSendButtonPressed);
        return _sendScenario;
    }

    private void ShowDailyLimit()
    {
        if (_trading.Enabled)
            _dailyLimit.SetLocalization("cards_dailylimit_text", "Daily Limit: {0}/{1}", _trading.RemainingCardsToSend, _trading.DailyLimit);
    }

    /// <summary>A new day: only who had to wait for it gets the button.</summary>
    private void OnTimeFinished()
    {
        ShowDailyLimit();
        // With nothing left to send the flag stays set, so a later end of the timer can still
        // bring the button.
        if (!_isCoolingDown || _trading.RemainingCardsToSend <= 0)
            return;
        _isCoolingDown = false;
        OfferToSend().ExecuteSafe();
    }

    private void OnSendButtonPressed()
    {
        if (!_offline.RefuseOffline())
            SignalBus.Get<SendCardPressedSignal>().Invoke(_data);
    }

    private void OnAskButtonPressed()
    {
        if (_offline.RefuseOffline())
            return;
        PlayersGroup.Open();
        SignalBus.Get<TradingPopupClickedSignal>().Invoke(
            new TradingPopupEventPayload(
                "card_view", "join_group_clicked", _tradeCardParams.RemainedCardsToSend,
                _data.Id, FriendsCount: 0, FriendId: "", MyHashedId: "", "join_group"));
    }
}
