/*
 * Keeps the recent places of a moving thing, oldest first, and turns them into a ribbon of quads
 * that faces the eye. MoveTo adds places, Advance ages them and drops the old ones, and AddTo
 * writes corners from what is left. After End, the trail lives on until Advance returns false.
 */
using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>The fading band that a moving thing draws behind it.</summary>
public sealed class BoardTrail(Color color, float width, float seconds)
{
    private const int Most = 40;

    private readonly List<(Vector3 Place, float Age)> _points = [];

    public bool HasEnded { get; private set; }

    public void MoveTo(Vector3 place)
    {
        // 0.0025 is 0.05 squared: a shorter step would add a point without a clear direction.
        if (HasEnded || _points.Count > 0 && Vector3.DistanceSquared(_points[^1].Place, place) < 0.0025f)
            return;
        _points.Add((place, 0));
        if (_points.Count > Most)
            _points.RemoveAt(0);
    }

    /// <summary>No more points are added, and the trail fades.</summary>
    public void End() => HasEnded = true;

    internal bool Advance(float passed)
    {
        for (var i = 0; i < _points.Count; i++)
            _points[i] = (_points[i].Place, _points[i].Age + passed);
        // The front point is the oldest, so checking it is enough. This also keeps the share left
        // in AddTo from falling below 0.
        while (_points.Count > 0 && _points[0].Age > seconds)
            _points.RemoveAt(0);
        return !HasEnded || _points.Count > 1;
    }

    internal void AddTo(List<MeshVertex> vertices, Vector3 eye)
    {
        var (lastLeft, lastRight) = (default(MeshVertex), default(MeshVertex));
        for (var i = 0; i < _points.Count && _points.Count > 1; i++)
        {
            var (place, age) = _points[i];
            var way = _points[Math.Min(i + 1, _points.Count - 1)].Place - _points[Math.Max(i - 1, 0)].Place;
            var left = 1 - age / seconds;
            var side = Vector3.Normalize(Vector3.Cross(way, eye - place)) * (width / 2 * left);
            var paint = new Paint(color, left * color.A).Pack();
            var (a, b) = (new MeshVertex(place - side, Vector3.UnitY, paint), new MeshVertex(place + side, Vector3.UnitY, paint));
            // Four corners in order around the piece; the first point has no piece before it.
            if (i > 0)
                vertices.AddRange([lastLeft, lastRight, b, a]);
            lastLeft = a;
            lastRight = b;
        }
    }
}
