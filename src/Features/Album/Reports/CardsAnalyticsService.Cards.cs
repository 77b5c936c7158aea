/*
 * Builds the analytics reports about collected, opened and sent cards, and the small groups of
 * fields from which these and the album's other reports are put together. ListenToCards ties the
 * handlers to signals of the active album, and the handlers pass their groups to Report, which
 * merges them in order. The groups read the album's state and the provider of its current event
 * when the report is made, so nothing is kept here between two reports. A pack, card or set
 * without configuration costs the report its fields, but doesn't stop it.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.Gift.Scripts;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals;

namespace Modules.CardsLiveOp.Analytics;

/// <summary>Reports about cards and packs, and the groups of fields that several reports share.</summary>
public sealed partial class CardsAnalyticsService
{
    private Dictionary<string, object?> Base => Cards.GetBaseCardAnalyticsParams();
    private Dictionary<string, object?> Kind => new() { ["type"] = Cards.EventType, ["sub_type"] = Cards.EventSubType };
    private Dictionary<string, object?> Stars => new() { ["acc_unique_rarity_collected"] = album.UniqueCardsTotalRarityValue };

    /// <summary>
    /// These counts are for the whole album. ProgressOf uses two of the same keys for a single set,
    /// so the order of the groups decides which count a report carries.
    /// </summary>
    private Dictionary<string, object?> Progress => new()
    {
        ["total_cards_in_album"] = album.TotalCardsInAlbum,
        ["total_cards_collected"] = album.TotalCardsCollected,
        ["unique_cards_collected"] = album.UniqueCardsCollected,
        ["season_bar_progress"] = Share(album.SeasonBarProgress),
    };

    private void ListenToCards()
    {
        _album.Listen<CardsCollectedAnalyticSignal>(OnCardsCollected);
        _album.Listen<NewCardCollectedSignal>(OnNewCard);
        // An empty reward id gives an empty group, so PackOf isn't asked and logs no error. The
        // signal's own extraData comes last and replaces equal keys before it.
        _album.Listen<TapToClaimClickedSignal>((TapToClaimClickedPayload payload) => Report(
            "tap_to_claim", Base, payload.rewardId.Length > 0 ? PackOf(payload.rewardId, uuid: null, withAmount: true) : [], payload.extraData));
        _album.Listen<CardPopupFocusedSignal>(OnCardOpened);
        _album.Listen<SendCardsBaseAnalyticsSignal>(SendCardEventBase);
        _album.Listen<CardSentSignal>((CardSentAnalyticsPayload sent) =>
            Report("card_sent", Base, SetOf(Cards.GetSetDataByCardId(sent.CardId)), Progress, CardOf(sent.CardId, withType: true),
                new() { ["collector_hashed_id"] = sent.FriendId, ["sender_hashed_id"] = sent.MyHashedUserId }, Stars));
    }

    /// <summary>
    /// Null extras become an empty group, because Report enumerates each group and would throw on
    /// null.
    /// </summary>
    private void SendCardEventBase(BaseCardEventPayload payload) => Report(payload.Name, Base, payload.ExtraParams ?? []);

    private void OnCardsCollected(CardsCollectedAnalyticPayload payload)
    {
        var pack = payload.Pack;
        // Cards that didn't come from a pack have an empty pack id. This choice decides the
        // amount, the pack fields and the type below.
        var isPack = pack.PackId.Length > 0;
        // For a pack, PackOf gives the configured size as the amount; for loose cards it is the
        // number of cards in the payload. UpdateOf comes first, so with loose cards the album's
        // own id replaces a source_event_id that came with the inventory update.
        Report("cards_collected_client", UpdateOf(pack.InventoryUpdatePayload), Base, Progress,
            isPack
                ? PackOf(pack.PackId, pack.PackUuid, withAmount: true)
                : new() { ["amount"] = pack.Cards.Count, ["source_event_id"] = album.EventId },
            isPack ? Plain(packs.GetPack(pack.PackId)) : [],
            CardsDataUtility.GetCollectedCardsAnalyticsData(pack.Cards, Cards),
            new()
            {
                ["type"] = isPack ? "pack" : "single_card",
                ["total_new_cards_in_pack"] = payload.TotalNewCards,
                ["old_card_sequence"] = payload.OldCardSequence,
                ["silent_claim_ind"] = pack.IsSilentClaim ? 1 : 0,
            },
            Stars);
    }

    private void OnNewCard(NewCardCollectedPayload card)
    {
        var set = Cards.GetSetDataByCardId(card.CardId);
        // CardOf follows PackOf because both write "rarity": with a pack of 5 stars and a card of
        // 3, the card's 3 replaces the pack's 5. The pack is described without its amount, as the
        // report is about one card.
        Report("new_card_collected", UpdateOf(card.InventoryUpdatePayload), Plain(packs.GetCard(card.PackId, card.CardId)), Base, Progress,
            card.PackId.Length > 0 ? PackOf(card.PackId, card.PackUuid, withAmount: false) : [], CardOf(card.CardId, withType: true), SetOf(set),
            set == null ? [] : new() { ["set_unique_cards_collected"] = CardsDataUtility.GetSetUniqueCollectedCards(set) },
            new()
            {
                ["old_card_sequence"] = card.OldCardSequence,
                ["complete_set_ind"] = card.CompletedIndicator ? 1 : 0,
                ["silent_claim_ind"] = card.IsSilentClaim ? 1 : 0,
            },
            Stars);
    }

    /// <summary>
    /// Here total_cards_collected is how many the player has of this one card, not the album's
    /// total that Progress sends under the same key.
    /// </summary>
    private void OnCardOpened(CardViewData card, TradeCardParams trade) =>
        Report("card_opened", Base, SetOf(Cards.GetSetDataByCardId(card.Id)), CardOf(card.Id, withType: true), new()
        {
            ["total_cards_collected"] = card.Amount,
            ["new_card_ind"] = card.IsNew.Value ? 1 : 0,
            ["ask_button_enabled"] = trade.IsAsk,
            ["send_button_enabled"] = trade.IsSend,
            ["remained_cards_to_send"] = trade.RemainedCardsToSend,
        });

    private Dictionary<string, object?> SetOf(SetViewData? set) => set == null ? Missing("set config") : CardsDataUtility.GetBaseSetParams(set);

    private static Dictionary<string, object?> ProgressOf(SetViewData set)
    {
        var told = RewardsOf(set.Rewards);
        // Complete means that the two counts are equal: 8 of 9 cards give 0, and 9 of 9 give 1.
        told["set_completed_ind"] = set.CollectedCards.Value == set.CardsData.Count ? 1 : 0;
        told["unique_cards_collected"] = CardsDataUtility.GetSetUniqueCollectedCards(set);
        told["total_cards_collected"] = CardsDataUtility.GetSetTotalCollectedCards(set);
        return told;
    }

    /// <summary>
    /// The amount is the number of cards in one pack, not a number of packs. A null uuid is still
    /// sent, as a pack_uuid without a value.
    /// </summary>
    private Dictionary<string, object?> PackOf(string packId, string? uuid, bool withAmount)
    {
        if (!Cards.TryGetPackConfigById(packId, out var pack))
            return Missing("Pack config");
        var told = new Dictionary<string, object?>
        {
            ["pack_uuid"] = uuid,
            ["pack_id"] = packId,
            ["pack_type"] = CardsDataUtility.GetPackTypeString(pack.Tooltip),
            ["rarity"] = pack.Tooltip,
        };
        if (withAmount)
            told["amount"] = pack.Size;
        return told;
    }

    /// <summary>
    /// A null id is looked up as an empty one, so it ends in the same error as an unknown card.
    /// </summary>
    private Dictionary<string, object?> CardOf(string? cardId, bool withType)
    {
        if (!Cards.TryGetCardConfigById(cardId ?? "", out var card))
            return Missing("Card config");
        var told = new Dictionary<string, object?>
        {
            ["card_id"] = card.Id,
            ["card_name"] = card.LocalizationKey,
            ["position"] = card.Position,
            ["rarity"] = card.Rarity,
            ["tradable_card_ind"] = card.Tradable ? 1 : 0,
        };
        // Left out where the report's "type" already names the kind of event, as in the click on a
        // trading popup: Kind comes before the card there, and the card's type would replace it.
        if (withType)
            told["type"] = CardsDataUtility.NameOf(card.Type);
        return told;
    }

    /// <summary>
    /// Returns an empty group, so callers can pass the result straight to Report without a check.
    /// </summary>
    private Dictionary<string, object?> Missing(string what)
    {
        logger.Error($"{what} not found, returned null", CardsLiveOpConst.CardsLogsTag);
        return [];
    }

    /// <summary>
    /// Makes a new dictionary on each call, so ProgressOf and the popup handler may add their own
    /// fields to the result.
    /// </summary>
    private static Dictionary<string, object?> RewardsOf(GenericRewardsData? rewards)
    {
        var told = new Dictionary<string, object?>();
        RewardsUtil.AddRewardsAnalytics(told, rewards, allRewards: true, filterZeroRewards: false);
        return told;
    }

    private static Dictionary<string, object?> UpdateOf(InventoryUpdatePayload? update)
    {
        if (update == null)
            return [];
        var told = new Dictionary<string, object?> { ["reason"] = $"{update.Reason}" };
        // The streaming extras come second, so they win over ExtraInfo where both have a key.
        // Either can also replace the reason set above.
        foreach (var (key, value) in (update.ExtraInfo ?? []).Concat(update.ExtraInfoStreaming ?? []))
            told[key] = value;
        // Copied under a second name so that the source of the cards isn't lost if a later group
        // writes its own event_id.
        if (told.TryGetValue("event_id", out var source))
            told["source_event_id"] = source;
        return told;
    }

    private static Dictionary<string, object?> PopupOf(CardsSpecialEventPopupBasePayload popup) =>
        new() { ["page_name"] = popup.PageName, ["source"] = popup.Source };

    private static Dictionary<string, object?> TradingOf(TradingPopupEventPayload popup) => new()
    {
        ["collector_hashed_id"] = popup.FriendId,
        ["sender_hashed_id"] = popup.MyHashedId,
        ["remained_cards_to_send"] = popup.RemainedCardsToSend,
    };

    /// <summary>
    /// Unwraps simple JSON values, so that a JValue holding "gold" becomes the plain string "gold".
    /// Arrays and objects stay as tokens, and null gives an empty group.
    /// </summary>
    private static Dictionary<string, object?> Plain(Dictionary<string, JToken>? analytics) =>
        (analytics ?? []).ToDictionary(static pair => pair.Key, static pair => pair.Value is JValue value ? value.Value : pair.Value);
}
