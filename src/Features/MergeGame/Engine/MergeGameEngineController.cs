/*
 * Runs one merge board from its creation on and passes signals to its engine. Initialize fills a
 * MergeBoard from the saved snapshot or, if none can be read, from the event's data, then builds
 * the engine and starts to listen. It leaves the board Inactive, so SetEngineActive(true) has to
 * follow before taps, drags and ticks reach the engine. Player inputs are addressed by EngineId
 * and run inside BaseData.SaveTogether, while GetSnapshotAsString gives the event the text to
 * store.
 */
using Data.DataBaseNS;
using Logger.Services;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>
/// A merge board of an event: a new one, or the saved one. It only reacts to the player while it is active.
/// </summary>
public sealed class MergeGameEngineController(IMergeGameEngineCurrencyController currency, IMultiplierProvider multipliers, ILogger logger)
{
    /// <summary>A tap outside of every board. It runs the rules without touching anything.</summary>
    private static readonly ClickData Refresh = new(new BoardElementPosition(100, 100), ClickSource.Auto);

    private readonly Listeners _listeners = new();
    private MergeBoard? _board;
    private MergeGameEngine? _engine;
    private IMergeEngineSnapshotProvider? _snapshots;

    public string EngineId { get; private set; } = MergeGameEngineConst.UnknownEngineId;
    /// <summary>
    /// Exists from construction and is handed to the board in Initialize, so handlers can be
    /// attached before there is a board.
    /// </summary>
    public MergeGameEngineActions MergeGameEngineActions { get; } = new(logger);
    /// <summary>
    /// Begins as NotInitialized, the enum's zero value, and leaves it only after _engine has been
    /// set. That is why a check of State is enough before _engine is used.
    /// </summary>
    public MergeGameEngineState State { get; private set; }
    public bool IsEngineActive => State == MergeGameEngineState.Active;
    public MergeBoard Board => _board ?? throw new InvalidOperationException($"the board {EngineId} has not been initialized");
    public MergeGameEngineAnalyticsDataProvider EngineAnalyticsDataProvider => new(Board);

    /// <summary>Leaves out destroyed entities, except for collected ones, whose rewards may still be due.</summary>
    public MergeGameEngineSnapshot Snapshot =>
        State == MergeGameEngineState.NotInitialized ? throw new InvalidOperationException($"the board {EngineId} has not been initialized") : new(
            [.. Board.Context.Entities.Where(static entity => !entity.isDestroyed || entity is { isResource: true, isCollectable: true })],
            Board.Context.LastEntityId);

    /// <returns>False if there is no board now: then nothing of it may be stored either.</returns>
    public bool Initialize(MergeGameEngineData data)
    {
        EngineId = data.Id;
        // Needed before the board is filled, because it also parses the saved text.
        _snapshots = new MergeEngineSnapshotProvider(this);
        try
        {
            _board = new MergeBoard(data, currency, multipliers, MergeGameEngineActions);
            // Null means that there is no usable snapshot, either because nothing was saved or
            // because the text couldn't be read.
            if (_snapshots.LoadSnapshotFromString(data.EngineSnapshot) is { } snapshot)
                Restore(snapshot);
            else
                BuildAnew(data);
            _engine = new MergeGameEngine(_board);
        }
        catch (Exception problem)
        {
            CoreLogger.LogError($"Failed to initialize MergeGameEngineController. Exception {problem}", MergeGameEngineConst.Tag);
            Deinitialize();
            return false;
        }
        // Set after the try block, so a first attempt that fails stays NotInitialized: Snapshot
        // then throws and SetEngineActive does nothing.
        State = MergeGameEngineState.Inactive;
        Listen();
        return true;
    }

    /// <summary>Items that are already on the board don't change.</summary>
    public void Update(MergeGameEngineData data)
    {
        Board.ChainDataProvider.UpdateData(data.Chains);
        Board.ItemDataProvider.UpdateData(data.Items);
    }

    public void SetEngineActive(bool active)
    {
        // Asking for the present state again does nothing, so Pause runs once for each switch from
        // active to inactive.
        if (State == MergeGameEngineState.NotInitialized || active == IsEngineActive)
            return;
        State = active ? MergeGameEngineState.Active : MergeGameEngineState.Inactive;
        if (!active)
            _engine!.Pause();
    }

    /// <summary>Returns null without a board or if writing fails; then keep what was stored before.</summary>
    public string? GetSnapshotAsString() => _snapshots?.GetSnapshotAsString();

    public void Deinitialize()
    {
        _listeners.End();
        _snapshots?.Deinitialize();
    }

    private void BuildAnew(MergeGameEngineData data)
    {
        // The next save replaces the damaged board. A copy is kept, since it might still be repaired.
        if (!string.IsNullOrEmpty(data.EngineSnapshot))
            LegacyKeyValueStore.SetString(data.Id + ".broken", data.EngineSnapshot);
        // The outer index is the row and the inner one the column, so data.Board[2][0] becomes row
        // 2, column 0. The item is created with its cell's type, which makes both start equally
        // free, locked or boxed.
        for (var row = 0; row < data.Board.Count; row++)
        {
            for (var column = 0; column < data.Board[row].Count; column++)
            {
                var (cell, position) = (data.Board[row][column], new BoardElementPosition(row, column));
                Board.BoardElementFactory.CreateCell(cell.Type, position);
                if (!string.IsNullOrEmpty(cell.ItemId))
                    Board.BoardElementFactory.CreateItem(cell.ItemId, cell.Type, position);
            }
        }
        data.ExtraEntities.ForEach(entity => Board.BoardElementFactory.CreateItem(entity));
    }

    private void Restore(MergeGameEngineSnapshot snapshot)
    {
        // Carries the counter on from the saved board, since entities refer to each other by id,
        // as merge marks do, and a reused id would be ambiguous.
        Board.Context.LastEntityId = snapshot.LastEntityId;
        foreach (var entity in snapshot.Entities)
        {
            // Cells have no item id, so they give null here without being treated as lost.
            var item = entity.hasItemId ? Board.ItemDataProvider.Find(entity.itemId.Id) : null;
            if (entity.hasItemId && item == null)
            {
                CoreLogger.LogError(
                    $"The catalogue has no item \"{entity.itemId.Id}\" any more: it is gone from the board", MergeGameEngineConst.Tag);
                // Skips the item alone. Its cell is an entity of its own and is still restored, so
                // the board keeps its shape.
                continue;
            }
            // The catalogue's present value replaces the saved one; without a RemoveCapability the
            // saved value stays.
            if (item?.RemoveCapability is { } removing)
                entity.isRemovable = removing.IsRemovable;
            Board.Context.CreateEntity(entity);
        }
    }

    private void Listen()
    {
        _listeners.Listen<MergeGameEngineSignals.Click>((ClickData click) => WhileActive(engine => engine.Click(click)), EngineId);
        _listeners.Listen<MergeGameEngineSignals.DoubleClick>(
            (BoardElementPosition place) => WhileActive(engine => engine.DoubleClick(place)), EngineId);
        _listeners.Listen<MergeGameEngineSignals.DragStart>((DragData drag) => WhileActive(engine => engine.StartDrag(drag)), EngineId);
        _listeners.Listen<MergeGameEngineSignals.DragEnd>((DragData drag) => WhileActive(engine => engine.EndDrag(drag)), EngineId);
        _listeners.Listen<MergeGameEngineSignals.Delete>((BoardElementPosition place) => WhileActive(engine => engine.Delete(place)), EngineId);
        // This signal and the cheats below carry no board id, so they reach the controllers of all
        // boards that listen, and the handlers have to check State themselves.
        _listeners.Listen<MergeGameEngineSignals.Tick>(Tick);
        _listeners.Listen<MergeGameEngineSignals.Cheats.CreateBoardElement>(CreateBoardElement);
        _listeners.Listen<MergeGameEngineSignals.Cheats.ClearBoard>(ClearBoard);
    }

    /// <summary>Saves the cost and the effect of an input together.</summary>
    private void WhileActive(Action<MergeGameEngine> input)
    {
        // An input for an inactive board is dropped, not kept for later.
        if (IsEngineActive)
            BaseData.SaveTogether(() => input(_engine!));
    }

    private void Tick()
    {
        // Time stands still for an inactive board, so timers such as that of the hint don't
        // advance. Unlike inputs, a tick isn't wrapped in SaveTogether.
        if (IsEngineActive)
            _engine!.Tick((float)GameHost.Current.Clock.Delta);
    }

    private void CreateBoardElement(string itemId, CellType type, BoardElementPosition position) => WhileActive(engine =>
    {
        MergeGameEngineActions.Perform(MergeGameEngineActions.EntityCreatedFromCheats, Board.BoardElementFactory.CreateItem(itemId, type, position));
        // No board with at most 100 rows or columns has a cell at row 100, column 100, so this tap
        // hits nothing but lets the rules react to the new item at once.
        engine.Click(Refresh);
    });

    /// <summary>Unlike all other inputs, this one is for boards that aren't being played.</summary>
    private void ClearBoard()
    {
        if (IsEngineActive)
            return;
        // Items are marked and not taken out of the context. The mark removes them from the
        // query's item group, which is harmless to this loop because it walks a separate list.
        Board.Query.GetAllItemsEntities().ForEach(static item => item.isDestroyed = true);
        Board.Query.GetAllCellEntities().ForEach(static cell => cell.ReplaceLock(CellType.Free));
        // Calls the engine directly, because WhileActive would drop the tap on an inactive board.
        // The engine exists, since listening begins after it was built.
        _engine!.Click(Refresh);
    }
}
