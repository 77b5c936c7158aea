/*
 * Builds the scenery behind the lobby and other screens. The skies are Paintings, whose paint
 * method is given the size to fill. Meadow, ground shadow and frost are instead drawn at a fixed
 * size, baked by the SpriteAtlas under a name and shown as images that take the size of their
 * group.
 */
using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public static SceneObject DaySky() => Scene("sky", Skies.Day);
    public static SceneObject NightSky() => Scene("night", Skies.Night);

    /// <summary>The meadow that floats in the lobby. The hole lies 90 above its middle.</summary>
    public static SceneObject Meadow()
    {
        var island = Group(Island.Width, Island.Height);
        // Island draws its hole at 190 and the middle of 560 is 280, hence the 90 between them;
        // moving the hole there changes what callers must add.
        island.Add(new Image { Sprite = Drawn("island", new Vector2(Island.Width, Island.Height), 40, Island.Draw) });
        return island;
    }

    /// <summary>What a thing throws on the ground it hovers over.</summary>
    public static SceneObject GroundShadow(float width)
    {
        var shadow = Group(width, width * 0.3f);
        // The baked name says nothing of the width, so the drawing is always 100 by 30 and the
        // group stretches it: a width of 250 makes it 75 high.
        shadow.Add(new Image { Sprite = Drawn("groundShadow", new Vector2(100, 30), 20, static canvas => canvas.Oval(50, 15, 96, 26, Paints.Blur(Color.Hex("0E3B1C").Fade(0.42f), 6))) });
        return shadow;
    }

    /// <summary>Ice that grows in from the edges of the screen.</summary>
    public static SceneObject Frost()
    {
        var frost = Group(0, 0).Fill();
        frost.Add(new Image { Sprite = Drawn("frost", new Vector2(200), 0, DrawFrost) });
        return frost;
    }

    private static void DrawFrost(SKCanvas canvas)
    {
        var (clear, thin, thick) = (Color.White.Fade(0), Color.Hex("BFF0FF").Fade(0.4f), Color.Hex("DFF8FF").Fade(0.95f));
        // The radius 142 is just over half the diagonal of the 200 square, so the thickest ice
        // falls in the corners. The repeated clear colour keeps the middle open.
        canvas.Round(0, 0, 200, 200, 0, Paints.Around(100, 100, 142, clear, clear, clear, thin, thick));
    }

    private static SceneObject Scene(string name, Action<SKCanvas, Vector2> paint)
    {
        var scene = Group(0, 0).Fill();
        scene.Name = name;
        scene.Add(new Painting(paint) { RaycastTarget = true });
        return scene;
    }

    private static Sprite Drawn(string name, Vector2 size, float bleed, Action<SKCanvas> draw) =>
        GameHost.Current.Part<SpriteAtlas>().Bake(name, size, bleed, default, draw);
}
