using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>What flies and floats on the way up.</summary>
internal static class TripArt
{
    public const float CloudWidth = 800, CloudHeight = 230;

    /// <summary>Where somebody stands on a cloud, seen from its upper edge.</summary>
    public const float CloudGround = 64;

    /// <summary>It hangs on the end of its string.</summary>
    public static SceneObject Balloon(Look look, float width) => Drawn($"balloon {look.Name}", width, width * 2.1f, new(120, 252), canvas =>
    {
        using var cord = Paints.Path($"M60 140 C54 176 68 206 60 250");
        canvas.Shape(cord, Paints.Line(Color.Hex("5566C8"), 4));
        using var skin = Paints.Path($"M60 6 C92 6 114 32 113 64 C112 98 84 122 68 136 L60 142 L52 136 C36 122 8 98 7 64 C6 32 28 6 60 6Z");
        canvas.Shape(skin, Paints.Down(6, 142, look.Top, look.Bottom, look.Depth));
        using var knot = Paints.Path($"M60 138 L49 152 L71 152Z");
        canvas.Shape(knot, Paints.Plain(look.Depth));
        canvas.Save();
        canvas.ClipPath(skin, antialias: true);
        canvas.Oval(104, 96, 70, 120, Paints.Blur(look.Rim.Fade(0.3f), 12));
        canvas.Restore();
        canvas.Save();
        canvas.RotateDegrees(24, 36, 40);
        canvas.Oval(36, 42, 20, 40, Paints.Plain(Color.White.Fade(0.75f)));
        canvas.Restore();
        canvas.Shape(skin, Paints.Line(look.Rim.Fade(0.85f), 5));
    });

    public static SceneObject Cloud(float width = CloudWidth, float alpha = 1) => Drawn("cloud", width, width / CloudWidth * CloudHeight, new(CloudWidth, CloudHeight), static canvas =>
    {
        (float X, float Y, float Width, float Height)[] puffs =
            [(120, 128, 200, 120), (240, 100, 230, 140), (400, 112, 300, 130), (560, 98, 240, 136), (680, 128, 200, 118), (300, 150, 320, 110), (500, 152, 320, 112)];
        foreach (var (x, y, width, height) in puffs)
            canvas.Oval(x, y + 26, width, height, Paints.Blur(Color.Hex("2F55B8").Fade(0.28f), 12));
        foreach (var (x, y, width, height) in puffs)
            canvas.Oval(x, y + 12, width, height, Paints.Down(y - height / 2, y + height / 2, Color.Hex("DCEBFF"), Color.Hex("A9BFF2")));
        foreach (var (x, y, width, height) in puffs)
            canvas.Oval(x, y, width, height * 0.92f, Paints.Down(y - height / 2, y + height / 2, Color.White, Color.Hex("E6F1FF")));
    }, alpha);

    /// <summary>The meadow where every trip begins.</summary>
    public static SceneObject Meadow(float width, float height) => Drawn("meadow", width, height, new(width, height), canvas =>
    {
        canvas.Oval(width * 0.2f, height * 0.95f, width * 0.9f, height * 1.3f, Paints.Down(height * 0.3f, height, Color.Hex("A4EC8A"), Color.Hex("4FC35E")));
        canvas.Oval(width * 0.72f, height * 1.05f, width * 1.1f, height * 1.5f, Paints.Down(height * 0.3f, height, Color.Hex("B4EE6B"), Color.Hex("43B552")));
        foreach (var (x, y, color) in ((float, float, string)[])[(0.1f, 0.62f, "FFFFFF"), (0.2f, 0.8f, "FFD84A"), (0.34f, 0.7f, "FF86B8"), (0.66f, 0.62f, "FFFFFF"), (0.8f, 0.75f, "FFD84A"), (0.92f, 0.6f, "FF86B8"), (0.56f, 0.86f, "FFFFFF")])
        {
            for (var i = 0; i < 5; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
                canvas.Oval(x * width + 8 * sin, y * height - 7 * cos, 12, 11, Paints.Plain(Color.Hex(color)));
            }
            canvas.Oval(x * width, y * height, 9, 8, Paints.Plain(Color.Hex("FF9F1C")));
        }
    });

    /// <summary>From the morning down at the meadow up to the first stars.</summary>
    public static SceneObject Sky(float width, float height)
    {
        var sky = Group(width, height);
        sky.Add(new Painting(static (canvas, size) =>
        {
            var (width, height) = (size.X, size.Y);
            canvas.Round(0, 0, width, height, 0, Paints.Down(0, height, Color.Hex("2A1690"), Color.Hex("4B35D0"), Color.Hex("4E86F6"), Color.Hex("74BBFF"), Color.Hex("BDEBFF"), Color.Hex("FFF3D6")));
            for (var i = 0; i < 46; i++)
            {
                // No two alike, and fewer the lower.
                var (x, y, side) = (i * 211 % 97 / 97f * width, i * i * 17 % 89 / 89f * height * 0.3f, 3 + i * 7 % 5);
                canvas.Oval(x, y, side, side, Paints.Plain(Color.White.Fade(0.9f - y / height * 2.6f)));
            }
            canvas.Oval(width * 0.8f, height * 0.07f, 110, 110, Paints.Plain(Color.Hex("FFF1B0")));
            canvas.Oval(width * 0.8f + 26, height * 0.07f - 14, 92, 92, Paints.Plain(Color.Hex("341FA6")));
        }));
        return sky;
    }

    private static SceneObject Drawn(string name, float width, float height, Vector2 size, Action<SKCanvas> draw, float alpha = 1)
    {
        var part = Group(width, height);
        part.Add(new Image { Sprite = GameHost.Current.Part<SpriteAtlas>().Bake($"balloonTrip/{name}", size, 30, default, draw), Tint = Color.White.Fade(alpha) });
        return part;
    }
}
