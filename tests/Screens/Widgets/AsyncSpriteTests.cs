/*
 * Tests how AsyncImage and AssetWarmup deal with loads that are slow, fail, overtake each other or
 * arrive when nobody wants them. SlowSprites plays the asset manager: each load takes a set time
 * and each sprite carries its asset's name, so Loads and Released tell what was requested and
 * given back. Time moves through Host.Run, and the order of arrivals follows from the seconds set
 * before each load.
 */
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using UI;

namespace Nelvora.Game.Tests.Widgets;

public sealed class AsyncSpriteTests : WidgetsFixture
{
    private readonly SlowSprites _assets = new();

    /// <summary>
    /// Registered before any test creates an image, since the image is given no manager of its own.
    /// </summary>
    public AsyncSpriteTests() => ServiceLocator.Add<IAssetManager>(_assets);

    /// <summary>
    /// At 0.3 seconds a load of 0.1 is done and shows no ring, while one of 0.5 is still running
    /// and shows one. A failed load has its ring as well.
    /// </summary>
    [Theory]
    [InlineData(0.1f, false, 0)]
    [InlineData(0.5f, false, 1)]
    [InlineData(0.1f, true, 1)]
    public void ARingTurnsOnlyWhileAPictureIsSlowOrMissing(float seconds, bool fails, int rings)
    {
        var image = Put(new AsyncImage());
        (_assets.Seconds, _assets.Fails) = (seconds, fails);
        image.Load(new AddressableAsset("cat"));
        Host.Run(0.3f);
        Assert.Equal(rings, image.SceneObject.ChildCount);
        Host.Run(0.4f);
        // By 0.7 seconds the slow picture has arrived and its ring is gone. After a failure the
        // ring stays, with no sprite and a tint alpha of 0.
        Assert.Equal(fails ? 1 : 0, image.SceneObject.ChildCount);
        Assert.Equal(fails ? (null, 0f) : ("cat", 1f), (Picture(image).Sprite?.Name, Picture(image).Tint.A));
    }

    [Fact]
    public void ANewerWishWinsAndWhatComesLateIsReleased()
    {
        var image = Put(new AsyncImage());
        _assets.Seconds = 0.2f;
        image.Load(new AddressableAsset("old"));
        Host.Run(0.1f);
        _assets.Seconds = 0.05f;
        // Starts at 0.1 and arrives at 0.15, ahead of the old picture due at 0.2. The old one must
        // then be released without being shown.
        image.Load(new AddressableAsset("new"));
        // Set while the load is running, this alpha must still apply once the sprite is there.
        image.AsyncSpriteLoader.Alpha = 0.5f;
        Host.Run(0.5f);
        Assert.Equal(("new", 0.5f), (Picture(image).Sprite!.Name, Picture(image).Tint.A));
        Assert.Equal(["old"], _assets.Released);
        // The image owns the sprite it shows, so destroying it has to release that one too.
        image.SceneObject.Destroy();
        Host.Run(0.1f);
        Assert.Equal(["old", "new"], _assets.Released);
    }

    [Fact]
    public void APictureThatIsWantedAgainStays()
    {
        var (image, cat) = (Put(new AsyncImage()), new AddressableAsset("cat"));
        // The last wish for cat arrives first, after 0.1 seconds. When the first cat and the dog
        // come in at 0.3, neither may disturb it. Loads is 3 because each call starts its own
        // load.
        foreach (var (asset, seconds) in new[] { (cat, 0.3f), (new AddressableAsset("dog"), 0.3f), (cat, 0.1f) })
        {
            _assets.Seconds = seconds;
            image.Load(asset);
        }
        Host.Run(0.5f);
        Assert.Equal(("cat", 3), (Picture(image).Sprite?.Name, _assets.Loads));
    }

    /// <summary>This also applies to a part of the popup that was never visible.</summary>
    [Fact]
    public void PicturesForAClosedPopupAreReleased()
    {
        var (popup, image) = (Box(), new AsyncImage());
        popup.Add(Box().With(image));
        // The image's parent is never active, so the release cannot depend on the image having
        // been shown.
        popup.Child(0).Active = false;
        Root.Add(popup);
        _assets.Seconds = 0.1f;
        image.Load(new AddressableAsset("late"));
        popup.Destroy();
        Host.Run(0.3f);
        // The popup is destroyed, so this call must not start a load at all and Loads stays 1.
        image.Load(new AddressableAsset("too late"));
        Host.Run(0.3f);
        Assert.Equal(["late"], _assets.Released);
        Assert.Equal(1, _assets.Loads);
    }

    [Fact]
    public void AFailedPictureCanBeRequestedAgain()
    {
        var (image, asset) = (Put(new AsyncImage()), new AddressableAsset("cat"));
        _assets.Fails = true;
        image.Load(asset);
        Host.Run(0.3f);
        _assets.Fails = false;
        // The first pass loads again after the failure. The second finds cat already there and
        // loads nothing, which leaves Loads at 2.
        for (var i = 0; i < 2; i++)
        {
            image.Load(asset);
            Host.Run(0.3f);
        }
        Assert.Equal(("cat", 2), (Picture(image).Sprite?.Name, _assets.Loads));
    }

    [Fact]
    public void PicturesThatArriveAfterTheReleaseGoAtOnce()
    {
        var warmup = new AssetWarmup(_assets, new Screens.FakeLogger());
        _assets.Seconds = 0.2f;
        // Not awaited, because the release has to come while both loads are running. The null
        // entry is skipped.
        warmup.Warmup([new AddressableAsset("a"), null, new AddressableAsset("b")]).Forget();
        warmup.Release();
        Host.Run(0.5f);
        Assert.Equal(["a", "b"], _assets.Released);
        warmup.Warmup([new AddressableAsset("c")]).Forget();
        warmup.Release();
        // A new warmup after the release makes the assets wanted again, so neither c nor d is
        // given back when they arrive.
        warmup.Warmup([new AddressableAsset("d")]).Forget();
        Host.Run(0.5f);
        Assert.Equal(["a", "b"], _assets.Released);
    }

    private static Image Picture(AsyncImage image) => image.SceneObject.Get<Image>()!;
}

public sealed class SlowSprites : IAssetManager
{
    public float Seconds { get; set; }
    public bool Fails { get; set; }
    public int Loads { get; private set; }
    public List<string> Released { get; } = [];

    public async Task<LoadResult<T>> LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) where T : class
    {
        // Taken at the start, so a test can change Fails for the next load without touching the
        // one in flight.
        var fails = Fails;
        Loads++;
        await Wait.Seconds(Seconds);
        // The cast works for T being Sprite or one of its base types, which is all these tests
        // load.
        return fails ? LoadResult<T>.Fail : LoadResult<T>.Success((T)(object)new Sprite($"{asset}", new(10), default), default);
    }

    /// <summary>
    /// Used for the ring. It ignores Fails, so a ring can appear even while pictures fail to load,
    /// and it needs a parent.
    /// </summary>
    public async Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null)
    {
        await Wait.NextFrame();
        var made = new SceneObject("ring", new RectTransform());
        parent!.Add(made);
        return LoadResult<SceneObject>.Success(made, default);
    }

    /// <summary>
    /// Sprites are recorded by name, while a released ring is destroyed, which is what lowers the
    /// image's ChildCount.
    /// </summary>
    public void Release(object? obj)
    {
        if (obj is Sprite sprite)
            Released.Add(sprite.Name);
        (obj as SceneObject)?.Destroy();
    }

    public Task<DownloadOperationResult> DownloadDependencies(IAsset? asset, LogOptions logOptions) =>
        Task.FromResult(new DownloadOperationResult(true, null));
    public bool IsCached(IAsset? asset) => true;
}
