using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// What falls down the hole comes to rest on its floor for a moment, and dwindles away there. Only its picture does: the body falls on as fast as it likes.
/// </summary>
internal readonly struct Sinking(Vector3 hole, float radius)
{
    /// <summary>The floor's depth in radii of the hole; how deep a body has fallen whose picture begins to dwindle, and has gone.</summary>
    private const float Floor = 0.85f, Dwindles = -5, Gone = -10;

    public Matrix4x4 Move(Matrix4x4 pose, Bounds box)
    {
        var middle = box.Center;
        if (middle.Y >= 0 || new Vector2(middle.X - hole.X, middle.Z - hole.Z).Length() >= radius)
            return pose;
        var (floor, size) = (Floor * radius, Math.Clamp((middle.Y - Gone) / (Dwindles - Gone), 0, 1));
        return pose * Matrix4x4.CreateTranslation(-middle) * Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(middle with { Y = floor * (MathF.Exp(middle.Y / floor) - 1) });
    }
}
