/*
 * Turns angles in degrees into quaternions and back, by way of a rotation matrix. Of may return
 * other angles than Turn was given for the same rotation: (120, 0, 0) comes back as (60, 180,
 * 180).
 */
using System.Numerics;

namespace Nelvora.Engine.Scenes;

/// <summary>Between degrees and rotations, in a world where z points away from the viewer.</summary>
public static class Angles
{
    private const float Degree = MathF.PI / 180;

    public static Quaternion Turn(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Degree, degrees.X * Degree, degrees.Z * Degree);

    /// <summary>Each angle is from 0 to 360 degrees.</summary>
    public static Vector3 Of(Quaternion q)
    {
        var m = Matrix4x4.CreateFromQuaternion(q);
        var x = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        // With x near 90 or 270 degrees, y and z turn about the same axis, so y takes the whole
        // turn and z is 0.
        var (y, z) = MathF.Abs(m.M32) < 0.99999f
            ? (MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22))
            : (MathF.Atan2(-m.M13, m.M11), 0);
        return new Vector3(Positive(x / Degree), Positive(y / Degree), Positive(z / Degree));
    }

    /// <summary>The rotation that turns z towards a direction.</summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        var z = Vector3.Normalize(forward);
        var x = Vector3.Cross(up, z);
        // If up is parallel to forward, the cross product is about zero and can't be normalized.
        x = x.LengthSquared() > 1e-10f ? Vector3.Normalize(x) : Vector3.UnitX;
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0,
            y.X, y.Y, y.Z, 0,
            z.X, z.Y, z.Z, 0,
            0, 0, 0, 1));
    }

    private static float Positive(float degrees)
    {
        var turned = degrees % 360;
        // -30 becomes 330, but a rounding error such as -0.00005 becomes 0, not almost 360.
        return turned < -0.0001f ? turned + 360 : MathF.Max(turned, 0);
    }
}
