using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>One item as it is seen and felt on the board.</summary>
public sealed partial class HoleGameItemView : Component
{
    private const float UsualFriction = 0.3f;

    public int ItemIndex { get; private set; }
    public string? ItemId { get; private set; }

    /// <summary>The item to which a collider belongs, if it is one's.</summary>
    public static HoleGameItemView? Of(Collider collider) => (collider.Owner?.Tag as SceneObject)?.GetInParents<HoleGameItemView>();

    /// <summary>What the ground does to it; without one it lies on plain floor.</summary>
    public void SetPhysicMaterial(PhysicMaterial? material)
    {
        if (SceneObject.Get<BodyView>()?.Body is { } body)
            (body.Friction, body.Bounciness) = (material?.Friction ?? UsualFriction, material?.Bounciness ?? 0);
    }
}
