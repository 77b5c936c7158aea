/*
 * Measures items by their shapes and tests placed ones for overlap. Meet first rules out distant
 * pairs, then compares the extents of both along a fixed set of directions, which ReachOf
 * computes. Sizes and extents are kept in static tables after first use, so a shape or scale that
 * changes later would not be noticed.
 */
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>How large things are, and whether two are in each other: they would jump apart as soon as the hole comes near.</summary>
internal static class Solids
{
    /// <summary>How far two things may reach into each other, since neighbours may touch.</summary>
    private const float Give = 0.1f;

    /// <summary>
    /// Directions that point down aren't needed, because Meet compares both ends of each range.
    /// </summary>
    private static readonly Vector3[] Ways =
        [
            Vector3.UnitY,
            .. from way in ItemShapes.Ring(16, 1) from height in (float[])[0, 0.6f, 1.6f] select Vector3.Normalize(new Vector3(way.X, height, way.Z)),
        ];

    private static readonly Dictionary<ItemDefinition, Vector3> Sizes = [];
    private static readonly Dictionary<(ItemDefinition, float), (float Least, float Most)[]> Known = [];

    public static Vector3 SizeOf(ItemDefinition item) =>
        Sizes.TryGetValue(item, out var size) ? size : Sizes[item] = ItemShapes.Find(item.Shape ?? item.Id).RoughSize() * item.Scale;

    /// <summary>
    /// Half the longer horizontal side; the turn of a placed thing plays no part.
    /// </summary>
    public static float RadiusOf(ItemDefinition item) => MathF.Max(SizeOf(item).X, SizeOf(item).Z) / 2;

    public static bool Meet(Placed one, Placed other)
    {
        var (between, near) = (other.Place - one.Place, one.Radius + other.Radius);
        // The corner of a square is 1.41 times as far out as its side, hence the 2 on squared
        // distances: with radii of 1 and 1, pairs more than 2.83 apart are skipped.
        if (between.X * between.X + between.Z * between.Z > 2 * near * near)
            return false;
        var (a, b) = (ReachOf(one), ReachOf(other));
        for (var i = 0; i < Ways.Length; i++)
        {
            // If a plane separates the two, they don't overlap.
            var away = Vector3.Dot(between, Ways[i]);
            // Extents are relative to each thing's own place, so the other's are shifted by the
            // distance along this direction. With a.Most at 1, a shifted b.Least of 0.95 is above
            // 0.9 and still counts as apart.
            if (away + b[i].Least > a[i].Most - Give || away + b[i].Most < a[i].Least + Give)
                return false;
        }
        // Only these directions are tried, so a pair with a narrow gap at another angle can still
        // count as meeting.
        return true;
    }

    /// <summary>Whether one has the other on top.</summary>
    public static bool Carries(Placed below, Placed above) =>
        below.Place.Y < above.Place.Y && above.Place.Y - below.Place.Y - SizeOf(below.Item).Y < Give
            && Vector2.Distance(new(below.Place.X, below.Place.Z), new(above.Place.X, above.Place.Z)) < 0.9f * (below.Radius + above.Radius);

    private static (float Least, float Most)[] ReachOf(Placed placed)
    {
        if (Known.TryGetValue((placed.Item, placed.Turn), out var known))
            return known;
        var look = ItemShapes.Find(placed.Item.Shape ?? placed.Item.Id);
        var box = look.Body.Bounds;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(placed.Turn));
        // The extremes of a convex body along any direction lie at its corners, so corners or hull
        // points are enough.
        var corners = placed.Item.Body == ItemBody.Box
            ? from x in (float[])[box.Min.X, box.Max.X]
              from y in (float[])[box.Min.Y, box.Max.Y]
              from z in (float[])[box.Min.Z, box.Max.Z]
              select new Vector3(x, y, z)
            : look.Hull.Points;
        var turned = corners.Select(corner => Vector3.Transform(corner * placed.Item.Scale, turn)).ToList();
        return Known[(placed.Item, placed.Turn)] =
            [.. Ways.Select(way => (turned.Min(corner => Vector3.Dot(corner, way)), turned.Max(corner => Vector3.Dot(corner, way))))];
    }
}
