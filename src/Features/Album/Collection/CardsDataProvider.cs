/*
 * Answers questions about one album from two objects: the event's data, and the view data with its
 * sets and cards. Initialize sets both, while OnLiveOpDataUpdate exchanges only the first. Answers
 * are computed when they are asked for, so they follow changes that are made to the view data in
 * place. The factory hands out the same provider for the same event id, so what one caller
 * initializes serves the others.
 */
using System.Diagnostics.CodeAnalysis;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.CardsLiveOp.Runtime.Data;

/// <summary>Answers what anybody asks about an album and what the player has of it.</summary>
public interface ICardsDataProvider
{
    string? EventType { get; }
    string? EventSubType { get; }

    /// <summary>In milliseconds.</summary>
    float EventDuration { get; }
    long EventEndDate { get; }
    int Priority { get; }
    BindableProperty<TimeSpan> EventTimeLeft { get; }
    void Initialize(CardsLiveOpData liveOpData, AlbumViewData albumViewData);
    void OnLiveOpDataUpdate(CardsLiveOpData liveOpData);
    SetViewData? GetSetDataByCardId(string? cardId);
    SetViewData? GetSetViewDataBySetId(string setId);
    GenericRewardsData? GetAlbumGrandPrize();

    /// <summary>Sets that lack one card, and which.</summary>
    string GetSetWithMissingCardAnalytic();
    string GetSetStatusJson();
    string GetAlbumSetsReward();
    GenericRewardsData GetAllSetsRewards();

    /// <summary>The rewards of all sets and of the album, without chests around them.</summary>
    GenericRewardsData GetTotalAlbumRewards();

    /// <summary>The stars of all different cards.</summary>
    int GetAlbumAccUniqueRarityValue();
    int GetSetTotalCollectedCards(string setId);
    int GetSetUniqueCollectedCards(string setId);
    bool TryGetPackConfigById(string? packId, [NotNullWhen(true)] out PackConfigData? packConfigData);
    bool TryGetCardConfigById(string cardId, [NotNullWhen(true)] out CardViewData? cardViewData);
    Dictionary<string, object?> GetBaseCardAnalyticsParams();

    /// <summary>Returns null for a pack that the album doesn't know.</summary>
    Dictionary<string, object?>? GetPackEarnedParams(string? packId, int amount, bool addExtraParams);
}

public sealed class CardsDataProvider(ITimeProvider time) : ICardsDataProvider
{
    private CardsLiveOpData _liveOpData = new();
    private AlbumViewData _albumViewData = new();

    public string? EventType => _liveOpData.EventType;
    public string? EventSubType => _liveOpData.EventSubType;
    /// <summary>
    /// The difference is rounded to a float. At about 30 days, or 2,592,000,000 ms, neighbouring
    /// values are 256 ms apart, so don't compare it for equality.
    /// </summary>
    public float EventDuration => _liveOpData.EndDate - _liveOpData.StartDate;
    public long EventEndDate => _liveOpData.EndDate;
    public int Priority => _liveOpData.Priority ?? 0;
    public BindableProperty<TimeSpan> EventTimeLeft => _albumViewData.TimeLeft;

    /// <summary>
    /// This is the dictionary's order, not sorted by position; ToJson sorts for the reports.
    /// </summary>
    private IEnumerable<SetViewData> Sets => _albumViewData.SetsData.Values;

    public void Initialize(CardsLiveOpData liveOpData, AlbumViewData albumViewData) => (_liveOpData, _albumViewData) = (liveOpData, albumViewData);
    /// <summary>
    /// Dates and packs change at once, but sets and cards come from the view data, which stays as
    /// it is.
    /// </summary>
    public void OnLiveOpDataUpdate(CardsLiveOpData liveOpData) => _liveOpData = liveOpData;

    /// <summary>
    /// The null check comes first because ContainsKey doesn't accept null. If several sets had the
    /// card, the first would win.
    /// </summary>
    public SetViewData? GetSetDataByCardId(string? cardId) => cardId == null ? null : Sets.FirstOrDefault(set => set.CardsData.ContainsKey(cardId));
    public SetViewData? GetSetViewDataBySetId(string setId) => _albumViewData.SetsData.GetValueOrDefault(setId);
    public GenericRewardsData? GetAlbumGrandPrize() => _albumViewData.Prize;

    /// <summary>
    /// The set's counter chooses the set: one of 9 cards passes when the counter says 8. The flags
    /// of the cards then name the missing one, and null is reported if none of them lacks its flag.
    /// </summary>
    public string GetSetWithMissingCardAnalytic() => ToJson(
        Sets.Where(static set => set.CardsData.Count == set.CollectedCards.Value + 1),
        static set => set.CardsData.Values.FirstOrDefault(static card => !card.IsExists) is { } missing
            ? CardsDataUtility.PositionKey(missing.Position, missing.Id)
            : null);

    public string GetSetStatusJson() => ToJson(Sets, static set => set.CollectedCards.Value);

    /// <summary>
    /// Names become the keys of the report and must be unique, so rewards that still share a name
    /// are added up: 50 and 100 of one name give 150.
    /// </summary>
    public string GetAlbumSetsReward() => ToJson(Sets, static set => RewardsUtil.GetAggregateRewards(set.Rewards?.Rewards ?? [])
        .GroupBy(NameOf).ToDictionary(static reward => reward.Key, static reward => reward.Sum(static one => one.Amount)));

    /// <summary>
    /// The rewards are only strung together, and equal ones stay separate. GetTotalAlbumRewards
    /// passes them through the aggregation together with the album's prize.
    /// </summary>
    public GenericRewardsData GetAllSetsRewards() => new([.. Sets.SelectMany(static set => set.Rewards?.Rewards ?? [])]);
    public GenericRewardsData GetTotalAlbumRewards() =>
        new(RewardsUtil.GetAggregateRewards([.. GetAllSetsRewards().Rewards, .. _albumViewData.Prize?.Rewards ?? []]));

    public int GetAlbumAccUniqueRarityValue() =>
        CardsDataUtility.GetAccumulatedUniqueRarityCollected(Sets.SelectMany(static set => set.CardsData.Values));
    /// <summary>
    /// The set must exist: the indexer throws for an unknown id, where GetSetViewDataBySetId
    /// returns null.
    /// </summary>
    public int GetSetTotalCollectedCards(string setId) => CardsDataUtility.GetSetTotalCollectedCards(_albumViewData.SetsData[setId]);
    public int GetSetUniqueCollectedCards(string setId) => CardsDataUtility.GetSetUniqueCollectedCards(_albumViewData.SetsData[setId]);
    /// <summary>
    /// The card must belong to a set of this album, or the lookup fails.
    /// </summary>
    public bool IsCardExists(string cardId) => GetSetDataByCardId(cardId)!.CardsData[cardId].IsExists;

    /// <summary>The ids under which the rewards of the sets and of the album are saved as claimed.</summary>
    public List<string> GetClaimableRewardsIds() => [.. _liveOpData.Config.Sets.Select(static set => set.Id).Append(_liveOpData.Analytics.AlbumId)
        .Select(milestone => LiveOpsUtility.GetLiveOpsClientRewardsId(EventType, EventSubType, _liveOpData.EventId, milestone))];

    /// <summary>
    /// A null id is replaced because a dictionary doesn't accept null as a key.
    /// </summary>
    public bool TryGetPackConfigById(string? packId, [NotNullWhen(true)] out PackConfigData? packConfigData) =>
        (packConfigData = _liveOpData.Config.Packs?.GetValueOrDefault(packId ?? "")) != null;

    /// <summary>
    /// The indexer can't miss: it is reached only when a set that contains the card was found.
    /// </summary>
    public bool TryGetCardConfigById(string cardId, [NotNullWhen(true)] out CardViewData? cardViewData) =>
        (cardViewData = GetSetDataByCardId(cardId)?.CardsData[cardId]) != null;

    /// <summary>
    /// The clock must give a time of kind UTC, because DateTimeOffset takes one of unspecified kind
    /// as local time.
    /// </summary>
    public Dictionary<string, object?> GetBaseCardAnalyticsParams() =>
        CardsDataUtility.GetBaseAnalyticsParams(_liveOpData, new DateTimeOffset(time.UtcNow).ToUnixTimeMilliseconds());

    public Dictionary<string, object?>? GetPackEarnedParams(string? packId, int amount, bool addExtraParams)
    {
        if (!TryGetPackConfigById(packId, out var pack))
            return null;
        var type = CardsDataUtility.GetPackTypeString(pack.Tooltip);
        // The pack's type is part of the key: tooltip 3 with amount 2 gives "reward_pack_3_stars"
        // = 2, and a tooltip of 0 or less gives "reward_pack_new".
        var told = new Dictionary<string, object?> { ["reward_" + type] = amount };
        if (addExtraParams)
        {
            told["type"] = "pack";
            told["pack_type"] = type;
            told["album_id"] = _liveOpData.Analytics.AlbumId;
        }
        return told;
    }

    /// <summary>A reward without a name is reported by its kind.</summary>
    private static string NameOf(IGenericRewardData reward) =>
        reward is GenericRewardData basic && string.IsNullOrEmpty(basic.Name) ? $"{(Modules.Gift.Scripts.GiftType)basic.SubType}" : reward.Name ?? "";

    /// <summary>
    /// The result is one JSON object with a key for each set, such as "03_sea" for the set "sea" at
    /// position 3. Two sets with the same position and id would make it throw.
    /// </summary>
    private static string ToJson<T>(IEnumerable<SetViewData> sets, Func<SetViewData, T> value) =>
        JsonConvert.SerializeObject(CardsDataUtility.GetSortedPositionDictionary(sets, value));
}

/// <summary>Keeps one provider for each album, which all callers share.</summary>
public sealed class CardsDataProviderFactory(ITimeProvider time)
{
    /// <summary>
    /// Entries are never removed, so a provider lives as long as the factory.
    /// </summary>
    private readonly Dictionary<string, ICardsDataProvider> _providers = [];

    public ICardsDataProvider Create(string eventId)
    {
        // A new provider has only empty data until somebody calls its Initialize.
        if (!_providers.TryGetValue(eventId, out var provider))
            _providers.Add(eventId, provider = new CardsDataProvider(time));
        return provider;
    }
}
