/*
 * Checks how the catalogue of items and floor materials answers for entries that are doubled,
 * invalid, unknown or added late. Most tests fill the shared _catalogue with small items from Item
 * and read its complaints from _logger, often down to their exact number. Two tests use an
 * ItemContentProvider instead, which makes items from the game's content or from a bundle entry.
 * One of these points the content folder at a temporary catalogue full of slips and collects what
 * is logged while the provider is created.
 */
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.HoleGame;

public class CatalogueTests
{
    private readonly FakeLogger _logger = new();
    private readonly HoleGameConfiguration _catalogue;

    public CatalogueTests() => _catalogue = new HoleGameConfiguration(new HoleGameConfigurationData { ScaleUpMultiplier = [1, 2, 4, 8] }, _logger);

    [Fact]
    public void TheFirstItemOfAnIdStays()
    {
        var first = Item("apple");
        Assert.True(_catalogue.TryAddRemoteItem(first));
        Assert.False(_catalogue.TryAddRemoteItem(Item("apple")));
        Assert.Same(first.ItemConfig, _catalogue.GetConfig("apple"));
        Assert.Contains("Duplicated value found during applying item apple", _logger.Errors);
    }

    [Fact]
    public void AnItemThatBecameInvalidIsKnownButNotGiven()
    {
        var item = Item("apple");
        _catalogue.TryAddRemoteItem(item);
        // The item was valid when it was added, so the catalogue has to check again when it is
        // asked.
        item.ItemConfig!.Thumbnail = null;
        Assert.Null(_catalogue.GetConfig("apple"));
        Assert.Equal((true, false), (_catalogue.IsItemExist("apple"), _catalogue.IsAssetsValid("apple")));
        // Three questions about the broken item leave a single error. The unknown pear below adds
        // none.
        Assert.Equal(["[HoleGameConfiguration] Item 'apple' is not valid"], _logger.Errors);
        Assert.False(_catalogue.TryGetConfig("pear", out _));
        Assert.Single(_logger.Errors);
    }

    [Fact]
    public void BombsThatComeLaterCountToo()
    {
        // Asking before the bomb is there matters: an answer kept from this call would miss it
        // later.
        Assert.Empty(_catalogue.GetBombs());
        var bomb = Item("bomb");
        bomb.ItemConfig!.BlockerCapability = new ItemBlockerCapability { Enabled = true, BlockerType = HoleGameBlockerType.Bomb };
        _catalogue.TryAddRemoteItem(bomb);
        Assert.Equal(["bomb"], _catalogue.GetBombs());
    }

    [Fact]
    public void AnItemFromOutsideIsLikeOneThatShipsButForWhatItsBundleTells()
    {
        using var host = new GameHost();
        var content = new ItemContentProvider(host);
        // The new item borrows the shape of the donut, so its bounds are equal, while its id and
        // size are its own.
        var (own, made) = (content.FindItem("donut")!, content.MakeItem(
            "goldenDonut", new BundleEntry("donut", Texts: new() { ["tints"] = "FFD84A" }, Numbers: new() { ["size"] = 3 }))!);
        Assert.True(made.IsValid);
        Assert.Equal(("goldenDonut", 3, own.CachedConfig!.Bounds), (made.Id, made.ItemConfig!.MinHoleSize, made.CachedConfig!.Bounds));
        // An entry based on an item this game doesn't know gives null instead of an exception.
        Assert.Null(content.MakeItem("ufo", new BundleEntry("ofALaterGame")));
    }

    /// <summary>Otherwise levels with this item couldn't be opened any more.</summary>
    [Fact]
    public void ASlipInTheCatalogueIsNamedAndCountsAsTheNearestThatThereIs()
    {
        using var host = new GameHost();
        var (folders, folder) = (host.Part<GameFolders>(), Directory.CreateTempSubdirectory("items").FullName);
        var configuration = Directory.CreateDirectory(Path.Combine(folder, "configuration")).FullName;
        // The real movements are copied, so that an unknown movement in the items below is the
        // item's own slip.
        File.Copy(Path.Combine(folders.Content, "configuration", "movements.json"), Path.Combine(configuration, "movements.json"));
        File.WriteAllText(Path.Combine(configuration, "items.json"), """
            [{"id": "apple", "size": 0, "xp": 5}, {"id": "pear", "size": 99, "xp": 4, "shape": "peer", "movement": "flies", "scale": 0, "tints": ["red"]}, {"id": "plain", "shape": "pear", "size": 1, "xp": 0}]
            """);
        // Must come before the provider is created, since it reads the catalogue in its
        // constructor. The log is listened to just around that call.
        folders.Content = folder;
        var told = new List<string>();
        void Note(LogEntry entry) => told.Add(entry.Text);
        Log.Written += Note;
        var content = new ItemContentProvider(host);
        Log.Written -= Note;
        // Splitting a line at its quotation marks leaves the item's id at 1 and the field's name
        // at 3. The plain item isn't named, so an xp of 0 is allowed.
        Assert.Equal(
            ["apple xp", "pear movement", "pear scale", "pear shape", "pear size", "pear tints"],
            told.Select(static line => $"{line.Split('"')[1]} {line.Split('"')[3]}").Order());
        var (apple, pear) = (content.FindItem("apple")!, content.FindItem("pear")!);
        // An xp of 5 falls back to the class of 4 and a size of 99 to 14, and both items remain
        // usable.
        Assert.Equal(
            (XpGrantClass.Xp4, 14, true, true),
            (apple.ItemConfig!.XpGrantCapability.XpGrantClass, pear.ItemConfig!.MinHoleSize, apple.IsValid, pear.IsValid));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The size is a position in the table 1, 2, 4, 8, counted from zero and held within its ends.
    /// Size 3 less five steps goes from 8 to 1, a factor of 0.125. Size 20 counts as the last
    /// entry, and with no steps it stays at 1.
    /// </summary>
    [Theory]
    [InlineData(3, 5, 0.125f)]
    [InlineData(20, 0, 1)]
    [InlineData(2, 1, 0.5f)]
    public void ShrinkingStaysWithinTheTable(int size, int steps, float factor) => Assert.Equal(factor, _catalogue.ShrinkItemMultiplier(size, steps));

    [Fact]
    public void AFloorWithoutItsMaterialTakesTheUsualOne()
    {
        var usual = new HoleGameRemoteSurfaceMaterialData(FloorMaterials.Find("grass"));
        var catalogue = new HoleGameConfiguration(new HoleGameConfigurationData { ScaleUpMultiplier = [1], DefaultMaterial = usual }, _logger);
        // An empty id takes the default silently, while an unknown one also logs an error. Without
        // a default the answer is null.
        Assert.Equal("grass", catalogue.GetSurfaceMaterial("")?.Id);
        Assert.Empty(_logger.Errors);
        Assert.Equal("grass", catalogue.GetSurfaceMaterial("moon")?.Id);
        Assert.Contains("'moon' not found in remote items loading default materialgrass", Assert.Single(_logger.Errors));
        Assert.Null(_catalogue.GetSurfaceMaterial("moon"));
    }

    /// <summary>
    /// 84 is 4 + 16 + 64, one bit for each of the three frozen axes.
    /// </summary>
    [Fact]
    public void FrozenAxesBecomeFlagsOfTheBody() =>
        Assert.Equal(
            84,
            new ItemPhysicsCapability
            {
                Enabled = true,
                _freezeAxes = RigidbodyFreezeAxes.PositionY | RigidbodyFreezeAxes.RotationX | RigidbodyFreezeAxes.RotationZ,
            }
                .GetRigidbodyConstraints());

    /// <summary>
    /// Has just enough for the catalogue to accept it. Each call makes new objects, so two items
    /// with one id can still be told apart.
    /// </summary>
    private static HoleGameRemoteItemData Item(string id) => new(
        new HoleGameItemConfig { Id = id, Thumbnail = new Sprite(id, default, default(TexturePart)) },
        new HoleGameItemCachedConfig { LoadedMesh = id, LoadedMaterials = [new BoardMaterial("plain")], Colliders = [], Rigidbody = new() });
}
