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

    /// <summary>With a screen full of new pictures, none may be missing in its first frame, and finished ones must not be damaged.</summary>
    [Fact]
    public void AFullPageIsEmptiedInTheMiddleOfAFrame()
    {
        using var host = new GameHost();
        var (atlas, drawnBefore) = (host.Part<SpriteAtlas>(), 0);
        atlas.BeforeForgetting = () => drawnBefore++;
        for (var i = 0; i < 9; i++)
            Assert.NotEqual(Vector2.Zero, atlas.ImageOf(atlas.Bake($"sky {i}", new Vector2(900), 0, default, _ => { }), 1).Part.Max);
        Assert.Equal(2, drawnBefore);
    }

    /// <summary>A page that is too small would be emptied again and again.</summary>
    [Fact]
    public void AWindowThatGrowsHasRoomForItsLargerPictures()
    {
        using var host = new GameHost();
        var (atlas, emptied) = (host.Part<SpriteAtlas>(), 0);
        atlas.BeforeForgetting = () => emptied++;
        foreach (var scale in new[] { 0.4f, 0.9f })
        {
            atlas.SetScale(scale);
            for (var i = 0; i < 12; i++)
                atlas.ImageOf(atlas.Bake($"sky {i}", new Vector2(900), 0, default, _ => { }), scale);
        }
        Assert.Equal(0, emptied);
    }
}
