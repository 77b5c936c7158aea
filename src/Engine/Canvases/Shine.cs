using System.Numerics;
using Nelvora.Engine.Drawing;

namespace Nelvora.Engine.Canvases;

/// <summary>Light on a picture as if it were round and smooth. It comes from the point where both directions are upright.</summary>
public readonly record struct Shine(Vector3 Up, Vector3 Right, float Shininess)
{
    private const int Cells = 8;
    private const float Sharpness = 128, Roundness = 0.8f;

    /// <summary>Adds the light in small fields: each corner has its own.</summary>
    internal void Draw(Brush brush, Sprite sprite, Rect place, Color tint)
    {
        var (shine, part) = (this, brush.PartOf(sprite));
        var bleed = place.Size / sprite.Size * sprite.Bleed;
        place = Rect.Between(place.Min - bleed, place.Max + bleed);
        for (var row = 0; row < Cells; row++)
        {
            for (var column = 0; column < Cells; column++)
                brush.Draw(part.Texture, CornerAt(column, row), CornerAt(column, row + 1), CornerAt(column + 1, row + 1), CornerAt(column + 1, row));
        }

        (Vector2 Place, Vector2 Uv, uint Color) CornerAt(int column, int row)
        {
            var at = new Vector2(column, row) / Cells;
            var light = tint with { A = tint.A * shine.LightAt(at * 2 - Vector2.One) };
            return (place.Min + place.Size * at, part.Min + (part.Max - part.Min) * at with { Y = 1 - at.Y }, brush.Pack(light, additive: true));
        }
    }

    /// <summary>From 0 to 1. The middle of the picture, which faces the player, is (0, 0).</summary>
    internal float LightAt(Vector2 point)
    {
        var source = Vector3.Cross(Right, Up);
        if (source.LengthSquared() < 1e-6f)
            return 0;
        var between = Vector3.Normalize(Vector3.Normalize(source) + new Vector3(0, 0, 1.0001f));
        var surface = Vector3.Normalize(new Vector3(point * Roundness, 1));
        return MathF.Pow(MathF.Max(Vector3.Dot(surface, between), 0), MathF.Max(Shininess * Sharpness, 1));
    }
}
