/*
 * Lays flat decorations along a line on the ground: prints, dashes, flowers, stars, rails or an
 * eye. Each public method gets the line as a function, which it calls with the spacing it wants,
 * more than once if its parts need different spacings, and which returns places with the direction
 * of the line there. Shapes are laid out with X to the right and Y ahead, turned into that
 * direction by Turned and added to the mesh through Rugs.Flat. Unbroken stripes go through Ribbon,
 * which joins neighbouring places. Within a drawing, higher layers lie on lower ones.
 */
using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Marks along a line that don't cover the ground, such as tracks.</summary>
public static class GroundTracks
{
    /// <summary>
    /// These outlines are shared by all calls, so they are scaled and turned into new arrays and
    /// never changed themselves.
    /// </summary>
    private static readonly Vector2[] Pad = [.. MeshBuilder.Circle(0.5f, 14).Select(static point => point * new Vector2(1, 0.8f))],
        Toe = MeshBuilder.Circle(0.19f, 8);
    private static readonly Vector2[] Petal = MeshBuilder.Circle(0.46f, 8), Leaf = MeshBuilder.Leaf(1.7f, 0.7f);

    /// <summary>Dark ones would be taken for blots.</summary>
    private static readonly Color Pressed = Paint.Shade(0.72f);

    /// <summary>A bear's, left and right by turns.</summary>
    public static void Paws(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        var side = 1;
        foreach (var (place, way) in along(width * 0.55f))
        {
            // Flipped before use, so the first print has side -1 and lies to the left.
            side = -side;
            Print(Pad, new Vector2(0, -0.15f));
            foreach (var toe in (ReadOnlySpan<Vector2>)[new(-0.42f, 0.38f), new(0, 0.55f), new(0.42f, 0.38f)])
                Print(Toe, toe);

            // Scales by 0.36 before shifting by 0.26, all in widths. The outer toe thus ends at
            // 0.26 + (0.42 + 0.19) * 0.36, about 0.48, just within half the width.
            void Print(Vector2[] outline, Vector2 at) => Rugs.Flat(
                m, place, 0, [.. outline.Select(point => Turned(new Vector2(side * 0.26f, 0) + (point + at) * 0.36f, way) * width)],
                Pressed, GroundPattern.Shade);
        }
    }

    /// <summary>A dashed line, as on a treasure map.</summary>
    public static void Dashes(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        foreach (var (place, way) in along(width * 4))
        {
            // Adding the same 0.35 widths to both measures leaves an even pale rim of 0.175 widths
            // around the dash.
            foreach (var (larger, layer, colour) in ((float, int, string)[])[(1.35f, 0, "FBECC9"), (1, 1, "EDAE94")])
                Rugs.Flat(
                    m, place, layer,
                    [.. MeshBuilder.RoundedRectangle(width * larger, width * (1.2f + larger), width * 0.45f, 3).Select(point => Turned(point, way))],
                    colour, GroundPattern.Ornament);
        }
    }

    /// <summary>Meadow flowers with leaves, so pale and flat that they don't look like things to swallow.</summary>
    public static void Blossoms(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        const float room = 1.05f;
        string[] petals = ["F1FBD8", "FBE3E6", "FDF3BC", "E9E2FA"];
        // A narrow strip still gets one row. A width of 3 gets two, with middles at -0.75 and 0.75
        // before they are shifted.
        var (rows, turn) = (Math.Max((int)(width / room), 1), 0);
        foreach (var (place, way) in along(room))
        {
            for (var row = 0; row < rows; row++)
            {
                turn++;
                // The scatter comes from the running number alone, so the same line gives the same
                // meadow each time.
                var (aside, ahead) = MathF.SinCos(turn * 2.4f);
                var at = place + Turned(new Vector2((row + 0.5f) * width / rows - width / 2 + 0.2f * aside, 0.26f * ahead), way);
                var size = 0.25f + 0.08f * MathF.Sin(turn * 1.7f);
                // The leaves keep to the axes of the ground, not to the line: only the flower's
                // place is turned with it.
                foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                    Rugs.Flat(
                        m, at + new Vector2(side * size * 1.1f, -size * 0.55f), 0,
                        [.. Leaf.Select(point => Turned(point, Vector2.Normalize(new Vector2(0.3f, side))) * size)],
                        "77C24E", GroundPattern.Ornament);
                // Five petals a fifth of a turn apart; adding the number turns each flower
                // differently.
                for (var petal = 0; petal < 5; petal++)
                {
                    var (sine, cosine) = MathF.SinCos(turn + petal * MathF.Tau / 5);
                    Rugs.Flat(
                        m, at + new Vector2(cosine, sine) * size * 0.56f, 1, [.. Petal.Select(point => point * size)],
                        petals[turn % petals.Length], GroundPattern.Ornament);
                }
                Rugs.Flat(m, at, 2, [.. Petal.Select(point => point * size * 0.72f)], "F6D368", GroundPattern.Ornament);
            }
        }
    }

    /// <summary>A constellation, large and small stars by turns on their line.</summary>
    public static void Stars(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        Ribbon(m, along(0.8f), static _ => 0, 0.035f, 0, "8A76E2");
        var turn = 0;
        // The order of arguments matters: the first one raises turn, so the second tests for odd
        // where the first tested for even. The first star gets 0.5 and 0.27, the next 0.3 and
        // 0.16.
        foreach (var (place, _) in along(width * 3))
            Rugs.Flat(
                m, place, 1, MeshBuilder.Star(5, width * (turn++ % 2 == 0 ? 0.5f : 0.3f), width * (turn % 2 == 1 ? 0.27f : 0.16f)),
                "AA99F0", GroundPattern.Ornament);
    }

    /// <summary>Two rails on their sleepers.</summary>
    public static void Rails(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        foreach (var (place, way) in along(0.95f))
            Rugs.Flat(m, place, 0, [.. MeshBuilder.RoundedRectangle(width, 0.42f, 0.1f, 2).Select(point => Turned(point, way))], "A8744C");
        // Rails spread with the width but keep their thickness. The pale stripe reaches from -0.08
        // to 0.02 around the rail's middle, so it stays within the rail's 0.13 on either side.
        foreach (var side in (ReadOnlySpan<float>)[-0.3f, 0.3f])
        {
            var aside = side * width;
            Ribbon(m, along(0.6f), _ => aside, 0.13f, 1, "7C86AE");
            Ribbon(m, along(0.6f), _ => aside - 0.03f, 0.05f, 2, "C9D1EC");
        }
    }

    /// <summary>A closed eye: its lid along the line, and five lashes on the side to which that bends.</summary>
    public static void Lashes(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        const int lashes = 5, steps = 8;
        // Kept as a list because both ends and places between are looked up; it must hold at least
        // one place.
        List<(Vector2 Place, Vector2 Way)> lid = [.. along(0.15f)];
        // The cross product of the first and last directions is positive for a left bend, and 1
        // then means right, the outer side. From (1, 0) to (0, 1) it is 1. The line has to bend,
        // by less than half a turn, for this to name a side.
        var outside = MathF.Sign(lid[0].Way.X * lid[^1].Way.Y - lid[0].Way.Y * lid[^1].Way.X);
        Hair(lid, 0.17f * width, static share => 0.35f + 0.65f * MathF.Sin(MathF.PI * share));
        for (var i = 0; i < lashes; i++)
        {
            // Roots run from 6% to 94% of the lid, which leaves its thin ends free.
            var (root, way) = lid[(int)((lid.Count - 1) * (0.06f + 0.88f * i / (lashes - 1)))];
            var sweep = i - (lashes - 1) / 2f;
            // The direction is the derivative of the curve above it, so the lash is widened square
            // to its own bend. Sweep runs from -2 to 2: the middle lash is straight, the outer
            // ones fan out.
            var lash = Enumerable.Range(0, steps + 1).Select(step => (float)step / steps).Select(far => (
                root + Turned(new Vector2(outside * far, 0.3f * sweep * far * far), way) * width,
                Vector2.Normalize(Turned(new Vector2(outside, 0.6f * sweep * far), way))));
            Hair([.. lash], 0.13f * width, static share => 1 - 0.8f * share);
        }

        void Hair(List<(Vector2 Place, Vector2 Way)> line, float half, Func<float, float> thin)
        {
            for (var i = 1; i < line.Count; i++)
            {
                // Each piece starts as wide as the one before it ended, so the taper has no steps.
                var (from, next) = (half * thin((i - 1f) / (line.Count - 1)), half * thin((float)i / (line.Count - 1)));
                Rugs.Flat(
                    m, default, 0,
                    [Beside(line[i - 1], -from), Beside(line[i - 1], from), Beside(line[i], next), Beside(line[i], -next)], "2C2560");
            }
        }
    }

    /// <summary>A thin stripe beside a line.</summary>
    /// <param name="aside">The distance to the side at each place.</param>
    internal static void Ribbon(
        MeshBuilder m, IEnumerable<(Vector2 Place, Vector2 Way)> places, Func<int, float> aside, float half, int layer, string colour)
    {
        var (step, last) = (0, default((Vector2 Left, Vector2 Right)?));
        foreach (var at in places)
        {
            var middle = aside(step++);
            var next = (Left: Beside(at, middle - half), Right: Beside(at, middle + half));
            // The first place only supplies an edge, so n places give n - 1 pieces, and the ends
            // aren't joined.
            if (last is { } from)
                Rugs.Flat(m, default, layer, [from.Left, from.Right, next.Right, next.Left], colour);
            last = next;
        }
    }

    /// <summary>
    /// Positive is to the right of the direction, negative to the left.
    /// </summary>
    private static Vector2 Beside((Vector2 Place, Vector2 Way) at, float aside) => at.Place + Turned(new Vector2(aside, 0), at.Way);

    /// <summary>Up is the direction of the line.</summary>
    internal static Vector2 Turned(Vector2 point, Vector2 way) => point.Y * way + point.X * new Vector2(way.Y, -way.X);
}
