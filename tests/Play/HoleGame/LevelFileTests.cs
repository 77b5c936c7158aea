/*
 * Turns level JSON into a board layout and checks both the good and the broken case. Read parses
 * the text into raw level data and passes it to the layout serializer, which either fills a layout
 * or marks the contents as invalid and logs why. The tests share only that path and the logger.
 */
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Game.HoleGame.Levels;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json;

namespace Nelvora.Game.Tests.HoleGame;

public class LevelFileTests
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so the logger holds only the errors of the
    /// level under test.
    /// </summary>
    private readonly FakeLogger _logger = new();

    [Fact]
    public void AWholeLevelIsRead()
    {
        var layout = Read("""
            {"format_version":2, "usedItems":["x"], "goals":["apple"], "spawn_point":{"x":2,"y":5}, "surface_rotation":90,
             "modular_surface":{"rows":60,"columns":60,"selected_cells":[{"X":3,"Y":4}],"surfaces_blockers":[{"type":7,"selected_cells":[{"X":3,"Y":4}],"group_id":1,"additional_data":{"direction":"Up"}}]},
             "blockers_configuration_data":{"goal_blocker_data_by_type":{
                "Chest":{"1":{"blocker_group_id":1,"blocker_type":"Chest","chest_contents":[{"item_id":"duck","amount":3}]}},
                "2":{"1":{"blocker_group_id":1,"blocker_type":2,"chest_contents":[{"item_id":"never","amount":3}]}}}},
             "board":[
                {"id":"a","element_type":"BoardItem","coordinates":{"x":1,"y":0,"z":-2},"eulerRotation":{"x":0,"y":45,"z":0},
                 "configurations":[{"name":"BoardItem","itemId":"apple"},{"name":"Scale","scale":1.5},{"name":"Group","groupId":0}]},
                {"id":"b","element_type":"MovingPlatform"},
                {"id":"c","element_type":"BoardItem","configurations":[{"name":"BoardItem","itemId":"cannon"},{"name":"Producer","producedItemIds":["p","q"]}]}]}
            """).HoleGameLayout!;
        // The names are gathered from several places: "x" from usedItems, "apple" and "cannon"
        // from the board, "duck" from the chest, "p" and "q" from the producer. "never" is missing
        // because its chest has the type 2 instead of the name "Chest".
        Assert.Equal(["apple", "cannon", "duck", "p", "q", "x"], layout.UsedItems.Order());
        var apple = layout.Elements[0];
        // Group 0 is a real group, so IsGrouped has to tell it from a missing one, which is -1.
        Assert.Equal(
            (new(1, 0, -2), 1.5f, true, 0, -1),
            (apple.Position, apple.Scale, apple.IsGrouped, apple.GroupId, apple.BlockerDependencyGroupId));
        // The moving platform "b" gets no element, so index 1 is already the cannon, with the
        // defaults for scale and group.
        Assert.Equal((1f, false, -1), (layout.Elements[1].Scale, layout.Elements[1].IsGrouped, layout.Elements[1].GroupId));
        Assert.Same(layout.Elements[1], Assert.Single(layout.ProducerElements));
        // The file's flat y becomes the world's Z: (2, 5) is read as (2, 0, 5).
        Assert.Equal(new(2, 0, 5), layout.SpawnPosition);
    }

    [Theory]
    [InlineData("""{}""", "usedItems")]
    [InlineData("""{"usedItems":[],"format_version":2,"board":[{"element_type":"Tree"}]}""", "Unknown element type: Tree, format: 2")]
    [InlineData(
        """{"usedItems":[],"board":[{"id":"a","element_type":"BoardItem","configurations":[{"name":"Scale","scale":1}]}]}""",
        "id: a has no itemId")]
    [InlineData(
        """{"usedItems":[],"board":[{"element_type":"BoardItem","configurations":[{"name":"BoardItem","itemId":"x"},{"name":"Scale"}]}]}""",
        "scale")]
    [InlineData(
        """{"usedItems":[],"board":[{"id":"a","element_type":"BoardItem","configurations":[{"name":"BoardItem","itemId":"duck"},{"name":"Scale","scale":0}]}]}""",
        "a (duck) has the scale 0")]
    [InlineData("""{"usedItems":[],"modular_surface":{"rows":60,"columns":60,"selected_cells":[{"X":60,"Y":0}]}}""", "60,0")]
    [InlineData(
        """{"usedItems":[],"modular_surface":{"rows":60,"columns":60,"surfaces_blockers":[{"type":3,"additional_data":{"displayCells":[{"X":0,"Y":61}]}}]}}""",
        "0,61")]
    public void ABrokenLevelIsInvalidAndTellsWhy(string json, string reason)
    {
        // Cells count from 0, so 60 is already outside a surface of 60 columns. Assert.Single also
        // demands that one fault is logged just once.
        Assert.False(Read(json).ContentsValid);
        Assert.Contains(reason, Assert.Single(_logger.Errors));
    }

    private HoleGameBoardLayoutData Read(string json) =>
        (HoleGameBoardLayoutData)new HoleGameLayoutDataSerializer(_logger, 1, 2)
            .Deserialize(7, JsonConvert.DeserializeObject<HoleGameLevelData>(json));
}
