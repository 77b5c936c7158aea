/*
 * Builds the meshes of the prizes and lists them in All, whose entries hold drawing methods
 * instead of finished meshes. The tile and the boosters also hold a plainer drawing as their solid
 * shape. For a booster, Leaning wraps the builder in a function of up and forward, with which
 * Lightning, Hourglass and Growth place their parts. On things that lean, the place of a part is
 * turned by the same angle as the part and then lifted, which keeps the parts together. The front
 * is the side of negative z.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Things that the player wants to swallow.</summary>
internal static class PrizeShapes
{
    private const float BoosterSize = 1.42f, BoosterLean = 40, BoosterEdge = 0.07f, BoosterHalo = 0.08f, Round = 0.08f;

    /// <summary>
    /// These must stay above Sign and PaleSign, which copy them: static fields are set from top to
    /// bottom, so an earlier copy would start from an unset paint.
    /// </summary>
    private static readonly Paint Gold = new(Engine.Color.Hex("FFC928"), 0.85f), PaleGold = new(Engine.Color.Hex("FFE27A"), 0.6f);
    private static readonly Paint Cream = new(Engine.Color.Hex("FFFBEB"), 0.1f);

    /// <summary>Less glossy, since upright surfaces would mirror the light.</summary>
    private static readonly Paint Sign = Gold with { Gloss = 0.1f },
        PaleSign = PaleGold with { Gloss = 0.1f },
        Edge = new(Engine.Color.Hex("8A3C05"), 0.1f);

    private static readonly Paint Foil = new(Engine.Color.White, 0.8f, IsTinted: true), White = new(Engine.Color.White, 0.5f);

    public static ItemShape[] All { get; } =
    [
        new("tile", 0.95f, Tile, Idle.Floats) { Solid = TileSolid },
        Booster("lightning", Lightning),
        Booster("hourglass", Hourglass),
        Booster("growth", Growth),
        new("clock", 1.05f, Clock),
        new("single coin", 1.2f, Coin),
        new("coins", 1.2f, Coins),
        new("pack", 1.1f, Pack),
    ];

    /// <summary>
    /// A toy that stands upright and hops. It looks much larger than it is for physics, since players took flat ones for marks on the ground.
    /// </summary>
    private static ItemShape Booster(string id, Action<Func<float, float, MeshBuilder>> make) =>
        new(id, 1.1f, m => make(Leaning(m, BoosterSize, BoosterLean)), Idle.Hops)
        {
            // The disc has size 1 and leans by 52 degrees, so it is smaller and lies flatter than
            // the drawing. The lightning's top is drawn 0.84 * 1.42 = 1.19 from the middle, but
            // the disc ends at 0.57.
            Solid = m => Leaning(m, 1, 52)(0, 0).Extrude(MeshBuilder.Circle(0.57f, 32), 0.26f, 0.07f, White),
        };

    /// <summary>Like its icon, with a brown edge. It is golden on the back, too, so that it can be recognised when it has fallen over.</summary>
    private static void Tile(MeshBuilder m)
    {
        var at = Leaning(m, 1, 62);
        // Narrower layers are deeper, from 0.22 to 0.4, and the discs go on to 0.45 and 0.5.
        // Otherwise they would be buried in the wider ones.
        void Layer(float width, float depth, Paint paint) =>
            at(0, 0).Extrude(MeshBuilder.RoundedRectangle(width, width, width * 0.28f), depth, 0.04f, paint);
        Layer(1.06f, 0.22f, Edge);
        Layer(0.94f, 0.36f, Sign);
        Layer(0.72f, 0.4f, new(Engine.Color.Hex("FF9D14"), 0.1f));
        at(0, 0).Extrude(MeshBuilder.Circle(0.29f, 32), 0.45f, 0.02f, Cream, PaleSign);
        at(0, 0).Extrude(MeshBuilder.Circle(0.22f, 32), 0.5f, 0.02f, new(Engine.Color.Hex("4B2BB4"), 0.1f));
    }

    /// <summary>
    /// Lies flat, unlike the drawn tile. The base is placed at half its height, 0.11 of 0.22, to
    /// rest on the ground, and the star is turned to face up.
    /// </summary>
    private static void TileSolid(MeshBuilder m)
    {
        m.At(0, 0.11f, 0).RoundedBox(new Vector3(1, 0.22f, 1), 0.1f, Gold);
        m.At(0, 0.22f, 0).RoundedBox(new Vector3(0.76f, 0.24f, 0.76f), 0.08f, Gold);
        m.At(new Vector3(0, 0.36f, 0), new Vector3(90, 0, 0)).Extrude(MeshBuilder.Star(5, 0.31f, 0.15f), 0.07f, 0.02f, Gold);
    }

    /// <summary>
    /// The last three points are the first three with their signs turned, so the bolt looks the
    /// same after half a turn.
    /// </summary>
    private static void Lightning(Func<float, float, MeshBuilder> at) =>
        Golden(at(0, 0), V(0.2f, 0.84f, -0.53f, -0.12f, -0.1f, -0.15f, -0.2f, -0.84f, 0.53f, 0.12f, 0.1f, 0.15f));

    /// <summary>Some sand is at the bottom, and some is still falling.</summary>
    private static void Hourglass(Func<float, float, MeshBuilder> at)
    {
        Halo(
            at(0, -0.2f),
            V(
                -0.46f, -0.58f, 0.46f, -0.58f, 0.46f, -0.38f, 0.16f, 0, 0.46f, 0.38f,
                0.46f, 0.58f, -0.46f, 0.58f, -0.46f, 0.38f, -0.16f, 0, -0.46f, -0.38f));
        Paint glass = new(Engine.Color.Hex("C4EAFF"), 0.7f), sand = new(Engine.Color.Hex("FF9D14"), 0.1f);
        // Seventeen points from bottom to top: at step 0 the radius is 0.07, the waist, and at
        // steps -8 and 8 it is 0.34, at heights of -0.4 and 0.4.
        Vector2[] side =
            [.. Enumerable.Range(-8, 17).Select(step => new Vector2(0.07f + 0.27f * MathF.Abs(MathF.Sin(step * MathF.PI / 16)), step * 0.05f))];
        // Steps count from the bottom, and "and" binds before "or": 0 to 4 are the heap, 5 to 7
        // glass, 8 to 11 the sand above the waist, and the rest is glass.
        at(0, 0).Lathe(side, (_, step) => step is < 5 or > 7 and < 12 ? sand : glass, 26);
        // The plates are 0.2 high, so they reach from -0.58 to -0.38 and from 0.38 to 0.58, and
        // the ends of the glass at -0.4 and 0.4 are sunk into them.
        foreach (var (up, rim) in ((float, float)[])[(-0.58f, 0.09f), (0.38f, 0.02f)])
        {
            at(up, 0).Lathe(V(0, 0, 0.36f, 0, 0.44f, 0.05f, 0.44f, 0.15f, 0.36f, 0.2f, 0, 0.2f), Sign, 28);
            at(up + rim, 0).Cylinder(0.46f, 0.08f, Edge, 28, 0.03f);
        }
    }

    /// <summary>A star with a plus, as the clock of its effect shows it.</summary>
    private static void Growth(Func<float, float, MeshBuilder> at)
    {
        Golden(at(0, 0), MeshBuilder.Star(5, 0.68f, 0.34f));
        at(0, 0.25f).Extrude(Polygons.Soften(Plus(0.31f, 0.145f), 0.05f), 0.1f, 0.03f, new Paint(Engine.Color.Hex("155C1B"), 0.1f));
        at(0, 0.3f).Extrude(Polygons.Soften(Plus(0.25f, 0.085f), 0.03f), 0.12f, 0.02f, new Paint(Engine.Color.Hex("6FDB4B"), 0.1f));
    }

    private static Vector2[] Plus(float arm, float half)
    {
        // Three corners, turned four times, give twelve points counter-clockwise. Before the shift
        // by middle, an arm of 0.25 and a half of 0.085 end the first quarter at (0.25, -0.085);
        // the next begins at (0.25, 0.085), which closes that arm.
        var (middle, quarter) = (new Vector2(0.3f, 0.27f), V(half, -arm, half, -half, arm, -half));
        return [
            .. Enumerable.Range(0, 4)
                .SelectMany(turn => quarter.Select(point => middle + Vector2.Transform(point, Matrix3x2.CreateRotation(turn * MathF.PI / 2))))];
    }

    /// <summary>Full and golden in a brown edge, as on its icon.</summary>
    private static void Golden(MeshBuilder m, Vector2[] outline)
    {
        Halo(m, outline);
        // The outline shrinks while the depth grows, so the front shows bands: brown 0.07 wide,
        // gold 0.045, then the pale middle.
        m.Extrude(Polygons.Soften(outline, Round, BoosterEdge), 0.26f, 0.03f, Edge);
        m.Extrude(Polygons.Soften(outline, Round), 0.4f, 0.05f, Sign);
        m.Extrude(Polygons.Soften(outline, Round, -0.045f), 0.46f, 0.02f, PaleSign, Sign);
    }

    /// <summary>Adds a white edge around everything, since boosters are found on floors of any colour.</summary>
    private static void Halo(MeshBuilder m, Vector2[] outline) =>
        m.Extrude(Polygons.Soften(outline, Round, BoosterEdge + BoosterHalo), 0.16f, 0.02f, White with { Gloss = 0.1f });

    /// <summary>Returns a function for places so far up and forward on a thing that leans back.</summary>
    private static Func<float, float, MeshBuilder> Leaning(MeshBuilder m, float size, float degrees)
    {
        var lean = new Vector3(degrees, 0, 0);
        var turn = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(lean));
        // The lift is added after the turn, so it points straight up at any angle, and it is
        // scaled too: the middle of a booster is 0.46 * 1.42 = 0.65 above the ground.
        return (up, forward) => m.At(
            size * (Vector3.Transform(new Vector3(0, up, -forward), turn) + new Vector3(0, 0.46f, 0)), lean, new Vector3(size));
    }

    private static void Clock(MeshBuilder m)
    {
        var lean = new Vector3(48, 0, 0);
        var turn = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(lean));
        MeshBuilder At(float x, float y, float z, float roll = 0) =>
            m.At(Vector3.Transform(new Vector3(x, y, z), turn) + new Vector3(0, 0.44f, 0), lean + new Vector3(0, 0, roll));
        At(0, 0, 0).Extrude(MeshBuilder.Circle(0.44f, 26), 0.3f, 0.07f, new Paint(Engine.Color.Hex("4FB7F5"), 0.6f));
        At(0, 0, -0.14f).Extrude(MeshBuilder.Circle(0.34f, 24), 0.05f, 0.01f, White);
        // The hands need a z beyond the face's -0.14, or the white disc would cover them.
        At(0, 0.09f, -0.18f).RoundedBox(new Vector3(0.055f, 0.24f, 0.03f), 0.015f, "3A2F5A", 1);
        At(0.07f, -0.02f, -0.18f, -60).RoundedBox(new Vector3(0.05f, 0.19f, 0.03f), 0.015f, "F0443C", 1);
        foreach (var side in (float[])[-1, 1])
        {
            At(0.27f * side, 0.4f, 0).Ball(new Vector3(0.15f, 0.12f, 0.13f), Gold, 12);
            At(0.26f * side, -0.43f, 0).Ball(0.08f, Gold, 8);
        }
        At(0, 0.5f, 0).Ball(0.07f, Gold, 8);
    }

    /// <summary>Has a rim and a star, so that it doesn't look like a biscuit.</summary>
    private static void Coin(MeshBuilder m)
    {
        // The profile runs from the middle of the underside around the rim to the middle of the
        // top. Steps from 6 on are the darker field, which lies 0.04 below the rim.
        m.At(0, 0, 0).Lathe(
            V(0, 0, 0.44f, 0, 0.48f, 0.04f, 0.48f, 0.17f, 0.44f, 0.21f, 0.38f, 0.21f, 0.36f, 0.17f, 0, 0.17f),
            (_, step) => step < 6 ? Gold : new Paint(Engine.Color.Hex("FFB020"), 0.5f),
            28);
        m.At(new Vector3(0, 0.19f, 0), new Vector3(90, 0, 0)).Extrude(MeshBuilder.Star(5, 0.29f, 0.135f), 0.07f, 0.015f, PaleGold);
    }

    private static void Coins(MeshBuilder m)
    {
        foreach (var (x, z, count) in ((float, float, int)[])[(-0.25f, 0.14f, 5), (0.26f, 0.18f, 3), (0.02f, -0.24f, 2)])
        {
            // Coins are 0.1 high but 0.105 apart, and shift sideways in turns of three, so that
            // they can be told apart. A stack of five ends at 0.52, and its star is placed at
            // 0.53.
            for (var i = 0; i < count; i++)
                m.At(x + 0.015f * (i % 3), i * 0.105f, z)
                    .Cylinder(0.25f, 0.1f, i % 2 == 0 ? Gold : new Paint(Engine.Color.Hex("FFB81F"), 0.7f), 18, 0.025f);
            m.At(new Vector3(x + 0.015f, count * 0.105f + 0.005f, z), new Vector3(90, 0, 0))
                .Extrude(MeshBuilder.Star(5, 0.15f, 0.07f), 0.03f, 0.005f, PaleGold);
        }
    }

    private static void Pack(MeshBuilder m)
    {
        var lean = new Vector3(62, 0, -6);
        var turn = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(lean));
        MeshBuilder At(float x, float y, float z) => m.At(Vector3.Transform(new Vector3(x, y, z), turn) + new Vector3(0, 0.34f, 0), lean);
        At(0, 0, 0).RoundedBox(new Vector3(0.68f, 0.84f, 0.18f), 0.08f, Foil);
        foreach (var side in (float[])[-1, 1])
            At(0, 0.46f * side, 0).RoundedBox(new Vector3(0.72f, 0.1f, 0.05f), 0.015f, White, 1);
        // Half the foil's depth of 0.18 puts the disc on its front, and the star lies a little
        // further out.
        At(0, 0, -0.09f).Extrude(MeshBuilder.Circle(0.24f, 20), 0.03f, 0.008f, White);
        At(0, 0, -0.115f).Extrude(MeshBuilder.Star(5, 0.19f, 0.09f), 0.04f, 0.01f, Gold);
    }
}
