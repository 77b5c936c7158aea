using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

/// <summary>The harder the stage, the later the day.</summary>
internal static class StageSky
{
    public static SceneObject Evening() => Lit("FFF3C4", ["F2718F", "FF9A86", "FFC98F", "FFF0C4", "FFE3B8"], ["EFBFD0", "D79CC8"], ["C48FCB", "9A67B5"], ["8A55A8", "6E3F92"]);
    public static SceneObject Moonlight() => Lit("E9FFF6", ["123278", "1E5A9E", "399CBE", "AFEEE2", "8FD9D8"], ["68BDCB", "3F93B2"], ["3788A8", "22648F"], ["1C5781", "123B64"]);

    /// <summary>The sky's colours from above down to the hills, and those of three ridges, the farthest first. The last one lies below the land.</summary>
    /// <param name="disc">The colour of the sun or the moon. It is half behind the hills, or somebody would wait for it to fall.</param>
    private static SceneObject Lit(string disc, string[] sky, params string[][] ridges)
    {
        var light = Group(0, 0).Fill();
        light.Add(new Painting((canvas, size) =>
        {
            canvas.Round(0, 0, size.X, size.Y, 0, Paints.Down(0, size.Y * 0.68f, [.. sky.Select(Color.Hex)]));
            var (x, y, color) = (size.X / 2 + 290, size.Y * 0.565f, Color.Hex(disc));
            canvas.Oval(x, y, 1500, 1500, Paints.Around(x, y, 750, color.Fade(0.8f), color.Fade(0.3f), color.Fade(0)));
            canvas.Oval(x, y, 300, 300, Paints.Down(y - 150, y + 150, Color.White, color));
            Ridge(canvas, size, 0.615f, 210, 0.4f, ridges[0]);
            Ridge(canvas, size, 0.675f, 170, 2.6f, ridges[1]);
            Ridge(canvas, size, 0.86f, 260, 4.4f, ridges[2]);
        }));
        return Clouded(light);
    }

    /// <summary>However wide the window is, its hills have one size.</summary>
    private static void Ridge(SKCanvas canvas, Vector2 size, float crest, float height, float phase, string[] colors)
    {
        const float step = 30;
        using var outline = new SKPathBuilder();
        outline.MoveTo(0, size.Y);
        for (var x = 0f; x < size.X + step; x += step)
        {
            var place = (x - size.X / 2) / 210 + phase;
            outline.LineTo(x, size.Y * crest + height / 2 * (0.7f * MathF.Sin(place) + 0.3f * MathF.Sin(place * 2.3f + 1)));
        }
        outline.LineTo(size.X + step, size.Y);
        outline.Close();
        using var ridge = outline.Detach();
        canvas.Shape(ridge, Paints.Down(size.Y * crest - height / 2, size.Y * (crest + 0.16f), [.. colors.Select(Color.Hex)]));
    }
}
