using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Makes a mesh lighter for whoever sees it from some way off: corner after corner is drawn onto a neighbour, where that changes form, colours
/// and light the least.
/// </summary>
internal sealed partial class MeshThinner
{
    /// <summary>Among moves that change nothing, short ones leave better triangles.</summary>
    private const float ShortFirst = 1e-7f;

    /// <summary>Reused for all meshes of a thread, since it is large and only needed while one is thinned.</summary>
    [ThreadStatic]
    private static PriorityQueue<(int From, int To, int Age), float>? _queue;

    private readonly SurfaceError[] _errors;
    private readonly List<(int From, int To)> _moves = [];
    private readonly PriorityQueue<(int From, int To, int Age), float> _next;

    public MeshThinner(MeshData mesh)
    {
        _vertices = mesh.Vertices;
        _corners = [.. mesh.Indices];
        var spots = new Dictionary<(int, int, int), int>();
        _spots = [.. _vertices.Select(vertex => SpotAt(spots, vertex.Position))];
        _around = [.. spots.Select(static _ => new List<int>(8))];
        _ages = new int[spots.Count];
        _places = new Vector3[spots.Count];
        for (var corner = 0; corner < _corners.Length; corner++)
        {
            _around[SpotOf(corner)].Add(corner / 3);
            _places[SpotOf(corner)] = _vertices[_corners[corner]].Position;
        }
        _errors = Weigh();
        _next = _queue ??= new(20_000);
        _next.Clear();
        for (var spot = 0; spot < _around.Length; spot++)
            Plan(spot, bothWays: false);
    }

    /// <summary>No surface moves farther than the tolerance. A second call continues from there, unless another mesh was begun since.</summary>
    public MeshData Thin(float tolerance)
    {
        while (_next.TryPeek(out var move, out var error) && error <= tolerance * tolerance)
        {
            _next.Dequeue();
            // Otherwise the move has been planned again since, or the target has lost a colour with a triangle of others.
            if (move.Age == _ages[move.From] + _ages[move.To] && KeepsForm(move.From, move.To) && FindMoves(move.From, move.To) != null)
                Move(move.From, move.To);
        }
        return Build();
    }

    private SurfaceError[] Weigh()
    {
        var (errors, sides) = (new SurfaceError[_vertices.Length], new HashSet<(int, int, uint)>());
        for (var corner = 0; corner < _corners.Length; corner++)
            sides.Add((SpotOf(corner), SpotOf(Next(corner)), _vertices[_corners[corner]].Color));
        for (var corner = 0; corner < _corners.Length; corner++)
        {
            var (here, next, last) = (_corners[corner], _corners[Next(corner)], _corners[Next(Next(corner))]);
            errors[here].Add(SurfaceError.Of(_vertices[here], _vertices[next], _vertices[last]));
            if (sides.Contains((_spots[next], _spots[here], _vertices[here].Color)))
                continue;
            var border = SurfaceError.OfBorder(_vertices[here].Position, _vertices[next].Position, _vertices[last].Position);
            errors[here].Add(border);
            errors[next].Add(border);
        }
        return errors;
    }

    /// <summary>Looks where a spot could go, and its neighbours to it.</summary>
    private void Plan(int spot, bool bothWays = true)
    {
        foreach (var other in NeighboursOf(spot, _planned))
        {
            Plan(spot, other);
            if (bothWays)
                Plan(other, spot);
        }
    }

    private void Plan(int from, int to)
    {
        if (FindMoves(from, to) is { } error)
            _next.Enqueue((from, to, _ages[from] + _ages[to]), error);
    }

    /// <summary>
    /// Moves each vertex to the one at the target that has its colour and changes the least. Returns the sum
    /// of the changes, or null if one can't move.
    /// </summary>
    private float? FindMoves(int from, int to)
    {
        _moves.Clear();
        var (sum, weight) = (0f, 0f);
        VerticesOf(to, _there);
        foreach (var vertex in VerticesOf(from, _here))
        {
            var (target, least) = (Gone, float.MaxValue);
            foreach (var other in _there)
            {
                if (_vertices[other].Color == _vertices[vertex].Color && _errors[vertex].At(_vertices[other]) is var error && error < least)
                {
                    target = other;
                    least = error;
                }
            }
            if (target == Gone)
                return null;
            _moves.Add((vertex, target));
            sum = sum + least;
            weight = weight + _errors[vertex].Weight;
        }
        var way = Vector3.DistanceSquared(PlaceOf(from), PlaceOf(to));
        return MathF.Max(sum, 0) / MathF.Max(weight, 1e-12f) + way * ShortFirst;
    }

    /// <summary>Moves the vertices as they were found.</summary>
    private void Move(int from, int to)
    {
        foreach (var (vertex, target) in _moves)
            _errors[target].Add(_errors[vertex]);
        _left.Clear();
        _left.AddRange(_around[from]);
        foreach (var triangle in _left)
        {
            if (Touches(triangle, to))
                Remove(triangle);
            else
                Pass(triangle, to);
        }
        _around[from].Clear();
        _ages[to]++;
        // Cancels all other moves that were planned for it.
        _ages[from] = int.MinValue / 2;
        Plan(to);
    }

    private void Pass(int triangle, int to)
    {
        for (var corner = triangle * 3; corner < triangle * 3 + 3; corner++)
        {
            foreach (var (vertex, target) in _moves)
            {
                if (_corners[corner] == vertex)
                {
                    _corners[corner] = target;
                    break;
                }
            }
        }
        _around[to].Add(triangle);
    }
}
