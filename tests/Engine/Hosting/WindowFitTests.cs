/*
 * Checks the window size chosen for a wanted size of 450 by 975 on several screens.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Tests.Hosting;

public class WindowFitTests
{
    /// <summary>
    /// The ratio is kept: a height of 678 gives 678 * 450 / 975 = 312.9, so 313. On the 3840 by
    /// 2160 screen, only the graphics card lets the window outgrow 450 by 975.
    /// </summary>
    [Theory]
    [InlineData(1366, 768, 1, false, 313, 678)]
    [InlineData(1920, 1080, 1, true, 450, 975)]
    [InlineData(1920, 1080, 1.5, true, 436, 945)]
    [InlineData(3840, 2160, 2, true, 897, 1944)]
    [InlineData(3840, 2160, 2, false, 450, 975)]
    [InlineData(768, 1366, 1, true, 567, 1229)]
    [InlineData(450, 975, 1, true, 450, 975)]
    public void TheWindowAndItsTitleFitTheScreen(int width, int height, float zoom, bool hasGraphicsCard, int expectedWidth, int expectedHeight) =>
        Assert.Equal(
            new Vector2(expectedWidth, expectedHeight),
            WindowFit.On(new Vector2(width, height), new Vector2(450, 975), zoom, hasGraphicsCard));
}
