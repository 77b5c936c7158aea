using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Flat grounds on which a group of items stands. They lie on the grass and open with it above the hole.</summary>
public static class Rugs
{
    private const float Height = 0.02f, Layer = 0.008f;

    private static readonly Paint Cream = new(Engine.Color.Hex("FFF7E6"), 0.1f);

    public static void Planks(MeshBuilder m, Vector2 place, Vector2 size)
    {
        Flat(m, place, 0, MeshBuilder.RoundedRectangle(size.X, size.Y, 0.25f), "A85F33");
        var count = Math.Max((int)(size.X / 0.85f), 1);
        var width = (size.X - 0.3f) / count;
        for (var i = 0; i < count; i++)
        {
            var x = -size.X / 2 + 0.15f + width * (i + 0.5f);
            Flat(m, place + new Vector2(x, 0), 1, MeshBuilder.RoundedRectangle(width - 0.06f, size.Y - 0.3f, 0.08f, 2), i % 2 == 0 ? "DE9350" : "E59C59");
        }
    }

    public static void Cloth(MeshBuilder m, Vector2 place, Vector2 size, string colour)
    {
        Flat(m, place, 0, MeshBuilder.RoundedRectangle(size.X, size.Y, 0.35f), Cream);
        const float check = 0.78f;
        var (columns, rows) = ((int)((size.X - 0.3f) / check), (int)((size.Y - 0.3f) / check));
        for (var x = 0; x < columns; x++)
        {
            for (var y = x % 2; y < rows; y += 2)
            {
                var at = new Vector2((x - (columns - 1) / 2f) * check, (y - (rows - 1) / 2f) * check);
                Flat(m, place + at, 1, MeshBuilder.RoundedRectangle(check, check, 0.01f, 1), colour);
            }
        }
    }

    public static void Pond(MeshBuilder m, Vector2 place, float radius)
    {
        Flat(m, place, 0, MeshBuilder.Circle(radius, 48), "F3E3B0");
        Flat(m, place, 1, MeshBuilder.Circle(radius - 0.28f, 48), "58CBE0");
        Flat(m, place, 2, MeshBuilder.Circle(radius * 0.52f, 36), "72D8E9");
        Flat(m, place, 3, MeshBuilder.Circle(radius * 0.3f, 30), "8DE3F0");
    }

    public static void Plaza(MeshBuilder m, Vector2 place, float radius)
    {
        Flat(m, place, 0, MeshBuilder.Circle(radius, 48), "F6E3B4");
        Flat(m, place, 1, MeshBuilder.Circle(radius - 0.22f, 48), "F0D79C");
    }

    public static void Road(MeshBuilder m, Vector2 place, Vector2 size)
    {
        Flat(m, place, 0, MeshBuilder.RoundedRectangle(size.X, size.Y, 0.5f), Cream);
        Flat(m, place, 1, MeshBuilder.RoundedRectangle(size.X - 0.24f, size.Y - 0.24f, 0.42f), "8A8CA6");
        for (var x = -size.X / 2 + 1; x < size.X / 2 - 0.6f; x += 1.5f)
            Flat(m, place + new Vector2(x, 0), 2, MeshBuilder.RoundedRectangle(0.7f, 0.12f, 0.04f, 2), Cream);
    }

    public static void Bed(MeshBuilder m, Vector2 place, float radius)
    {
        Flat(m, place, 0, MeshBuilder.Circle(radius, 40), "F6EFE2");
        Flat(m, place, 1, MeshBuilder.Circle(radius - 0.2f, 40), "8FCB5C");
        Flat(m, place, 2, MeshBuilder.Circle(radius * 0.45f, 30), "A7DB6E");
    }

    private static void Flat(MeshBuilder m, Vector2 place, int layer, Vector2[] outline, Paint paint) =>
        m.At(place.X, Height + layer * Layer, place.Y).Flat(outline, Paint.Ground(paint.Color, GroundPattern.Plain));
}
