/*
 * Draws skate scratches, ski grooves, fir twigs and sugar along a line. The caller's along takes a
 * spacing and yields places with their directions, so each method picks its own spacing and may
 * walk the line more than once. Long marks go through GroundTracks.Ribbon, single pieces through
 * Rugs.Flat, and the scatter comes from a running count instead of chance, so the same line gives
 * the same picture.
 */
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Marks along a line for winter and feasts. The ground below stays as it is.</summary>
public static class FestiveTracks
{
    private static readonly string[] Sugar = ["FF8FB0", "FFD27A", "FFFFFF", "86D9BF", "B79CF2"];
    private static readonly Vector2[] Sprinkle = MeshBuilder.RoundedRectangle(0.18f, 0.58f, 0.09f, 3);

    /// <summary>Two scratches in the ice, which never run quite side by side.</summary>
    public static void Skates(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        // The sways differ, so the waves drift apart. Each blade swings by 0.16 around 0.34 of the
        // width, between 0.18 and 0.5, and thus the two don't cross.
        foreach (var (aside, sway) in ((float, float)[])[(-0.34f, 0.31f), (0.34f, 0.23f)])
        {
            GroundTracks.Ribbon(m, along(0.5f), step => Blade(step) - 0.07f, 0.07f, 0, "74B1DF");
            GroundTracks.Ribbon(m, along(0.5f), Blade, 0.07f, 1, "F6FCFF");

            float Blade(int step) => width * (aside + 0.16f * MathF.Sin(step * sway));
        }
    }

    /// <summary>Two grooves, as skis and sledges press them into snow.</summary>
    public static void Skis(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        foreach (var side in (ReadOnlySpan<float>)[-0.36f, 0.36f])
        {
            var aside = side * width;
            GroundTracks.Ribbon(m, along(0.6f), _ => aside, 0.18f, 0, "94B7E4");
            // The white line is moved the same way for both grooves, not mirrored, like light from
            // one side.
            GroundTracks.Ribbon(m, along(0.6f), _ => aside + 0.2f, 0.06f, 1, "FFFFFF");
        }
    }

    /// <summary>A fir's twig with its needles.</summary>
    public static void Twigs(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        var needle = MeshBuilder.Leaf(width * 0.62f, width * 0.13f);
        var turn = 0;
        foreach (var (place, way) in along(width * 0.17f))
        {
            turn++;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                // Adding 1.15 of the sideways vector to a way of length one leans the needle about
                // 49 degrees off the twig, to either side.
                var lean = Vector2.Normalize(way + side * 1.15f * new Vector2(way.Y, -way.X));
                // Swapping X and Y lays the leaf along the lean but mirrors it, which turns round
                // the order of its corners; Reverse restores it. Layer and green alternate from
                // step to step, so overlapping neighbours differ in both.
                Rugs.Flat(
                    m, place + lean * width * 0.3f, turn % 2,
                    [.. needle.Select(point => GroundTracks.Turned(new Vector2(point.Y, point.X), lean)).Reverse()],
                    turn % 2 == 0 ? "74B84C" : "86C95A");
            }
        }
        GroundTracks.Ribbon(m, along(0.5f), static _ => 0, width * 0.035f, 2, "A9784A");
    }

    /// <summary>Coloured sugar, as if shaken from a hand.</summary>
    public static void Sprinkles(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        const float room = 1.45f;
        // At least one row, however narrow the line is. A width of 4 gives 2 rows, with middles at
        // -1 and 1.
        var (rows, turn) = (Math.Max((int)(width / room), 1), 0);
        foreach (var (place, way) in along(room))
        {
            for (var row = 0; row < rows; row++)
            {
                turn++;
                var (aside, ahead) = MathF.SinCos(turn * 2.4f);
                // The shift of at most 0.36 ahead leaves 1.45 - 0.72 = 0.73 between steps on a
                // straight line, more than a sprinkle's length of 0.58.
                var at = place + GroundTracks.Turned(new Vector2((row + 0.5f) * width / rows - width / 2 + 0.32f * aside, 0.36f * ahead), way);
                var lean = new Vector2(MathF.Cos(turn * 1.9f), MathF.Sin(turn * 1.9f));
                Rugs.Flat(
                    m, at, 0, [.. Sprinkle.Select(point => GroundTracks.Turned(point, lean))],
                    Sugar[turn * 3 % Sugar.Length], GroundPattern.Ornament);
            }
        }
    }
}
