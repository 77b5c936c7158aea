using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Tests.Drawing;

public class SpriteAtlasTests
{
    [Fact]
    public void APictureTooLargeForThePageIsBakedOnceAsLargeAsItMay()
    {
        using var host = new GameHost();
        var atlas = host.Part<SpriteAtlas>();
        var sky = atlas.Bake("sky", new Vector2(600), 0, default, _ => { });
        var image = atlas.ImageOf(sky, 4);
        Assert.Same(image, atlas.ImageOf(sky, 4));
        Assert.True(image.Pixels.X < 1000);
    }
}
