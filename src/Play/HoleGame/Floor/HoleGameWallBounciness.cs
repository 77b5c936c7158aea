using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>Knocks items back off the walls of its body.</summary>
public sealed class HoleGameWallBounciness : Component
{
    private const float FlattestWall = 0.5f;

    public float Bounciness { get; init; } = 3;

    protected override void OnWake() => SceneObject.Get<BodyView>()!.Body.CollisionEnter += OnCollision;

    private void OnCollision(Contact contact)
    {
        // The ground is often a part of the same body.
        if (MathF.Abs(contact.Normal.Y) > FlattestWall
            || contact.Other.Colliders.Count == 0
            || HoleGameItemView.Of(contact.Other.Colliders[0]) is not { Consumed: false })
            return;
        contact.Other.Velocity = new Vector3(-contact.Normal.X, 0, -contact.Normal.Z) * Bounciness;
    }
}
