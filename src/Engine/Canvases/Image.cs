/*
 * Draws one sprite into the rectangle of its object, in the way that the mode picks. Draw settles
 * the sprite, the place and the mirroring first, and the helpers rely on that. Tiles and straight
 * fills work out which fraction of the picture shows, from its upper left corner with y downwards,
 * and DrawPiece turns it into atlas coordinates. A radial fill does without DrawPiece and hands
 * its slices straight to the brush.
 */
using System.Numerics;
using Nelvora.Engine.Drawing;

namespace Nelvora.Engine.Canvases;

public enum ImageMode
{
    Simple,
    /// <summary>The sprite's borders keep their size.</summary>
    Sliced,
    Tiled,
    /// <summary>Shown up to <see cref="Image.FillAmount"/>, from the left, the bottom, or around the middle from the top, clockwise.</summary>
    FilledHorizontal,
    FilledVertical,
    FilledRadial,
}

/// <summary>A picture in the rectangle of its object.</summary>
public sealed class Image : Graphic
{
    public Sprite? Sprite { get; set; }
    public ImageMode Mode { get; set; }
    /// <summary>
    /// Read by the filled modes alone, which clamp it to 0 to 1.
    /// </summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>Filled from the other end.</summary>
    public bool FillsReversed { get; set; }
    public bool KeepsAspect { get; set; }

    /// <summary>For a tiled image: the number of tiles side by side. With 0, tiles keep their own size.</summary>
    public float TilesAcross { get; set; }

    /// <summary>How far the tiles have slid, in tiles, to the left and down.</summary>
    public Vector2 TileOffset { get; set; }

    /// <summary>Makes a simple image look round and smooth.</summary>
    public Shine? Shine { get; set; }

    protected internal override void Draw(Brush brush)
    {
        var sprite = Sprite ?? brush.Atlas.White;
        var place = RectTransform.Rect;
        if (KeepsAspect)
            place = Fit(sprite.Size, place);
        // In a mirrored rectangle, a sprite that stays is turned over around its own middle. That
        // would turn a horizontal fill as well, so its end is swapped below; a vertical fill isn't
        // touched by it.
        var isTurned = sprite.Stays && RectTransform.IsMirrored;
        if (isTurned)
            brush.TurnOver(place.Center.X);
        switch (Mode)
        {
            case ImageMode.Simple:
                brush.Draw(sprite, place, Tint, Additive);
                Shine?.Draw(brush, sprite, place, Tint);
                break;
            case ImageMode.Sliced: new NineSlice(sprite, place).Draw(brush, Tint, Additive); break;
            case ImageMode.Tiled: DrawTiled(brush, sprite, place); break;
            case ImageMode.FilledHorizontal: DrawFilled(brush, sprite, place, Vector2.UnitX, FillsReversed != isTurned); break;
            case ImageMode.FilledVertical: DrawFilled(brush, sprite, place, Vector2.UnitY, FillsReversed); break;
            case ImageMode.FilledRadial: DrawRadial(brush, sprite, place); break;
        }
    }

    /// <summary>
    /// The smaller ratio wins, so nothing sticks out: 200 by 100 in a room of 100 by 100 is scaled
    /// by 0.5 to 100 by 50, in the middle.
    /// </summary>
    private static Rect Fit(Vector2 size, Rect room)
    {
        var scale = MathF.Min(room.Width / size.X, room.Height / size.Y);
        return Rect.Between(room.Center - size * scale / 2, room.Center + size * scale / 2);
    }

    private void DrawTiled(Brush brush, Sprite sprite, Rect place)
    {
        // With TilesAcross set, a width of 0 would make tiles of height 0, and the loop over the
        // rows would never end.
        if (place.Width <= 0 || place.Height <= 0)
            return;
        // Tiles keep their shape: 4 across a width of 200 turn a sprite of 100 by 50 into tiles of
        // 50 by 25.
        var tile = TilesAcross > 0 ? sprite.Size * (place.Width / (TilesAcross * sprite.Size.X)) : sprite.Size;
        // Whole tiles make no difference and are dropped: 2.25 and -0.75 both leave 0.25.
        var slid = (TileOffset - new Vector2(MathF.Floor(TileOffset.X), MathF.Floor(TileOffset.Y))) * tile;
        // Begins one row above the top, since sliding down brings that row into view. Tiles are
        // cut at the rectangle's edges.
        for (var top = place.Max.Y + tile.Y - slid.Y; top > place.Y; top -= tile.Y)
        {
            for (var left = place.X - slid.X; left < place.Max.X; left += tile.X)
            {
                var corner = new Vector2(left, top - tile.Y);
                var (min, max) = (Vector2.Max(corner, place.Min), Vector2.Min(corner + tile, place.Max));
                if (min.X < max.X && min.Y < max.Y)
                    DrawPiece(brush, sprite, Rect.Between(min, max), TextureAt(min.X, max.Y), TextureAt(max.X, min.Y));
                Vector2 TextureAt(float x, float y) => new Vector2(x - left, top - y) / tile;
            }
        }
    }

    private void DrawFilled(Brush brush, Sprite sprite, Rect place, Vector2 along, bool fromEnd)
    {
        var amount = Math.Clamp(FillAmount, 0, 1);
        if (amount <= 0)
            return;
        // A horizontal fill of 0.25 keeps (0.25, 1) of the place, and from the other end it starts
        // at (0.75, 0).
        var kept = Vector2.One - along * (1 - amount);
        var start = fromEnd ? Vector2.One - kept : Vector2.Zero;
        var shown = Rect.Between(place.Min + place.Size * start, place.Min + place.Size * (start + kept));
        // The texture's rows run down.
        var from = new Vector2(start.X, 1 - start.Y - kept.Y);
        DrawPiece(brush, sprite, shown, from, from + kept);
    }

    private void DrawPiece(Brush brush, Sprite sprite, Rect place, Vector2 from, Vector2 to)
    {
        var part = brush.PartOf(sprite);
        // The sprite's part of the atlas counts as having a rim of Bleed on each side, which must
        // not show inside the picture. With a bleed of 2 around 16 pixels, the rim is 2 / 20 = 0.1
        // of the part, and the picture spans the other 0.8.
        var bleed = new Vector2(sprite.Bleed) / (sprite.Size + new Vector2(2 * sprite.Bleed));
        var span = (part.Max - part.Min) * (Vector2.One - 2 * bleed);
        var origin = part.Min + (part.Max - part.Min) * bleed;
        brush.Draw(new TexturePart(part.Texture, origin + span * from, origin + span * to), place, Tint, Tint, Additive);
    }

    /// <summary>Eight slices of a square, each cut where the angle ends.</summary>
    private void DrawRadial(Brush brush, Sprite sprite, Rect place)
    {
        var part = brush.PartOf(sprite);
        // Here the whole part is drawn, rim included, so the place grows by the rim at the same
        // scale.
        place = Rect.Between(place.Min - place.Size / sprite.Size * sprite.Bleed, place.Max + place.Size / sprite.Size * sprite.Bleed);
        // An amount of 0.3 gives 2.4: two whole slices and one that ends at 2.4. Eighths are
        // needed because the square's corners lie at the odd ones, so no slice cuts across a
        // corner.
        var end = Math.Clamp(FillAmount, 0, 1) * 8;
        var color = brush.Pack(Tint, Additive);
        for (var i = 0; i < end; i++)
        {
            var middle = Corner(place, part, 0, 0);
            var (first, second) = (OnEdge(i), OnEdge(MathF.Min(i + 1, end)));
            var (a, b) = (Corner(place, part, first.X, first.Y), Corner(place, part, second.X, second.Y));
            brush.Draw(part.Texture, middle, a, b, middle, color, color);
        }
    }

    /// <summary>The point of the square's edge at an eighth of the turn, -1 to 1, from the top.</summary>
    private Vector2 OnEdge(float eighths)
    {
        // Dividing by the longer side pushes the circle's point out to the square: 1 gives the
        // corner (1, 1), 2 gives (1, 0).
        var (sin, cos) = MathF.SinCos(eighths * MathF.PI / 4);
        var reach = MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
        return new Vector2((FillsReversed ? -sin : sin) / reach, cos / reach);
    }

    /// <summary>
    /// Pairs a point of the place with its point in the texture, where y runs the other way.
    /// </summary>
    private static (Vector2, Vector2) Corner(Rect place, TexturePart part, float x, float y) =>
        (place.Center + place.Size / 2 * new Vector2(x, y),
            (part.Min + part.Max) / 2 + (part.Max - part.Min) / 2 * new Vector2(x, -y));
}
