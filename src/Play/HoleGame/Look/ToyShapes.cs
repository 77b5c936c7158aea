/*
 * Models the toys among the items. All pairs names with drawing methods, and the car also has a
 * plainer Solid version that shares its wheels. Shapes are built from the ground at height 0
 * upwards, with their fronts towards negative z, except for the car, whose nose points along
 * positive x. Plastic is the tinted paint for main bodies, while White and the fixed colours mark
 * details that keep their own look.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

internal static class ToyShapes
{
    private static readonly Paint Plastic = new(Engine.Color.White, 0.55f, IsTinted: true), White = new(Engine.Color.Hex("FFFAF0"), 0.55f);

    public static ItemShape[] All { get; } =
    [
        new("ball", 1.15f, Ball),
        new("pin", 1.05f, Pin),
        new("block", 1, Block),
        new("rings", 1, Rings),
        new("car", 2.1f, Car) { Solid = CarSolid },
        new("gift", 1.3f, Gift),
    ];

    private static void Ball(MeshBuilder m)
    {
        // Six parts around, white every second time. The remainder in the paint function keeps the
        // index below 6 even if turn reaches 1.
        Paint[] parts = ["FF5A5F", "FFFFFF", "FFD23A", "FFFFFF", "3F9BF2", "FFFFFF"];
        m.At(new Vector3(0, 0.5f, 0), new Vector3(-42, 0, 24)).Lathe(MeshBuilder.Arc(0, 0, 0.5f, -90, 90, 12),
            (turn, _) => parts[(int)(turn * 6) % 6] with { Gloss = 0.6f }, 24);
        // Covers the pole where the six parts meet. It sits 0.485 along the ball's tilted axis, so
        // the angles -42 and 24 must be the same in all three places, or it slides off the pole.
        m.At(
            new Vector3(0, 0.5f, 0) + Vector3.Transform(new Vector3(0, 0.485f, 0), Engine.Scenes.Angles.Turn(new Vector3(-42, 0, 24))),
            new Vector3(-42, 0, 24))
            .Ball(new Vector3(0.1f, 0.03f, 0.1f), "FFFFFF", 10);
    }

    private static void Pin(MeshBuilder m)
    {
        Paint red = new(Engine.Color.Hex("F0443C"), 0.6f);
        var outline = V(
            0, 0, 0.16f, 0, 0.2f, 0.05f, 0.29f, 0.3f, 0.3f, 0.45f, 0.26f, 0.62f, 0.16f, 0.82f, 0.135f,
            0.9f, 0.13f, 0.96f, 0.135f, 1.02f, 0.18f, 1.14f, 0.18f, 1.25f, 0.12f, 1.34f, 0, 1.37f);
        // Steps 7 and 9 are two red bands around the neck, from 0.9 to 0.96 and from 1.02 to 1.14,
        // with step 8 white between them. Points added further down shift the numbers.
        m.At(0, 0, 0).Lathe(outline, (_, step) => step is 7 or 9 ? red : White, 18);
    }

    private static void Block(MeshBuilder m)
    {
        m.At(0, 0.45f, 0).RoundedBox(new Vector3(0.9f), 0.09f, Plastic);
        // The box ends at 0.9, and the star, 0.03 thick and centred at 0.905, stands out just
        // above it.
        m.At(new Vector3(0, 0.905f, 0), new Vector3(90, 0, 0)).Extrude(MeshBuilder.Star(5, 0.31f, 0.14f), 0.03f, 0.008f, White);
        foreach (var turn in (float[])[0, 90, 180, 270])
        {
            // Sine and cosine push the star out to the face that turn makes it look towards: 0
            // gives negative z, 90 negative x. At 0.455 it stands out from the wall at 0.45.
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            // Seen from above, its sides are short and in the shade: there white is grey, and a star flat.
            m.At(new Vector3(-sin * 0.455f, 0.48f, -cos * 0.455f), new Vector3(0, turn, 0))
                .Extrude([.. MeshBuilder.Star(5, 0.27f, 0.135f).Select(static point => point * new Vector2(1, 1.15f))], 0.03f, 0.008f, "FFF3C4");
        }
    }

    private static void Rings(MeshBuilder m)
    {
        m.At(0, 0, 0).Cylinder(0.46f, 0.09f, "FFF0D2", 22, 0.03f);
        string[] colours = ["FF5A5F", "FFA63A", "FFE04F", "63D471", "4FB7F5"];
        // The rings are 0.165 apart and 0.2 thick, so they rest in one another without gaps. Their
        // radius shrinks from 0.31 to 0.15; more than five would need more colours and a higher
        // ball on top.
        for (var i = 0; i < 5; i++)
            m.At(0, 0.18f + i * 0.165f, 0).Torus(0.31f - i * 0.04f, 0.1f, new Paint(Engine.Color.Hex(colours[i]), 0.6f), 22, 8);
        m.At(0, 1.02f, 0).Ball(0.13f, new Paint(Engine.Color.Hex("FF5A5F"), 0.7f), 12);
    }

    /// <summary>Round as a cushion, with stripes that lead over its roof to its nose.</summary>
    private static void Car(MeshBuilder m)
    {
        var glass = new Paint(Engine.Color.Hex("7FD4F7"), 0.9f);
        m.At(0, 0.33f, 0).RoundedBox(new Vector3(1.5f, 0.36f, 0.8f), 0.17f, Plastic, 3);
        m.At(0.5f, 0.44f, 0).Ball(new Vector3(0.24f, 0.13f, 0.31f), Plastic, 16);
        // One block of glass serves as all the windows. The roof lies on it, and the upright box
        // two lines below, slightly wider than the glass, divides it into front and rear windows.
        m.At(new Vector3(-0.08f, 0.62f, 0)).Extrude(V(-0.52f, -0.16f, 0.54f, -0.16f, 0.32f, 0.15f, -0.38f, 0.15f), 0.66f, 0.09f, glass);
        m.At(-0.11f, 0.78f, 0).RoundedBox(new Vector3(0.74f, 0.19f, 0.66f), 0.095f, Plastic, 3);
        m.At(-0.11f, 0.62f, 0).RoundedBox(new Vector3(0.08f, 0.32f, 0.69f), 0.03f, Plastic, 1);
        // Mirrors stripes, lamps and handles across the car's length. The stripes lie only a few
        // thousandths above the roof, and those on the nose are tilted by 9 degrees to follow its
        // slope.
        foreach (var side in (float[])[-1, 1])
        {
            m.At(-0.11f, 0.872f, 0.085f * side).RoundedBox(new Vector3(0.56f, 0.02f, 0.09f), 0.01f, White, 1);
            m.At(new Vector3(0.53f, 0.565f, 0.085f * side), new Vector3(0, 0, -9)).RoundedBox(new Vector3(0.26f, 0.02f, 0.09f), 0.01f, White, 1);
            m.At(0.7f, 0.4f, 0.25f * side).Ball(new Vector3(0.07f, 0.08f, 0.09f), "FFF3B0", 10);
            m.At(-0.73f, 0.38f, 0.26f * side).Ball(new Vector3(0.04f, 0.06f, 0.09f), "F0443C", 8);
            m.At(0.06f, 0.42f, 0.4f * side).RoundedBox(new Vector3(0.1f, 0.03f, 0.03f), 0.01f, "E4E9F2", 1);
        }
        Wheels(m);
    }

    /// <summary>
    /// Body, roof and wheels without glass, lamps or stripes. The roof is a slab held above the
    /// body, with nothing between them.
    /// </summary>
    private static void CarSolid(MeshBuilder m)
    {
        m.At(0, 0.33f, 0).RoundedBox(new Vector3(1.5f, 0.34f, 0.8f), 0.13f, Plastic);
        m.At(-0.05f, 0.82f, 0).RoundedBox(new Vector3(0.76f, 0.1f, 0.7f), 0.05f, Plastic);
        foreach (var side in (float[])[-1, 1])
            m.At(0.745f * side, 0.36f, 0).Ball(new Vector3(0.03f, 0.06f, 0.34f), Plastic, 8);
        Wheels(m);
    }

    /// <summary>
    /// Shared by Car and CarSolid, so a change here shows in both.
    /// </summary>
    private static void Wheels(MeshBuilder m)
    {
        foreach (var x in (float[])[-0.46f, 0.46f])
        {
            foreach (var side in (float[])[-1, 1])
            {
                // The centre's height equals the radius of 0.2, so the tyres touch the ground.
                // Turning by 90 * side makes them grow outwards from 0.31 to 0.44, a little beyond
                // the body's 0.4; the hub starts at 0.43 and covers the middle.
                m.At(new Vector3(x, 0.2f, 0.31f * side), new Vector3(90 * side, 0, 0)).Cylinder(0.2f, 0.13f, "2A2340", 16, 0.03f);
                m.At(new Vector3(x, 0.2f, 0.43f * side), new Vector3(90 * side, 0, 0)).Cylinder(0.1f, 0.025f, "E4E9F2", 12, 0.008f);
            }
        }
        foreach (var side in (float[])[-1, 1])
            m.At(0.72f * side, 0.24f, 0).RoundedBox(new Vector3(0.1f, 0.07f, 0.7f), 0.03f, "E4E9F2", 1);
    }

    private static void Gift(MeshBuilder m)
    {
        Paint ribbon = new(Engine.Color.Hex("FFE9A8"), 0.5f);
        m.At(0, 0.36f, 0).RoundedBox(new Vector3(0.88f, 0.72f, 0.88f), 0.05f, Plastic);
        m.At(0, 0.73f, 0).RoundedBox(new Vector3(1, 0.2f, 1), 0.05f, Plastic);
        // The two ribbons are slabs that pass through the whole gift. Being 1.03 wide and ending
        // at 0.845, they stand out by 0.015 beyond the lid's sides and top; enlarging the lid
        // needs larger ribbons.
        m.At(0, 0.42f, 0).RoundedBox(new Vector3(0.2f, 0.85f, 1.03f), 0.02f, ribbon, 1);
        m.At(0, 0.42f, 0).RoundedBox(new Vector3(1.03f, 0.85f, 0.2f), 0.02f, ribbon, 1);
        // Two loops tilted to opposite sides and stretched by their scale make the bow; the ball
        // hides where they meet.
        foreach (var side in (float[])[-1, 1])
            m.At(new Vector3(0.2f * side, 0.93f, 0), new Vector3(70, 0, 22 * side), new Vector3(1.2f, 1, 0.8f)).Torus(0.14f, 0.05f, ribbon, 14, 7);
        m.At(0, 0.9f, 0).Ball(0.085f, ribbon, 10);
    }
}
