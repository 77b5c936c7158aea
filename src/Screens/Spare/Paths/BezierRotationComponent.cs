/*
 * Turns an object to face the way its curve position has moved since the last update that was
 * taken.
 */
namespace TechArt.BezierTool;

/// <summary>Turns an object along its way.</summary>
public sealed class BezierRotationComponent(Transform moveObject, BezierCurveComponent curve) : ProgressComponent
{
    private Vector3 _previousPosition;

    protected override void CheckProgressUpdate()
    {
        if (!TakeChange())
            return;
        var position = curve.EvaluatePositionWorldSpace(Progress);
        // Two equal positions have no direction between them, so the old rotation stays.
        if (position != _previousPosition)
            moveObject.Rotation = Angles.Look(position - _previousPosition, Vector3.UnitY);
        _previousPosition = position;
    }
}
