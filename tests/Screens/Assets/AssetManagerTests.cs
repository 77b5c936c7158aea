/*
 * Checks how AssetManager loads, shares and releases content, and which failures it logs. One part
 * of the tests uses real resources from a temporary folder and a template, the other a Shelf that
 * acts as locator and provider and notes each call, so that the order can be compared. The
 * constructor sets up the folder before the resources service. Load and Make wait through the host
 * until the asynchronous work is done.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Assets;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.Providers;

namespace Nelvora.Game.Tests.Assets;

public sealed class AssetManagerTests : IDisposable
{
    private static readonly LogOptions Options = new("Test", true, "AssetManagement");
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly GameHost _host = new();
    private readonly FakeLogger _logger = new();
    private readonly ContentSystem _content = new();
    private readonly AssetManager _assets;

    public AssetManagerTests()
    {
        // Makes the Box template of this assembly known, which the instantiation test asks for by
        // name.
        Templates.Scan(typeof(AssetManagerTests).Assembly);
        _host.Part<GameFolders>().Content = _folder;
        File.WriteAllText(Path.Combine(_folder, "welcome.txt"), "Hello");
        var resources = new ResourcesAssetsService(_content);
        resources.InitializeAsync().Forget();
        _assets = new AssetManager(_logger, _content, [resources]);
    }

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ContentIsUnloadedWithItsLastUserAndBeforeWhatItNeeds()
    {
        var shelf = new Shelf();
        _content.Locators.Add(shelf);
        _content.Providers.Add(shelf);
        // Two loads mean two users. The bundle and the book are provided once, so Done has two
        // entries. The first release leaves it at two, and the second adds the book and then the
        // bundle it depends on.
        var (first, second) = (Load<string>(new Book()), Load<string>(new Book()));
        Assert.Same(first.Result, second.Result);
        Assert.Equal(["load bundle", "load book with bundle"], shelf.Done);
        _assets.Release(first.Result);
        Assert.Equal(2, shelf.Done.Count);
        _assets.Release(second.Result);
        Assert.Equal(["release book", "release bundle"], shelf.Done[2..]);
    }

    [Fact]
    public void ObjectsAreMadeAnewAndEndWhenReleased()
    {
        var parent = _host.World.Add(new SceneObject());
        SceneObject Make() => _host.Finish(_assets.InstantiateAsync(new ResourceAsset("AssetManagerTests.Box"), Options, parent)).Result!;
        var (one, other) = (Make(), Make());
        Assert.NotSame(one, other);
        _assets.Release(one);
        // The end of an object is checked after the world has run for a moment, not directly after
        // the release.
        _host.Run(0.1f);
        Assert.Equal((true, false, 1), (one.IsDestroyed, other.IsDestroyed, parent.ChildCount));
        // Releasing an object a second time is accepted silently, whereas one that the manager
        // didn't make is logged as an error.
        _assets.Release(one);
        Assert.Empty(_logger.Errors);
        _assets.Release(new SceneObject("Stranger"));
        Assert.Equal("Failed to unload Stranger", Assert.Single(_logger.Errors));
    }

    [Fact]
    public void AResourceIsFoundByPathAndType()
    {
        Assert.Equal("Hello", Load<string>(new ResourceAsset("welcome")).Result);
        // A wrong type, a missing file and no asset at all are plain failures: the result says so,
        // and nothing is logged.
        foreach (var result in new[]
        {
            Load<SceneObject>(new ResourceAsset("welcome")).IsSuccessful,
            Load<string>(new ResourceAsset("missing")).IsSuccessful,
            Load<string>(null).IsSuccessful,
        })
            Assert.False(result);
        Assert.Empty(_logger.Errors);
    }

    [Theory]
    [InlineData("No Internet Connection", false)]
    [InlineData("no internet connection", true)]
    public void ALostConnectionIsNoError(string message, bool isError)
    {
        var shelf = new Shelf { Failure = new InvalidOperationException(message) };
        _content.Locators.Add(shelf);
        _content.Providers.Add(shelf);
        var result = Load<string>(new Book());
        Assert.Equal((false, isError, isError ? 1 : 0), (result.IsSuccessful, result.Exception != null, _logger.Errors.Count));
    }

    private LoadResult<T> Load<T>(IAsset? asset) where T : class => _host.Finish(_assets.LoadAssetAsync<T>(asset, Options));

    [Template("AssetManagerTests.Box")]
    internal static SceneObject Box() => new("Box");

    /// <summary>
    /// A record without members equals any other Book, so two new ones are the same key and share
    /// one load.
    /// </summary>
    private sealed record Book : IAsset;

    /// <summary>Has one book, in a bundle.</summary>
    private sealed class Shelf : IContentLocator, IContentProvider
    {
        public Exception? Failure { get; init; }
        public List<string> Done { get; } = [];
        public string LocatorId => "shelf";
        public string ProviderId => "shelf";

        public bool Locate(object key, Type type, out IReadOnlyList<ContentLocation> locations)
        {
            // The location is filled in for any key, and the returned value decides whether it
            // counts. The nested location is what makes the bundle load first and go last.
            locations = [new ContentLocation("book", "book", ProviderId, type, new ContentLocation("bundle", "bundle", ProviderId, typeof(object)))];
            return key is Book;
        }

        public void Provide(ProvideHandle handle)
        {
            Done.Add($"load {handle.Path}" + string.Concat(handle.Dependencies.Select(needed => $" with {needed}")));
            // Copies the text into a new string, so that Assert.Same proves a shared load and not
            // just a shared path. With a Failure set, the bundle fails already.
            handle.Complete(new string(handle.Path), Failure == null, Failure);
        }

        public void Release(ContentLocation location, object? asset) => Done.Add($"release {location.Name}");
    }
}
