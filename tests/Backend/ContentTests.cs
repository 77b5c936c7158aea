/*
 * Checks that bundles, sprites and portraits from the backend's content reach the screen, are
 * stored on the way and are fetched again when the stored copy is damaged. The constructor writes
 * the content, ContentShelf gives out the addresses, and Play opens a game session that loads from
 * them. Sessions of one test share the folder player, so a later one can do without the server.
 * ShowsTheParty and IsTheHat judge what was loaded and release it, which lets the same session
 * load it again.
 */
using Nelvora.Backend.Content;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Analytics;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Config;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.RawTexture;
using Quillfen.Nelvora.AssetManagement.RemoteSprites;
using RemoteSprites.Scripts.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Backend.Tests;

/// <summary>Checks the way from the backend's content to the player's screen.</summary>
public sealed class ContentTests : IDisposable
{
    /// <summary>
    /// The ratio of 20 to 10 is what IsTheHat and ShowsTheParty look for: a width divided by height
    /// of 2.
    /// </summary>
    private const string Svg = """<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10"><rect width="20" height="10" fill="red"/></svg>""";

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora-bundles").FullName;
    private readonly TestServer _server = new();
    private Uri? _address;

    public ContentTests()
    {
        Templates.Scan(typeof(ContentTests).Assembly);
        _server.Content = Path.Combine(_folder, "content");
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(_server.Content, "sprites")).FullName, "hat.svg"), Svg);
        var bundle = Directory.CreateDirectory(Path.Combine(_server.Content, "bundles", "party")).FullName;
        File.WriteAllText(Path.Combine(bundle, "hat.svg"), Svg);
        // Lies in the bundle, but no entry lists it under pictures. ShowsTheParty therefore
        // expects the name sprites/coin for it, while the listed hat is found as hat.svg.
        File.WriteAllText(Path.Combine(bundle, "coin.svg"), Svg);
        File.WriteAllText(Path.Combine(bundle, "texts.json"), """{"PARTY": {"en": "Party for {0}", "de": "Fest für {0}"}}""");
        // The number gift.size turns the icon size of 100 in Card into 50. The entry strange names
        // a template that this test class doesn't declare, to show that such an entry fails alone
        // and leaves popup usable.
        File.WriteAllText(Path.Combine(bundle, "bundle.json"), """
            {"entries": {
              "popup": {"template": "ContentTests.Card", "pictures": {"gift": "hat.svg"}, "texts": {"For {0}": "PARTY"}, "numbers": {"gift.size": 50}},
              "strange": {"template": "OfALaterGame"}
            }}
            """);
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ABundleIsFetchedOnceAndThenShownWithoutTheNetwork()
    {
        Do(_server.Start);
        var data = new JObject { ["url"] = "@bundle/party" };
        _server.Get<ContentShelf>().FillIn(data);
        _address = _server.Address;
        var url = (string)data["url"]!;
        using (var game = Play())
        {
            var bundle = game.Get<IRemoteBundlesService>().Register(url);
            Assert.False(game.Get<IAssetManager>().IsCached(bundle.GetAsset("popup")));
            // Not awaited yet, so that the popup is asked for while the same bundle may still be
            // on its way. Both requests have to succeed, whichever ends first.
            var fetchedAhead = game.Get<IAssetManager>().DownloadDependencies(bundle.GetAsset("popup"), default);
            ShowsTheParty(game, url);
            Assert.True(game.Complete(fetchedAhead).IsSuccess);
            Assert.False(Load(game, url, "strange").IsSuccessful);
            Assert.False(Load(game, "bundles/party-00000000.zip", "popup").IsSuccessful);
        }
        Do(_server.Stop);
        using (var game = Play())
        {
            ShowsTheParty(game, url);
            var lost = Load(game, "bundles/never.zip", "popup");
            // Without a network, a bundle that was not stored gives an unsuccessful result and no
            // exception, so callers have to look at IsSuccessful.
            Assert.Equal((false, null), (lost.IsSuccessful, lost.Exception));
        }
    }

    /// <summary>Tries a flipped bit at each place in the stored content.</summary>
    [Fact]
    public void DamagedContentIsFetchedAnew()
    {
        Do(_server.Start);
        _address = _server.Address;
        var (shelf, url) = (_server.Get<ContentShelf>(), _server.Get<ContentShelf>().AddressOf("@bundle/party"));
        // The sprite is found through the configuration named Hats.Id. The portrait is given with
        // the server's address in front, hence the flag for an absolute path.
        var (sprite, portrait) = (
            new RemoteSpriteAsset(shelf.AddressOf("@picture/hat"), Hats.Id),
            new RemoteRawTextureAsset($"{_address}{shelf.PortraitOf("hat")}", RemoteTextureConfig.Id, useAbsoluteUrlPath: true));
        // One session lives through all rounds, so a damaged file has to be noticed while the game
        // runs and not only at its start.
        using var game = Play();
        ShowAll();
        // ShowAll must have run before, as it fills these three folders. Single demands exactly
        // one file in each, and the dictionary keeps its undamaged bytes by path.
        var kept = ((string[])["cache/bundles", Hats.Id, "cached_images"])
            .Select(folder => Directory.GetFiles(Path.Combine(_folder, "player", folder)).Single())
            .ToDictionary(static file => file, File.ReadAllBytes);
        // Seventeen rounds, from 0 to about 0.96. As place stays below 1, the index stays inside
        // the file: at about 0.48, a file of 1000 bytes is hit near byte 480.
        for (var place = 0f; place < 1; place += 0.06f)
        {
            foreach (var (file, whole) in kept)
            {
                // A copy, because the bytes in kept are needed whole for the next round and for
                // the comparison below.
                byte[] damaged = [.. whole];
                damaged[(int)(place * whole.Length)] ^= 1;
                File.WriteAllBytes(file, damaged);
            }
            ShowAll();
            // Showing the right picture isn't enough: the file itself must be whole again under
            // the same path, or the next session without a network would meet the damaged one.
            Assert.All(kept, static file => Assert.Equal(file.Value, File.ReadAllBytes(file.Key)));
        }
        Do(_server.Stop);

        void ShowAll()
        {
            ShowsTheParty(game, url);
            IsTheHat(game, sprite);
            IsTheHat(game, portrait);
        }
    }

    /// <summary>Tries a texture file of a feature's own source, and an ordinary picture at some address.</summary>
    [Fact]
    public void PicturesAreFetchedOnceAndThenShownWithoutTheNetwork()
    {
        Do(_server.Start);
        _address = _server.Address;
        var shelf = _server.Get<ContentShelf>();
        IAsset[] pictures =
        [
            new RemoteSpriteAsset(shelf.AddressOf("@picture/hat"), Hats.Id),
            new RemoteRawTextureAsset($"{_address}{shelf.PortraitOf("hat")}", RemoteTextureConfig.Id, useAbsoluteUrlPath: true),
        ];
        using (var game = Play())
        {
            // Checked for both pictures before either is loaded, so that the second part of the
            // test can't pass thanks to files from elsewhere.
            Assert.All(pictures, picture => Assert.False(game.Get<IAssetManager>().IsCached(picture)));
            Assert.All(pictures, picture => IsTheHat(game, picture));
        }
        Do(_server.Stop);
        using (var game = Play())
            Assert.All(pictures, picture => IsTheHat(game, picture));
    }

    private static void IsTheHat(NetworkFixture game, IAsset picture)
    {
        // Both kinds of picture are asked for as a Sprite, so one check serves the remote sprite
        // and the raw texture.
        var loaded = game.Complete(game.Get<IAssetManager>().LoadAssetAsync<Sprite>(picture, default));
        Assert.Equal(2, loaded.Result!.Size.X / loaded.Result.Size.Y);
        game.Get<IAssetManager>().Release(loaded.Result);
    }

    [Template("ContentTests.Card")]
    internal static SceneObject Card() => Group(300, 300, Icon("gift", 100).Top(0), Label("For {0}", Ink, 200));

    /// <summary>
    /// Runs the work on the thread pool and blocks the test's thread until it ends. GetResult
    /// throws the error itself, without an AggregateException around it.
    /// </summary>
    private static void Do(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    /// <summary>
    /// A new fixture over the same folder acts like a restarted game: what it held in memory is
    /// gone, what it stored remains.
    /// </summary>
    private NetworkFixture Play() => new(_address!, Path.Combine(_folder, "player"), more: [
        new AssetManagerInstaller(), new AnalyticsInstaller(), new RemoteSpritesInstaller(), new RemoteRawTextureInstaller(), new Hats()]);

    private static void ShowsTheParty(NetworkFixture game, string url)
    {
        var card = Load(game, url, "popup").Result!;
        var picture = card.GetInChildren<Image>()!;
        // The height of 50 comes from the bundle's number and not from the 100 in Card, so it
        // shows that the entry's changes reach the built popup.
        Assert.Equal(("hat.svg", 2f, 50f), (picture.Sprite!.Name, picture.Sprite.Size.X / picture.Sprite.Size.Y, Placing.RectOf(picture).Size.Y));
        card.GetInChildren<Quillfen.Nelvora.Localization.LocalizedText>()!.SetLocalization("For {0}", "For {0}", "Mimi");
        Assert.Equal("Party for Mimi", card.GetInChildren<Text>()!.Value);
        game.Get<IAssetManager>().Release(card);
        // Parts that the popup creates later find the bundle's pictures by name.
        Assert.Equal(("hat.svg", "sprites/coin"), (Picture("hat").Name, Picture("coin").Name));
    }

    private static LoadResult<SceneObject> Load(NetworkFixture game, string url, string name) =>
        game.Complete(game.Get<IAssetManager>().InstantiateAsync(game.Get<IRemoteBundlesService>().Register(url).GetAsset(name), default));

    /// <summary>
    /// Serves as the configuration of a feature's own sprites and as the installer that binds it.
    /// Id is also the folder under the persistent data path, where DamagedContentIsFetchedAnew
    /// looks for the stored file, so changing CachePath means changing that test.
    /// </summary>
    private sealed class Hats : RemoteSpriteConfigBase, IRemoteSpriteAssetConfig, IInstaller
    {
        public const string Id = "Hats";
        public override string UniqueId => Id;
        public override string CachePath => Path.Combine(EngineApplication.PersistentDataPath, Id);
        public override string LocalSpritesDirectoryName => Id;
        public override string AnalyticsContentType => Id;
        public override bool UseSpriteAllocator => true;
        public void InstallBindings(Container container) => container.Bind<Hats>().As<IRemoteSpriteAssetConfig>().Single();
    }
}
