/*
 * Lays a small bundle named party into a temporary content folder, serves it with a TestServer and
 * checks that a game can download it, build a popup from it and still do so once the server has
 * stopped. The constructor writes the content before the server starts. The test then plays three
 * sessions in turn: each has a new NetworkFixture, but they share the folder player, where the
 * stored copy lies. Load asks for an entry by address and name, and ShowsTheParty judges the popup
 * that comes back.
 */
using Nelvora.Backend.Content;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Analytics;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Backend.Tests;

/// <summary>From a folder of content/bundles to what a player sees.</summary>
public sealed class BundleTests : IDisposable
{
    /// <summary>
    /// Twice as wide as high, 20 by 10, which is where the ratio of 2 in ShowsTheParty comes from.
    /// </summary>
    private const string Svg = """<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10"><rect width="20" height="10" fill="red"/></svg>""";

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora-bundles").FullName;
    private readonly TestServer _server = new();
    private Uri? _address;

    public BundleTests()
    {
        Templates.Scan(typeof(BundleTests).Assembly);
        _server.Content = Path.Combine(_folder, "content");
        var bundle = Directory.CreateDirectory(Path.Combine(_server.Content, "bundles", "party")).FullName;
        File.WriteAllText(Path.Combine(bundle, "hat.svg"), Svg);
        File.WriteAllText(Path.Combine(bundle, "texts.json"), """{"PARTY": {"en": "Party for {0}", "de": "Fest für {0}"}}""");
        // The popup's numbers replace the icon size of 100 in Card by 50, and its text key leads
        // to PARTY in texts.json. The template of strange is declared nowhere in this assembly's
        // tests, so loading it must fail.
        File.WriteAllText(Path.Combine(bundle, "bundle.json"), """
            {"entries": {
              "popup": {"template": "BundleTests.Card", "pictures": {"gift": "hat.svg"}, "texts": {"For {0}": "PARTY"}, "numbers": {"gift.size": 50}},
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
        _server.Get<BundleShelf>().FillIn(data);
        // Kept because Play needs it while the server is stopped. It isn't read again after the
        // restart, so the server has to come back at the same address.
        _address = _server.Address;
        var url = (string)data["url"]!;
        using (var game = Play())
        {
            var bundle = game.Get<IRemoteBundlesService>().Register(url);
            Assert.False(game.Get<IAssetManager>().IsCached(bundle.GetAsset("popup")));
            Assert.True(game.Complete(game.Get<IAssetManager>().DownloadDependencies(bundle.GetAsset("popup"), default)).IsSuccess);
            ShowsTheParty(game, url);
            Assert.False(Load(game, url, "strange").IsSuccessful);
            Assert.False(Load(game, "bundles/party-00000000.zip", "popup").IsSuccessful);
        }
        Do(_server.Stop);
        using (var game = Play())
        {
            // This session has loaded nothing yet and can't reach the server, so the popup can
            // only come from the player folder.
            ShowsTheParty(game, url);
            var lost = Load(game, "bundles/never.zip", "popup");
            Assert.Equal((false, null), (lost.IsSuccessful, lost.Exception));
        }
        // A damaged copy isn't taken for the bundle, but fetched anew.
        Do(_server.Start);
        // Single also checks that the failed downloads have left no file beside the party bundle.
        File.WriteAllText(Directory.GetFiles(Path.Combine(_folder, "player", "cache", "bundles")).Single(), "broken");
        using (var game = Play())
            ShowsTheParty(game, url);
        Do(_server.Stop);
    }

    /// <summary>
    /// Has to equal the template named in bundle.json, because the entry finds this method by that
    /// text.
    /// </summary>
    [Template("BundleTests.Card")]
    internal static SceneObject Card() => Group(300, 300, Icon("gift", 100).Top(0), Label("For {0}", Ink, 200));

    private static void Do(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    private NetworkFixture Play() => new(_address!, Path.Combine(_folder, "player"), more: [new AssetManagerInstaller(), new AnalyticsInstaller()]);

    private static void ShowsTheParty(NetworkFixture game, string url)
    {
        var card = Load(game, url, "popup").Result!;
        var picture = card.GetInChildren<Image>()!;
        Assert.Equal(("hat.svg", 2f, 50f), (picture.Sprite!.Name, picture.Sprite.Size.X / picture.Sprite.Size.Y, Placing.RectOf(picture).Size.Y));
        card.GetInChildren<Quillfen.Nelvora.Localization.LocalizedText>()!.SetLocalization("For {0}", "For {0}", "Mimi");
        Assert.Equal("Party for Mimi", card.GetInChildren<Text>()!.Value);
        game.Get<IAssetManager>().Release(card);
    }

    private static LoadResult<SceneObject> Load(NetworkFixture game, string url, string name) =>
        game.Complete(game.Get<IAssetManager>().InstantiateAsync(game.Get<IRemoteBundlesService>().Register(url).GetAsset(name), default));
}
