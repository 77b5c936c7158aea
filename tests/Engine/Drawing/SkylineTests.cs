/*
 * Packs random rectangles into a page and checks that none overlap and that at least 80 % is
 * filled.
 */
using Nelvora.Engine.Drawing;

namespace Nelvora.Engine.Tests.Drawing;

public sealed class SkylineTests
{
    [Fact]
    public void PicturesFillThePageWithoutTouchingEachOther()
    {
        const int size = 512;
        var (skyline, random) = (new Skyline(size, 2), new Random(7));
        var taken = new bool[size, size];
        var area = 0;
        for (var tries = 0; tries < 2000; tries++)
        {
            var (width, height) = (random.Next(4, 60), random.Next(4, 60));
            var (x, y) = skyline.Place(width, height);
            // A negative y means that this size found no room. A smaller one may still fit, so the
            // tries go on.
            if (y < 0)
                continue;
            area += width * height;
            for (var i = 0; i < width * height; i++)
            {
                Assert.False(taken[x + i % width, y + i / width]);
                taken[x + i % width, y + i / width] = true;
            }
        }
        Assert.InRange(area / (float)(size * size), 0.8f, 1);
    }
}
