/*
 * Runs the belts of a level from its start to its end. StartLevel reads them from the layout, and
 * LinkViews, which does nothing before that, creates the two helpers, one to record what is on the
 * belts and one to move it, and prepares each belt's pieces. Items that lie on a belt from the
 * start are looked up a frame later, and again whenever the items' view reports that it is ready.
 * Tick passes frames on while the level's timer runs. Both helpers work on the same group objects,
 * so what one records the other sees.
 */
using Modules.HoleGame.Runtime.ConveyorBelt.View;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>The belts of the running level.</summary>
public sealed class HoleGameConveyorBeltController(
    ITimeBaseLevelTimerController timerController, IHoleGameConfigService configService, ILogger logger)
    : IHoleGameConveyorBeltController, IHoleGameService, ITickable
{
    private const string Tag = "conveyor_belt";

    private readonly Listeners _signals = new();
    /// <summary>
    /// Keeps the order of the level data, which decides the belt for an item that lies on the
    /// pieces of two.
    /// </summary>
    private readonly OrderedDictionary<int, ConveyorBeltGroupData> _beltGroups = [];
    private IHoleGameController? _holeGameController;
    private HoleGameModularSurfaceView? _surfaceView;
    private ConveyorBeltInteractionController? _interactionController;
    private ConveyorBeltPhysicsSyncController? _physicsSyncController;
    /// <summary>
    /// The first flag is set once the belts are read, the second once the views are linked. Clear
    /// leaves both alone, so DeinitializeLevel resets them itself.
    /// </summary>
    private bool _isInitialized, _isViewInitialized;

    public IReadOnlyDictionary<int, ConveyorBeltGroupData> BeltGroups => _beltGroups;

    private ConveyorBeltConfig Settings => configService.ConveyorBelt ?? new ConveyorBeltConfig();

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        if (layout.ModularSurfaceData is not { } floor)
            return;
        _holeGameController = holeGameController;
        // This must come before the belts are read, since ProcessConveyorBeltData stores a
        // direction vector for each of them.
        ConveyorBeltUtilities.InitializeDirectionVector(layout.SurfaceRotation);
        // Ends the old subscription and drops the old belts, so that the level begins with its own
        // only.
        Clear();
        if (floor.SurfacesBlockers is not { } blockers)
            return;
        // If two entries share a group id, the later one replaces the earlier.
        foreach (var belt in blockers.Where(blocker => blocker.Type == ModularSurfaceType.ConveyorBelt))
            _beltGroups[belt.GroupId] = ProcessConveyorBeltData(belt, Settings.Speed);
        _isInitialized = true;
        _signals.Listen<HoleGameItemsViewInitializedSignal>(OnItemsViewInitialized);
    }

    public void LinkViews(HoleGameModularSurfaceView surfaceView)
    {
        if (!surfaceView.Alive() || !_isInitialized)
            return;
        _surfaceView = surfaceView;
        var level = _holeGameController?.LevelView;
        _interactionController = new ConveyorBeltInteractionController();
        _interactionController.Initialize(_beltGroups, level?.ItemsView);
        _physicsSyncController = new ConveyorBeltPhysicsSyncController();
        // The mover copies the list of belts here, so they must all have been read by now.
        _physicsSyncController.Initialize(_beltGroups, _interactionController, level?.ItemsView, level?.PlayerView, surfaceView, Settings.Speed);
        foreach (var group in _beltGroups.Values)
            SetUp(group, surfaceView);
        _isViewInitialized = true;
        // Not awaited, so the rest of the level's start doesn't wait for the frame.
        DetectNextFrame(surfaceView).Forget();
    }

    public void Tick()
    {
        // The belts stand still whenever the timer does.
        if (_isViewInitialized && timerController.IsTimerActive.Value)
            _physicsSyncController?.Tick();
    }

    public void DeinitializeLevel()
    {
        Clear();
        _isInitialized = false;
        _isViewInitialized = false;
    }

    /// <summary>Reads a belt from a level file.</summary>
    internal static ConveyorBeltGroupData ProcessConveyorBeltData(ModularSurfaceSelectedData belt, float speed)
    {
        var direction = ConveyorBeltUtilities.ParseDirection((string?)belt.AdditionalData?["direction"]);
        // Missing data is allowed: without cells the belt is empty, and without the circular entry
        // it is straight.
        return new ConveyorBeltGroupData
        {
            GroupId = belt.GroupId,
            BeltCells = [.. belt.SelectedCells ?? []],
            Direction = direction,
            DirectionVector = ConveyorBeltUtilities.GetDirectionVector(direction),
            IsCircular = (bool?)belt.AdditionalData?["isCircular"] == true,
            Speed = speed,
        };
    }

    /// <summary>Finds the belt's pieces and lets their arrows run.</summary>
    internal static void SetUp(ConveyorBeltGroupData group, HoleGameModularSurfaceView surfaceView)
    {
        group.Views = surfaceView.GetConveyorBeltViews(group.GroupId) ?? [];
        // The directions must be there before the arrows are set up, as those are given the same
        // group.
        ConveyorBeltPathSplitter.SplitIntoPaths(group);
        foreach (var view in group.Views)
        {
            (view as HoleGameConveyorBeltItemView)?.InitializeArrows(group);
            // Touches are matched to belts by group id, so each trigger of a piece has to carry
            // the belt's.
            foreach (var trigger in view.SceneObject.GetAllInChildren<HoleGameModularSurfaceTrigger>())
                trigger.SetGroupId(group.GroupId);
        }
    }

    /// <summary>Finds the items on the belts, a frame later, when they have their places.</summary>
    private async Task DetectNextFrame(HoleGameModularSurfaceView surfaceView)
    {
        await Wait.NextFrame();
        // During the wait, the level may have been cleared or another floor linked. The search is
        // then dropped, or it would register items for the wrong floor.
        if (_surfaceView == surfaceView)
            DetectAndRegisterItemsOnBelts();
    }

    private void OnItemsViewInitialized()
    {
        // If the signal comes before LinkViews, nothing is lost, since the search of the next
        // frame follows.
        if (_isViewInitialized)
            DetectAndRegisterItemsOnBelts();
    }

    private void DetectAndRegisterItemsOnBelts()
    {
        if (_holeGameController?.CurrentLevelState is not { } state || _surfaceView is not { } floor
            || !floor.BlockersCoordinates.TryGetValue(ModularSurfaceType.ConveyorBelt, out var beltCells))
            return;
        var found = new Dictionary<int, int>();
        foreach (var (index, item) in state.Items)
        {
            // The quick look at the cell sorts out most of the work before each belt's pieces are
            // asked about the exact point. Both use the spawn position, not where the item is now.
            if (item.Consumed || !beltCells.Contains(floor.GetCoordinatesFromWorldPosition(item.SpawnPosition)))
                continue;
            // The first belt with a piece under the item gets it, so an item starts on one belt at
            // most.
            var belt = _beltGroups.Values.FirstOrDefault(
                group => group.Views.Exists(view => view.Alive() && view.IsPointInSurface(item.SpawnPosition)));
            if (belt != null)
                found.Add(index, belt.GroupId);
        }
        _interactionController?.RestoreItemRegistration(found);
    }

    private void Clear()
    {
        // An error skips the remaining steps of this block and is logged, but the references below
        // are still dropped and the caller goes on.
        try
        {
            _interactionController?.Clear();
            _physicsSyncController?.Clear();
            _beltGroups.Clear();
            _signals.End();
        }
        catch (Exception error)
        {
            logger.Error($"Error during ConveyorBelt clear: {error}", Tag);
        }
        // A search that is still waiting for its frame sees by this that its floor is gone.
        _surfaceView = null;
        _interactionController = null;
        _physicsSyncController = null;
    }
}
