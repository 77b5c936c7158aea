/*
 * Turns a curve over a parameter from 0 to 1 into a path that is walked by distance. The
 * constructor samples the curve and adds up the straight pieces between the samples. At looks a
 * distance up in that table and asks the curve for the parameter that belongs to it, while
 * CatmullRom supplies the curve.
 */
using System.Numerics;

namespace Nelvora.Engine.Motion;

/// <summary>A way through space, walked at an even speed.</summary>
public sealed class MotionPath
{
    private const int StepsPerPart = 16;

    private readonly Func<float, Vector3> _at;
    private readonly float[] _lengths;

    private MotionPath(int parts, Func<float, Vector3> at)
    {
        _at = at;
        _lengths = new float[parts * StepsPerPart + 1];
        var last = at(0);
        for (var i = 1; i < _lengths.Length; i++)
        {
            var next = at(i / (float)(_lengths.Length - 1));
            _lengths[i] = _lengths[i - 1] + Vector3.Distance(last, next);
            last = next;
        }
    }

    public float Length => _lengths[^1];

    /// <summary>A smooth line through all points.</summary>
    public static MotionPath CatmullRom(params Vector3[] points)
    {
        if (points.Length < 2)
            throw new ArgumentException("a path needs two points at least");
        var parts = points.Length - 1;
        // The curve reads the array again on each call, but the lengths are measured once, so the
        // array must not change later.
        return new MotionPath(parts, t =>
        {
            var part = Math.Clamp((int)(t * parts), 0, parts - 1);
            var (p1, p2) = (points[part], points[part + 1]);
            // The first and last points lack a neighbour, so one is mirrored: before points at 0
            // and 10 comes -10.
            var p0 = part > 0 ? points[part - 1] : 2 * p1 - p2;
            var p3 = part + 2 < points.Length ? points[part + 2] : 2 * p2 - p1;
            var u = t * parts - part;
            var (slope, bend, turn) = (p2 - p0, 2 * p0 - 5 * p1 + 4 * p2 - p3, 3 * p1 - p0 - 3 * p2 + p3);
            return 0.5f * (2 * p1 + slope * u + bend * u * u + turn * u * u * u);
        });
    }

    /// <summary>The point after a share of the length; a little before 0 and beyond 1 it goes straight on.</summary>
    public Vector3 At(float share)
    {
        if (share < 0)
            return _at(0) + (_at(0.01f) - _at(0)) * share * 100;
        if (share > 1)
            return _at(1) + (_at(1) - _at(0.99f)) * (share - 1) * 100;
        var length = share * Length;
        var index = Array.BinarySearch(_lengths, length);
        if (index < 0)
            index = ~index;
        if (index <= 0)
            return _at(0);
        // With lengths 0, 2, 6 and a length of 3, the index is 2 and within is 0.25, so the curve
        // is asked for 1.25 / 2 = 0.625.
        var (before, after) = (_lengths[index - 1], _lengths[Math.Min(index, _lengths.Length - 1)]);
        var within = after > before ? (length - before) / (after - before) : 0;
        return _at((index - 1 + within) / (_lengths.Length - 1));
    }
}
