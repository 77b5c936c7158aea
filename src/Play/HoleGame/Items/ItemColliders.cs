using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>A part of an item with which others collide. Unused ones wait on objects of their own until an item needs them.</summary>
public abstract class ItemCollider : Component
{
    private HoleGameItemCachedColliderConfig? _shape;

    /// <summary>Set only while an item has it.</summary>
    public Collider? Collider { get; private set; }

    /// <summary>Becomes that part of the body.</summary>
    public void PutOn(Body body, HoleGameItemCachedColliderConfig shape, Vector3 scale)
    {
        _shape = shape;
        Collider = shape.TakeCollider(scale);
        Collider.Layer = BoardLayers.HoleGameProp;
        body.Add(Collider);
    }

    /// <summary>Follows the scale of its item. The mass of the body must then be calculated again.</summary>
    public void Resize(Vector3 scale) => _shape!.Place(Collider!, scale);

    public void TakeOff()
    {
        if (Collider is not { } collider)
            return;
        collider.Owner?.Remove(collider);
        _shape!.ReturnCollider(collider);
        Collider = null;
    }
}

public sealed class BoxCollider : ItemCollider;
public sealed class SphereCollider : ItemCollider;
public sealed class CapsuleCollider : ItemCollider;

/// <summary>Any body without dents.</summary>
public sealed class MeshCollider : ItemCollider;
