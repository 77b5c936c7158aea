/*
 * Renders small drawings through PictureFile.Read and looks at their pixels. One test checks that
 * the middle of a gradient keeps its colour or its transparency, the other that an outline
 * inherited from a group gives the same image as one set on the shape.
 */
using Nelvora.Engine.Drawing;
using SkiaSharp;

namespace Nelvora.Engine.Tests.Drawing;

public sealed class SoftLightTests
{
    [Theory]
    // The gleam on a golden cup.
    [InlineData("#B06A10", "#FFF3B0", "#C07818", 1)]
    // A hole, which is darkest at its upper rim.
    [InlineData("#1A0F45", "#55399A", "#8F63EA", 1)]
    // Glass.
    [InlineData("#FF9FB8", "#F07A98", "#D05578", 0)]
    public void LightThatADrawingAlreadyHasStays(string top, string middle, string bottom, int opacity)
    {
        // The gradient runs downwards, so its middle stop lies at y = 50, the centre of the
        // rectangle and the pixel read below. With an opacity of 0 only that stop becomes
        // transparent.
        var (_, draw) = PictureFile.Read("thing", $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
              <linearGradient id="a" x2="0" y2="1"><stop offset="0" stop-color="{top}"/><stop offset="0.5" stop-color="{middle}"{(opacity == 1 ? "" : " stop-opacity=\"0\"")}/><stop offset="1" stop-color="{bottom}"/></linearGradient>
              <rect x="10" y="10" width="80" height="80" fill="url(#a)" stroke="#100020" stroke-width="6"/>
            </svg>
            """, 100);
        using var pixels = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(pixels);
        draw(canvas);
        canvas.Flush();
        var (seen, drawn) = (pixels.GetPixel(50, 50), SKColor.Parse(middle));
        Assert.InRange(seen.Alpha, 255 * opacity - 6, 255 * opacity + 6);
        // A transparent pixel has no meaningful colour, so there only the alpha above counts.
        // Otherwise the three channels together may be off by 11.
        Assert.True(
            opacity == 0 || Math.Abs(seen.Red - drawn.Red) + Math.Abs(seen.Green - drawn.Green) + Math.Abs(seen.Blue - drawn.Blue) < 12,
            $"{drawn} became {seen}");
    }

    [Fact]
    public void AnOutlineOfAGroupLooksLikeThatOfEachShape()
    {
        const string Outline = "stroke=\"#100020\" stroke-width=\"12\"";
        Assert.Equal(Draw("", Outline), Draw(Outline, ""));

        static SKColor[] Draw(string group, string shape)
        {
            // The inner group has no attributes, so an outline set on the outer one has to pass
            // through two levels.
            var (_, draw) = PictureFile.Read("thing", $"""
                <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><g {group}><g><rect x="10" y="10" width="80" height="80" fill="#F07A98" {shape}/></g></g></svg>
                """, 100);
            using var pixels = new SKBitmap(100, 100);
            using var canvas = new SKCanvas(pixels);
            draw(canvas);
            canvas.Flush();
            return pixels.Pixels;
        }
    }
}
