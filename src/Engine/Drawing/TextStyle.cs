namespace Nelvora.Engine.Drawing;

/// <summary>How a text looks: a gradient over its height, an outline and a hard shadow below. Sizes in canvas units.</summary>
public sealed record TextStyle(float Size, Color Top, Color Bottom, Color Outline, float OutlineWidth = 0, float ShadowY = 0)
{
    public TextStyle(float size, Color color) : this(size, color, color, default) { }

    public TextStyle At(float size) => this with
    {
        Size = size,
        // An outline grows slower than its letters, or small texts drown in it.
        OutlineWidth = OutlineWidth * MathF.Sqrt(size / Size),
        ShadowY = ShadowY * MathF.Sqrt(size / Size),
    };
}

public enum TextAlign { Left, Center, Right }
