using Nelvora.Engine;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>One flat mark on the floor, cut from the sheet of its material.</summary>
public sealed class HoleGameSurfaceDecalItemView(Vector2 size, DecalSheet? sheet = null) : Component
{
    private readonly BoardMesh _decalRenderer = new();

    /// <summary>The number of points at which its sides are checked when a place is searched.</summary>
    public int PointMultiplier { get; set; } = 2;

    /// <summary>Level; a turned mark has a larger box.</summary>
    public Bounds DecalBounds =>
        new Bounds(Vector3.Zero, new Vector3(size.X, 0.01f, size.Y)).Moved(HasPlace ? Transform.WorldMatrix : Matrix4x4.Identity);

    private bool HasPlace { get; set; }

    /// <summary>The ground that it covers.</summary>
    public float Size() => DecalBounds.Size.X * DecalBounds.Size.Z;

    public HoleGameSurfaceDecalItemView CopyTo(SceneObject parent, Vector3 position, Quaternion rotation, DecalSheet? newSheet)
    {
        var copy = new HoleGameSurfaceDecalItemView(size, newSheet) { PointMultiplier = PointMultiplier, HasPlace = true };
        var mark = new SceneObject("decal").With(copy);
        mark.Transform.LocalPosition = position;
        mark.Transform.LocalRotation = rotation;
        parent.Add(mark);
        return copy;
    }

    public void Initialize(HoleGameDecalDrawConfig visualConfig)
    {
        if (sheet == null)
            return;
        var (scale, offset) = (visualConfig.UvScale, visualConfig.UvOffset);
        _decalRenderer.Shape = sheet.ShapeAt(GameHost.Current.Part<BoardRenderer>(), new Vector4(scale, offset.X, offset.Y));
        SceneObject.Add(_decalRenderer);
    }

    /// <summary>The corners, then points along two of its sides and its middle.</summary>
    public List<Vector3> GetCorners(Vector3 position, Quaternion rotation)
    {
        var half = DecalBounds.Extents;
        List<Vector3> points =
        [
            .. from corner in (Vector3[])[new(-half.X, 0, half.Z), new(half.X, 0, half.Z), new(-half.X, 0, -half.Z), new(half.X, 0, -half.Z)]
               select position + Vector3.Transform(corner, rotation),
        ];
        for (var step = 1; step < PointMultiplier; step++)
        {
            for (var corner = 0; corner < 4; corner++)
                points.Add(Vector3.Lerp(points[corner], points[(corner + 1) % 4], step / (float)PointMultiplier));
        }
        return points;
    }
}
