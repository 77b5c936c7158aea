using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine;
using Nelvora.Game.Friends.Gifts;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Modules.CardsLiveOp.Runtime.Data;

/// <summary>Converts the backend's data for views and reports.</summary>
public static class CardsDataUtility
{
    /// <summary>The number of cards that a report has fields for.</summary>
    private const int ReportedCards = 12;

    /// <param name="setData">The set as the backend describes it.</param>
    /// <param name="dataModel">The player's cards; null for none.</param>
    /// <param name="pictureOf">Finds the picture by the id of a set or a card.</param>
    /// <param name="color">The colour of all cards in the set.</param>
    public static SetViewData SetDataToViewData(SetData setData, AlbumSeasonDataModel? dataModel, Func<string, IAsset?> pictureOf, Color color)
    {
        var view = new SetViewData
        {
            Rewards = setData.Rewards,
            Position = setData.Position,
            SetId = setData.Id,
            CardsData = (setData.Cards ?? []).ToDictionary(static card => card.Id, card => CardDataToViewData(card, dataModel, pictureOf)),
            SetComponentAsset = pictureOf(setData.Id),
            LocalizationKey = setData.Asset?.LocalizationKey,
            SetColor = color,
        };
        view.NewCardsAmount.Value = view.CardsData.Values.Count(static card => card.IsNew.Value);
        return view;
    }

    public static CardViewData CardDataToViewData(CardData cardData, AlbumSeasonDataModel? dataModel, Func<string, IAsset?> pictureOf) => new()
    {
        Rarity = cardData.Rarity,
        Position = cardData.Position,
        Type = cardData.Type,
        Tradable = cardData.Tradable,
        Id = cardData.Id,
        LocalizationKey = cardData.Asset?.LocalizationKey,
        Asset = pictureOf(cardData.Id),
        IsExists = dataModel?.IsCardExists(cardData.Id) == true,
        Amount = dataModel?.GetCardAmount(cardData.Id) ?? 0,
        IsNew = { Value = dataModel?.IsNewCard(cardData.Id) == true },
    };

    public static int GetAccumulatedUniqueRarityCollected(IEnumerable<CardViewData> cards) =>
        cards.Where(static card => card.IsExists).Sum(static card => card.Rarity);
    public static int GetSetTotalCollectedCards(SetViewData set) => set.CardsData.Values.Sum(static card => card.Amount);
    public static int GetSetUniqueCollectedCards(SetViewData set) => set.CardsData.Values.Count(static card => card.IsExists);

    /// <summary>A set without cards is full.</summary>
    public static float GetSetProgressBar(SetViewData set) =>
        set.CardsData.Count == 0 ? 1 : (float)GetSetUniqueCollectedCards(set) / set.CardsData.Count;

    /// <summary>Whether the card's set is complete; also for a card of no set.</summary>
    public static bool GetIfLastCardInSet(IEnumerable<SetViewData> sets, string cardId) =>
        sets.FirstOrDefault(set => set.CardsData.ContainsKey(cardId)) is not { } owner || owner.CardsData.Count == owner.CollectedCards.Value;

    /// <summary>Cards of which the player has only what has come just now. The album must have counted them already.</summary>
    public static HashSet<string> CheckNewIds(IReadOnlyList<ReceivedGiftData> giftData, ICardsDataProvider cardsDataProvider) =>
    [
        .. from gift in giftData
           group gift.Gift.Amount by gift.Gift.Name into card
           where cardsDataProvider.TryGetCardConfigById(card.Key, out var known) && known.Amount == card.Sum()
           select card.Key,
    ];

    /// <summary>By place and id, in the order of the album.</summary>
    public static Dictionary<string, T> GetSortedPositionDictionary<T>(IEnumerable<SetViewData> setsData, Func<SetViewData, T> elementSelector) =>
        setsData.OrderBy(static set => set.Position).ToDictionary(static set => PositionKey(set.Position, set.SetId), elementSelector);

    public static string PositionKey(int position, string id) => $"{position:D2}_{id}";

    public static Dictionary<string, object?> GetBaseSetParams(SetViewData setViewData) => new()
    {
        ["set_id"] = setViewData.SetId,
        ["set_name"] = setViewData.LocalizationKey,
        ["set_number"] = setViewData.Position,
    };

    /// <param name="data">The event's.</param>
    /// <param name="now">The device's time, in milliseconds.</param>
    public static Dictionary<string, object?> GetBaseAnalyticsParams(CardsLiveOpData data, long now) => new()
    {
        ["event_id"] = data.EventId,
        ["parent_event_id"] = data.ParentEventId,
        ["album_id"] = data.Analytics.AlbumId,
        ["start_date"] = data.StartDate,
        ["end_date"] = data.EndDate,
        ["time_left"] = (int)((data.EndDate - now) / TimeSpan.MillisecondsPerMinute),
        ["iteration"] = data.SubEventIndex,
        ["max_iteration"] = data.LastSubEventIndex,
    };

    /// <summary>Each card of a pack in order, with the number of copies that the player had then.</summary>
    public static Dictionary<string, object?> GetCollectedCardsAnalyticsData(IReadOnlyList<string> cards, ICardsDataProvider dataProvider)
    {
        var told = new Dictionary<string, object?>();
        var stillToCome = cards.CountBy(static card => card).ToDictionary();
        for (var i = 0; i < Math.Max(cards.Count, ReportedCards); i++)
        {
            var slot = $"card_{i + 1:D2}";
            dataProvider.TryGetCardConfigById(cards.ElementAtOrDefault(i) ?? "", out var card);
            told[slot + "_id"] = card?.Id;
            told[slot + "_type"] = card == null ? null : NameOf(card.Type);
            told[slot + "_name"] = card?.LocalizationKey;
            if (i < cards.Count)
                told[slot + "_count"] = card?.Amount - --stillToCome[cards[i]];
        }
        return told;
    }

    public static string NameOf(CardType type) => type == CardType.Rare ? "rare" : "common";
    public static string GetPackTypeString(int packTooltip) => packTooltip <= 0 ? "pack_new" : $"pack_{packTooltip}_stars";
}
