/*
 * Runs a real merge engine on a small drawn board, so that tests can write boards as text and
 * compare them as text. The constructor turns the drawing into engine data and starts the engine,
 * with the object itself as its wallet and its source of prices. Moves are sent as signals under
 * the shared id, and ToString asks the engine what lies in each cell now. Dispose has to end the
 * engine and the host.
 */
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.MergeChainGame.Runtime;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.MergeGame.Tests;

/// <summary>
/// A board drawn as text: "a" is an item, "a!" a locked one, "a?" one in a box, "." an empty cell. a, b, c and d are a chain. "s" contains
/// two of a and one of b, "m" contains the same and stays afterwards, "r" gives a reward, "n" has no picture.
/// Below the middle, there is a producer of a.
/// </summary>
internal sealed class TestBoard : IMergeGameEngineCurrencyController, IMultiplierProvider, IDisposable
{
    /// <summary>
    /// Each board has this same id, so a signal can't tell two boards apart that live at the same
    /// time.
    /// </summary>
    public const string Id = "board";

    private readonly GameHost _host = new();
    private readonly MergeGameEngineData _data;

    /// <summary>
    /// With a snapshot, the drawing still decides which cells ToString shows. Each letter of the
    /// catalogue becomes one item. The chain names a to d even if the catalogue lacks some of them.
    /// </summary>
    public TestBoard(string board, string? snapshot = null, string catalogue = "abcdsmr")
    {
        _data = new MergeGameEngineData
        {
            Id = Id,
            EngineSnapshot = snapshot,
            Items = [.. catalogue.Select(static id => ItemOf($"{id}"))],
            Board = [.. board.Split('/').Select(static row => row.Split(' ').Select(CellOf).ToList())],
            Chains = new() { ["main"] = [.. "abcd".Select(static id => new ChainItemData { ItemId = $"{id}" })] },
            ExtraEntities =
            [
                new(
                    CellType.Free, Producer,
                    new BoardItemData { ProduceCapability = new() { Enabled = true, Items = [new() { ItemId = "a" }] } },
                    IsOnBoard: false, 0),
            ],
        };
        Controller = new MergeGameEngineController(this, this, new EditorLogger());
        // A refusal is kept as a result instead of being thrown, so that tests can look at boards
        // that don't start.
        IsInitialized = Controller.Initialize(_data);
        Controller.SetEngineActive(true);
    }

    /// <summary>
    /// Row 9 lies below the boards that are drawn in the tests, so the producer takes no cell and
    /// doesn't appear in the text.
    /// </summary>
    public static BoardElementPosition Producer { get; } = new(9, 1);

    public MergeGameEngineController Controller { get; }
    public bool IsInitialized { get; }
    public int CurrencyAmount { get; set; } = 100;

    /// <summary>
    /// Never refuses, so the amount can fall below zero. Tests read the cost of a move from the
    /// difference.
    /// </summary>
    public bool TryUseCurrency(int amount)
    {
        CurrencyAmount -= amount;
        return true;
    }

    public void SetMaxMultiplier(int energyAmount) { }
    /// <summary>
    /// Each item costs 2 and stays the item it is.
    /// </summary>
    public (string ItemId, int Cost) GetMultipliedItemData(string itemId) => (itemId, 2);

    public void Tap(int row, int column) =>
        SignalBus.Get<MergeGameEngineSignals.Click>().Invoke(Id, new ClickData(new(row, column), ClickSource.Player));
    public void TapTwice(int row, int column) => SignalBus.Get<MergeGameEngineSignals.DoubleClick>().Invoke(Id, new(row, column));
    public void Produce() => Tap(Producer.Row, Producer.Column);

    /// <summary>
    /// A null target stands for letting go where there is no cell.
    /// </summary>
    public void Drag(BoardElementPosition from, BoardElementPosition? to)
    {
        SignalBus.Get<MergeGameEngineSignals.DragStart>().Invoke(Id, new DragData(from, null));
        SignalBus.Get<MergeGameEngineSignals.DragEnd>().Invoke(Id, new DragData(from, to));
    }

    public SceneObject Show()
    {
        var view = new MergeGameBoardView(Controller, 900, 900).SceneObject;
        _host.World.Add(view);
        return view;
    }

    /// <summary>Lets frames pass.</summary>
    public void Wait(float seconds)
    {
        // Time is rounded up to whole frames: 0.25 seconds give three of them. The engine's tick
        // is sent by hand after each one.
        for (var left = seconds; left > 0; left -= 0.1f)
        {
            _host.RunFrame(0.1f);
            SignalBus.Get<MergeGameEngineSignals.Tick>().Invoke();
        }
    }

    public override string ToString() => string.Join('/', _data.Board.Select((row, r) => string.Join(' ', row.Select((_, c) => Show(new(r, c))))));

    public void Dispose()
    {
        Controller.Deinitialize();
        _host.Dispose();
    }

    /// <summary>
    /// An empty cell can have a mark as well: an empty locked box is ".?!". A place without a cell
    /// throws.
    /// </summary>
    private string Show(BoardElementPosition place)
    {
        var query = Controller.Board.Query;
        var mark = query.GetCellEntityByPosition(place)!.@lock.Type switch
        {
            CellType.Free => "",
            CellType.Locked => "!",
            CellType.Box => "?",
            CellType.LockedBox => "?!",
        };
        return (query.GetItemEntityByPosition(place)?.itemId.Id ?? ".") + mark;
    }

    /// <summary>
    /// The first character is the item, the rest is the mark: "a?!" is an "a" in a locked box. Any
    /// other mark, such as "!?", throws, and so does an empty text, which two spaces in a row would
    /// give.
    /// </summary>
    private static BoardCellData CellOf(string text) => new()
    {
        ItemId = text[0] == '.' ? null : text[..1],
        Type = text[1..] switch
        {
            "" => CellType.Free,
            "!" => CellType.Locked,
            "?" => CellType.Box,
            "?!" => CellType.LockedBox,
            var mark => throw new ArgumentException(mark),
        },
    };

    /// <summary>
    /// Each item gets the data of all capabilities, and its letter decides which are enabled. Only
    /// "a" can be removed, only a to d merge, and "s" and "m" differ in the type of spawner but not
    /// in what they contain.
    /// </summary>
    private static BoardItemData ItemOf(string id) => new()
    {
        ItemIdCapability = new() { Enabled = true, Id = id },
        AssetCapability = new() { Enabled = id != "n", AssetKey = id == "s" ? "gardenBarrow" : "apple" },
        RemoveCapability = new() { Enabled = true, IsRemovable = id == "a" },
        MergeCapability = new() { Enabled = "abcd".Contains(id) },
        ResourceCapability = new() { Enabled = id == "r", Rewards = GenericRewardsData.FromGifts([new(1, 0, GiftType.Coin)]) },
        SpawnCapability = new()
        {
            Enabled = id is "s" or "m",
            Type = id == "m" ? SpawnerType.MergeItem : SpawnerType.Spawner,
            Items = [new() { ItemId = "a", NumItemsInCycles = 2 }, new() { ItemId = "b", NumItemsInCycles = 1 }],
        },
    };
}
