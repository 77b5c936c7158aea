using System.Numerics;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Commands;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data.Layout;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class DynamicControllerTests : IDisposable
{
    private static readonly JObject Numbers = JObject.Parse("""{"dynamicItemsDefaultSpeed":1.5,"dynamicItemsDefaultJumpInterval":3,"exact":4,"empty":null}""");

    private readonly ItemsFixture _board = new();
    private readonly HoleGameDynamicController _controller;

    public DynamicControllerTests()
    {
        var settings = new HoleGameConfigService(_board.Logger, new FakeToggles());
        settings.Apply(new HoleGameSettingsConfig
        {
            BlockerSettings = new BlockerSettingsConfig { MovingItem = new MovingItemConfig { Metadata = Numbers }, JumpingItem = new JumpingItemsConfig { Metadata = Numbers } },
        });
        _controller = new HoleGameDynamicController(_board.Catalogue, settings);
    }

    public void Dispose()
    {
        _controller.DeinitializeLevel();
        _board.Dispose();
    }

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
        item.CurrentMovementStep = 0;
        _board.Host.Run(0.2f);
        Assert.Null(_board.Items.GetSpawnedItem(item.Index));
        Assert.Equal(1, item.CurrentMovementStep);
    }

    private Modules.HoleGame.Runtime.Data.HoleGameLevelItemState Start(params DynamicItemCommand[] commands)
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
        return said.AsDictionary().TryGetValue(parameter, out var value) ? JToken.Parse(JsonConvert.SerializeObject(value)) : null;
    }
}
