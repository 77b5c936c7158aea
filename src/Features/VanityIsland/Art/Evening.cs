/*
 * Composes the island at dusk: the scene itself, a glow for each lamp, and a sky with lanterns and
 * fireworks. Pictures and moving machines come from the shared island art and are placed relative
 * to the middle of its frame. The light sprites are painted here and baked into the atlas through
 * Baked. Most motion belongs to the particles and machines, but the lighthouse beam is turned by
 * Sweep on each frame.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.VanityIsland.Art;

/// <summary>The finished island when its lamps are lit.</summary>
public static class Evening
{
    /// <summary>
    /// Half of 1125 x 2436, which is (562.5, 1218). The art and the machines measure their offsets
    /// from this point.
    /// </summary>
    private static readonly Vector2 Middle = IslandArt.Frame / 2;

    /// <summary>From front to back: the order in which the lights go on.</summary>
    private static readonly string[] Lights = ["harbour", "garden", "windmill", "carousel", "bakery", "balloon", "lighthouse", "ferris", "treehouse"];

    public static SceneObject Island()
    {
        var dusk = new Machines(IslandArt.Dusk, Middle);
        var (large, small) = dusk.Boats();
        // Later children cover earlier ones, so this order is the depth. The beam comes before the
        // ground to pass behind it, and the visitors are split into three groups so that machines
        // can stand between them. Those at the shore come last, as nothing stands before them.
        return Group(0, 0,
            // These islets hide those of the daytime.
            IslandScenery.Islets(IslandArt.Dusk),
            Beam(dusk),
            IslandArt.Dusk.Ground("full", Middle),
            dusk.Waterfall(),
            dusk.BigWheel(out _),
            IslandScenery.Visitors(IslandArt.Dusk, GuestPlace.Hill),
            dusk.Smoke(), dusk.Merry(out _), dusk.Balloon(), dusk.Sails(out _),
            IslandScenery.Visitors(IslandArt.Dusk, GuestPlace.Square),
            dusk.Fountain(), large, small, dusk.Ducks(), IslandScenery.Visitors(IslandArt.Dusk, GuestPlace.Shore)).At(0, 0);
    }

    /// <summary>A warm light around each thing, in the order in which the lamps are lit.</summary>
    public static SceneObject[] Glows()
    {
        var machines = new Machines(IslandArt.Day, Middle);
        // The result has the order of Lights, and each glow starts switched off, so a caller can
        // light them one after another by index.
        return [.. Lights.Select(name =>
        {
            var glow = Group(430, 430);
            glow.Add(new Image { Sprite = Glow, Tint = Color.Hex("FFB45A").Fade(0.75f), Additive = true });
            // The frame's y runs downwards, so subtracting 90 lifts the light: a thing at y 1200
            // glows around 1110.
            return machines.At(glow, Things.PointOf(name) - new Vector2(0, 90)).Off();
        })];
    }

    /// <summary>Lanterns that rise, and now and then a firework.</summary>
    public static SceneObject Sky()
    {
        // The directions stay within 6 degrees of straight up. Each lantern fades in over the
        // first 12% of its life and out over the last 15%; for one that lives 16 seconds, that is
        // about 1.9 and 2.4 seconds, so none appears or vanishes abruptly.
        var sky = Group(0, 0, Machines.Stream(new ParticleSettings
        {
            Sprites = [Lantern],
            Burst = 5,
            Rate = 0.5f,
            Loops = true,
            Life = (16, 22),
            Speed = (52, 86),
            Direction = (84, 96),
            Size = (46, 84),
            Turn = 0,
            TurnSpeed = (-1.5f, 1.5f),
            Area = new Vector2(1100, 1500),
            AlphaOverLife = new(new(0, 0), new(0.12f, 1), new(0.85f, 1), new(1, 0)),
        }).At(0, -300)).At(0, 0);
        // The first waits, 0.4, 2.3 and 4.1, all lie within the 6.5 that Firework gives to
        // NowAndThen, so the three don't start together.
        foreach (var (x, y, wait, color) in ((float, float, float, string)[])[
            (-40, 960, 0.4f, "FFE27A"), (230, 860, 2.3f, "FF8FC8"), (-250, 800, 4.1f, "8FE9FF")])
            sky.Add(Firework(wait, Color.Hex(color)).At(x, y));
        return sky;
    }

    private static SceneObject Firework(float wait, Color color)
    {
        // A spark that lives 1.1 seconds is unseen for the first 0.11, at full strength from 0.22
        // to 0.66, and then fades.
        var rocket = new ParticleSystem(new ParticleSettings
        {
            Sprites = [Machines.Cloudlet],
            Burst = 54,
            Duration = 0.1f,
            Life = (1.1f, 1.7f),
            Speed = (150, 520),
            Drag = 0.08f,
            Size = (9, 20),
            Gravity = new Vector2(0, -70),
            Colors = [color, Color.White],
            // Only visible after the particles have separated.
            AlphaOverLife = new(new(0, 0), new(0.1f, 0), new(0.2f, 1), new(0.6f, 1), new(1, 0)),
            Additive = true,
        })
        { PlaysAtOnce = false };
        var place = Group(0, 0);
        place.Add(rocket);
        // The rocket has PlaysAtOnce switched off, so it stays dark until this component calls
        // Play.
        place.Add(new NowAndThen(6.5f, rocket.Play) { First = wait });
        return place;
    }

    /// <summary>The lighthouse's light goes round behind the island.</summary>
    private static SceneObject Beam(Machines machines)
    {
        // The size is 2.5 times that of the 600 x 96 sprite, which keeps its proportions. The two
        // cones meet in the middle, so the lamp's point is also the one that Sweep turns the light
        // about.
        var beam = Group(1500, 240);
        beam.Add(new Image { Sprite = BeamArt, Additive = true });
        beam.Add(new Sweep());
        return machines.At(beam, Things.PointOf("lamp"));
    }

    /// <summary>
    /// White, so that the tint in Glows decides the colour. It reaches zero at radius 50, the edge
    /// of the sprite, and leaves no visible border.
    /// </summary>
    private static Sprite Glow => Baked("glow", new Vector2(100), static canvas =>
        canvas.Oval(50, 50, 100, 100, Paints.Around(50, 50, 50, Color.White, Color.White.Fade(0.45f), Color.White.Fade(0))));

    private static Sprite BeamArt => Baked("beam", new Vector2(600, 96), static canvas =>
    {
        // Strongest along its middle, and without an edge.
        const int layers = 12;
        for (var i = 1; i <= layers; i++)
        {
            // The half height grows from about 3.7 in the first layer to 44 in the twelfth. The
            // middle lies under all twelve and the rim under one, which makes the soft falloff.
            // The widest reaches from y 4 to 92 and so stays within the sprite's 96.
            var half = 44f * i / layers;
            // Two cones joined at a narrow waist: at x 300 the half height is a sixth of that at
            // both ends.
            using var cone = Paints.Path(
                $"M300 {48 - half / 6} L600 {48 - half} L600 {48 + half} L300 {48 + half / 6} L0 {48 + half} L0 {48 - half}Z");
            canvas.Shape(
                cone,
                Paints.Around(300, 48, 290, Color.Hex("FFF3B8").Fade(0.09f), Color.Hex("FFE9A0").Fade(0.035f), Color.Hex("FFE9A0").Fade(0)));
        }
    });

    private static Sprite Lantern => Baked("lantern", new Vector2(60, 76), static canvas =>
    {
        // Painted from back to front: the halo, the paper over it, and the darker opening at the
        // paper's lower edge.
        canvas.Oval(30, 38, 60, 76, Paints.Around(30, 38, 34, Color.Hex("FFB45A").Fade(0.55f), Color.Hex("FFB45A").Fade(0)));
        using var paper = Paints.Path($"M18 16 Q30 12 42 16 L40 56 Q30 60 20 56Z");
        canvas.Shape(paper, Paints.Down(14, 58, Color.Hex("FF9F3A"), Color.Hex("FFC95E"), Color.Hex("FFF0B0")));
        canvas.Oval(30, 56, 18, 5, Paints.Plain(Color.Hex("C8682A")));
    });

    /// <summary>
    /// The name becomes part of the atlas key. IslandArt and IslandScenery bake under the same
    /// "island/" prefix, so a new name must not clash with theirs.
    /// </summary>
    private static Sprite Baked(string name, Vector2 size, Action<SKCanvas> draw) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"island/{name}", size, 0, default, draw);

    private sealed class Sweep : Component, IEachFrame
    {
        public void EachFrame()
        {
            // One turn takes 11 seconds. The cosine narrows and mirrors the beam while the sine
            // tilts it: at 0 it is at full width and level, at 2.75 it has no width and leans 9
            // degrees, at 5.5 it is mirrored. The remainder is taken before the cast to float,
            // which keeps the motion smooth when the clock has run for long.
            var turn = (float)(GameHost.Current.Clock.Now % 11 / 11) * MathF.Tau;
            var rect = Placing.RectOf(this);
            rect.LocalScale = new Vector3(MathF.Cos(turn), 1, 1);
            rect.LocalAngles = new Vector3(0, 0, 9 * MathF.Sin(turn));
        }
    }
}
