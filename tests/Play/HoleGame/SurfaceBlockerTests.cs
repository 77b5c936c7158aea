/*
 * Drives the surface blocker controller through signals alone: a test reports that a collider has
 * entered or left a kind of surface, then reads the controller's state, the friction of the item's
 * body and the enter and exit signals sent in return. Those replies are gathered as text in one
 * list, so their order and number can be compared at once. The constructor starts a level with
 * four blockers on its floor, which only the analytics test looks at. Every test begins with a new
 * controller and an empty list.
 */
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.HoleGame.Tricks;
using Nelvora.Game.Tests.HoleGame.Rules;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class SurfaceBlockerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly StandingClock _clock = new();
    private readonly HoleGameSurfaceBlockerController _controller;
    private readonly List<string> _news = [];

    public SurfaceBlockerTests()
    {
        var logger = new FakeLogger();
        _controller = new HoleGameSurfaceBlockerController(
            _clock, new HoleGameGoalBlockersController(new(() => null!)), HoleGameContent.CreateConfiguration(logger),
            new HoleGameConfigService(logger, new FakeToggles()), new Powers(), new Producers());
        // The two platforms are kept apart by a gate on purpose: the event has to bring them
        // together, which a list already sorted by kind would not prove.
        _controller.StartLevel(null!, new HoleGameLevelLayout
        {
            ModularSurfaceData = new ModularSurfaceData
            {
                SurfacesBlockers =
                [
                    Group(ModularSurfaceType.MovingPlatform, 1), Group(ModularSurfaceType.Gate, 3),
                    Group(ModularSurfaceType.MovingPlatform, 2), Group(ModularSurfaceType.ConveyorBelt, 4),
                ],
            },
        }, new HoleGameLevelState());
        SignalBus.Get<HoleGameModularSurfaceEnterSignal>().Subscribe(Enter);
        SignalBus.Get<HoleGameModularSurfaceExitSignal>().Subscribe(Exit);
    }

    /// <summary>
    /// The signals are reached through a static bus that outlives the test, so the handlers are
    /// removed here. Otherwise a later test would still write into this list.
    /// </summary>
    public void Dispose()
    {
        SignalBus.Get<HoleGameModularSurfaceEnterSignal>().Unsubscribe(Enter);
        SignalBus.Get<HoleGameModularSurfaceExitSignal>().Unsubscribe(Exit);
        _controller.DeinitializeLevel();
        _host.Dispose();
    }

    [Fact]
    public void TheHoleLeavesMudWithItsLastPiece()
    {
        // The same collider enters twice, as when the hole overlaps two pieces of mud. The first
        // exit leaves one piece, so the hole is still in mud; the second leaves none. The third
        // exit is one too many and must neither send another signal nor upset the state.
        var hole = new Collider(new ColliderShape.Sphere(1)) { Layer = 1 };
        Touch(ModularSurfaceType.Mud, hole, true);
        Touch(ModularSurfaceType.Mud, hole, true);
        Touch(ModularSurfaceType.Mud, hole, false);
        Assert.True(_controller.IsPlayerInMud);
        Touch(ModularSurfaceType.Mud, hole, false);
        Touch(ModularSurfaceType.Mud, hole, false);
        Assert.False(_controller.IsPlayerInMud);
        Assert.Equal(["enter Mud", "exit Mud"], _news);
    }

    [Fact]
    public void AnItemSlidesUntilBothOfItsCollidersHaveLeftTheIce()
    {
        var (item, body) = Item();
        var usual = body.Friction;
        foreach (var collider in body.Colliders)
            Touch(ModularSurfaceType.Ice, collider, true);
        Assert.True(body.Friction < usual / 5);
        // Only one of the two colliders has left, so the item still counts as being on the ice.
        Touch(ModularSurfaceType.Ice, body.Colliders[0], false);
        Assert.True(_controller.IsItemOnIce(item));
        Touch(ModularSurfaceType.Ice, body.Colliders[1], false);
        Assert.False(_controller.IsItemOnIce(item));
        // The comparison is exact: the former friction has to be put back as it was, not worked
        // out again from the lowered one.
        Assert.Equal(usual, body.Friction);
        // Enter and exit are announced for the hole in mud, but an item on ice stays silent.
        Assert.Empty(_news);
    }

    [Fact]
    public void AViewThatComesBackAsAnotherItemIsNoLongerOnTheIce()
    {
        var (view, body) = Item();
        Touch(ModularSurfaceType.Ice, body.Colliders[0], true);
        // Imitates reuse of a view: its material is cleared and it is announced as spawned while
        // its collider has never reported leaving the ice. The controller has to forget the old
        // contact, or the next touch would not count as a first one and the friction would stay
        // high.
        view.SetPhysicMaterial(null);
        SignalBus.Get<HoleGameItemSpawnedSignal>().Invoke(view);
        Assert.False(_controller.IsItemOnIce(view));
        var usual = body.Friction;
        Touch(ModularSurfaceType.Ice, body.Colliders[0], true);
        Assert.True(body.Friction < usual / 5);
    }

    [Fact]
    public void TheEventNumbersWhatLiesOnTheFloorByKind()
    {
        var said = new FakeEvent();
        _controller.DecorateEvent(said);
        // The blockers come in as platform, gate, platform, belt and are numbered 01 and 02 for
        // the platforms, 03 for the gate and 04 for the belt. The first three are compared as enum
        // values, the last one as text.
        Assert.Equal([ModularSurfaceType.MovingPlatform, ModularSurfaceType.MovingPlatform, ModularSurfaceType.Gate, "conveyor_belt"],
            Enumerable.Range(1, 4).Select(number => said.AsDictionary()[$"blocker_{number:00}_type"]));
        Assert.Equal(2, said.AsDictionary()["blocker_01_count"]);
        // The path count equals the three selected cells that Group gives to each blocker. The
        // gate has the same cells but must get no such entry.
        Assert.Equal("""{"platform_path_count":3}""", said.AsDictionary()["blocker_01_health_layers"]);
        Assert.Equal(3, said.AsDictionary()["blocker_03_count"]);
        Assert.False(said.AsDictionary().ContainsKey("blocker_03_health_layers"));
    }

    private void Enter(ModularSurfaceType kind) => _news.Add($"enter {kind}");
    private void Exit(ModularSurfaceType kind) => _news.Add($"exit {kind}");

    /// <summary>
    /// Two colliders on one body let a test take them off the ice one at a time.
    /// </summary>
    private (HoleGameItemView Item, Body Body) Item()
    {
        var view = _host.World.Add(new HoleGameItemView());
        view.Body.Add(
            new Collider(new ColliderShape.Sphere(1)) { Layer = BoardLayers.HoleGameProp },
            new Collider(new ColliderShape.Sphere(1)) { Layer = BoardLayers.HoleGameProp });
        return (view, view.Body);
    }

    private static void Touch(ModularSurfaceType kind, Collider collider, bool enters)
    {
        var payload = new HoleGameModularSurfaceTriggerPayload(kind, collider, 0, default);
        if (enters)
            SignalBus.Get<HoleGameModularSurfaceTriggerEnterSignal>().Invoke(payload);
        else
            SignalBus.Get<HoleGameModularSurfaceTriggerExitSignal>().Invoke(payload);
    }

    private static ModularSurfaceSelectedData Group(ModularSurfaceType type, int id) => new()
    {
        Type = type,
        GroupId = id,
        SelectedCells = [new(1, 1), new(1, 2), new(1, 3)],
        AdditionalData = new JObject { ["displayCells"] = new JArray(1, 2) },
    };

    /// <summary>
    /// Reports no active power and hands back the caller's default for each value, so no power has
    /// a part in the results.
    /// </summary>
    private sealed class Powers : IHoleGamePowersItemsController
    {
        public Dictionary<HoleGameItemPowerType, float> GetActivePowers => [];
        public Dictionary<HoleGameItemPowerType, float> PowersDurationConfig => [];
        public T GetPowerValue<T>(string key, T defaultValue) => defaultValue;
    }

    private sealed class Producers : IHoleGameProducerController
    {
        public Dictionary<int, float> ActiveProducers => [];
        public Dictionary<int, ProducerItemState> ProducersState => [];
        public void RestoreProducerState(Dictionary<int, float> activeProducers) { }
    }
}
