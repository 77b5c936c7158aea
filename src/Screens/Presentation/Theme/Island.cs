using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Scenes;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>What grows on an island, and in which colours; and over which land it floats.</summary>
public sealed record IslandLook(string Name, string[] Ground, string[] Edge, string[] Rock, string Ring, string RingRim, Action<SKCanvas, Vector2, float> Plant, string[] Flowers)
{
    /// <summary>That of an area, by the name of its scenery.</summary>
    public static IslandLook Of(string scenery) => Array.Find([Beach, ToyTown, Winter], look => look.Name == scenery) ?? Garden;

    /// <summary>Of the shadows on its ground.</summary>
    public string Shadow { get; init; } = "14521C";

    /// <summary>Of what lies in its rock.</summary>
    public (string Stones, string Layers) Veins { get; init; } = ("F3C69A", "5E2B73");

    /// <summary>From top to bottom.</summary>
    public string[] Sky { get; init; } = [];

    /// <summary>Without one it floats over green hills.</summary>
    public Action<SKCanvas, Vector2>? Land { get; init; }
    public Func<SceneObject>? Falling { get; init; }

    /// <summary>Hangs over its edge.</summary>
    public Action<SKCanvas>? Overhang { get; init; }

    public static IslandLook Garden { get; } = new("sunnyGarden", ["B4EE6B", "7BD84B", "52C33B"], ["4DB43A", "1F7F2C"], ["C98A5E", "A55F63", "7C3F86"],
        "FBE0A0", "DDB35F", Island.Bush, ["FFFFFF", "FFD84A", "FF86B8"]);

    /// <summary>The ring is water here.</summary>
    public static IslandLook Beach { get; } = new("candyBeach", ["FFF3C4", "FBDD96", "F3C670"], ["E3AC5C", "B37A3C"], ["E8A97E", "C4767A", "8C4A92"],
        "8FF0F4", "FFFFFF", Island.Palm, ["FF8FAB", "FFFFFF", "FFB25B"])
    { Shadow = "7A4A1E", Sky = ["2F6BE0", "4AA0F4", "7FD2FA", "C4F2F4", "FFF4D8"], Land = Lands.Beach };

    public static IslandLook ToyTown { get; } = new("toyTown", ["E2D2FF", "BFA2FF", "9E7DF2"], ["7D57EE", "4B2FB0"], ["8FB6F5", "5E78D8", "3F3F9F"],
        "FFE27A", "F0A93A", Island.Blocks, ["FFFFFF", "6FD6FF", "FF86B8"])
    { Shadow = "33208A", Sky = ["3A2CC0", "6A55EE", "9E86FF", "D3BBFF", "FFE0F2"], Land = Lands.ToyTown };

    /// <summary>The ring is ice here.</summary>
    public static IslandLook Winter { get; } = new("deepWinter", ["FFFFFF", "E6F4FF", "C6E3FA"], ["9CCBEE", "5B93CC"], ["A9B7DC", "7F8BC0", "4E5796"],
        "B8ECFF", "FFFFFF", Island.Firs, [])
    {
        Shadow = "2F5BA8",
        Veins = ("DCE8FF", "3A3F86"),
        Sky = ["2A3CC2", "3F6BE6", "6CA4F6", "A4CFFF", "DCEBFF", "F6F6FF"],
        Land = Lands.Winter,
        Falling = Pieces.Snowfall,
        Overhang = Island.Drifts,
    };
}

/// <summary>The floating island of the lobby, 800 wide, with the hole in its middle.</summary>
public static class Island
{
    public const float Width = 800, Height = 560;

    public static void Draw(SKCanvas canvas, IslandLook look)
    {
        canvas.Oval(400, 470, 560, 90, Paints.Blur(Color.Hex("1B3A9C").Fade(0.35f), 26));
        Rock(canvas, look);
        Ground(canvas, look);
        canvas.Oval(400, 198, 356, 166, Paints.Blur(Color.Hex(look.Shadow).Fade(0.45f), 7));
        Hole(canvas, 400, 190, 330, 142);
        Plants(canvas, look);
    }

    /// <summary>Purple depths with a shining rim, as wide as is wanted.</summary>
    public static void Hole(SKCanvas canvas, float x, float y, float width, float height)
    {
        canvas.Oval(x, y, width, height, Paints.Down(y - height / 2, y + height / 2, Color.White, Color.Hex("BFD0FF")));
        using var inside = new SKPathBuilder();
        inside.AddOval(new SKRect(x - width / 2 + 15, y - height / 2 + 10, x + width / 2 - 15, y + height / 2 - 9));
        using var path = inside.Detach();
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        var depth = 0f;
        foreach (var color in (string[])["A481FF", "7B52E8", "5A34C4", "3C1F93", "1E0E55"])
        {
            canvas.Oval(x, y + depth * height, width * (1 - depth * 0.24f), height, Paints.Plain(Color.Hex(color)));
            depth += 0.145f;
        }
        canvas.Oval(x, y + height * 0.62f, width * 0.8f, height * 0.7f, Paints.Blur(Color.Hex("0D0530"), 12));
        canvas.Restore();
    }

    private static void Rock(SKCanvas canvas, IslandLook look)
    {
        using var rock = Paints.Path($"M8 205 C14 300 62 372 150 420 C188 440 212 438 244 452 C288 474 322 472 350 482 C378 494 424 494 452 482 C480 472 514 474 558 452 C590 438 614 440 652 420 C740 372 786 300 792 205Z");
        canvas.Shape(rock, Paints.Down(230, 491, Colors(look.Rock)));
        canvas.Save();
        canvas.ClipPath(rock, antialias: true);
        using var layer = Paints.Path($"M0 330 C120 420 240 392 400 430 C560 396 690 420 800 330 L800 372 C690 458 560 436 400 470 C240 436 120 458 0 372Z");
        canvas.Shape(layer, Paints.Plain(Color.Hex(look.Veins.Layers).Fade(0.16f)));
        foreach (var (x, y, width, height) in ((float, float, float, float)[])[(150, 340, 110, 34), (590, 376, 150, 50), (330, 436, 120, 40), (700, 318, 70, 24), (452, 462, 60, 20)])
        {
            canvas.Oval(x, y + 5, width, height, Paints.Plain(Color.Hex(look.Veins.Layers).Fade(0.25f)));
            canvas.Oval(x, y, width, height, Paints.Plain(Color.Hex(look.Veins.Stones).Fade(0.5f)));
        }
        canvas.Oval(400, 215, 800, 400, Paints.Blur(Color.Hex("4A1E3C").Fade(0.4f), 16));
        canvas.Restore();
    }

    private static void Ground(SKCanvas canvas, IslandLook look)
    {
        canvas.Oval(400, 212, 800, 382, Paints.Down(200, 400, Colors(look.Edge)));
        look.Overhang?.Invoke(canvas);
        canvas.Oval(400, 190, 800, 380, Paints.Down(0, 380, Colors(look.Ground)));
        canvas.Oval(400, 190, 772, 356, Paints.Line(Color.White.Fade(0.42f), 7));
        canvas.Oval(400, 192, 552, 248, Paints.Line(Color.Hex(look.RingRim).Fade(0.55f), 30));
        canvas.Oval(400, 189, 552, 248, Paints.Line(Color.Hex(look.Ring), 24));
        canvas.Oval(400, 190, 470, 208, Paints.Plain(Color.White.Fade(0.07f)));
    }

    private static void Plants(SKCanvas canvas, IslandLook look)
    {
        foreach (var (x, y, kind) in ((float, float, int)[])[(322, 40, 0), (655, 124, 1), (636, 258, 2), (506, 318, 0), (288, 308, 1), (150, 236, 2), (92, 150, 0), (472, 30, 2), (236, 92, 1)])
        {
            if (look.Flowers.Length > 0)
                Flower(canvas, x, y, look.Flowers[kind], look.Shadow);
            else
                Lump(canvas, x, y);
        }
        foreach (var (x, y, scale) in ((float, float, float)[])[(98, 208, 1), (716, 214, 1.1f)])
            look.Plant(canvas, new Vector2(x, y), scale);
    }

    private static void Lump(SKCanvas canvas, float x, float y)
    {
        canvas.Oval(x, y + 4, 40, 12, Paints.Plain(Color.Hex("8DBEE8").Fade(0.4f)));
        canvas.Oval(x, y, 34, 15, Paints.Plain(Color.White));
    }

    private static void Flower(SKCanvas canvas, float x, float y, string color, string shadow)
    {
        canvas.Oval(x, y + 9, 26, 8, Paints.Plain(Color.Hex(shadow).Fade(0.25f)));
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            canvas.Oval(x + 7.5f * sin, y - 6 * cos, 11, 10, Paints.Plain(Color.Hex(color)));
        }
        canvas.Oval(x, y, 9, 8, Paints.Plain(Color.Hex(color == "FFD84A" ? "FF9F1C" : "FFC928")));
    }

    /// <summary>Snow in soft lumps.</summary>
    public static void Drifts(SKCanvas canvas)
    {
        const float end = MathF.PI - 0.12f;
        var random = new Random(3);
        using var lumps = new SKPathBuilder();
        lumps.MoveTo(At(0.12f, -6));
        for (var from = 0.12f; from < end - 0.04f;)
        {
            var to = MathF.Min(from + 0.13f + random.NextSingle() * 0.11f, end);
            var deep = (12 + random.NextSingle() * 22) * MathF.Sqrt(MathF.Sin((from + to) / 2));
            var (left, right, low) = (At(from, 3), At(to, 3), At((from + to) / 2, deep));
            lumps.LineTo(left);
            lumps.CubicTo(new(left.X + (low.X - left.X) * 0.1f, low.Y + 4), new(right.X + (low.X - right.X) * 0.1f, low.Y + 4), right);
            from = to;
        }
        lumps.LineTo(400, 190);
        lumps.Close();
        using var path = lumps.Detach();
        canvas.Save();
        canvas.Translate(0, 5);
        canvas.Shape(path, Paints.Plain(Color.Hex("4F86C6").Fade(0.35f)));
        canvas.Restore();
        canvas.Shape(path, Paints.Down(300, 410, Color.Hex("F4FAFF"), Color.Hex("D9EBFD")));

        static SKPoint At(float angle, float down) => new(400 + 400 * MathF.Cos(angle), 190 + 190 * MathF.Sin(angle) + down);
    }

    /// <summary>A tall one behind a small one, towards the island's middle.</summary>
    public static void Firs(SKCanvas canvas, Vector2 at, float scale)
    {
        var inwards = at.X < Width / 2 ? 1 : -1;
        Fir.Draw(canvas, at.X + 14 * inwards, at.Y - 36, 0.45f * scale);
        Fir.Draw(canvas, at.X - 24 * inwards, at.Y, 0.34f * scale);
    }

    public static void Bush(SKCanvas canvas, Vector2 at, float scale)
    {
        Shade(canvas, at, scale, 104);
        foreach (var (x, y, side) in ((float, float, float)[])[(-26, 2, 46), (26, 3, 44), (0, -10, 58)])
        {
            var (middle, top) = (at + new Vector2(x, y) * scale, at.Y + (y - side / 2) * scale);
            canvas.Oval(middle.X, middle.Y, side * scale, side * scale, Paints.Down(top, top + side * scale, Color.Hex("8FE45F"), Color.Hex("34A23C")));
        }
    }

    public static void Palm(SKCanvas canvas, Vector2 at, float scale)
    {
        Shade(canvas, at, scale, 90);
        PalmTree(canvas, at, scale);
    }

    internal static void PalmTree(SKCanvas canvas, Vector2 at, float scale)
    {
        using var trunk = Paints.Path($"M-7 16 C-4 -14 0 -44 12 -70 L22 -66 C12 -40 9 -12 9 16Z");
        using var leaf = Paints.Path($"M0 0 C14 -22 46 -24 66 4 C46 -6 22 -4 0 0Z");
        canvas.Save();
        canvas.Translate(at.X, at.Y);
        canvas.Scale(scale);
        canvas.Shape(trunk, Paints.Down(-70, 16, Color.Hex("D69A5C"), Color.Hex("8A5A3A")));
        canvas.Translate(17, -68);
        foreach (var (turn, side) in ((float, float)[])[(-8, 1), (8, -1), (34, 1), (-34, -1), (-52, 1), (52, -1)])
        {
            canvas.Save();
            canvas.RotateDegrees(turn);
            canvas.Scale(side, 1);
            canvas.Shape(leaf, Paints.Down(-24, 6, Color.Hex("8FE45F"), Color.Hex("2B9A48")));
            canvas.Restore();
        }
        canvas.Oval(-5, 5, 13, 13, Paints.Plain(Color.Hex("8A5A3A")));
        canvas.Oval(7, 6, 13, 13, Paints.Plain(Color.Hex("A56B42")));
        canvas.Restore();
    }

    /// <summary>Building blocks, left where somebody played.</summary>
    public static void Blocks(SKCanvas canvas, Vector2 at, float scale)
    {
        Shade(canvas, at, scale, 110);
        foreach (var (x, y, top, bottom) in ((float, float, string, string)[])[(-56, -50, "FF9384", "D93A4B"), (0, -50, "6FD6FF", "1B6BCB"), (-28, -98, "FFE062", "F08F1C")])
        {
            var (left, up, side) = (at.X + x * scale, at.Y + y * scale, 50 * scale);
            canvas.Round(left, up, left + side, up + side, 8 * scale, Paints.Down(up, up + side, Color.Hex(top), Color.Hex(bottom)));
            canvas.Oval(left + side / 2, up + side / 2, side * 0.42f, side * 0.42f, Paints.Plain(Color.White.Fade(0.55f)));
        }
    }

    private static void Shade(SKCanvas canvas, Vector2 at, float scale, float width) =>
        canvas.Oval(at.X, at.Y + 20 * scale, width * scale, 20 * scale, Paints.Blur(Color.Hex("14521C").Fade(0.4f), 5));

    private static Color[] Colors(string[] colors) => [.. colors.Select(Color.Hex)];
}
