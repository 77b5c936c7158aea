/*
 * Chains several curves into one path for the moved object. The setter keeps the raw number in
 * _progress; its whole part picks the curve that becomes _curve, and the getter returns the rest,
 * from 0 to 1. FollowCurve chooses the curve before the inherited update runs, so that the rest is
 * applied to the curve it belongs to.
 */
namespace TechArt.BezierTool;

/// <summary>Moves an object along several curves: each whole number of the progress begins the next one.</summary>
public sealed class MultipleBezierMoveComponent : BezierMoveComponent
{
    private readonly BezierCurveComponent[] _curves;

    public MultipleBezierMoveComponent(Transform moveObject, params BezierCurveComponent[] curves) => (_moveObject, _curves) = (moveObject, curves);

    public int CurrentCurveIndex => (int)_progress;

    /// <summary>Written from 0 to the number of curves, read as the way along the current one.</summary>
    public override float Progress
    {
        get
        {
            // With three curves, 1.25 reads as 0.25 on curve 1; 3 has no curve of its own and
            // reads as 1, the end.
            if (CurrentCurveIndex >= _curves.Length)
                return 1;
            _progress = Math.Clamp(_progress, 0, _curves.Length);
            return _progress - CurrentCurveIndex;
        }
        set
        {
            if (IsSame(value, _progress))
                return;
            _progress = value;
            FollowCurve();
        }
    }

    public void SetStartEndWorldPointsForCurve(Vector3 start, Vector3 end, int curveIndex)
    {
        if (curveIndex < _curves.Length)
            _curves[curveIndex].SetStartEndWorldPoints(start, end);
        else
            Log.Error($"There is no curve with index {curveIndex}");
    }

    public override void SetMirrorValue(float value) => Array.ForEach(_curves, curve => curve.MirrorValue = value);
    public override void SetLastPointWorldPos(Vector3 world) => SetPoint(_curves[^1], _curves[^1]._curve.Points.Count - 1, world);
    public override void SetPointWorldPosition(int index, Vector3 world) => SetPoint(_curves[^1], index, world);

    public override void AfterFrame() => FollowCurve();

    protected override void OnStart()
    {
        base.OnStart();
        _curve = _curves[0];
    }

    private void FollowCurve()
    {
        // At the full count no curve matches, so the one chosen before stays in use.
        if (CurrentCurveIndex >= 0 && CurrentCurveIndex < _curves.Length)
            _curve = _curves[CurrentCurveIndex];
        CheckProgressUpdate();
    }
}
