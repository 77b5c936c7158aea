using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>The look and the body that an item's view takes on.</summary>
public sealed class HoleGameItemCachedConfig
{
    public string? ItemId;
    public Vector3 LocalScale = Vector3.One;

    /// <summary>The mesh's name on the board.</summary>
    public string? LoadedMesh;

    /// <summary>The names of all its looks, if it has several.</summary>
    public string[] Poses = [];
    public BoardMaterial[]? LoadedMaterials;
    public List<HoleGameItemCachedColliderConfig>? Colliders;
    public HoleGameItemCachedRigidbodyConfig? Rigidbody;
    public Bounds Bounds;

    /// <summary>The look for the topmost of three that stand on each other alone, if that is different.</summary>
    public string? Crown;

    /// <summary>The look for one that stands in water, if that is different.</summary>
    public string? Afloat;

    /// <summary>Returns the mesh for a copy. Copies take turns with the looks.</summary>
    public string? MeshOf(int index, bool isCrown) => isCrown ? Crown : Poses.Length > 1 ? Poses[index % Poses.Length] : LoadedMesh;

    /// <param name="alike">Where all of its kind stand.</param>
    public bool IsCrown(Vector3 place, IEnumerable<Vector3> alike) => Crown != null && place.Y > 0
        && alike.Count(other => other.Y < place.Y && MathF.Abs(other.X - place.X) + MathF.Abs(other.Z - place.Z) < 0.1f) == 2;

    public bool IsAssetsLoaded =>
        LoadedMesh != null && LoadedMaterials != null && Colliders?.TrueForAll(collider => collider.HasLoadedColliderMesh) == true;
}

public enum ColliderType { Box = 0, Sphere = 1, Capsule = 2, Mesh = 3 }

/// <summary>One collider of an item. The meaning of centre and size depends on the type.</summary>
public sealed class HoleGameItemCachedColliderConfig
{
    public ColliderType ColliderType;
    public Vector3 TransformPosition, TransformScale = Vector3.One;
    public Quaternion TransformRotation = Quaternion.Identity;

    /// <summary>A sphere's radius is the size's x. A capsule has its radius, its axis (0 x, 1 y, 2 z) and its height.</summary>
    public Vector3 Center, Size;

    /// <summary>The corners of a body without dents.</summary>
    public ColliderShape.Hull? LoadedColliderMesh;

    private readonly Stack<Collider> _idle = [];

    /// <summary>Returns a collider that isn't used any more, or a new one: items come into sight and leave it again all the time.</summary>
    public Collider TakeCollider(Vector3 scale)
    {
        if (!_idle.TryPop(out var collider))
            return CreateCollider(scale);
        Place(collider, scale);
        return collider;
    }

    public void ReturnCollider(Collider collider)
    {
        collider.ExcludeLayers = 0;
        _idle.Push(collider);
    }

    public Collider CreateCollider(Vector3 scale)
    {
        var collider = new Collider(ColliderType switch
        {
            ColliderType.Box => new ColliderShape.Box(Size),
            ColliderType.Sphere => new ColliderShape.Sphere(Size.X),
            ColliderType.Capsule => new ColliderShape.Capsule(Size.X, MathF.Max(Size.Z - 2 * Size.X, 0)),
            ColliderType.Mesh => LoadedColliderMesh ?? throw new InvalidOperationException("the collider has no mesh"),
        });
        Place(collider, scale);
        return collider;
    }

    /// <summary>Moves the collider to its place on an item of that scale.</summary>
    public void Place(Collider collider, Vector3 scale)
    {
        collider.Scale = scale * TransformScale;
        collider.Rotation = TransformRotation * AxisTurn;
        collider.Position = scale * (TransformPosition + Vector3.Transform(TransformScale * Center, TransformRotation));
    }

    /// <summary>Capsules are made upright.</summary>
    private Quaternion AxisTurn => (ColliderType, (int)Size.Y) switch
    {
        (ColliderType.Capsule, 0) => Angles.Turn(new Vector3(0, 0, 90)),
        (ColliderType.Capsule, 2) => Angles.Turn(new Vector3(90, 0, 0)),
        _ => Quaternion.Identity,
    };

    public bool HasLoadedColliderMesh => ColliderType != ColliderType.Mesh || LoadedColliderMesh != null;
}

public sealed class HoleGameItemCachedRigidbodyConfig
{
    public float Mass = 1, Drag, AngularDrag = 0.05f;
    public int CollisionDetectionMode;
    public bool AutomaticCenterOfMass = true;
    public Vector3 CenterOfMass;
}
