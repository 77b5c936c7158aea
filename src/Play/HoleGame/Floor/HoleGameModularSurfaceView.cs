/*
 * Holds the state of the laid floor and answers questions about it: which cell a place is in,
 * where a cell lies, and which pieces belong to a group. SetSurface, in the other half of the
 * class, fills this state, and the lookups here read it. World places are first brought into the
 * holder's space, which takes out the floor's turn, and results go back the same way. Before a
 * floor is set, most lookups return null, zero, false or an empty list instead of throwing.
 */
using Modules.HoleGame.Runtime.Blockers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using BlockerGroups = System.Collections.Generic.Dictionary<Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceType,
    System.Collections.Generic.Dictionary<
        int, System.Collections.Generic.List<Modules.HoleGame.Runtime.ModularSurface.View.HoleGameModularSurfaceItemView>>>;

namespace Modules.HoleGame.Runtime.ModularSurface;

/// <summary>Lays the floor of a level and answers where it is. Its object stands at the world's origin.</summary>
public sealed partial class HoleGameModularSurfaceView(
    HoleGameSurfaceDecalsView surfaceDecalsView, HoleGameSurfaceAddonsView surfaceAddonsView, HoleGameGoalBlockerViewsHandler goalBlockerViewsHandler)
    : Component
{
    /// <summary>
    /// Cells with caution lines, handed to the addons when rugs are generated.
    /// </summary>
    private readonly HashSet<Coordinates2Int> _cautionLineCoordinates = [];
    /// <summary>
    /// Main floor pieces by cell, in the order in which they were laid. If two pieces share a cell,
    /// the later one is kept.
    /// </summary>
    private readonly OrderedDictionary<Coordinates2Int, HoleGameModularSurfaceItemView> _itemsDictionary = [];
    private IHoleGameConfiguration _gameConfiguration = null!;
    private IRunningLevel _runningLevel = null!;
    /// <summary>
    /// Parent of all pieces of the present floor, and the object that is turned. Null before the
    /// first floor and after ClearSurface.
    /// </summary>
    private SceneObject? _currentSurface;
    private ModularSurfaceData? _modularSurfaceData;

    /// <summary>The pieces of all that lies over the floor.</summary>
    public BlockerGroups BlockerGroupsViews { get; } = [];
    /// <summary>
    /// Cells covered by each kind of surface over the floor, except chests and moving platforms. A
    /// kind that isn't on the floor has no entry.
    /// </summary>
    public Dictionary<ModularSurfaceType, HashSet<Coordinates2Int>> BlockersCoordinates { get; } = [];
    /// <summary>
    /// For a modular floor this is joined from the main pieces before the holder is turned, so it
    /// doesn't include the rotation.
    /// </summary>
    public Bounds SurfaceBounds { get; private set; }
    public bool IsModular { get; private set; }
    public ModularSurfaceConnectedData? SurfaceConnectedData { get; private set; }

    /// <summary>The cells where there is floor.</summary>
    public HashSet<Coordinates2Int>? MainSurfaceItemCoordinates { get; private set; }
    public ModularSurfaceViewData? CurrentSurfaceViewData { get; private set; }
    public int SurfaceRotation { get; private set; }
    public Transform? SurfaceParent => _currentSurface?.Transform;
    /// <summary>
    /// Main floor pieces, inner corners included. Each modular floor starts a new list, so a list
    /// taken earlier doesn't follow the change.
    /// </summary>
    public List<HoleGameModularSurfaceItemView> Items { get; private set; } = [];

    /// <summary>
    /// Must run before SetSurface and GetSurface, which use these two without a null check.
    /// </summary>
    [Inject]
    public void Inject(IHoleGameConfiguration gameConfiguration, IRunningLevel runningLevel) =>
        (_gameConfiguration, _runningLevel) = (gameConfiguration, runningLevel);

    /// <summary>
    /// Needs the data but not the cells: a layout without cells is made just for its PositionOf. So
    /// it also answers for cells without floor, such as those on a platform's way. Without data it
    /// returns zero.
    /// </summary>
    public Vector3 CoordinatesToWorldPosition(Coordinates2Int cell) =>
        _modularSurfaceData is { } floor ? ToWorld(new ModularSurfaceViewData(selectedCells: null, floor).PositionOf(cell)) : Vector3.Zero;

    /// <summary>The middles of all cells that carry the hole: floor, and the ways of ferries.</summary>
    public List<Vector3> GetGround() =>
        _modularSurfaceData is { SelectedCells: { } cells } floor ? [.. cells.Concat(PlatformCellsOf(floor)).Select(CoordinatesToWorldPosition)] : [];

    /// <summary>Also works outside the floor.</summary>
    public Coordinates2Int GetCoordinatesFromWorldPosition(Vector3 worldPosition) =>
        CurrentSurfaceViewData?.CellAt(WorldToLocalPosition(worldPosition)) ?? default;

    /// <summary>
    /// The opposite of ToWorld. Without a living holder the place is returned as it came.
    /// </summary>
    public Vector3 WorldToLocalPosition(Vector3 worldPosition) =>
        _currentSurface.Alive() ? _currentSurface.Transform.ToLocal(worldPosition) : worldPosition;

    /// <summary>
    /// Asks the layout of the main floor, so a place that has a platform but no floor cell is not
    /// valid. False when there is no layout.
    /// </summary>
    public bool IsValidPosition(Vector3 worldPosition) =>
        CurrentSurfaceViewData?.TryGetItemByLocalPosition(WorldToLocalPosition(worldPosition), out _) == true;

    public HoleGameModularSurfaceItemView? GetSurfaceItemView(Coordinates2Int cell) => _itemsDictionary.GetValueOrDefault(cell);

    /// <summary>Returns how far a place is on the way between two cells: 0 in the middle of the first one, 1 in the middle of the second.</summary>
    public float CalculateProximity(Vector3 worldPosition, Coordinates2Int point1, Coordinates2Int point2)
    {
        if (CurrentSurfaceViewData is not { } layout)
            return 0;
        var local = WorldToLocalPosition(worldPosition);
        // Turns the place into cell units, where the middle of cell (2, 3) is at (2, 3), so it can
        // be compared with coordinates directly.
        var place = new Vector2(local.X + layout.RowOffset, local.Z + layout.ColumnOffset) / layout.CellSize;
        var first = Vector2.DistanceSquared(place, new Vector2(point1.X, point1.Y));
        var second = Vector2.DistanceSquared(place, new Vector2(point2.X, point2.Y));
        // Uses squared distances, so the value doesn't grow evenly: a quarter of the way gives
        // 0.0625 / (0.0625 + 0.5625) = 0.1, and half way gives 0.5. The sum is zero if both cells
        // are the same and the place is at their middle; 0.5 then avoids a division by zero.
        return first + second == 0 ? 0.5f : first / (first + second);
    }

    public Vector3 GetSurfaceCenter()
    {
        // Without cells, Min and Max would throw, so an empty floor gives zero.
        if (_modularSurfaceData?.SelectedCells is not { Count: > 0 } cells)
            return Vector3.Zero;
        // The middle of the box around the cells, rounded to a whole cell: x from 0 to 3 gives 3 /
        // 2 = 1. That cell need not have floor.
        return CoordinatesToWorldPosition(new Coordinates2Int(
            (cells.Min(cell => cell.X) + cells.Max(cell => cell.X)) / 2, (cells.Min(cell => cell.Y) + cells.Max(cell => cell.Y)) / 2));
    }

    public List<HoleGameModularSurfaceItemView>? GetMovingPlatformViews(int groupId) => GroupOf(ModularSurfaceType.MovingPlatform, groupId);
    public List<HoleGameModularSurfaceItemView>? GetConveyorBeltViews(int groupId) => GroupOf(ModularSurfaceType.ConveyorBelt, groupId);

    /// <summary>Returns the piece of a kind that is nearest to where the hole begins.</summary>
    public Transform? GetSurface(ModularSurfaceType surfaceType)
    {
        // Both the running level and pieces of this kind are needed, the first for the spawn
        // position.
        if (_runningLevel.CurrentLevelLayout is not { } layout || !BlockerGroupsViews.TryGetValue(surfaceType, out var groups))
            return null;
        // Pieces may have been destroyed since they were laid, so they are filtered first. If none
        // is left, MinBy returns null and so does the method.
        return groups.Values.SelectMany(static group => group).Where(static piece => piece.Alive())
            .MinBy(piece => Vector3.DistanceSquared(piece.Transform.Position, layout.SpawnPosition))?.Transform;
    }

    /// <summary>Returns the middle of all pieces of a kind that lie at or around a place.</summary>
    public Vector3 GetMiddleAround(ModularSurfaceType surfaceType, Vector3 place)
    {
        var groups = BlockerGroupsViews.GetValueOrDefault(surfaceType) ?? [];
        // From the middle of a cell, 1.5 cells takes in the cell itself and its eight neighbours,
        // the diagonal ones being about 1.41 cells away. A cell two steps away is out.
        List<Vector3> near = [.. groups.Values.SelectMany(static group => group).Select(static piece => piece.Transform.Position)
            .Where(other => Vector3.Distance(other, place) < 1.5f * ModularSurfaceConst.UnitSize)];
        // With nothing near, the place itself is returned, which also avoids dividing by zero.
        return near.Count == 0 ? place : near.Aggregate(Vector3.Add) / near.Count;
    }

    public Transform? GetSurfaceIndicator(HoleGameBlockerType blockerType) => goalBlockerViewsHandler.GetBlockerIndicatorView(blockerType)?.Transform;

    /// <summary>
    /// The handler is added to this object and not to the holder, so it outlives the floors that
    /// ClearSurface destroys.
    /// </summary>
    protected override void OnWake() => SceneObject.Add(goalBlockerViewsHandler);

    /// <summary>
    /// Null if the floor has no such kind or no group with this id.
    /// </summary>
    private List<HoleGameModularSurfaceItemView>? GroupOf(ModularSurfaceType type, int groupId) =>
        BlockerGroupsViews.GetValueOrDefault(type)?.GetValueOrDefault(groupId);
    private Vector3 ToWorld(Vector3 local) => _currentSurface.Alive() ? _currentSurface.Transform.ToWorld(local) : local;
}
