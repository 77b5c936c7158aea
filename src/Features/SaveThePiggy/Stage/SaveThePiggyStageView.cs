/*
 * Builds the scene of a stage when the game-started signal arrives, and tears it down at unload,
 * at the next start and on destruction. The constructor lays out the fixed layers once;
 * InitializeEntities then fills the containers with views made from the stage's data, picks the
 * sky, tints the land and sets up the walls. OnGameStarted hands the lists of piggies and
 * attackers to the state of the attempt. The later signals only switch the no-draw zones and the
 * sound of the bees. ClearStage empties containers and lists, and must run before a new stage is
 * added.
 */
using Nelvora.Engine;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Views;
using Nelvora.Features.SaveThePiggy.Flatland;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Drawing;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

/// <summary>The scene of one attempt: the land, the piggies, their hives, and the line. It lies behind the game screen.</summary>
public sealed class SaveThePiggyStageView : GameView
{
    public const string Address = "STP_StageView";
    private const float WallWidth = 2;

    private readonly SaveThePiggyStageCamera _gameCamera = new();
    private readonly SceneObject _environmentContainer, _charactersContainer, _frontContainer, _walls;
    private readonly SceneObject _day = SkyOf(IslandLook.BeeFields),
        _evening = SkyOf(IslandLook.CoveInTheEvening).Off(),
        _night = SkyOf(IslandLook.Camp).Off();
    private readonly AudioSource _bees = new() { Loops = true, Volume = 0.5f };
    private readonly List<SaveThePiggyPiggyView> _piggyViews = [];
    private readonly List<SaveThePiggyHiveView> _hiveViews = [];
    private readonly List<SaveThePiggyAttackerView> _attackerViews = [];
    /// <summary>
    /// One list for each hive, in the order of _hiveViews. _attackerViews holds the same attackers
    /// in one flat list.
    /// </summary>
    private readonly List<List<SaveThePiggyAttackerView>> _attackerViewsByHive = [];
    private readonly List<SaveThePiggyGroundView> _groundViews = [];

    [Template(Address)]
    public SaveThePiggyStageView()
    {
        var root = new SceneObject("Stage");
        root.Add(new FlatWorld());
        root.Add(_bees);
        var sky = Screen(_day, _evening, _night);
        // Later children are drawn over earlier ones: the land, then the drawing view, then
        // piggies and hives, then hazards, grass and decorations. PutBehind relies on the same
        // order.
        var world = Group(0, 0,
            _environmentContainer = Group(0, 0),
            new SaveThePiggyDrawingView(_gameCamera),
            _charactersContainer = Group(0, 0),
            _frontContainer = Group(0, 0),
            _walls = Group(0, 0));
        // Both canvases use the stage camera, so the sky and the world stay aligned when its view
        // is fitted to the window.
        world.Add(new Canvas { FillsScreen = false, Camera = _gameCamera.View, Order = 1 });
        sky.Get<Canvas>()!.Camera = _gameCamera.View;
        root.Add(_gameCamera.SceneObject).Add(sky).Add(world).With(this);
    }

    public SaveThePiggyStageCamera GameCamera => _gameCamera;
    public List<SaveThePiggyPiggyView> PiggyViews => _piggyViews;
    public List<SaveThePiggyAttackerView> AttackerViews => _attackerViews;

    protected override void OnEnable()
    {
        Listen<SaveThePiggyGameStartedSignal>(OnGameStarted);
        Listen<SaveThePiggyGameUnloadSignal>(ClearStage);
        Listen<SaveThePiggyDrawingPhaseStartedSignal>(OnDrawingPhaseStarted);
        Listen<SaveThePiggyAttackStartedSignal>(OnAttackPhaseStarted);
        Listen<SaveThePiggyWinSignal>((ISignal _) => _bees.Stop());
        Listen<SaveThePiggyLoseSignal>((ISignal _) => _bees.Stop());
    }

    protected override void OnDestroy() => ClearStage();

    private void OnGameStarted(SaveThePiggyStageState state)
    {
        // The lists are filled before they are handed over. After that they are changed in place
        // and never replaced.
        InitializeEntities(state.StageData);
        state.PiggyViews = _piggyViews;
        state.AttackerViews = _attackerViews;
        state.AttackerViewsByHive = _attackerViewsByHive;
        Log.Info($"[SaveThePiggyStageView] Game started via signal - Stage: {state.StageData.Metadata?.LevelName ?? "Unknown"}");
    }

    private void OnDrawingPhaseStarted() => SetNoDrawZonesVisible(true);

    private void OnAttackPhaseStarted()
    {
        SetNoDrawZonesVisible(false);
        if (SoundManager.Instance?.isSoundOn != true)
            return;
        _bees.Clip = SoundScores.Effects["bees"];
        _bees.Play();
    }

    private void InitializeEntities(SaveThePiggyStageData stage)
    {
        Log.Info($"[SaveThePiggyStageView] Initializing entities for stage: {stage.Metadata?.LevelName ?? "Unknown"}");
        // The code below only adds to the lists and containers, so without this a second start
        // would show two stages at once.
        ClearStage();
        if (stage.Characters is not { Count: > 0 })
            Log.Warning("[SaveThePiggyStageView] No piggy characters in stage data!");
        else
            Log.Info($"[SaveThePiggyStageView] {stage.Characters.Count} piggy(s) instantiated");
        foreach (var (index, piggy) in (stage.Characters ?? []).Index())
            Add(_charactersContainer, _piggyViews, new SaveThePiggyPiggyView()).Initialize(index, piggy, _gameCamera);
        foreach (var (index, hive) in (stage.Attackers ?? []).Index())
            Add(_charactersContainer, _hiveViews, new SaveThePiggyHiveView()).Initialize(index, hive);
        // A second pass, so that all hives are in the container before the first attacker is
        // spawned. Entry i of _attackerViewsByHive belongs to hive i.
        foreach (var hive in _hiveViews)
        {
            _attackerViewsByHive.Add(hive.SpawnAttackers(_charactersContainer));
            _attackerViews.AddRange(_attackerViewsByHive[^1]);
        }
        // Decides which sky is active; LightLand reads that later to choose its tint.
        ShowSky(stage.Metadata?.Difficulty);
        (stage.Blockers ?? []).FindAll(IsKnown).ForEach(blocker => Add(_environmentContainer, new SaveThePiggyBlockerView()).Initialize(blocker));
        stage.Helpers?.ForEach(helper => Add(_environmentContainer, new SaveThePiggyHelperView()).Initialize(helper));
        stage.Decorations?.ForEach(picture => Add(_frontContainer, new SaveThePiggyDecorationView()).Initialize(picture));
        InitializeElements(stage.Elements ?? []);
        // PutBehind moves its scenery to the very back, so what comes last lies farthest away: the
        // clouds go behind the meadows and pits of InitializeElements, and the trees behind the
        // clouds.
        PutBehind(HoveringLand.Clouds());
        // The test is exact about case: branch_2 gets a tree at its position, Branch_2 gets none.
        // Null pictures and null ids get none either.
        foreach (var branch in stage.Decorations?.Where(static picture => picture?.Id?.StartsWith("branch", StringComparison.Ordinal) == true) ?? [])
            PutBehind(HoveringLand.TreeOf(branch!.Position));
        // Tints only the graphics that are present, so it has to follow the last addition to the
        // land and front containers.
        LightLand();
        PositionWalls();
        LogCount(stage.Attackers, "attacker hives");
        LogCount(stage.Blockers, "blockers");
        LogCount(stage.Helpers, "helpers");
        LogCount(stage.Decorations, "decorations");
        Log.Info("[SaveThePiggyStageView] " + (stage.Elements is { Count: > 0 } elements
                ? $"{elements.Count(SaveThePiggyHazardView.IsHazard)} hazards and {_groundViews.Count} ground elements instantiated"
                : "No elements in stage data"));
        Log.Info("[SaveThePiggyStageView] Entities initialized successfully");
    }

    /// <summary>Grass grows on what is there already.</summary>
    private void InitializeElements(List<ElementData?> elements)
    {
        foreach (var element in elements)
        {
            if (SaveThePiggyHazardView.IsHazard(element))
            {
                Add(_frontContainer, new SaveThePiggyHazardView()).Initialize(element);
                // Fewer than three corners enclose no area, so such a hazard gets no basin.
                if (element.Vertices is { Count: > 2 } vertices)
                    _frontContainer.Add(HoveringLand.Basin(vertices, _gameCamera));
            }
            else if (!SaveThePiggyGrassView.IsGrass(element))
                Add(_environmentContainer, _groundViews, new SaveThePiggyGroundView()).Initialize(element, _gameCamera);
        }
        foreach (var element in elements.OfType<ElementData>().Where(SaveThePiggyGrassView.IsGrass))
        {
            Add(_frontContainer, new SaveThePiggyGrassView()).Initialize(element, _gameCamera);
            if (element.Vertices is { Count: > 3 } vertices)
                PutBehind(HoveringLand.Meadow(vertices));
        }
        foreach (var pit in HoveringLand.Pits(elements))
            PutBehind(pit);
    }

    /// <summary>Puts scenery behind the land and everything on it.</summary>
    private void PutBehind(SceneObject scenery)
    {
        _environmentContainer.Add(scenery);
        scenery.SiblingIndex = 0;
    }

    /// <summary>Trees stand behind the piggies.</summary>
    private static SceneObject SkyOf(IslandLook look) => AreaSky(look, raised: 300);

    /// <summary>Easy stages are played by day, medium ones in the evening, and hard ones at night.</summary>
    private void ShowSky(string? difficulty)
    {
        // The names must match exactly. Anything else, also null or Hard with a capital letter, is
        // played by day.
        _evening.Active = difficulty == "medium";
        _night.Active = difficulty == "hard";
        _day.Active = !_evening.Active && !_night.Active;
    }

    /// <summary>Tints the land for the time of day. Piggies and dangers keep their colours, so that they are always easy to see.</summary>
    private void LightLand()
    {
        // The tint is multiplied in, so white changes nothing by day. At night the red part A4 is
        // 164 of 255, which leaves about 64% of a graphic's red.
        var light = Color.Hex(_night.Active ? "A4B2EC" : _evening.Active ? "EED8EC" : "FFFFFF");
        foreach (var graphic in (IEnumerable<Graphic>)[
            .. _environmentContainer.GetAllInChildren<Graphic>(), .. _frontContainer.GetAllInChildren<Graphic>()])
        {
            // Looks through the parents, since a graphic may sit deeper inside its view. A basin
            // is added beside its hazard and not inside it, so it does take the light.
            if (graphic.SceneObject.GetInParents<SaveThePiggyBlockerView>() == null
                && graphic.SceneObject.GetInParents<SaveThePiggyHazardView>() == null)
                graphic.Tint *= light;
        }
    }

    /// <summary>
    /// Finds ball anywhere in the id, in any case, so SpikeBall_1 passes. Others, also null ones,
    /// are logged and get no view.
    /// </summary>
    private static bool IsKnown(BlockerData? blocker)
    {
        if (blocker?.Id?.Contains("ball", StringComparison.OrdinalIgnoreCase) == true)
            return true;
        Log.Warning($"[SaveThePiggyStageView] Unknown blocker type for ID: {blocker?.Id}. Only 'ball' blockers are currently supported.");
        return false;
    }

    /// <summary>The inner sides of the walls touch the frame's edges. They are higher than anything can fly.</summary>
    private void PositionWalls()
    {
        foreach (var side in (int[])[-1, 1])
        {
            // Add returns the container, so the new group is fetched again as its last child.
            var wall = _walls.Add(Group(0, 0))
                .Child(_walls.ChildCount - 1)
                .Add(new FlatBody { Kind = global::Nelvora.Engine.Physics.BodyKind.Static });
            wall.AddBox(WallWidth, 8 * _gameCamera.OrthographicSize);
            // The centre lies half a wall's width outside the frame: a half width of 5 would give
            // centres at -6 and 6. With a camera size of 10 the wall is 80 units high, against 20
            // for the frame.
            wall.Place = new(side * (_gameCamera.HalfWidth + WallWidth / 2), 0);
        }
    }

    private void SetNoDrawZonesVisible(bool visible)
    {
        foreach (var ground in _groundViews)
        {
            if (visible)
                ground.ShowNoDrawZone();
            else
                ground.HideNoDrawZone();
        }
    }

    private void ClearStage()
    {
        _bees.Stop();
        // Has to come before the loop below, while the piggies' scene objects still exist.
        _piggyViews.ForEach(static piggy => piggy.Deinitialize());
        // The drawing view is in none of these containers, so it lives on from stage to stage.
        foreach (var container in (SceneObject[])[_charactersContainer, _environmentContainer, _frontContainer, _walls])
        {
            foreach (var child in container)
                child.Destroy();
        }
        _piggyViews.Clear();
        _hiveViews.Clear();
        _attackerViews.Clear();
        _attackerViewsByHive.Clear();
        _groundViews.Clear();
    }

    private static void LogCount<T>(List<T>? parts, string name) =>
        Log.Info("[SaveThePiggyStageView] " + (parts is { Count: > 0 } ? $"{parts.Count} {name} instantiated" : $"No {name} in stage data"));

    /// <summary>
    /// Returns the view so that Initialize can follow in the same expression, when the view is
    /// already in its container.
    /// </summary>
    private static T Add<T>(SceneObject container, T view) where T : Component
    {
        container.Add(view.SceneObject);
        return view;
    }

    private static T Add<T>(SceneObject container, List<T> views, T view) where T : Component
    {
        views.Add(view);
        return Add(container, view);
    }
}
