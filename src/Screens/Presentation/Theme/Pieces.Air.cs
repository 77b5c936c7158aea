/*
 * Builds the scene objects for sky and water: a picture from Drawn or a particle system is put
 * into a group, and components such as Floating and Fluttering move it from then on. Petals,
 * bubbles, gold scraps and fireflies differ only in what they hand to Drifting, while Glitter and
 * Spray have settings of their own. All particles fade in and out, so none pops up or vanishes at
 * once. Directions are degrees, with 90 upwards and 270 downwards.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Particles;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// Small things that move in the air and on the water of the lobby's areas, so gently that they don't distract from the play button.
/// </summary>
public static partial class Pieces
{
    internal static SceneObject Petals() => Drifting([Picture("petal")], 0.5f, (250, 285), (34, 54), (26, 44), Color.White);

    /// <summary>Soap bubbles that rise from the ground, and burst below the things at the upper edge.</summary>
    internal static SceneObject SoapBubbles() => Drifting([Picture("soapBubble")], 0.7f, (78, 100), (24, 44), (34, 84), Color.White).At(0, -900);

    internal static SceneObject GoldScraps() =>
        Drifting([Scrap, Curl], 0.9f, (255, 285), (34, 60), (14, 24), Color.Hex("FFE58A"), Color.Hex("FFC93A"), Color.Hex("FFF6D8"));

    /// <summary>
    /// The full circle of directions lets them wander, where petals and scraps only sink.
    /// </summary>
    internal static SceneObject Fireflies() => Drifting([Firefly], 1, (0, 360), (6, 20), (22, 40), Color.Hex("FFF3A0"), Color.Hex("FFE070"));

    /// <summary>Large and quiet.</summary>
    internal static SceneObject Moon()
    {
        var moon = Group(300, 300);
        moon.Add(new Image
        {
            Sprite = Drawn("moonlight", new Vector2(300), 0, static canvas =>
            {
                // The glow comes first, under the disc, and reaches alpha 0 just at the picture's
                // edge, 150 from the middle, so that no border shows.
                canvas.Oval(150, 150, 300, 300, Paints.Around(150, 150, 150, Color.Hex("FFF4C8").Fade(0.6f), Color.Hex("FFF4C8").Fade(0)));
                // The shades run from 72 to 228, which is the disc's own height: 150 less and plus
                // half of 156.
                canvas.Oval(150, 150, 156, 156, Paints.Down(72, 228, Color.Hex("FFFBE4"), Color.Hex("F4DFA4")));
                foreach (var (x, y, width) in ((float, float, float)[])[(122, 128, 34), (178, 170, 44), (136, 190, 22), (176, 112, 18)])
                    canvas.Oval(x, y, width, width * 0.9f, Paints.Plain(Color.Hex("E2C888").Fade(0.6f)));
            }),
        });
        return moon;
    }

    /// <summary>The sun on the bay, and a sail that rocks there.</summary>
    internal static SceneObject Bay()
    {
        var sail = Group(80, 90).Bottom(692, -214);
        sail.Add(new Image { Sprite = Drawn("sail", new Vector2(80, 90), 2, static canvas => Lands.Sail(canvas, 36, 75, 0.78f, "FF8FAB")) });
        sail.Add(new Floating(4, 3.4f, swing: 3, across: 12));
        // The water comes after the sail and so glitters in front of it.
        return Group(0, 0, sail, Group(0, 0, Glitter(640, 96, 16)).Bottom(672)).Fill();
    }

    /// <summary>Sunlight on water: short lines that come and go.</summary>
    public static SceneObject Glitter(float width, float height, int count)
    {
        var water = Group(0, 0);
        // A life is 2 on average, so a rate of half the count keeps about that many lines: for 16,
        // 8 times 2. The burst has the full count there from the beginning. Without any turn, the
        // lines stay level like the water.
        water.Add(new ParticleSystem(new ParticleSettings
        {
            Sprites = [WaterLine],
            Burst = count,
            Rate = count * 0.5f,
            Loops = true,
            Life = (1.4f, 2.6f),
            Speed = (4, 12),
            Direction = (0, 0),
            Size = (3.5f, 7),
            Turn = 0,
            TurnSpeed = 0,
            Area = new Vector2(width, height),
            AlphaOverLife = FadeInAndOut,
        }));
        return water;
    }

    /// <summary>Water that falls over an edge.</summary>
    public static SceneObject Spray(float width, float height)
    {
        var fall = Group(0, 0);
        // Speed grows with the height, so that a drop falls a like share of any edge: for a height
        // of 100, between 90 × 0.7 = 63 and 130 × 1 = 130. The area is only 8 high, as all drops
        // start at the edge.
        fall.Add(new ParticleSystem(new ParticleSettings
        {
            Sprites = [Flake],
            Rate = 12,
            Loops = true,
            Life = (0.7f, 1),
            Speed = (height * 0.9f, height * 1.3f),
            Direction = (266, 274),
            Size = (8, 15),
            Area = new Vector2(width, 8),
            AlphaOverLife = FadeInAndOut,
        }));
        return fall;
    }

    /// <summary>Flutters about its place.</summary>
    public static SceneObject Butterfly(string color, float phase)
    {
        var wings = Group(52, 44).At(0, 0);
        // The colour belongs in the picture's name, because the drawing depends on it.
        wings.Add(new Image
        {
            Sprite = Drawn($"butterfly {color}", new Vector2(52, 44), 2, canvas =>
            {
                var (wing, rim) = (Color.Hex(color), Color.Lerp(Color.Hex(color), Color.Hex("3A1466"), 0.62f));
                // Both sides start from 26, the middle of the 52 wide picture, and the sign
                // mirrors the places.
                foreach (var (side, x) in ((float, float)[])[(-1, 26), (1, 26)])
                {
                    // The lower wing is drawn first, and the larger upper one overlaps it.
                    foreach (var (place, y, width, height) in ((float, float, float, float)[])[(11, 32, 17, 18), (13, 15, 22, 26)])
                    {
                        canvas.Oval(x + side * place, y, width, height, Paints.Plain(rim));
                        // Being 6 smaller all over, it leaves a rim 3 wide.
                        canvas.Oval(x + side * place, y, width - 6, height - 6, Paints.Plain(wing));
                        canvas.Oval(x + side * (place + 1), y - 2, width * 0.3f, height * 0.3f, Paints.Plain(Color.White.Fade(0.75f)));
                    }
                }
            }),
        });
        // Only the wings flutter; the body is a separate object so that it keeps its shape.
        wings.Add(new Fluttering(phase));
        var body = Group(7, 36).At(0, -1);
        body.Add(new Image
        {
            Sprite = Drawn(
                "butterfly's body", new Vector2(7, 36), 2,
                static canvas => canvas.Round(0, 0, 7, 36, 3.5f, Paints.Plain(Color.Hex("4A2468")))),
        });
        // The lean has a group of its own inside, so it doesn't tilt the ways of the floating
        // around it. The two floatings take 3.1 and 9.7 seconds, which come together again only
        // after 300.7, so the path hardly seems to repeat. The phase sets butterflies apart from
        // each other.
        var (rising, crossing) = (Group(0, 0, Group(0, 0, wings, body).At(0, 0).Turn(-24)), Group(0, 0));
        rising.Add(new Floating(30, 3.1f, phase: phase));
        crossing.Add(rising.At(0, 0)).Add(new Floating(16, 9.7f, phase: phase, across: 74));
        return crossing;
    }

    /// <summary>Particles in the whole sky, behind everything that stands there.</summary>
    private static SceneObject Drifting(Sprite[] sprites, float rate, Span direction, Span speed, Span size, params Color[] colors)
    {
        var air = Group(0, 0).At(0, 0);
        // The burst is what the rate brings during the shortest life, 14, so the sky isn't empty
        // at first. Decimals are cut off: a rate of 0.9 gives 12.6, thus 12. A rate below about
        // 0.07 would start with none.
        air.Add(new ParticleSystem(new ParticleSettings
        {
            Sprites = sprites,
            Burst = (int)(rate * 14),
            Rate = rate,
            Loops = true,
            Life = (14, 20),
            Speed = speed,
            Direction = direction,
            Size = size,
            TurnSpeed = (-40, 40),
            Area = new Vector2(1500, 1900),
            Colors = colors,
            AlphaOverLife = FadeInAndOut,
        }));
        return air;
    }

    /// <summary>
    /// White, so that the particle colours can tint it. Half the light is left at 7.5 from the
    /// middle, and none at the edge.
    /// </summary>
    private static Sprite Firefly => Drawn(
        "firefly", new Vector2(30), 0,
        static canvas => canvas.Oval(15, 15, 30, 30, Paints.Around(15, 15, 15, Color.White, Color.White.Fade(0.5f), Color.White.Fade(0))));
    /// <summary>
    /// From 1 to 7 it is 6 high, so a radius of 3 makes fully round ends, and the free row above
    /// and below leaves room for soft edges.
    /// </summary>
    private static Sprite WaterLine =>
        Drawn("waterLine", new Vector2(40, 8), 0, static canvas => canvas.Round(0, 1, 40, 7, 3, Paints.Plain(Color.White.Fade(0.85f))));
}
