/*
 * Builds the particle effects of celebrations: raining paper, bursts, and stars that twinkle or
 * trail. Confetti and Twinkles return scene objects with looping systems inside, and Confetti
 * reuses Twinkles for its stars. The other factories return a bare ParticleSystem with PlaysAtOnce
 * off, so the caller has to add it to an object and play it. The effects share three small white
 * sprites, which leave the colour to the settings, and most stars fade or grow along the one curve
 * in FadeInAndOut.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Particles;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>
    /// Used by Confetti and Cannon. The sprites are plain white, so these colours can show
    /// unchanged on the paper.
    /// </summary>
    private static readonly Color[] Festive = [Color.Hex("FFD84A"), Color.Hex("6FD6FF"), Color.Hex("FF8FAB"), Color.Hex("A6F25B"), Color.White];

    /// <summary>Paper that rains over the whole screen, with twinkling stars.</summary>
    public static SceneObject Confetti()
    {
        // The burst fills the screen at once and the rate keeps it full: 12 scraps a second that
        // live 7 seconds on average make about 84, close to the 80 of the burst. Directions of 250
        // to 290 degrees lie within 20 degrees of straight down. Scrap is listed twice beside one
        // Curl to make flat paper the more frequent kind.
        var paper = new ParticleSystem(new ParticleSettings
        {
            Sprites = [Scrap, Scrap, Curl],
            Burst = 80,
            Rate = 12,
            Loops = true,
            Life = (5, 9),
            Speed = (60, 200),
            Direction = (250, 290),
            Size = (17, 30),
            TurnSpeed = (-160, 160),
            Gravity = new Vector2(0, -14),
            Area = new Vector2(1200, 2400),
            Colors = Festive,
            AlphaOverLife = FadeInAndOut,
        });
        // The group needs no size of its own, because the system's Area spreads the paper around
        // this middle point.
        var rain = Group(0, 0).At(0, 0);
        rain.Add(paper);
        // The twinkles are added before the rain, so the paper falls in front of them.
        return Group(0, 0, Twinkles(1000, 560).At(0, 760), rain).Fill();
    }

    /// <summary>Shoots paper in a direction, in degrees from the right, when it is played.</summary>
    public static ParticleSystem Cannon(float direction) => new(new ParticleSettings
    {
        Sprites = [Scrap, Scrap, Curl],
        Burst = 60,
        Duration = 0.1f,
        Life = (1.2f, 2.2f),
        Speed = (1600, 5600),
        Direction = (direction - 16, direction + 16),
        Drag = 0.16f,
        Size = (22, 40),
        TurnSpeed = (-420, 420),
        Gravity = new Vector2(0, -900),
        Colors = Festive,
    })
    { PlaysAtOnce = false };

    /// <summary>A rocket of this colour, which bursts when it is played.</summary>
    public static ParticleSystem Firework(Color color) => new(new ParticleSettings
    {
        Sprites = [Twinkle],
        Burst = 60,
        Duration = 0.1f,
        Life = (0.8f, 1.5f),
        Speed = (260, 1100),
        Drag = 0.06f,
        Size = (24, 62),
        Gravity = new Vector2(0, -190),
        Colors = [color, color, Color.White],
        AlphaOverLife = FadeInAndOut,
    })
    { PlaysAtOnce = false };

    /// <summary>A ring of stars that widens quickly around a small part when it is played.</summary>
    public static ParticleSystem Sparks() => new(new ParticleSettings
    {
        Sprites = [Twinkle],
        Burst = 34,
        Duration = 0.1f,
        Life = (0.6f, 0.95f),
        Speed = (900, 1200),
        Drag = 0.03f,
        Size = (40, 84),
        Colors = [Color.White, Color.Hex("FFF3B0"), Color.Hex("FFD84A")],
        AlphaOverLife = FadeInAndOut,
    })
    { PlaysAtOnce = false };

    /// <summary>Stars that appear and disappear around something precious. The count is the number of visible ones.</summary>
    public static SceneObject Twinkles(float width, float height, int count = 8)
    {
        var sky = Group(0, 0);
        // The burst shows the full count at once, and the rate replaces what dies. With a count of
        // 8, 7 stars a second that live 1.3 seconds on average make about 9 at a time, and some of
        // those are too small to see because their size starts and ends at zero. Change burst and
        // rate together, or the sky starts fuller or emptier than it stays. Without speed and
        // turn, each star stays upright where it appeared.
        sky.Add(new ParticleSystem(new ParticleSettings
        {
            Sprites = [Twinkle],
            Burst = count,
            Rate = count * 0.875f,
            Loops = true,
            Life = (0.8f, 1.8f),
            Speed = 0,
            Size = (34, 76),
            Turn = 0,
            TurnSpeed = 0,
            Area = new Vector2(width, height),
            SizeOverLife = FadeInAndOut,
        }));
        return sky;
    }

    /// <summary>What bursts out of a part where something has landed.</summary>
    public static ParticleSystem Sparkles(float width) => new(new ParticleSettings
    {
        Sprites = [Twinkle],
        Burst = 10,
        Duration = 0.6f,
        Life = (0.35f, 0.7f),
        Speed = (width, width * 2.4f),
        Drag = 0.02f,
        Size = (20, 52),
        Area = new Vector2(width * 0.5f, 40),
        Colors = [Color.White, Color.Hex("FFF3B0"), Color.Hex("FFD84A")],
        SizeOverLife = FadeInAndOut,
    })
    { PlaysAtOnce = false };

    /// <summary>The trail of sparkles behind something precious.</summary>
    public static ParticleSystem Trail() => new(new ParticleSettings
    {
        Sprites = [Twinkle],
        Rate = 70,
        Life = (0.3f, 0.8f),
        Speed = (20, 140),
        Size = (28, 76),
        Colors = [Color.White, Color.Hex("FFF3B0"), Color.Hex("FFD84A")],
        SizeOverLife = FadeInAndOut,
    })
    { PlaysAtOnce = false };

    /// <summary>
    /// A star with four points that touch the middles of the sides of its 60 by 60 square. The
    /// curves between them bend in towards the centre, which makes the points thin.
    /// </summary>
    private static Sprite Twinkle => Drawn("twinkle", new Vector2(60), 0, static canvas => canvas.Shape(
        Paints.Path($"M30 0 C32 22 38 28 60 30 C38 32 32 38 30 60 C28 38 22 32 0 30 C22 28 28 22 30 0Z"), Paints.Plain(Color.White)));

    /// <summary>
    /// Goes from 0 to 1 in the first quarter of a life and back to 0 in the last. A star that lives
    /// 1.2 seconds takes 0.3 to appear and 0.3 to vanish. It works on a share of the life, so it
    /// fits short and long lives alike, and serves for alpha as well as for size.
    /// </summary>
    private static Engine.Motion.AnimationCurve FadeInAndOut => new(new(0, 0, 5, 5), new(0.25f, 1), new(0.75f, 1), new(1, 0, -5, -5));

    private static Sprite Scrap => Drawn("scrap", new Vector2(40, 26), 0, static canvas => canvas.Round(0, 0, 40, 26, 6, Paints.Plain(Color.White)));

    /// <summary>
    /// The curve keeps 5 away from the left and right edges, which leaves room for half of the
    /// line's width of 8.
    /// </summary>
    private static Sprite Curl => Drawn("curl", new Vector2(50, 30), 2, static canvas =>
        canvas.Shape(Paints.Path($"M5 20 C12 0 20 4 25 15 C30 26 38 30 45 10"), Paints.Line(Color.White, 8)));
}
