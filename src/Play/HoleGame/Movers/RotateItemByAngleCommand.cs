using Nelvora.Engine.Physics;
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
    private Quaternion _startRotation;
    private int _turn;

    public override float SecondsDone => _rotatedAmount / _rotationSpeed;

    public override void OnEnter(HoleGameItemView itemView) => Begin(itemView, 0);
    public override void OnReturn(HoleGameItemView itemView, float seconds) =>
        Begin(itemView, _instantRotation ? float.MaxValue : seconds * _rotationSpeed);

    /// <summary>Does nothing, since the turn runs by itself.</summary>
    public override void Execute(HoleGameItemView itemView, float deltaTime) { }

    /// <summary>Ends a turn that is still running.</summary>
    public override void OnExit(HoleGameItemView itemView) => _turn++;

    /// <param name="done">By how many degrees the item had turned before it was out of sight.</param>
    private void Begin(HoleGameItemView itemView, float done)
    {
        _targetAngle = _useRandomAngle ? GameRandom.Shared.Range(_minAngle, _maxAngle) : _angle;
        _rotatedAmount = MathF.Min(done, MathF.Abs(_targetAngle));
        _startRotation = Turned(itemView.Body.Rotation, -_rotatedAmount);
        _turn++;
        if (_instantRotation)
        {
            itemView.Body.Rotation = Turned(_startRotation, MathF.Abs(_targetAngle));
            return;
        }
        Play(itemView, GameRandom.Shared.Value > 0.5f ? _turenLeftScenarioKey : _turenRightScenarioKey);
        TurnAsync(itemView.Body, _turn).Forget();
    }

    private async Task TurnAsync(Body body, int turn)
    {
        var whole = MathF.Abs(_targetAngle);
        while (turn == _turn && !body.IsRemoved)
        {
            _rotatedAmount = MathF.Min(_rotatedAmount + _rotationSpeed * World.FixedStep, whole);
            body.Rotation = Turned(_startRotation, _rotatedAmount);
            if (_rotatedAmount >= whole)
                return;
            await Wait.PhysicsStep();
        }
    }

    /// <summary>Turns by so many degrees towards the target.</summary>
    private Quaternion Turned(Quaternion from, float degrees)
    {
        var turn = BodyPoses.About(BodyPoses.Direction(_rotationAxis), MathF.CopySign(1, _targetAngle) * degrees);
        return _useLocalSpace ? from * turn : turn * from;
    }
}
