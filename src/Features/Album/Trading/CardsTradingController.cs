/*
 * Runs the trade of spare cards between friends, in both directions. To send, a pressed card opens
 * the list of friends, a chosen friend opens the confirmation, and a confirmed trade ends in
 * TrySend, which checks everything again. To receive, signals lead to CheckReceivedGifts, which
 * queues a lobby action if there are gifts. Both share the selection fields, the daily counter and
 * the album's data set by Initialize, which has to run before OnEventStart; Deinitialize ends the
 * listening. UpdateTimeToReset has to be called repeatedly to keep the countdown going.
 */
using System.Globalization;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Controllers;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Features.Album.Event;
using Nelvora.Game.Friends;
using Nelvora.Game.Friends.Gifts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.CardsLiveOp.Runtime;

/// <summary>How many cards the player may still give away today.</summary>
public sealed class CardsTradingViewData
{
    public readonly BindableProperty<TimeSpan> TimeToNextReset = new();
    public int DailyTradingAmount, DailyLimit;
    public bool Enabled;

    /// <summary>
    /// Falls below 0 if the limit is lowered after cards were sent: a limit of 3 with 5 sent gives
    /// -2. Checks therefore have to use &lt;= 0.
    /// </summary>
    public int RemainingCardsToSend => DailyLimit - DailyTradingAmount;
}

/// <summary>Gives spare cards of one album to friends, and takes theirs.</summary>
public sealed class CardsTradingController(
    IGiftsService gifts, IFriendsService friends, IPopupService popupService,
    IActionSequencerService sequencer, IConfigDefaultsService configDefaults,
    ICardsTutorialService tutorials, IOfflineService offline, CardsActiveEvent albums, ILogger logger)
{
    private const string Source = CardsLiveOpConst.TradingGiftSource;

    /// <summary>After a start, and when the connection is back, the backend's lists of gifts and friends may come this late.</summary>
    private const double SecondsForLists = 10;

    private readonly Listeners _signals = new();
    private CardsAssetsController _assets = null!;
    private AlbumProgressionController _progression = null!;
    private ICardsDataProvider _cards = null!;
    private CancellationToken _token;
    private string _eventId = "";
    /// <summary>
    /// Kept apart from the gift data, which is cleared after sending, so that later analytics can
    /// still name the card.
    /// </summary>
    private string? _cardId;
    /// <summary>
    /// Null before the first choice and after a successful sending, so one gift can't be sent twice
    /// by a repeated confirmation.
    /// </summary>
    private SendGiftData? _selectedGiftData;
    private FriendDataModel? _selectedFriendData;
    private FriendsSelectionPopupView? _friendsListPopup;
    /// <summary>
    /// True while a chosen friend is being handled.
    /// </summary>
    private bool _inSelection;
    /// <summary>
    /// Clock time at which the window for late lists was last opened.
    /// </summary>
    private double _listsAskedFor;

    public CardsTradingViewData CardsTradingViewData { get; } = new();
    public bool IsFeatureActive => configDefaults.GetToggle(CardsLiveOpConst.TradingToggleDefaultKey);

    /// <summary>Only the running album can send and receive cards.</summary>
    private bool IsOnPage => albums.EventId == _eventId;

    public void Initialize(
        CardsAssetsController assets, AlbumProgressionController progression,
        ICardsDataProvider cards, string eventId, CancellationToken token)
    {
        _assets = assets;
        _progression = progression;
        _cards = cards;
        _eventId = eventId;
        _token = token;
        CardsTradingViewData.Enabled = IsFeatureActive;
        ResetTradeViewData();
    }

    public void OnEventStart()
    {
        // With the toggle off nothing is listened to, so cards are neither sent nor received.
        if (!IsFeatureActive)
            return;
        _signals.Listen<SendCardPressedSignal>(ShowFriendList);
        _signals.Listen<ReturnToLobbySignal>(CheckReceivedGifts);
        _signals.Listen<CardsUpdateActiveEventSignal>((string _) => CheckReceivedGifts());
        _signals.Listen<OfflineModeSyncSignal>(AwaitLists);
        _signals.Listen<GiftsReceivedSignal>((ReceivedGiftsPayload _) => OnList());
        // Cards from friends can only be accepted when the friends are known.
        _signals.Listen<UpdateFriendsLeaderboardSignal>((List<FriendDataModel> _) => OnList());
        // The lists may be there already, so this checks at once and also opens the window for
        // those that come later.
        AwaitLists();
    }

    public void Deinitialize() => _signals.End();

    public void UpdateTimeToReset()
    {
        // Without a readable time the day changes at midnight.
        _ = TimeSpan.TryParseExact(AlbumConfigData.CardsTrading?.ResetsAtUtc, @"hh\:mm", CultureInfo.InvariantCulture, out var timeOfDay);
        // The counters are read again only at a reset, but timeLeft comes out of every call and
        // keeps the countdown current.
        if (gifts.ShouldReset(Source, timeOfDay, TimeSpan.FromDays(1), out var timeLeft))
            ResetTradeViewData();
        CardsTradingViewData.TimeToNextReset.Value = timeLeft;
    }

    private void ResetTradeViewData()
    {
        // A missing or unreadable limit gives 0, which means that no card can be sent.
        _ = int.TryParse(AlbumConfigData.CardsTrading?.Limit, NumberStyles.Integer, CultureInfo.InvariantCulture, out var limit);
        CardsTradingViewData.DailyLimit = limit;
        // The sent amount is read from the gifts service and not counted here, so it is right
        // after a start as well as after a reset.
        CardsTradingViewData.DailyTradingAmount = gifts.GetSentAmount(Source);
    }

    // A card goes to a friend

    private void ShowFriendList(CardViewData card)
    {
        // RefuseOffline is asked last, so a press for an album that isn't running ends before it.
        if (!IsOnPage || offline.RefuseOffline())
            return;
        _cardId = card.Id;
        // Made once for each press. Going back and choosing another friend keeps the same gift
        // with its id.
        _selectedGiftData = CreateGiftData(card.Id);
        // Otherwise the analytics of the new list would name the friend chosen for the last card.
        _selectedFriendData = null;
        ShowFriendsListPopup().Forget();
    }

    private SendGiftData CreateGiftData(string cardId) => new(GetGiftTtl(), CardsLiveOpConst.TradingGiftType, $"{Guid.NewGuid()}", cardId, 1);

    private async Task ShowFriendsListPopup()
    {
        _friendsListPopup = await Show<FriendsSelectionPopupView, SendSelectFriendsPopupViewData>(
            CardsLiveOpConst.SendPopup, new(OnSendFriendSelected));
        // Null if the album has no such asset or the popup that was shown is of another type.
        if (_friendsListPopup is not { } popup)
            return;
        SendDisplayedAnalytic(popup.AnalyticsPageName, popup.AnalyticsSourceName);
        // The handlers build their payload when the event comes, so they report the selection of
        // that moment.
        popup.CloseButtonClicked += () => SendClickedAnalytics(popup.AnalyticsPageName, popup.AnalyticsSourceName, "X");
        popup.OnInviteFriendsClicked += () => SendClickedAnalytics(popup.AnalyticsPageName, popup.AnalyticsSourceName, "invite");
        popup.OnClosed += () => SendClosedAnalytics(popup.AnalyticsPageName, popup.AnalyticsSourceName);
    }

    private async Task OnSendFriendSelected(FriendDataModel friend, string pageName, string sourceName)
    {
        // A second tap while the confirmation is still being opened is dropped. The finally block
        // frees the flag even if opening fails, or no friend could be chosen again.
        if (_inSelection)
            return;
        _inSelection = true;
        try
        {
            _selectedFriendData = friend;
            SendClickedAnalytics(pageName, sourceName, "send_friend");
            await ShowConfirmationPopup(friend);
        }
        finally
        {
            _inSelection = false;
        }
    }

    private async Task ShowConfirmationPopup(FriendDataModel friend)
    {
        if (_cards.GetSetDataByCardId(_selectedGiftData?.Name) is not { } set)
            return;
        // The popup gets OnConfirmationReceived as its callback, so the sending starts from there
        // and not from this method.
        var data = new TradeConfirmationPopupViewData(friend, set.CardsData[_selectedGiftData!.Name], set.SetColor, OnConfirmationReceived);
        if (await Show<TradeConfirmationPopupView, TradeConfirmationPopupViewData>(CardsLiveOpConst.ConfirmPopup, data) is not { } popup)
        {
            // With no confirmation to answer, the player has to get back to the list.
            ShowFriendsAgain();
            return;
        }
        SendDisplayedAnalytic(popup.AnalyticsPageName, popup.AnalyticsSourceName);
        popup.OnClosed += () => SendClosedAnalytics(popup.AnalyticsPageName, popup.AnalyticsSourceName);
    }

    /// <summary>
    /// Returns true if the card was sent. While the player was deciding, the connection may have broken, the friend may have deleted the account,
    /// and the day's last card may have gone elsewhere.
    /// </summary>
    private bool OnConfirmationReceived(bool isConfirmed, string pageName, string sourceName)
    {
        SendClickedAnalytics(pageName, sourceName, isConfirmed ? "continue" : "X");
        // The && keeps TrySend from running when the player declines. Unless a card was sent, the
        // list comes back for another choice.
        if (isConfirmed && TrySend())
            return true;
        ShowFriendsAgain();
        return false;
    }

    private void ShowFriendsAgain()
    {
        // The list may be gone by now, or may never have opened.
        if (_friendsListPopup.Alive())
            _friendsListPopup.SceneObject.Active = true;
    }

    private bool TrySend()
    {
        // The friend is looked up again by id, and the card's current state is read instead of the
        // one shown. Amount > 1 keeps the last copy in the album: of 2 copies one may go, of 1
        // none.
        if (offline.RefuseOffline() || _selectedGiftData is not { } gift || !friends.TryGetFriend(_selectedFriendData?.HashedUserId, out var friend)
            || CardsTradingViewData.RemainingCardsToSend <= 0 || !_cards.TryGetCardConfigById(gift.Name, out var card)
            || card is not { Amount: > 1, Tradable: true, Type: CardType.Common })
            return false;
        var isSent = false;
        // The gift and the removal of the card are saved together, so that neither is stored
        // without the other. The card is removed only if the service took the gift. isSent is read
        // right after, so the callback must have run by then.
        BaseData.SaveTogether(() =>
        {
            isSent = gifts.Send(friend.HashedUserId, Source, [gift]);
            if (isSent)
                _progression.RemoveCard(gift.Name);
        });
        if (!isSent)
        {
            // The gift data stays as it is here, so the player can try again with the same gift.
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.General);
            return false;
        }
        _selectedGiftData = null;
        // Comes before the signals, so that whoever reacts to them finds the lowered number of
        // remaining cards.
        ResetTradeViewData();
        SignalBus.Get<CardSentSignal>().Invoke(new CardSentAnalyticsPayload(gift.Name, friend.HashedUserId, friends.MyHashedUserId));
        SignalBus.Get<CardPopupCloseSignal>().Invoke();
        return true;
    }

    /// <summary>
    /// The token given to Initialize is passed along, which ties the showing of popups to the
    /// album's run.
    /// </summary>
    private async Task<TPopup?> Show<TPopup, TData>(string asset, TData data) where TPopup : class, IPopupView =>
        _assets.GetCardsLiveOpAsset(asset) is { } popup ? await popupService.ShowAsync(popup, data, _token) as TPopup : null;

    private void SendDisplayedAnalytic(string pageName, string source) =>
        SignalBus.Get<TradingPopupDisplayedSignal>().Invoke(GetSpecialEventPayload(pageName, source));
    private void SendClickedAnalytics(string pageName, string source, string clickedButton) =>
        SignalBus.Get<TradingPopupClickedSignal>().Invoke(GetSpecialEventPayload(pageName, source, clickedButton));
    private void SendClosedAnalytics(string pageName, string source) =>
        SignalBus.Get<TradingPopupClosedSignal>().Invoke(GetSpecialEventPayload(pageName, source));

    /// <summary>
    /// Everything but the arguments is read at the time of the call. A popup that opened with 3
    /// remaining cards reports 2 if it closes after the sending.
    /// </summary>
    private TradingPopupEventPayload GetSpecialEventPayload(string pageName, string source, string? clickedButton = null) => new(
        pageName, source, CardsTradingViewData.RemainingCardsToSend, _cardId, friends.FriendsDataModels.Count,
        _selectedFriendData?.HashedUserId, friends.MyHashedUserId, clickedButton);

    // A card comes from a friend

    private long GetGiftTtl() =>
        _cards.EventEndDate
        + configDefaults.GetClientDefault(CardsLiveOpConst.TradingTtlDefaultKey, CardsLiveOpConst.DefaultTradingTtlDays) * CardsLiveOpConst.Day;

    private void AwaitLists()
    {
        // Set before the check, and again with each sync after being offline, so the window starts
        // anew.
        _listsAskedFor = GameHost.Current.Clock.Now;
        CheckReceivedGifts();
    }

    /// <summary>What is sent while the player plays waits for the next return to the lobby.</summary>
    private void OnList()
    {
        // If the lists were asked for at second 100, one that comes at 108 is checked and one at
        // 112 isn't.
        if (GameHost.Current.Clock.Now - _listsAskedFor < SecondsForLists)
            CheckReceivedGifts();
    }

    private void CheckReceivedGifts()
    {
        // Only asks whether there are gifts. The list itself is discarded, as the action is given
        // the source instead.
        if (IsOnPage && gifts.TryGetReceivedGiftsBySource(Source, out _))
            ProcessReceivedGifts();
    }

    private void ProcessReceivedGifts()
    {
        // True only if the unlock popup hasn't been shown and the tutorial toggle is on. With
        // tutorials off the action gets no extra priority.
        var isUnknown = !tutorials.IsFeatureUnlockPopupShown($"{_cards.EventType}_{_cards.EventSubType}")
            && configDefaults.GetToggle(CardsLiveOpConst.TutorialToggle);
        // Passed twice to the action below: once to check and book the gifts, once to supply the
        // popup and its data.
        var receiver = new CardsGiftReceiver(
            _assets.GetCardsLiveOpAsset(CardsLiveOpConst.Received), friends,
            logger, _cards, configDefaults, _eventId, massCompReceiver: false);
        sequencer.AddAction(SequenceKind.Lobby, new ReceivedGiftAction<IReadOnlyList<ReceivedPopUpPayload>>(
            Source, _token, GetGiftTtl(), receiver, receiver, _cards.Priority + 1 + (isUnknown ? CardsLiveOpConst.FtuePriority : 0)));
    }
}
