/*
 * Runs a level's items from StartLevel to UnloadLevel and sets the order of work in between.
 * EachFrame moves the clock on, activates waiting views, finishes consumptions, and leads guests
 * and rain before it looks for items that come into reach. AfterFrame applies the culling, and
 * EachStep wakes and moves bodies in time with the physics. These three do nothing until
 * StartLevel has set _initialized. The lists of records and the map of views are shared by the
 * whole class, and Forget empties them together, since a number left over from one level would
 * point to another item in the next.
 */
using System.Runtime.InteropServices;
using Core.ObjectPool;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Tutorial;

namespace Modules.HoleGame.Runtime.View;

/// <summary>
/// All items of the running level. Each has a record for the whole level, and an object only while the camera, its shadow or
/// the hole can reach it. Records are counted by their own numbers; everybody else names items by their index in the level's state.
/// </summary>
public sealed partial class HoleGameItemsView : Component, IHoleGameItemsView, IEachFrame, IAfterFrame, IEachStep
{
    private const string Tag = "level";

    /// <summary>After a frame longer than this, items are searched for at once, since the camera has come far.</summary>
    private const float LongFrameSeconds = 0.03f;

    private readonly Listeners _signals = new();
    /// <summary>
    /// This list, _readonlyTransformItemData and _itemIdMap are parallel: the same number finds the
    /// same item in each, and entries aren't removed one by one.
    /// </summary>
    private readonly List<VirtualItemData> _allItemData = [];
    private readonly List<VirtualReadOnlyTransformData> _readonlyTransformItemData = [];
    /// <summary>
    /// Leads from an item's index in the level's state to its record's number.
    /// </summary>
    private readonly Dictionary<int, int> _itemDataIndexToVirtualIndex = [];
    private readonly List<string> _itemIdMap = [];
    private readonly Dictionary<int, HoleGameItemView> _spawnedItemsMap = new(1024);
    /// <summary>
    /// These hold records' numbers: items with a view, items that may be awake, and items that move
    /// by themselves.
    /// </summary>
    private readonly IndexSet _spawnedItems = new(), _dynamicItemsIndices = new(), _movementItem = new();
    private InfluenceMap _levelInfluenceMap = null!;
    private LaidGrounds _grounds = new(null);
    private Prints _prints = null!;
    private IHoleGameItemsPool _itemsPool = null!;
    private IObjectPool _objectPool = null!;
    private ILevelRaycastDetectorController _raycastDetector = null!;
    private IHoleGameBoosterController _boosterController = null!;
    private IConfigDefaultsService _configDefaults = null!;
    private ILogger _logger = null!;
    private TutorialsDataModel _tutorials = null!;
    private IOfflineService _offlineService = null!;
    private ITimeBaseLevelTimerController _levelTimer = null!;
    private IHoleGameMovingPlatformController _movingPlatforms = null!;
    private IHoleGameConfiguration _configuration = null!;
    private HoleGameLevelState? _levelState;
    private BoardCamera _worldCamera = null!;
    /// <summary>
    /// The level number lets work that waits across frames notice that its level has ended.
    /// </summary>
    private int _initializationFrame, _levelNumber;
    private bool _initialized;

    /// <summary>These two are set once all parts of the scene are made, since the parts know each other.</summary>
    public IHoleGamePlayerView PlayerView { get; internal set; } = null!;
    public HoleGameSurfaceHolderView SurfaceView { get; internal set; } = null!;

    /// <summary>
    /// Seconds since the level started. The items have a clock of their own, since the same play must end in the same
    /// way, however long the game has been running.
    /// </summary>
    private float Now { get; set; }

    [Inject]
    public void Construct(
        IHoleGameItemsPool itemsPool, IObjectPool objectPool, ILevelRaycastDetectorController raycastDetector,
        IHoleGameBoosterController boosterController, IConfigDefaultsService configDefaults, ILogger logger,
        TutorialsDataModel tutorials, IOfflineService offlineService,
        ITimeBaseLevelTimerController levelTimer, IHoleGameMovingPlatformController movingPlatforms)
    {
        _itemsPool = itemsPool;
        _objectPool = objectPool;
        _raycastDetector = raycastDetector;
        _boosterController = boosterController;
        _configDefaults = configDefaults;
        _logger = logger;
        _tutorials = tutorials;
        _offlineService = offlineService;
        _levelTimer = levelTimer;
        _movingPlatforms = movingPlatforms;
    }

    /// <summary>
    /// PlayerView and SurfaceView must be set before this is called.
    /// </summary>
    public void StartLevel(HoleGameLevelState levelState, IHoleGameConfiguration configuration, BoardCamera worldCamera)
    {
        // Must come before _levelState is replaced, since the old level's booster still has to be
        // unsubscribed from.
        UnloadLevel();
        _levelState = levelState;
        _configuration = configuration;
        _worldCamera = worldCamera;
        Now = 0;
        _lightDirection = -GameHost.Current.Part<BoardRenderer>().Look.ToLight;
        ReadFloor();
        var ground = SurfaceView.SurfaceBounds;
        // The margin lets items a little beyond the edge of the floor be entered in the map, too.
        ground = ground with { Size = ground.Size + new Vector3(10) };
        _levelInfluenceMap = new InfluenceMap(GroundArea.Of(ground));
        // An empty level stays uninitialized: nothing listens, the frame methods do nothing, and
        // UnloadLevel has nothing to undo.
        if (levelState.Items.Count == 0)
            return;
        RegisterAll(levelState, ground);
        // Read before items get their views, because Spawn needs the amount for items that had
        // already shrunk when the level was saved.
        _levelShrinkAmount = _boosterController.GetBoosterValue(BoosterType.SizeIncrease, "ShrinkRate", 2);
        ShrinkWaveSize = _boosterController.GetBoosterValue(BoosterType.SizeIncrease, "ShrinkWaveSize", 5);
        _signals.Listen<HoleGameItemEnteredHoleSignal>(OnItemConsumeStarted);
        _signals.Listen<HoleGameTogglePauseBoostersSignal>(TogglePauseResumeCurrentAnimation);
        _signals.Listen<HoleGameSendGoalItemsOffScreenTargetSignal>(UpdateGoalItemsOffScreenTarget);
        _signals.Listen<HoleGameGoalsReachedSignal>(InviteAll);
        levelState.SizeIncreaseBoosterActive.OnValueChanged += OnSizeIncreaseBoosterStateChanged;
        ForceUpdateCullingJob();
        // A recovered bonus level starts with the rain already over, so its coins lie where they
        // were saved.
        _rained = levelState is { IsBonusLevel: true, IsRecoveryMode: false } ? BeforeRain : RainSeconds;
        // Lifts the coins before the first frame, or they would be seen lying on the floor before
        // they fall.
        LetItRain();
        // Both the rhythm of the searches and the quiet first frames of EachStep are counted from
        // here.
        _initializationFrame = GameHost.Current.Clock.Frame;
        _initialized = true;
        SignalBus.Get<HoleGameItemsViewInitializedSignal>().Invoke();
    }

    public void UnloadLevel()
    {
        // Makes a second call harmless, as when a level is unloaded and the object is destroyed
        // afterwards.
        if (!_initialized)
            return;
        _initialized = false;
        _signals.End();
        _levelState!.SizeIncreaseBoosterActive.OnValueChanged -= OnSizeIncreaseBoosterStateChanged;
        // Shrinking that is still waiting compares this number and gives up.
        _levelNumber++;
        // The views have to go back to the pool before Forget clears the map that leads to them.
        foreach (var view in _spawnedItemsMap.Values)
            _itemsPool.ReturnItem(view);
        Forget();
    }

    public void EachFrame()
    {
        if (!_initialized)
            return;
        Now += GameHost.Current.Clock.Delta;
        ActivatePendingViews(MaxViewActivationsPerFrame);
        FinishConsumptions();
        LeadGuests();
        LetItRain();
        // The search runs at a fixed interval of frames, and in addition after a slow frame: one
        // of 0.04 seconds triggers it at once.
        if ((GameHost.Current.Clock.Frame - _initializationFrame) % CameraCullingProcessDelayFrames == 0
            || GameHost.Current.Clock.Delta > LongFrameSeconds)
            LookAround();
    }

    public void AfterFrame()
    {
        if (_initialized)
            ApplyCulling();
    }

    /// <summary>Skips the first frames of a level, which are busy enough, and stops while something covers the board.</summary>
    public void EachStep()
    {
        // Steps begin with the tenth frame after the start. Until then, and during a pause, wake
        // requests stay in their queue.
        if (!_initialized || _isPaused || GameHost.Current.Clock.Frame - _initializationFrame < 10 || _raycastDetector.IsBlocked())
            return;
        WakeItems();
        // Items that move by themselves wait for the level's timer, while waking doesn't.
        if (_levelTimer.IsTimerActive.Value)
            MoveItems();
    }

    protected override void OnDestroy() => UnloadLevel();

    private void Forget()
    {
        foreach (var set in (ReadOnlySpan<IndexSet>)[_spawnedItems, _dynamicItemsIndices, _movementItem])
            set.Clear();
        _allItemData.Clear();
        _readonlyTransformItemData.Clear();
        _itemDataIndexToVirtualIndex.Clear();
        _itemIdMap.Clear();
        _spawnedItemsMap.Clear();
        GameHost.Current.Part<BoardRenderer>().Prints.Clear();
        _mainCommandQueue.Clear();
        _commands.Clear();
        _autoConsumeIndices.Clear();
        _pendingActivationQueue.Clear();
        _itemsPendingConsume.Clear();
        _guests.Clear();
        _physicsActivationRequests.Clear();
        _itemsToUnfreezeOnPhysicsStep.Clear();
        _itemsToUnfreezePostUnPause.Clear();
        _isPaused = false;
        _lastPendingConsumeProcessTime = 0;
        // Takes away the whole count, so it ends at 0 and the next level starts with precise
        // physics, even if 80 items were awake.
        ChangeActiveCount(-_activePhysicItemCount);
    }

    /// <summary>
    /// Gives access to the record itself, so writing to the result changes the list. Don't hold on
    /// to it across a call of Register: the list may grow, and the reference would then point to
    /// the old storage.
    /// </summary>
    private ref VirtualItemData Record(int virtualIndex) => ref CollectionsMarshal.AsSpan(_allItemData)[virtualIndex];

    /// <summary>
    /// Null is normal here, since an item out of reach has a record but no view.
    /// </summary>
    private HoleGameItemView? ViewOf(int virtualIndex) => _spawnedItemsMap.GetValueOrDefault(virtualIndex);
}
