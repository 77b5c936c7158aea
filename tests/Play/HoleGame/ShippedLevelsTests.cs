/*
 * Checks the level files that come with the game against the items, the plans they are composed
 * from, and the rules of play. Read turns a file into its raw data, and LayoutOf takes that
 * through the serializer to the layout used in play. Levels are numbered from 1 and daily ones
 * from LevelBook.FirstDaily, so the plan of level n is at index n - 1. A failure here usually
 * points to content rather than to code.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Levels;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class ShippedLevelsTests : IDisposable
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "levels");

    private readonly GameHost _host = new();
    private readonly ItemContentProvider _content;

    public ShippedLevelsTests() => _content = new ItemContentProvider(_host);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void EveryItemIsWhole()
    {
        var logger = new FakeLogger();
        var catalogue = HoleGameContent.CreateConfiguration(logger);
        // Each item is found again by its id and added to a fresh catalogue. An item that is
        // accepted but logs an error still fails the test through the empty list below.
        Assert.All(_content.Items, item => Assert.True(catalogue.TryAddRemoteItem(_content.FindItem(item.Id)), item.Id));
        Assert.Empty(logger.Errors);
    }

    /// <summary>Bombs land on drawn grounds, too, which lie on each other in many layers.</summary>
    [Fact]
    public void NoGroundHidesWhereABombWillLand()
    {
        GameParts.MakeKnown();
        var target = Templates.Create("ProducerTargetIndicator");
        // The indicator goes through one frame in the world before its bounds are read.
        _host.World.Add(target);
        _host.RunFrame(0.02f);
        // The lowest point of the indicator counts, with parts that are hidden at first. If the
        // ground reached higher than that, it would cover some of the mark.
        var height = target.GetAllInChildren<BoardMesh>(includeInactive: true).Min(static mesh => mesh.Bounds.Min.Y);
        foreach (var number in Enumerable.Range(1, LevelPlans.All.Count))
        {
            var ground = new SceneObject("ground");
            _host.World.Add(ground);
            LaidRugs.Lay(ground, Read(number).ModularSurfaceData!);
            Assert.All(ground.GetAllInChildren<PieceRenderer>(), piece =>
                Assert.True(piece.Bounds.Max.Y < height, $"level {number}: {piece.SceneObject.Name} at {piece.Bounds.Max}"));
            // Each ground is removed before the next is laid, so they don't pile up in the world.
            ground.Destroy();
        }
    }

    /// <summary>Bonus levels count rewards by their groups.</summary>
    [Fact]
    public void EveryKindOfRewardHasAPicture() => Assert.All(
        _content.Items.Where(item => item.Reward != null),
        item => Assert.True(HoleGameContent.CreateConfiguration(new FakeLogger()).TryGetGroupGoalSpriteById(item.Reward!.Group, out _), item.Id));

    [Fact]
    public void EveryLevelCanBePlayed()
    {
        var known = _content.Items.Select(item => item.Id).ToHashSet();
        foreach (var number in Enumerable.Range(1, LevelPlans.All.Count).Concat(Enumerable.Range(LevelBook.FirstDaily, LevelPlans.Daily.Count)))
        {
            var layout = LayoutOf(number);
            // A bonus level consists mostly of gold.
            Assert.True(layout is { Elements.Count: >= 100, UsedItems.Count: >= 6 } or { Elements.Count: >= 150, Goals.Count: 0 }, $"level {number}");
            // The first argument is the larger set: the items used must be known, and below, the
            // goals must be among the items on the board, or they could never be reached.
            Assert.Subset(known, layout.UsedItems);
            Assert.Subset(layout.Elements.Select(element => element.ItemId).ToHashSet(), layout.Goals.ToHashSet());
            var floor = layout.ModularSurfaceData!;
            var ferries = floor.SurfacesBlockers!.Where(static group => group.Type == ModularSurfaceType.MovingPlatform);
            // The cells of ferries are listed apart from the floor's own. They are added here
            // because items may stand on a ferry when the level begins.
            var ground = new ModularSurfaceViewData([.. floor.SelectedCells!, .. ferries.SelectMany(static ferry => ferry.SelectedCells!)], floor);
            Assert.True(ground.TryGetItemByLocalPosition(layout.SpawnPosition, out _));
            Assert.All(layout.Elements, element => Assert.True(
                ground.TryGetItemByLocalPosition(element.Position, out _),
                $"level {number}: the {element.ItemId} at {element.Position} falls into the water when the level begins"));
        }
    }

    /// <summary>
    /// Without a number, writing begins with the first level and misses 1.txt. With 7 it looks for
    /// that plan alone. The message must end with the missing file's name.
    /// </summary>
    [Theory]
    [InlineData(null, "1.txt")]
    [InlineData(7, "7.txt")]
    public void AFolderWithoutPlansIsReported(int? only, string missing) =>
        Assert.EndsWith(missing, Assert.Throws<BadInputException>(() => new LevelBook(_content).Write("mistyped", only)).Message);

    [Fact]
    public void EveryLockCanBeOpened()
    {
        for (var number = 1; number <= LevelPlans.All.Count; number++)
        {
            var level = JObject.Parse(File.ReadAllText(Path.Combine(Folder, LevelBook.FileOf(number))));
            // Each lock asks for an amount of one item. The board must hold at least that many,
            // counting the first configuration of each element.
            foreach (var seal in level.SelectTokens("blockers_configuration_data.goal_blocker_data_by_type.*.*"))
                Assert.True(
                    level.SelectTokens("board[*].configurations[0].itemId").Count(item => JToken.DeepEquals(item, seal["blocker_goal_type"]))
                        >= (int)seal["blocker_goal_amount"]!,
                    $"level {number}");
        }
    }

    /// <summary>A new player goes straight to a small goal. It must fall in, so there is enough to grow on the way.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(4), InlineData(6)]
    public void InTheFirstLevelsTheSmallGoalsFallIn(int number)
    {
        var level = Read(number);
        // The spawn position is flat, so its Y becomes Z in the world.
        var start = new Vector3(level.SpawnPosition.X, 0, level.SpawnPosition.Y);
        var things = level.Board.ConvertAll(
            element => (Item: _content.Items.First(item => item.Id == (string?)element.Configurations![0]["itemId"]), element.Coordinates));
        Assert.All(things.Where(thing => thing.Item.Size == 1 && level.Goals.Contains(thing.Item.Id)), goal =>
        {
            var way = goal.Coordinates - start;
            // Food is anything of size 0 that a hole of the starting radius touches on a straight
            // way to the goal. The clamp keeps the nearest point between start and goal: with a
            // goal 10 ahead, a thing 4 ahead and 1 aside gives 0.4 and a distance of 1.
            var food = things.Where(thing => thing.Item.Size == 0
                && Vector3.Distance(
                    thing.Coordinates, start + way * Math.Clamp(Vector3.Dot(thing.Coordinates - start, way) / way.LengthSquared(), 0, 1))
                    < HoleGamePlayerView.BaseHoleRadius);
            // The food must give at least the experience that the table lists for the goal's size.
            Assert.InRange(food.Sum(static thing => thing.Item.Xp), HoleGameXpUtility.SizeXp[goal.Item.Size], int.MaxValue);
        });
    }

    /// <summary>An item that is stuck in a cart would press the cart through the floor.</summary>
    [Fact]
    public void LoadsStandOnTheirCarts()
    {
        var cart = _content.FindItem("cart")!.CachedConfig!;
        // The highest point of the collider is the deck, in the cart's own measure. It has to be
        // multiplied by the cart's scale before it is compared with positions on the board.
        var deck = cart.Colliders![0].LoadedColliderMesh!.Points.Max(static point => point.Y);
        var load = Read(16).Board.FindAll(element => element.Configurations!.Count > 1 && (string)element.Configurations[0]["itemId"]! != "cart");
        // Without this, the check below would pass on a level that has no loaded carts.
        Assert.NotEmpty(load);
        Assert.All(load, element => Assert.InRange(element.Coordinates.Y, deck * cart.LocalScale.Y, deck * cart.LocalScale.Y + 0.1f));
    }

    /// <summary>If this fails, a plan, an item or a rug has changed, and the level files must be composed again.</summary>
    [Fact]
    public void TheFilesAreThoseOfThePlans()
    {
        var composer = new LevelComposer(_content.Items);
        // Composes every seventh level, 1, 8, 15 and so on. Both sides are written out again as
        // JSON, so the spacing in the file makes no difference.
        for (var number = 1; number <= LevelPlans.All.Count; number += 7)
            Assert.Equal(
                JsonConvert.SerializeObject(Read(number)),
                JsonConvert.SerializeObject(composer.Compose(LevelPlans.All[number - 1], number)));
    }

    [Fact]
    public void PlayersReadTheNamesOfThePlans()
    {
        var names = JObject.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "texts", "levelNames.json")));
        // A missing name becomes null and shows up as a difference, and the order of the names
        // must be that of the plans.
        Assert.Equal(
            LevelPlans.All.Select(static plan => plan.Name),
            Enumerable.Range(1, LevelPlans.All.Count).Select(number => (string?)names[$"Level_{number}"]?["en"]));
    }

    internal static HoleGameLevelLayout LayoutOf(int number) =>
        ((HoleGameBoardLayoutData)new HoleGameLayoutDataSerializer(new FakeLogger(), 1, 2).Deserialize(number, Read(number))).HoleGameLayout!;

    /// <summary>
    /// Gives the data as the file has it, before the serializer. The tests of shores and ferries
    /// build their floors from it.
    /// </summary>
    internal static HoleGameLevelData Read(int number) =>
        JsonConvert.DeserializeObject<HoleGameLevelData>(File.ReadAllText(Path.Combine(Folder, LevelBook.FileOf(number))))!;
}
