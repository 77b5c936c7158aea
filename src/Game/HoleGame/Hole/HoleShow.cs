/*
 * Runs one level's board as a sample without the full level flow, so that the hole can be tried by
 * hand. OnWake loads the level file, fills the configuration, builds items, floor, camera and
 * hole, injects them and adds them to the scene; Begin then fills the level state and announces
 * the start. From there signals drive everything: HoleShow does what a level controller would,
 * turning an item's entry into its consumption and the first input into the start of time.
 * OnDisable undoes the subscriptions and announces the unload.
 */
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Serialization;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Levels;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Samples;
using Newtonsoft.Json;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>A board with a hole that can be dragged, and nothing else: for those who work on how it feels.</summary>
public sealed class HoleShow(int number) : Component
{
    /// <summary>
    /// Shared by the experience controller, the receivers of the start signal and Consume, so all
    /// of them see the same items.
    /// </summary>
    private readonly HoleGameLevelState _state = new();
    private HoleGamePlayerXpController _xp = null!;

    public HoleGamePlayerView Hole { get; private set; } = null!;
    public HoleGameLevelState State => _state;

    /// <summary>
    /// Offers levels 1, 12 and 20 as hole_1, hole_12 and hole_20. The scene object is made only
    /// when a sample is opened, so listing them reads no level file.
    /// </summary>
    [Sample]
    public static IEnumerable<Sample> Each() =>
        ((int[])[1, 12, 20]).Select(number => new Sample($"hole_{number}", () => new SceneObject("hole").With(new HoleShow(number))));

    protected override void OnWake()
    {
        var (host, logger) = (GameHost.Current, new ConsoleLogger());
        var file = Path.Combine(host.Part<GameFolders>().Content, "levels", LevelBook.FileOf(number));
        var level = (HoleGameBoardLayoutData)new HoleGameLayoutDataSerializer(logger, 1, 2).Deserialize(number, JsonConvert.DeserializeObject<HoleGameLevelData>(File.ReadAllText(file)));
        var (layout, configuration) = (level.HoleGameLayout!, HoleGameContent.CreateConfiguration(logger));
        // The configuration must know the level's material and items before the floor and the item
        // views are built from it.
        Load(configuration, layout);
        var settings = new HoleGameConfigService(logger, new NoToggles());
        settings.Apply(null);
        // Lives only for this method. It serves to inject the parts below, so whatever they need
        // has to be bound before the first Inject.
        using var services = new Container();
        services.BindInstance<IHoleGameConfiguration>(configuration);
        services.BindInstance<IHoleGameConfigService>(settings);
        services.BindInstance<IConfigDefaultsService>(new NoToggles());
        var items = new ShownItems(configuration);
        var floor = FloorShow.CreateFloor(configuration);
        var camera = host.Part<BoardRenderer>().Camera;
        Hole = new HoleGamePlayerView(items, camera);
        var view = new HoleGameLevelView { ItemsView = items, PlayerView = Hole, SurfaceView = new HoleGameSurfaceHolderView(floor), Camera = camera };
        SceneObject.Add(new SoundManager());
        SceneObject.Add(floor);
        // Inactive children are included, since they would otherwise wake later without their
        // services. This happens before the hole joins the scene, so that its components have what
        // they need by then.
        foreach (var component in Hole.SceneObject.GetAllInChildren<Component>(includeInactive: true))
            services.Inject(component);
        SceneObject.Add(Hole.SceneObject);
        services.Inject(view);
        SceneObject.Add(view);
        // Comes last, because the start signal it sends reaches only those who are already in
        // place.
        Begin(layout, configuration, logger);
    }

    /// <summary>While the level still hears it.</summary>
    protected override void OnDisable()
    {
        SignalBus.Get<HoleGameItemEnteredHoleSignal>().Unsubscribe(Consume);
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Unsubscribe(StartTime);
        _xp.DeinitializeLevel();
        SignalBus.Get<HoleGameLevelUnloadSignal>().Invoke();
    }

    /// <summary>
    /// Reads the surface and the used items from the content folders into the configuration. The
    /// layout must name a modular surface with a material; the ! marks only silence the compiler
    /// and check nothing.
    /// </summary>
    private static void Load(HoleGameConfiguration configuration, HoleGameLevelLayout layout)
    {
        var content = new ItemContentProvider(GameHost.Current);
        configuration.AddRemoteSurfaceMaterial(ItemContentProvider.FindSurface(layout.ModularSurfaceData!.MaterialSurfaceId!)!);
        foreach (var id in layout.UsedItems)
            configuration.TryAddRemoteItem(content.FindItem(id));
    }

    private void Begin(HoleGameLevelLayout layout, HoleGameConfiguration configuration, ILogger logger)
    {
        (_state.SurfaceId, _state.SurfaceRotation, _state.ModularSurfaceData, _state.SpawnPosition) =
            (layout.SurfaceId, layout.SurfaceRotation, layout.ModularSurfaceData, layout.SpawnPosition);
        _xp = new HoleGamePlayerXpController(configuration, logger);
        // There is no level controller in this sample, so null takes its place and only the layout
        // and the state are passed on.
        _xp.StartLevel(null!, layout, _state);
        SignalBus.Get<HoleGameItemEnteredHoleSignal>().Subscribe(Consume);
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Subscribe(StartTime);
        // Every element becomes an unconsumed item of the state. This must be finished before the
        // start signal, because ShownItems makes its views from the state's items.
        foreach (var element in layout.Elements)
            _state.AddItem(new HoleGameLevelItemState(element.ItemId, element.Position, element.Rotation, element.Scale, false, -1, -1, 0, false));
        SignalBus.Get<HoleGameLevelStartedSignal>().Invoke(_state);
    }

    private void Consume(int index, string itemId)
    {
        // The flag is set before the signal goes out, so that receivers already find the item
        // consumed. ShownItems answers by taking the view off the board.
        _state.Items[index].Consumed = true;
        SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(index, itemId);
    }

    /// <summary>
    /// No clock runs here; input is simply answered with the signal that time has started.
    /// </summary>
    private void StartTime() => SignalBus.Get<TimeBaseLevelTimeStartedSignal>().Invoke("player_clicked");
}
