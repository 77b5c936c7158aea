using Nelvora.Engine;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>Calculates which part of the ground the camera sees, and where shadows fall.</summary>
public static class CullingHelpers
{
    private static readonly Vector2[] Corners = [Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One];

    /// <summary>Returns the ground that the camera sees, or null if it sees none. Corners of the picture that show no ground don't count.</summary>
    public static Bounds? CalculateGroundViewBounds(BoardCamera camera, float padding)
    {
        Bounds? seen = null;
        foreach (var corner in Corners)
        {
            if (camera.OnGround(corner * camera.Screen) is { } place)
                seen = seen?.Include(place) ?? new Bounds(place, Vector3.Zero);
        }
        return seen is { } ground ? ground with { Size = ground.Size + new Vector3(2 * padding) } : null;
    }

    /// <summary>Returns where the shadow falls on the ground, or null if the light goes up.</summary>
    public static Bounds? CalculateShadowFootprint(Bounds box, Vector3 lightDirection)
    {
        var top = ShadowOf(box, box.Max.Y, lightDirection);
        var bottom = ShadowOf(box, box.Min.Y, lightDirection);
        return top is { } first && bottom is { } second ? first.Include(second) : top ?? bottom;
    }

    public static GroundArea GetInfluenceRect(Bounds box, Bounds? shadow) => GroundArea.Of(shadow is { } footprint ? box.Include(footprint) : box);

    /// <summary>Returns the box along the axes around a box that is scaled, turned and moved.</summary>
    public static Bounds CalculateBounds(Bounds local, Vector3 position, Quaternion rotation, float scale) =>
        new Bounds(local.Center * scale, local.Size * scale).Moved(Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position));

    /// <summary>Returns the shadow of one level of a box. Since light is parallel, it is that level, shifted.</summary>
    private static Bounds? ShadowOf(Bounds box, float height, Vector3 light)
    {
        var way = -height / light.Y;
        return way > 0 && float.IsFinite(way)
            ? new Bounds((box.Center + light * way) with { Y = 0 }, box.Size with { Y = 0 })
            : null;
    }
}
