using System.Numerics;

namespace Nelvora.Engine.Drawing;

/// <summary>What a graphic draws with: its own coordinates, and the settings of the objects above it, such as their transparency.</summary>
public sealed class Brush(QuadBatch batch, SpriteAtlas atlas)
{
    public SpriteAtlas Atlas => atlas;

    /// <summary>Converts from the graphic's own space, with y upwards, to pixels.</summary>
    public Matrix3x2 ToScreen { get; internal set; }
    public float Alpha { get; internal set; } = 1;
    public bool IsGrey { get; internal set; }
    internal byte MaskA { get; set; }
    internal byte MaskB { get; set; }

    private readonly List<Rect> _words = [];

    /// <summary>Pixels of one unit here and now.</summary>
    public float PixelsPerUnit => MathF.Sqrt(MathF.Abs(ToScreen.GetDeterminant()));

    /// <summary>On a mirrored page, turns what is drawn next around this place, so that it is seen unmirrored.</summary>
    internal void TurnOver(float middle) => ToScreen = new Matrix3x2(-1, 0, 0, 1, 2 * middle, 0) * ToScreen;

    /// <summary>Marks an area with words, in the graphic's space. Things that fly over the canvas become transparent there.</summary>
    public void Spare(Rect words)
    {
        var (one, other) = (Vector2.Transform(words.Min, ToScreen), Vector2.Transform(words.Max, ToScreen));
        _words.Add(Rect.Between(Vector2.Min(one, other), Vector2.Max(one, other)));
    }

    /// <summary>The next canvas has words of its own.</summary>
    public void ForgetWords() => _words.Clear();

    /// <summary>Returns how visible a thing of this size may be at this place: 0 in front of text, and 1 beside it.</summary>
    public float Beside(Vector2 place, float size)
    {
        if (_words.Count == 0)
            return 1;
        var (pixel, reach, free) = (Vector2.Transform(place, ToScreen), MathF.Max(size * PixelsPerUnit / 2, 1), 1f);
        foreach (var words in _words)
            free = MathF.Min(free, Vector2.Distance(pixel, Vector2.Clamp(pixel, words.Min, words.Max)) / reach - 0.5f);
        return MathF.Max(free, 0);
    }

    /// <summary>Draws a part of a texture into a rectangle.</summary>
    public void Draw(TexturePart part, Rect place, Color top, Color bottom, bool additive = false)
    {
        var (min, max) = (place.Min, place.Max);
        Draw(part.Texture,
            (min, new Vector2(part.Min.X, part.Max.Y)), (new Vector2(min.X, max.Y), part.Min),
            (max, new Vector2(part.Max.X, part.Min.Y)), (new Vector2(max.X, min.Y), part.Max),
            Pack(top, additive), Pack(bottom, additive));
    }

    /// <summary>
    /// Draws a sprite, stretched to a rectangle. Anything that the sprite draws outside of its size also lies outside of the rectangle.
    /// </summary>
    public void Draw(Sprite sprite, Rect place, Color tint, bool additive = false)
    {
        var stretch = place.Size / sprite.Size;
        // A sprite that is stretched mostly in one direction, such as a gradient, needs no more pixels for that.
        var part = PartOf(sprite, MathF.Min(MathF.Max(stretch.X, stretch.Y), 2 * MathF.Min(stretch.X, stretch.Y)));
        if (sprite.Bleed == 0)
            part = WithoutEdge(part, stretch);
        var bleed = sprite.Bleed * stretch;
        Draw(part, Rect.Between(place.Min - bleed, place.Max + bleed), tint, tint, additive);
    }

    /// <summary>Pulled out far, the last half pixel would show what lies beside the picture in the texture.</summary>
    private TexturePart WithoutEdge(TexturePart part, Vector2 stretch)
    {
        var inset = new Vector2(stretch.X > 1.5f ? atlas.HalfPixel : 0, stretch.Y > 1.5f ? atlas.HalfPixel : 0);
        return part with { Min = part.Min + inset, Max = part.Max - inset };
    }

    /// <summary>Four corners in order around, each with its place in the texture.</summary>
    public void Draw(uint texture, (Vector2 Place, Vector2 Uv) a, (Vector2 Place, Vector2 Uv) b, (Vector2 Place, Vector2 Uv) c,
        (Vector2 Place, Vector2 Uv) d, uint upper, uint lower) =>
        Draw(texture, (a.Place, a.Uv, lower), (b.Place, b.Uv, upper), (c.Place, c.Uv, upper), (d.Place, d.Uv, lower));

    /// <summary>Four corners in order around, each with its place in the texture and a packed colour.</summary>
    public void Draw(uint texture, (Vector2 Place, Vector2 Uv, uint Color) a, (Vector2 Place, Vector2 Uv, uint Color) b,
        (Vector2 Place, Vector2 Uv, uint Color) c, (Vector2 Place, Vector2 Uv, uint Color) d)
    {
        // Invisible images that only catch touches often cover the whole screen, so they are skipped.
        if ((a.Color | b.Color | c.Color | d.Color) == 0)
            return;
        var quad = batch.Quad(texture);
        Set(ref quad[0], Vector2.Transform(a.Place, ToScreen), a.Uv, a.Color);
        Set(ref quad[1], Vector2.Transform(b.Place, ToScreen), b.Uv, b.Color);
        Set(ref quad[2], Vector2.Transform(c.Place, ToScreen), c.Uv, c.Color);
        Set(ref quad[3], Vector2.Transform(d.Place, ToScreen), d.Uv, d.Color);
    }

    /// <summary>A picture already in pixels, turned with the two directions.</summary>
    internal void DrawPixels(TexturePart part, Vector2 corner, Vector2 right, Vector2 up, uint upper, uint lower)
    {
        var quad = batch.Quad(part.Texture);
        Set(ref quad[0], corner, new Vector2(part.Min.X, part.Max.Y), lower);
        Set(ref quad[1], corner + up, part.Min, upper);
        Set(ref quad[2], corner + up + right, new Vector2(part.Max.X, part.Min.Y), upper);
        Set(ref quad[3], corner + right, part.Max, lower);
    }

    /// <summary>Returns the place of a sprite in the atlas, rendered for its visible size.</summary>
    public TexturePart PartOf(Sprite sprite, float stretch = 1) => sprite.Part ?? atlas.ImageOf(sprite, PixelsPerUnit * stretch).Part;

    /// <summary>Premultiplied, with all that fades the graphic.</summary>
    public uint Pack(Color color, bool additive = false)
    {
        var alpha = Math.Clamp(color.A * Alpha, 0, 1);
        return Byte(color.R * alpha) | Byte(color.G * alpha) << 8 | Byte(color.B * alpha) << 16 | (additive ? 0 : Byte(alpha) << 24);
    }

    private static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);

    private void Set(ref Vertex vertex, Vector2 place, Vector2 uv, uint color) =>
        vertex = new Vertex { Position = place, Texture = uv, Color = color, MaskA = MaskA, MaskB = MaskB, Grey = (byte)(IsGrey ? 255 : 0) };
}
