using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Spawners let out what they hold: by themselves where there is room beside them, and one by one when they are tapped.</summary>
internal sealed class SpawnSystem(MergeBoard board) : BoardSystem(board)
{
    private readonly MergeGameGroup _spawners = board.GroupOf(Spawn), _tapped = board.GroupOf(Spawn, Clicked);

    public override void Execute()
    {
        foreach (var spawner in _spawners.GetEntitiesList(CanSpawn))
        {
            var reach = spawner.spawn.Type == SpawnerType.MergeItem ? PositionProviderStrategyType.Radial : PositionProviderStrategyType.Adjacent;
            SpawnAt(spawner, Board.PositionProvider.GetPositions(spawner.position.Position, reach, Board.Query.IsEmptyCell));
        }
        SpawnTapped();
        foreach (var spawner in _spawners.GetEntitiesList(spawner => spawner.IsSpawner && StockOf(spawner).Count == 0))
            spawner.isDestroyed = true;
    }

    /// <summary>Leaves out what the event's catalogue no longer has. Otherwise no rule after this one would ever run again.</summary>
    private List<SpawnItemData> StockOf(MergeGameEntity spawner) => spawner.spawn.Items.FindAll(
        stock => stock.NumItemsInCycles > 0 && Board.ItemDataProvider.Find(stock.ItemId) != null);

    private bool CanSpawn(MergeGameEntity spawner) => spawner.IsFree && StockOf(spawner).Count > 0;

    /// <summary>Lets a tapped spawner release an item. The first tap only selects the spawner.</summary>
    private void SpawnTapped()
    {
        foreach (var spawner in _tapped.GetEntitiesList(
            spawner => CanSpawn(spawner) && spawner.clicked.Source == ClickSource.Player && IsSelected(spawner)))
        {
            if (!Board.PositionProvider.TryGetFirstPosition(
                spawner.position.Position, PositionProviderStrategyType.Radial, out var place, Board.Query.IsEmptyCell))
            {
                Actions.Perform(Actions.BoardFullAlert, spawner);
                return;
            }
            SpawnAt(spawner, [place]);
        }
    }

    private bool IsSelected(MergeGameEntity spawner) => Board.Query.GetCellEntityByPosition(spawner.position.Position)?.isSelected == true;

    private void SpawnAt(MergeGameEntity spawner, List<BoardElementPosition> places)
    {
        var items = new List<MergeGameEntity>();
        foreach (var place in places)
        {
            if (Draw(StockOf(spawner)) is not { } stock)
                break;
            items.Add(Board.BoardElementFactory.CreateItem(stock.ItemId, CellType.Free, place, spawner.id.Id));
            stock.NumItemsInCycles--;
        }
        if (items.Count > 0)
            Actions.Perform(Actions.EntitiesSpawned, new SpawnData(spawner, items, spawner.isCreatedByProducerInCurrentSimulation));
    }

    /// <summary>Draws an item at random; kinds with a larger stock come more often.</summary>
    private static SpawnItemData? Draw(List<SpawnItemData> stock)
    {
        var draw = GameRandom.Shared.Range(0, stock.Sum(static kind => kind.NumItemsInCycles));
        return stock.Find(kind => (draw -= kind.NumItemsInCycles) < 0);
    }
}
