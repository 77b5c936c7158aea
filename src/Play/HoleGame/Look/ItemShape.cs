using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>How one kind of item is built. The recipe is drawn around the ground's origin, about one unit wide, then scaled.</summary>
public sealed record ItemShape(string Id, float Scale, Action<MeshBuilder> Make, Idle Idle = Idle.None)
{
    /// <summary>How deep swimming things are in the water.</summary>
    public const float Draught = 0.26f;

    /// <summary>Things smaller than Small are drawn larger than their bodies, since they would be hard to recognise on a phone.</summary>
    private const float Small = 1, Enlarged = 1.17f;

    private MeshData? _mesh, _body;
    private ColliderShape.Hull? _hull;

    /// <summary>
    /// The shape of the body, where it differs from the visible one: so a thing can get a new look without changing how levels play.
    /// </summary>
    public Action<MeshBuilder>? Solid { get; init; }

    /// <summary>
    /// How many times as large as its body the thing is drawn. Things that don't fit yet must look too wide for the hole,
    /// and harmful things must be noticed in time.
    /// </summary>
    public float Looming { get; init; } = 1;

    /// <summary>The thing has leaves that stick out all around, so its rim of light follows the body instead.</summary>
    public bool IsLeafy { get; init; }

    /// <summary>The thing faces the player, however wide it is. Long things without a face have their head at the right.</summary>
    public bool HasFace { get; init; }

    /// <summary>By how many degrees it is turned in its picture, if it is hard to recognise from behind.</summary>
    public float PictureTurn { get; init; }

    /// <summary>How the topmost of three looks that stand on each other alone.</summary>
    public Action<MeshBuilder>? Crown { get; init; }

    /// <summary>How it swims, where it would otherwise stand on the water.</summary>
    public Action<MeshBuilder>? Afloat { get; init; }

    /// <summary>Further looks: copies take turns with them.</summary>
    public Action<MeshBuilder>[] Poses { get; init; } = [];

    /// <summary>Its looks by their names on the board.</summary>
    public string[] Looks => [Id, .. Poses.Select((_, i) => $"{Id} {i + 2}")];

    public string? CrownLook => Crown == null ? null : $"{Id} crown";
    public string? AfloatLook => Afloat == null ? null : $"{Id} afloat";

    /// <summary>Kept for the life of the process: building all shapes takes a good part of a start.</summary>
    public MeshData Mesh => _mesh ??= Seen(Make);

    /// <summary>Its size and weight are this one's.</summary>
    public MeshData Body => _body ??= Solid == null ? Mesh.Scaled(Scale / SeenScale) : Build(Solid, Scale);

    /// <summary>The farthest corners in a few directions: near enough to the shape, and cheap.</summary>
    public ColliderShape.Hull Hull =>
        _hull ??= new([.. HullWays.Select(way => Body.Vertices.MaxBy(vertex => Vector3.Dot(vertex.Position, way)).Position).Distinct()]);

    private float SeenScale => Scale < Small ? Scale * Enlarged : Scale * Looming;

    private static IEnumerable<Vector3> HullWays =>
        from way in ItemShapes.Ring(8, 1)
        from height in (float[])[0.5f, -0.5f, 2, -4]
        select new Vector3(way.X, height, way.Z);

    /// <summary>Returns the size only roughly, but fast. That is enough to know how much room the thing takes.</summary>
    public Vector3 RoughSize() => Build(Solid ?? Make, Scale, 0.5f).Bounds.Size;

    /// <summary>Adds the thing's looks to a board.</summary>
    public void AddTo(BoardRenderer board)
    {
        if (board.HasShape(Id))
            return;
        board.AddShape(
            Id, Mesh, idle: Idle, body: IsLeafy ? Build(Solid!, SeenScale, 0.6f) : null,
            fine: () => Build(Make, SeenScale, 2).Turned(PictureTurn));
        foreach (var (name, pose) in Looks.Skip(1).Zip(Poses))
            board.AddShape(name, Seen(pose), idle: Idle);
        if (Crown != null)
            board.AddShape(CrownLook!, Seen(Crown));
        if (Afloat != null)
            board.AddShape(AfloatLook!, Sunk(Seen(Afloat), Draught * SeenScale), idle: Idle.Floats);
    }

    /// <summary>Lowers a mesh into the water, which hides its feet. What reaches far below the floor has no shade around it.</summary>
    private static MeshData Sunk(MeshData mesh, float depth) =>
        new(
            [.. mesh.Vertices.Select(vertex => vertex with { Position = vertex.Position with { Y = MathF.Max(vertex.Position.Y - depth, -0.1f) } })],
            mesh.Indices);

    private MeshData Seen(Action<MeshBuilder> make) => Build(make, SeenScale);

    private static MeshData Build(Action<MeshBuilder> make, float scale, float detail = 1)
    {
        var builder = new MeshBuilder { Detail = detail };
        make(builder);
        return builder.Build().Scaled(scale);
    }
}

public static class ItemShapes
{
    public static IReadOnlyList<ItemShape> All { get; } =
    [
        .. FruitShapes.All, .. SweetShapes.All, .. ToyShapes.All, .. GardenShapes.All, .. ThingShapes.All, .. GrandShapes.All,
        .. PrizeShapes.All, .. TrickShapes.All, .. WinterShapes.All, .. CandyShapes.All, .. AnimalShapes.All,
    ];

    public static ItemShape Find(string id) =>
        All.FirstOrDefault(shape => shape.Id == id) ?? throw new KeyNotFoundException($"no item looks like \"{id}\"");

    /// <summary>Adds the looks of all things to the board.</summary>
    public static void AddTo(BoardRenderer board)
    {
        foreach (var shape in All)
            shape.AddTo(board);
    }

    /// <summary>The seven colours in which tinted items come.</summary>
    public static readonly Engine.Color[] Tints =
        [.. new[] { "FF6B6B", "FFA63A", "FFE04F", "63D471", "4FB7F5", "A57BF0", "FF86C0" }.Select(Engine.Color.Hex)];

    internal static Vector2[] V(params float[] numbers) =>
        [.. Enumerable.Range(0, numbers.Length / 2).Select(i => new Vector2(numbers[i * 2], numbers[i * 2 + 1]))];

    /// <summary>Small things spread evenly over a ball: seeds, sprinkles.</summary>
    internal static IEnumerable<Vector3> Spread(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var y = 1 - (i + 0.5f) / count * 2;
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            var radius = MathF.Sqrt(1 - y * y);
            yield return new Vector3(cos * radius, y, sin * radius);
        }
    }

    internal static IEnumerable<(float X, float Z, float Degrees)> Ring(int count, float radius, float turn = 0)
    {
        for (var i = 0; i < count; i++)
        {
            var degrees = turn + 360f * i / count;
            var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
            yield return (sin * radius, cos * radius, degrees);
        }
    }
}
