using System.Numerics;
using System.Runtime.CompilerServices;
using Jitter2.LinearMath;

namespace Nelvora.Engine.Physics;

/// <summary>Between our vectors and those of the physics library; both are three or four floats.</summary>
internal static class Convert
{
    public static JVector ToPhysics(this Vector3 v) => Unsafe.BitCast<Vector3, JVector>(v);
    public static Vector3 ToGame(this JVector v) => Unsafe.BitCast<JVector, Vector3>(v);
    public static JQuaternion ToPhysics(this Quaternion q) => new(q.X, q.Y, q.Z, q.W);
    public static Quaternion ToGame(this JQuaternion q) => new(q.X, q.Y, q.Z, q.W);
}
