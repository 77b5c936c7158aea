using System.Numerics;

namespace Nelvora.Engine.Scenes;

/// <summary>Where an object stands: position, rotation and scale within its parent.</summary>
public class Transform
{
    /// <summary>A matrix with a shorter side can't be decomposed.</summary>
    private const float Readable = 0.0002f;

    private SceneObject? _owner;
    private Vector3 _localPosition, _localScale = Vector3.One;
    private Quaternion _localRotation = Quaternion.Identity;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private bool _isStale = true;

    public SceneObject SceneObject => _owner!;
    public Transform? Parent => _owner?.Parent?.Transform;

    /// <summary>Whether its left is seen at the right.</summary>
    public virtual bool IsMirrored => Parent is { IsMirrored: true };

    /// <summary>Grows whenever the object's place in the world may have changed.</summary>
    public int Version { get; private set; }

    public virtual Vector3 LocalPosition { get => _localPosition; set => Set(ref _localPosition, value); }
    public Quaternion LocalRotation { get => _localRotation; set => Set(ref _localRotation, value); }
    public Vector3 LocalScale { get => _localScale; set => Set(ref _localScale, value); }

    /// <summary>Degrees about x, y and z; turned about z first, then x, then y.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.Of(LocalRotation);
        set => LocalRotation = Angles.Turn(value);
    }

    public Vector3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = Parent is { } parent ? parent.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get => Parent is { } parent ? parent.Rotation * LocalRotation : LocalRotation;
        set => LocalRotation = Parent is { } parent ? Quaternion.Inverse(parent.Rotation) * value : value;
    }

    /// <summary>The scale in world coordinates, as far as one vector can describe it.</summary>
    public Vector3 Scale
    {
        get
        {
            var m = WorldMatrix;
            return new Vector3(
                new Vector3(m.M11, m.M12, m.M13).Length(),
                new Vector3(m.M21, m.M22, m.M23).Length(),
                new Vector3(m.M31, m.M32, m.M33).Length());
        }
    }
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>Converts from this object's space to world coordinates.</summary>
    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (_isStale)
            {
                _world = Parent is { } parent ? LocalMatrix * parent.ChildSpace : LocalMatrix;
                _isStale = false;
            }
            return _world;
        }
    }

    /// <summary>The matrix from which scale, rotation and position are read.</summary>
    protected virtual Matrix4x4 WithoutMirror(Matrix4x4 local) => local;

    protected virtual Matrix4x4 LocalMatrix =>
        Matrix4x4.CreateScale(LocalScale) * Matrix4x4.CreateFromQuaternion(LocalRotation) * Matrix4x4.CreateTranslation(LocalPosition);

    /// <summary>The space in which children stand.</summary>
    protected virtual Matrix4x4 ChildSpace => WorldMatrix;

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, WorldMatrix);
    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(WorldMatrix, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    public void SetWorldMatrix(Matrix4x4 place)
    {
        if (Parent is { } parent && Matrix4x4.Invert(parent.ChildSpace, out var inverse))
            place *= inverse;
        if (!Matrix4x4.Decompose(WithoutMirror(place), out var scale, out var rotation, out var position))
            return;
        // At a size near zero, the rotation can't be read from the matrix. It is kept, or the object would grow again upside down.
        (_localScale, _localRotation) =
            MathF.Min(MathF.Abs(scale.X), MathF.Abs(scale.Y)) < Readable ? (Vector3.Abs(scale), _localRotation) : (scale, rotation);
        LocalPosition = position;
        MarkMoved();
    }

    /// <summary>Takes over the place within the parent.</summary>
    public virtual void CopyFrom(Transform other)
    {
        _localPosition = other._localPosition;
        _localRotation = other._localRotation;
        _localScale = other._localScale;
        MarkMoved();
    }

    /// <summary>A new one of the same kind, for a copy of the object.</summary>
    public virtual Transform NewOfSameKind() => new();

    /// <summary>The object stands under another parent now.</summary>
    protected internal virtual void ParentChanged() => MarkMoved();

    protected void MarkMoved()
    {
        Version++;
        _isStale = true;
        if (_owner == null)
            return;
        foreach (var child in _owner)
            child.Transform.MarkMoved();
    }

    internal void Attach(SceneObject owner)
    {
        if (_owner != null)
            throw new InvalidOperationException($"this transform belongs to {_owner.Name}");
        _owner = owner;
    }

    private void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        MarkMoved();
    }
}
