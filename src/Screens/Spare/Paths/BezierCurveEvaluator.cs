/*
 * Turns a progress from 0 to 1 into a place on the curve, measured by length and not by point
 * count. Both public members call Recalculate first, which rebuilds the segments when the curve
 * differs from the last snapshot.
 */
namespace TechArt.BezierTool;

/// <summary>Finds the points of a curve by the share of its length. It notices by itself when the curve changes.</summary>
public sealed class BezierCurveEvaluator(BezierCurve data)
{
    private readonly List<SegmentData> _calculatedData = [];
    private BezierCurve? _dataFromLastCalculation;
    private float _allLength;

    public float AllLength
    {
        get
        {
            Recalculate();
            return _allLength;
        }
    }

    public Vector3 EvaluatePosition(float progress)
    {
        Recalculate();
        if (data.Points.Count == 0)
            return Vector3.Zero;
        // With segments of 3 and 1, a progress of 0.875 is a distance of 3.5: it passes the first
        // and lands halfway along the second.
        var distance = Math.Clamp(progress, 0, 1) * _allLength;
        var before = 0f;
        foreach (var segment in _calculatedData)
        {
            if (distance <= before + segment.Length)
                return segment.Evaluate(segment.Length == 0 ? 0 : Math.Clamp((distance - before) / segment.Length, 0, 1));
            before += segment.Length;
        }
        // A single point makes no segment, so the point itself is the answer.
        return data.Points[^1].Point;
    }

    private void Recalculate()
    {
        if (_dataFromLastCalculation?.IsEquals(data) == true)
            return;
        // Has to be a copy: the points are edited in place, and a shared reference would always
        // look unchanged.
        _dataFromLastCalculation = data.Clone();
        _allLength = 0;
        _calculatedData.Clear();
        for (var i = 0; i < data.Points.Count - 1; i++)
        {
            var segment = new SegmentData();
            segment.Recalculate(data.Points[i], data.Points[i + 1]);
            _calculatedData.Add(segment);
            _allLength += segment.Length;
        }
    }
}
