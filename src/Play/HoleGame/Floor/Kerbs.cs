/*
 * Puts one static body with a thin box along each road edge onto the surface, leaving out edges
 * where roads meet, as LaidGrounds finds them.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Physics;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>The edges of roads. Whatever drives sees them and stays on its road; everything else passes.</summary>
internal static class Kerbs
{
    private const float Height = 2, Width = 0.1f;

    public static void Lay(SceneObject surface, ModularSurfaceData floor)
    {
        // The edges are gathered first, so a floor without roads gets no body at all.
        var edges = new LaidGrounds(floor).EdgesOf("road").Select(static edge => Edge(edge.From, edge.To)).ToArray();
        if (edges.Length == 0)
            return;
        surface.Add(new SceneObject("kerbs")).Add(new BodyView(body =>
        {
            body.Kind = BodyKind.Static;
            body.DetectCollisions = false;
            body.Add(edges);
        }));
    }

    private static Collider Edge(Vector2 from, Vector2 to)
    {
        // The Y of these flat vectors is the Z of the scene. The box is long along Z, and the
        // angle turns that side onto the edge: an edge along X, (1, 0), gives 90 degrees.
        var (middle, way) = ((from + to) / 2, to - from);
        return new Collider(new ColliderShape.Box(new Vector3(Width, Height, way.Length())), new Vector3(middle.X, 0, middle.Y))
        {
            Layer = BoardLayers.Kerb,
            Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Y)),
        };
    }
}
