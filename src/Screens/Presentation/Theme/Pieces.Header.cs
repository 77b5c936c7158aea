/*
 * Builds the upper part of a popup's panel, either as a painted ground in the colours of a look or
 * as a landscape picture, and also a picture of a hole. The shorter Header overloads fill in the
 * look or the popup's width and end in the one that does the work, which paints through
 * DrawHeader. Both kinds of header are inset by PanelRimWidth, so the panel's rim stays visible
 * around them.
 */
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private const float PanelRimWidth = 12;

    /// <summary>The violet upper part of a popup's panel, for what the popup is about.</summary>
    public static SceneObject Header(float height, params ReadOnlySpan<SceneObject> parts) => Header(Violet, height, parts);

    public static SceneObject Header(Look look, float height, params ReadOnlySpan<SceneObject> parts) => Header(look, PopupWidth, height, parts);

    /// <summary>For a panel of another width.</summary>
    public static SceneObject Header(Look look, float panelWidth, float height, params ReadOnlySpan<SceneObject> parts)
    {
        // The rim is left free on both sides: a panel 900 wide gets a header of 876.
        var width = panelWidth - 2 * PanelRimWidth;
        var header = Group(width, height, parts).Top(PanelRimWidth);
        // The sprite's name holds the look and both sizes, since the drawing depends on all of
        // them.
        header.Add(new Image
        {
            Sprite = Drawn($"header/{look.Name}/{width}/{height}", new Vector2(width, height), 14, canvas => DrawHeader(canvas, look, width, height)),
        });
        return OnGround(look, header);
    }

    /// <summary>A header as wide as the panel, with a picture of a landscape.</summary>
    /// <param name="picture">Its name in content/sprites.</param>
    /// <param name="height">The header's height.</param>
    /// <param name="below">How much of the picture's upper end is cut off.</param>
    /// <param name="parts">The parts that stand in the picture.</param>
    public static SceneObject SceneHeader(string picture, float height, float below, params ReadOnlySpan<SceneObject> parts)
    {
        const float width = PopupWidth - 2 * PanelRimWidth;
        var (sprite, land) = (Picture(picture), new SceneObject(picture, new RectTransform()));
        land.Add(new Image { Sprite = sprite });
        // Scales both sides by the same factor, so the picture fills the width without being
        // distorted. Its height follows from its own proportions and may exceed the header's.
        Placing.RectOf(land).SizeDelta = sprite.Size * (width / sprite.Size.X);
        // Moves the picture up by the part to be cut off; the mask then hides what lies outside
        // the header.
        var scene = Group(width, height, land.Top(-below));
        scene.Add(new Mask { Radius = 60 });
        // The parts stand beside the masked scene and not in it, so they may reach over its edge
        // without being cut.
        return Group(width, height, [scene, .. parts]).Top(PanelRimWidth);
    }

    public static SceneObject HolePicture(float width, float height)
    {
        var hole = Group(width, height);
        hole.Add(new Image
        {
            Sprite = Drawn(
                $"hole/{width}/{height}", new Vector2(width, height), 16,
                canvas => Island.Hole(canvas, width / 2, height / 2, width, height)),
        });
        return hole;
    }

    /// <summary>
    /// Paints from back to front: a blurred shadow, the gradient, slanted stripes, a glow, and at
    /// last a light line along the edge.
    /// </summary>
    private static void DrawHeader(SKCanvas canvas, Look look, float width, float height)
    {
        const float radius = 60;
        canvas.Round(0, 6, width, height + 6, radius, Paints.Blur(look.Depth.Fade(0.4f), 4));
        canvas.Round(
            0, 0, width, height, radius,
            Paints.Down(
                0, height, Color.Lerp(look.Top, look.Bottom, 0.4f),
                Color.Lerp(look.Top, look.Bottom, 0.95f), Color.Lerp(look.Bottom, look.Depth, 0.25f)));
        // The same rounded shape as the ground. Stripes and glow are clipped to it, because they
        // are drawn without regard to the corners.
        using var inside = new SKPathBuilder();
        inside.AddRoundRect(new SKRoundRect(new SKRect(0, 0, width, height), radius));
        using var shape = inside.Detach();
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        // Each stripe leans right by the header's height, so the first must start that far left of
        // the edge to reach the upper left corner. At a height of 300, it runs from -300 at the
        // bottom to 0 at the top. A step of 104 with stripes 44 wide leaves gaps of 60.
        for (var x = -height; x < width; x += 104)
        {
            using var stripe = Paints.Path($"M{x} {height} L{x + height} 0 L{x + height + 44} 0 L{x + 44} {height}Z");
            canvas.Shape(stripe, Paints.Plain(Color.White.Fade(0.05f)));
        }
        canvas.Round(
            0, 0, width, height, 0,
            Paints.Around(width / 2, height * 0.55f, width * 0.42f, Color.White.Fade(0.5f), Color.White.Fade(0.16f), Color.White.Fade(0)));
        // Ends the clipping before the edge line is drawn. That line lies 4 inside, and its radius
        // is 4 smaller, so it runs parallel to the corners.
        canvas.Restore();
        canvas.Round(4, 4, width - 4, height - 4, radius - 4, Paints.DownLine(5, 0, height, Color.White.Fade(0.5f), Color.White.Fade(0.14f)));
    }
}
