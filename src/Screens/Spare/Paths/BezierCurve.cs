/*
 * Holds the points of a curve and offers the edits that its users need: moving the ends,
 * flattening the depth, comparing, copying and mirroring. Points are changed in place, so Clone,
 * CopyFrom and Mirror copy each point to keep curves independent.
 */
namespace TechArt.BezierTool;

/// <summary>A line through points; each pair of neighbours is one segment.</summary>
public sealed class BezierCurve(params IEnumerable<BezierPoint> points)
{
    public List<BezierPoint> Points { get; } = [.. points];

    /// <summary>
    /// Needs at least one point. The handles move along, as a point stores them as distances.
    /// </summary>
    public void SetStartPoint(Vector3 position) => Points[0].Point = position;
    public void SetEndPoint(Vector3 position) => Points[^1].Point = position;

    /// <summary>The handles keep theirs.</summary>
    public void ResetZ(float z)
    {
        foreach (var point in Points)
            point.Point = point.Point with { Z = z };
    }

    public bool IsEquals(BezierCurve other)
    {
        if (Points.Count != other.Points.Count)
            return false;
        for (var i = 0; i < Points.Count; i++)
        {
            if (!Points[i].IsEquals(other.Points[i]))
                return false;
        }
        return true;
    }

    public BezierCurve Clone() => new(Points.Select(static point => point.Clone()));

    public void CopyFrom(List<BezierPoint> points)
    {
        // The list passed in must not be this curve's own, since it is cleared before it is read.
        Points.Clear();
        Points.AddRange(points.Select(static point => point.Clone()));
    }

    /// <summary>The same way on the other side; both ends stay where they are.</summary>
    public BezierCurve Mirror()
    {
        var mirrored = Clone();
        for (var i = 0; i < Points.Count; i++)
        {
            var point = mirrored.Points[i];
            point.FlipTangentsX();
            // Inner points swap sides around x = 0 of the curve's space: 0, 50, 100 becomes 0,
            // -50, 100. Handles are flipped at the ends too.
            if (i > 0 && i < Points.Count - 1)
                point.Point *= new Vector3(-1, 1, 1);
        }
        return mirrored;
    }
}
