using Nelvora.Engine.Drawing;

namespace Nelvora.Engine.Tests.Drawing;

public sealed class PictureVersionsTests
{
    [Theory]
    [InlineData(2, 2, new[] { 0, 4, 8, 12 }, new[] { 6 })]
    // What is only one pixel wide is halved in its height.
    [InlineData(1, 4, new[] { 2, 4, 10, 20 }, new[] { 3, 15, 9 })]
    // The last column of an odd width has no neighbour, and is left out.
    [InlineData(3, 2, new[] { 0, 4, 99, 8, 12, 99 }, new[] { 6 })]
    public void EachVersionIsTheMiddleOfTheOneBefore(int width, int height, int[] picture, int[] smaller)
    {
        var versions = new PictureVersions(width, height, Rgba(picture));
        Assert.Equal(Rgba([.. picture, .. smaller]), versions.Rgba.ToArray());
    }

    private static byte[] Rgba(int[] greys) => [.. greys.SelectMany(static grey => Enumerable.Repeat((byte)grey, 4))];
}
