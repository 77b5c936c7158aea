/*
 * Chains curves into one path and can blend it with a mirrored version. EvaluatePosition picks the
 * curve from the whole part of the progress and asks its evaluator for the rest. The evaluators
 * are made on first use and notice edits to their curves, but the mirrored curves are copies, so
 * Mirror has to run again after an edit.
 */
using Nelvora.Engine.Drawing;

namespace TechArt.BezierTool;

/// <summary>Several curves in one: each whole number of the progress begins the next one.</summary>
public sealed class MultipleBezierCurvesComponent(params BezierCurve[] curves) : Component
{
    private BezierCurve[] _curves = curves;
    private BezierCurveEvaluator[]? _evaluators, _mirroredEvaluators;
    private List<BezierPoint>[]? _startingBezierPoints;
    private float _mirrorValue;
    private ViewCamera? _camera;

    public bool _resetToInitialPathOnDisable { get; init; }

    /// <summary>What stands on the right takes the mirrored way.</summary>
    public bool _autoMirroring { get; init; }
    public int MaximumProgress => _curves.Length;

    public Vector3 EvaluatePosition(float progress)
    {
        _evaluators ??= EvaluatorsOf(_curves);
        var index = (int)progress;
        // With three curves, 1.25 is a quarter along the second, and 3 or more is the end of the
        // third. At least one curve is needed.
        var (curve, within) = index >= _curves.Length ? (_curves.Length - 1, 1)
            : index < 0 ? (0, 0)
            : (index, progress - index);
        var position = _evaluators[curve].EvaluatePosition(within);
        if (!_autoMirroring)
            return position;
        if (_mirroredEvaluators == null)
            Mirror();
        return Vector3.Lerp(position, _mirroredEvaluators![curve].EvaluatePosition(within), Math.Clamp(_mirrorValue, 0, 1));
    }

    /// <summary>In the curves' own space.</summary>
    public void SetStartEndWorldPoints(Vector3? start, Vector3? end, int curveIndex)
    {
        // An index past the last curve is ignored without an error.
        if (curveIndex >= _curves.Length)
            return;
        var curve = _curves[curveIndex];
        if (start is { } first)
        {
            curve.SetStartPoint(first);
            curve.ResetZ(first.Z);
        }
        if (end is { } last)
        {
            curve.SetEndPoint(last);
            // Flattens the whole curve to this depth, so when both ends are given, the Z of the
            // end wins.
            curve.ResetZ(last.Z);
        }
        Mirror();
    }

    /// <summary>
    /// Mirror overwrites this value when it finds a living camera, so set it after the calls that
    /// mirror.
    /// </summary>
    public void SetMirroringValue(float value) => _mirrorValue = value;

    public void CopyFrom(MultipleBezierCurvesComponent other)
    {
        _curves = [.. other._curves.Select(static curve => curve.Clone())];
        // Both sets of evaluators are tied to the replaced curves and must be built anew.
        _evaluators = null;
        _mirroredEvaluators = null;
    }

    protected override void OnStart()
    {
        if (!_resetToInitialPathOnDisable)
            return;
        _startingBezierPoints = [.. _curves.Select(static curve => curve.Clone().Points)];
        Mirror();
    }

    protected override void OnDisable()
    {
        if (_startingBezierPoints == null)
            return;
        // Checks both lengths, as CopyFrom may have changed the number of curves since OnStart.
        for (var i = 0; i < _curves.Length && i < _startingBezierPoints.Length; i++)
            _curves[i].CopyFrom(_startingBezierPoints[i]);
        Mirror();
    }

    private void Mirror()
    {
        _camera ??= SceneObject.GetInParents<Canvas>(includeInactive: true)?.Camera;
        // The first point's share of the screen width becomes the blend: at 270 of 1080 it is
        // 0.25, a quarter of the way to the mirrored path. The first curve needs a point here.
        if (_camera.Alive())
            _mirrorValue = _camera.ToScreen(_curves[0].Points[0].Point).X / GameHost.Current.Part<CanvasRenderer>().ScreenSize.X;
        _mirroredEvaluators = EvaluatorsOf(_curves.Select(static curve => curve.Mirror()));
    }

    private static BezierCurveEvaluator[] EvaluatorsOf(IEnumerable<BezierCurve> curves) =>
        [.. curves.Select(static curve => new BezierCurveEvaluator(curve))];
}
