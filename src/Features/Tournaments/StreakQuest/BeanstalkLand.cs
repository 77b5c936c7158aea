using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The garden where a beanstalk grows, and the castle to which it leads. All heights are seen from the middle of the screen.</summary>
internal static class BeanstalkLand
{
    private const float Castle = 616;

    /// <summary>The upper edge of the nearest grass, and the height of the stalk's foot.</summary>
    private const float Lawn = -69, Foot = -977;

    private static readonly Color Grass = Color.Hex("3BAC4C");

    public static SceneObject Sky()
    {
        var sky = LitSky(390, [.. ((string[])["3424B4", "5A48DE", "8878F6", "B9A2FA", "F2C2EC", "FFE2D2"]).Select(Color.Hex)]);
        foreach (var (x, y, width, alpha) in ((float, float, float, float)[])[(0.92f, 0.66f, 330, 0.4f), (0.06f, 0.63f, 330, 0.45f),
            (0.92f, 0.51f, 300, 0.55f), (0.08f, 0.45f, 300, 0.6f), (0.9f, 0.33f, 360, 0.7f), (0.1f, 0.28f, 360, 0.75f)])
            sky.Add(SkyCloud(width, alpha, new Vector2(x, y)));
        return sky;
    }

    /// <summary>The garden, as high as the design. In a higher window, the grass goes on below it.</summary>
    /// <param name="above">How far the nearest grass reaches up from the lower edge.</param>
    public static SceneObject Garden(float above = Lawn)
    {
        const float further = 1000, flowers = 420;
        var below = Group(12000, further).Bottom(above + 4 - further);
        below.Add(new Image { Tint = Grass });
        return Group(
            CanvasRenderer.DesignWidth, CanvasRenderer.DesignHeight, below,
            Landscape("beanLawn", "beanLawn", flowers, above - flowers), Landscape("beanGarden", "beanGardenSide", 560, above))
            .At(0, 0);
    }

    /// <summary>The stalk, from the garden up to the golden leaf.</summary>
    /// <param name="top">The height of its upper end.</param>
    /// <param name="above">The same value as for the garden.</param>
    public static SceneObject Stalk(float top, float above = Lawn)
    {
        const float width = 194;
        var foot = Foot + above - Lawn;
        var stem = Group(width, top - foot).At(0, (top + foot) / 2);
        stem.Add(new Image { Sprite = Picture("beanStem") });
        var soil = Group(210, 60).At(0, foot - 4);
        soil.Add(new Image
        {
            Sprite = GameHost.Current.Part<SpriteAtlas>().Bake("beanSoil", new(210, 60), 4, default, static canvas =>
            {
                using var heap = Paints.Path(
                    $"M4 40 C0 14 30 4 52 14 C70 -2 102 2 114 12 C134 0 164 2 174 16 C196 8 214 24 206 42 C182 62 30 62 4 40Z");
                canvas.Shape(heap, Paints.Down(0, 60, Color.Hex("C8935F"), Color.Hex("A06638")));
                canvas.Oval(58, 38, 30, 14, Paints.Plain(Color.Hex("8A5230").Fade(0.5f)));
                canvas.Oval(146, 42, 24, 11, Paints.Plain(Color.Hex("8A5230").Fade(0.5f)));
            }),
        });
        return Group(0, 0, stem, soil).At(0, 0);
    }

    /// <summary>The castle in the clouds, far above the garden.</summary>
    public static SceneObject CastleInTheClouds() => Group(0, 0,
        Icon("beanCastle", 460).At(0, Castle + 96), Icon("tripCloud", 420).At(-238, Castle - 140),
        Icon("tripCloud", 420).At(238, Castle - 140), Icon("tripCloud", 500).At(0, Castle - 126))
            .At(0, 0);

    /// <summary>The golden leaf and the castle from so near that they fill the screen, over a sea of clouds.</summary>
    public static SceneObject Above(float leaf, float scale)
    {
        const float top = CrocLeaderboardView.Top;
        var castle = Group(0, 0, Stalk(top), CastleInTheClouds(), new CrocStepEntryView(1, new(0, top), default, isTop: true))
            .At(0, leaf - top * scale);
        castle.Transform.LocalScale = new(scale);
        return Group(0, 0, castle, SeaOfClouds()).At(0, 0);
    }

    /// <summary>The clouds below the golden leaf, which hide everything else.</summary>
    public static SceneObject SeaOfClouds() => Group(0, 0,
        Icon("tripCloud", 980).At(-380, -720), Icon("tripCloud", 980).At(390, -760),
        Icon("tripCloud", 1300).At(0, -960), Icon("tripCloud", 1300).At(-420, -1180),
        Icon("tripCloud", 1300).At(430, -1190), Icon("tripCloud", 1300).At(-380, -1410), Icon("tripCloud", 1300).At(440, -1430)).At(0, 0);

    /// <summary>The friends who cheer from the clouds, each in their own rhythm.</summary>
    public static SceneObject Friends()
    {
        return Group(0, 0,
            Friend(Figure(Stance.Cheering.Of("pig"), 300, 0.15f), 360, -365, 0),
            Friend(Figure(Stance.Amazed.Of("tiger"), 300, 0.85f), 360, 365, 0),
            Friend(ArmInArm("koala", "owl", 300, 0.5f), 470, 0, -70))
                .At(0, 0);

        static SceneObject Friend(SceneObject figure, float cloud, float x, float y) =>
            Group(0, 0, figure.At(0, 0), Icon("tripCloud", cloud).At(0, -165)).At(x, y);
    }

    public static SceneObject Curl(float x, float y)
    {
        var curl = Icon("beanCurl", 74).SceneObject.At(x, y);
        curl.Transform.LocalScale = new Vector3(MathF.Sign(x), 1, 1);
        return curl;
    }
}
