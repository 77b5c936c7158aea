/*
 * Sets out one of each item that moves by itself, apart from producers, on a strip of grass and
 * keeps them moving. OnWake gathers the kinds, builds a floor long enough for them, prepares the
 * pools for items and effects, and calls Add for each kind. Add gives the item its state and a
 * movement handler and puts it in the list that EachStep goes through. No hole and no level
 * controller take part.
 */
using Core.ObjectPool;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.Screens.Samples;

namespace Nelvora.Game.HoleGame.Movers;

/// <summary>A playground for all items that move by themselves.</summary>
public sealed class MoverShow : Component, IEachStep
{
    /// <summary>
    /// Counts the floor's cells across, not the items, which stand two to a row.
    /// </summary>
    private const int Columns = 3;

    /// <summary>Between two items.</summary>
    private const float Room = 7;

    private readonly List<HoleGameItemView> _items = [];
    private PhysicsWorld _world = null!;

    [Sample("movers")]
    public static SceneObject All() => new SceneObject("movers").With(new MoverShow());

    /// <summary>
    /// Moves the items by the physics world's fixed step, so that they keep pace with the physics.
    /// </summary>
    public void EachStep()
    {
        foreach (var item in _items)
            item.UpdateDynamicBehavior(_world.FixedStep);
    }

    protected override void OnWake()
    {
        var host = GameHost.Current;
        _world = host.Part<PhysicsWorld>();
        var (logger, content) = (new EditorLogger(), new ItemContentProvider(host));
        var kinds = content.Items.Where(static item => item is { Movement: not null, Producer: false })
            .Select(item => content.FindItem(item.Id)!)
            .ToList();
        // Rounds up, so that an odd last item gets a row too: five kinds take three rows.
        var rows = (kinds.Count + 1) / 2;
        var configuration = HoleGameContent.CreateConfiguration(logger);
        configuration.AddRemoteSurfaceMaterial(ItemContentProvider.FindSurface("grass")!);
        var floor = FloorShow.CreateFloor(configuration);
        SceneObject.Add(floor);
        // Turns the length that the items need into whole cells, rounded up so that the last row
        // still has floor under it.
        floor.SetSurface(null, 0, Playground((int)MathF.Ceiling(rows * Room / ModularSurfaceConst.UnitSize)), Vector3.Zero);
        var board = host.Part<BoardRenderer>();
        board.Camera.Target = floor.GetSurfaceCenter();
        board.Camera.Width = 19;
        board.ShowsHole = false;
        var pool = new HoleGameItemsPool(configuration);
        // Both pools are filled before the loop, because Add takes an item from the one and hands
        // the other to it.
        pool.InitializePools();
        var effects = new ObjectPoolImpl(logger, []);
        effects.Register(EffectsOf(kinds)).Warmup();
        // Places the items in pairs around the floor's centre, 3.5 to either side. With five kinds
        // the rows lie at -7, 0 and 7, and the fifth item is alone in the last.
        for (var i = 0; i < kinds.Count; i++)
            Add(kinds[i], i, floor.GetSurfaceCenter() + new Vector3(i % 2 - 0.5f, 0, i / 2 - (rows - 1) / 2f) * Room, pool, effects);
    }

    protected override void OnEnable() => GameHost.Current.Part<BoardRenderer>().ShowFor(this);
    protected override void OnDisable() => GameHost.Current.Part<BoardRenderer>().HideFor(this);

    /// <summary>
    /// The order matters: the item is initialized with its state before it is shown, and the
    /// handler is initialized with the item before the item gets it. It joins the list last, so
    /// EachStep doesn't meet an item that is only half set up.
    /// </summary>
    private void Add(HoleGameRemoteItemData kind, int index, Vector3 place, HoleGameItemsPool pool, IObjectPool effects)
    {
        var (item, config) = (pool.GetItem(), kind.ItemConfig!);
        item.Transform.Position = place;
        var state = new HoleGameLevelItemState(
            kind.Id!, place, Vector3.Zero, spawnScale: 1, isGrouped: false, groupId: 0,
            blockerDependencyGroupId: -1, shrunkAmount: 0, shouldRandomizePosition: false);
        item.TryInitialize(
            config, state, kind.CachedConfig!, effects, 1,
            new VirtualItemData { DataIndex = index, BlockerDependencyGroupId = -1 }, activateImmediately: true);
        item.SetVisible(true, true);
        item.IsTrulyVisible = true;
        var mover = new DynamicItemsHandler();
        mover.Initialize(item, config.MovementCapability!.Rules!, 0, 0);
        item.SetDynamicBehavior(mover);
        _items.Add(item);
    }

    /// <summary>
    /// Holds one effect for each kind, under the item's id, in the pool whose name the item view
    /// itself defines. Each kind is expected to have an effect.
    /// </summary>
    private static ObjectPoolConfiguration<SceneObject> EffectsOf(List<HoleGameRemoteItemData> kinds) => new()
    {
        Id = HoleGameItemView.EffectPool,
        ActivateOnGet = true,
        PoolElements =
            [.. kinds.Select(kind => new ObjectPoolElement<SceneObject> { id = kind.Id!, Template = kind.ItemConfig!.VisualItemConfig.Effect! })],
    };

    /// <summary>
    /// Rows and Columns give the size of the whole grid, and only the selected cells become floor.
    /// For five rows these are x 30 to 32 and y 28 to 32, 15 cells in all.
    /// </summary>
    private static ModularSurfaceData Playground(int rows) => new()
    {
        Rows = ModularSurfaceConst.Rows,
        Columns = ModularSurfaceConst.Columns,
        MaterialSurfaceId = "grass",
        IsRounded = true,
        SelectedCells = [.. from x in Enumerable.Range(30, Columns) from y in Enumerable.Range(28, rows) select new Coordinates2Int(x, y)],
        Decals = new ModularSurfaceDecalsData { Seed = 3 },
        SurfacesBlockers = [],
    };
}
