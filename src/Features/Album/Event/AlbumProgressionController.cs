/*
 * Keeps the view data of one album in step with the card amounts in its data model. AddCard,
 * RemoveCard and the inventory signal change the model first and then call UpdateViewData, which
 * refreshes the time, the cards and sets, the badge and the completion, in that order.
 * InitializeViewData sets the card total, clears the completion latch and runs the same refresh,
 * while Initialize only subscribes. Complete sets are signalled at each refresh, but the full
 * album once until the latch is cleared.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Engine;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.CardsLiveOp.Runtime.Controllers;

/// <summary>Counts the cards of one album, and signals when a set or the whole album is complete. Other classes pay the prizes.</summary>
public sealed class AlbumProgressionController(
    AlbumViewData viewData, CardsLiveOpData liveOpData, AlbumSeasonDataModel dataModel, ITimeProvider timeProvider)
{
    private readonly Listeners _signals = new();
    /// <summary>
    /// Keeps the album signal from being sent again when later refreshes still find the album full.
    /// Removing a card doesn't clear it; InitializeViewData does.
    /// </summary>
    private bool _albumCompleted;

    public AlbumViewData ViewData => viewData;
    public CardsLiveOpData LiveOpData { get; private set; } = liveOpData;

    /// <summary>True if the album is full, and the next round waits only until the player has seen it.</summary>
    public bool GivesWay { get; set; }

    public int TotalCardsInAlbum => viewData.CardsToCollect;
    public int UniqueCardsCollected => viewData.UniqueCollectedCardsAmount.Value;
    public int TotalCardsCollected => Sets.Sum(CardsDataUtility.GetSetTotalCollectedCards);
    public int UniqueCardsTotalRarityValue => CardsDataUtility.GetAccumulatedUniqueRarityCollected(Cards);
    public int TotalSetsCompleted => Sets.Count(static set => set.CardsData.Count == set.CollectedCards.Value);
    public int TotalSetsInAlbum => viewData.SetsData.Count;
    /// <summary>
    /// The cast comes before the division, so 45 of 180 cards give 0.25 and not 0.
    /// </summary>
    public float SeasonBarProgress => TotalCardsInAlbum == 0 ? 0 : (float)UniqueCardsCollected / TotalCardsInAlbum;
    /// <summary>
    /// An album without cards would compare 0 with 0, so at least one collected card is asked for.
    /// </summary>
    public bool IsAlbumCompleted => UniqueCardsCollected > 0 && UniqueCardsCollected == TotalCardsInAlbum;

    private string EventId => LiveOpData.EventId ?? "";
    private IEnumerable<SetViewData> Sets => viewData.SetsData.Values;
    private IEnumerable<CardViewData> Cards => Sets.SelectMany(static set => set.CardsData.Values);

    public void Initialize()
    {
        // This signal passes the event id as an argument, so the handler compares it. The closing
        // signal is filtered by the id given here.
        _signals.Listen<AlbumScreenOpenedSignal>(OnAlbumScreenOpened);
        _signals.Listen<AlbumScreenClosedSignal>(OnAlbumScreenClosed, EventId);
        _signals.Listen<CardItemClickedSignal>(OnCardItemClicked);
        _signals.Listen<AddCardsToInventorySignal>(AddCardsToInventory, EventId);
    }

    public void DeInitialize() => _signals.End();
    public void OnLiveOpDataUpdate(CardsLiveOpData data) => LiveOpData = data;

    public void InitializeViewData()
    {
        _albumCompleted = false;
        // Set before the refresh, because handlers of the signals sent from it may read the total
        // or the progress.
        viewData.CardsToCollect = Cards.Count();
        UpdateViewData();
        // Comes last: the refresh has reported the complete sets and the album by now, and
        // AlbumViewController answers this signal by showing what it collected from them.
        SignalBus.Get<AlbumViewDataInitializedSignal>().Invoke(EventId);
    }

    /// <summary>
    /// Both times are in milliseconds, so 90000 between them gives a minute and a half. After the
    /// end date the value is negative.
    /// </summary>
    public void UpdateTimeLeft() => viewData.TimeLeft.Value = TimeSpan.FromMilliseconds(LiveOpData.EndDate - timeProvider.ServerTimeInMilliseconds);

    public void AddCard(string cardId)
    {
        dataModel.AddCard(cardId);
        UpdateViewData();
    }

    public void RemoveCard(string cardId)
    {
        dataModel.RemoveCard(cardId);
        UpdateViewData();
    }

    /// <summary>
    /// A null or unknown id gives a null card with the default colour, so callers must check the
    /// card first.
    /// </summary>
    public (CardViewData? Card, Color SetColor) GetCardViewData(string? cardId) =>
        cardId != null && Sets.FirstOrDefault(set => set.CardsData.ContainsKey(cardId)) is { } owner
            ? (owner.CardsData[cardId], owner.SetColor) : default;

    private void UpdateViewData()
    {
        UpdateTimeLeft();
        UpdateCardsInventory();
        UpdateAlbumBadgeIndicator();
        // Must follow UpdateCardsInventory, which writes the unique amount that is compared here.
        UpdateAlbumCompletionStatus();
    }

    /// <summary>Sets that were complete before are reported again; the code that pays them checks for that.</summary>
    private void UpdateCardsInventory()
    {
        foreach (var set in Sets)
        {
            foreach (var card in set.CardsData.Values)
            {
                card.Amount = dataModel.GetCardAmount(card.Id);
                card.IsExists = card.Amount > 0;
                card.IsNew.Value = dataModel.IsNewCard(card.Id);
            }
            // Counts the flags that the loop above has just written, so it can't move ahead of it.
            set.NewCardsAmount.Value = set.CardsData.Values.Count(static card => card.IsNew.Value);
            set.CollectedCards.Value = CardsDataUtility.GetSetUniqueCollectedCards(set);
            if (set.CollectedCards.Value == set.CardsData.Count)
                SignalBus.Get<AlbumSetCompletedSignal>().Invoke(EventId, new AlbumSetCompleteSignalPayload(LiveOpData, set.SetId));
        }
        // Written after the loop, so a handler that runs during a set's signal still reads the
        // former album total.
        viewData.UniqueCollectedCardsAmount.Value = Sets.Sum(static set => set.CollectedCards.Value);
    }

    private void UpdateAlbumBadgeIndicator()
    {
        viewData.BadgeIndicatorEnabled = dataModel.ShouldShowBadgeOnAlbum();
        SignalBus.Get<AlbumBadgeIndicatorUpdateSignal>().Invoke(viewData.BadgeIndicatorEnabled);
    }

    private void UpdateAlbumCompletionStatus()
    {
        // With 180 cards, the refresh at 179 returns here and the one at 180 signals. An empty
        // album stops at the zero check.
        if (_albumCompleted || UniqueCardsCollected == 0 || UniqueCardsCollected < Cards.Count())
            return;
        _albumCompleted = true;
        SignalBus.Get<AlbumCompletedSignal>().Invoke(EventId, LiveOpData);
    }

    private void AddCardsToInventory(AddCardsToInventoryPayload payload)
    {
        // Read ahead of the first card, for the analytics of the whole payload; the loop reads the
        // sequence again before each card.
        var (before, newCards) = (dataModel.GetOldCardSequence(), 0);
        foreach (var cardId in payload.Cards)
        {
            var sequence = dataModel.GetOldCardSequence();
            dataModel.AddCard(cardId);
            // Asked after adding. A card that isn't new sends no signal of its own, but its amount
            // is picked up by the refresh after the loop.
            if (!dataModel.IsNewCard(cardId))
                continue;
            newCards++;
            // Refreshed before the signal, so that the last-card check and the rarity value in the
            // payload include this card.
            UpdateCardsInventory();
            SignalBus.Get<NewCardCollectedSignal>().Invoke(new NewCardCollectedPayload(
                cardId, payload.PackId, payload.PackUuid, sequence, payload.InventoryUpdatePayload, CardsDataUtility.GetIfLastCardInSet(Sets, cardId),
                UniqueCardsTotalRarityValue, payload.IsSilentClaim));
        }
        // Album completion is checked here and not in the loop, so it is signalled after the new
        // cards of the payload.
        UpdateViewData();
        SignalBus.Get<CardsInventoryUpdatedSignal>().Invoke(EventId);
        SignalBus.Get<CardsCollectedAnalyticSignal>().Invoke(new CardsCollectedAnalyticPayload(payload, newCards, before));
    }

    /// <summary>The cards go on looking new until the player leaves.</summary>
    private void OnAlbumScreenOpened(string eventId, string albumScreenState)
    {
        if (eventId == EventId)
            dataModel.ResetNewCards();
    }

    private void OnAlbumScreenClosed()
    {
        // Also covers cards that came in while the screen was open. The refresh below then copies
        // the cleared flags to the view.
        dataModel.ResetNewCards();
        UpdateAlbumBadgeIndicator();
        UpdateCardsInventory();
    }

    private void OnCardItemClicked(string cardId)
    {
        if (GetCardViewData(cardId) is ({ } card, var color))
            SignalBus.Get<CardPopupOpenSignal>().Invoke(card, color);
    }
}
