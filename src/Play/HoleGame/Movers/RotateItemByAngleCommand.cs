using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;
using static Nelvora.Game.HoleGame.Movers.MovingItems;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>Turns an item once, by a given or a random angle. Once begun, the turn goes on also while the item isn't driven.</summary>
public sealed class RotateItemByAngleCommand : DynamicItemCommand
{
    public bool _useRandomAngle;

    /// <summary>In degrees.</summary>
    public float _angle = 90, _minAngle = 30, _maxAngle = 90;
    public Vector3 _rotationAxis = Vector3.UnitY;
    public bool _useLocalSpace;

    /// <summary>In degrees per second.</summary>
    public float _rotationSpeed = 180;
    public bool _instantRotation;
    public string _turenLeftScenarioKey = "", _turenRightScenarioKey = "";

    private float _targetAngle, _rotatedAmount;
    private Quaternion _startRotation, _targetRotation;
    private int _turn;

    public override void OnEnter(HoleGameItemView itemView)
    {
        var body = itemView.Body;
        _targetAngle = _useRandomAngle ? GameRandom.Shared.Range(_minAngle, _maxAngle) : _angle;
        (_startRotation, _rotatedAmount) = (body.Rotation, 0);
        var turn = BodyPoses.About(BodyPoses.Direction(_rotationAxis), _targetAngle);
        _targetRotation = _useLocalSpace ? _startRotation * turn : turn * _startRotation;
        _turn++;
        if (_instantRotation)
        {
            body.Rotation = _targetRotation;
            return;
        }
        Play(itemView, GameRandom.Shared.Value > 0.5f ? _turenLeftScenarioKey : _turenRightScenarioKey);
        TurnAsync(itemView, _turn).Forget();
    }

    /// <summary>Does nothing, since the turn runs by itself.</summary>
    public override void Execute(HoleGameItemView itemView, float deltaTime) { }

    /// <summary>Ends a turn that is still running.</summary>
    public override void OnExit(HoleGameItemView itemView) => _turn++;

    private async Task TurnAsync(HoleGameItemView itemView, int turn)
    {
        var body = itemView.Body;
        while (turn == _turn && !body.IsRemoved)
        {
            _rotatedAmount += _rotationSpeed * World.FixedStep;
            var whole = MathF.Abs(_targetAngle);
            if (_rotatedAmount >= whole)
            {
                body.Rotation = _targetRotation;
                return;
            }
            body.Rotation = Quaternion.Slerp(_startRotation, _targetRotation, _rotatedAmount / whole);
            await Wait.PhysicsStep();
        }
    }
}
