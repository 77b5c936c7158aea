/*
 * Chooses a reader by the version number at the start of a picture file, and fills the pixel array
 * of a texture of fixed size. The caller reads the number, gets the handler from HandlerOf and
 * passes it the stream and the context. The handler reads the rest of its header, has the context
 * compare the size if there is one, and unpacks the pixels into TargetTextureData.
 */
namespace RemoteSprites.Scripts.Runtime.Textures
{
    /// <summary>A texture of a fixed size that files are read into.</summary>
    public sealed class TextureAllocationContext(int textureWidth, int textureHeight, byte[] targetTextureData)
    {
        public int TextureWidth => textureWidth;
        public int TextureHeight => textureHeight;
        public string ResourcePath { get; set; } = "";
        /// <summary>
        /// Handlers write straight into this array, and its length is the limit for what may be
        /// unpacked.
        /// </summary>
        public byte[] TargetTextureData => targetTextureData;

        /// <summary>
        /// The total size alone wouldn't do: 128 x 512 pixels take as many bytes as 256 x 256, but
        /// the rows would be cut in the wrong places.
        /// </summary>
        public void RefuseOtherThan(int width, int height)
        {
            if (width != textureWidth || height != textureHeight)
                throw new InvalidOperationException(
                    $"Texture Allocator - can't allocate texture {ResourcePath} due to size mismatch.\nExpected (W - {textureWidth}, H - {textureHeight})\nReceived (W - {width}, H - {height})");
        }
    }

    public sealed class TextureVersionProvider
    {
        private readonly Dictionary<int, VersionHandlers.TextureVersionHandler> _versionHandlers = [];

        /// <summary>Reads all versions that the game knows; one of <paramref name="more"/> may take the place of one of them.</summary>
        public static TextureVersionProvider WithAll(params ReadOnlySpan<VersionHandlers.TextureVersionHandler> more)
        {
            var provider = new TextureVersionProvider();
            // The order matters: AddHandler overwrites an entry with the same version, so those in
            // more must come last to win.
            foreach (var handler in (VersionHandlers.TextureVersionHandler[])
                [
                    new VersionHandlers.TextureVersionHandlerV1(), new VersionHandlers.TextureVersionHandlerV2(),
                    new VersionHandlers.TextureVersionHandlerV3(), .. more])
                provider.AddHandler(handler);
            return provider;
        }

        public void AddHandler(VersionHandlers.TextureVersionHandler handler) => _versionHandlers[handler.Version] = handler;

        public VersionHandlers.TextureVersionHandler HandlerOf(int version) =>
            _versionHandlers.GetValueOrDefault(version) ?? throw new NotSupportedException($"can't find texture version handler: {version}");
    }
}

namespace RemoteSprites.Scripts.Runtime.Textures.VersionHandlers
{
    /// <summary>Reads what follows the number of its version.</summary>
    public abstract class TextureVersionHandler
    {
        public abstract int Version { get; }
        /// <summary>
        /// Starts just behind the version number and must read its whole header, because unpacking
        /// begins wherever the stream then stands.
        /// </summary>
        public abstract void Read(Stream stream, TextureAllocationContext context);

        protected static void ReadGzipStream(Stream stream, TextureAllocationContext context) =>
            ReadWriteBufferUtilities.ReadGzip(stream, context.TargetTextureData);
    }

    /// <summary>Contains no size, so it fits any texture.</summary>
    public sealed class TextureVersionHandlerV1 : TextureVersionHandler
    {
        public override int Version => 1;
        public override void Read(Stream stream, TextureAllocationContext context) => ReadGzipStream(stream, context);
    }

    public sealed class TextureVersionHandlerV2 : TextureVersionHandler
    {
        public override int Version => 2;

        public override void Read(Stream stream, TextureAllocationContext context)
        {
            // Arguments are evaluated from left to right, so the width is the first number in the
            // file. A wrong size throws before the array is touched.
            context.RefuseOtherThan(ReadWriteBufferUtilities.ReadUInt16(stream), ReadWriteBufferUtilities.ReadUInt16(stream));
            ReadGzipStream(stream, context);
        }
    }

    public sealed class TextureVersionHandlerV3 : TextureVersionHandler
    {
        public override int Version => 3;

        public override void Read(Stream stream, TextureAllocationContext context)
        {
            // Only the size is compared, but all fields have to be read to reach the pixels. If
            // the file unpacks to more than the array holds, as with smaller versions behind a
            // full-size picture in an array made for one, ReadGzip throws.
            var data = ReadWriteBufferUtilities.ReadCustomSpriteData(stream);
            context.RefuseOtherThan(data.Width, data.Height);
            ReadGzipStream(stream, context);
        }
    }
}
