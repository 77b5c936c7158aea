/*
 * Turns a cubic Bézier segment into a table that maps a share of its length to a position.
 * Recalculate must run first, and again whenever an end point or tangent changes; Evaluate only
 * reads the table and interpolates between two neighbouring samples.
 */
namespace TechArt.BezierTool;

/// <summary>A sample of a segment, and how much of its length lies before it.</summary>
public record struct SegmentStep(Vector3 Position, float Progress);

/// <summary>One segment as a chain of short straight lines, so that it can be walked at an even speed.</summary>
public sealed class SegmentData
{
    public const int STEPS_PER_SEGMENT = 71;
    /// <summary>
    /// 1/70, as 71 samples leave 70 gaps.
    /// </summary>
    private const float StepSize = 0.014285714f;

    private readonly SegmentStep[] _steps = new SegmentStep[STEPS_PER_SEGMENT];

    public float Length { get; private set; }

    public void Recalculate(BezierPoint from, BezierPoint to)
    {
        Length = 0;
        for (var i = 0; i < _steps.Length; i++)
        {
            var position = PointAt(from.Point, from.TangentOut, to.TangentIn, to.Point, i * StepSize);
            if (i > 0)
                Length += Vector3.Distance(_steps[i - 1].Position, position);
            _steps[i] = new SegmentStep(position, Length);
        }
        // A segment of no length keeps its shares at 0 instead of dividing by zero.
        for (var i = 0; i < _steps.Length && Length > 0; i++)
            _steps[i].Progress /= Length;
    }

    public Vector3 Evaluate(float progress)
    {
        var index = 0;
        while (index < _steps.Length - 1 && progress > _steps[index + 1].Progress)
            index++;
        if (index == _steps.Length - 1)
            index = 0;
        var (before, after) = (_steps[index], _steps[index + 1]);
        var span = after.Progress - before.Progress;
        // For 0.5 between shares 0.4 and 0.6 this gives the midpoint; equal shares would divide by
        // zero, so they give the first position.
        return Vector3.Lerp(before.Position, after.Position, span == 0 ? 0 : Math.Clamp((progress - before.Progress) / span, 0, 1));
    }

    private static Vector3 PointAt(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
    {
        var (ab, bc, cd) = (Vector3.Lerp(a, b, t), Vector3.Lerp(b, c, t), Vector3.Lerp(c, d, t));
        return Vector3.Lerp(Vector3.Lerp(ab, bc, t), Vector3.Lerp(bc, cd, t), t);
    }
}
