/*
 * Packs small pictures into large shared textures and hands out a sprite for each. The collection
 * picks an atlas with a free cell or makes a new one; the atlas takes the cell at once, but copies
 * the picture only when its blank texture has loaded. Releasing a sprite puts its cell back in the
 * queue, and an atlas whose cells are all free again is disposed and dropped.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using RemoteSprites.Scripts.Runtime.Download;
using RemoteSprites.Scripts.Runtime.Textures;

namespace RemoteSprites.Scripts.Runtime.Atlas;

/// <summary>A place for one picture in an atlas. Its sprite stays the same when another picture takes the place.</summary>
public sealed class RemoteSpriteAtlasCell(byte x, byte y, int cellWidth, int cellHeight, int padding)
{
    private Sprite? _sprite;

    /// <summary>In pixels from the lower left corner.</summary>
    public Vector2 Place { get; } = new(x * (cellWidth + padding) + padding / 2, y * (cellHeight + padding) + padding / 2);

    /// <summary>
    /// Pass the same atlas on each call: the sprite is cut only once, from the first, and later
    /// calls just replace the pixels below it.
    /// </summary>
    public Sprite Apply(RenderPicture atlasTexture, RenderPicture srcTexture)
    {
        atlasTexture.Copy(srcTexture, new Rect(0, 0, cellWidth, cellHeight), Place);
        return _sprite ??= atlasTexture.Cut("atlas cell", new Rect(Place.X, Place.Y, cellWidth, cellHeight), cellHeight);
    }
}

/// <summary>A large texture that begins as a blank one from a file, and takes pictures into its cells.</summary>
public sealed class RemoteSpriteAtlas : IDisposable
{
    /// <summary>
    /// Released cells join at the end, so the cell that has been free longest is used next.
    /// </summary>
    private readonly Queue<RemoteSpriteAtlasCell> _availableCells = [];
    private readonly Dictionary<Sprite, RemoteSpriteAtlasCell> _spriteToCellLookup = [];
    private readonly OperationHandle<RenderPicture> _initializationHandle = new();
    private readonly int _atlasSize;

    public RemoteSpriteAtlas(RemoteSpriteDownloadService downloadService, IRemoteSpriteConfig config, TextureVersionProvider textureVersionProvider)
    {
        // Whole cells only; the rest of the width stays empty. With a width of 1024, cells of 100
        // and a padding of 4 there are 1024 / 104 = 9 columns, and the last one covers 834 to 934.
        var columns = (byte)(config.AtlasWidth / (config.AtlasCellWidth + config.AtlasPadding));
        var rows = (byte)(config.AtlasHeight / (config.AtlasCellHeight + config.AtlasPadding));
        for (byte column = 0; column < columns; column++)
        {
            for (byte row = 0; row < rows; row++)
                _availableCells.Enqueue(new RemoteSpriteAtlasCell(column, row, config.AtlasCellWidth, config.AtlasCellHeight, config.AtlasPadding));
        }
        _atlasSize = _availableCells.Count;
        // Isn't awaited, so pictures can be added at once; each Place waits for this handle.
        _initializationHandle.CompleteWith(Initialize(downloadService, config, textureVersionProvider)).Forget();
    }

    public bool IsFull => _availableCells.Count == 0;
    public bool IsEmpty => _availableCells.Count == _atlasSize;

    /// <summary>Only while it isn't full.</summary>
    public OperationHandle<Sprite> Atlas(RenderPicture newTexture)
    {
        var handle = new OperationHandle<Sprite>();
        // The cell is taken before anything is awaited, so IsFull is right as soon as this method
        // returns. On a full atlas Dequeue throws straight to the caller.
        handle.CompleteWith(Place(_availableCells.Dequeue(), newTexture)).Forget();
        return handle;
    }

    /// <summary>
    /// Changes only the bookkeeping. The old pixels stay until the next picture is copied over
    /// them, and from then on the released sprite shows that one.
    /// </summary>
    public bool Release(Sprite sprite)
    {
        if (!_spriteToCellLookup.Remove(sprite, out var cell))
            return false;
        _availableCells.Enqueue(cell);
        return true;
    }

    public void Dispose() => _initializationHandle.Result?.Dispose();

    private static async Task<RenderPicture> Initialize(
        RemoteSpriteDownloadService downloads, IRemoteSpriteConfig config, TextureVersionProvider versions)
    {
        var template = await downloads.DownloadResource(config.EmptyAtlasResourcePath, skipDownloadQueue: true, priority: 0).GetResult();
        var allocator = TextureAllocator.CreateAllocator(
            versions, config.AtlasWidth, config.AtlasHeight, config.TextureFormat, config.UniqueId, out _);
        // The result is the allocator's own texture, so the atlas owns it from here on and
        // disposes it. A template whose header names another size than the configured one is
        // refused.
        var atlas = await allocator.LoadTexture(template).GetResult();
        if (config.AtlasFilterMode == 0)
            atlas.MakeSharp();
        return atlas;
    }

    /// <summary>After a failure the cell stays taken: an atlas that can't be used fills up, and another one is tried.</summary>
    private async Task<Sprite> Place(RemoteSpriteAtlasCell cell, RenderPicture newTexture)
    {
        var sprite = cell.Apply(await _initializationHandle.GetResult(), newTexture);
        _spriteToCellLookup[sprite] = cell;
        return sprite;
    }
}

/// <summary>Makes as many atlases as the shown pictures need.</summary>
public sealed class RemoteSpriteAtlasCollection(
    RemoteSpriteDownloadService downloadService, TextureVersionProvider textureVersionProvider, IRemoteSpriteConfig config)
{
    private readonly List<RemoteSpriteAtlas> _availablePools = [];

    public OperationHandle<Sprite> Atlas(RenderPicture newTexture)
    {
        if (_availablePools.Find(static atlas => !atlas.IsFull) is not { } atlas)
            _availablePools.Add(atlas = new RemoteSpriteAtlas(downloadService, config, textureVersionProvider));
        return atlas.Atlas(newTexture);
    }

    public void Release(Sprite sprite)
    {
        // The search does the releasing: each atlas is asked in turn until one knows the sprite.
        // Cells of pictures that still wait count as taken, so their atlas isn't disposed under
        // them.
        if (_availablePools.Find(atlas => atlas.Release(sprite)) is not { IsEmpty: true } empty)
            return;
        empty.Dispose();
        _availablePools.Remove(empty);
    }
}
