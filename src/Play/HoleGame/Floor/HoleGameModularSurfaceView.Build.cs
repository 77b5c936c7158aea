/*
 * Replaces the floor of a level, either with a ready-made surface or with one laid cell by cell
 * from data. SetSurface clears the old floor, makes a new holder and calls
 * TryGenerateModularSurface; if that finds no cells, it clones the surface with the given id. Main
 * pieces are laid first, because caution lines, rugs, decals and the search for reachable cells
 * all read what that step stores. Everything is laid in the holder's unturned space, and the
 * holder is turned at the end. The lookups in the other half of the class read the state that is
 * filled here.
 */
using Modules.HoleGame.Runtime.Blockers;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Floor;

namespace Modules.HoleGame.Runtime.ModularSurface;

public sealed partial class HoleGameModularSurfaceView
{
    /// <summary>
    /// Distances on the floor: how near a rug a mark may lie, how much room a thing needs around
    /// it, and how far floor must go on around a mark.
    /// </summary>
    private const float MarkRadius = 0.5f, RoomOfThing = 1.9f, FromShore = 1.1f;

    private static readonly Vector3[] _ways = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];

    private Vector3 _spawnPosition;

    public void InitializeGoalBlockers(BoardCamera camera) => goalBlockerViewsHandler.Initialize(camera);

    /// <summary>
    /// Call it once Inject has run, as both kinds of floor come from the configuration. It may be
    /// called again for a new level, since it clears the old floor first.
    /// </summary>
    public void SetSurface(string? surfaceId, int surfaceRotation, ModularSurfaceData? modularSurfaceData, Vector3 spawnPosition)
    {
        ClearSurface();
        SurfaceRotation = surfaceRotation;
        // Degrees become radians here. With a rotation of 90, a spawn at (2, 0, 0) becomes (0, 0,
        // 2) among the unturned pieces, and the turn of the holder brings that cell back to (2, 0,
        // 0).
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, surfaceRotation * MathF.PI / 180);
        // Pieces are laid before the floor is turned.
        _spawnPosition = Vector3.Transform(spawnPosition, Quaternion.Inverse(turn));
        _currentSurface = new SceneObject("SurfaceHolder");
        SceneObject.Add(_currentSurface);
        // Set before the pieces are laid and kept for the lookups that turn cells into places.
        _modularSurfaceData = modularSurfaceData;
        IsModular = TryGenerateModularSurface(modularSurfaceData);
        if (!IsModular)
        {
            // No cells were given, so there is no layout, and lookups that need one give their
            // empty answers. With an id that is null or unknown the holder stays empty.
            CurrentSurfaceViewData = null;
            if (surfaceId == null || !_gameConfiguration.IsSurfaceExist(surfaceId))
                return;
            var floor = _gameConfiguration.GetSurface(surfaceId).Clone(_currentSurface);
            _currentSurface.Transform.LocalRotation = turn;
            SurfaceBounds = floor.Get<HoleGameSurfaceView>()?.SurfaceBounds ?? default;
            return;
        }
        _currentSurface.Transform.LocalRotation = turn;
    }

    /// <summary>Removes the marks around these things.</summary>
    public void ClearMarks(IEnumerable<Vector3> things)
    {
        // Marks are kept in the floor's own space, so the things are brought there first, once for
        // all marks. A mark 1.5 from a thing goes (2.25 is less than 3.61), one at a distance of 2
        // stays.
        List<Vector3> places = [.. things.Select(WorldToLocalPosition)];
        surfaceDecalsView.LeaveOut(mark => places.Exists(place => Vector3.DistanceSquared(place, mark) < RoomOfThing * RoomOfThing));
    }

    public void ClearSurface()
    {
        // Drops what belongs to the old floor, so that the next one doesn't mix with it. It also
        // works when there is no floor yet. The blocker handler is disposed here and used again
        // for the next floor.
        _itemsDictionary.Clear();
        BlockerGroupsViews.Clear();
        BlockersCoordinates.Clear();
        _cautionLineCoordinates.Clear();
        goalBlockerViewsHandler.Dispose();
        MainSurfaceItemCoordinates = null;
        _currentSurface?.Destroy();
        _currentSurface = null;
    }

    /// <summary>
    /// Collects the selected cells of moving platforms, the way they travel, not the cells of their
    /// body. Without any groups the list is empty.
    /// </summary>
    private static List<Coordinates2Int> PlatformCellsOf(ModularSurfaceData floor) =>
        [
            .. floor.SurfacesBlockers?.Where(static group => group.Type == ModularSurfaceType.MovingPlatform)
                .SelectMany(static group => group.SelectedCells ?? [])
                ?? [],
        ];

    private bool TryGenerateModularSurface(ModularSurfaceData? floor)
    {
        // Null cells mean that this is no modular floor. An empty list still counts as one.
        if (floor?.SelectedCells == null)
            return false;
        var platformCells = PlatformCellsOf(floor);
        Items = [];
        CurrentSurfaceViewData = new ModularSurfaceViewData(floor.SelectedCells, floor);
        var materials = _gameConfiguration.GetSurfaceMaterial(floor.MaterialSurfaceId);
        // Fills Items and _itemsDictionary, which the steps below depend on.
        SurfaceBounds = LayMainFloor(CurrentSurfaceViewData, materials);
        GameHost.Current.Part<BoardRenderer>().Brink = FloorModels.BrinkOf(materials);
        AddCautionLines(floor, platformCells, materials);
        foreach (var group in floor.SurfacesBlockers ?? [])
            LayGroup(floor, group, materials);
        // Rugs named in the floor's data take the place of the generated ones: addons are
        // generated when there is no test for touching a laid rug. They need the caution cells, so
        // the lines come first.
        var touchesRug = floor.Rugs != null ? LaidRugs.Lay(_currentSurface!, floor) : null;
        Kerbs.Lay(_currentSurface!, floor);
        if (touchesRug == null)
            surfaceAddonsView.GenerateAddons(Items, materials, floor.AddonsSeed, _cautionLineCoordinates);
        surfaceDecalsView.GenerateDecals(_gameConfiguration, _itemsDictionary, CurrentSurfaceViewData, _currentSurface!, materials, floor.Decals);
        // Runs after the decals exist. A mark is dropped if it touches a laid rug, or if floor is
        // missing 1.1 away from it in any of the four ways, which keeps marks off the shore.
        surfaceDecalsView.LeaveOut(
            mark => touchesRug?.Invoke(mark, MarkRadius) == true
                || Array.Exists(_ways, way => !surfaceDecalsView.IsOnSurface(mark + way * FromShore)));
        SeaScenery.Lay(_currentSurface!, floor, materials);
        // The start is null if the spawn lies on no floor cell.
        CurrentSurfaceViewData.TryGetItemByLocalPosition(_spawnPosition, out var start);
        SurfaceConnectedData = new ModularSurfaceConnectedData(_itemsDictionary, platformCells, start, floor.Rows, floor.Columns);
        // None if the hole starts beside the floor.
        var pieces = SurfaceConnectedData.ReachablePoints is { Count: > 0 } reachable ? reachable : Items;
        // Holds the cells that can be reached from the start, or all main cells when none can.
        MainSurfaceItemCoordinates = [.. from piece in pieces select piece.Coordinates];
        return true;
    }

    private Bounds LayMainFloor(ModularSurfaceViewData layout, HoleGameSurfaceMaterialsConfig? materials)
    {
        // The main floor can't be left out, so missing models throw. Other kinds of surface are
        // skipped without models.
        var models = _gameConfiguration.GetModularSurfaceItemsConfig(ModularSurfaceType.Main)
            ?? throw new InvalidOperationException("there are no models for the main floor");
        // Starts as null rather than as empty bounds, which would pull the origin into the result.
        Bounds? all = null;
        foreach (var place in layout.Items)
        {
            if (InstantiateItem(models, place, themeId: null, itemSubThemeId: null, materials) is not { } piece)
                continue;
            Items.Add(piece);
            _itemsDictionary[place.GridPosition] = piece;
            if (piece.SurfaceRenderer == null)
                continue;
            // Bending swaps the mesh, so it comes before the bounds are read. Inner corners have
            // no renderer and were skipped above, but they are already in Items and in the
            // dictionary.
            FloorModels.Bend(piece, layout.BendsOf(place));
            all = all?.Include(piece.SurfaceBounds) ?? piece.SurfaceBounds;
        }
        return all ?? default;
    }

    private void AddCautionLines(ModularSurfaceData floor, List<Coordinates2Int> platformCells, HoleGameSurfaceMaterialsConfig? materials)
    {
        // Caution lines exist for the sake of platforms, so a floor without any gets none.
        if (platformCells.Count == 0 || _gameConfiguration.GetModularSurfaceItemsConfig(ModularSurfaceType.CautionLines) is not { } models)
            return;
        foreach (var place in new ModularSurfaceCautionLinesData(platformCells, _itemsDictionary.Keys, floor).Items)
        {
            // Noted even if no piece exists for this shape. The pieces themselves are not added to
            // Items.
            _cautionLineCoordinates.Add(place.GridPosition);
            InstantiateItem(models, place, themeId: null, itemSubThemeId: null, materials);
        }
    }

    private void LayGroup(ModularSurfaceData floor, ModularSurfaceSelectedData group, HoleGameSurfaceMaterialsConfig? materials)
    {
        if (_gameConfiguration.GetModularSurfaceItemsConfig(group.Type) is not { } models || LayoutOf(floor, group) is not { } layout)
            return;
        // Must come before the loop, since each place hands its group id on to its piece.
        layout.SetGroupId(group.GroupId);
        var pieces = new List<HoleGameModularSurfaceItemView>();
        foreach (var place in layout.Items)
        {
            if (InstantiateItem(models, place, group.ThemeId, group.GetItemSubThemeId(place.GridPosition), materials) is not { } piece)
                continue;
            pieces.Add(piece);
            // Cells of chests and platforms are left out of BlockersCoordinates, though their
            // pieces are listed in BlockerGroupsViews.
            if (group.Type is not (ModularSurfaceType.Chest or ModularSurfaceType.MovingPlatform))
                Entry(BlockersCoordinates, group.Type).Add(place.GridPosition);
            if (group.Type != ModularSurfaceType.MovingPlatform && piece.SceneObject.GetInChildren<HoleGameGoalBlockerView>() is { } blocker)
                goalBlockerViewsHandler.AddBlockerView(blocker, blocker.BlockerType, group.GroupId);
        }
        // A group without pieces gets no entry, so a lookup returns null rather than an empty
        // list. A second group with the same type and id replaces the first.
        if (pieces.Count > 0)
            Entry(BlockerGroupsViews, group.Type)[group.GroupId] = pieces;
    }

    /// <summary>A platform has pieces only where its body is, a chest has a single one.</summary>
    private static ModularSurfaceViewData? LayoutOf(ModularSurfaceData floor, ModularSurfaceSelectedData group) => group.Type switch
    {
        ModularSurfaceType.Chest => new ModularSurfaceChestViewData(group.SelectedCells, floor, (string?)group.AdditionalData?["direction"]),
        ModularSurfaceType.MovingPlatform => group.AdditionalData?["displayCells"]?.ToObject<List<Coordinates2Int>>() is { Count: > 0 } body
            ? new ModularSurfaceViewData(body, floor)
            : null,
        _ => new ModularSurfaceViewData(group.SelectedCells, floor),
    };

    private HoleGameModularSurfaceItemView? InstantiateItem(
        HoleGameModularSurfaceItemsConfig models, ModularSurfaceItemViewData place,
        string? themeId, string? itemSubThemeId, HoleGameSurfaceMaterialsConfig? materials)
    {
        // Not every set has every shape or theme. Null tells the caller to skip this place.
        if (models.GetModularSurfaceItem(place.Type, themeId, itemSubThemeId) is not { } make)
            return null;
        var piece = make();
        piece.Transform.LocalPosition = place.LocalPosition;
        piece.Transform.LocalAngles = new Vector3(0, place.Angle, 0);
        // The piece is placed and joined to the holder before Initialize, which passes on its
        // cell, angle and group. Position and angle are relative to the holder, which is still
        // unturned.
        _currentSurface!.Add(piece.SceneObject);
        piece.Initialize(place.Type, materials, place.Angle, place.GridPosition, place.GroupId);
        return piece;
    }

    /// <summary>
    /// Returns the stored value, or stores a new one and returns that. The values used here are
    /// classes, so what the caller adds to the result lands in the map.
    /// </summary>
    private static TValue Entry<TKey, TValue>(Dictionary<TKey, TValue> map, TKey key) where TKey : notnull where TValue : new() =>
        map.TryGetValue(key, out var value) ? value : map[key] = new TValue();
}
