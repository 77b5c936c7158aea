/*
 * Holds two commands that turn a body: one adds a small turn in each Execute, and the other acts
 * once in OnEnter and then leaves the body alone.
 */
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>Spins an item steadily.</summary>
public sealed class RotateItemCommand : DynamicItemCommand
{
    public Vector3 _rotationAxis = Vector3.UnitY;

    /// <summary>In degrees per second.</summary>
    public float _rotationSpeed = 90;
    public bool _useLocalSpace = true;

    public override void Execute(HoleGameItemView itemView, float deltaTime)
    {
        var turn = Angles.Turn(BodyPoses.Direction(_rotationAxis) * _rotationSpeed * deltaTime);
        var body = itemView.Body;
        // The order decides the axes: a turn on the right goes about the item's own axis, one on
        // the left about the world's.
        body.Rotation = _useLocalSpace ? body.Rotation * turn : turn * body.Rotation;
    }
}

/// <summary>Sends an item back: it turns about, and so does its speed.</summary>
public sealed class ReverseItemDirectionCommand : DynamicItemCommand
{
    public bool _reverseVelocity = true, _reverseRotation = true;

    public override void OnEnter(HoleGameItemView itemView)
    {
        var body = itemView.Body;
        // Negates the whole velocity, its vertical part included. Without _reverseRotation, the
        // item moves back while it still faces the old way.
        if (_reverseVelocity)
            body.Velocity = -body.Velocity;
        if (_reverseRotation)
            body.Rotation *= BodyPoses.About(Vector3.UnitY, 180);
    }

    /// <summary>It has already turned about.</summary>
    public override void OnReturn(HoleGameItemView itemView, float seconds) { }
    public override void Execute(HoleGameItemView itemView, float deltaTime) { }
}
