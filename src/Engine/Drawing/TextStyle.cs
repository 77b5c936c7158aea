namespace Nelvora.Engine.Drawing;

/// <summary>How a text looks: a gradient over its height, an outline and a hard shadow below. Sizes in canvas units.</summary>
public sealed record TextStyle(float Size, Color Top, Color Bottom, Color Outline, float OutlineWidth = 0, float ShadowY = 0)
{
    public TextStyle(float size, Color color) : this(size, color, color, default) { }

    /// <summary>An outline grows slower than its letters, or small texts drown in it.</summary>
    public TextStyle At(float size)
    {
        var growth = MathF.Pow(size / Size, 0.75f);
        return this with { Size = size, OutlineWidth = OutlineWidth * growth, ShadowY = ShadowY * growth };
    }
}

public enum TextAlign { Left, Center, Right }
