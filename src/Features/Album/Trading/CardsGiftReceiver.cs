/*
 * Checks gifts of cards, books them into the album's inventory and prepares them for the popup.
 * ValidateGifts splits them with IsValid, ClaimGifts sends the accepted ones out as signals, and
 * GeneratePopupViewData turns them into payloads to show. ClaimGifts doesn't check anything
 * itself, so it has to get the valid list. The massCompReceiver flag drops the demand for a known
 * friend and changes what is reported as the source.
 */
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.Gift.Scripts;
using Nelvora.Engine;
using Nelvora.Game.Friends;
using Nelvora.Game.Friends.Gifts;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.CardsLiveOp.Runtime;

/// <summary>One card that has come.</summary>
/// <param name="FriendDataModel">Null if the card doesn't come from a friend.</param>
public sealed record ReceivedPopUpPayload(CardViewData CardViewData, FriendDataModel? FriendDataModel, Color Color);

/// <summary>Puts cards that were sent to the player into the album.</summary>
/// <param name="popupAsset">Shows those of friends.</param>
/// <param name="massCompReceiver">The gifts come from the operator, and may have been sent by anybody.</param>
public sealed class CardsGiftReceiver(
    IAsset? popupAsset, IFriendsService friends, ILogger logger, ICardsDataProvider cards,
    IConfigDefaultsService configDefaults, string eventId, bool massCompReceiver)
    : IGiftReceiver, IReceivedGiftPopupHandler<IReadOnlyList<ReceivedPopUpPayload>>
{
    /// <summary>
    /// The fallback for the configured value. The result is raised to at least 1 because Chunk
    /// throws on a smaller size.
    /// </summary>
    private const int UsualReport = 12;

    /// <summary>The most cards from one sender that are reported together.</summary>
    private readonly int _maxAnalyticsAmount = Math.Max(
        configDefaults.GetClientDefault(CardsLiveOpConst.TradingAnalyticsMaxReportKey, UsualReport), 1);

    public IAsset? PopupAsset => popupAsset;

    public bool IsThereValidGifts(IReadOnlyList<ReceivedGiftData> giftDatas) => giftDatas.Any(IsValid);

    public void ValidateGifts(IReadOnlyList<ReceivedGiftData> gifts, out List<ReceivedGiftData> validGifts, out List<ReceivedGiftData> invalidGifts)
    {
        // A lookup gives an empty sequence for a missing key, so both lists exist even if all
        // gifts fall on one side.
        var valid = gifts.ToLookup(IsValid);
        validGifts = [.. valid[true]];
        invalidGifts = [.. valid[false]];
    }

    public void ClaimGifts(List<ReceivedGiftData> giftData)
    {
        // Gifts without a sender share the empty key, as GroupBy's key is passed on as the
        // sender's id.
        foreach (var sender in giftData.GroupBy(static gift => gift.FromUser ?? ""))
        {
            // Chunks count gifts, not copies: at a size of 12, 30 gifts from one sender make three
            // signals, with 12, 12 and 6.
            foreach (var gifts in sender.Chunk(_maxAnalyticsAmount))
            {
                // The payload has no amounts, so a name is repeated: a gift of 3 copies adds it
                // three times.
                List<string> names = [.. gifts.SelectMany(static gift => Enumerable.Repeat(gift.Gift.Name, gift.Gift.Amount))];
                SignalBus.Get<AddCardsToInventorySignal>().Invoke(
                    eventId, new AddCardsToInventoryPayload(names, "", "", PayloadOf(sender.Key), IsSilentClaim: false));
            }
        }
    }

    /// <summary>Returns one card for each gift, with the number of its copies.</summary>
    public IReadOnlyList<ReceivedPopUpPayload> GeneratePopupViewData(List<ReceivedGiftData> giftData)
    {
        var (shown, fresh) = (new List<ReceivedPopUpPayload>(), CardsDataUtility.CheckNewIds(giftData, cards));
        foreach (var gift in giftData)
        {
            // A gift that can't be shown is logged and skipped, so the result may be shorter than
            // the input, or empty.
            if (cards.GetSetDataByCardId(gift.Gift.Name) is not { } set)
            {
                logger.Error($"Card config not found, cardId: {gift.Gift.Name}", CardsLiveOpConst.CardsLogsTag);
                continue;
            }
            if (!friends.TryGetFriend(gift.FromUser, out var friend))
            {
                logger.Error($"Friend not found, hash: {gift.FromUser}", CardsLiveOpConst.CardsLogsTag);
                continue;
            }
            var card = set.CardsData[gift.Gift.Name].Copy();
            // Remove takes the id out of fresh, so a second gift of the same new card isn't marked
            // as new again.
            card.IsNew.Value = fresh.Remove(card.Id);
            // The number of copies in this gift, not the number in the album, hence the copy of
            // the card's data.
            card.Amount = gift.Gift.Amount;
            shown.Add(new ReceivedPopUpPayload(card, friend, set.SetColor));
        }
        return shown;
    }

    private bool IsValid(ReceivedGiftData gift) =>
        cards.TryGetCardConfigById(gift.Gift.Name, out _) && (massCompReceiver || friends.TryGetFriend(gift.FromUser, out _));

    private InventoryUpdatePayload PayloadOf(string sender)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.GiftReceived, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("sender_hashed_id", sender);
        payload.AddExtraInfoStreaming("source", massCompReceiver ? CardsLiveOpConst.MassCompSource : "friend");
        if (!massCompReceiver)
            payload.AddExtraInfoStreaming("collector_hashed_id", friends.MyHashedUserId);
        return payload;
    }
}
