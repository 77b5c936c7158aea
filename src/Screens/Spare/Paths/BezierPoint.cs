namespace TechArt.BezierTool;

/// <summary>A point that a curve passes, with the handles that bend it. The incoming one mirrors the outgoing one unless it is broken.</summary>
public sealed class BezierPoint
{
    private const float SameDistanceSquared = 9.99999944e-11f;

    private Vector3 _point, _tangentOut, _tangentIn;
    private bool _isBrokenTangent;

    private BezierPoint() { }

    /// <summary>The handles are distances from the point.</summary>
    public BezierPoint(Vector3 point, Vector3 tangentOut = default, Vector3? tangentIn = null)
    {
        _point = point;
        _tangentOut = tangentOut;
        _tangentIn = tangentIn ?? default;
        _isBrokenTangent = tangentIn != null;
    }

    public Vector3 Point { get => _point; set => _point = value; }

    /// <summary>In the curve's space, like the point.</summary>
    public Vector3 TangentOut { get => _point + _tangentOut; set => _tangentOut = value - _point; }

    public Vector3 TangentIn
    {
        get => _isBrokenTangent ? _point + _tangentIn : _point - _tangentOut;
        set
        {
            if (_isBrokenTangent)
                _tangentIn = value - _point;
            else
                _tangentOut = _point - value;
        }
    }

    public bool IsEquals(BezierPoint other) =>
        _isBrokenTangent == other._isBrokenTangent && IsSame(_point, other._point) && IsSame(_tangentOut, other._tangentOut)
        && (!_isBrokenTangent || IsSame(_tangentIn, other._tangentIn));

    public BezierPoint Clone() => new() { _point = _point, _tangentOut = _tangentOut, _tangentIn = _tangentIn, _isBrokenTangent = _isBrokenTangent };

    public void FlipTangentsX()
    {
        _tangentOut.X = -_tangentOut.X;
        _tangentIn.X = -_tangentIn.X;
    }

    private static bool IsSame(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < SameDistanceSquared;
}
