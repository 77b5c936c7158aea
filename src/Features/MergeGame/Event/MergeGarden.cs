/*
 * Ties one event's merge game together: the engine with its board, the wishes, the energy boosts,
 * and the saved state behind them. Begin has to come first: it hands over the wishes and boosts,
 * starts the engine and subscribes to the board's events. Update later hands over new data without
 * subscribing again. From then on, a produced or merged item passes through OnItemCreated to the
 * list of known items, the boosts and the wishes. The engine in turn gets this object as its
 * IMultiplierProvider, and those calls are passed on to MultiplierProvider.
 */
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.MergeGameEngine.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The game of one event: a board, wishes, and a producer beside the board. Costs and rewards are handled outside of it.</summary>
public sealed class MergeGarden : IMultiplierProvider
{
    private const string DefaultItemName = "Item";

    private readonly MergeChainGameStateData _state;

    public MergeGarden(IMergeGameEngineCurrencyController energy, MergeChainGameStateData state, ILogger logger)
    {
        CurrencyController = energy;
        _state = state;
        OrdersController = new MergeChainOrdersController(state.OrdersBalance);
        MultiplierProvider = new MergeGameMultiplierProvider(state.MultiplierBalance);
        // The engine receives this object while it is still being constructed, so
        // MultiplierProvider, to which the interface calls are forwarded, is set before.
        Engine = new MergeGameEngineController(energy, this, logger);
    }

    public IMergeGameEngineCurrencyController CurrencyController { get; }
    public MergeGameEngineController Engine { get; }
    public MergeChainOrdersController OrdersController { get; }
    public MergeGameMultiplierProvider MultiplierProvider { get; }

    /// <returns>False without a board.</returns>
    public bool Begin(string eventId, MergeChainGameConfigData game)
    {
        // This has to precede CreateEngineData, which asks OrdersController for the item of the
        // first order and gives it to the producer.
        TakeWishes(game);
        if (!Engine.Initialize(CreateEngineData(eventId, game)))
            return false;
        var board = Engine.MergeGameEngineActions;
        board.EntityProduced += produced => OnItemCreated(produced.ProducedEntity);
        board.EntitiesMerged += merged => OnItemCreated(merged.Result);
        // Spawned items only become known. Unlike produced and merged ones, they are not reported
        // to the wishes or the boosts.
        board.EntitiesSpawned += spawned => spawned.SpawnedEntities.ForEach(Remember);
        return true;
    }

    /// <summary>Takes over changes of the event from the backend. Items on the board stay.</summary>
    public void Update(string eventId, MergeChainGameConfigData game)
    {
        TakeWishes(game);
        Engine.Update(CreateEngineData(eventId, game));
    }

    public bool IsFull => Engine.Board.Query.GetAllCellEntities(cell => Engine.Board.Query.IsEmptyCell(cell.position.Position)).Count == 0;

    /// <summary>Finds two items that can be merged, preferring locked ones.</summary>
    public (MergeGameEntity Item, MergeGameEntity Twin)? FindPair(Func<MergeGameEntity, bool>? isMeant = null) =>
        (from item in Engine.Board.Query.GetAllItemsEntities(item => item.IsFree && isMeant?.Invoke(item) != false)
         from twin in Engine.Board.Query.GetAllItemsEntities(twin => twin != item && Engine.Board.MergeController.CanMerge(item, twin))
         orderby twin.IsLocked descending
         select ((MergeGameEntity, MergeGameEntity)?)(item, twin)).FirstOrDefault();

    /// <summary>
    /// True if two of this item make the next wish, or something that it needs. Merging better ones would only destroy what the player has made for
    /// it. On a full board any pair makes room.
    /// </summary>
    public bool IsWorthMerging(MergeGameEntity item)
    {
        if (IsFull)
            return true;
        // Walks back from the wish to what it is made of. If the wish is the third item of a
        // chain, its first two items count; then the goal becomes the source of that chain's first
        // item, and the chain of that source is searched in the same way. The walk ends when there
        // is no source or no chain, and the set of seen goals stops it if sources lead back to
        // each other.
        var seen = new HashSet<string>();
        for (var goal = OrdersController.Next?.Item;
            goal != null && seen.Add(goal) && Engine.Board.ChainDataProvider.TryGetChainItemData(goal, out var chain);
            goal = Engine.Board.ItemDataProvider.FindSource(chain[0].ItemId))
        {
            // TakeWhile stops before the goal, so the goal itself and better items of its chain
            // don't count.
            if (chain.TakeWhile(step => step.ItemId != goal).Any(step => step.ItemId == item.itemId.Id))
                return true;
        }
        return false;
    }

    /// <summary>The name of the item's picture in content/sprites.</summary>
    public string PictureOf(string? itemId) => Engine.Board.ItemDataProvider.PictureOf(itemId) ?? "gift";
    public string NameOf(string? itemId) => LocalizationUtil.GetTranslationOrDefault(NameKeyOf(itemId), DefaultItemName);
    public string NameWithPicture(string? itemId) => $"{NameOf(itemId)} <sprite={PictureOf(itemId)}>";
    public void SetNameOf(string? itemId, LocalizedText text) => text.SetLocalization(NameKeyOf(itemId), DefaultItemName);

    /// <summary>True if the player has made this item before.</summary>
    public bool IsKnown(string? itemId) => itemId != null && _state.AnalyticsReportedForItems.Contains(itemId);

    void IMultiplierProvider.SetMaxMultiplier(int energyAmount) => MultiplierProvider.SetMaxMultiplier(energyAmount);
    (string ItemId, int Cost) IMultiplierProvider.GetMultipliedItemData(string itemId) => MultiplierProvider.GetMultipliedItemData(itemId);

    private string NameKeyOf(string? itemId) => Engine.Board.ItemDataProvider.Find(itemId)?.LocalizationCapability?.LocalizationKey ?? "";

    /// <summary>
    /// Both Begin and Update come through here before they build engine data. PowerBoostConfig must
    /// not be null, since the provider reads its Enabled flag at once.
    /// </summary>
    private void TakeWishes(MergeChainGameConfigData game)
    {
        OrdersController.Update(game.OrdersData.Orders);
        MultiplierProvider.Update(game.PowerBoostConfig!, game.Chains);
    }

    private void Remember(MergeGameEntity item)
    {
        // The check keeps each id in the saved list once, however often the item is made.
        if (item.hasItemId && !IsKnown(item.itemId.Id))
            _state.AnalyticsReportedForItems.Add(item.itemId.Id!);
    }

    private void OnItemCreated(MergeGameEntity item)
    {
        Remember(item);
        MultiplierProvider.OnNewElementCreated(item);
        OrdersController.OnOrdersUpdated(item);
    }

    /// <summary>
    /// Built anew for each Begin and Update, so the producer follows the orders taken over just
    /// before, and the snapshot is the one that the state holds at that moment.
    /// </summary>
    private MergeGameEngineData CreateEngineData(string eventId, MergeChainGameConfigData game) => new()
    {
        Id = eventId,
        Items = game.Items,
        Board = game.Board,
        Chains = game.Chains,
        EngineSnapshot = _state.Shapshot,
        ExtraEntities = CreateEngineExtraEntities(),
    };

    /// <summary>
    /// The producer is an extra entity that isn't on the board, at the fixed position to which taps
    /// on it are addressed. Its single product is the item required for the first order.
    /// </summary>
    private List<CreateEntityParams> CreateEngineExtraEntities() =>
    [
        new(CellType.Free, MergeChainLiveOpConst.MainProducerPosition, new BoardItemData
        {
            NameCapability = new() { Enabled = true, Name = "producer" },
            ProduceCapability = new() { Enabled = true, Items = [new() { ItemId = OrdersController.GetRequiredItemForFirstOrder() }] },
        }, IsOnBoard: false, SourceEntityId: 0),
    ];
}
