/*
 * Loads picture files into textures that are kept and used again. An allocator unpacks a file into
 * its byte array on a worker thread and then sets the pixels of its texture. The pool lends up to
 * maxAllocations allocators and lets later callers wait in line. Show notes which allocator
 * belongs to a sprite, so that the sprite alone is enough to return it.
 */
using Nelvora.Engine.Drawing;

namespace RemoteSprites.Scripts.Runtime.Textures;

/// <summary>A texture that one picture after the other is loaded into.</summary>
public sealed class TextureAllocator
{
    private readonly TextureVersionProvider _versionProvider;
    /// <summary>
    /// Its path and byte array serve every load of this allocator, so a second load during the
    /// first would overwrite both.
    /// </summary>
    private readonly TextureAllocationContext _allocationContext;
    private readonly string _uniqueId;
    private Sprite? _sprite;

    private TextureAllocator(TextureVersionProvider versionProvider, int width, int height, int textureFormat, string uniqueId)
    {
        // There is room for the largest version only: 256 x 256 pixels take 4 * 256 * 256 = 262144
        // bytes. BytesOf also refuses impossible sizes and unknown formats before a texture is
        // made.
        _allocationContext = new TextureAllocationContext(width, height, new byte[PixelFormat.BytesOf(width, height, 1, textureFormat)]);
        _versionProvider = versionProvider;
        _uniqueId = uniqueId;
        Texture = new RenderPicture(width, height);
    }

    internal RenderPicture Texture { get; }

    public static TextureAllocator CreateAllocator(
        TextureVersionProvider versionProvider, int width, int height, int textureFormat, string uniqueId, out RenderPicture targetTexture)
    {
        var allocator = new TextureAllocator(versionProvider, width, height, textureFormat, uniqueId);
        targetTexture = allocator.Texture;
        return allocator;
    }

    /// <summary>One at a time.</summary>
    public OperationHandle<RenderPicture> LoadTexture(string resourcePath)
    {
        var handle = new OperationHandle<RenderPicture>();
        _allocationContext.ResourcePath = resourcePath;
        handle.CompleteWith(Load()).Forget();
        return handle;
    }

    /// <summary>The sprite stays the same for each picture that is loaded into the texture.</summary>
    public Sprite GetSpriteUnsafe() => _sprite ??= Texture.AsSprite(_uniqueId, Texture.Size.Y);

    private async Task<RenderPicture> Load()
    {
        await Task.Run(Read);
        // The owner may have disposed the texture while the file was being read; the handle then
        // fails instead of writing to it.
        if (Texture.IsDisposed)
            throw new ObjectDisposedException("_targetTexture");
        Texture.SetPixels(_allocationContext.TargetTextureData);
        return Texture;
    }

    private void Read()
    {
        using var file = File.OpenRead(_allocationContext.ResourcePath);
        // Reading the version moves the stream to where the handler expects it, just behind that
        // number.
        _versionProvider.HandlerOf(ReadWriteBufferUtilities.ReadInt32(file)).Read(file, _allocationContext);
    }
}

/// <summary>Lends allocators. If all are in use, the caller waits for the next one that is returned.</summary>
public sealed class TextureAllocatorPool(
    TextureVersionProvider textureVersionProvider, int atlasCellWidth, int atlasCellHeight, int textureFormat, int maxAllocations)
{
    private readonly Queue<TextureAllocator> _allocatorsPool = [];
    private readonly Queue<OperationHandle<TextureAllocator>> _waitingForAllocator = [];
    private readonly Dictionary<Sprite, TextureAllocator> _shown = [];
    /// <summary>
    /// Never goes down, so an allocator that isn't returned is lost to the pool for good.
    /// </summary>
    private int _allocatorsCreated;

    /// <summary>
    /// With a maximum of 2, the third caller gets an open handle, which the next return completes.
    /// The uniqueId only matters for a new allocator; an idle one keeps the id it was made with.
    /// </summary>
    public OperationHandle<TextureAllocator> GetAllocator(string uniqueId)
    {
        if (_allocatorsPool.TryDequeue(out var idle))
            return new OperationHandle<TextureAllocator>(idle);
        if (_allocatorsCreated < maxAllocations)
        {
            _allocatorsCreated++;
            return new OperationHandle<TextureAllocator>(
                TextureAllocator.CreateAllocator(textureVersionProvider, atlasCellWidth, atlasCellHeight, textureFormat, uniqueId, out _));
        }
        var handle = new OperationHandle<TextureAllocator>();
        _waitingForAllocator.Enqueue(handle);
        return handle;
    }

    /// <summary>The allocator stays out as long as its picture is shown.</summary>
    public Sprite Show(TextureAllocator allocator)
    {
        var sprite = allocator.GetSpriteUnsafe();
        // The indexer is needed because an allocator gives the same sprite each time it is shown.
        _shown[sprite] = allocator;
        return sprite;
    }

    public void ReturnToPool(Sprite sprite)
    {
        if (_shown.Remove(sprite, out var allocator))
            ReturnToPool(allocator);
    }

    public void ReturnToPool(TextureAllocator allocator)
    {
        // The longest waiting caller is served first. Callers wait only while the pool is empty,
        // so a returned allocator never has to go into both queues.
        if (_waitingForAllocator.TryDequeue(out var next))
            next.Complete(allocator);
        else
            _allocatorsPool.Enqueue(allocator);
    }
}
