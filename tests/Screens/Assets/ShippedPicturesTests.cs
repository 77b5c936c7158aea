using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Tests.Assets;

public sealed class ShippedPicturesTests
{
    /// <summary>A screen reads only the size of its pictures. Any other mistake in a picture would first be seen by a player.</summary>
    [Fact]
    public void EachCanBeDrawnAndHasTheSizeThatScreensReckonWith()
    {
        using var host = new GameHost();
        var atlas = host.Part<SpriteAtlas>();
        foreach (var file in Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "content", "sprites"), "*.svg"))
        {
            var (name, whole) = (Path.GetFileNameWithoutExtension(file), PictureFile.Read(file, File.ReadAllBytes(file)));
            var reckoned = atlas.Find(name)!;
            Assert.True(MathF.Abs(whole.Size.X / whole.Size.Y - reckoned.Size.X / reckoned.Size.Y) < 0.001f, name);
        }
    }
}
