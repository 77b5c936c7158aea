/*
 * Shifts its object against the parent's movement. After each frame the parent's speed is
 * smoothed, turned into a limited lag for each axis, and approached by a second smoothing. The
 * result is added to the resting place that OnEnable stored, so a local position set from
 * elsewhere is overwritten.
 */
namespace Nelvora.Game.Screens.Moving;

/// <summary>Lags behind the parent's motion, as if it hung on a spring.</summary>
public sealed class FakeMotionOffset : Component, IAfterFrame
{
    public bool offsetX = true, offsetY = true, offsetZ = true;
    public float offsetStrength = 0.1f, maxOffset = 1, responsiveness = 0.1f, velocityThreshold = 0.001f;

    private Vector3 _previousParentPosition, _previousVelocity, _currentOffset, _originalLocalPosition;

    public void AfterFrame()
    {
        var time = GameHost.Current.Clock.Delta;
        if (Transform.Parent is not { } parent)
        {
            Reset();
            return;
        }
        // Avoids dividing by next to nothing. The parent's old position is kept, so its movement
        // counts in the next longer frame.
        if (time < 0.0001f)
            return;
        var response = Math.Clamp(responsiveness, 0, 1);
        _previousVelocity = Vector3.Lerp(_previousVelocity, (parent.Position - _previousParentPosition) / time, response);
        var lag = new Vector3(Lag(offsetX, _previousVelocity.X), Lag(offsetY, _previousVelocity.Y), Lag(offsetZ, _previousVelocity.Z));
        _currentOffset = Vector3.Lerp(_currentOffset, lag, response);
        Transform.LocalPosition = _originalLocalPosition + _currentOffset;
        _previousParentPosition = parent.Position;
    }

    protected override void OnEnable()
    {
        _originalLocalPosition = Transform.LocalPosition;
        _previousParentPosition = Transform.Parent?.Position ?? Vector3.Zero;
        _previousVelocity = Vector3.Zero;
        _currentOffset = Vector3.Zero;
    }

    /// <summary>
    /// Puts the object back, so that the next OnEnable doesn't take a shifted place for the resting
    /// one.
    /// </summary>
    protected override void OnDisable() => Reset();

    /// <summary>
    /// With the default numbers a speed of 5 gives -0.5, and a speed of 20 gives -2, which is held
    /// at -1.
    /// </summary>
    private float Lag(bool isOn, float speed) =>
        !isOn || MathF.Abs(speed) < velocityThreshold ? 0 : Math.Clamp(-speed * offsetStrength, -maxOffset, maxOffset);

    private void Reset()
    {
        if (_currentOffset.LengthSquared() < 1e-10f)
            return;
        _currentOffset = Vector3.Zero;
        Transform.LocalPosition = _originalLocalPosition;
    }
}
