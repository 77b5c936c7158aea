using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>What an item's view is dressed with: its look and its body.</summary>
public sealed class HoleGameItemCachedConfig
{
    public string? ItemId;
    public Vector3 LocalScale = Vector3.One;

    /// <summary>The mesh by its name on the board.</summary>
    public string? LoadedMesh;
    public BoardMaterial[]? LoadedMaterials;
    public List<HoleGameItemCachedColliderConfig>? Colliders;
    public HoleGameItemCachedRigidbodyConfig? Rigidbody;
    public Bounds Bounds;

    public bool IsAssetsLoaded => LoadedMesh != null && LoadedMaterials != null && Colliders?.TrueForAll(collider => collider.HasLoadedColliderMesh) == true;
}

public enum ColliderType { Box = 0, Sphere = 1, Capsule = 2, Mesh = 3 }

/// <summary>One collider of an item. What centre and size mean depends on the type.</summary>
public sealed class HoleGameItemCachedColliderConfig
{
    public ColliderType ColliderType;
    public Vector3 TransformPosition, TransformScale = Vector3.One;
    public Quaternion TransformRotation = Quaternion.Identity;

    /// <summary>A sphere's radius is the size's x. A capsule has its radius, its axis (0 x, 1 y, 2 z) and its height.</summary>
    public Vector3 Center, Size;

    /// <summary>The corners of a body without dents.</summary>
    public ColliderShape.Hull? LoadedColliderMesh;

    public bool HasLoadedColliderMesh => ColliderType != ColliderType.Mesh || LoadedColliderMesh != null;
}

public sealed class HoleGameItemCachedRigidbodyConfig
{
    public float Mass = 1, Drag, AngularDrag = 0.05f;
    public int CollisionDetectionMode;
    public bool AutomaticCenterOfMass = true;
    public Vector3 CenterOfMass;
}
