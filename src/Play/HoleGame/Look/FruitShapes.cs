/*
 * Draws the fruit as code: every entry of All pairs a name and a number with a method that adds
 * the item's parts to a MeshBuilder. Lathe outlines are pairs of radius and height, read along the
 * axis, and angles are in degrees. Where an item is tilted, At tilts only the part itself, so the
 * places of seeds and leaves are turned by the same angles first and then lifted to the item's
 * height. Strawberry and banana also carry a second drawing in Solid.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

internal static class FruitShapes
{
    private static readonly Paint Leaf = new(Engine.Color.Hex("4FB83A"), 0.2f), Stem = "7A5230";

    /// <summary>
    /// The strawberry's two drawings differ only in how far the seeds stand out: at 1.05 times
    /// their places, or at 1.
    /// </summary>
    public static ItemShape[] All { get; } =
    [
        new("strawberry", 0.82f, m => Strawberry(m, 1.05f)) { Solid = m => Strawberry(m, 1) },
        new("cherry", 0.72f, Cherry),
        new("apple", 0.86f, Apple),
        new("orange", 0.84f, Orange),
        new("watermelon", 1.12f, Watermelon),
        new("pear", 0.9f, Pear),
        new("banana", 0.95f, Banana) { Solid = BananaBody },
        new("acorn", 0.95f, Acorn),
    ];

    /// <summary>Lies on its side, or one would see only its leaves.</summary>
    private static void Strawberry(MeshBuilder m, float seeds)
    {
        var tilt = new Vector3(66, 0, 0);
        m.At(new Vector3(0, 0.34f, 0), tilt);
        var body = V(0, -0.45f, 0.13f, -0.40f, 0.25f, -0.24f, 0.34f, -0.02f, 0.36f, 0.14f, 0.30f, 0.28f, 0.16f, 0.35f, 0, 0.36f);
        m.Lathe(body, new Paint(Engine.Color.Hex("F2413F"), 0.5f), 18);
        // The same tilt as a matrix, for the parts that are placed one by one on the tilted body.
        var turn = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(tilt));
        foreach (var place in Spread(26))
        {
            // Leaves the top free for the leaves.
            if (place.Y > 0.62f)
                continue;
            // Stretches a direction of length 1 to the body's shape. Below the middle it is
            // narrowed further, as the body runs to a tip: at Y = -0.5 by 0.825, at the very
            // bottom by 0.65.
            var at = seeds * place * new Vector3(0.335f + 0.02f * place.Y, 0.42f, 0.335f + 0.02f * place.Y);
            at.X *= 1 - 0.35f * MathF.Max(-place.Y, 0);
            at.Z *= 1 - 0.35f * MathF.Max(-place.Y, 0);
            // Turned first and lifted after, in the order At uses for the body. Lifting first
            // would swing the seeds away from it.
            m.At(Vector3.Transform(at, turn) + new Vector3(0, 0.34f, 0)).Ball(0.026f, "FFE08A", 6);
        }
        // Only the angles of the ring are used; the leaves' places are worked out in the fruit's
        // own space, near its top, and then tilted with it.
        foreach (var (_, _, degrees) in Ring(6, 1))
        {
            var around = Vector3.Transform(
                new Vector3(0.15f * MathF.Sin(degrees * MathF.PI / 180), 0.35f, 0.15f * MathF.Cos(degrees * MathF.PI / 180)), turn);
            m.At(around + new Vector3(0, 0.34f, 0), new Vector3(66, degrees, 0)).Ball(new Vector3(0.07f, 0.03f, 0.16f), Leaf, 8);
        }
        m.At(Vector3.Transform(new Vector3(0, 0.35f, 0), turn) + new Vector3(0, 0.34f, 0), tilt).Cylinder(0.03f, 0.14f, Leaf, 8, 0.01f);
    }

    private static void Cherry(MeshBuilder m)
    {
        var red = new Paint(Engine.Color.Hex("D81F3D"), 0.75f);
        // Radius and height are both 0.25, so the cherries rest on the ground.
        m.At(-0.27f, 0.25f, -0.05f).Ball(0.25f, red);
        m.At(0.27f, 0.25f, 0.05f).Ball(0.25f, red);
        // The stems begin just inside the cherries and lean towards each other, so that they meet
        // near the middle, under the leaf.
        m.At(new Vector3(-0.25f, 0.46f, -0.05f), new Vector3(22, 0, -26)).Cylinder(0.025f, 0.5f, Leaf, 7, 0.01f);
        m.At(new Vector3(0.27f, 0.46f, 0.05f), new Vector3(10, 0, 32)).Cylinder(0.025f, 0.5f, Leaf, 7, 0.01f);
        m.At(new Vector3(0.14f, 0.92f, 0.1f), new Vector3(70, 20, 0)).Extrude(MeshBuilder.Leaf(0.42f, 0.2f), 0.05f, 0.01f, Leaf);
    }

    private static void Apple(MeshBuilder m)
    {
        // The outline turns down again after 0.71 and ends at 0.58 in the middle, which makes the
        // hollow where the stem starts.
        m.At(0, 0, 0).Lathe(
            V(0, 0.06f, 0.12f, 0.02f, 0.24f, 0.04f, 0.36f, 0.16f, 0.43f, 0.34f, 0.44f, 0.48f, 0.38f, 0.63f, 0.25f, 0.71f, 0.12f, 0.69f, 0, 0.58f),
            new Paint(Engine.Color.Hex("F0443C"), 0.7f), 22);
        m.At(new Vector3(0, 0.58f, 0), new Vector3(0, 0, -12)).Cylinder(0.035f, 0.28f, Stem, 8, 0.01f);
        m.At(new Vector3(0.17f, 0.80f, 0), new Vector3(64, 25, 10)).Extrude(MeshBuilder.Leaf(0.36f, 0.2f), 0.05f, 0.01f, Leaf);
    }

    private static void Orange(MeshBuilder m)
    {
        m.At(0, 0.42f, 0).Ball(new Vector3(0.44f, 0.42f, 0.44f), new Paint(Engine.Color.Hex("FF9D1F"), 0.45f), 20);
        // The star is drawn upright and laid flat by the 90 degrees, just above the top of the
        // fruit at 0.84.
        m.At(new Vector3(0, 0.845f, 0), new Vector3(90, 0, 0)).Extrude(MeshBuilder.Star(5, 0.17f, 0.07f), 0.05f, 0.01f, Leaf);
        m.At(0, 0.85f, 0).Ball(0.04f, Stem, 6);
    }

    /// <summary>A slice that leans back.</summary>
    private static void Watermelon(MeshBuilder m)
    {
        // The lower half of a circle, so the slice has its straight edge on top.
        static Vector2[] Half(float radius) => [.. MeshBuilder.Arc(0, 0, radius, 180, 360, 14)];
        var lean = new Vector3(38, 0, 0);
        // Rind, pale layer and flesh lie inside each other. Each smaller one is thicker, 0.26,
        // 0.285 and 0.31, so it stands out of the one around it and no two faces lie in the same
        // plane.
        m.At(new Vector3(0, 0.56f, 0), lean).Extrude(Half(0.62f), 0.26f, 0.02f, "39A845");
        m.At(new Vector3(0, 0.56f, 0), lean).Extrude(Half(0.555f), 0.285f, 0.01f, "E9F7B5");
        m.At(new Vector3(0, 0.56f, 0), lean).Extrude(Half(0.49f), 0.31f, 0.02f, new Paint(Engine.Color.Hex("FF5A63"), 0.3f));
        var turn = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(lean));
        // The seeds sit at -0.155, half of the flesh's thickness of 0.31, and so on its front face
        // only.
        foreach (var (x, y) in ((float, float)[])[
            (-0.28f, -0.12f), (-0.1f, -0.14f), (0.1f, -0.14f), (0.28f, -0.12f), (-0.18f, -0.29f), (0, -0.32f), (0.18f, -0.29f)])
            m.At(Vector3.Transform(new Vector3(x, y, -0.155f), turn) + new Vector3(0, 0.56f, 0), lean)
                .Ball(new Vector3(0.028f, 0.045f, 0.015f), "3A2430", 6);
    }

    private static void Pear(MeshBuilder m)
    {
        m.At(0, 0, 0).Lathe(V(0, 0.02f, 0.2f, 0.02f, 0.36f, 0.14f, 0.41f, 0.32f, 0.34f, 0.52f, 0.23f, 0.70f, 0.18f, 0.84f, 0.1f, 0.92f, 0, 0.93f),
            new Paint(Engine.Color.Hex("C6DC3F"), 0.5f), 20);
        m.At(new Vector3(0, 0.9f, 0), new Vector3(0, 0, 14)).Cylinder(0.03f, 0.2f, Stem, 7, 0.01f);
        m.At(new Vector3(0.15f, 1f, 0), new Vector3(62, 20, 0)).Extrude(MeshBuilder.Leaf(0.32f, 0.18f), 0.05f, 0.01f, Leaf);
    }

    /// <summary>
    /// Three bananas spread from one stem, each with a dark tip. They bend like a smile, since as an arch they would look like an awning.
    /// </summary>
    private static void Banana(MeshBuilder m)
    {
        Paint tip = new(Engine.Color.Hex("7A5230"), 0.2f);
        var stem = new Vector3(-0.6f, 0, 0.3f);
        // One radius for each point of the sweep; the length of this array also sets the number of
        // points.
        float[] radii = [0.05f, 0.055f, 0.12f, 0.15f, 0.155f, 0.15f, 0.125f, 0.07f, 0.045f];
        foreach (var (i, color) in ((string[])["F5BE2B", "FFD23A", "FFE05C"]).Index())
        {
            // Turns the three bananas by -18, 6 and 30 degrees around the stem.
            var fan = Matrix4x4.CreateRotationY((i * 24 - 18) * MathF.PI / 180);
            var points = new Vector3[radii.Length];
            for (var part = 0; part < points.Length; part++)
            {
                var (sin, cos) = MathF.SinCos((-58 + part * 14.5f) * MathF.PI / 180);
                // The two offsets cancel the arc at its first angle, -58 degrees, so every banana
                // starts exactly at the stem however it is turned. Another first angle or radius
                // needs other offsets.
                var along = new Vector3(0.68f * sin + 0.577f, 0, 0.36f - 0.68f * cos);
                // Raises each banana by 0.06, so that they lie over each other where they cross.
                points[part] = stem + Vector3.Transform(along, fan) + new Vector3(0, 0.16f + 0.06f * i, 0);
            }
            m.At(0, 0, 0).Sweep(points, radii, new Paint(Engine.Color.Hex(color), 0.35f));
            // Wider than the sweep's last radius of 0.045, so it covers the end.
            m.At(points[^1]).Ball(0.062f, tip, 8);
        }
        m.At(stem + new Vector3(-0.04f, 0.22f, 0.03f)).Ball(new Vector3(0.11f, 0.09f, 0.1f), tip, 8);
    }

    private static void BananaBody(MeshBuilder m)
    {
        var yellow = new Paint(Engine.Color.Hex("FFD83A"), 0.35f);
        // The zeros at both ends close the sweep to a point, so no extra balls are needed there.
        float[] radii = [0, 0.05f, 0.055f, 0.13f, 0.155f, 0.16f, 0.155f, 0.13f, 0.07f, 0];
        for (var i = 0; i < 3; i++)
        {
            var points = new Vector3[radii.Length];
            for (var part = 0; part < points.Length; part++)
            {
                var (sin, cos) = MathF.SinCos((-62 + part * 13.5f) * MathF.PI / 180);
                // The shift between the bananas grows over the first three steps from 0 to 0.22
                // each. They begin together at the stem and then run side by side.
                points[part] = new Vector3(0.66f * sin, 0.16f + 0.05f * (2 - i), 0.66f * cos - 0.68f + i * 0.22f * MathF.Min(part / 3f, 1));
            }
            m.At(0, 0, 0).Sweep(points, radii, yellow);
        }
        m.At(new Vector3(-0.6f, 0.17f, -0.36f), new Vector3(0, -35, 62)).Cylinder(0.075f, 0.2f, "9A7A32", 8, 0.03f, 0.055f);
    }

    /// <summary>The acorn leans back, so that both the nut and its cup can be seen.</summary>
    private static void Acorn(MeshBuilder m)
    {
        // Nut and cup have the same place and tilt, so their heights are on one axis: the nut ends
        // at 0.1, inside the cup, which begins at 0 and is wider.
        m.At(new Vector3(0, 0.3f, 0), new Vector3(62, 20, 0))
            .Lathe(V(0, -0.46f, 0.05f, -0.42f, 0.17f, -0.32f, 0.27f, -0.12f, 0.29f, 0.08f, 0, 0.1f), new Paint(Engine.Color.Hex("E0A04A"), 0.6f), 18);
        m.At(new Vector3(0, 0.3f, 0), new Vector3(62, 20, 0))
            .Lathe(V(0, 0, 0.35f, 0.02f, 0.36f, 0.12f, 0.27f, 0.26f, 0.06f, 0.33f, 0.05f, 0.46f, 0, 0.47f), "8A5A34", 18);
    }
}
