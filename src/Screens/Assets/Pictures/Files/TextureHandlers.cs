/*
 * Loads picture files into new textures, one for each file. Both handlers read and unpack on a
 * worker thread into LoadedPixels, and make the texture only after that await.
 * RemoteTextureHandler returns the whole texture and leaves it to the caller, while
 * RemoteSpriteHandler cuts out the rectangle named in the header and keeps the texture until the
 * sprite is released. They share ReadPixels.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using RemoteSprites.Scripts.Runtime;
using RemoteSprites.Scripts.Runtime.Textures;

namespace Sprites;

/// <summary>The header of a picture file of version 3.</summary>
public readonly record struct CustomSpriteData(
    int Width, int Height, int MipmapCount, float PixelsPerUnit, int TextureFormat, Vector2 Pivot, Rect Rect);

/// <summary>A file's pixels, ready for the graphics memory.</summary>
internal sealed record LoadedPixels(CustomSpriteData Data, PictureVersions Versions)
{
    /// <summary>Must happen on the game's thread.</summary>
    public RenderPicture ToTexture() => new(Versions);
}

/// <summary>Loads texture files of any version, each into a texture of its own.</summary>
public sealed class RemoteTextureHandler(TextureVersionProvider versionProvider, int textureFormat)
{
    /// <summary>
    /// Files of version 1 contain no size, so both sides are fixed here.
    /// </summary>
    private const int SideOfFirstVersion = 256;

    public OperationHandle<RenderPicture> LoadTexture(string path)
    {
        var handle = new OperationHandle<RenderPicture>();
        handle.CompleteWith(Load(path)).Forget();
        return handle;
    }

    private async Task<RenderPicture> Load(string path) => (await Task.Run(() => Read(path))).ToTexture();

    private LoadedPixels Read(string path)
    {
        using var file = File.OpenRead(path);
        var version = ReadWriteBufferUtilities.ReadInt32(file);
        // Called only for its exception when no handler is registered. The switch does the
        // reading, so a handler added for another number passes here and still needs a case below.
        _ = versionProvider.HandlerOf(version);
        var data = version switch
        {
            1 => Plain(SideOfFirstVersion, SideOfFirstVersion),
            2 => Plain(ReadWriteBufferUtilities.ReadUInt16(file), ReadWriteBufferUtilities.ReadUInt16(file)),
            3 => ReadWriteBufferUtilities.ReadCustomSpriteData(file),
            _ => throw new NotSupportedException($"version ${version} isn't supported"),
        };
        return RemoteSpriteHandler.ReadPixels(file, data);
    }

    /// <summary>
    /// ReadPixels uses only the size, the mipmap count and the format; the other values just fill
    /// the record.
    /// </summary>
    private CustomSpriteData Plain(int width, int height) =>
        new(width, height, MipmapCount: 1, PixelsPerUnit: 100, textureFormat, Pivot: default, Rect: default);
}

/// <summary>Loads files of the third version as pictures. Each has a texture of its own, which ends with it.</summary>
public sealed class RemoteSpriteHandler
{
    private readonly Dictionary<Sprite, RenderPicture> _textures = [];

    public OperationHandle<Sprite> LoadSprite(string path)
    {
        var handle = new OperationHandle<Sprite>();
        handle.CompleteWith(ImportSprite(path)).Forget();
        return handle;
    }

    /// <summary>
    /// A sprite that is unknown or already released is ignored, so a texture is disposed once.
    /// </summary>
    public void Release(Sprite sprite)
    {
        if (_textures.Remove(sprite, out var texture))
            texture.Dispose();
    }

    /// <summary>
    /// The stream must stand just behind the header. The array has room for all versions in the
    /// file, but only the largest, which comes first, is passed on: 4 x 4 pixels with 3 versions
    /// unpack to 64 + 16 + 4 = 84 bytes, of which 64 are used.
    /// </summary>
    internal static LoadedPixels ReadPixels(Stream file, CustomSpriteData data)
    {
        var pixels = new byte[PixelFormat.BytesOf(data.Width, data.Height, data.MipmapCount, data.TextureFormat)];
        ReadWriteBufferUtilities.ReadGzip(file, pixels);
        return new LoadedPixels(data, new PictureVersions(data.Width, data.Height, pixels.AsSpan(0, 4 * data.Width * data.Height)));
    }

    private async Task<Sprite> ImportSprite(string path)
    {
        var loaded = await Task.Run(() => Read(path));
        var texture = loaded.ToTexture();
        var sprite = texture.Cut($"Remote-{Path.GetFileNameWithoutExtension(path)}", loaded.Data.Rect, loaded.Data.Rect.Height);
        _textures.Add(sprite, texture);
        return sprite;
    }

    private static LoadedPixels Read(string path)
    {
        using var file = File.OpenRead(path);
        if (ReadWriteBufferUtilities.ReadInt32(file) != 3)
            throw new FormatException($"Version for file {path} is not supported");
        // The argument is evaluated first, so the header is read before the pixels.
        var loaded = ReadPixels(file, ReadWriteBufferUtilities.ReadCustomSpriteData(file));
        // In a texture 64 wide, a rectangle that starts at 40 and is 32 wide ends at 72 and is
        // refused, before any texture has been made for it.
        var (rect, size) = (loaded.Data.Rect, new Vector2(loaded.Data.Width, loaded.Data.Height));
        // Written so that what is no number is refused as well.
        if (!(rect is { X: >= 0, Y: >= 0, Width: > 0, Height: > 0 } && rect.Max.X <= size.X && rect.Max.Y <= size.Y))
            throw new FormatException($"the picture in {path} lies outside of its texture");
        return loaded;
    }
}
