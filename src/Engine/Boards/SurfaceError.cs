using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>Measures how far a moved corner would be from the surfaces that met in it, and how much the light on it would change.</summary>
internal struct SurfaceError
{
    /// <summary>Light that comes from the side instead of from above counts as much as a corner that has moved so far.</summary>
    private const float LightWay = 0.07f;

    /// <summary>
    /// A moved edge between two colours is more visible than a dent, and small dots consist mostly of such edges. So it counts more.
    /// </summary>
    private const float BorderWeight = 3, BorderStrictness = 4;

    private Vector4 _x, _y, _z, _w, _lightX, _lightY, _lightZ;
    private float _lights;

    /// <summary>The surfaces that count, by their size.</summary>
    public float Weight { get; private set; }

    public static SurfaceError Of(in MeshVertex a, in MeshVertex b, in MeshVertex c)
    {
        var (ab, ac) = (b.Position - a.Position, c.Position - a.Position);
        var normal = Vector3.Cross(ab, ac);
        var square = normal.LengthSquared();
        var error = new SurfaceError();
        if (square < 1e-14f)
            return error;
        var weight = MathF.Sqrt(square);
        error.AddPlane(normal / weight, a.Position, weight);
        // How the light changes along the surface.
        var (toB, toC) = (Vector3.Cross(ac, normal) / square, Vector3.Cross(normal, ab) / square);
        var (changeB, changeC) = ((b.Normal - a.Normal) * LightWay, (c.Normal - a.Normal) * LightWay);
        error._lightX = error.AddLight(toB * changeB.X + toC * changeC.X, a.Position, a.Normal.X * LightWay, weight);
        error._lightY = error.AddLight(toB * changeB.Y + toC * changeC.Y, a.Position, a.Normal.Y * LightWay, weight);
        error._lightZ = error.AddLight(toB * changeB.Z + toC * changeC.Z, a.Position, a.Normal.Z * LightWay, weight);
        error._lights = weight;
        return error;
    }

    /// <summary>The edge of a colour or of the surface may only be moved along itself.</summary>
    public static SurfaceError OfBorder(Vector3 from, Vector3 to, Vector3 inside)
    {
        var error = new SurfaceError();
        var away = Vector3.Cross(to - from, Vector3.Cross(to - from, inside - from));
        if (away.LengthSquared() > 1e-14f)
            error.AddPlane(Vector3.Normalize(away), from, Vector3.DistanceSquared(from, to) * BorderWeight, BorderStrictness);
        return error;
    }

    public void Add(in SurfaceError other)
    {
        _x = _x + other._x;
        _y = _y + other._y;
        _z = _z + other._z;
        _w = _w + other._w;
        _lightX = _lightX + other._lightX;
        _lightY = _lightY + other._lightY;
        _lightZ = _lightZ + other._lightZ;
        _lights = _lights + other._lights;
        Weight += other.Weight;
    }

    /// <summary>Squared, and times the weight.</summary>
    public readonly float At(in MeshVertex corner)
    {
        var (place, light) = (new Vector4(corner.Position, 1), corner.Normal * LightWay);
        var apart = Vector4.Dot(place, _x * place.X + _y * place.Y + _z * place.Z + _w);
        return apart - 2 * Vector4.Dot(place, _lightX * light.X + _lightY * light.Y + _lightZ * light.Z) + light.LengthSquared() * _lights;
    }

    private void AddPlane(Vector3 normal, Vector3 point, float weight, float strictness = 1)
    {
        AddSquare(new Vector4(normal, -Vector3.Dot(normal, point)), weight * strictness);
        Weight += weight;
    }

    private Vector4 AddLight(Vector3 slope, Vector3 point, float value, float weight)
    {
        var line = new Vector4(slope, value - Vector3.Dot(slope, point));
        AddSquare(line, weight);
        return line * weight;
    }

    private void AddSquare(Vector4 line, float weight)
    {
        var weighed = line * weight;
        _x = _x + weighed * line.X;
        _y = _y + weighed * line.Y;
        _z = _z + weighed * line.Z;
        _w = _w + weighed * line.W;
    }
}
