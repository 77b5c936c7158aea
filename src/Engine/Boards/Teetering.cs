using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Things over the edge of the hole lean into it and rock. Only their pictures move: things too large for the hole have solid ground below them, and would
/// otherwise stand upright over nothing.
/// </summary>
internal readonly struct Teetering(Vector3 hole, float radius, double now)
{
    private const float MostLean = 0.3f, Rocking = 0.35f;

    private readonly float _rocking = 1 + Rocking * MathF.Sin((float)(now % 60) * 11);

    public Matrix4x4 Lean(Matrix4x4 pose, Bounds box)
    {
        var away = new Vector2(box.Center.X - hole.X, box.Center.Z - hole.Z);
        var (way, width) = (away.Length(), (box.Size.X + box.Size.Z) / 4);
        if (way >= radius + width || way < 0.001f || radius <= 0)
            return pose;
        // No lean if the hole only touches the thing, nor exactly in the middle, where there is no direction to fall. Larger things lean less, and falling ones not at all.
        var lean = MostLean * MathF.Min((radius + width - way) / (0.7f * width), 1) * MathF.Min(way / (0.25f * radius), 1)
            * MathF.Min(radius / width, 1) * Math.Clamp(1 + box.Min.Y / (0.3f * radius), 0, 1);
        // Around the rim, on which it catches.
        var place = away * MathF.Min(radius / way, 1);
        var pivot = new Vector3(hole.X + place.X, MathF.Max(box.Min.Y, 0), hole.Z + place.Y);
        var axis = new Vector3(-away.Y, 0, away.X) / way;
        return pose * Matrix4x4.CreateTranslation(-pivot) * Matrix4x4.CreateFromAxisAngle(axis, lean * _rocking) * Matrix4x4.CreateTranslation(pivot);
    }
}
