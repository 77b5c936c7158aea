/*
 * Queues the operator's gifts as a lobby action for the running album. An event update raises
 * TriggerHandleGifts with this handler, so that a subscriber can hand over gifts again. SetSource
 * has to come before HandleGifts, which builds the source into the action. There CardsGiftReceiver
 * checks and books the cards, while CardsMassCompPopupHandler supplies the popup and its contents.
 */
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Service;
using Nelvora.Game.Friends;
using Nelvora.Game.Friends.Gifts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CardsInventory.Runtime;

namespace Modules.CardsLiveOp.Runtime;

/// <summary>Cards that the operator gives to many players at once. They wait until there is an album.</summary>
public sealed class CardsMassCompHandler(
    IActionSequencerService sequencer, IFriendsService friends, IConfigDefaultsService configDefaults,
    CardsActiveEvent album, CardsDataProviderFactory providers, ICardsTutorialService tutorials, ILogger logger)
    : GameService, IMassCompGiftHandler
{
    private string _source = "";

    public event Action<IMassCompGiftHandler>? TriggerHandleGifts;
    public string Type => CardsLiveOpConst.TradingGiftType;

    public override Task InitializeAsync()
    {
        Listen<CardsUpdateActiveEventSignal>(OnCardsActiveEventUpdated);
        return Task.CompletedTask;
    }

    public IMassCompGiftHandler SetSource(string source)
    {
        _source = source;
        return this;
    }

    public void HandleGifts(List<ReceivedGiftData> gifts)
    {
        // Without an active event nothing is queued.
        if (album.ActiveEvent is not { } active)
            return;
        var cards = providers.Create(active.EventId);
        // The popup comes from the separate handler below, so the receiver gets no asset.
        var receiver = new CardsGiftReceiver(popupAsset: null, friends, logger, cards, configDefaults, active.EventId, massCompReceiver: true);
        // Runs past the album's end by the configured number of days: with 3 it is the end date
        // plus 3 * Day.
        var ttl = cards.EventEndDate
            + configDefaults.GetClientDefault(CardsLiveOpConst.TradingTtlDefaultKey, CardsLiveOpConst.DefaultTradingTtlDays) * CardsLiveOpConst.Day;
        // Ranks one above the album's own priority, and higher by FtuePriority as long as
        // IsFtueShown is false for this event.
        sequencer.AddAction(SequenceKind.Lobby, new ReceivedGiftAction<IReadOnlyList<ReceivedPopUpPayload>>(
            _source, active.CancellationToken, ttl, receiver, new CardsMassCompPopupHandler(album, cards),
            cards.Priority + 1 + (tutorials.IsFtueShown(active.EventKey) ? 0 : CardsLiveOpConst.FtuePriority)));
    }

    private void OnCardsActiveEventUpdated(string eventId)
    {
        // An empty id stands for no running album, for which HandleGifts could queue nothing.
        if (eventId.Length > 0)
            TriggerHandleGifts?.Invoke(this);
    }
}

/// <summary>Shows the operator's cards side by side. Of one that the player hadn't, only the first copy is new.</summary>
public sealed class CardsMassCompPopupHandler(CardsActiveEvent album, ICardsDataProvider cards)
    : IReceivedGiftPopupHandler<IReadOnlyList<ReceivedPopUpPayload>>
{
    public IAsset? PopupAsset => album.GetLiveOpAsset(CardsLiveOpConst.Received);

    public IReadOnlyList<ReceivedPopUpPayload> GeneratePopupViewData(List<ReceivedGiftData> giftData)
    {
        var (shown, fresh) = (new List<ReceivedPopUpPayload>(), CardsDataUtility.CheckNewIds(giftData, cards));
        // Each copy becomes its own entry: a gift of 3 copies gives three cards, where
        // CardsGiftReceiver gives one card with an amount of 3.
        foreach (var name in giftData.SelectMany(static gift => Enumerable.Repeat(gift.Gift.Name, gift.Gift.Amount)))
        {
            // A card that belongs to no set of this album is left out without a log entry.
            if (cards.GetSetDataByCardId(name) is not { } set)
                continue;
            var card = set.CardsData[name].Copy();
            card.IsNew.Value = fresh.Remove(card.Id);
            shown.Add(new ReceivedPopUpPayload(card, FriendDataModel: null, set.SetColor));
        }
        return shown;
    }
}
