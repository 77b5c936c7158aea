/*
 * Places an object on a curve according to its progress, and lets callers edit that curve in world
 * coordinates. CheckProgressUpdate does the moving once TakeChange agrees. Object and curve may be
 * set later than construction: moving waits quietly for both, whereas the methods that edit or
 * read the curve throw without one.
 */
namespace TechArt.BezierTool;

/// <summary>Moves an object along a curve.</summary>
public class BezierMoveComponent : ProgressComponent
{
    protected Transform? _moveObject;
    protected BezierCurveComponent? _curve;

    public BezierMoveComponent() { }

    public BezierMoveComponent(Transform moveObject, BezierCurveComponent curve) => (_moveObject, _curve) = (moveObject, curve);

    /// <summary>Places the object in each frame: an animation moves it as well.</summary>
    public bool _forceUpdateMode { get; init; }

    public event Action? OnProgressUpdate;

    public BezierCurveComponent? BezierCurveComponent => _curve;
    public BezierCurve? Curve => _curve?._curve;
    public Transform? MoveTransform => _moveObject;

    public void SetMoveTransform(Transform moved) => _moveObject = moved;
    public void SetBezierCurveComponent(BezierCurveComponent curve) => _curve = curve;
    public void SetStartEndWorldPointsForCurve(Vector3 start, Vector3 end) => Needed(_curve).SetStartEndWorldPoints(start, end);
    public Vector3 GetMoveObjectCurrentPosition() => Needed(_curve).Transform.ToWorld(Needed(_curve).EvaluatePosition(Progress));

    /// <summary>
    /// The value is kept on the curve component, so movers that share a curve also share it.
    /// </summary>
    public virtual void SetMirrorValue(float value) => Needed(_curve).MirrorValue = value;
    /// <summary>
    /// A curve without points gives the index -1, which ends in the ArgumentException of SetPoint.
    /// </summary>
    public virtual void SetLastPointWorldPos(Vector3 world) => SetPoint(_curve, Needed(_curve)._curve.Points.Count - 1, world);

    /// <summary>In its plane: the point keeps its depth.</summary>
    public virtual void SetPointWorldPosition(int index, Vector3 world) => SetPoint(_curve, index, world);

    protected override void CheckProgressUpdate()
    {
        if (!TakeChange(_forceUpdateMode))
            return;
        // Listeners run before the object moves: they still see its old place, and a change they
        // make to the curve counts for this update.
        OnProgressUpdate?.Invoke();
        if (_moveObject != null && _curve.Alive())
            _moveObject.Position = _curve.EvaluatePositionWorldSpace(Progress);
    }

    protected static void SetPoint(BezierCurveComponent? curve, int index, Vector3 world)
    {
        var local = Needed(curve).Transform.ToLocal(world);
        try
        {
            var point = Needed(curve)._curve.Points[index];
            // Takes X and Y from the local position but keeps the depth: (1, 2, 9) on a point with
            // Z 5 becomes (1, 2, 5).
            point.Point = local with { Z = point.Point.Z };
        }
        catch (ArgumentOutOfRangeException error)
        {
            // Logs the list's own error, then reports the wrong index to the caller as a bad
            // argument.
            Log.Exception(error);
            throw new ArgumentException("Invalid index for choosing a bezier point", nameof(index));
        }
    }

    protected static BezierCurveComponent Needed(BezierCurveComponent? curve) =>
        curve ?? throw new InvalidOperationException("there is no curve to move along");
}
