using Nelvora.Game.HoleGame.Hole;
using System.Numerics;
using Modules.HoleGame.Runtime.Blockers;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Tests.HoleGame;

/// <summary>A level with a real floor. The test decides where the items and the hole are.</summary>
public sealed class CarryingStage : IHoleGameController, IDisposable
{
    public static readonly float Cell = ModularSurfaceConst.UnitSize;

    public CarryingStage(params List<ModularSurfaceSelectedData> blockers)
    {
        GameParts.MakeKnown();
        ShownAlone.In(Host);
        Configuration = HoleGameContent.CreateConfiguration(Logger);
        Settings = new HoleGameConfigService(Logger, new FakeToggles());
        Settings.Apply(null);
        Floor = FloorShow.CreateFloor(Configuration);
        Host.World.Add(new SceneObject("floor")).Add(Floor);
        Floor.SceneObject.Get<HoleGameGoalBlockerViewsHandler>()!.Construct(Blockers);
        // FakeItems reads Configuration and Host while it is being created, so this can't move
        // above the line that sets the configuration.
        Items = new FakeItems(this);
        Hole = new FakeHole();
        Host.World.Add(Hole.SceneObject);
        // No cells are selected yet. The floor gets its shape only when LayFloor is called.
        Layout = new HoleGameLevelLayout
        {
            ModularSurfaceData = new ModularSurfaceData { Rows = 60, Columns = 60, SelectedCells = [], SurfacesBlockers = blockers },
        };
        LevelView = new HoleGameLevelView
        {
            ItemsView = Items,
            PlayerView = Hole,
            SurfaceView = new HoleGameSurfaceHolderView(Floor),
            Camera = new BoardCamera(),
        };
    }

    public GameHost Host { get; } = new();
    public FakeLogger Logger { get; } = new();
    public RunningClock Clock { get; } = new();
    public FakeGoalBlockers Blockers { get; } = new();
    public HoleGameConfiguration Configuration { get; }
    public HoleGameConfigService Settings { get; }
    public HoleGameModularSurfaceView Floor { get; }
    public FakeItems Items { get; }
    public FakeHole Hole { get; }
    /// <summary>
    /// The map has to exist from the start, because AddItem writes to it without checking for null.
    /// </summary>
    public HoleGameLevelState State { get; } = new() { GroupIdToItemsMap = [] };
    public HoleGameLevelLayout Layout { get; }
    /// <summary>
    /// The id of an item that CreateExternalItem refuses with an exception, so that a test can see
    /// how a mechanic copes with one. While it is null, ordinary ids get through.
    /// </summary>
    public string? Unshowable { get; set; }
    public HoleGameLevelState? CurrentLevelState => State;
    public HoleGameLevelView? LevelView { get; set; }
    public HoleGameLevelLayout? CurrentLevelLayout => Layout;
    public HoleGameCachedAnalyticsData? CurrentAnalyticsData => null;

    /// <summary>
    /// The data must be valid JSON, since Parse throws on anything else, including an empty text.
    /// </summary>
    public static ModularSurfaceSelectedData Blocker(ModularSurfaceType type, string cells, string data, int groupId = 1) =>
        new() { Type = type, GroupId = groupId, SelectedCells = Cells(cells), AdditionalData = JToken.Parse(data) };

    /// <summary>
    /// Reads pairs separated by spaces: "0,0 1,2" gives the cells (0, 0) and (1, 2), and an empty
    /// text gives an empty list. A space after a comma would tear a pair apart and throw.
    /// </summary>
    public static List<Coordinates2Int> Cells(string text) =>
        [
            .. text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(cell => cell.Split(','))
                .Select(parts => new Coordinates2Int(int.Parse(parts[0]), int.Parse(parts[1]))),
        ];

    /// <summary>
    /// Replaces the selected cells of the shared layout, so a later call doesn't add to an earlier
    /// one. With no argument the surface is set with just the blockers given to the constructor.
    /// </summary>
    public void LayFloor(string main = "")
    {
        Layout.ModularSurfaceData!.SelectedCells = Cells(main);
        Floor.SetSurface(null, Layout.SurfaceRotation, Layout.ModularSurfaceData, Vector3.Zero);
    }

    /// <summary>
    /// A negative group means none. The state joins the level before its index is read for the
    /// group and for the view, so all three agree on the number.
    /// </summary>
    public HoleGameItemView AddItem(Vector3 place, int group = -1, string id = "apple")
    {
        var state = new HoleGameLevelItemState(id, place, default, 1, group >= 0, group, -1, 0, false);
        State.AddItem(state);
        // TryAdd starts a list for the first item of a group. When it fails the group is already
        // there, and the item joins its list: two items of group 7 end up in one list.
        if (group >= 0 && !State.GroupIdToItemsMap!.TryAdd(group, [state.Index]))
            State.GroupIdToItemsMap[group].Add(state.Index);
        return Items.Spawn(state);
    }

    /// <summary>
    /// Steps the host and then the mechanic, sixty times a second. Half a second makes 30 ticks but
    /// 31 host frames, as the last frame lets the world take up what the final tick did.
    /// </summary>
    public void Run(float seconds, ITickable mechanic)
    {
        for (var i = 0; i < seconds * 60; i++)
        {
            Host.Run(1 / 60f);
            mechanic.Tick();
        }
        Host.Run(1 / 60f);
    }

    /// <summary>
    /// Announces an enter or exit without any real contact, so the collider may be anywhere. Only
    /// the first cell of the text is used, and an empty text would throw.
    /// </summary>
    public void Touch(ModularSurfaceType type, Collider collider, bool enters, string cell = "0,0", int group = 1)
    {
        var payload = new HoleGameModularSurfaceTriggerPayload(type, collider, group, Cells(cell)[0]);
        // The declared base type lets either signal be sent by the same Invoke.
        Signal<HoleGameModularSurfaceTriggerPayload> news = enters
            ? SignalBus.Get<HoleGameModularSurfaceTriggerEnterSignal>()
            : SignalBus.Get<HoleGameModularSurfaceTriggerExitSignal>();
        news.Invoke(payload);
    }

    /// <summary>
    /// Only the id and the position count. Rotation, scale and the flags are dropped, and the item
    /// belongs to no group.
    /// </summary>
    public HoleGameItemView CreateExternalItem(
        string itemId, Vector3 position, Quaternion rotation, float scale, bool isDynamicItem, bool isInLevelReward, bool isInFlight) =>
        itemId == Unshowable ? throw new InvalidOperationException($"{itemId} has no view") : AddItem(position, id: itemId);

    /// <summary>
    /// Does nothing, as tests start their mechanics themselves.
    /// </summary>
    public void StartLevel(HoleGameLevelLayout levelData, int levelDuration, int endTimeIndication, int levelId, bool isBonusLevel) { }
    public void DeinitializeLevel() { }
    public int GetInitialGoalItemAmount() => 0;
    public bool TryRemovePoolElement(string id) => false;
    public bool TryAddPoolElement(string id, Component element) => false;
    public void Dispose() => Host.Dispose();
}

public sealed class FakeGoalBlockers : IHoleGameGoalBlockersController
{
    public Dictionary<(HoleGameBlockerType, int), HoleGameGoalBlockerGroupData> Groups { get; } = [];
    public HashSet<string> GoalTypesHashSet => [];
    /// <summary>
    /// Gives null for a group the test hasn't put into Groups. The type is part of the key, so two
    /// kinds of blockers can use the same number.
    /// </summary>
    public HoleGameGoalBlockerGroupData? GetGoalBlockerGroupData(HoleGameBlockerType blockerType, int blockerGroupId) =>
        Groups.GetValueOrDefault((blockerType, blockerGroupId));
    public Dictionary<int, HoleGameGoalBlockerGroupData>? GetAllChestGroups() => null;
    public HoleGameRecoveryBlockersData GetGoalBlockersRecoveryData() => new();
}

/// <summary>A hole that goes where it is carried.</summary>
public sealed class FakeHole : Component, IHoleGamePlayerView
{
    public FakeHole()
    {
        // The component must join a scene object first, because the next line adds the body
        // through SceneObject.
        new SceneObject("hole").Add(this);
        // A static trigger is noticed by other bodies but neither falls nor pushes them. Its
        // radius stays 1 even if a test changes HoleRadius.
        Body = SceneObject.Add(new BodyView(body => body.Add(new Collider(new ColliderShape.Sphere(1)) { IsTrigger = true }).Kind = BodyKind.Static));
    }

    public BodyView Body { get; }
    public Collider Collider => Body.Body.Colliders[0];
    public float HoleRadius { get; set; } = 1;
    public Vector3 PlayerPosition { get; set; }
    public Vector3 StreakItemSpawnLocation => default;
    public SceneObject VisualHolder => SceneObject;
    public IReadOnlySet<int> InRangeItemIndices => new HashSet<int>();
    public void StartLevel(HoleGameLevelState levelState) { }
    public void UnloadLevel() { }
    public float GetHoleRadius(int size) => 1;
    public HoleCover? FindCover(int? preferredIndex) => null;
    public void Glance(Vector3 place) { }
    public void SetJoystickActive(bool active) { }
    /// <summary>
    /// Adds a movement to the position instead of setting it: from (1, 0, 0), a movement of (2, 0,
    /// 0) leads to (3, 0, 0). The body isn't moved along.
    /// </summary>
    public void SetPlayerPosition(Vector3 movement) => PlayerPosition += movement;
}

/// <summary>Items that are always visible, unless the test hides them.</summary>
public sealed class FakeItems(CarryingStage stage) : IHoleGameItemsView
{
    private readonly Dictionary<int, HoleGameItemView> _views = [];
    /// <summary>
    /// Remembers the ids already handed to the catalogue, which reports an error when the same id
    /// is added twice.
    /// </summary>
    private readonly HashSet<string> _known = [];
    private readonly HoleGameItemsPool _pool = new(stage.Configuration);
    private readonly ItemContentProvider _content = new(stage.Host);

    public HashSet<int> Hidden { get; } = [];

    /// <summary>The items that are marked as carried, and what carries them.</summary>
    public Dictionary<int, string> Marks { get; } = [];
    public List<int> Consumed { get; } = [];

    /// <summary>Loads the looks of these kinds.</summary>
    public void Learn(params ReadOnlySpan<string> ids)
    {
        foreach (var id in ids)
        {
            if (_known.Add(id))
                stage.Configuration.TryAddRemoteItem(_content.FindItem(id));
        }
    }

    /// <summary>
    /// The pools must be ready before an item is taken from them, and the kind must be learned
    /// before its configs are looked up, as a missing config isn't handled here.
    /// </summary>
    public HoleGameItemView Spawn(HoleGameLevelItemState state)
    {
        if (_views.Count == 0)
            _pool.InitializePools();
        Learn(state.Id);
        var item = _pool.GetItem();
        item.Transform.Position = state.SpawnPosition;
        // Fails the test right here if the item can't be set up, instead of letting it go on with
        // a half-made one.
        Assert.True(item.TryInitialize(
            stage.Configuration.GetConfig(state.Id)!, state, stage.Configuration.GetCachedConfig(state.Id)!, null, 1,
            new VirtualItemData { DataIndex = state.Index, GroupId = state.GroupId }, activateImmediately: true));
        // Without gravity an item stays where the test put it, even with no floor beneath, so any
        // movement comes from the mechanic or from a contact.
        item.Body.UsesGravity = false;
        return _views[state.Index] = item;
    }

    /// <summary>
    /// A hidden or unknown item gives null. GetItemPosition below takes no notice of Hidden and
    /// throws for an unknown index.
    /// </summary>
    public HoleGameItemView? GetSpawnedItem(int dataIndex) => Hidden.Contains(dataIndex) ? null : _views.GetValueOrDefault(dataIndex);
    public Vector3 GetItemPosition(int dataIndex) => _views[dataIndex].Transform.Position;
    public Vector3 GetItemCenterByIndex(int dataIndex) => GetItemPosition(dataIndex);
    public void SetItemOnMovingPlatform(int dataIndex, bool isOn) => Mark(dataIndex, isOn, "platform");
    public void SetItemOnConveyorBelt(int dataIndex, bool isOn) => Mark(dataIndex, isOn, "belt");
    public void SetItemOnCarrier(int dataIndex, bool isOn, int carrierDataIndex) => Mark(dataIndex, isOn, $"carrier {carrierDataIndex}");
    /// <summary>
    /// Only notes the index. The view stays, and a second call for the same item shows up as a
    /// second entry.
    /// </summary>
    public void ConsumeItemManually(int dataIndex) => Consumed.Add(dataIndex);
    public void StartLevel(HoleGameLevelState levelState, IHoleGameConfiguration configuration, BoardCamera worldCamera) { }
    public void UnloadLevel() { }
    public HoleGameItemView AddDynamicItem(HoleGameLevelItemState itemState) => Spawn(itemState);
    public void ActivatePhysics(int dataIndex) { }
    public bool HasItem(int dataIndex) => true;
    public Bounds GetItemBounds(int dataIndex) => default;
    public bool HasCulledItemInSphere(Vector3 center, float radius) => false;
    public List<HoleGameRecoveryLevelLayoutElement> Kept { get; } = [];
    public List<HoleGameRecoveryLevelLayoutElement> GetItemsRecoveryData() => Kept;
    public void SetItemBlockerDependencyGroupId(int dataIndex, int groupId) { }
    public void ClearItemFromCarrier(int dataIndex) { }
    public void SetItemFlightExempt(int dataIndex, bool exempt) => Mark(dataIndex, exempt, "flight");
    /// <summary>
    /// Forgets the view, while the item's mark and its entry in the level's state remain.
    /// </summary>
    public void RemoveDynamicItem(int dataIndex) => _views.Remove(dataIndex);
    public void ConsumeNearbyItemsAutomatically(string itemId, float radiusMultiplier) { }
    public void ForceUpdateCullingJob() { }

    /// <summary>
    /// An item has one mark at most. The old one is removed first, as Add would throw on a second,
    /// so the newest carrier wins. Switching off removes the mark whoever set it: an item on a belt
    /// that is told to leave a platform ends up with none.
    /// </summary>
    private void Mark(int item, bool isOn, string by)
    {
        Marks.Remove(item);
        if (isOn)
            Marks.Add(item, by);
    }
}
