using System.Numerics;
using SkiaSharp;

namespace Nelvora.Engine.Drawing;

/// <summary>A piece of a texture, in its coordinates from 0 to 1; v down.</summary>
public readonly record struct TexturePart(uint Texture, Vector2 Min, Vector2 Max);

/// <summary>
/// A picture for the canvas: drawn by code, which makes it sharp at any size, or cut from a texture.
/// </summary>
public sealed class Sprite
{
    internal Sprite(string name, Vector2 size, float bleed, Vector4 border, Action<SKCanvas>? draw)
    {
        Name = name;
        Size = size;
        Bleed = bleed;
        Border = border;
        Draw = draw;
    }

    /// <summary>A sprite cut from a texture that it doesn't own.</summary>
    public Sprite(string name, Vector2 size, TexturePart part, Vector4 border = default) : this(name, size, 0, border, draw: null) => Part = part;

    public string Name { get; }

    /// <summary>The size in canvas units, without shadows and similar parts around the picture.</summary>
    public Vector2 Size { get; }

    /// <summary>How far shadows and rims reach out of the size.</summary>
    public float Bleed { get; }

    /// <summary>Left, top, right and bottom edges that keep their size when the picture is stretched.</summary>
    public Vector4 Border { get; }

    /// <summary>The drawing code; other drawing code may use it for its own pictures.</summary>
    public Action<SKCanvas>? Draw { get; }

    /// <summary>A picture of a thing looks the same on a page that is read from right to left; arrows and frames are mirrored with it.</summary>
    public bool Stays { get; internal set; }
    internal TexturePart? Part { get; }
    internal List<AtlasImage> Images { get; } = [];
}

/// <summary>A picture as it lies in the atlas, baked at a scale.</summary>
internal sealed record AtlasImage(TexturePart Part, float Scale, Vector2 Pixels, Vector2 Offset, int Generation);
