/*
 * Turns a level's rugs into thin meshes that lie on each other in the order of the list. For each
 * rug, Lay asks GroundOf what it is made of, builds its mesh around its first point with Build or
 * Stripe, trims it at the shore with LandCut, and lifts it above the earlier rugs that it
 * overlaps. The tables of names decide who draws a rug: a whole picture, a track along a line or a
 * painted outline. The function that Lay returns keeps the collected reaches and answers from them
 * later.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Grounds that a level's designer has drawn: roads, ponds, blankets, a shore.</summary>
internal static class LaidRugs
{
    /// <summary>How much higher a rug is than the one below it. Things stand on the floor itself, so they would sink into a thicker pile.</summary>
    private const float Gap = 0.004f;

    /// <summary>A rug on another rug is above mud, ice and belts, too. The lowest one is below them.</summary>
    internal const float OverPatches = 0.042f;

    private const float DashStep = 1.5f;

    private const float StripeShare = 0.88f, WidestBeam = 3, NarrowestStream = 6, BeamEdge = 0.8f, PlankLength = 2.6f;

    /// <summary>Neighbouring fields of both colours are the stripes of one cloth.</summary>
    private static readonly string[] Stripes = ["tulips", "snow"];

    /// <summary>Two rugs that are separate along one of these directions don't overlap.</summary>
    private static readonly Vector2[] Ways =
        [.. Enumerable.Range(0, 16).Select(static i => MathF.SinCos(MathF.PI * i / 16)).Select(static way => new Vector2(way.Cos, way.Sin))];

    /// <summary>
    /// These are drawn whole around the origin, and only for a rug with a single point. A name that
    /// is in this table alone can't follow a line, and Build throws for it.
    /// </summary>
    private static readonly Dictionary<string, Action<MeshBuilder, Vector2>> Straight = new()
    {
        ["planks"] = static (m, size) => Rugs.Planks(m, default, size),
        ["red cloth"] = static (m, size) => Rugs.Cloth(m, default, size, "FF9C9C"),
        ["blue cloth"] = static (m, size) => Rugs.Cloth(m, default, size, "A9CBEF"),
        ["yellow cloth"] = static (m, size) => Rugs.Cloth(m, default, size, "FFD98A"),
        ["chessboard"] = static (m, size) => Rugs.Chessboard(m, default, size),
        ["biscuit"] = static (m, size) => Rugs.Biscuit(m, default, size),
        ["snowball"] = static (m, size) => Rugs.Snowball(m, default, size),
        ["carrot"] = static (m, size) => Rugs.Carrot(m, default, size),
        ["road"] = static (m, size) => Rugs.Road(m, default, size),
        ["moon"] = GroundPictures.Moon,
        ["sun"] = GroundPictures.Sun,
        ["star"] = GroundPictures.Star,
        ["flame"] = GroundPictures.Flame,
        ["compass"] = GroundPictures.Compass,
        ["bear"] = GroundPictures.Bear,
        ["cream"] = GroundPictures.Cream,
        ["snowflake"] = FestivePictures.Snowflake,
        ["peppermint"] = FestivePictures.Peppermint,
        ["heart"] = FestivePictures.Heart,
    };

    /// <summary>Pictures that move, and are still alive when all that stood on them is eaten.</summary>
    private static readonly Dictionary<string, Idle> Lives = new()
    {
        ["moon"] = Idle.Dozes,
        ["sun"] = Idle.Dozes,
        ["star"] = Idle.Dozes,
        ["bear"] = Idle.Dozes,
        ["heart"] = Idle.Dozes,
        ["cream"] = Idle.Dozes,
        ["flame"] = Idle.Flickers,
    };

    /// <summary>
    /// Each gets the rug's width and a function that takes a step length and returns places along
    /// the line with their directions.
    /// </summary>
    private static readonly Dictionary<string, Action<MeshBuilder, float, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>>>> Tracks = new()
    {
        ["paws"] = GroundTracks.Paws,
        ["blossoms"] = GroundTracks.Blossoms,
        ["stars"] = GroundTracks.Stars,
        ["dashes"] = GroundTracks.Dashes,
        ["rails"] = GroundTracks.Rails,
        ["lashes"] = GroundTracks.Lashes,
        ["skates"] = FestiveTracks.Skates,
        ["skis"] = FestiveTracks.Skis,
        ["twigs"] = FestiveTracks.Twigs,
        ["sprinkles"] = FestiveTracks.Sprinkles,
    };

    /// <summary>
    /// A name may be in more than one table; Union lists it once.
    /// </summary>
    public static IEnumerable<string> Names => Straight.Keys.Union(PaintedGrounds.Names).Union(Tracks.Keys);

    public static bool CanBend(string name) => PaintedGrounds.Names.Contains(name) || MustBend(name);
    public static bool MustBend(string name) => Tracks.ContainsKey(name);

    /// <summary>Lays the grounds. Returns a function that tells whether a round place touches one of them.</summary>
    public static Func<Vector3, float, bool> Lay(SceneObject surface, ModularSurfaceData floor)
    {
        // The reaches and tops of the rugs laid so far. Later rugs are stacked by them, so the
        // order of the level's list is the order of the layers.
        var (below, land) = (new List<((float Least, float Most)[] Reach, float Top)>(), new LandCut(floor));
        foreach (var rug in floor.Rugs!)
        {
            var (isStripe, ground) = (IsStripe(rug, floor.Rugs!), GroundOf(rug, floor));
            List<Vector2> points = [.. rug.Points.Chunk(2).Select(static pair => new Vector2(pair[0], pair[1]))];
            var (mesh, place) = (isStripe ? Stripe(rug) : Build(rug, ground, [.. points.Select(point => point - points[0])]), points[0]);
            // The name describes the shape relative to its first point, so equal rugs in different
            // places have the same one. After a cut the mesh depends on where it lies, so the
            // place and the land's name are added.
            var name =
                $"laid {(isStripe ? "stripe of " : "")}{ground} {rug.Width}x{rug.Length} {rug.Turn} {string.Join(' ', points.Skip(1).Select(point => point - place))}";
            if (!land.Holds(mesh, place))
            {
                mesh = land.Apply(mesh, place);
                name = $"{name} at {place} of {land.Name}";
            }
            // Nothing is left of a rug that is wholly cut away, and ReachOf would fail on a mesh
            // without vertices.
            if (mesh.Vertices.Length == 0)
                continue;
            var reach = ReachOf(mesh, place);
            // The quick test compares upright boxes, so it can also report a rug that the full
            // test below finds separate. Such a rug is lifted to this level all the same.
            var lowest = below.Exists(other => Overlap(other.Reach, reach, Ways.Length / 2)) ? OverPatches : 0;
            // For flat rugs, the first lies at 0. One on top of it gets the larger of 0.004 and
            // 0.042, so 0.042, and a third on both gets 0.046.
            var height = below.Where(other => Overlap(other.Reach, reach)).Select(static other => other.Top + Gap).Append(lowest).Max();
            below.Add((reach, height + mesh.Bounds.Size.Y));
            var made = new SceneObject(rug.Name);
            made.Transform.LocalPosition = new Vector3(place.X, height, place.Y);
            made.Add(new PieceRenderer(name, _ => mesh)
            {
                IsOfOneLevel = true,
                Idle = Relief.IsSmall(new(rug.Width, rug.Length)) ? Idle.None : Lives.GetValueOrDefault(rug.Name),
            });
            surface.Add(made);
            // The relief is cut at the same shore, and as a child of the rug it takes over its
            // place and height. Stripes get none.
            if (!isStripe && land.Apply(ReliefOf(rug, ground, points, mesh.Bounds.Max.Y), place) is { Vertices.Length: > 0 } relief)
                made.Add(
                    new SceneObject("relief")
                        .With(new PieceRenderer($"relief of {name} on {land.Name} at {place}", _ => relief) { IsOfOneLevel = true }));
        }
        // Height plays no part here: a place counts as touching when its distance on the ground is
        // small enough.
        return (place, radius) => below.Exists(rug => IsWithin(rug.Reach, new Vector2(place.X, place.Z), radius));
    }

    /// <summary>
    /// One direction that separates the two is enough for a no. The spans describe the hull of a
    /// rug, so the hollow inside a bent road counts as touched, too.
    /// </summary>
    private static bool IsWithin((float Least, float Most)[] reach, Vector2 place, float radius)
    {
        for (var i = 0; i < Ways.Length; i++)
        {
            var along = Vector2.Dot(Ways[i], place);
            if (along < reach[i].Least - radius || along > reach[i].Most + radius)
                return false;
        }
        return true;
    }

    private static MeshData ReliefOf(LaidRug rug, string ground, List<Vector2> points, float top)
    {
        // Tracks have no outline to raise, and flat rugs of one point get an empty mesh, which Lay
        // skips.
        if (MustBend(ground) || (points.Count == 1 && Relief.IsFlat(new(rug.Width, rug.Length))))
            return new MeshBuilder().Build();
        // The minus sign makes this flat rotation agree with the one around the Y axis in Build:
        // at 90 degrees, both send (0, 1) to (1, 0).
        var (size, turn) = (new Vector2(rug.Width, rug.Length), Matrix3x2.CreateRotation(-float.DegreesToRadians(rug.Turn)));
        List<Vector2> line = [.. points.Select(point => point - points[0])];
        // The width counts for lines and where the length is 0, since the smaller side would then
        // be 0.
        return Relief.Of(ground, Outline, points.Count > 1 || rug.Length == 0 ? rug.Width : MathF.Min(rug.Width, rug.Length), top);

        Vector2[]? Outline(float narrower) =>
            OutlineOf(ground, line, size, narrower) is { } outline ? [.. outline.Select(point => Vector2.Transform(point, turn))] : null;
    }

    /// <summary>
    /// The span of the mesh along each of the 16 directions, which are 11.25 degrees apart. It
    /// needs at least one vertex.
    /// </summary>
    private static (float Least, float Most)[] ReachOf(MeshData mesh, Vector2 place) =>
        [.. from way in Ways
            let along = mesh.Vertices.Select(vertex => Vector2.Dot(way, new Vector2(vertex.Position.X, vertex.Position.Z) + place)).ToList()
            select (along.Min(), along.Max())];

    /// <param name="step">With half of the number of directions, only those across and along are checked, which is quick.</param>
    private static bool Overlap((float Least, float Most)[] one, (float Least, float Most)[] other, int step = 1)
    {
        // Spans that merely touch count as separate. With a step of 8, only the directions at 0
        // and 90 degrees are compared.
        for (var i = 0; i < Ways.Length; i += step)
        {
            if (one[i].Least >= other[i].Most || other[i].Least >= one[i].Most)
                return false;
        }
        return true;
    }

    /// <summary>
    /// Two numbers are a single point. The partner must have the other name, the same size and the
    /// same Z, and be less than one width away: at width 2, tulips at X 0 and snow at X 1.5 are
    /// both stripes. The comparison is exact, so a slightly shifted field stays an ordinary rug.
    /// </summary>
    private static bool IsStripe(LaidRug rug, IEnumerable<LaidRug> all) => Stripes.Contains(rug.Name) && rug is { Points.Length: 2, Turn: 0 }
        && all.Any(
            other => other.Name != rug.Name
                && Stripes.Contains(other.Name)
                && (other.Width, other.Length, other.Points.Length) == (rug.Width, rug.Length, 2)
                && other.Points[1] == rug.Points[1]
                && MathF.Abs(other.Points[0] - rug.Points[0]) < rug.Width);

    /// <summary>
    /// A field of width 2 gives a stripe of 1.76. The flag is true for tulips and false for snow.
    /// </summary>
    private static MeshData Stripe(LaidRug rug)
    {
        var m = new MeshBuilder();
        Rugs.Stripe(m, new Vector2(rug.Width * StripeShare, rug.Length), rug.Name == Stripes[0]);
        return m.Build();
    }

    /// <summary>
    /// Cocoa flows only in a level with a stream of it. Elsewhere it is solid, and what is narrow is a beam, unless all is sweet there.
    /// </summary>
    internal static string GroundOf(LaidRug rug, ModularSurfaceData floor) => rug.Name != "cocoa" || floor.Rugs!.Exists(IsStream) ? rug.Name
        : rug is { Points.Length: > 2, Width: < WidestBeam } && floor.MaterialSurfaceId != "candy" ? "timber" : "chocolate";

    /// <summary>
    /// Points holds pairs of X and Z, so more than 2 numbers mean a line. A width of exactly 6 is
    /// no stream yet.
    /// </summary>
    private static bool IsStream(LaidRug rug) => rug is { Name: "cocoa", Points.Length: > 2, Width: > NarrowestStream };

    /// <summary>
    /// The drawer is looked up by the rug's own name, but the paint is that of the ground, so solid
    /// cocoa is painted as timber or chocolate. The order matters: a single point prefers a whole
    /// picture, and tracks go before outlines because CanBend is true for them, too.
    /// </summary>
    private static MeshData Build(LaidRug rug, string ground, List<Vector2> points)
    {
        var (m, size) = (new MeshBuilder(), new Vector2(rug.Width, rug.Length));
        if (points.Count == 1 && Straight.TryGetValue(rug.Name, out var draw))
            draw(m, size);
        else if (Tracks.TryGetValue(rug.Name, out var follow))
            follow(m, rug.Width, step => Curves.Along(points, (int)(Curves.LengthOf(points) / step) + 1));
        else if (CanBend(rug.Name))
            PaintedGrounds.Lay(m, ground, narrower => OutlineOf(points, size, narrower));
        else
            throw new InvalidDataException($"there is no ground called \"{rug.Name}\" that goes along a line");
        // A road of one point is drawn by its entry in the table instead. A line of length 10 asks
        // for 6 + 1 = 7 dashes' places, so even a very short one asks for one.
        if (rug.Name == "road" && points.Count > 1)
            Rugs.Dashes(m, Curves.Along(points, (int)(Curves.LengthOf(points) / DashStep) + 1));
        // Seams keep clear of the edges: a beam of width 2 gets seams of 1.2, and one of up to 1.6
        // gets none.
        if (ground == "timber" && points.Count > 1 && rug.Width > 2 * BeamEdge)
            Rugs.Seams(m, Curves.Band(points, 0.1f), rug.Width - BeamEdge, Curves.Along(points, (int)(Curves.LengthOf(points) / PlankLength) + 1));
        // The turn comes last and goes around the first point, which is the origin here. Rotation
        // keeps the order of corners, so the indices stay valid.
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(rug.Turn));
        var made = m.Build();
        return new MeshData([.. made.Vertices.Select(vertex => vertex with { Position = Vector3.Transform(vertex.Position, turn) })], made.Indices);
    }

    /// <summary>Returns the outline of a ground. Some grounds have corners.</summary>
    internal static Vector2[]? OutlineOf(string ground, List<Vector2> points, Vector2 size, float narrower) =>
        points.Count == 1 && Straight.ContainsKey(ground)
            ? MeshBuilder.RoundedRectangle(size.X - narrower, size.Y - narrower, 0.3f)
            : OutlineOf(points, size, narrower);

    /// <summary>Returns null if it would be too narrow.</summary>
    private static Vector2[]? OutlineOf(List<Vector2> points, Vector2 size, float narrower)
    {
        // For a line, a length other than 0 selects the shape of a sea; with 0 it is a band of the
        // rug's width.
        if (points.Count > 1 && size.Y != 0)
            return Curves.Sea(points, size.Y, narrower);
        // The amount is taken from the whole width, so 0.2 moves each side inwards by 0.1.
        size -= new Vector2(narrower);
        if (points.Count > 1)
            return size.X < 0.1f ? null : Curves.Band(points, size.X);
        // Equal sides give a circle, so 4 by 4 has radius 2. Otherwise the corners follow the
        // shorter side: 4 by 3 gets corners of 1.26.
        var least = MathF.Min(size.X, size.Y);
        return least < 0.1f
            ? null : size.X == size.Y ? MeshBuilder.Circle(least / 2, 48) : MeshBuilder.RoundedRectangle(size.X, size.Y, least * 0.42f, 12);
    }
}
