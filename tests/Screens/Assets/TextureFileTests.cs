/*
 * Checks the way of a sprite file into a texture and on into the cells of an atlas. Write fills
 * one temporary file with a header and compressed pixels, and each test has it read by a handler,
 * by a lent allocator or as the template of an atlas. Loading goes on only while the host runs, so
 * Until must come before a look at the result. A test that writes the file again does so after the
 * earlier load is done.
 */
using System.IO.Compression;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using RemoteSprites.Scripts.Runtime;
using RemoteSprites.Scripts.Runtime.Atlas;
using RemoteSprites.Scripts.Runtime.Download;
using RemoteSprites.Scripts.Runtime.Textures;
using Sprites;

namespace Nelvora.Game.Tests.Assets;

public sealed class TextureFileTests : IDisposable
{
    private readonly string _file = Path.GetTempFileName();
    private readonly GameHost _host = new();

    public void Dispose()
    {
        _host.Dispose();
        File.Delete(_file);
    }

    /// <summary>
    /// Each failing case changes one value of the valid first one, so the message can be traced to
    /// it. A texture of 2 by 4 pixels in format 4 takes 2 * 4 * 4 = 32 bytes, which makes 33 one
    /// too many. An empty failure text means that loading must succeed.
    /// </summary>
    [Theory]
    [InlineData(3, 2, 4, 32, "")]
    // If there are fewer pixels than the header says, the rest is transparent.
    [InlineData(3, 2, 4, 8, "")]
    [InlineData(3, 2, 4, 33, "Decompressed data overflow: 33 bytes exceeds allocated buffer of 32 bytes.")]
    [InlineData(3, 0, 4, 32, "a texture can't have")]
    [InlineData(3, 100_000, 4, 32, "a texture can't have")]
    [InlineData(3, 2, 48, 32, "the texture format 48 is not known")]
    [InlineData(2, 2, 4, 32, "is not supported")]
    public void AFileFromOutsideIsAPictureOrAFailure(int version, int width, int format, int bytes, string failure)
    {
        Write(version, width, 4, format, bytes);
        var handler = new RemoteSpriteHandler();
        var handle = handler.LoadSprite(_file);
        Until(() => handle.IsDone);
        Assert.Equal(failure.Length == 0, handle.Success);
        // The picture must keep the proportions of the header: 2 / 4 = 0.5.
        if (failure.Length > 0)
            Assert.Contains(failure, handle.Exception!.Message);
        else
            Assert.Equal(0.5f, handle.Result!.Size.X / handle.Result.Size.Y);
    }

    /// <summary>A few textures are shared by any number of pictures. If all are in use, the next picture waits.</summary>
    [Fact]
    public void AllocatorsAreLentOneAfterTheOther()
    {
        Write(3, 2, 4, 4, 32);
        // The pool lends textures of 2 by 4 in format 4, just what the file holds, and has a
        // single one to lend. The first request is therefore served at once and the other two
        // wait.
        var pool = new TextureAllocatorPool(TextureVersionProvider.WithAll(), 2, 4, 4, maxAllocations: 1);
        var first = pool.GetAllocator("test").Result!;
        var (second, third) = (pool.GetAllocator("test"), pool.GetAllocator("test"));
        var loaded = first.LoadTexture(_file);
        Until(() => loaded.IsDone);
        Assert.True(loaded.Success);
        Assert.False(second.IsDone);
        // One return serves one waiting request, in the order of asking, so the third goes on
        // waiting.
        pool.ReturnToPool(pool.Show(first));
        Assert.Equal((true, false), (second.IsDone, third.IsDone));

        // This file is valid in itself, as 4 * 4 * 4 = 64 bytes. It fails only because a lent
        // texture has a fixed size of 2 by 4.
        Write(3, 4, 4, 4, 64);
        var other = second.Result!.LoadTexture(_file);
        Until(() => other.IsDone);
        Assert.EndsWith("Expected (W - 2, H - 4)\nReceived (W - 4, H - 4)", other.Exception!.Message);
    }

    /// <summary>When an atlas is full, the next one is created.</summary>
    [Fact]
    public void AnAtlasGivesItsCellsInOrderAndTakesThemBack()
    {
        // The template has the size that SmallAtlas declares but no pixel data, so it is a fully
        // transparent atlas.
        Write(3, 40, 20, 4, 0);
        var atlases = new RemoteSpriteAtlasCollection(new RemoteSpriteDownloadService(), TextureVersionProvider.WithAll(), new SmallAtlas(_file));
        var sprites = new List<Sprite>();
        // Two pictures fill the first atlas, so the third needs a second one.
        for (var i = 0; i < 3; i++)
        {
            var shown = atlases.Atlas(new RenderPicture(12, 12));
            Until(() => shown.IsDone);
            sprites.Add(shown.Result!);
        }
        Assert.Equal(3, sprites.Distinct().Count());
        // The numbers fit a margin of 8 that is split around each cell: column 1 begins at 1 *
        // (256 + 8) + 8 / 2 = 268, and row 0 at 8 / 2 = 4.
        Assert.Equal(new System.Numerics.Vector2(268, 4), new RemoteSpriteAtlasCell(1, 0, 256, 256, 8).Place);
        atlases.Release(sprites[1]);
        var next = atlases.Atlas(new RenderPicture(12, 12));
        Until(() => next.IsDone);
        // The freed cell in the first atlas is used again, with the same Sprite object, although
        // the second atlas still has room.
        Assert.Same(sprites[1], next.Result);
    }

    /// <summary>Also runs the code that waits for the condition.</summary>
    private void Until(Func<bool> isDone)
    {
        _host.WaitFor(isDone);
        _host.Run(0.1f);
    }

    /// <summary>
    /// The header is five integers followed by seven floats, uncompressed, and then the pixels as
    /// gzip. The order must match what the loader reads. The byte count is independent of the size,
    /// so that tests can write too few or too many.
    /// </summary>
    private void Write(int version, int width, int height, int format, int bytes)
    {
        using var file = new BinaryWriter(File.Create(_file));
        // The array type decides how a number is stored. Width and height are written twice, here
        // as integers and below as floats.
        foreach (var number in (int[])[version, width, height, 1, format])
            file.Write(number);
        foreach (var number in (float[])[100, 1, 2, 0, 0, width, height])
            file.Write(number);
        // Declared last, the gzip stream is disposed first and writes its end while the file is
        // still open.
        using var pixels = new GZipStream(file.BaseStream, CompressionLevel.Fastest);
        pixels.Write(new byte[bytes]);
    }

    /// <summary>An atlas with room for two pictures.</summary>
    private sealed class SmallAtlas(string template) : RemoteSpriteConfigBase
    {
        public override string UniqueId => "small";
        public override string CachePath => "";
        public override string LocalSpritesDirectoryName => "";
        public override string AnalyticsContentType => "";
        public override int AtlasCellWidth => 12;
        public override int AtlasCellHeight => 12;
        public override int AtlasWidth => 40;
        public override int AtlasHeight => 20;
        public override string EmptyAtlasResourcePath => template;
    }
}
