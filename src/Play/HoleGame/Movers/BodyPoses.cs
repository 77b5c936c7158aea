using Nelvora.Engine.Physics;

namespace Nelvora.Game.HoleGame.Movers;

/// <summary>Where a body looks, and how it turns.</summary>
internal static class BodyPoses
{
    private const float Degree = MathF.PI / 180;

    public static Vector3 Forward(this Body body) => Vector3.Transform(Vector3.UnitZ, body.Rotation);
    public static Vector3 Right(this Body body) => Vector3.Transform(Vector3.UnitX, body.Rotation);
    public static Vector3 Up(this Body body) => Vector3.Transform(Vector3.UnitY, body.Rotation);

    /// <summary>True if the body leans no more than about 25 degrees.</summary>
    public static bool IsUpright(this Body body) => body.Up().Y > 0.9f;

    /// <summary>Returns the same heading, but upright.</summary>
    public static Quaternion Upright(this Body body) => Angles.Turn(new Vector3(0, Angles.Of(body.Rotation).Y, 0));

    /// <summary>Returns the direction, or zero for a vector that is too short to have one.</summary>
    public static Vector3 Direction(Vector3 way) => way.Length() > 1e-5f ? Vector3.Normalize(way) : Vector3.Zero;
    public static Vector3 FlatDirection(Vector3 way) => Direction(way with { Y = 0 });

    /// <summary>In degrees.</summary>
    public static float AngleBetween(Quaternion a, Quaternion b) => 2 * MathF.Acos(MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1)) / Degree;

    public static Quaternion TurnTowards(Quaternion from, Quaternion to, float mostDegrees)
    {
        var angle = AngleBetween(from, to);
        return angle <= mostDegrees ? to : Quaternion.Slerp(from, to, mostDegrees / angle);
    }

    public static Quaternion About(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * Degree);
}
