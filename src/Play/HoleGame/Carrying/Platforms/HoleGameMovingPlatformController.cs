/*
 * Builds, runs and removes the moving platforms of a level. StartLevel reads the groups from the
 * layout, then LinkViews gives them their pieces, paths and borders and creates the helpers that
 * share the same group objects. Tick moves the platforms first and lets items, physics and signs
 * follow. Clear tears it all down, both before a new level and at the end of one.
 */
using Modules.HoleGame.Runtime.Controllers.View;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>The platforms of the running level.</summary>
public sealed partial class HoleGameMovingPlatformController(
    IHoleGameSurfaceBlockerController surfaceBlockerController, ITimeBaseLevelTimerController timerController,
    IHoleGameConfigService configService, ILogger logger) : IHoleGameMovingPlatformController, IHoleGameService, ITickable
{
    internal const string Tag = "moving_platform";

    /// <summary>
    /// Keeps the order of insertion, which decides which platform gets an item that lies on two.
    /// </summary>
    private readonly OrderedDictionary<int, MovingPlatformGroupData> _platformGroups = [];
    private readonly HashSet<Coordinates2Int> _platformCoordinates = [];
    private readonly List<DepartureSign> _signs = [];
    private IHoleGameController? _holeGameController;
    private MovingPlatformInteractionController? _interactionController;
    private MovingPlatformMovementController? _movementController;
    private MovingPlatformPhysicsSyncController? _physicsSyncController;
    /// <summary>
    /// The brink that the board had when the views were linked; PaintBrink returns to it whenever
    /// the hole is not out on a platform.
    /// </summary>
    private Brink _land = Brink.Grass;
    private bool _isInitialized, _isCake, _isDirty = true;

    public IReadOnlyDictionary<int, MovingPlatformGroupData> PlatformGroups => _platformGroups;

    /// <summary>
    /// Returns one shared set that is refilled after a change, so callers should neither alter it
    /// nor keep it as a snapshot.
    /// </summary>
    public HashSet<Coordinates2Int> PlatformCoordinates
    {
        get
        {
            if (!_isDirty)
                return _platformCoordinates;
            _isDirty = false;
            _platformCoordinates.Clear();
            foreach (var group in _platformGroups.Values)
            {
                // A platform between two points claims the cells of both. An index without cells,
                // such as -1, adds nothing.
                _platformCoordinates.UnionWith(group.OccupiedCellsByPathIndex.GetValueOrDefault(group.CurrentPathIndex) ?? []);
                _platformCoordinates.UnionWith(group.OccupiedCellsByPathIndex.GetValueOrDefault(group.NextPathIndex) ?? []);
            }
            return _platformCoordinates;
        }
    }

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        if (layout.ModularSurfaceData is not { } floor)
            return;
        _holeGameController = holeGameController;
        // Removes the former level's platforms before the new groups come in under what may be the
        // same ids.
        Clear();
        if (floor.SurfacesBlockers is not { } blockers)
            return;
        foreach (var platform in blockers.Where(blocker => blocker.Type == ModularSurfaceType.MovingPlatform))
            AddGroup(platform);
        _isInitialized = true;
    }

    /// <summary>
    /// Needs the groups from StartLevel. The order of the steps matters, since each builds on what
    /// the earlier ones left in the groups.
    /// </summary>
    public void LinkViews(HoleGameModularSurfaceView surfaceView)
    {
        if (!surfaceView.Alive())
            return;
        _land = GameHost.Current.Part<BoardRenderer>().Brink;
        var (level, groups) = (_holeGameController?.LevelView, _platformGroups.Values.ToList());
        // The constructor closes the borders of the whole floor, so it must run before any group
        // opens its own.
        var borders = new MovingPlatformBorderController(surfaceView);
        _interactionController = new MovingPlatformInteractionController();
        // Gets the live dictionary, while the movement and physics controllers get the list made
        // above. Groups added later would reach only the first.
        _interactionController.Initialize(_platformGroups, level?.ItemsView);
        _movementController = new MovingPlatformMovementController();
        _movementController.Initialize(groups, surfaceBlockerController, _interactionController);
        _movementController.RegisterPositionChangedCallback(borders.UpdateBorders);
        _physicsSyncController = new MovingPlatformPhysicsSyncController();
        _physicsSyncController.Initialize(groups, _interactionController, level?.ItemsView, level?.PlayerView);
        var paths = new MovingPlatformPathController(logger);
        foreach (var group in groups)
            SetupSinglePlatformGroup(group, surfaceView, paths, borders);
        // One cake piece is enough to give all platforms of the level the cake brink.
        _isCake = groups.Exists(static group => group.Views.Exists(static piece => piece is HoleGameMovingPlatformItemView { IsCake: true }));
        // The cells may have been asked for since StartLevel, before the paths were known.
        _isDirty = true;
        RestoreMovingPlatformRecoveryMode(borders);
        // Where a platform is decides whether its gangways are down.
        _signs.AddRange(groups.Select(group => new DepartureSign(group, _movementController, level?.PlayerView)));
        // Comes after the setup and the restore, because it tests the items against the pieces
        // where they now stand.
        DetectAndParentItemsOnPlatforms(surfaceView);
    }

    public void Tick()
    {
        // While the level's timer stands still, platforms, gangways and signs freeze together.
        if (!_isInitialized || !timerController.IsTimerActive.Value)
            return;
        _movementController?.Tick();
        // Runs before the physics step, so an item that has just appeared is already listed as a
        // rider there.
        _interactionController?.TryRestorePendingItems();
        _physicsSyncController?.Tick();
        foreach (var sign in _signs)
            sign.Tick();
        PaintBrink();
    }

    public void DeinitializeLevel()
    {
        Clear();
        // Not part of Clear, or StartLevel would throw away a state that was handed over before
        // it.
        _recoveryData = null;
        _isInitialized = false;
    }

    /// <summary>Around a hole that hangs over the water, the edge of what it is on can be seen.</summary>
    private void PaintBrink()
    {
        var brink = _land;
        // A hole that touches both the deck and the floor keeps the brink of the land.
        if (_interactionController?.IsPlayerOnPlatform == true && !surfaceBlockerController.IsPlayerOnSurface)
            brink = _isCake ? CautionMesh.CakeBrink : CautionMesh.RaftBrink;
        GameHost.Current.Part<BoardRenderer>().Brink = brink;
    }

    private void AddGroup(ModularSurfaceSelectedData platform)
    {
        // A platform without a body is logged and left out, while the others still load.
        if (platform.AdditionalData?["displayCells"]?.ToObject<List<Coordinates2Int>>() is not { Count: > 0 } body)
        {
            logger.Error($"Moving platform group {platform.GroupId} has no display cells.", Tag);
            return;
        }
        var settings = configService.MovingPlatform ?? new MovingPlatformConfig();
        // If an id comes twice, the later entry replaces the earlier one.
        _platformGroups[platform.GroupId] = new MovingPlatformGroupData
        {
            GroupId = platform.GroupId,
            PathCells = [.. platform.SelectedCells ?? []],
            DisplayCells = body,
            Speed = settings.Speed,
            PauseDuration = settings.PauseDuration,
        };
    }

    private void SetupSinglePlatformGroup(
        MovingPlatformGroupData group, HoleGameModularSurfaceView surfaceView,
        MovingPlatformPathController paths, MovingPlatformBorderController borders)
    {
        group.Views = surfaceView.GetMovingPlatformViews(group.GroupId) ?? [];
        var parent = group.ParentObject ?? paths.CreateGroupParent(group, surfaceView.SurfaceParent!.SceneObject, group.GroupId);
        paths.CalculatePathForGroup(group, surfaceView);
        if (group.PathWorldPositions.Count > 0)
        {
            // The parent goes to its point before the pieces join it. They keep their places in
            // the world, so moving it afterwards would drag them off their cells.
            parent.Transform.Position = group.PathWorldPositions[group.CurrentPathIndex];
            // Only a platform that starts at an end waits; one that starts between the ends sets
            // off at once.
            group.CurrentPauseTimer = group.IsAtEnd ? group.PauseDuration : 0;
        }
        foreach (var view in group.Views.Where(view => view.Alive()))
            view.SceneObject.SetParent(parent, keepPlace: true);
        MovingPlatformPathController.CalculateAllPathConnections(group, surfaceView);
        MovingPlatformBorderController.FitRails(group);
        // Reads the connections and the pieces' places, so both must be final here.
        borders.UpdateBorders(group);
        // Touch signals carry this id, and the interaction controller counts the hole and the
        // items by it.
        foreach (var trigger in parent.GetAllInChildren<HoleGameModularSurfaceTrigger>())
            trigger.SetGroupId(group.GroupId);
        // Makes PlatformCoordinates refill at its next use, also when the restore sets the index.
        group.OnPathIndexChanged = () => _isDirty = true;
    }

    /// <summary>
    /// Finds the items that stand on platforms. Items with a random place have none yet, and must not ride along just because
    /// a platform starts at the world's origin.
    /// </summary>
    private void DetectAndParentItemsOnPlatforms(HoleGameModularSurfaceView surfaceView)
    {
        var found = new Dictionary<int, int>();
        foreach (var (index, item) in _holeGameController?.CurrentLevelState?.Items ?? new Dictionary<int, HoleGameLevelItemState>())
        {
            // Leaves out items that are eaten, have no fixed place yet, or stand on firm floor.
            if (item.Consumed || item.ShouldRandomizePosition || item.ShouldRandomizeAroundPlayer || surfaceView.IsValidPosition(item.SpawnPosition))
                continue;
            var platform = _platformGroups.Values.FirstOrDefault(
                group => group.Views.Exists(view => view.Alive() && view.IsPointInSurface(item.SpawnPosition)));
            if (platform == null)
                continue;
            // Known before the items come, or those over the water would be swallowed as if they lay in a gap.
            item.IsOnMovingPlatform = true;
            found.Add(index, platform.GroupId);
        }
        // Items that are not spawned yet stay pending, and Tick tries them again.
        _interactionController?.RestoreItemParenting(found);
    }

    /// <summary>
    /// An error is logged and not passed on, so a new level can still start, but the steps after
    /// the failing one are skipped.
    /// </summary>
    private void Clear()
    {
        try
        {
            _movementController?.Clear();
            _interactionController?.Clear();
            _physicsSyncController?.Clear();
            // Must come before the groups are dropped, since the parents are reached through them.
            foreach (var group in _platformGroups.Values)
                group.ParentObject?.Destroy();
            _platformGroups.Clear();
            _signs.Clear();
        }
        catch (Exception error)
        {
            logger.Error($"Error during MovingPlatform clear: {error.Message}", Tag);
        }
        // Stands outside the try, so the old cells are not handed out even after an error.
        _isDirty = true;
    }
}
