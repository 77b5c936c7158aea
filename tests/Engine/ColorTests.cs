/*
 * Checks that hex colours are read with or without a # and with optional alpha, while a plus sign
 * or only four digits are refused.
 */
namespace Nelvora.Engine.Tests;

public class ColorTests
{
    [Theory]
    [InlineData("#FF8000", true, 1, 0.5f, 1)]
    [InlineData("FF800080", true, 1, 0.5f, 0.5f)]
    [InlineData("+F8000", false, 0, 0, 0)]
    [InlineData("FF80", false, 0, 0, 0)]
    public void ColoursAreReadFromText(string text, bool valid, float red, float green, float alpha)
    {
        Assert.Equal(valid, Color.TryHex(text, out var color));
        Assert.Equal((red, green, alpha), (color.R, MathF.Round(color.G, 1), MathF.Round(color.A, 1)));
    }
}
