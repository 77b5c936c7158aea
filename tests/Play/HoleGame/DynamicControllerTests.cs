/*
 * Checks how HoleGameDynamicController moves items, what it tells an event about them, and that
 * their progress outlasts being out of sight or an interrupted level. Start gives the car a list
 * of movement steps and starts the controller's level, and Said reads back what the controller
 * writes into an event. Items appear on the board after _board.Start() and vanish when the camera
 * and the marker go far away, so the tests move these two together. The item's state and its index
 * remain meanwhile.
 */
using System.Numerics;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Commands;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class DynamicControllerTests : IDisposable
{
    /// <summary>
    /// Moving and jumping items get the same numbers, and each kind finds its own default by its
    /// key. A command can name "exact" or "empty" as its override.
    /// </summary>
    private static readonly JObject Numbers = JObject.Parse(
        """{"dynamicItemsDefaultSpeed":1.5,"dynamicItemsDefaultJumpInterval":3,"exact":4,"empty":null}""");

    private readonly ItemsFixture _board = new();
    private readonly HoleGameDynamicController _controller;

    public DynamicControllerTests()
    {
        var settings = new HoleGameConfigService(_board.Logger, new FakeToggles());
        settings.Apply(new HoleGameSettingsConfig
        {
            BlockerSettings = new BlockerSettingsConfig
            {
                MovingItem = new MovingItemConfig { Metadata = Numbers },
                JumpingItem = new JumpingItemsConfig { Metadata = Numbers },
            },
        });
        _controller = new HoleGameDynamicController(_board.Catalogue, settings);
    }

    public void Dispose()
    {
        _controller.DeinitializeLevel();
        _board.Dispose();
    }

    /// <summary>
    /// With a speed of 2, no key or an unknown one gives 2 * 1.5 = 3, so the default is a factor. A
    /// key that is found replaces the speed with its 4, and one that holds null leaves the plain 2.
    /// </summary>
    [Theory]
    [InlineData("", 3)]
    [InlineData("exact", 4)]
    [InlineData("empty", 2)]
    [InlineData("unknown", 3)]
    public void TheEventTellsHowFastItemsReallyDrive(string key, float speed)
    {
        var item = Start(new MoveItemForwardCommand { _speed = 2, _overrideMovementSpeedKey = key });
        Assert.Equal(speed, (float)Said("moving_items_params")![0]!["speed"]!);
        item.Consumed = true;
        Assert.Null(Said("moving_items_params"));
    }

    [Fact]
    public void AnEmptyNumberLeavesJumpsAsTheyAre_AndTheLastWayOfMovingCounts()
    {
        Start(new MoveItemForwardCommand(), new JumpItemCommand { _interval = 2, _overrideJumpIntervalKey = "empty" });
        // This is the interval of 2 times the default of 3. Unlike with speeds, a key that holds
        // null still gets the default here. The jump is the last command, so the drive before it
        // isn't told.
        Assert.Equal(6, (float)Said("jumping_items_params")![0]!["interval"]!);
        Assert.Null(Said("moving_items_params"));
    }

    [Fact]
    public void AnItemThatComesBackIntoSightGoesOnWithItsStep()
    {
        var item = Start(new RotateItemCommand(), new RotateItemCommand());
        item.CurrentMovementStep = 1;
        _board.Start();
        Assert.Equal(1, _board.Items.GetSpawnedItem(item.Index)!.CurrentMovementStep);
        Assert.Equal(1, Assert.Single(_board.Items.GetItemsRecoveryData()).CurrentDynamicStep);
        _board.Camera.Target = _board.Marker.PlayerPosition = new Vector3(50, 0, 50);
        // Spoils the saved step on purpose. The 1 expected below can then come just from the item
        // on the board, whose step is written back when it is taken away.
        item.CurrentMovementStep = 0;
        _board.Host.Run(0.2f);
        Assert.Null(_board.Items.GetSpawnedItem(item.Index));
        Assert.Equal(1, item.CurrentMovementStep);
    }

    [Fact]
    public void AnItemThatHasDrivenAwayIsFoundWhereItIs()
    {
        var item = Start(new MoveItemForwardCommand { _speed = 9 });
        _board.Camera.Width = 12;
        _board.Start();
        _board.Host.Run(1);
        var start = _board.Items.GetItemPosition(item.Index);
        Vector3 place;
        // The camera and the marker follow in short steps, so that the item stays in sight until
        // it is 30 units away. It must then be found there and not where it started.
        do
        {
            _board.Host.Run(0.1f);
            place = _board.Camera.Target = _board.Marker.PlayerPosition = _board.Items.GetItemPosition(item.Index);
        }
        while (Vector3.Distance(place, start) < 30);
        LookAway(item);
        _board.Camera.Target = _board.Marker.PlayerPosition = _board.Items.GetItemPosition(item.Index);
        Assert.True(_board.Host.RunUntil(() => _board.Items.GetSpawnedItem(item.Index) != null));
    }

    /// <summary>
    /// Other things, or the shore, may be right beside their ways. A mouse rolls on a little while it turns, but not if it goes out of sight then.
    /// </summary>
    [Theory, InlineData("top", 2.9f, 1.5f), InlineData("mouse", 0.2f, 5.5f), InlineData("cart", 3.1f, 0.1f)]
    public void AThingKeepsToItsWay_HoweverOftenItIsOutOfSightOrTheLevelInterrupted(string id, float mostAside, float mostAhead)
    {
        var item = _board.Add(id, Vector3.Zero);
        _controller.StartLevel(null!, new HoleGameLevelLayout { Elements = [new HoleGameLevelLayoutElement { ItemId = id }] }, _board.State);
        _board.Start();
        var farthest = Vector3.Zero;
        for (var visit = 0; visit < 10; visit++)
        {
            // The visits last from 50 to 113 frames, so that the breaks fall into different
            // moments of the way. Visits 1, 4 and 7 end with an interruption, the others with a
            // look away.
            for (var frame = 0; frame < 50 + 7 * visit; frame++)
            {
                _board.Host.Run(1 / 60f);
                farthest = Vector3.Max(farthest, Vector3.Abs(_board.Items.GetItemPosition(item.Index)));
            }
            if (visit % 3 == 1)
                Interrupt();
            else
                LookAway(item);
        }
        Assert.InRange(farthest.X, 0, mostAside);
        Assert.InRange(farthest.Z, 0, mostAhead);
        // An item that never moved would keep within the limits above, so it must also have gone
        // somewhere.
        Assert.True(farthest.Length() > 1);
    }

    /// <summary>
    /// Waits until the item is really gone before it looks back at zero. The item can't appear
    /// again until the host runs on.
    /// </summary>
    private void LookAway(HoleGameLevelItemState item)
    {
        _board.Camera.Target = _board.Marker.PlayerPosition = new Vector3(50, 0, 50);
        Assert.True(_board.Host.RunUntil(() => _board.Items.GetSpawnedItem(item.Index) == null));
        _board.Camera.Target = _board.Marker.PlayerPosition = Vector3.Zero;
    }

    /// <summary>Lets the level go on from what is saved of it.</summary>
    private void Interrupt()
    {
        var kept = new HoleGameRecoverySnapshotData
        {
            HoleGameLayout = new HoleGameRecoveryLevelLayout { Elements = [.. _board.Items.GetItemsRecoveryData()] },
        };
        var snapshots = new NoLevelRecovery { LoadedSnapshot = new LevelRecoverySnapshot { HoleGameRecoverySnapshotData = kept } };
        // The loaded snapshot is all that InitializeRecovery needs here, so the other services
        // stay null.
        new HoleGameRecoveryController(null!, snapshots, null!, null!, null!, null!, null!)
            .InitializeRecovery(_board.State, new HoleGameLevelLayout());
        _board.Start();
    }

    /// <summary>
    /// The rules go into the catalogue's own car before the level starts. This doesn't show the
    /// item yet; a test that needs it on the board calls _board.Start() itself.
    /// </summary>
    private HoleGameLevelItemState Start(params DynamicItemCommand[] commands)
    {
        _board.Catalogue.GetConfig("car")!.MovementCapability = new ItemMovementCapability
        {
            Enabled = true,
            Rules = new DynamicItemsRules { steps = [.. commands.Select(command => new MovementStep { dynamicCommand = command })] },
        };
        var item = _board.Add("car", Vector3.Zero);
        _controller.StartLevel(null!, new HoleGameLevelLayout { Elements = [new HoleGameLevelLayoutElement { ItemId = "car" }] }, _board.State);
        return item;
    }

    private JToken? Said(string parameter)
    {
        var said = new FakeEvent();
        _controller.DecorateEvent(said);
        // The value goes through JSON, so that tests can read it by key whatever its type is. Null
        // means that the controller didn't write the parameter.
        return said.AsDictionary().TryGetValue(parameter, out var value) ? JToken.Parse(JsonConvert.SerializeObject(value)) : null;
    }
}
