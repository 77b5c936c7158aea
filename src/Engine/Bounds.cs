/*
 * Keeps a box as its middle and full size and works out the corners from these on each access,
 * while every method returns a new value and changes nothing.
 */
using System.Numerics;

namespace Nelvora.Engine;

/// <summary>An axis-aligned box.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Size)
{
    public static Bounds Between(Vector3 min, Vector3 max) => new((min + max) / 2, max - min);

    public Vector3 Extents => Size / 2;
    public Vector3 Min => Center - Size / 2;
    public Vector3 Max => Center + Size / 2;
    public bool Overlaps(Bounds other)
    {
        // Twice the distance of the middles is compared with the sum of the full sizes, so
        // touching boxes overlap too: sizes 2 and 4 with middles 3 apart give 6 <= 6.
        var apart = Vector3.Abs(Center - other.Center) * 2;
        var reach = Size + other.Size;
        return apart.X <= reach.X && apart.Y <= reach.Y && apart.Z <= reach.Z;
    }
    public Bounds Include(Vector3 point) => Between(Vector3.Min(Min, point), Vector3.Max(Max, point));
    public Bounds Include(Bounds other) => Between(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>The level box around this one when it is moved and turned.</summary>
    public Bounds Moved(in Matrix4x4 m)
    {
        var half = Extents;
        // Absolute values let each half side add to the reach, whichever way it points: a unit
        // cube turned by 45 degrees around Y becomes about 1.41 wide.
        var reach = new Vector3(
            MathF.Abs(m.M11) * half.X + MathF.Abs(m.M21) * half.Y + MathF.Abs(m.M31) * half.Z,
            MathF.Abs(m.M12) * half.X + MathF.Abs(m.M22) * half.Y + MathF.Abs(m.M32) * half.Z,
            MathF.Abs(m.M13) * half.X + MathF.Abs(m.M23) * half.Y + MathF.Abs(m.M33) * half.Z);
        return new Bounds(Vector3.Transform(Center, m), reach * 2);
    }
}
