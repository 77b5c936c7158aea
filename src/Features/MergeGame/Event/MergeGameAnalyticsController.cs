/*
 * Turns what happens in the garden into board reports and metrics, and adds the progress of the
 * wishes to reports that are built elsewhere. Initialize subscribes to the engine, the orders and
 * the signal bus; most handlers then describe the board as it is at that moment and pass it to
 * ReportBoard, which sends it under the event's id. Separately, the strategy hands over the map of
 * a report, and AddMergeGameAnalytics fills it according to the report's name. Progress is worked
 * out anew from the saved state and the orders controller at each call, while the energy count and
 * the told items are kept here.
 */
using Modules.Gift.Scripts;
using Modules.MiniGameLiveOp.Migration.Analytics;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Newtonsoft.Json;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Quillfen.Nelvora.MiniGameLiveOp.Runtime.MiniGameConst;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The garden was opened. It is reported after its popup.</summary>
public sealed class MergeBoardOpenedSignal : IdentitySignal<string>;

/// <summary>The garden was closed, and why.</summary>
public sealed class MergeBoardClosedSignal : IdentitySignal<string, string>;

/// <summary>Reports what happens in the garden, and adds the progress of the wishes to each report of the event.</summary>
public sealed class MergeGameAnalyticsController(
    MiniGameLiveOpData data, MergeGarden garden, MergeChainGameStateData state, IMiniGameCurrencyController energy, MiniGameMetricsService metrics,
    IClaimableClientRewardsService claimed, Func<MergeGameEntity, GenericRewardsData?> rewardsOf)
{
    /// <summary>The events that also report the progress of the wishes.</summary>
    private static readonly HashSet<string> EnrichedEvents =
    [
        MiniGameRegularBoardElementCreated, MiniGameResourcesBoardElementCreated, MiniGameProducerBoardElementCreated,
        MiniGameSpawnerBoardElementCreated, ElementSelected, ElementDeleted, MiniGameOutOfEnergy,
        MiniGameBoardFull, MergeBoardOpened, MergeBoardClosed, ChainCompletedEventName,
        TutorialStepClickedEventName, BadgeInEventName, MergeResourceClaimed,
        BadgeClickedEventName, SpecialEventDisplayedEventName, ClickedPopupEventName, ClosedPopupEventName, SpecialEventMilestoneStarted,
        SpecialEventMilestoneCompleted, RewardsMapButtonClicked, EndedEventName, MergeEventEnded, EarnedEventName, SpentEventName,
    ];

    private readonly Listeners _signals = new();

    /// <summary>Resources and spawners are reported each time, all other items once in the event.</summary>
    private readonly HashSet<string> _told = [.. state.AnalyticsReportedForItems];
    /// <summary>
    /// Grows with each spent signal, goes into each board description, and starts again from 0 when
    /// the main popup is shown.
    /// </summary>
    private int _energySpentInCurrentBoardSession;

    private MergeGameEngineAnalyticsDataProvider Board => garden.Engine.EngineAnalyticsDataProvider;
    /// <summary>
    /// Built anew on each access, because an update of the event can replace the orders. The index
    /// in this list plus 1 is the milestone's number.
    /// </summary>
    private List<OrderData> Milestones => [.. garden.OrdersController.OrdersWithRewards];

    /// <summary>The milestones that were reached, in that order: a later one may come first.</summary>
    private IEnumerable<OrderData> Reached =>
        state.OrdersBalance.CompletedOrders.Select(id => Milestones.Find(order => order.OrderId == id)).OfType<OrderData>();

    /// <summary>Counted from 1. Returns 0 before the first one.</summary>
    private int LastReached => Reached.LastOrDefault() is { } last ? garden.OrdersController.NumberOf(last) : 0;

    /// <summary>The number of the milestone after the last one that was reached. After the grand prize, the number of that one.</summary>
    private int CurrentMilestone => Math.Min(LastReached + 1, Math.Max(Milestones.Count, 1));

    /// <summary>How many wishes are fulfilled, and the next one. Counted, since they can be fulfilled in any order.</summary>
    private int CurrentLength =>
        Math.Min(garden.OrdersController.Orders.Count(garden.OrdersController.IsCompleted) + 1, garden.OrdersController.Orders.Count);

    /// <summary>
    /// Call it once: a second call would attach the handlers again, and each report would be sent
    /// twice.
    /// </summary>
    public void Initialize()
    {
        var board = garden.Engine.MergeGameEngineActions;
        board.EntityProduced += OnProduced;
        board.EntitiesMerged += merged => InvokeBoardElementCreatedSignal(merged.Result);
        board.EntitiesSpawned += spawned => spawned.SpawnedEntities.ForEach(InvokeBoardElementCreatedSignal);
        // The alert passes the item that had no room for its product. Only the reason depends on
        // it; the report describes the board without an element.
        board.BoardFullAlert += source => ReportBoard(
            MiniGameBoardFull, Describe() with { Reason = source.hasSpawn ? "spawner_tapping" : "producer_tapping" });
        board.OutOfEnergyAlert += _ => ReportBoard(MiniGameOutOfEnergy, Describe());
        board.EntitiesSelected += OnSelected;
        board.EntityRemoved += removed => ReportBoard(ElementDeleted, Describe(removed));
        board.ResourceEntityCollected += OnCollected;
        // The controller adds the order to the completed ones before it raises this event, so the
        // progress in these reports already includes it.
        garden.OrdersController.OrderCompleted += (order, _) => OnOrderCompleted(order);
        garden.OrdersController.OrderClaimed += OnOrderClaimed;
        _signals.Listen<DynamicCurrencyInventoryUpdatedSignal>(OnMergeGameEnergyGained);
        _signals.Listen<MiniGameDynamicCurrencySpentSignal>((MiniGameSpentPayload spent) => { _energySpentInCurrentBoardSession += spent.Amount; });
        // Only the first milestone starts with the stage. Each later one is reported as started
        // when the milestone before it is completed.
        _signals.Listen<MiniGameStageStartedSignal>(() => ReportMilestone(SpecialEventMilestoneStarted, Milestones.FirstOrDefault()), data.EventId);
        _signals.Listen<MiniGamePopupShownSignal>(OnPopupShown, data.EventId);
        _signals.Listen<MergeBoardOpenedSignal>(() => ReportBoard(MergeBoardOpened, Describe()), data.EventId);
        _signals.Listen<MergeBoardClosedSignal>(OnBoardClosed, data.EventId);
    }

    /// <summary>
    /// Ends the signal subscriptions only. The handlers on the engine and the orders controller
    /// stay attached for as long as the garden exists.
    /// </summary>
    public void Deinitialize() => _signals.End();

    /// <summary>Values that are set here replace those of the event itself.</summary>
    public void AddMergeGameAnalytics(Dictionary<string, object?> map, string eventName)
    {
        // A report with any other name leaves with its map unchanged, so a new event needs an
        // entry in the set as well as its fields below.
        if (!EnrichedEvents.Contains(eventName))
            return;
        map["iteration"] = MiniGameUtils.GetIteration(data.EventId);
        map["mini_game_inventory"] = energy.CurrencyAmount;
        map["current_milestone"] = CurrentMilestone;
        // Earned and spent reports get a short set of their own and return here, so nothing below
        // this block reaches them.
        if (eventName is EarnedEventName or SpentEventName)
        {
            map["mini_game_inventory_type"] = data.Config?.GeneralSettings?.DynamicCurrencyName;
            if (eventName == EarnedEventName)
                AddMergeGameEarnedAnalytics(map);
            else
                AddMergeGameSpentAnalytics(map);
            return;
        }
        // Keeps the order in which the milestones were reached, which need not be the order of
        // their numbers.
        var unclaimed = Reached.Where(garden.OrdersController.CanClaim).ToList();
        map["total_milestones"] = Milestones.Count;
        map["unclaimed_milestones_count"] = unclaimed.Count;
        // If milestone 3 was reached before milestone 1 and neither is claimed, the value is
        // "milestone3_milestone1", with the quotes that the serializer adds. Without any it is an
        // empty JSON list.
        map["unclaimed_milestones_items"] = unclaimed.Count == 0 ? "[]"
            : JsonConvert.SerializeObject(string.Join('_', unclaimed.Select(order => $"milestone{garden.OrdersController.NumberOf(order)}")));
        // Comes before the fields below, so that a value set there wins over one from the board.
        if (eventName == MergeEventEnded)
            Describe().AddTo(map);
        if (eventName is BadgeInEventName or MergeResourceClaimed or EndedEventName or MergeEventEnded)
            map["current_length"] = CurrentLength;
        if (eventName is EndedEventName or MergeEventEnded)
            map["reason"] = "event_end";
        if (eventName == BadgeClickedEventName)
            map["collectable_rewards"] = unclaimed.Count;
        // Replaces the number set above, which already points to the next milestone. When the
        // second of five is completed, that one was 3, and this report must say 2.
        if (eventName == SpecialEventMilestoneCompleted)
            map["current_milestone"] = LastReached;
        if (eventName is SpecialEventDisplayedEventName or ClickedPopupEventName)
        {
            map["multiplier"] = garden.MultiplierProvider.SelectedMultiplier;
            map["reward_milestone"] = LastClaimed;
        }
        if (eventName is SpecialEventDisplayedEventName or ClickedPopupEventName or ClosedPopupEventName)
        {
            // Leaves out claimed milestones but keeps those not reached yet. The numbers serve as
            // dictionary keys, so order ids must be distinct: NumberOf finds the first match, and
            // a repeated key would throw.
            var open = Milestones.Where(order => !garden.OrdersController.IsClaimed(order));
            map["reward_items"] = JsonConvert.SerializeObject(
                open.ToDictionary(order => $"milestone_{garden.OrdersController.NumberOf(order)}", SumOf));
        }
        // From here on only these five reports continue, and each of them gets the grand prize if
        // there is one.
        if (eventName is not (SpecialEventDisplayedEventName or ClickedPopupEventName
            or ClosedPopupEventName or SpecialEventMilestoneStarted or RewardsMapButtonClicked))
            return;
        if (garden.OrdersController.GrandPrizeOrder is { } grand)
            map["grand_prize"] = JsonConvert.SerializeObject(SumOf(grand));
        // Lists each milestone, claimed ones included, unlike the open ones in "reward_items". The
        // other four reports get the number of prizes to collect instead, as text.
        if (eventName == SpecialEventMilestoneStarted)
            map["items_list"] = JsonConvert.SerializeObject(Milestones.ToDictionary(order => $"{garden.OrdersController.NumberOf(order)}", SumOf));
        else if (Milestones.Count > 0)
            map["collectable_count"] = $"{unclaimed.Count}";
    }

    /// <summary>
    /// Goes by the latest claim, not the highest number: after claims of 1, 3 and then 2 it returns
    /// 2. Without a claim nothing is found, and -1 + 1 gives 0.
    /// </summary>
    private int LastClaimed => Milestones.FindIndex(order => order.OrderId == state.OrdersBalance.ClaimedOrders.LastOrDefault()) + 1;

    private void AddMergeGameEarnedAnalytics(Dictionary<string, object?> map)
    {
        map["currency_event_id"] = data.EventId;
        map["current_length"] = CurrentLength;
        map["reward_milestone"] = LastClaimed;
    }

    /// <summary>
    /// Describes the garden at the moment of spending. The selected multiplier is written under two
    /// keys, so an amount that was already in the map is replaced.
    /// </summary>
    private void AddMergeGameSpentAnalytics(Dictionary<string, object?> map)
    {
        map["current_mission_index"] = 1;
        map["total_milestones"] = Milestones.Count;
        map["game_state"] = AnalyticsGameState;
        map["producer_id"] = ProducerName;
        map["multiplier"] = map["amount"] = garden.MultiplierProvider.SelectedMultiplier;
    }

    /// <summary>
    /// Needs an order with rewards. The callers pass only milestones, which have them.
    /// </summary>
    private static object SumOf(OrderData order) =>
        RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(order.Rewards!));

    private void ReportBoard(string name, MiniGameEngineAnalyticsPayload board) =>
        SignalBus.Get<MiniGameBoardReportSignal>().Invoke(data.EventId, new MiniGameBoardReport(name, board));

    /// <summary>
    /// Two pages matter here: the rewards map is reported as a click on its button, and the main
    /// popup starts a new board session.
    /// </summary>
    private void OnPopupShown(MiniGamePopupShownPayload popup)
    {
        if (popup.PageName == MergeChainLiveOpConst.PageName.RewardsMap)
            ReportBoard(RewardsMapButtonClicked, DescribeLastWish());
        if (popup.PageName != MergeChainLiveOpConst.Popups.MainPopup)
            return;
        _energySpentInCurrentBoardSession = 0;
        // The producer is looked up first, so that a garden without one isn't marked as told. The
        // mark also goes into the state, from which the set is filled at the start, so the
        // producer isn't reported again once that state has been saved.
        if (Board.GetMainProducer() is { } producer && _told.Add(""))
        {
            state.AnalyticsReportedForItems.Add("");
            ReportBoard(MiniGameProducerBoardElementCreated, Describe(producer));
        }
    }

    /// <summary>
    /// Lists the prizes that were collected but aren't in the ledger yet, so rewards that were
    /// already given don't appear again.
    /// </summary>
    private void OnBoardClosed(string reason) => ReportBoard(MergeBoardClosed, Describe() with
    {
        Reason = reason,
        Rewards = RewardsOf(garden.Engine.Board.Query.GetCollectedResourcesEntities().Where(
            resource => !claimed.IsRewardAlreadyClaimed(MergeChainGameUtils.GetEntityRewardId(data.EventId, resource)))),
    });

    /// <summary>
    /// The strategy's function returns null for an item that pays nothing, and OfType drops those.
    /// Describe relies on this, as it reads the first reward of each entry.
    /// </summary>
    private List<GenericRewardsData> RewardsOf(IEnumerable<MergeGameEntity> resources) =>
        [.. resources.Select(rewardsOf).OfType<GenericRewardsData>()];

    private void OnProduced(ProduceData produced)
    {
        metrics.Count("energy_spend", data.EventId, new MetricDimension("amount", "1"));
        InvokeBoardElementCreatedSignal(produced.ProducedEntity);
    }

    /// <summary>An amount of 0 is reported too.</summary>
    private void OnMergeGameEnergyGained(DynamicInventoryUpdatedPayload gained)
    {
        // The signal isn't bound to an event id, so the currency's name decides whether the gain
        // belongs to this event.
        if (gained.CurrencyName == data.Config?.GeneralSettings?.DynamicCurrencyName)
            metrics.Count("energy_gained", data.EventId, new("amount", $"{gained.Amount}"), new("reason", gained.Reason ?? ""));
    }

    /// <summary>
    /// The amount is the number of entries in the prize, not their sum: two rewards of 50 each
    /// count as 2.
    /// </summary>
    private void OnOrderClaimed(OrderData order) => metrics.Count(
        "claim_reward", data.EventId, new("amount", $"{order.Rewards?.Rewards.Count ?? 0}"),
        new("reward_type", order.Type ?? ""));

    private void OnCollected(MergeGameEntity resource)
    {
        // The metric names only the first gift, while its amount is worked out from the whole
        // prize. A resource without gifts skips the metric but is still reported below.
        if (rewardsOf(resource) is { } rewards && RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards) is [var first, ..])
            metrics.Count(
                "resource_granted", data.EventId, new("amount", $"{MiniGameUtils.GetRewardsAmount(rewards)}"),
                new("resource", GiftUtil.ConvertGiftDataToAnalyticsTypeString(first, out _)));
        ReportBoard(MergeResourceClaimed, Describe(resource));
    }

    private void OnOrderCompleted(OrderData order)
    {
        if (order.IsMilestone)
        {
            ReportMilestone(SpecialEventMilestoneCompleted, order);
            // The number counts from 1 and the index from 0, so the number of this milestone is
            // the index of the next: 2 leads to the third. After the grand prize there is none,
            // and nothing is started.
            if (Milestones.ElementAtOrDefault(garden.OrdersController.NumberOf(order)) is { } next)
                ReportMilestone(SpecialEventMilestoneStarted, next);
        }
        // Stands outside the check above, because the last order ends the chain even if it has no
        // prize.
        if (garden.OrdersController.IsLastOrder(order))
            ReportBoard(ChainCompletedEventName, DescribeLastWish());
    }

    /// <summary>
    /// The order is null if the stage starts in an event without milestones; the report then
    /// carries an empty list.
    /// </summary>
    private void ReportMilestone(string name, OrderData? order) =>
        ReportBoard(name, DescribeLastWish() with { Rewards = order == null ? [] : [order.Rewards!] });

    /// <summary>
    /// Adds the item that the last order asks for, looked up on the board. Without orders the
    /// report has no element.
    /// </summary>
    private MiniGameEngineAnalyticsPayload DescribeLastWish() =>
        Describe(garden.OrdersController.Orders is [.., var last] ? garden.Engine.Board.Query.GetItemEntityByItemId(last.Item) : null);

    private void InvokeBoardElementCreatedSignal(MergeGameEntity item)
    {
        if (!item.hasItemId || !_told.Add(item.itemId.Id!) && !item.isResource && !item.IsSpawner)
            return;
        // The first match wins, so a resource that also spawns is reported as a resource, and a
        // producer that also spawns as a producer.
        var name = item.isResource ? MiniGameResourcesBoardElementCreated
            : item.hasProduce ? MiniGameProducerBoardElementCreated
            : item.IsSpawner ? MiniGameSpawnerBoardElementCreated
            : MiniGameRegularBoardElementCreated;
        ReportBoard(name, Describe(item));
    }

    /// <summary>Reports a tap on an item that can't be moved yet.</summary>
    private void OnSelected(MergeGameEntity selected)
    {
        // The selected entity carries the lock, and the item is looked up at its position. Other
        // kinds of lock, and locked places without an item, aren't reported.
        if (selected.hasLock
            && selected.@lock.Type == CellType.Locked
            && garden.Engine.Board.Query.GetItemEntityByPosition(selected.position.Position) is { } item)
            ReportBoard(ElementSelected, Describe(item) with { Source = "user_clicked_on_locked_tile", Reason = "locked_tile_tapping" });
    }

    /// <summary>
    /// Reads the board anew at each call, so it must run while the board still shows what is
    /// reported. Prizes on the board are grouped by the name and amount of their first reward: two
    /// that start with 5 of "gem" become "gem_5" with the value "2".
    /// </summary>
    private MiniGameEngineAnalyticsPayload Describe(MergeGameEntity? item = null) => new()
    {
        BoardSize = Board.GetBoardSize(),
        BoardTiles = Board.GetFreeBoardElements(),
        RewardsOnBoard = JsonConvert.SerializeObject(
            RewardsOf(Board.GeEntitiesWithRewardsOnBoard())
                .GroupBy(static rewards => $"{rewards.Rewards[0].Name}_{rewards.Rewards[0].Amount}")
                .ToDictionary(static kind => kind.Key, static kind => $"{kind.Count()}")),
        FreeCells = Board.GetNumberOfFreeCellsWithoutItems(),
        FreeElements = Board.GetNumberOfFreeElements(),
        LockedCells = Board.GetNumberOfCellsWithBox(),
        LockedElements = Board.GetNumberOfLockedElements(),
        SpawnersAmount = Board.GetNumberOfSpawners(),
        ProducerAmount = Board.GetNumberOfProducers(),
        CurrentLength = CurrentLength,
        NumberOfOrders = garden.OrdersController.Orders.Count,
        EnergySpent = _energySpentInCurrentBoardSession,
        ProducerId = ProducerName,
        Multiplier = garden.MultiplierProvider.SelectedMultiplier,
        ElementAnalyticsPayload = item == null ? null : CreateBoardElementAnalyticsPayload(item),
    };

    private MiniGameElementAnalyticsPayload CreateBoardElementAnalyticsPayload(MergeGameEntity item)
    {
        var (id, spawns) = (item.hasItemId ? item.itemId.Id! : "", item.hasSpawn);
        // The entity that made this item may have left the board or never been recorded. Its id is
        // then null, and the fields below must cope with that.
        var source = item.hasAnalytics ? garden.Engine.Board.Query.GetItemEntityByEntityId(item.analytics.SourceEntityId) : null;
        var sourceId = source is { hasItemId: true } ? source.itemId.Id : null;
        // The source's chain is given only if the source is known and isn't a producer; otherwise
        // the item's own chain stands in. The null check comes first, which makes reading the
        // source after it valid. IsMainChain is true only for an item that an order asks for, not
        // for the lower levels that lead to it.
        return new()
        {
            ItemId = item.hasId ? item.id.Id : 0,
            ItemName = NameOf(item),
            ChainId = Board.GetChainId(id),
            SourceChainName = Board.GetChainId(sourceId == null || source!.hasProduce ? id : sourceId),
            ItemLevel = Board.GetItemLevel(id),
            SourceItemLevel = Board.GetItemLevel(sourceId),
            IsMaxLevel = garden.Engine.Board.ChainDataProvider.IsMaxLevelItem(id),
            IsRemovable = item.isRemovable,
            IsClaimable = item is { isResource: true, isCollectable: true },
            IsProducer = item.hasProduce,
            IsSpawner = item.IsSpawner,
            IsMainChain = garden.OrdersController.Orders.Exists(order => order.Items.Contains(id)),
            SpawnerTotalInitialItems = spawns ? Board.GetSpawnerInitialItemsToCreate(id) : 0,
            SpawnerItemsToCreate = spawns ? Board.GetSpawnerItemsToCreate(id) : "",
            ItemRewards = item.isResource ? rewardsOf(item) : null,
        };
    }

    /// <summary>
    /// Empty if the garden has no main producer or the producer has no name, so reports never carry
    /// null here.
    /// </summary>
    private string ProducerName => Board.GetMainProducer() is { } producer ? NameOf(producer) : "";
    private static string NameOf(MergeGameEntity item) => item.hasName ? item.name.Name ?? "" : "";
}
