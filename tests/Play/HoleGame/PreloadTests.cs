/*
 * Checks which assets the preload service keeps, releases, fetches again or gives up when levels
 * are preloaded. The nested store plays the remote source and the asset manager at once and
 * records each fetch, while the stage's configuration shows what is loaded. A test asks for some
 * levels by id and item names, then compares the loaded names and, where it matters, the fetches.
 * The last test instead follows the drawing of looks during loading.
 */
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Assets;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class PreloadTests : IDisposable
{
    private readonly CarryingStage _stage = new();
    private readonly Store _store = new();
    private readonly HoleGameAssetsPreloadService _service;

    /// <summary>
    /// The same store is passed twice, once for each interface it implements. The stage stands
    /// behind the lazy controller, so its layout counts as the running level.
    /// </summary>
    public PreloadTests() =>
        _service = new HoleGameAssetsPreloadService(_store, _stage.Configuration, _store, new Lazy<IHoleGameController>(_stage), _stage.Logger);

    public void Dispose()
    {
        // The service goes first because it works on the stage's configuration.
        _service.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public async Task OnlyWhatNoLevelNeedsIsReleased()
    {
        // Pear is in both levels but is fetched once, which makes three fetches here. Plum adds
        // the fourth below.
        Assert.True(await Preload((1, "apple pear"), (2, "pear fig")));
        Assert.Equal("apple fig pear", Loaded);
        Assert.True(await Preload((2, "pear fig"), (3, "plum")));
        Assert.Equal("fig pear plum", Loaded);
        // Fig is now a goal of the running level, so it outlives a preload that doesn't name it,
        // while pear is released.
        _stage.Layout.Goals.Add("fig");
        Assert.True(await Preload((3, "plum")));
        Assert.Equal("fig plum", Loaded);
        Assert.Equal(4, _store.Fetched.Count);
    }

    [Fact]
    public async Task TheLevelThatIsContinuedStays()
    {
        Assert.True(await _service.PreloadLevelRecoveryLevel(7, Level("melon"), default));
        // Level 7 isn't in this request, yet its melon has to stay because it was preloaded for
        // recovery.
        Assert.True(await Preload((1, "apple")));
        Assert.Equal("apple melon", Loaded);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task ACancelledPreloadLeavesNothingAndCanBeRepeated(bool beforeItStarts)
    {
        using var source = new CancellationTokenSource();
        if (beforeItStarts)
            source.Cancel();
        else
            _store.OnFetch = source.Cancel;
        Assert.False(await _service.PreloadLevelsAsync(Levels((1, "apple pear")), source.Token));
        Assert.Equal("", Loaded);
        Assert.False(_service.IsAssetLoading("apple"));
        _store.OnFetch = null;
        // The repeat passes a token that is never cancelled. It succeeds only if the first attempt
        // left no mark that apple or pear is still loading.
        Assert.True(await Preload((1, "apple pear")));
        Assert.Equal("apple pear", Loaded);
    }

    [Fact]
    public async Task FailedAssetsAreLoadedAgain()
    {
        _store.Missing = "pear";
        Assert.False(await Preload((1, "apple pear")));
        _store.Missing = null;
        Assert.True(await Preload((1, "apple pear")));
        // One missing asset makes the whole preload report false, but apple is kept. Only pear is
        // fetched a second time.
        Assert.Equal(["apple", "pear", "pear"], _store.Fetched);
    }

    [Fact]
    public async Task NeededLooksAreDrawnOnceDuringLoading()
    {
        using var shutdown = new GameShutdownCancellationTokenProvider();
        // The warmup controller is initialised before the startup items load, so that it is ready
        // when they arrive.
        await new HoleGameShaderWarmupController(shutdown, _stage.Configuration, _stage.Configuration).InitializeAsync();
        var board = _stage.Host.Part<BoardRenderer>();
        await _service.PreLoadStartupItems();
        Assert.True(board.IsShown);
        // The board is shown for the drawing and must be hidden again after a tenth of a second.
        _stage.Host.Run(0.1f);
        Assert.False(board.IsShown);
    }

    /// <summary>
    /// Only these names can turn up, in this order. Expected texts must therefore be sorted, and an
    /// item with a new name has to be added here or a test won't see it.
    /// </summary>
    private string Loaded => string.Join(' ', ((string[])["apple", "fig", "melon", "pear", "plum"]).Where(_stage.Configuration.IsItemExist));

    private Task<bool> Preload(params (int Id, string Items)[] levels) => _service.PreloadLevelsAsync(Levels(levels), default);
    /// <summary>
    /// Level ids must differ within one call, since ToDictionary throws on a duplicate key.
    /// </summary>
    private static Dictionary<int, HoleGameBoardLayoutData?> Levels(params (int Id, string Items)[] levels) =>
        levels.ToDictionary(level => level.Id, level => (HoleGameBoardLayoutData?)Level(level.Items));

    private static HoleGameBoardLayoutData Level(string items) => new()
    {
        HoleGameLayout = new HoleGameLevelLayout
        {
            UsedItems = [.. items.Split(' ')],
            ModularSurfaceData = new ModularSurfaceData { MaterialSurfaceId = "grass" },
        },
    };

    /// <summary>Has all assets except the missing ones.</summary>
    private sealed class Store : IHoleGameRemoteAssetsController, IAssetManager
    {
        public List<string> Fetched { get; } = [];
        public string? Missing { get; set; }
        public Action? OnFetch { get; set; }

        /// <summary>
        /// The fetch is recorded and the callback runs before the result is made, so missing assets
        /// count as fetched too. The task is already complete when it is returned.
        /// </summary>
        public Task<HoleGameRemoteItemData?> GetItemAsset(string itemId)
        {
            Fetched.Add(itemId);
            OnFetch?.Invoke();
            return Task.FromResult(itemId == Missing ? null : new HoleGameRemoteItemData(
                new HoleGameItemConfig { Id = itemId, Thumbnail = new Sprite(itemId, default, default(TexturePart)) },
                new HoleGameItemCachedConfig
                {
                    LoadedMesh = itemId,
                    LoadedMaterials = [new BoardMaterial("plain")],
                    Colliders = [],
                    Rigidbody = new(),
                }));
        }

        public Task<HoleGameRemoteSurfaceMaterialData?> GetSurfaceMaterialAsset(string surfaceMaterialId) =>
            Task.FromResult<HoleGameRemoteSurfaceMaterialData?>(new HoleGameRemoteSurfaceMaterialData(FloorMaterials.Find(surfaceMaterialId)));

        public Task<bool> DownloadItemsDependencies(Dictionary<string, bool> levelItems, CancellationToken cancellationToken) =>
            Task.FromResult(true);
        public bool IsItemSupported(string itemId) => true;
        /// <summary>
        /// The preloads tested here must get by without direct loading, so a call throws instead of
        /// returning something made up.
        /// </summary>
        public Task<LoadResult<T>> LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) where T : class => throw new NotSupportedException();
        public Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null) =>
            throw new NotSupportedException();
        public Task<DownloadOperationResult> DownloadDependencies(IAsset? asset, LogOptions logOptions) => throw new NotSupportedException();
        public bool IsCached(IAsset? asset) => true;
        /// <summary>
        /// Nothing is tracked here; the tests judge a release by what the configuration still
        /// holds.
        /// </summary>
        public void Release(object? obj) { }
    }
}
