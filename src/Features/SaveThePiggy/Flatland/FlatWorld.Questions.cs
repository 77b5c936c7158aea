/*
 * Answers whether a point, circle, line or moving circle touches a body on given layers. The
 * public methods all become a CircleCast, which stores its question in fields, lets the physics
 * world collect fixtures by bounding box, and has Ask test each one exactly.
 */
using nkast.Aether.Physics2D.Collision;
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Dynamics;

namespace Nelvora.Features.SaveThePiggy.Flatland;

public sealed partial class FlatWorld
{
    private QueryReportFixtureDelegate? _ask;
    /// <summary>
    /// The query's callback receives only a fixture, so the question travels through this field;
    /// one cast must finish before another begins.
    /// </summary>
    private (Vector2 From, Vector2 To, float Radius, FlatLayers Layers) _question;
    private bool _isHit;

    /// <summary>Whether something lies at this point. Here and in the methods below, bodies that only act as sensors count, too.</summary>
    public bool OverlapPoint(Vector2 point, FlatLayers layers) => CircleCast(point, point, 0, layers);
    public bool OverlapCircle(Vector2 middle, float radius, FlatLayers layers) => CircleCast(middle, middle, radius, layers);
    public bool LineCast(Vector2 from, Vector2 to, FlatLayers layers) => CircleCast(from, to, 0, layers);

    /// <summary>Whether a circle on its way touches something; also if it does so from the start.</summary>
    public bool CircleCast(Vector2 from, Vector2 to, float radius, FlatLayers layers)
    {
        _question = (from, to, radius, layers);
        _isHit = false;
        var room = new Vector2(radius);
        // The box holds the whole path, widened by the radius: from (0, 0) to (3, 1) with radius
        // 0.5, it spans (-0.5, -0.5) to (3.5, 1.5).
        _world.QueryAABB(_ask ??= Ask, new AABB((Vector2.Min(from, to) - room).ToFlat(), (Vector2.Max(from, to) + room).ToFlat()));
        return _isHit;
    }

    /// <returns>Whether others are still to be asked.</returns>
    private bool Ask(Fixture fixture)
    {
        if ((BodyOf(fixture).Layer & _question.Layers) != 0)
            _isHit |= IsTouched(fixture);
        // Returning false stops the query at the first hit.
        return !_isHit;
    }

    private bool IsTouched(Fixture fixture)
    {
        // The path moves into the body's own space, where the shape's corners are stored; turning
        // and shifting leave distances unchanged.
        var (from, to) = (fixture.Body.GetLocalPoint(_question.From.ToFlat()).ToPlain(), fixture.Body.GetLocalPoint(_question.To.ToFlat()).ToPlain());
        if (fixture.Shape is CircleShape circle)
            return IsNear(circle.Position.ToPlain(), from, to, _question.Radius + circle.Radius);
        var corners = ((PolygonShape)fixture.Shape).Vertices;
        var isInside = true;
        for (var i = 0; i < corners.Count; i++)
        {
            var (corner, next) = (corners[i].ToPlain(), corners[(i + 1) % corners.Count].ToPlain());
            if (AreNear(corner, next, from, to, _question.Radius))
                return true;
            // Corners run counterclockwise, so an inner point is left of each edge. Testing the
            // start suffices, since a path leaving the shape would have met an edge.
            isInside &= Cross(next - corner, from - corner) >= 0;
        }
        return isInside;
    }

    private static bool AreNear(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float distance) =>
        DoCross(a, b, c, d) || IsNear(a, c, d, distance) || IsNear(b, c, d, distance) || IsNear(c, a, b, distance) || IsNear(d, a, b, distance);

    /// <summary>
    /// Touching or parallel segments give a product of 0 and are left to the distance checks.
    /// </summary>
    private static bool DoCross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        Cross(b - a, c - a) * Cross(b - a, d - a) < 0 && Cross(d - c, a - c) * Cross(d - c, b - c) < 0;

    private static bool IsNear(Vector2 point, Vector2 from, Vector2 to, float distance)
    {
        var way = to - from;
        // Clamping keeps the nearest point on the segment: for (2, 1) and a way from (0, 0) to (4,
        // 0), the share is 8 / 16 = 0.5. A way without length would divide by zero.
        var share = way == Vector2.Zero ? 0 : float.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.DistanceSquared(point, from + way * share) <= distance * distance;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
