using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Tests.Drawing;

public class SpriteAtlasTests
{
    [Theory]
    [InlineData(600, 4)]
    [InlineData(4, 300)]
    [InlineData(100, 0.001f)]
    public void APictureOfAnySizeIsBakedOnceAsLargeAsItMay(float size, float scale)
    {
        using var host = new GameHost();
        var atlas = host.Part<SpriteAtlas>();
        var sky = atlas.Bake("sky", new Vector2(size), 0, default, _ => { });
        var image = atlas.ImageOf(sky, scale);
        Assert.Same(image, atlas.ImageOf(sky, scale));
        Assert.True(image.Pixels.X < 1000);
    }
}
