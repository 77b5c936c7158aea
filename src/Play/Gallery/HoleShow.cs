/*
 * Plays a level that is composed from a plan in memory, with the game's own view, item pool and
 * settings but a clock that never runs out. The constructor prepares the layout, configuration,
 * experience controller and pool, which later steps share. OnWake then loads the items, injects
 * services into the view, adds it to the scene and lets Begin fill the state and announce the
 * start. From there on the level runs on signals: an item that enters the hole comes back through
 * Consume, which marks it in the state and reports it as consumed. OnDisable takes the level down
 * again.
 */
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.EngineScene;
using Nelvora.Game.HoleGame.Levels;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>A board with only a hole that can be dragged, to work on how the movement feels.</summary>
public sealed class HoleShow : Component
{
    private readonly Listeners _signals = new();
    private readonly EditorLogger _logger = new();
    private readonly HoleGameLevelState _state = new();
    private readonly HoleGameLevelLayout _layout;
    private readonly HoleGameConfiguration _configuration;
    private readonly HoleGamePlayerXpController _xp;
    private readonly HoleGameItemsPool _pool;
    private IHoleGameItemsView _items = null!;

    public HoleShow(LevelPlan plan)
    {
        // The plan goes through the same serializer as a stored level, so the layout has the form
        // that the rest of the game's code expects, without a file being written.
        var composed = new LevelComposer(new ItemContentProvider(GameHost.Current).Items).Compose(plan, 1);
        var level = (HoleGameBoardLayoutData)new HoleGameLayoutDataSerializer(_logger, 1, 2).Deserialize(1, composed);
        _layout = level.HoleGameLayout!;
        _configuration = HoleGameContent.CreateConfiguration(_logger);
        _xp = new HoleGamePlayerXpController(_configuration, _logger);
        _pool = new HoleGameItemsPool(_configuration);
        // Items go back to it when the level ends, so it must outlive the level.
        _pool.InitializePools();
    }

    /// <summary>
    /// Null until OnWake has found it in the view, although its type doesn't say so.
    /// </summary>
    public HoleGamePlayerView Hole { get; private set; } = null!;
    public HoleGameLevelState State => _state;

    /// <summary>
    /// Plan numbers count from one and the list from zero, so "hole_12" shows LevelPlans.All[11].
    /// The show is only constructed when its sample is opened, so a number beyond the list would
    /// fail there and not while listing.
    /// </summary>
    [Sample]
    public static IEnumerable<Sample> Each() =>
        ((int[])[1, 12, 20]).Select(
            number => new Sample($"hole_{number}", () => new SceneObject("hole").With(new HoleShow(LevelPlans.All[number - 1]))));

    protected override void OnWake()
    {
        // Fills the configuration that CreateServices installs next, so the items and the surface
        // material are in place before any component of the view gets its services.
        LoadItems();
        using var services = CreateServices();
        var view = HoleGameLevelTemplate.Create();
        // Injection comes before the view is added to the scene, so its components don't join
        // without their services. Inactive ones are included, as they may be switched on after the
        // container is disposed at the end of OnWake.
        foreach (var component in view.GetAllInChildren<Component>(includeInactive: true))
            services.Inject(component);
        SceneObject.Add(new SoundManager());
        SceneObject.Add(view);
        Hole = view.GetInChildren<HoleGamePlayerView>(includeInactive: true)!;
        _items = view.GetInChildren<HoleGameItemsView>(includeInactive: true)!;
        Begin();
    }

    /// <summary>Ends the level while that can still hear it.</summary>
    protected override void OnDisable()
    {
        // The show stops listening first, so that signals raised during the teardown no longer
        // reach Consume or the items view.
        _signals.End();
        _xp.DeinitializeLevel();
        SignalBus.Get<HoleGameLevelUnloadSignal>().Invoke();
    }

    /// <summary>
    /// The caller owns the container and disposes it.
    /// </summary>
    private Container CreateServices()
    {
        var services = IdleService.Around(new RunningClock());
        // The game's own settings, since they change how the hole feels.
        services.Bind<ConfigDefaultsService>().As<IConfigDefaultsService>().Single();
        new GenericScriptableInstaller(_configuration).InstallBindings(services);
        new CommonComponentInstaller().InstallBindings(services);
        // Bound as a finished instance after Apply, so whoever resolves it finds settings that
        // have been applied.
        var settings = new HoleGameConfigService(_logger, services.Resolve<IConfigDefaultsService>());
        settings.Apply(null);
        services.BindInstance<IHoleGameConfigService>(settings);
        // The very pool that the constructor filled, so the view draws its items from there.
        services.BindInstance<IHoleGameItemsPool>(_pool);
        return services;
    }

    /// <summary>
    /// The layout must name a surface material, since there is no fallback for a level without one.
    /// </summary>
    private void LoadItems()
    {
        var content = new ItemContentProvider(GameHost.Current);
        _configuration.AddRemoteSurfaceMaterial(ItemContentProvider.FindSurface(_layout.ModularSurfaceData!.MaterialSurfaceId!)!);
        foreach (var id in _layout.UsedItems)
            _configuration.TryAddRemoteItem(content.FindItem(id));
    }

    private void Begin()
    {
        // Listeners of the start signal get only the state, so everything they need from the
        // layout has to be copied into it before the signal at the end.
        _state.SurfaceId = _layout.SurfaceId;
        _state.SurfaceRotation = _layout.SurfaceRotation;
        _state.ModularSurfaceData = _layout.ModularSurfaceData;
        _state.SpawnPosition = _layout.SpawnPosition;
        _xp.StartLevel(null!, _layout, _state);
        // Listening starts before the level is announced, so that nothing raised in answer to the
        // announcement is missed.
        _signals.Listen<HoleGameItemEnteredHoleSignal>(Consume);
        _signals.Listen<HoleGameActivateItemPhysicsSignal>(_items.ActivatePhysics);
        _signals.Listen<TimeBaseLevelInputDetectedSignal>(StartTime);
        // Items are added in the layout's order, because Consume later finds them in the state by
        // index.
        foreach (var element in _layout.Elements)
            _state.AddItem(
                new HoleGameLevelItemState(
                    element.ItemId, element.Position, element.Rotation, element.Scale, isGrouped: false,
                    groupId: -1, blockerDependencyGroupId: -1, shrunkAmount: 0, shouldRandomizePosition: false)
                {
                    LayoutPosition = element.Position,
                });
        SignalBus.Get<HoleGameLevelStartedSignal>().Invoke(_state);
    }

    /// <summary>
    /// The state is changed before the signal goes out, so its listeners already see the item as
    /// consumed.
    /// </summary>
    private void Consume(int index, string itemId)
    {
        _state.Items[index].Consumed = true;
        SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(index, itemId);
    }

    /// <summary>
    /// The clock's own StartLevel does nothing, so the signal that time has started is raised here,
    /// in answer to the player's input.
    /// </summary>
    private void StartTime() => SignalBus.Get<TimeBaseLevelTimeStartedSignal>().Invoke("player_clicked");
}

/// <summary>Time never runs out.</summary>
public sealed class RunningClock : ITimeBaseLevelTimerController
{
    /// <summary>
    /// Active from the start, and it stays so, because freezing, releasing and deinitializing do
    /// nothing here.
    /// </summary>
    public BindableProperty<bool> IsTimerActive { get; } = new() { Value = true };
    public bool IsTimeUp => false;
    public void Initialize(float totalSeconds) { }
    /// <summary>
    /// Already complete, so a caller that awaits added time goes on at once.
    /// </summary>
    public Task AddTime(float seconds, float duration) => Task.CompletedTask;
    public void Deinitialize() { }
    public void StartLevel() { }
    public void FreezeTimer() { }
    public void ReleaseFreeze() { }
}
