using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.Commands;

public sealed partial class MoveItemForwardCommand
{
    /// <summary>With this much grip, the item follows a change of direction within a step.</summary>
    private const float FirmGrip = 100;

    /// <summary>The grip that is left on ice, and how soon.</summary>
    public float _iceMovementFactor = 1.7f, _iceTransitionSpeed = 8, _iceSpeedUpFactor = 1.04f;
    public float _mudSlowdownFactor = 0.5f, _mudTransitionSpeed = 4;

    private Vector2 _lastMovementAmount;
    private float _currentIceFactor, _currentIceSpeedUp, _currentMudSlowdown;
    private Vector3 _previousPosition;

    /// <summary>How the ground changes the movement. Ice has priority over mud.</summary>
    private Vector3 OnGround(HoleGameItemView item, Vector3 wanted, float seconds)
    {
        if (_surfaceController?.IsItemOnIce(item) == true)
            return Slide(wanted, item.Body.Position, seconds);
        if (_surfaceController?.IsItemInMud(item) == true)
            return wanted * Settle(ref _currentMudSlowdown, _mudSlowdownFactor, _mudTransitionSpeed * seconds);
        ForgetGround(wanted);
        return wanted;
    }

    private Vector3 Slide(Vector3 wanted, Vector3 position, float seconds)
    {
        var grip = Settle(ref _currentIceFactor, _iceMovementFactor, _iceTransitionSpeed * seconds);
        _lastMovementAmount += (new Vector2(wanted.X, wanted.Z) - _lastMovementAmount) * Math.Clamp(grip * seconds, 0, 1);
        // If something holds the item up, it takes the new way at once.
        if (_previousPosition.X == position.X)
            _lastMovementAmount.X = wanted.X;
        if (_previousPosition.Z == position.Z)
            _lastMovementAmount.Y = wanted.Z;
        _previousPosition = position;
        return new Vector3(_lastMovementAmount.X, wanted.Y, _lastMovementAmount.Y)
            * Settle(ref _currentIceSpeedUp, _iceSpeedUpFactor, _iceTransitionSpeed * seconds);
    }

    private void ForgetGround(Vector3 movement)
    {
        _lastMovementAmount = new Vector2(movement.X, movement.Z);
        _currentIceFactor = FirmGrip;
        _currentIceSpeedUp = 1;
        _currentMudSlowdown = 1;
    }

    private static float Settle(ref float value, float target, float share) => value += (target - value) * Math.Clamp(share, 0, 1);
}
