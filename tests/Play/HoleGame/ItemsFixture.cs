/*
 * Puts together a playable board for tests: the constructor fills the catalogue, builds the floor,
 * surface, pool and services, and adds the item view to the host's world. A test then puts items
 * into State with Add and calls one of the Start overloads, which hand State and Camera to the
 * surface and the items. Items that belong to the level from its beginning must be added before
 * Start. Tests steer the surroundings through Marker, Cover, Camera and IsOffline. Dispose ends
 * the level first and the host after it.
 */
using Nelvora.Game.HoleGame.Hole;
using System.Numerics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.HoleGame.Rules;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.HoleGame;

/// <summary>A floor of 20 by 20 cells with real items, and a marker in place of the hole.</summary>
public sealed class ItemsFixture : IDisposable
{
    private readonly HoleGameItemsPool _pool;
    private readonly HoleGameSurfaceHolderView _surface;

    /// <summary>
    /// Host, Logger and Items already exist here, because property initialisers run before the
    /// constructor's body. The remote items go into the catalogue before the floor and the pool are
    /// made from it.
    /// </summary>
    public ItemsFixture()
    {
        GameParts.MakeKnown();
        ShownAlone.In(Host);
        Catalogue = HoleGameContent.CreateConfiguration(Logger);
        var content = new ItemContentProvider(Host);
        foreach (var item in content.Items)
            Catalogue.TryAddRemoteItem(content.FindItem(item.Id));
        var floor = FloorShow.CreateFloor(Catalogue);
        Host.World.Add(new SceneObject("floor").With(floor));
        _surface = Host.World.Add(new SceneObject("surface")).Add(new HoleGameSurfaceHolderView(floor));
        _pool = new HoleGameItemsPool(Catalogue);
        _pool.InitializePools();
        // The lambda reads IsOffline whenever it is called, so a test can still change the flag
        // after the fixture is built.
        IdleService.Serve(
            Items, _pool, Cover, Logger, FakeLevel.Answering<IOfflineService>((_, _) => IsOffline),
            new RunningClock(), IdleService.Around().Create<HoleGameMovingPlatformController>());
        (Items.PlayerView, Items.SurfaceView) = (Marker, _surface);
        Host.World.Add(new SceneObject("items")).Add(Items);
    }

    public GameHost Host { get; } = new();
    public FakeLogger Logger { get; } = new();
    public HoleGameConfiguration Catalogue { get; }
    public HoleGameItemsView Items { get; } = new();
    public HoleGameLevelState State { get; } = new();
    public BoardCamera Camera { get; } = new();
    public FakeMarker Marker { get; } = new();
    public FakeCover Cover { get; } = new();
    public bool IsOffline { get; set; }
    public HoleGameModularSurfaceView Floor => _surface.ModularSurfaceView;

    public HoleGameLevelItemState Add(string id, Vector3 place, Action<HoleGameLevelItemState>? change = null)
    {
        var item = new HoleGameLevelItemState(id, place, Vector3.Zero, 1, false, -1, -1, 0, false) { LayoutPosition = place };
        // The change runs before the item joins State, so State receives it with its group,
        // blocker or hidden flag already set.
        change?.Invoke(item);
        State.AddItem(item);
        return item;
    }

    public void Start()
    {
        // Covers cells 20 to 39 in both directions, 400 in all; 399 remain once the missing one is
        // left out.
        var cells = from x in Enumerable.Range(20, 20) from z in Enumerable.Range(20, 20) select new Coordinates2Int(x, z);
        Start(new ModularSurfaceData
        {
            Rows = ModularSurfaceConst.Rows,
            Columns = ModularSurfaceConst.Columns,
            MaterialSurfaceId = "grass",
            SelectedCells = [.. cells.Where(cell => cell != MissingCell)],
        });
    }

    /// <summary>Starts a level with its own floor and items. All of it is in sight.</summary>
    public void Start(HoleGameLevelLayout level)
    {
        foreach (var element in level.Elements)
            Add(element.ItemId, element.Position, item => item.SpawnRotation = element.Rotation);
        Camera.Width = 100;
        Start(level.ModularSurfaceData!);
    }

    private void Start(ModularSurfaceData floor)
    {
        // State must hold the floor data before the surface starts, and the surface starts before
        // the items that refer to it.
        State.ModularSurfaceData = floor;
        _surface.StartLevel(State, Camera);
        Items.StartLevel(State, Catalogue, Camera);
    }

    /// <summary>There is no floor at this cell.</summary>
    private static readonly Coordinates2Int MissingCell = new(21, 21);
    /// <summary>
    /// Uses the same row and column counts as the default floor, so the position matches the cell
    /// left out there.
    /// </summary>
    public static Vector3 PlaceOfMissingCell =>
        new ModularSurfaceViewData(null, ModularSurfaceConst.Rows, ModularSurfaceConst.Columns, false).PositionOf(MissingCell);

    public void Dispose()
    {
        // The items are unloaded while the host and its world still exist.
        Items.UnloadLevel();
        Host.Dispose();
    }
}

/// <summary>Stands for something that covers the board.</summary>
public sealed class FakeCover : ILevelRaycastDetectorController
{
    public bool IsThere { get; set; }

    public void Register(LevelRaycastDetector detector) { }
    public void Unregister(LevelRaycastDetector detector) { }
    public bool IsBlocked() => IsThere;
}

public sealed class FakeMarker : IHoleGamePlayerView
{
    public float HoleRadius { get; set; } = 1.63f;
    public Vector3 PlayerPosition { get; set; }
    /// <summary>
    /// Tests add to this set directly; InRangeItemIndices exposes the same object, so a new index
    /// shows at once.
    /// </summary>
    public HashSet<int> InRange { get; } = [];
    public IReadOnlySet<int> InRangeItemIndices => InRange;
    public Vector3 StreakItemSpawnLocation => default;
    public SceneObject VisualHolder => throw new NotSupportedException();
    public void StartLevel(HoleGameLevelState levelState) { }
    public void UnloadLevel() { }
    public float GetHoleRadius(int size) => HoleRadius * HoleGameContent.Scales[size];
    public HoleCover? FindCover(int? preferredIndex) => null;
    public void Glance(Vector3 place) { }
    /// <summary>
    /// The argument is a step, not a destination: from (1, 0, 0), a call with (2, 0, 0) leads to
    /// (3, 0, 0).
    /// </summary>
    public void SetPlayerPosition(Vector3 way) => PlayerPosition += way;
    public void SetJoystickActive(bool active) { }
}
