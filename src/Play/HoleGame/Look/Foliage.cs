/*
 * Draws plants into a MeshBuilder that the caller owns: leafy bushes, tiered firs and blossoms.
 * Bush covers a dark ball with small tufts, whose colours come from Shades and whose triangles
 * come from Tuft. Blossom builds its petals in a plane that Across finds, and Facing turns their
 * triangles outwards. The place set by the builder's At stays in force for the triangles that
 * follow, so each method sets it before adding any.
 */
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Round tufts that bulge out of each other, as soft as the toys beside them.</summary>
internal static class Foliage
{
    /// <summary>
    /// Tuft makes 8 * 4 cells of two triangles from these, and Shades one colour for each of the 4
    /// + 1 rings of corners.
    /// </summary>
    private const int TuftSides = 8, TuftRings = 4;

    /// <summary>Shade between the tufts, then they themselves from the lowest to the topmost.</summary>
    public readonly record struct Greens(string Shade, string Low, string Middle, string Top);

    public static readonly Greens Fresh = new("2A8A3C", "3CA542", "55C04A", "7FDB5C"),
        Deep = new("2B8449", "36994F", "44B058", "66CB66"),
        Sunny = new("3F9634", "58B43A", "7BCF45", "A8E65E");

    /// <summary>A round bush; the ground or another one hides what is lower than that.</summary>
    public static void Bush(MeshBuilder m, Vector3 middle, float radius, Greens greens, int tufts = 14, float lowest = -0.45f)
    {
        // More tufts make smaller ones: 14 give 0.41 of the radius, 24 give 0.32. The centres sit
        // at 1 - size, so the tufts just reach the bush's radius. Below three tufts, size would
        // pass 1 and the centres would change sides.
        var (size, crease) = (1.55f / MathF.Sqrt(tufts), m.Crease);
        m.Crease = 70;
        // Fills the gaps between the tufts with shade, and stays within the radius so that the
        // tufts stand out of it.
        m.At(middle).Ball(radius * 0.78f, new Paint(Color.Hex(greens.Shade), 0), 10);
        // One tuft has to be at the very top, or the player could see between the others.
        foreach (var way in Spread(tufts).Skip(1).Prepend(Vector3.UnitY))
        {
            // Directions too far down get no tuft, which saves triangles nobody sees. The
            // direction must have length 1, since Y also chooses the colours.
            if (way.Y > lowest)
                Tuft(m, middle + way * (radius * (1 - size)), radius * size, Shades(greens, way.Y));
        }
        // The builder goes on to draw other parts of the same item, which must get back the crease
        // they had before.
        m.Crease = crease;
    }

    /// <summary>Tier upon tier of round branches, which end in another colour.</summary>
    public static void Fir(MeshBuilder m, string[] tiers, Paint tips, float x = 0, float z = 0, float size = 1)
    {
        // Used twice below: six segments for each branch around the tier, and eight bumps in its
        // outline.
        const int branches = 8;
        m.At(x, 0, z).Cylinder(0.16f * size, 0.5f * size, "9A5F30", 10);
        // Tiers are given from the bottom up. Their radius shrinks 0.84, 0.65, 0.46, 0.27, 0.08,
        // so a sixth tier would get a negative one.
        var (height, radius) = (0.3f, 0.84f);
        foreach (var tier in tiers)
        {
            Paint needles = new(Color.Hex(tier), 0.1f);
            // The turn grows by 0.47 * 50 = 23.5 degrees a tier, about half of the 45 between
            // branches, so branches lie over the gaps below. The outline swings between 0.84 in
            // the notches and 1.04 at the tips, and the root keeps the notches narrow and the
            // branches round.
            m.At(new Vector3(x, height * size, z), new Vector3(0, height * 50, 0), new Vector3(size)).Lathe(
                V(
                    0, 0.14f, radius * 0.9f, 0, radius, 0.06f, radius * 0.93f, 0.15f,
                    radius * 0.78f, 0.25f, radius * 0.45f, 0.5f, 0.1f, 0.8f, 0, 0.84f),
                (_, ring) => ring is 1 or 2 or 3 ? tips : needles,
                branches * 6,
                static turn => 0.84f + 0.2f * MathF.Sqrt(MathF.Abs(MathF.Sin(turn * MathF.PI * branches))));
            height = height + 0.47f;
            radius = radius - 0.19f;
        }
    }

    /// <summary>Five petals around a yellow heart, on a bush's leaves.</summary>
    public static void Blossom(MeshBuilder m, Vector3 middle, Vector3 way, float size, string petals)
    {
        // The direction has to have length 1, as it sets both the height of the petals and the
        // length of up.
        var (side, up) = Across(way);
        var paint = new Paint(Color.Hex(petals), 0.05f).Pack();
        // Gives a point relative to the middle: far is measured in the plane of the petals, high
        // along the way they face.
        Vector3 At(float turn, float far, float high) => way * (high * size) + (side * MathF.Cos(turn) + up * MathF.Sin(turn)) * (far * size);
        m.At(middle);
        for (var i = 0; i < 5; i++)
        {
            var turn = i * MathF.Tau / 5;
            // A petal is a fan of three triangles from -0.5 to 0.5 radians. Petals are 1.26
            // radians apart, so a gap of about 0.26 stays between them.
            Vector3 heart = At(turn, 0, 0.12f), a = At(turn - 0.5f, 0.72f, 0.2f), b = At(turn - 0.24f, 1, 0.14f),
                c = At(turn + 0.24f, 1, 0.14f), d = At(turn + 0.5f, 0.72f, 0.2f);
            Facing(m, way, heart, a, b, paint);
            Facing(m, way, heart, b, c, paint);
            Facing(m, way, heart, c, d, paint);
        }
        m.At(middle + way * (0.16f * size)).Ball(0.3f * size, "FFC928", 7);
    }

    /// <summary>Higher tufts are brighter, and so is the top of each tuft.</summary>
    private static uint[] Shades(Greens greens, float height)
    {
        Color[] known = [Color.Hex(greens.Shade), Color.Hex(greens.Low), Color.Hex(greens.Middle), Color.Hex(greens.Top)];
        return [.. Enumerable.Range(0, TuftRings + 1).Select(ring =>
        {
            // Picks a place on the scale of four colours. At height 0 the lowest ring gets 0.55,
            // between Shade and Low, and the topmost 2.65, between Middle and Top. The limit of
            // 2.999 keeps the index after it within the array, even at height 1, where the sum
            // would be 3.4.
            var at = Math.Clamp(0.55f + 0.75f * height + 2.1f * ring / TuftRings, 0, 2.999f);
            return new Paint(Color.Lerp(known[(int)at], known[(int)at + 1], at % 1), 0).Pack();
        })];
    }

    private static void Tuft(MeshBuilder m, Vector3 middle, float radius, uint[] shades)
    {
        m.At(middle);
        Vector3 Point(int turn, int ring)
        {
            // Ring 0 is the lower pole and ring 4 the upper one; both shrink to a point, so one
            // triangle of each cell there has practically no area.
            var ((sin, cos), (up, away)) = (MathF.SinCos(turn * MathF.Tau / TuftSides), MathF.SinCos((ring / (float)TuftRings - 0.5f) * MathF.PI));
            return new Vector3(cos * away, up, sin * away) * radius;
        }
        for (var i = 0; i < TuftSides * TuftRings; i++)
        {
            var (turn, ring) = (i / TuftRings, i % TuftRings);
            m.Triangle(Point(turn, ring), Point(turn, ring + 1), Point(turn + 1, ring + 1), shades[ring], shades[ring + 1], shades[ring + 1]);
            m.Triangle(Point(turn, ring), Point(turn + 1, ring + 1), Point(turn + 1, ring), shades[ring], shades[ring + 1], shades[ring]);
        }
    }

    private static (Vector3 Side, Vector3 Up) Across(Vector3 way)
    {
        // Crossed with a nearly parallel axis, the direction would give almost nothing to
        // normalize, so steep ones are crossed with Z instead.
        var side = Vector3.Normalize(Vector3.Cross(MathF.Abs(way.Y) > 0.98f ? Vector3.UnitZ : Vector3.UnitY, way));
        return (side, Vector3.Cross(way, side));
    }

    private static void Facing(MeshBuilder m, Vector3 way, Vector3 a, Vector3 b, Vector3 c, uint color)
    {
        // The order of the corners decides which side a triangle faces. Swapping two of them turns
        // it towards the given way, so callers needn't care about the order.
        if (Vector3.Dot(Vector3.Cross(b - a, c - a), way) < 0)
            (b, c) = (c, b);
        m.Triangle(a, b, c, color);
    }
}
