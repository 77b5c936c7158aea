namespace TechArt.BezierTool;

/// <summary>A curve that stands in a view.</summary>
public sealed class BezierCurveComponent : Component
{
    private List<BezierPoint>? _startingBezierPoints;
    private BezierCurve? _mirroredCurve;
    private BezierCurveEvaluator? _evaluator, _mirroredEvaluator;

    public BezierCurve _curve { get; } = new();

    /// <summary>Ends that were set by code last until the view is switched off.</summary>
    public bool _resetToInitialPathOnDisable { get; init; }

    /// <summary>The points are those of the world, wherever the view stands.</summary>
    public bool _isWorldSpaceMode { get; init; }
    public bool _autoMirroring { get; init; }

    /// <summary>0 follows the curve, 1 its mirrored way.</summary>
    public float MirrorValue { get; set; }

    public Vector3 EvaluatePosition(float progress)
    {
        var position = (_evaluator ??= new BezierCurveEvaluator(_curve)).EvaluatePosition(progress);
        if (!_autoMirroring)
            return position;
        if (_mirroredCurve == null)
            Mirror();
        return Vector3.Lerp(position, _mirroredEvaluator!.EvaluatePosition(progress), Math.Clamp(MirrorValue, 0, 1));
    }

    public Vector3 EvaluatePositionWorldSpace(float progress) => Vector3.Transform(EvaluatePosition(progress), GetToWorldMatrix());
    public Matrix4x4 GetToWorldMatrix() => _isWorldSpaceMode ? Matrix4x4.Identity : Transform.WorldMatrix;

    /// <summary>Lets the curve lead from one place of the world to another.</summary>
    public void SetStartEndWorldPoints(Vector3 start, Vector3 end)
    {
        if (!_isWorldSpaceMode)
        {
            start = Transform.ToLocal(start);
            end = Transform.ToLocal(end);
        }
        _curve.SetStartPoint(start);
        _curve.SetEndPoint(end);
        _curve.ResetZ(start.Z);
        Mirror();
    }

    protected override void CopyFrom(Component template) => _curve.CopyFrom(((BezierCurveComponent)template)._curve.Points);

    protected override void OnStart()
    {
        if (!_resetToInitialPathOnDisable)
            return;
        _startingBezierPoints = _curve.Clone().Points;
        Mirror();
    }

    protected override void OnDisable()
    {
        if (_startingBezierPoints == null)
            return;
        _curve.CopyFrom(_startingBezierPoints);
        Mirror();
    }

    private void Mirror()
    {
        _mirroredCurve = _curve.Mirror();
        _mirroredEvaluator = new BezierCurveEvaluator(_mirroredCurve);
    }
}
