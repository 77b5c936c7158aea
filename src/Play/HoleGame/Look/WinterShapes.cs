/*
 * Builds the models of winter items, from a bauble to an igloo, out of balls, profiles, outlines
 * and single quads. All lists the builder methods, which add their parts to the MeshBuilder they
 * are given, each part at the placement set by At. Where the collision body differs, Solid names a
 * plainer builder; some of these repeat numbers of the visible model, while Mitten, SledSolid and
 * Flag are used for both. A change of size or place may therefore be needed twice.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Things for snowy levels.</summary>
internal static class WinterShapes
{
    /// <summary>
    /// Only Bright is marked as tinted, so it is the part of a model that takes on a colour from
    /// outside, while Snow stays nearly white.
    /// </summary>
    private static readonly Paint Bright = new(Engine.Color.White, 0.45f, IsTinted: true), Snow = new(Engine.Color.Hex("F7FBFF"), 0.2f);
    private static readonly Paint Dark = "2A2340", Carrot = new(Engine.Color.Hex("FF8A1F"), 0.3f), Gold = new(Engine.Color.Hex("FFC928"), 0.7f);

    /// <summary>
    /// Follows the paints, since static fields are set in the order of the text. The two poses of
    /// the snowman mirror each other and use the builder of the resting model, with other values
    /// for the head.
    /// </summary>
    public static ItemShape[] All { get; } =
    [
        new("bauble", 0.84f, Bauble),
        new("mitten", 0.95f, m => Mitten(m, hasSeam: true)) { Solid = m => Mitten(m, hasSeam: false) },
        new("snowball", 1, Snowball),
        new("gingerbread", 1.05f, Gingerbread),
        new("snowman", 1.05f, m => Snowman(m, 0, 0))
        {
            HasFace = true, Solid = SnowmanSolid, Poses = [m => Snowman(m, 16, -8), m => Snowman(m, -16, 8)],
        },
        new("sled", 1.35f, Sled) { Solid = SledSolid, PictureTurn = 130 },
        new("fir", 1.25f, Fir, Idle.Sways) { Solid = FirSolid, Looming = 1.3f },
        new("igloo", 3.3f, Igloo) { Solid = IglooSolid, Looming = 1.15f },
    ];

    private static void Bauble(MeshBuilder m)
    {
        // The beads below sit 0.16 above the centre, where a ball of 0.4 has a radius of about
        // 0.367. On a ring of 0.36 they are thus half sunk into the surface.
        m.At(0, 0.4f, 0).Ball(0.4f, new Paint(Engine.Color.White, 0.9f, IsTinted: true));
        foreach (var (x, z, _) in Ring(8, 0.36f))
            m.At(x, 0.56f, z).Ball(0.055f, Snow, 7);
        m.At(new Vector3(0, 0.76f, 0)).Cylinder(0.11f, 0.1f, Gold, 12, 0.02f);
        m.At(new Vector3(0, 0.92f, 0), new Vector3(90, 0, 0)).Torus(0.07f, 0.022f, Gold, 12, 6);
    }

    /// <summary>The dark seam and the blue cuff keep mittens apart that lie in a heap.</summary>
    private static void Mitten(MeshBuilder m, bool hasSeam)
    {
        Paint seam = new(Engine.Color.Hex("8D7DB8"), 0, IsTinted: true), cuff = new(Engine.Color.Hex("A9D2F5"), 0.2f);
        m.At(new Vector3(0, 0.16f, 0.08f), new Vector3(90, 0, 0)).Extrude(MeshBuilder.RoundedRectangle(0.56f, 0.66f, 0.26f), 0.3f, 0.1f, Bright);
        m.At(new Vector3(0.35f, 0.15f, -0.02f), new Vector3(0, 38, 0)).Ball(new Vector3(0.12f, 0.13f, 0.22f), Bright, 10);
        m.At(0, 0.17f, -0.36f).RoundedBox(new Vector3(0.62f, 0.34f, 0.24f), 0.11f, cuff);
        m.At(0, 0.355f, 0.1f).Flat(MeshBuilder.Star(6, 0.17f, 0.07f), Snow);
        // The collision body ends here, as the flat sheets below have no thickness and serve only
        // the look.
        if (!hasSeam)
            return;
        // The seams are the outlines of hand, cuff and thumb, each widened by 0.04 all round, as
        // from 0.56 to 0.64 here. They lie at half height inside the parts, so only the rim shows.
        // A part that changes its size needs its seam changed too.
        m.At(0, 0.2f, 0.08f).Flat(MeshBuilder.RoundedRectangle(0.64f, 0.74f, 0.3f), seam);
        m.At(0, 0.2f, -0.36f).Flat(MeshBuilder.RoundedRectangle(0.7f, 0.32f, 0.15f), seam);
        m.At(new Vector3(0.35f, 0.2f, -0.02f), new Vector3(0, 38, 0), new Vector3(0.16f, 1, 0.26f)).Flat(MeshBuilder.Circle(1, 12), seam);
    }

    /// <summary>Blue where it turns away from the light: plain white would be a disc on the snow.</summary>
    private static void Snowball(MeshBuilder m)
    {
        Paint shade = new(Engine.Color.Hex("A9CBF0"), 0.1f), middle = new(Engine.Color.Hex("D3E6FA"), 0.15f);
        // Half a circle from the floor to the top in 12 steps of 15 degrees, as radius and height:
        // step 0 gives 0, 0, step 6 gives 0.5, 0.5 and step 12 gives 0, 1. The last factor scales
        // both values.
        Vector2[] round =
            [.. Enumerable.Range(0, 13).Select(i => new Vector2(MathF.Sin(i * MathF.PI / 12), 1 - MathF.Cos(i * MathF.PI / 12)) * 0.5f)];
        // Rings 0 to 4 reach up to a height of 0.37 and rings 5 and 6 up to 0.63. The limits hold
        // for 12 rings and must change with their number.
        m.At(0, 0, 0).Lathe(round, (_, ring) => ring < 5 ? shade : ring < 7 ? middle : Snow, 22);
        foreach (var (x, z, _) in Ring(5, 0.3f))
            m.At(x, 0.87f, z).Ball(new Vector3(0.1f, 0.05f, 0.1f), middle, 8);
    }

    private static void Gingerbread(MeshBuilder m)
    {
        Paint dough = new(Engine.Color.Hex("C27C3E"), 0.15f);
        // The figure lies on its back with the head away from the viewer, so face, icing and
        // buttons are on the upper side, at heights around 0.2.
        m.At(0, 0.11f, 0.37f).Ball(new Vector3(0.25f, 0.11f, 0.24f), dough);
        m.At(0, 0.11f, -0.02f).Ball(new Vector3(0.25f, 0.12f, 0.34f), dough);
        foreach (var side in (float[])[-1, 1])
        {
            m.At(new Vector3(0.31f * side, 0.1f, 0.1f), new Vector3(0, -20 * side, 0)).Ball(new Vector3(0.22f, 0.1f, 0.11f), dough, 10);
            m.At(new Vector3(0.16f * side, 0.1f, -0.38f), new Vector3(0, -12 * side, 0)).Ball(new Vector3(0.12f, 0.1f, 0.22f), dough, 10);
            m.At(0.09f * side, 0.2f, 0.42f).Ball(0.04f, Dark, 7);
            m.At(0.43f * side, 0.16f, 0.14f).RoundedBox(new Vector3(0.045f, 0.07f, 0.17f), 0.02f, Snow, 1);
            m.At(0.18f * side, 0.16f, -0.5f).RoundedBox(new Vector3(0.19f, 0.07f, 0.045f), 0.02f, Snow, 1);
        }
        // Since the face looks up, the mouth is drawn in x and z, and its ends bend towards the
        // eyes for a smile. A thickness of 0 at both ends closes it.
        m.At(0, 0.205f, 0.3f).Sweep(
            [new(-0.1f, 0, 0.035f), new(-0.09f, 0, 0.03f), new(-0.045f, 0, 0), new(0.045f, 0, 0), new(0.09f, 0, 0.03f), new(0.1f, 0, 0.035f)],
            [0, 0.02f, 0.022f, 0.022f, 0.02f, 0], Snow, 6);
        foreach (var z in (float[])[0.12f, -0.04f, -0.2f])
            m.At(0, 0.22f, z).Ball(0.055f, Bright, 8);
    }

    /// <summary>The hat sits far back. Otherwise nothing but the hat would be visible from above.</summary>
    private static void Snowman(MeshBuilder m, float aside, float lean)
    {
        Paint coal = new(Engine.Color.Hex("2A2340"), 0), hat = "5A4890", cheek = new(Engine.Color.Hex("FFA3B0"), 0.05f);
        m.At(0, 0.38f, 0).Ball(new Vector3(0.45f, 0.4f, 0.44f), Snow);
        m.At(new Vector3(0, 0.7f, -0.01f), new Vector3(12, 0, 0)).Torus(0.27f, 0.09f, Bright, 20, 8);
        m.At(new Vector3(0.2f, 0.52f, -0.39f), new Vector3(20, 0, -8)).RoundedBox(new Vector3(0.15f, 0.3f, 0.07f), 0.03f, Bright, 1);
        // Parts placed through head follow aside and lean, while those placed by m.At, such as
        // scarf and arms, stay still in all poses. The size must match the ball in the next line,
        // so that eyes and cheeks stay on its surface.
        var head = new Head(m, new Vector3(0, 0.96f, 0), new Vector3(0.34f, 0.32f, 0.32f), aside, lean);
        head.In(0, 0, 0).Ball(new Vector3(0.34f, 0.32f, 0.32f), Snow, 18);
        head.In(0, 0.23f, -0.04f).Cylinder(0.31f, 0.05f, "4A3A78", 18, 0.02f);
        head.In(0, 0.26f, -0.04f).Cylinder(0.21f, 0.27f, hat, 18, 0.03f);
        // The band is 0.01 wider than the hat, or it would vanish inside it.
        head.In(0, 0.28f, -0.04f).Cylinder(0.22f, 0.08f, Bright, 18, 0.01f);
        // The path starts with a thickness of 0 inside the head to close the thick end, then thins
        // out towards the viewer.
        head.On(0, -0.04f).Sweep([new(0, 0, 0.02f), new(0, 0, 0.01f), new(0, -0.02f, -0.26f)], [0, 0.07f, 0.012f], Carrot, 8);
        foreach (var side in (float[])[-1, 1])
        {
            head.On(0.125f * side, 0.05f).Ball(new Vector3(0.048f, 0.052f, 0.03f), coal, 10);
            head.On(0.205f * side, -0.065f).Ball(new Vector3(0.055f, 0.038f, 0.016f), cheek, 8);
            head.On(0.085f * side, -0.155f).Ball(new Vector3(0.026f, 0.026f, 0.018f), coal, 7);
            m.At(Vector3.Zero).Sweep(
                [new(0.38f * side, 0.55f, 0), new(0.62f * side, 0.72f, -0.06f), new(0.76f * side, 0.9f, -0.08f)],
                [0.04f, 0.035f, 0.025f], "8A5A35", 6);
        }
        head.On(0, -0.185f).Ball(new Vector3(0.026f, 0.026f, 0.018f), coal, 7);
        m.At(-0.02f, 0.4f, -0.43f).Ball(0.045f, coal, 8);
    }

    /// <summary>
    /// Takes neither aside nor lean, so one body serves every pose. The arms follow the same points
    /// as in Snowman but are 0.005 thinner, so both lists should be changed together.
    /// </summary>
    private static void SnowmanSolid(MeshBuilder m)
    {
        m.At(0, 0.4f, 0).Ball(0.45f, Snow);
        m.At(0, 1.24f, 0.02f).Cylinder(0.31f, 0.05f, Snow, 18, 0.02f);
        m.At(0, 1.27f, 0.02f).Cylinder(0.2f, 0.28f, Snow, 18, 0.03f);
        m.At(Vector3.Zero).Sweep([new(0, 1, -0.3f), new(0, 1, -0.31f), new(0, 0.97f, -0.6f)], [0, 0.075f, 0.01f], Snow, 8);
        foreach (var side in (float[])[-1, 1])
            m.At(Vector3.Zero).Sweep(
                [new(0.38f * side, 0.55f, 0), new(0.62f * side, 0.72f, -0.06f), new(0.76f * side, 0.9f, -0.08f)],
                [0.035f, 0.03f, 0.02f], Snow, 6);
    }

    /// <summary>A cushion to sit on, and a rope to pull it by.</summary>
    private static void Sled(MeshBuilder m)
    {
        // The visible sled is the collision body with curls and a bar added. Whatever changes in
        // SledSolid also changes the look, but the curls take no part in collisions.
        SledSolid(m);
        // High curls in front, by which a sled is known from every side.
        foreach (var x in (float[])[-0.34f, 0.34f])
            m.At(x, 0, 0).Sweep(
                [new(0, 0.07f, 0.4f), new(0, 0.16f, 0.74f), new(0, 0.42f, 0.9f), new(0, 0.68f, 0.84f), new(0, 0.74f, 0.64f), new(0, 0.6f, 0.56f)],
                [0.06f, 0.07f, 0.07f, 0.07f, 0.065f, 0.05f], Gold, 8);
        // Sits at the height and depth of the fourth point of the curls and is as long as the
        // distance between them, twice 0.34, so it joins both.
        m.At(0, 0.68f, 0.84f).RoundedBox(new Vector3(0.68f, 0.07f, 0.07f), 0.03f, Gold, 1);
    }

    private static void SledSolid(MeshBuilder m)
    {
        Paint wood = new(Engine.Color.Hex("DE9350"), 0.25f);
        foreach (var side in (float[])[-1, 1])
        {
            m.At(Vector3.Zero).Sweep(
                [
                    new(0.3f * side, 0.07f, -0.62f), new(0.3f * side, 0.06f, 0.5f), new(0.3f * side, 0.16f, 0.72f),
                    new(0.3f * side, 0.36f, 0.78f), new(0.3f * side, 0.45f, 0.68f)],
                [0.045f, 0.05f, 0.05f, 0.05f, 0.04f], "B9C4D6", 8);
            // The posts rise from 0.05 to 0.27, exactly the underside of the planks, which are
            // 0.08 thick around 0.31.
            foreach (var z in (float[])[-0.4f, 0.3f])
                m.At(0.3f * side, 0.05f, z).Cylinder(0.04f, 0.22f, "B9C4D6", 8, 0.01f);
        }
        foreach (var x in (float[])[-0.3f, 0, 0.3f])
            m.At(x, 0.31f, 0).RoundedBox(new Vector3(0.26f, 0.08f, 1.22f), 0.03f, x == 0 ? wood : Bright);
        m.At(0, 0.37f, 0.44f).RoundedBox(new Vector3(0.84f, 0.06f, 0.1f), 0.03f, wood, 1);
        m.At(0, 0.37f, -0.44f).RoundedBox(new Vector3(0.84f, 0.06f, 0.1f), 0.03f, wood, 1);
    }

    private static void Fir(MeshBuilder m)
    {
        Foliage.Fir(m, ["259060", "30A86E", "45BF80"], Snow);
        // Tilted back by 40 degrees so that it can be seen from above. FirSolid repeats this star
        // with the same numbers.
        m.At(new Vector3(0, 2.08f, -0.02f), new Vector3(40, 0, 0)).Extrude(MeshBuilder.Star(5, 0.24f, 0.11f), 0.1f, 0.03f, Gold);
    }

    private static void FirSolid(MeshBuilder m)
    {
        m.At(0, 0, 0).Cylinder(0.16f, 0.5f, "9A5F30", 10);
        var (height, radius) = (0.34f, 0.8f);
        // The tiers start at heights 0.34, 0.8 and 1.26 with radii 0.8, 0.62 and 0.44. Each is
        // 0.84 high and so reaches into the next; the last ends at 2.1, where the star sits. The
        // function of the turn makes seven lobes, between 0.87 and 1.13 times the radius.
        for (var tier = 0; tier < 3; tier++)
        {
            m.At(0, height, 0).Lathe(
                V(0, 0.1f, radius, 0, radius, 0.07f, radius * 0.72f, 0.27f, 0.1f, 0.8f, 0, 0.84f), static (_, _) => Snow, 24,
                turn => 1 + 0.13f * MathF.Cos(turn * 7 * MathF.Tau));
            height = height + 0.46f;
            radius = radius - 0.18f;
        }
        m.At(new Vector3(0, 2.08f, -0.02f), new Vector3(40, 0, 0)).Extrude(MeshBuilder.Star(5, 0.24f, 0.11f), 0.1f, 0.03f, Gold);
    }

    /// <summary>Consists of ice blocks instead of snow, since it is on white ground.</summary>
    private static void Igloo(MeshBuilder m)
    {
        Paint light = new(Engine.Color.Hex("E2F2FF"), 0.3f), shade = new(Engine.Color.Hex("C3E1FC"), 0.3f), joint = "7FB2E6";
        // An inner dome in the colour of the joints. Its radius of 0.47 lies between the edges of
        // the blocks at 0.465 and their faces at 0.5, so it shows only along the gaps.
        m.At(0, 0, 0.06f).Lathe(MeshBuilder.Arc(0, 0, 0.47f, 0, 90, 8), joint, 26);
        // Rows from low to high in degrees above the floor. Higher rows are shorter round the dome
        // and get fewer blocks; above 69 degrees a plain cap closes the top.
        foreach (var (low, high, count) in ((float, float, int)[])[(0, 24, 12), (24, 47, 11), (47, 69, 7)])
        {
            for (var i = 0; i < count; i++)
                Block(m, i / (float)count, (i + 1) / (float)count, low, high, i % 3 == 0 ? shade : light);
        }
        m.At(0, 0, 0.06f).Lathe(MeshBuilder.Arc(0, 0, 0.5f, 70, 90, 3), light, 18);
        m.At(0, 0, -0.42f).Extrude(MeshBuilder.Arc(0, 0, 0.23f, 0, 180, 12), 0.3f, 0.02f, light);
        // The front of the entrance is at -0.57 and that of this dark door at -0.6, so it is not
        // hidden.
        m.At(0, 0, -0.58f).Extrude(MeshBuilder.Arc(0, 0, 0.165f, 0, 180, 12), 0.04f, 0.005f, "3F5C9A");
        Flag(m);
    }

    /// <summary>Between two turns and two heights of the dome, in degrees, with round edges.</summary>
    private static void Block(MeshBuilder m, float from, float to, float low, float high, Paint paint)
    {
        // In parts of a full turn. Times 360 it is about 3 degrees, which gives the upper and
        // lower edges the same angle as the sides.
        const float edge = 0.0085f;
        // Five turns and four heights make a grid of points. The middle turn lets a wide block, up
        // to 51 degrees in the top row, follow the curve of the dome.
        float[] turns = [from, from + edge, (from + to) / 2, to - edge, to], heights = [low, low + 360 * edge, high - 360 * edge, high];
        Vector3 Point(int turn, int height)
        {
            // Points on the border of the grid sink to 0.465, below the inner dome, which rounds
            // the block and opens the joint.
            var radius = turn is 0 or 4 || height is 0 or 3 ? 0.465f : 0.5f;
            var ((sin, cos), (up, away)) = (MathF.SinCos(turns[turn] * MathF.Tau), MathF.SinCos(heights[height] * MathF.PI / 180));
            return new Vector3(cos * away, up, sin * away) * radius;
        }
        m.At(0, 0, 0.06f);
        // Counts through four columns and three rows: i / 3 is the column and i % 3 the row, so i
        // = 7 is column 2, row 1. Each index plus one stays within the five turns and four
        // heights.
        for (var i = 0; i < 12; i++)
            m.Quad(Point(i / 3, i % 3), Point(i / 3, i % 3 + 1), Point(i / 3 + 1, i % 3 + 1), Point(i / 3 + 1, i % 3), paint.Pack());
    }

    private static void Flag(MeshBuilder m)
    {
        // The pole starts at 0.5, the top of the dome, and the flag begins inside it at x 0.01, so
        // there is no gap. Used by Igloo and IglooSolid alike.
        m.At(0, 0.5f, 0.06f).Cylinder(0.012f, 0.2f, "9A5F30", 6, 0.003f);
        m.At(new Vector3(0.08f, 0.65f, 0.06f)).Extrude([new(-0.07f, -0.05f), new(0.1f, 0), new(-0.07f, 0.05f)], 0.016f, 0.003f, Bright);
    }

    private static void IglooSolid(MeshBuilder m)
    {
        // A smooth quarter circle of 0.5 replaces the blocks: i runs from 0 to 8, thus from 0 to
        // 90 degrees.
        m.At(0, 0, 0.06f)
            .Lathe([.. Enumerable.Range(0, 9).Select(i => new Vector2(MathF.Cos(i * MathF.PI / 16), MathF.Sin(i * MathF.PI / 16)) * 0.5f)], Snow, 28);
        // One piece from -0.61 to -0.27 covers both the entrance and the door in front of it.
        m.At(0, 0, -0.44f).Extrude(MeshBuilder.Arc(0, 0, 0.23f, 0, 180, 12), 0.34f, 0.02f, Snow);
        Flag(m);
    }
}
