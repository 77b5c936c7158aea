/*
 * Draws garden things through the methods listed in All, each of which adds its parts to the
 * MeshBuilder it is given. Leafy crowns come from Foliage, while the matching Solid drawings set
 * plain balls in their place and share trunk, berries or apples with the full ones. Those shared
 * parts have fixed places, so they fit only as long as both drawings keep about the same outline.
 * Petal is white and marked as tinted; other paints bring their own colour.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

internal static class GardenShapes
{
    private static readonly Paint Petal = new(Engine.Color.White, 0.1f, IsTinted: true), Green = new(Engine.Color.Hex("4FB83A"), 0.15f);

    /// <summary>
    /// The parasol's Solid keeps the outline factor at 1, which gives a round cloth without the
    /// balls at its ribs.
    /// </summary>
    public static ItemShape[] All { get; } =
    [
        new("cactus", 1.15f, Cactus),
        new("flower", 1.1f, Flower, Idle.Sways),
        new("mushroom", 0.95f, Mushroom),
        new("bush", 1.4f, Bush, Idle.Sways) { Solid = BushSolid, IsLeafy = true },
        new("tree", 2.4f, Tree, Idle.Sways) { Solid = TreeSolid, IsLeafy = true, Looming = 1.3f },
        new("parasol", 2.3f, Parasol, Idle.Sways) { Solid = m => Parasol(m, static _ => 1), Looming = 1.15f },
    ];

    /// <summary>
    /// The outline climbs the outside, goes over the rim at 0.37 and down to a floor at 0.33.
    /// Plants have to start at that height or a little below it.
    /// </summary>
    private static void Pot(MeshBuilder m, Paint paint) =>
        m.At(0, 0, 0).Lathe(V(0, 0, 0.2f, 0, 0.27f, 0.26f, 0.33f, 0.27f, 0.33f, 0.37f, 0.27f, 0.37f, 0.26f, 0.33f, 0, 0.33f), paint, 18);

    private static void Cactus(MeshBuilder m)
    {
        Paint green = new(Engine.Color.Hex("49B95A"), 0.2f);
        Pot(m, Petal);
        // Twenty segments and twenty stripes, so each segment has one colour. The number must be
        // even, or two equal stripes would meet where the circle closes.
        m.At(0, 0.33f, 0).Lathe(
            V(0.17f, 0, 0.24f, 0.12f, 0.25f, 0.32f, 0.2f, 0.46f, 0.1f, 0.54f, 0, 0.56f),
            (turn, _) => (int)(turn * 20) % 2 == 0 ? green : "3FA84F",
            20);
        foreach (var side in (float[])[-1, 1])
        {
            // An arm is two balls, one lying outwards and one standing at its end; the sign of
            // side mirrors it.
            m.At(0.29f * side, 0.58f, 0).Ball(new Vector3(0.13f, 0.09f, 0.09f), green, 10);
            m.At(0.36f * side, 0.69f, 0).Ball(new Vector3(0.09f, 0.14f, 0.09f), green, 10);
        }
        m.At(new Vector3(0, 0.9f, 0), new Vector3(70, 0, 0)).Extrude(MeshBuilder.Star(5, 0.17f, 0.08f), 0.06f, 0.015f, "FF6FAE");
    }

    private static void Flower(MeshBuilder m)
    {
        Pot(m, "E07A48");
        m.At(0, 0.3f, 0).Cylinder(0.035f, 0.42f, Green, 7, 0.01f);
        m.At(new Vector3(0.14f, 0.46f, 0), new Vector3(30, 0, 30)).Ball(new Vector3(0.14f, 0.03f, 0.07f), Green, 8);
        m.At(new Vector3(-0.14f, 0.5f, 0), new Vector3(30, 0, -30)).Ball(new Vector3(0.14f, 0.03f, 0.07f), Green, 8);
        // A negative angle tips the flower's head forwards, towards the player.
        var lean = new Vector3(-28, 0, 0);
        var turn = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(lean));
        foreach (var (x, z, _) in Ring(6, 0.19f))
            m.At(Vector3.Transform(new Vector3(x, 0, z), turn) + new Vector3(0, 0.78f, 0), lean).Ball(new Vector3(0.14f, 0.07f, 0.14f), Petal, 10);
        // The heart is raised by 0.05 in the head's own space before the turn, so it stays on the
        // petals' front when the lean changes.
        m.At(Vector3.Transform(new Vector3(0, 0.05f, 0), turn) + new Vector3(0, 0.78f, 0), lean).Ball(new Vector3(0.12f, 0.08f, 0.12f), "FFC928", 10);
    }

    private static void Mushroom(MeshBuilder m)
    {
        // Seen from above, the foot must be visible beside the cap.
        m.At(Vector3.Zero)
            .Sweep([new(0, 0, -0.25f), new(0, 0.01f, -0.25f), new(0, 0.2f, -0.2f), new(0, 0.5f, 0)], [0, 0.2f, 0.17f, 0.14f], "FFF3DC", 14);
        m.At(0, 0.42f, 0).Lathe(V(0.14f, 0.02f, 0.42f, 0, 0.46f, 0.06f, 0.42f, 0.2f, 0.28f, 0.33f, 0.12f, 0.39f, 0, 0.4f), Petal, 20);
        foreach (var place in Spread(18))
        {
            // Spots go only on the upper part of the cap. Y = 0.3 puts the lowest possible one at
            // 0.425 + 0.3 * 0.385, or about 0.54.
            if (place.Y > 0.3f)
                m.At(place * new Vector3(0.445f, 0.385f, 0.445f) + new Vector3(0, 0.425f, 0)).Ball(new Vector3(0.08f, 0.04f, 0.08f), "FFFFFF", 8);
        }
    }

    private static void Bush(MeshBuilder m)
    {
        // One large tuft ball with three lower ones around it in other greens, so that they can be
        // told apart.
        Foliage.Bush(m, new Vector3(0, 0.34f, 0), 0.42f, Foliage.Fresh);
        Foliage.Bush(m, new Vector3(-0.34f, 0.24f, -0.06f), 0.3f, Foliage.Deep, 10);
        Foliage.Bush(m, new Vector3(0.34f, 0.24f, -0.03f), 0.31f, Foliage.Sunny, 10);
        Foliage.Bush(m, new Vector3(0.05f, 0.22f, -0.32f), 0.28f, Foliage.Deep, 10);
        Berries(m, 14);
    }

    private static void BushSolid(MeshBuilder m)
    {
        // The centres and radii are those in Bush; a change there belongs here as well.
        m.At(0, 0.34f, 0).Ball(0.42f, Green);
        m.At(-0.34f, 0.24f, -0.06f).Ball(0.3f, Green);
        m.At(0.34f, 0.24f, -0.03f).Ball(0.31f, Green);
        m.At(0.05f, 0.22f, -0.32f).Ball(0.28f, Green);
        Berries(m, 8);
    }

    private static void Berries(MeshBuilder m, int sides)
    {
        // Places picked by hand on the surface of the balls. The first is 0.42 from the middle of
        // the largest, which is just its radius. If a ball is moved, its berries have to follow.
        foreach (var (x, y, z) in ((float, float, float)[])[
            (0.1f, 0.72f, -0.14f), (-0.3f, 0.5f, -0.16f), (0.42f, 0.5f, -0.14f),
            (0.1f, 0.42f, -0.54f), (-0.12f, 0.64f, 0.2f), (0.3f, 0.62f, 0.1f)])
            m.At(x, y, z).Ball(0.07f, Petal with { Gloss = 0.7f }, sides);
    }

    private static void Tree(MeshBuilder m)
    {
        Trunk(m);
        Foliage.Bush(m, new Vector3(0, 0.66f, 0.04f), 0.5f, Foliage.Fresh, 24);
        // With 0 as the lowest direction the upper crown has tufts on its upper half only; the
        // lower crown hides the rest.
        Foliage.Bush(m, new Vector3(0, 0.92f, 0.05f), 0.35f, Foliage.Fresh, 13, 0);
        Apples(m, 0.075f, 14);
    }

    private static void TreeSolid(MeshBuilder m)
    {
        Trunk(m);
        m.At(0, 0.66f, 0.04f).Ball(new Vector3(0.42f, 0.32f, 0.42f), Green, 18);
        // Rings of balls replace the tufts at about the same size: 0.3 + 0.2 reaches the lower
        // crown's radius of 0.5, and the ball on top ends at 1.26, where the full tree ends at
        // 1.27.
        foreach (var (x, z, _) in Ring(5, 0.3f, 36))
            m.At(x, 0.62f, z + 0.04f).Ball(0.2f, Green, 12);
        foreach (var (x, z, _) in Ring(4, 0.19f))
            m.At(x, 0.84f, z + 0.04f).Ball(0.21f, Green, 12);
        m.At(0, 1.05f, 0.05f).Ball(0.21f, Green, 14);
        Apples(m, 0.062f, 8);
    }

    private static void Trunk(MeshBuilder m) => m.At(0, 0, 0).Lathe(V(0, 0, 0.17f, 0, 0.1f, 0.12f, 0.09f, 0.5f, 0, 0.5f), "9A5F30", 12);

    private static void Apples(MeshBuilder m, float size, int sides)
    {
        // These places suit both crowns, and only the size and the number of sides differ. An
        // apple that is too small would sink into the leaves.
        foreach (var (x, y, z) in ((float, float, float)[])[
            (0.24f, 0.9f, -0.28f), (-0.2f, 0.78f, -0.33f), (0.42f, 0.66f, -0.18f),
            (-0.06f, 1.12f, -0.13f), (0.04f, 0.56f, -0.42f), (-0.42f, 0.7f, -0.1f)])
            m.At(x, y, z).Ball(size, new Paint(Engine.Color.Hex("F0443C"), 0.7f), sides);
    }

    /// <summary>The cloth is stretched between the ribs.</summary>
    private static void Parasol(MeshBuilder m)
    {
        const int ribs = 8;
        // The factor is 1 at the ribs and 0.93 halfway between them. The lathe's 32 segments give
        // four to each rib, so both the ribs and the deepest points fall on corners.
        Parasol(m, static turn => 1 - 0.07f * MathF.Abs(MathF.Sin(turn * MathF.PI * ribs)));
        // The balls sit at the full radius of the rim, 0.62, where the cloth isn't drawn in.
        foreach (var (x, z, _) in Ring(ribs, 0.62f, 90))
            m.At(x, 0.865f, z).Ball(0.035f, "FFFFFF", 7);
    }

    private static void Parasol(MeshBuilder m, Func<float, float> drawn)
    {
        m.At(0, 0, 0).Cylinder(0.2f, 0.06f, "E4E9F2", 16, 0.02f);
        m.At(0, 0, 0).Cylinder(0.03f, 1.2f, "FFFFFF", 8, 0.01f);
        Paint white = new(Engine.Color.White, 0.3f), whiteBelow = "DCD6EA", petalBelow = new(Engine.Color.Hex("CFC6DE"), 0, IsTinted: true);
        // Two choices at once: the panel by its place around the pole, and the side of the cloth
        // by the step. The first three steps of the outline run from the pole out to 0.56
        // underneath, and get the darker paints.
        Paint Part(float turn, int step) =>
            ((int)(turn * 8) % 2 == 0, step < 3) switch { (true, true) => petalBelow, (true, _) => Petal, (_, true) => whiteBelow, _ => white };
        m.At(0, 0.86f, 0).Lathe(
            V(0, 0.28f, 0.26f, 0.23f, 0.45f, 0.12f, 0.56f, 0, 0.62f, -0.02f, 0.62f, 0.03f, 0.48f, 0.17f, 0.28f, 0.28f, 0, 0.33f),
            Part, 32, drawn);
        m.At(0, 1.2f, 0).Ball(0.05f, Petal, 8);
    }
}
