using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>Leads an item round and round, looking where it goes.</summary>
public sealed class CircleMovementItemCommand : DynamicItemCommand
{
    public float _radius = 5, _speed = 2;
    public bool _clockwise = true;

    /// <summary>Relative to the item's place at the beginning.</summary>
    public Vector3 _centerOffset;

    private Vector3 _center;
    private float _angle;

    private float Side => _clockwise ? 1 : -1;

    public override void Initialize(HoleGameItemView itemView, Vector3 startPosition) => _center = startPosition + _centerOffset;

    public override void OnEnter(HoleGameItemView itemView)
    {
        _center = itemView.Body.Position + _centerOffset;
        Join(itemView);
    }

    /// <summary>
    /// Keeps the circle around the item's first place. One around the place where it comes back would lead it farther away each time.
    /// </summary>
    public override void OnReturn(HoleGameItemView itemView, float seconds) => Join(itemView);

    public override void Execute(HoleGameItemView itemView, float deltaTime)
    {
        if (!itemView.IsPhysicsActive)
            return;
        _angle += Side * _speed / _radius * deltaTime;
        var (sin, cos) = MathF.SinCos(_angle);
        var body = itemView.Body;
        body.MovePosition(new Vector3(_center.X + _radius * cos, body.Position.Y, _center.Z + _radius * sin));
        body.Rotation = Angles.Look(new Vector3(-sin, 0, cos) * Side, Vector3.UnitY);
    }

    private void Join(HoleGameItemView itemView)
    {
        var offset = itemView.Body.Position - _center;
        _angle = MathF.Atan2(offset.Z, offset.X);
    }
}
