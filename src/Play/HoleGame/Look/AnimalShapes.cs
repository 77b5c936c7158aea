/*
 * Builds the meshes of teddy, penguin and duck from balls, rings and sweeps, and lists them with
 * their poses and collision bodies. A drawing method places the trunk directly on the builder,
 * while the parts of the face go through a Head, so that they follow its turn and lean. Teddy and
 * penguin share Arm, whose angle the poses change. The collision bodies are built by separate
 * methods, so changes to the look leave the way things fall alone. The viewer is on the side of
 * negative Z.
 */
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>The animals of the popups, as toys. Neighbours don't all stand alike.</summary>
internal static class AnimalShapes
{
    /// <summary>
    /// Bright is the paint marked as tinted. It colours the teddy's bow, the penguin's neck ring
    /// and the rubber ring. The collision bodies use it too, where paint doesn't matter.
    /// </summary>
    private static readonly Paint Bright = new(Engine.Color.White, 0.45f, IsTinted: true), White = new(Engine.Color.Hex("FFFDF8"), 0.2f);
    private static readonly Paint Eye = new(Engine.Color.Hex("24204E"), 0),
        Glint = new(Engine.Color.White, 0),
        Cheek = new(Engine.Color.Hex("F08A8A"), 0.05f);

    /// <summary>
    /// Created once and shared. Teddy and penguin are wrapped in lambdas because a method with
    /// optional parameters can't be converted to a delegate that takes only the builder; the duck
    /// has none and is passed directly.
    /// </summary>
    public static ItemShape[] All { get; } =
    [
        new("teddy", 1.5f, m => Teddy(m))
        {
            // There is one body for all poses, so a raised arm or a turned head doesn't change how
            // the toy falls.
            HasFace = true,
            Solid = TeddySolid,
            Poses = [m => Teddy(m, aside: -14, lean: 10, right: 128), m => Teddy(m, aside: 16, lean: -9, left: 62, right: 62)],
        },
        new("penguin", 1, m => Penguin(m), Idle.Sways)
        {
            HasFace = true, Solid = PenguinSolid, Afloat = SwimmingPenguin,
            Poses = [m => Penguin(m, aside: 16, lean: -8, left: 105), m => Penguin(m, aside: -18, lean: 7, left: 50, right: 50)],
        },
        new("duck", 0.98f, Duck, Idle.Floats) { Solid = DuckSolid },
    ];

    /// <summary>Its arms hang down at 0 degrees and point up at 180.</summary>
    private static void Teddy(MeshBuilder m, float aside = 0, float lean = 0, float left = 32, float right = 32)
    {
        Paint fur = new(Engine.Color.Hex("BE7A42"), 0), light = new(Engine.Color.Hex("FBE0BC"), 0.1f),
            inner = new(Engine.Color.Hex("EBB48A"), 0.1f), nose = new(Engine.Color.Hex("4A2412"), 0.6f);
        m.At(0, 0.34f, -0.02f).Ball(new Vector3(0.34f, 0.34f, 0.3f), fur, 16);
        // Smaller than the trunk but further forward: it reaches to -0.36 where the fur ends at
        // -0.32, so only a light belly shows.
        m.At(0, 0.33f, -0.14f).Ball(new Vector3(0.25f, 0.25f, 0.22f), light, 14);
        // These radii serve both the head's ball and the Head that places the features. If they
        // differed, the features would no longer fit the surface.
        var size = new Vector3(0.38f, 0.33f, 0.33f);
        var head = new Head(m, new Vector3(0, 0.8f, 0.02f), size, aside, lean);
        head.In(0, 0, 0).Ball(size, fur, 20);
        head.On(0, -0.115f, -0.02f).Ball(new Vector3(0.165f, 0.125f, 0.1f), light, 14);
        head.On(0, -0.07f, 0.07f).Ball(new Vector3(0.058f, 0.042f, 0.035f), nose, 10);
        foreach (var side in (float[])[-1, 1])
        {
            head.In(0.285f * side, 0.25f, -0.02f).Ball(new Vector3(0.13f, 0.13f, 0.09f), fur, 12);
            head.In(0.285f * side, 0.25f, 0.05f).Ball(new Vector3(0.075f, 0.075f, 0.045f), inner, 10);
            head.On(0.165f * side, 0.035f).Ball(new Vector3(0.058f, 0.062f, 0.035f), Eye, 12);
            // The shift of 0.022 isn't mirrored, so both eyes shine on the same side, as under one
            // light: at -0.143 and 0.187.
            head.On(0.165f * side + 0.022f, 0.065f, 0.028f).Ball(0.015f, Glint, 8);
            head.On(0.262f * side, -0.085f).Ball(new Vector3(0.062f, 0.042f, 0.016f), Cheek, 10);
            // Half of the mouth. Each arc is 0.08 wide around 0.04 to its side, so the two meet in
            // the middle. The radii of 0 close the ends to points.
            head.On(0.04f * side, -0.135f, 0.072f).Sweep(
                [new(-0.04f, 0.012f, 0), new(-0.038f, 0.01f, 0), new(0, -0.018f, 0), new(0.038f, 0.01f, 0), new(0.04f, 0.012f, 0)],
                [0, 0.012f, 0.014f, 0.012f, 0], nose, 6);
            Arm(m, new Vector3(0.27f * side, 0.53f, -0.08f), side, side < 0 ? left : right, new Vector3(0.1f, 0.2f, 0.1f), fur);
            m.At(0.2f * side, 0.12f, -0.33f).Ball(new Vector3(0.14f, 0.125f, 0.18f), fur, 12);
            m.At(new Vector3(0.2f * side, 0.185f, -0.45f), new Vector3(40, 0, 0)).Ball(new Vector3(0.085f, 0.085f, 0.04f), inner, 10);
        }
        // The knot of the bow; the loop below adds its two wings, tilted 20 degrees in opposite
        // directions.
        m.At(new Vector3(0, 0.54f, -0.31f), new Vector3(30, 0, 0)).Ball(new Vector3(0.045f, 0.045f, 0.045f), Bright, 8);
        foreach (var side in (float[])[-1, 1])
            m.At(new Vector3(0.1f * side, 0.54f, -0.3f), new Vector3(30, 0, 20 * side)).Ball(new Vector3(0.095f, 0.065f, 0.035f), Bright, 8);
    }

    private static void Penguin(MeshBuilder m, float aside = 0, float lean = 0, float left = 26, float right = 26)
    {
        Paint coat = new(Engine.Color.Hex("4E60B8"), 0.3f), beak = new(Engine.Color.Hex("FF9A1F"), 0.3f);
        m.At(0, 0.36f, 0.01f).Ball(new Vector3(0.33f, 0.36f, 0.3f), coat, 16);
        // Like the teddy's belly, it stands out of the coat in front, here by 0.06.
        m.At(0, 0.33f, -0.11f).Ball(new Vector3(0.26f, 0.31f, 0.24f), White, 14);
        m.At(new Vector3(0, 0.57f, -0.01f), new Vector3(14, 0, 0)).Torus(0.245f, 0.08f, Bright, 18, 8);
        var size = new Vector3(0.34f, 0.3f, 0.3f);
        var head = new Head(m, new Vector3(0, 0.79f, 0.02f), size, aside, lean);
        head.In(0, 0, 0).Ball(size, coat, 20);
        // Two patches that meet between its eyes, and one below them, are its white face.
        foreach (var (x, up) in ((float, float)[])[(-0.07f, 0.01f), (0.07f, 0.01f), (0, -0.05f)])
            head.In(x, up, 0.062f).Ball(size * new Vector3(0.7f, 0.74f, 0.84f), White, 16);
        head.On(0, -0.07f, 0.04f).Ball(new Vector3(0.085f, 0.055f, 0.085f), beak, 10);
        foreach (var side in (float[])[-1, 1])
        {
            head.On(0.135f * side, 0.03f, 0.016f).Ball(new Vector3(0.056f, 0.06f, 0.035f), Eye, 12);
            head.On(0.135f * side + 0.02f, 0.062f, 0.042f).Ball(0.014f, Glint, 8);
            head.On(0.2f * side, -0.08f, 0.008f).Ball(new Vector3(0.052f, 0.036f, 0.02f), Cheek, 10);
            // The same arm as the teddy's, but thin and broad, which makes it a flipper.
            Arm(m, new Vector3(0.28f * side, 0.56f, -0.01f), side, side < 0 ? left : right, new Vector3(0.065f, 0.23f, 0.13f), coat);
            m.At(0.15f * side, 0.05f, -0.28f).Ball(new Vector3(0.13f, 0.055f, 0.16f), beak, 10);
        }
    }

    /// <summary>A penguin in a rubber ring.</summary>
    private static void SwimmingPenguin(MeshBuilder m)
    {
        // At 62 degrees the flippers spread outwards instead of hanging down at the usual 26,
        // where the ring goes round the body.
        Penguin(m, left: 62, right: 62);
        m.At(0, ItemShape.Draught + 0.08f, 0).Torus(0.37f, 0.12f, Bright, 20, 8);
        for (var i = 0; i < 4; i++)
        {
            // The half step puts the four white patches at 45, 135, 225 and 315 degrees, so none
            // is right in front.
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.PI / 2);
            // With a radius of 0.128 against the ring's 0.12, the balls stand out just enough to
            // look like bands around it.
            m.At(0.37f * sin, ItemShape.Draught + 0.08f, 0.37f * cos).Ball(new Vector3(0.128f), White, 10);
        }
    }

    /// <summary>It swims to the right, and many are turned: its face is seen from every side.</summary>
    private static void Duck(MeshBuilder m)
    {
        Paint yellow = new(Engine.Color.Hex("FFD52E"), 0.3f),
            wing = new(Engine.Color.Hex("FFBE1A"), 0.2f),
            beak = new(Engine.Color.Hex("FF8A1F"), 0.3f);
        m.At(new Vector3(-0.04f, 0.29f, 0), new Vector3(0, 0, -6)).Ball(new Vector3(0.44f, 0.29f, 0.35f), yellow, 20);
        m.At(new Vector3(-0.42f, 0.46f, 0), new Vector3(0, 0, -48)).Ball(new Vector3(0.17f, 0.1f, 0.14f), yellow, 12);
        var size = new Vector3(0.3f, 0.29f, 0.29f);
        // The turn brings the face towards the viewer although the body points along X.
        var head = new Head(m, new Vector3(0.17f, 0.72f, 0), size, aside: -38);
        head.In(0, 0, 0).Ball(size, yellow, 20);
        head.On(0, -0.085f, 0.03f).Ball(new Vector3(0.125f, 0.035f, 0.12f), beak, 12);
        head.On(0, -0.125f, 0.015f).Ball(new Vector3(0.09f, 0.03f, 0.08f), "E8681A", 10);
        foreach (var side in (float[])[-1, 1])
        {
            head.On(0.135f * side, 0.03f).Ball(new Vector3(0.052f, 0.058f, 0.035f), Eye, 12);
            head.On(0.135f * side + 0.015f, 0.06f, 0.028f).Ball(0.015f, Glint, 8);
            head.On(0.195f * side, -0.07f).Ball(new Vector3(0.05f, 0.035f, 0.016f), "FF9A5A", 10);
            // The duck is seen from its side, so its wings are mirrored in Z, not in X like the
            // limbs of the others.
            m.At(new Vector3(-0.13f, 0.36f, 0.3f * side), new Vector3(-24 * side, 0, -14)).Ball(new Vector3(0.23f, 0.13f, 0.07f), wing, 12);
        }
    }

    /// <summary>
    /// Places an arm as one long ball. Its middle lies 0.8 of its half length from the shoulder, so
    /// the upper end reaches into the body and no gap opens at any angle. At 90 degrees, the
    /// teddy's arm of 0.2 has its middle 0.16 to the side and its tip at 0.36. The small share of
    /// -0.15 brings it towards the viewer.
    /// </summary>
    private static void Arm(MeshBuilder m, Vector3 shoulder, float side, float degrees, Vector3 radii, Paint paint)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        // Turning by the same angle, mirrored by side, lays the ball's long axis along the arm's
        // direction.
        m.At(shoulder + new Vector3(side * sin, -cos, -0.15f) * radii.Y * 0.8f, new Vector3(0, 0, degrees * side)).Ball(radii, paint, 10);
    }

    // The methods below build collision bodies, which are never seen. Don't change them: their corners decide how things fall and how
    // close they stand, in all existing levels.

    private static void DuckSolid(MeshBuilder m)
    {
        m.At(new Vector3(0, 0.32f, 0), new Vector3(0, 0, -6)).Ball(new Vector3(0.47f, 0.32f, 0.36f), Bright, 20);
        m.At(new Vector3(-0.42f, 0.47f, 0), new Vector3(0, 0, -40)).Ball(new Vector3(0.2f, 0.1f, 0.14f), Bright, 10);
        // Here head and beak point straight along X, unlike the visible head, which is turned.
        m.At(0.24f, 0.74f, 0).Ball(0.27f, Bright, 18);
        m.At(new Vector3(0.5f, 0.7f, 0)).Ball(new Vector3(0.14f, 0.055f, 0.13f), Bright, 10);
        foreach (var side in (float[])[-1, 1])
        {
            m.At(0.45f, 0.825f, 0.165f * side).Ball(0.036f, Bright, 8);
            m.At(new Vector3(-0.08f, 0.38f, 0.31f * side), new Vector3(0, 0, 12)).Ball(new Vector3(0.25f, 0.14f, 0.07f), Bright, 10);
        }
    }

    private static void TeddySolid(MeshBuilder m)
    {
        m.At(0, 0.36f, 0).Ball(new Vector3(0.36f, 0.36f, 0.3f), Bright, 16);
        m.At(OnFace(0, -0.03f, 0.32f)).Ball(new Vector3(0.07f, 0.05f, 0.05f), Bright, 10);
        foreach (var side in (float[])[-1, 1])
        {
            m.At(OnFace(0.24f * side, 0.2f, -0.02f)).Ball(new Vector3(0.12f, 0.11f, 0.09f), Bright, 10);
            m.At(OnFace(0.14f * side, 0.1f, 0.225f)).Ball(0.1f, Bright, 14);
            m.At(OnFace(0.14f * side - 0.022f, 0.175f, 0.29f)).Ball(0.05f, Bright, 10);
            m.At(new Vector3(0.34f * side, 0.48f, -0.12f), new Vector3(35, 0, 28 * side)).Ball(new Vector3(0.11f, 0.22f, 0.11f), Bright, 10);
            m.At(0.2f * side, 0.12f, -0.32f).Ball(new Vector3(0.14f, 0.13f, 0.2f), Bright, 10);
            m.At(0.2f * side, 0.13f, -0.5f).Ball(new Vector3(0.08f, 0.08f, 0.03f), Bright, 8);
        }
    }

    private static void PenguinSolid(MeshBuilder m)
    {
        // The flippers of this body stay at 24 degrees, and it has no rubber ring, whichever
        // penguin is shown.
        m.At(0, 0.42f, 0).Ball(new Vector3(0.35f, 0.42f, 0.32f), Bright);
        m.At(0, 0.84f, -0.04f).Ball(new Vector3(0.27f, 0.23f, 0.25f), Bright);
        m.At(OnFace(0, -0.07f, 0.28f)).Ball(new Vector3(0.075f, 0.05f, 0.11f), Bright, 8);
        foreach (var side in (float[])[-1, 1])
        {
            m.At(OnFace(0.1f * side, 0.04f, 0.16f)).Ball(0.115f, Bright, 10);
            m.At(OnFace(0.095f * side, 0.045f, 0.24f)).Ball(0.064f, Bright, 8);
            m.At(new Vector3(0.37f * side, 0.42f, -0.02f), new Vector3(0, 0, 24 * side)).Ball(new Vector3(0.07f, 0.26f, 0.14f), Bright, 9);
            m.At(0.15f * side, 0.05f, -0.27f).Ball(new Vector3(0.12f, 0.05f, 0.16f), Bright, 8);
        }
    }

    /// <summary>
    /// Turns a place on the face into one on the toy. The face is centred at (0, 0.84, -0.04) and
    /// tilted back by 0.7 radians, about 40 degrees, so "ahead" leads up as well as towards the
    /// viewer. The penguin's beak, at (0, -0.07, 0.28), comes to about (0, 0.97, -0.30). Teddy and
    /// penguin both depend on these numbers.
    /// </summary>
    private static Vector3 OnFace(float x, float up, float ahead)
    {
        var (sin, cos) = MathF.SinCos(0.7f);
        return new Vector3(x, 0.84f + up * cos + ahead * sin, -0.04f + up * sin - ahead * cos);
    }
}
