using System.Numerics;

namespace Nelvora.Engine.Boards;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    /// <summary>Returns the point where the ray meets a horizontal plane, or null if it runs parallel to it or away from it.</summary>
    public Vector3? OnHeight(float y)
    {
        var way = (y - Origin.Y) / Direction.Y;
        return float.IsFinite(way) && way >= 0 ? Origin + Direction * way : null;
    }
}

/// <summary>Looks down onto the board: x right, y up, z away from the viewer.</summary>
public sealed class BoardCamera
{
    private static readonly Vector2 UprightScreen = new(450, 975);

    /// <summary>The point of the ground in the middle of the picture.</summary>
    public Vector3 Target { get; set; }

    /// <summary>Degrees below the horizon.</summary>
    public float Pitch { get; set; } = 60;
    public float Yaw { get; set; }

    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView { get; set; } = 34;

    /// <summary>The visible width of the ground in the middle of the picture.</summary>
    public float Width { get; set; } = 19.6f;
    public float Distance => Width / Screen.X * Screen.Y / 2 / MathF.Tan(FieldOfView * MathF.PI / 360);

    /// <summary>In pixels.</summary>
    public Vector2 Screen { get; set; } = UprightScreen;

    /// <summary>
    /// Frames a board for a window as narrow as a phone's. From there a wider one sees more at the sides, and as much of the board's length.
    /// </summary>
    public BoardCamera Upright =>
        new() { FieldOfView = FieldOfView, Screen = Screen with { X = MathF.Min(Screen.X, Screen.Y * UprightScreen.X / UprightScreen.Y) } };

    /// <summary>Things farther away aren't drawn.</summary>
    public float FarthestSeen => Distance * 2.2f;

    public Vector3 Position => Target - Forward * Distance;

    public Vector3 Forward
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Pitch * MathF.PI / 180);
            var (side, ahead) = MathF.SinCos(Yaw * MathF.PI / 180);
            return new Vector3(side * cos, -sin, ahead * cos);
        }
    }

    public Matrix4x4 ViewProjection =>
        Matrix4x4.CreateLookAtLeftHanded(Position, Target, Vector3.UnitY)
        * Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(
            FieldOfView * MathF.PI / 180, Screen.X / Screen.Y, MathF.Max(Distance * 0.3f, 0.1f), FarthestSeen);

    /// <summary>Stands at the first point and looks at the second.</summary>
    public void LookFrom(Vector3 eye, Vector3 point)
    {
        var way = point - eye;
        Yaw = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        Pitch = float.RadiansToDegrees(MathF.Atan2(-way.Y, new Vector2(way.X, way.Z).Length()));
        MoveTo(eye);
    }

    /// <summary>Keeps its direction.</summary>
    public void MoveTo(Vector3 eye)
    {
        var distance = -eye.Y / Forward.Y;
        Target = eye + Forward * distance;
        Width = distance * 2 * MathF.Tan(FieldOfView * MathF.PI / 360) * Screen.X / Screen.Y;
    }

    /// <summary>Pixels from the lower left corner.</summary>
    public Vector2 ToScreen(Vector3 world)
    {
        var clip = Vector4.Transform(new Vector4(world, 1), ViewProjection);
        return (new Vector2(clip.X, clip.Y) / clip.W + Vector2.One) / 2 * Screen;
    }

    public Ray RayAt(Vector2 screen)
    {
        Matrix4x4.Invert(ViewProjection, out var inverse);
        var place = screen / Screen * 2 - Vector2.One;
        var near = Vector4.Transform(new Vector4(place, 0, 1), inverse);
        var far = Vector4.Transform(new Vector4(place, 1, 1), inverse);
        var origin = new Vector3(near.X, near.Y, near.Z) / near.W;
        return new Ray(origin, Vector3.Normalize(new Vector3(far.X, far.Y, far.Z) / far.W - origin));
    }

    public Vector3? OnGround(Vector2 screen) => RayAt(screen).OnHeight(0);
}

/// <summary>The part of space that a camera sees.</summary>
public readonly struct Frustum
{
    private readonly Vector4 _left, _right, _bottom, _top;

    public Frustum(Matrix4x4 m)
    {
        var (x, y, w) = (new Vector4(m.M11, m.M21, m.M31, m.M41), new Vector4(m.M12, m.M22, m.M32, m.M42), new Vector4(m.M14, m.M24, m.M34, m.M44));
        _left = w + x;
        _right = w - x;
        _bottom = w + y;
        _top = w - y;
    }

    /// <summary>With a share below 1, the box must be further inside the picture to count.</summary>
    public bool Sees(Bounds box, float share = 1)
    {
        var (center, half) = (new Vector4(box.Center, 1), box.Extents * share);
        return Reaches(_left, center, half) && Reaches(_right, center, half) && Reaches(_bottom, center, half) && Reaches(_top, center, half);
    }

    private static bool Reaches(Vector4 plane, Vector4 center, Vector3 half) =>
        Vector4.Dot(plane, center) + Vector3.Dot(Vector3.Abs(new Vector3(plane.X, plane.Y, plane.Z)), half) >= 0;
}
