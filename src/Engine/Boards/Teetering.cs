using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Things over the edge of the hole rock, and lean into it just before they fall. What leans in must fall, or players feel cheated: a thing that is
/// too large only trembles when the hole meets it. Only the pictures move.
/// </summary>
internal readonly struct Teetering(Vector3 hole, float radius, double now)
{
    private const float MostLean = 0.3f, Inkling = 0.06f, Rocking = 0.35f;

    /// <summary>In radians, radians per second, and seconds.</summary>
    private const float Tremor = 0.055f, TremorSpeed = 24, TremorSeconds = 0.25f;

    private readonly float _rocking = 1 + Rocking * MathF.Sin((float)(now % 60) * 11);

    /// <param name="firmSince">When the hole has met it, if it is too large for the hole.</param>
    public Matrix4x4 Lean(Matrix4x4 pose, Bounds box, double? firmSince = null)
    {
        var away = new Vector2(box.Center.X - hole.X, box.Center.Z - hole.Z);
        var (way, width) = (away.Length(), (box.Size.X + box.Size.Z) / 4);
        if (way >= radius + width || way < 0.001f || radius <= 0)
            return pose;
        var axis = new Vector3(-away.Y, 0, away.X) / way;
        if (firmSince is { } met)
        {
            var time = (float)(now - met);
            return Turn(pose, box.Center with { Y = box.Min.Y }, axis, Tremor * MathF.Sin(time * TremorSpeed) * MathF.Exp(-time / TremorSeconds));
        }
        // No lean if the hole only touches the thing, nor exactly in the middle, where there is no direction to fall. Larger
        // things lean less, and falling ones not at all.
        var lean = float.Lerp(Inkling, MostLean, Math.Clamp((Sinking.Tips - way / radius) / (Sinking.Tips - 1), 0, 1))
            * MathF.Min((radius + width - way) / (0.7f * width), 1)
            * MathF.Min(way / (0.25f * radius), 1)
            * MathF.Min(radius / width, 1) * Math.Clamp(1 + box.Min.Y / (0.3f * radius), 0, 1);
        // It turns around the point of the rim on which it rests.
        var place = away * MathF.Min(radius / way, 1);
        var pivot = new Vector3(hole.X + place.X, MathF.Max(box.Min.Y, 0), hole.Z + place.Y);
        return Turn(pose, pivot, axis, lean * _rocking);
    }

    private static Matrix4x4 Turn(Matrix4x4 pose, Vector3 pivot, Vector3 axis, float angle) =>
        pose * Matrix4x4.CreateTranslation(-pivot) * Matrix4x4.CreateFromAxisAngle(axis, angle) * Matrix4x4.CreateTranslation(pivot);
}
