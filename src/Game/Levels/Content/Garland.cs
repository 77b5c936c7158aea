/*
 * Hangs a cord in a parabola between two places and bakes it into a sprite. BulbPlaces computes
 * points on that curve, while Draw traces it as a quadratic Bézier. The two forms agree only as
 * long as their sag terms match, so change them together.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;

namespace Levels;

/// <summary>A string of lights between two places of an island.</summary>
/// <param name="Sag">How far its middle hangs below the straight line.</param>
public readonly record struct Garland(Vector2 From, Vector2 To, float Sag, int Bulbs)
{
    private const float Cord = 4, Knot = 12;

    public IEnumerable<Vector2> BulbPlaces()
    {
        // A lambda in a struct can't capture this, hence the copy. Four bulbs get the shares
        // 0.125, 0.375, 0.625 and 0.875, so none sits on a knot.
        var (garland, count) = (this, Bulbs);
        return Enumerable.Range(0, count).Select(bulb => garland.At((bulb + 0.5f) / count));
    }

    /// <param name="middle">The middle of the picture that it is part of.</param>
    public SceneObject Draw(Vector2 middle)
    {
        var (left, top) = (MathF.Min(From.X, To.X), MathF.Max(From.Y, To.Y));
        var size = new Vector2(MathF.Abs(To.X - From.X), top - MathF.Min(From.Y, To.Y) + Sag);
        // A quadratic curve reaches only halfway to its control point, so 2 * Sag here gives a dip
        // of Sag.
        var (from, to, bend) = (Seen(From), Seen(To), Seen((From + To) / 2 - new Vector2(0, 2 * Sag)));
        var sprite = GameHost.Current.Part<SpriteAtlas>().Bake($"{this}", size, Knot, default, canvas =>
        {
            using var way = Paints.Path($"M{from.X} {from.Y} Q{bend.X} {bend.Y} {to.X} {to.Y}");
            canvas.Shape(way, Paints.Line(Color.Hex("3A2470"), Cord));
            foreach (var end in (Vector2[])[from, to])
            {
                canvas.Oval(end.X, end.Y, Knot + Cord, Knot + Cord, Paints.Plain(Color.Hex("3A2470")));
                canvas.Oval(end.X, end.Y, Knot - Cord / 2, Knot - Cord / 2, Paints.Plain(Color.Hex("FFD44A")));
            }
        });
        return Pieces.Layer(sprite, size.X, size.Y).At(left + size.X / 2 - middle.X, top - size.Y / 2 - middle.Y);

        // Canvas y grows downwards from the top edge.
        Vector2 Seen(Vector2 place) => new(place.X - left, top - place.Y);
    }

    private Vector2 At(float share) => Vector2.Lerp(From, To, share) - new Vector2(0, 4 * Sag * share * (1 - share));
}
