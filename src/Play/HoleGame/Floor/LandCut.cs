/*
 * Trims meshes to the area of a floor's selected cells. The constructor describes the land as
 * convex pieces, one for each cell plus small triangles for inner bends of the shore, in one set
 * with overlapping seams and one without. Holds is the cheap question whether a mesh needs
 * trimming; Apply cuts each triangle by the pieces near it and joins the remains to a new mesh.
 * Both take the mesh's place on the floor, since the pieces are in floor coordinates. Pieces must
 * be convex and run counterclockwise, because Cut keeps what is left of each edge.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Cuts off everything beyond the shore, so that the water isn't painted.</summary>
internal sealed class LandCut
{
    /// <summary>The rim stays free, and the land's corners are round.</summary>
    private const float Half = ModularSurfaceConst.HalfUnitSize, Rim = 0.45f, Corner = 1.9f;

    /// <summary>Neighbours overlap a little, or one would see through between them. Shades would be twice as dark there.</summary>
    private const float Seam = 0.01f;

    /// <summary>So little beyond the shore isn't worth a cut.</summary>
    private const float Unseen = 0.0005f;

    /// <summary>The middle of each cell, and its edges leftwards around it.</summary>
    private readonly List<(Vector2 Middle, (Vector2 From, Vector2 To)[] Edges)> _cells = [], _cellsOfShades = [];

    public LandCut(ModularSurfaceData floor)
    {
        var (layout, land) = (new ModularSurfaceViewData(selectedCells: null, floor), floor.SelectedCells!.ToHashSet());
        var name = new HashCode();
        foreach (var cell in floor.SelectedCells!)
        {
            // The hash depends on the order of the cells, and HashCode has a different seed in
            // each process, so names can be compared within one run only.
            name.Add(cell);
            var middle = new Vector2(layout.PositionOf(cell).X, layout.PositionOf(cell).Z);
            // Borders are made around the origin and then moved to the cell's middle. The bends
            // are stored with the same middle, so IsNear finds them together with their cell.
            foreach (var (cells, seam) in ((List<(Vector2, (Vector2, Vector2)[])>, float)[])[(_cells, Seam), (_cellsOfShades, 0)])
            {
                cells.AddRange(
                    BendsOf(cell, land, seam)
                        .Prepend([.. BorderOf(cell, land, seam)])
                        .Select(border => (middle, EdgesOf([.. border.Select(point => point + middle)]))));
            }
        }
        Name = $"{name.ToHashCode():x}";
    }

    /// <summary>The name of this shape. Two floors of the same cells have the same one.</summary>
    public string Name { get; }

    /// <summary>
    /// Each vertex must be in some piece, not all in the same one. A point on an edge counts as
    /// inside, and a mesh without vertices passes.
    /// </summary>
    public bool Holds(MeshData mesh, Vector2 place)
    {
        foreach (var vertex in mesh.Vertices)
        {
            var point = new Vector2(vertex.Position.X, vertex.Position.Z) + place;
            if (!_cells.Exists(cell => IsNear(cell.Middle, point, point) && Array.TrueForAll(cell.Edges, edge => Side(point, edge) >= 0)))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Corners are numbered when first used, so equal ones are shared and those of dropped
    /// triangles vanish. Sorting by number at the end puts each vertex where its index points.
    /// </summary>
    public MeshData Apply(MeshData mesh, Vector2 place)
    {
        var (numbers, indices) = (new Dictionary<MeshVertex, ushort>(), new List<ushort>());
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            MeshVertex[] corners = [.. mesh.Indices.Skip(i).Take(3).Select(at => mesh.Vertices[at])];
            List<Vector2> triangle = [.. corners.Select(corner => new Vector2(corner.Position.X, corner.Position.Z) + place)];
            // The pieces without seams are measured, since overlaps would be counted twice and
            // hide a missing part.
            var parts = PartsOf(triangle, _cellsOfShades);
            // A triangle of area 0.5 stays whole if more than 0.4995 of it is on land. One smaller
            // than the tolerance stays whole wherever it lies.
            if (parts.Sum(AreaOf) > AreaOf(triangle) - Unseen)
            {
                indices.AddRange(corners.Select(NumberOf));
                continue;
            }
            foreach (var part in corners[0].Pattern == GroundPattern.Shade ? parts : PartsOf(triangle, _cells))
            {
                // New corners copy the first one, including its height, and get their own position
                // and colour. Subtracting the place leads back to the mesh's coordinates.
                ushort[] border = [.. part.Select(corner => NumberOf(corners[0] with
                {
                    Position = new Vector3(corner.X - place.X, corners[0].Position.Y, corner.Y - place.Y),
                    Color = Blend(corner, triangle, corners[0].Color, corners[1].Color, corners[2].Color),
                }))];
                // A fan around the first corner works because the parts are convex: 5 corners give
                // 3 triangles, and fewer than 3 give none.
                for (var corner = 2; corner < border.Length; corner++)
                    indices.AddRange([border[0], border[corner - 1], border[corner]]);
            }
        }
        return new MeshData([.. numbers.OrderBy(static pair => pair.Value).Select(static pair => pair.Key)], [.. indices]);

        // Indices are 16 bits wide, which limits a result to 65,536 different corners.
        ushort NumberOf(MeshVertex corner) =>
            numbers.TryGetValue(corner, out var known) ? known : numbers[corner] = (ushort)numbers.Count;
    }

    private static List<List<Vector2>> PartsOf(List<Vector2> triangle, List<(Vector2 Middle, (Vector2 From, Vector2 To)[] Edges)> cells)
    {
        var (least, most) = (triangle.Aggregate(Vector2.Min), triangle.Aggregate(Vector2.Max));
        // A near piece that misses the triangle gives an empty or flat part, which adds neither
        // area nor visible surface.
        return [.. cells.Where(cell => IsNear(cell.Middle, least, most)).Select(cell => cell.Edges.Aggregate(triangle, Cut))];
    }

    /// <summary>
    /// Sums the triangles between the first point and each side. The absolute value makes either
    /// direction of the corners do, and an empty part gives 0.
    /// </summary>
    private static float AreaOf(List<Vector2> area) =>
        MathF.Abs(area.Select((point, i) => Side(point, (area[0], area[(i + 1) % area.Count]))).Sum()) / 2;

    /// <summary>Returns the colour that a triangle has at a place.</summary>
    private static uint Blend(Vector2 place, List<Vector2> triangle, uint a, uint b, uint c)
    {
        if (a == b && b == c)
            return a;
        // This can't be 0, because Apply keeps triangles without area whole. Each weight is the
        // share of the area opposite its corner, and a gets the rest.
        var whole = Side(triangle[2], (triangle[0], triangle[1]));
        var (ofB, ofC) = (Side(place, (triangle[2], triangle[0])) / whole, Side(place, (triangle[0], triangle[1])) / whole);
        // The top byte is taken from the first corner; the three lower ones are mixed. Adding 0.5
        // rounds to the nearest: halfway between 100 and 201 becomes 151.
        var mixed = a & 0xFF000000;
        for (var shift = 0; shift < 24; shift += 8)
            mixed |= (uint)Math.Clamp(
                (a >> shift & 255) * (1 - ofB - ofC) + (b >> shift & 255) * ofB + (c >> shift & 255) * ofC + 0.5f, 0, 255) << shift;
        return mixed;
    }

    /// <summary>
    /// Goes around the cell counterclockwise. A side with a neighbour reaches past the cell by the
    /// seam, a free one stops 0.45 short. Where both sides are free, an arc of radius 1.9 - 0.45 =
    /// 1.45 takes the corner's place and ends exactly on the two shortened sides.
    /// </summary>
    private static IEnumerable<Vector2> BorderOf(Coordinates2Int cell, HashSet<Coordinates2Int> land, float seam)
    {
        (int X, int Y)[] corners = [(1, 1), (-1, 1), (-1, -1), (1, -1)];
        for (var i = 0; i < corners.Length; i++)
        {
            var (x, y) = corners[i];
            var (beside, beyond) = (land.Contains(cell + new Coordinates2Int(x, 0)), land.Contains(cell + new Coordinates2Int(0, y)));
            if (beside || beyond)
                yield return new Vector2(x * (Half + (beside ? seam : -Rim)), y * (Half + (beyond ? seam : -Rim)));
            else
            {
                foreach (var point in MeshBuilder.Arc(x * (Half - Corner), y * (Half - Corner), Corner - Rim, i * 90, i * 90 + 90, 6))
                    yield return point;
            }
        }
    }

    /// <summary>The areas between the straight edges of a cell and the rounded corners of the water.</summary>
    private static IEnumerable<Vector2[]> BendsOf(Coordinates2Int cell, HashSet<Coordinates2Int> land, float seam)
    {
        foreach (var (x, y) in ((int, int)[])[(1, 1), (-1, 1), (-1, -1), (1, -1)])
        {
            var beside = land.Contains(cell + new Coordinates2Int(x, 0));
            // A bend needs land diagonally and on exactly one of the two sides. With both or
            // neither, there is no inner corner of the shore to fill.
            if (beside == land.Contains(cell + new Coordinates2Int(0, y)) || !land.Contains(cell + new Coordinates2Int(x, y)))
                continue;
            Vector2 Place(float along, float across) => beside ? new Vector2(along * x, across * y) : new Vector2(across * x, along * y);
            Vector2[] bend = [Place(Half + seam, Half), Place(Half - FloorMesh.Bend, Half - Rim - seam), Place(Half + seam, Half - Rim - seam)];
            // Mirroring to another corner can reverse the direction of the triangle, and Cut would
            // then keep the wrong side.
            yield return Side(bend[2], (bend[0], bend[1])) > 0 ? bend : [.. bend.Reverse()];
        }
    }

    private static (Vector2 From, Vector2 To)[] EdgesOf(Vector2[] border) =>
        [.. border.Select((point, i) => (point, border[(i + 1) % border.Length]))];

    /// <summary>
    /// A quick check by boxes before the exact cuts. The margin includes the seam, as the pieces
    /// reach that far from the middle.
    /// </summary>
    private static bool IsNear(Vector2 middle, Vector2 least, Vector2 most) =>
        least.X - Half - Seam <= middle.X
        && middle.X <= most.X + Half + Seam
        && least.Y - Half - Seam <= middle.Y
        && middle.Y <= most.Y + Half + Seam;

    /// <summary>Positive on the left of an edge.</summary>
    private static float Side(Vector2 point, (Vector2 From, Vector2 To) edge) =>
        (edge.To.X - edge.From.X) * (point.Y - edge.From.Y) - (edge.To.Y - edge.From.Y) * (point.X - edge.From.X);

    /// <summary>The part of a convex area on the inner side of an edge.</summary>
    private static List<Vector2> Cut(List<Vector2> area, (Vector2 From, Vector2 To) edge)
    {
        // Calling this for each edge of a piece in turn leaves the common area. An area wholly
        // outside becomes an empty list and stays so through the remaining cuts.
        var left = new List<Vector2>();
        for (var i = 0; i < area.Count; i++)
        {
            var (point, next) = (area[i], area[(i + 1) % area.Count]);
            var (here, there) = (Side(point, edge), Side(next, edge));
            if (here >= 0)
                left.Add(point);
            // The side changes between the two points, so the crossing is added. Values of 3 and
            // -1 put it at 3 / 4 of the way.
            if (here >= 0 != there >= 0)
                left.Add(Vector2.Lerp(point, next, here / (here - there)));
        }
        return left;
    }
}
