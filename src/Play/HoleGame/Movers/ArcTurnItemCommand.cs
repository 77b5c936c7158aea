using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;
using static Nelvora.Game.HoleGame.Movers.MovingItems;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>Moves an item once along an arc, facing the way it goes. Then the item stands still until this step of its movement ends.</summary>
public sealed class ArcTurnItemCommand : DynamicItemCommand
{
    public float _turnRadius = 4;

    /// <summary>Along the arc, in units per second.</summary>
    public float _turnSpeed = 3;

    /// <summary>In degrees.</summary>
    public float _turnAngle = 180;
    public bool _useRandomDirection = true, _defaultTurnRight = true;
    public float _turnSpeedMultiplier = 1;

    /// <summary>Kept with the command; the settings don't change its speed.</summary>
    public string _overrideTurnSpeedKey = "";
    public string _turnLeftScenarioKey = "", _turnRightScenarioKey = "", _turnLeftToIdleScenarioKey = "", _turnRightToIdleScenarioKey = "";

    private Vector3 _center;
    private float _currentAngle, _startAngle, _targetAngle;
    private bool _turnRight, _turnComplete;

    private float Side => _turnRight ? 1 : -1;

    /// <summary>Chooses the side, which an item keeps.</summary>
    public override void Initialize(HoleGameItemView itemView, Vector3 startPosition) =>
        _turnRight = _useRandomDirection ? GameRandom.Shared.Value > 0.5f : _defaultTurnRight;

    public override void OnEnter(HoleGameItemView itemView)
    {
        var body = itemView.Body;
        _center = body.Position + body.Right() * Side * _turnRadius;
        _startAngle = _currentAngle = MathF.Atan2(body.Position.Z - _center.Z, body.Position.X - _center.X);
        _targetAngle = _startAngle + Side * float.DegreesToRadians(_turnAngle);
        _turnComplete = false;
        Play(itemView, _turnRight ? _turnLeftScenarioKey : _turnRightScenarioKey);
    }

    public override void Execute(HoleGameItemView itemView, float deltaTime)
    {
        if (_turnComplete)
            return;
        _currentAngle += Side * _turnSpeed * _turnSpeedMultiplier / _turnRadius * deltaTime;
        if (MathF.Abs(_currentAngle - _startAngle) >= MathF.Abs(float.DegreesToRadians(_turnAngle)))
        {
            _currentAngle = _targetAngle;
            _turnComplete = true;
        }
        var (sin, cos) = MathF.SinCos(_currentAngle);
        var body = itemView.Body;
        body.MovePosition(new Vector3(_center.X + _turnRadius * cos, body.Position.Y, _center.Z + _turnRadius * sin));
        body.MoveRotation(Angles.Look(new Vector3(-sin, 0, cos) * Side, Vector3.UnitY));
    }

    public override void OnExit(HoleGameItemView itemView) => Play(itemView, _turnRight ? _turnLeftToIdleScenarioKey : _turnRightToIdleScenarioKey);
}
