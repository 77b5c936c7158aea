/*
 * Keeps track of which triangles meet where while a mesh is thinned, and tells whether one corner
 * may be drawn onto another. A vertex leads to its spot through _spots, and a spot to its
 * triangles through _around, so a search looks only at the triangles beside it. KeepsForm judges a
 * move by these links, Remove takes triangles out of them, and Build makes a mesh of what is left.
 * _corners and _around have to change together, or a search would meet a triangle that is gone.
 */
using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>Knows which triangles share corners.</summary>
internal sealed partial class MeshThinner
{
    private const int Gone = -1;

    private readonly MeshVertex[] _vertices;

    /// <summary>Three vertices for each triangle.</summary>
    private readonly int[] _corners;

    /// <summary>Vertices of different colour or light share a spot.</summary>
    private readonly int[] _spots;
    private readonly List<int>[] _around;
    /// <summary>
    /// A queued move carries the sum of its two spots' ages. Thin drops it when that sum has
    /// changed since.
    /// </summary>
    private readonly int[] _ages;
    private readonly Vector3[] _places;
    /// <summary>
    /// FindMoves and KeepsForm overwrite _here and _there, so Plan walks through _planned
    /// meanwhile, and Move copies triangles to _left before Remove shortens _around.
    /// </summary>
    private readonly List<int> _here = [], _there = [], _planned = [], _left = [];

    private static int SpotAt(Dictionary<(int, int, int), int> spots, Vector3 place)
    {
        // Key rounds to steps of 1/2000: x = 1 and x = 1.0001 both give 2000 and share a spot.
        var key = MeshBuilder.Key(place);
        if (!spots.TryGetValue(key, out var spot))
            spots.Add(key, spot = spots.Count);
        return spot;
    }

    /// <summary>
    /// Stays within the triangle: 3 leads to 4, 4 to 5, and 5 back to 3.
    /// </summary>
    private static int Next(int corner) => corner % 3 == 2 ? corner - 2 : corner + 1;

    private int SpotOf(int corner) => _spots[_corners[corner]];
    private bool Touches(int triangle, int spot) =>
        SpotOf(triangle * 3) == spot || SpotOf(triangle * 3 + 1) == spot || SpotOf(triangle * 3 + 2) == spot;
    private Vector3 PlaceOf(int spot) => _places[spot];

    /// <summary>Fills a list that is used again and again: there are hundreds of thousands of calls.</summary>
    private List<int> VerticesOf(int spot, List<int> found)
    {
        found.Clear();
        foreach (var triangle in _around[spot])
        {
            for (var corner = triangle * 3; corner < triangle * 3 + 3; corner++)
            {
                if (SpotOf(corner) == spot && !found.Contains(_corners[corner]))
                    found.Add(_corners[corner]);
            }
        }
        return found;
    }

    private List<int> NeighboursOf(int spot, List<int> found)
    {
        found.Clear();
        foreach (var triangle in _around[spot])
        {
            for (var corner = triangle * 3; corner < triangle * 3 + 3; corner++)
            {
                if (SpotOf(corner) is var other && other != spot && !found.Contains(other))
                    found.Add(other);
            }
        }
        return found;
    }

    /// <summary>Returns true if no triangle would be turned over, and no two surfaces would coincide.</summary>
    private bool KeepsForm(int from, int to)
    {
        var target = PlaceOf(to);
        var shared = 0;
        foreach (var triangle in _around[from])
        {
            if (Touches(triangle, to))
                shared++;
            else if (IsTurned(triangle, from, target))
                return false;
        }
        // If all triangles around a corner were removed, a corner would be cut off, or a small dot would disappear.
        if (shared is not (1 or 2) || shared == _around[from].Count)
            return false;
        // Each shared triangle accounts for one common neighbour, its third corner. With two
        // shared triangles but three common neighbours the count ends at -1, and the move is
        // refused.
        NeighboursOf(to, _there);
        foreach (var neighbour in NeighboursOf(from, _here))
            shared -= _there.Contains(neighbour) ? 1 : 0;
        return shared == 0;
    }

    private bool IsTurned(int triangle, int from, Vector3 target)
    {
        Span<Vector3> before = stackalloc Vector3[3], after = stackalloc Vector3[3];
        for (var i = 0; i < 3; i++)
        {
            before[i] = _vertices[_corners[triangle * 3 + i]].Position;
            after[i] = SpotOf(triangle * 3 + i) == from ? target : before[i];
        }
        var (old, turned) = (Vector3.Cross(before[1] - before[0], before[2] - before[0]), Vector3.Cross(after[1] - after[0], after[2] - after[0]));
        // True from a turn of about 75 degrees, whose cosine is 0.25, and also for a triangle that
        // would lose its whole area, since both sides are then 0.
        return Vector3.Dot(old, turned) <= 0.25f * old.Length() * turned.Length();
    }

    private void Remove(int triangle)
    {
        // Comes before the fill, because SpotOf can't look up a corner that is Gone.
        for (var corner = triangle * 3; corner < triangle * 3 + 3; corner++)
            _around[SpotOf(corner)].Remove(triangle);
        _corners.AsSpan(triangle * 3, 3).Fill(Gone);
    }

    private MeshData Build()
    {
        var (vertices, indices, known) = (new List<MeshVertex>(), new List<ushort>(), new Dictionary<MeshVertex, ushort>());
        foreach (var corner in _corners)
        {
            if (corner == Gone)
                continue;
            if (!known.TryGetValue(_vertices[corner], out var index))
            {
                // The cast loses nothing: the corners came from ushort indices, so no more than
                // 65,536 vertices are in use.
                known.Add(_vertices[corner], index = (ushort)vertices.Count);
                vertices.Add(_vertices[corner]);
            }
            indices.Add(index);
        }
        return new MeshData([.. vertices], [.. indices]);
    }
}
