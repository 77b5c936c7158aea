/*
 * Paints rounded plates, frames and bars in code, as sprites coloured by a Look or by fixed
 * colours. Each member hands SpriteAtlas.Bake a name, a size, the room needed outside that size,
 * the borders to keep unstretched, and a callback that does the painting. The callbacks paint from
 * back to front, so the order of their calls decides what stays visible. Where borders are given,
 * the size leaves a strip between them, and that strip is what stretches.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Faces, cards and panels, drawn once and stretched between their corners.</summary>
public static class Surfaces
{
    /// <summary>
    /// Reach has to hold the shadow as well as its blur: moved down by 14, the shadow leaves 22 of
    /// the 36 for the blur below the plate.
    /// </summary>
    private const float Rim = 5, ShadowBlur = 9, ShadowDown = 14, Reach = 36;

    public static readonly Color Shadow = Color.Hex("140E46").Fade(0.37f);

    /// <summary>
    /// Looked up on every use instead of kept in a field, so it follows the current host. It needs
    /// a running one.
    /// </summary>
    private static SpriteAtlas Atlas => GameHost.Current.Part<SpriteAtlas>();

    /// <summary>A raised surface, of any width.</summary>
    public static Sprite Raised(Look look, float height, float radius, float depth)
    {
        // The borders take radius + 2 on each side, which leaves 4 units to stretch. With a radius
        // of 30 the picture is 68 wide and the borders are 32 each.
        var width = 2 * radius + 8;
        return Atlas.Bake(
            $"raised/{look.Name}/{height}/{radius}", new Vector2(width, height), Reach, new Vector4(radius + 2, 0, radius + 2, 0), canvas =>
            {
                canvas.Round(0, ShadowDown, width, height + ShadowDown, radius, Paints.Blur(Shadow, ShadowBlur));
                canvas.Round(0, 0, width, height, radius, Paints.Plain(look.Rim));
                // Fills everything inside the rim. The face painted next ends higher by depth, and
                // what it leaves uncovered here looks like the side of the raised plate.
                canvas.Round(Rim, Rim, width - Rim, height - Rim, radius - Rim, Paints.Plain(look.Depth));
                Face(canvas, look, width, height - depth, radius);
            });
    }

    /// <summary>
    /// The bottom is that of the face, not of the whole plate: a height of 100 and a depth of 12
    /// give 88, so the face runs from 5 to 83. The radius should be at least 13, or the gloss gets
    /// a negative one.
    /// </summary>
    private static void Face(SKCanvas canvas, Look look, float width, float bottom, float radius)
    {
        canvas.Round(Rim, Rim, width - Rim, bottom - Rim, radius - Rim, Paints.Down(Rim, bottom, look.Top, look.Bottom));
        // The gloss ends a little above the middle of the face. With a bottom of 88 that is 5 + 83
        // * 0.46, about 43.
        var gloss = Rim + (bottom - Rim) * 0.46f;
        canvas.Round(13, 13, width - 13, gloss, radius - 13, Paints.Down(13, gloss, Color.White.Fade(0.30f), Color.White.Fade(0.09f)));
        // A stroke lies half on each side of its path. Being 5 wide, it is moved in by 2.5, so
        // that its outer edge meets the rim and does not cover it.
        const float line = Rim + 2.5f;
        canvas.Round(line, line, width - line, bottom - line, radius - line,
            Paints.DownLine(5, line, line + (bottom - line) * 0.75f, Color.White.Fade(0.67f), Color.White.Fade(0)));
    }

    /// <summary>A flat plate with a light edge.</summary>
    public static Sprite Card(Look look, float radius = 40)
    {
        // With the default radius of 40 the side is 100 and the borders are 44, so 12 units are
        // left to stretch.
        var side = 2 * radius + 20;
        return Atlas.Bake($"card/{look.Name}/{radius}", new Vector2(side), 6, new Vector4(radius + 4), canvas =>
        {
            canvas.Round(0, 3, side, side + 3, radius, Paints.Plain(look.Depth.Fade(0.35f)));
            canvas.Round(0, 0, side, side, radius, Paints.Plain(look.Rim));
            canvas.Round(Rim, Rim, side - Rim, side - Rim, radius - Rim, Paints.Down(Rim, side - Rim, look.Top, look.Bottom));
            canvas.Round(Rim + 2, Rim + 2, side - Rim - 2, side - Rim - 2, radius - Rim - 2,
                Paints.DownLine(4, 0, side, Color.White.Fade(0.9f), Color.White.Fade(0.35f)));
        });
    }

    /// <summary>
    /// Only strokes are painted, so the middle stays transparent and shows what lies behind.
    /// </summary>
    public static Sprite Frame(Look look, float radius)
    {
        var side = 2 * radius + 20;
        return Atlas.Bake($"frame/{look.Name}/{radius}", new Vector2(side), 8, new Vector4(radius + 4), canvas =>
        {
            // Half of the 14 falls outside the square, which the 8 units of room given to Bake
            // must hold. The narrower stroke on top leaves 3 of this one visible on either side.
            canvas.Round(0, 0, side, side, radius, Paints.Line(look.Rim, 14));
            canvas.Round(0, 0, side, side, radius, Paints.DownLine(8, 0, side, look.Top, look.Bottom));
        });
    }

    /// <summary>The ground of a board, with a wooden frame around it.</summary>
    public static Sprite Board(Look ground, float radius)
    {
        const float wood = Pieces.BoardFrame, thickness = 8;
        var side = 2 * radius + 50;
        return Atlas.Bake($"board/{ground.Name}/{radius}", new Vector2(side), wood + Reach, new Vector4(radius + 20), canvas =>
        {
            // Paints the ground's square grown by the given amount on all sides. The radius grows
            // with it, which keeps each ring equally wide round the corners.
            void Around(float by, SKPaint paint, float down = 0) => canvas.Round(-by, down - by, side + by, side + by + down, radius + by, paint);

            Around(wood + 2, Paints.Blur(Color.Hex("2B1040").Fade(0.45f), 9), ShadowDown);
            Around(wood, Paints.Plain(Color.Hex("5C2C12")));
            Around(wood - 4, Paints.Down(-wood, side + wood, Color.Hex("B56F36"), Color.Hex("84481F")));
            // Ends 8 higher than the ring below it, so a strip of darker wood stays visible as the
            // frame's thickness. Around cannot do this, since it grows all sides alike.
            canvas.Round(
                4 - wood, 4 - wood, side + wood - 4, side + wood - 4 - thickness, radius + wood - 4,
                Paints.Down(-wood, side + wood, Color.Hex("FFD79A"), Color.Hex("D08C4A")));
            // The grain runs along each plank.
            Around(wood - 11, Paints.Line(Color.Hex("8A4A1E").Fade(0.28f), 2));
            Around(wood - 16, Paints.Line(Color.Hex("8A4A1E").Fade(0.2f), 2));
            Around(wood - 6.5f, Paints.DownLine(4, -wood, side, Color.White.Fade(0.85f), Color.White.Fade(0.15f)));
            // Covers the wood within it. The ground then hides all but a dark edge 4 wide.
            Around(4, Paints.Plain(Color.Hex("5C2C12")));
            Around(0, Paints.Down(0, side, ground.Top, ground.Bottom));
            // The frame's upper edge throws a shadow on it.
            canvas.Round(0, 0, side, side, radius, Paints.DownLine(12, 0, side * 0.6f, ground.Rim.Fade(0.9f), ground.Rim.Fade(0.1f)));
        });
    }

    /// <summary>A surface that looks sunk into the screen. Used for counters, timers and the background of bars.</summary>
    public static Sprite Sunk(Look look, float radius) =>
        Atlas.Bake($"sunk/{look.Name}/{radius}", new Vector2(2 * radius + 8), 4, new Vector4(radius + 2), canvas =>
        {
            var side = 2 * radius + 8;
            canvas.Round(0, 0, side, side, radius, Paints.Plain(look.Rim));
            canvas.Round(4, 4, side - 4, side - 4, radius - 4, Paints.Down(4, side - 4, look.Top, look.Bottom));
        });

    /// <summary>A plate with round ends and a white rim, of any width.</summary>
    public static Sprite Pill(Look look, float height) =>
        Atlas.Bake($"pill/{look.Name}/{height}", new Vector2(height + 8, height), 10, new Vector4(height / 2, 0, height / 2, 0), canvas =>
        {
            // The ends are half circles, and the borders cover just these. A height of 40 gives a
            // width of 48, of which the 8 in the middle stretch.
            var (width, radius) = (height + 8, height / 2);
            canvas.Round(0, 5, width, height + 5, radius, Paints.Blur(Shadow, 4));
            canvas.Round(0, 0, width, height, radius, Paints.Plain(Color.White));
            canvas.Round(Rim, Rim, width - Rim, height - Rim, radius - Rim, Paints.Down(Rim, height, look.Top, look.Bottom));
        });

    /// <summary>The filled part of a bar.</summary>
    public static Sprite Filling(Look look, float height) =>
        Atlas.Bake($"filling/{look.Name}/{height}", new Vector2(height + 8, height), 0, new Vector4(height / 2, 0, height / 2, 0), canvas =>
        {
            var width = height + 8;
            // Less than half the height, so the curves stay within the borders. At a height of 50
            // the radius is 18 and the borders are 25.
            var radius = height * 0.36f;
            canvas.Round(0, 0, width, height, radius, Paints.Down(0, height, look.Bottom, Color.Lerp(look.Bottom, look.Depth, 0.6f)));
            canvas.Round(6, height * 0.1f, width - 6, height * 0.22f, height * 0.06f, Paints.Plain(look.Top));
            using var outline = new SKRoundRect(new SKRect(0, 0, width, height), radius);
            // The dark band painted next has square corners and would stick out of the round ones.
            // The clip stays in force, so anything added after it is cut as well.
            canvas.ClipRoundRect(outline, antialias: true);
            canvas.Round(0, height * 0.86f, width, height, 0, Paints.Plain(look.Depth.Fade(0.35f)));
        });

    /// <summary>The large plate of a popup.</summary>
    public static Sprite Panel(Look frame) => Atlas.Bake($"panel/{frame.Name}", new Vector2(240), 50, new Vector4(92), canvas =>
    {
        // The measures are fixed, so the frame's name is enough to name the picture. The borders
        // of 92 hold the radius of 72 and leave 56 to stretch.
        const float radius = 72, rim = 12;
        canvas.Round(0, 20, 240, 260, radius, Paints.Blur(Shadow, 10));
        canvas.Round(0, 0, 240, 240, radius, Paints.Down(0, 240, Color.Lerp(frame.Bottom, frame.Depth, 0.4f), frame.Depth));
        canvas.Round(rim, rim, 240 - rim, 240 - rim, radius - rim, Paints.Down(rim, 240, Color.Hex("FFFBF0"), Color.Hex("FFF0D3")));
        canvas.Round(rim + 3, rim + 3, 237 - rim, 237 - rim, radius - rim - 3, Paints.Line(Color.White.Fade(0.9f), 6));
    });

    /// <summary>A violet strip with a light line, for bars and rows of prizes.</summary>
    public static Sprite Strip(float radius) => Atlas.Bake($"strip/{radius}", new Vector2(2 * radius + 20), 40, new Vector4(radius + 4), canvas =>
    {
        var side = 2 * radius + 20;
        canvas.Round(0, ShadowDown, side, side + ShadowDown, radius, Paints.Blur(Shadow, ShadowBlur));
        canvas.Round(0, 0, side, side, radius, Paints.Plain(Color.Hex("331C82")));
        canvas.Round(6, 6, side - 6, side - 6, radius - 6, Paints.Down(6, side, Color.Hex("A07CFF"), Color.Hex("7450E6")));
        canvas.Round(9, 9, side - 9, side - 9, radius - 9, Paints.DownLine(6, 9, side, Color.White.Fade(0.5f), Color.White.Fade(0.28f)));
    });

    /// <summary>Lets a coloured ground shine through.</summary>
    public static Sprite Glass => Atlas.Bake("glass", new Vector2(100), 0, new Vector4(44), static canvas =>
    {
        canvas.Round(0, 0, 100, 100, 40, Paints.Plain(Color.White.Fade(0.14f)));
        canvas.Round(2, 2, 98, 98, 38, Paints.Line(Color.White.Fade(0.5f), 4));
    });

    /// <summary>The ground of a long list: light falls on its upper end. It stretches.</summary>
    public static Sprite Lit(Look look) => Atlas.Bake($"lit/{look.Name}", new Vector2(8, 300), 0, default, canvas =>
    {
        // Given twice as the gradient's end, so the light fades out before the lower edge and the
        // rest is one plain colour.
        var ground = Color.Lerp(look.Top, look.Bottom, 0.62f);
        canvas.Round(
            0, 0, 8, 300, 0,
            Paints.Down(0, 300, Color.Lerp(look.Top, Color.White, 0.45f), Color.Lerp(look.Top, look.Bottom, 0.2f), ground, ground));
    });

    /// <summary>A dot of a way, with the line that leads to it.</summary>
    public static Sprite Step(Look look, bool hasLine)
    {
        // The dot sits 32 from the right edge with or without a line, which only adds 64 on the
        // left.
        var size = new Vector2(hasLine ? 128 : 64, 50);
        return Atlas.Bake($"step/{look.Name}/{hasLine}", size, 0, default, canvas =>
        {
            // Runs to the dot's middle and is painted first, so the dot hides its end and no gap
            // shows.
            if (hasLine)
                canvas.Round(0, 18, size.X - 32, 32, 4, Paints.Plain(look.Depth));
            canvas.Oval(size.X - 32, 25, 48, 48, Paints.Plain(look.Rim));
            canvas.Oval(size.X - 32, 25, 36, 36, Paints.Down(7, 43, look.Top, look.Bottom));
        });
    }
}
