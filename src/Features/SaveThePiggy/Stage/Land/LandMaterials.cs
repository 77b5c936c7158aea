using Nelvora.Engine;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Drawing;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;

internal static class LandMaterials
{
    public static readonly LineCoat Rim = new(16, Color.Hex("5A2B4E"));

    /// <summary>Inside the rim, where it shines.</summary>
    public static readonly LineCoat Light = new(10, Color.Hex("D99BA0"), new(0, 12));

    public static readonly LandMaterial Earth = new(256, 2, static canvas =>
    {
        canvas.Clear(Color.Hex("B8746A").Sk());
        foreach (var (x, y, width, height) in ((float, float, float, float)[])[
            (60, 52, 74, 26), (188, 112, 92, 30), (78, 186, 58, 22), (210, 222, 44, 16)])
        {
            canvas.Oval(x, y + 5, width, height, Paints.Plain(Color.Hex("7C3F66").Fade(0.35f)));
            canvas.Oval(x, y, width, height, Paints.Plain(Color.Hex("E0A98C").Fade(0.75f)));
        }
    });

    /// <summary>The grass on the far edge of a pit.</summary>
    public static readonly LineCoat[] FarGrass = [new(30, Color.Hex("1F6B2C")), new(18, Color.Hex("55B14C"))];

    /// <summary>A wall in the shadow of the land in front of it.</summary>
    public static readonly LandMaterial Wall = new(256, 2, static canvas =>
    {
        canvas.Clear(Color.Hex("7E4668").Sk());
        foreach (var (x, y, width, height) in ((float, float, float, float)[])[(70, 60, 80, 28), (190, 130, 90, 30), (80, 200, 64, 24)])
            canvas.Oval(x, y, width, height, Paints.Plain(Color.Hex("6B3A60")));
    });

    /// <summary>As high as the stage. The deeper the land, the darker it is.</summary>
    public static readonly LandMaterial Depth = new(256, 2 * SaveThePiggyStageCamera.Height, static canvas =>
        canvas.Round(0, 128, 256, 256, 0, Paints.Down(134, 196, Violet(0.85f), Violet(0.4f), Violet(0))));

    public static LandMaterial[] Soil => [Earth, Depth];

    /// <summary>Stripes that go on over the edge.</summary>
    public static readonly LandMaterial Forbidden = new(64, 0.5f, static canvas =>
    {
        canvas.Clear(Color.Hex("FF3B4E").Fade(0.2f).Sk());
        for (var x = -64; x <= 64; x += 32)
        {
            using var stripe = Paints.Path($"M{x} 64 L{x + 64} 0 H{x + 78} L{x + 14} 64Z");
            canvas.Shape(stripe, Paints.Plain(Color.Hex("FF3B4E").Fade(0.4f)));
        }
    });

    private static Color Violet(float alpha) => Color.Hex("6B3A93").Fade(alpha);
}
