using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>
/// Draws on a ground of any outline: along its edge, or all over it. What it draws is quiet, or one would take it for things to swallow.
/// </summary>
/// <param name="outline">Returns the outline of the ground, made narrower by this distance, or null if nothing would be left.</param>
/// <param name="layer">The first one that is free.</param>
public sealed class GroundPen(MeshBuilder m, Func<float, Vector2[]?> outline, int layer)
{
    private static readonly Vector2[] Rivet = MeshBuilder.Circle(0.2f, 12);

    /// <summary>Adds a shine on the side towards the light, as on everything round and smooth.</summary>
    public void Shine(float narrower, float width, string colour)
    {
        if (outline(narrower) is not { } outer || outline(narrower + 2 * width) is not { } inner || outer.Length != inner.Length)
            return;
        var toLight = Vector2.Normalize(new Vector2(-0.7f, 1));
        Vector2[] lit = [.. outer.Select((point, i) =>
            Vector2.Lerp(point, inner[i], Math.Clamp((Vector2.Dot(Rugs.OutwardAt(outer, i), toLight) - 0.72f) * 5, 0, 1)))];
        Rugs.Between(m, layer, outer, lit, (_, _) => Color.Hex(colour));
    }

    /// <summary>Draws a seam.</summary>
    public void Stitches(float narrower, string colour, float length = 0.42f, float every = 0.8f)
    {
        foreach (var (place, way) in Around(narrower, every))
        {
            var (ahead, aside) = (way * length / 2, new Vector2(-way.Y, way.X) * 0.055f);
            Rugs.Flat(m, place, layer, [-ahead - aside, ahead - aside, ahead + aside, -ahead + aside], colour, GroundPattern.Ornament);
        }
    }

    /// <summary>Repeats a little picture along the edge. Its upper side looks outwards.</summary>
    public void Border(float narrower, float every, Vector2[] picture, string colour)
    {
        foreach (var (place, way) in Around(narrower, every))
            Rugs.Flat(
                m, place, layer, [.. picture.Select(point => point.Y * new Vector2(way.Y, -way.X) - point.X * way)],
                colour, GroundPattern.Ornament);
    }

    /// <summary>Draws heads of metal, as flat as they are small.</summary>
    public void Rivets(float narrower, float every, string colour)
    {
        foreach (var (place, _) in Around(narrower, every))
            Rugs.Flat(m, place, layer, Rivet, colour, GroundPattern.Ornament);
    }

    /// <summary>Places the pictures in turn, wherever there is room for them.</summary>
    public void Strew(float narrower, float every, float room, params (Vector2[] Picture, string Colour)[] pictures)
    {
        foreach (var (place, turn) in Spread(narrower, every, room))
        {
            var (picture, colour) = pictures[turn % pictures.Length];
            Rugs.Flat(m, place, layer, picture, colour, GroundPattern.Ornament);
        }
    }

    /// <summary>Returns places in rows that are shifted against each other. Each is a little beside its own, as if by chance.</summary>
    private IEnumerable<(Vector2 Place, int Turn)> Spread(float narrower, float every, float room)
    {
        if (outline(narrower) is not { } line)
            yield break;
        var (least, most) = (line.Aggregate(Vector2.Min), line.Aggregate(Vector2.Max));
        var (columns, rows) = ((int)((most.X - least.X) / every) + 1, (int)((most.Y - least.Y) / every) + 1);
        var middle = (least + most) / 2;
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns + row % 2; column++)
            {
                var (aside, ahead) = MathF.SinCos(column * 2.4f + row * 4.1f);
                var (x, y) = (column - (columns - 1 + row % 2) / 2f, row - (rows - 1) / 2f);
                var place = middle + new Vector2(x + 0.16f * aside, y + 0.16f * ahead) * every;
                if (MeshBuilder.Circle(room, 8).All(point => Polygons.Holds(line, place + point)))
                    yield return (place, column + 2 * row);
            }
        }
    }

    /// <summary>Returns places in even steps along the outline, and which way it goes there.</summary>
    private IEnumerable<(Vector2 Place, Vector2 Way)> Around(float narrower, float every)
    {
        if (outline(narrower) is not { } line)
            yield break;
        var length = line.Select((point, i) => Vector2.Distance(point, line[(i + 1) % line.Length])).Sum();
        var (step, left) = (length / MathF.Max(MathF.Round(length / every), 1), 0f);
        for (var i = 0; i < line.Length; i++)
        {
            var (from, to) = (line[i], line[(i + 1) % line.Length]);
            var side = Vector2.Distance(from, to);
            if (side == 0)
                continue;
            for (; left < side; left += step)
                yield return (Vector2.Lerp(from, to, left / side), (to - from) / side);
            left -= side;
        }
    }
}
