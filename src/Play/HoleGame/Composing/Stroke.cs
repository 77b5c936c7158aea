using System.Globalization;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Where one thing of a stroke stands, which way the line goes there, and around what. All in cells of the map.</summary>
internal readonly record struct Spot(Vector2 Place, Vector2 Way = default, Vector2 Middle = default, int Layer = 0)
{
    public Spot At(Vector2 middle) => this with { Place = Place + middle, Middle = middle };

    public Spot Beyond(float column) =>
        this with { Place = Mirrored(Place, column), Way = Way with { X = -Way.X }, Middle = Mirrored(Middle, column) };

    public static Vector2 Mirrored(Vector2 place, float column) => place with { X = 2 * column - place.X };
}

/// <summary>One line of a <see cref="Drawing"/>. Places are "column,row" of the map, lengths are cells, and both may be broken.</summary>
internal sealed class Stroke
{
    private const float Cell = ModularSurfaceConst.UnitSize;

    /// <summary>Lines that are a picture by themselves.</summary>
    private static readonly Dictionary<string, Func<float, float, IEnumerable<Vector2>>> Figures = new()
    {
        ["heart"] = Patterns.Heart,
        ["star"] = Patterns.Star,
        ["petals"] = Patterns.Flower,
        ["spiral"] = Patterns.Spiral,
        ["smile"] = Patterns.Smile,
    };

    /// <summary>With fewer things, the picture can't be recognised.</summary>
    private const int FewestInFigure = 8;

    /// <summary>In cells. A thing that is smaller couldn't be seen.</summary>
    private const float Shortest = 0.01f;

    /// <summary>Any number, and all things of a line together.</summary>
    private const int Most = 1000;

    private readonly List<Vector2> _places = [];
    private string? _shape;
    private float _reach, _from, _until = 360, _apart = 1;
    private float? _every;
    private int _count, _columns, _rows;

    /// <summary>The things to place, in turn, or the name of a ground.</summary>
    public string[] Names { get; private set; } = [];
    public bool IsGround { get; private set; }

    /// <summary>How many things are stacked on each other.</summary>
    public int Height { get; private set; } = 1;
    public Vector2 Size { get; private set; } = new(0.8f);
    public float Width { get; private set; } = 0.5f;
    public float? Until { get; private set; }
    public float Turn { get; private set; }

    /// <summary>"along" its line, "inward" or "outward"; otherwise it looks to the player.</summary>
    public string? Facing { get; private set; }
    public float? Mirror { get; private set; }
    public string? Load { get; private set; }
    public IReadOnlyList<Vector2> Places => _places;
    public bool IsLine { get; private set; }

    /// <summary>Throws a <see cref="FormatException"/> that says what can't be understood.</summary>
    public static Stroke Read(string line)
    {
        var (stroke, words) = (new Stroke(), new Queue<string>(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)));
        var name = words.Dequeue();
        if (name == "lay")
        {
            stroke.IsGround = true;
            stroke.Names = [Next(words, name).Replace('-', ' ')];
        }
        else if (name.Split('^') is [var below, var height])
        {
            stroke.Names = below.Split('+');
            stroke.Height = (int)Number(height, 1);
        }
        else
            stroke.Names = name.Split('+');
        while (words.TryDequeue(out var word))
            stroke.Take(word, words);
        return stroke._places.Count > (stroke.IsLine ? 1 : 0) ? stroke : throw new FormatException("it needs a place, like 2.5,4");
    }

    /// <param name="room">The room that one thing needs, in cells.</param>
    public List<Spot> Spots(Vector2 room)
    {
        // A thing that is turned by a quarter has its width and depth swapped.
        if (MathF.Abs(Turn % 180) is > 45 and < 135)
            room = new Vector2(room.Y, room.X);
        room = _every is { } step ? new Vector2(step) : room * _apart;
        var spots = (IsLine ? Line(room) : from middle in _places from spot in Around(room) select spot.At(middle)).Take(Most + 1).ToList();
        return spots.Count <= Most ? spots : throw new FormatException($"these are more than {Most} things");
    }

    /// <summary>Whether a line that forms a picture can still be recognised with this number of things.</summary>
    public bool IsClearWith(int things) => _shape == null || !Figures.ContainsKey(_shape) || things >= FewestInFigure * _places.Count;

    private void Take(string word, Queue<string> words)
    {
        switch (word)
        {
            case "to" when words.TryPeek(out var next) && !next.Contains(','): _until = Number(Next(words, word)); break;
            case "to": IsLine = true; break;
            case "from": _from = Number(Next(words, word)); break;
            case "ring": (_shape, _reach) = (word, Number(Next(words, word), Shortest)); break;
            case "block" or "pile":
                (_shape, (_columns, _rows)) = (word, Pair(Next(words, word), 1) is var pair ? ((int)pair.X, (int)pair.Y) : default);
                break;
            case "rack": (_shape, _rows) = (word, (int)Number(Next(words, word), 1)); break;
            case "size": Size = Pair(Next(words, word), Shortest); break;
            case "wide": Width = Number(Next(words, word), Shortest); break;
            case "until": Until = Number(Next(words, word)); break;
            case "apart": _apart = Number(Next(words, word), Shortest); break;
            case "every": _every = Number(Next(words, word), Shortest); break;
            case "turn": Turn = Number(Next(words, word)); break;
            case "along" or "inward" or "outward": Facing = word; break;
            case "mirror": Mirror = Number(Next(words, word)); break;
            case "with": Load = Next(words, word); break;
            case ['x', .. var number]: _count = (int)Number(number, 1); break;
            case var place when place.Contains(','): _places.Add(PlaceIn(place)); break;
            case var figure when Figures.ContainsKey(figure): (_shape, _reach) = (figure, Number(Next(words, word), Shortest)); break;
            default: throw new FormatException($"\"{word}\" means nothing here");
        }
    }

    private IEnumerable<Spot> Line(Vector2 room)
    {
        var way = _places[^1] - _places[0];
        var step = Facing == "along" ? MathF.Max(room.X, room.Y) : MathF.Abs(way.X) > MathF.Abs(way.Y) ? room.X : room.Y;
        return Curves.Along(_places, _count > 0 ? _count : (int)(Curves.LengthOf(_places) / step + 1.01f))
            .Select(found => new Spot(found.Place, found.Way));
    }

    private IEnumerable<Spot> Around(Vector2 room) => _shape switch
    {
        null => [default],
        "ring" => Arc(MathF.Max(room.X, room.Y)),
        "block" => Block(_columns, _rows, room),
        "pile" => Enumerable.Range(0, Math.Min(_columns, _rows))
            .SelectMany(layer => Block(_columns - layer, _rows - layer, room).Select(spot => spot with { Layer = layer })),
        "rack" => Enumerable.Range(0, _rows)
            .SelectMany(row => Block(row + 1, 1, room).Select(spot => new Spot(spot.Place + new Vector2(0, ((_rows - 1) / 2f - row) * room.Y)))),
        _ => Figures[_shape](_reach * Cell, MathF.Max(room.X, room.Y) * Cell).Select(static place => new Spot(new Vector2(place.X, -place.Y) / Cell)),
    };

    /// <summary>Returns places along an arc. An angle of 0 is far from the viewer, and 90 is on the right.</summary>
    private IEnumerable<Spot> Arc(float step)
    {
        var (length, isWhole) = (_until - _from, _until - _from >= 360);
        var count = _count > 0 ? _count : Math.Max((int)(length / 360 * MathF.Tau * _reach / step + (isWhole ? 0 : 1.01f)), 1);
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(_from + length * i / (isWhole ? count : Math.Max(count - 1, 1))));
            yield return new Spot(new Vector2(sin, -cos) * _reach, new Vector2(cos, sin));
        }
    }

    private static IEnumerable<Spot> Block(int columns, int rows, Vector2 room) =>
        from row in Enumerable.Range(0, rows)
        from column in Enumerable.Range(0, columns)
        select new Spot(new Vector2(column - (columns - 1) / 2f, row - (rows - 1) / 2f) * room);

    private static string Next(Queue<string> words, string before) =>
        words.TryDequeue(out var word) ? word : throw new FormatException($"something is missing after \"{before}\"");

    private static Vector2 PlaceIn(string word) => word.Split(',') is [var column, var row]
        ? new Vector2(Number(column), Number(row))
        : throw new FormatException($"\"{word}\" is no place, like 2.5,4");

    private static Vector2 Pair(string word, float least) => word.Split('x') is [var across, var deep]
        ? new Vector2(Number(across, least), Number(deep, least))
        : throw new FormatException($"\"{word}\" is no size, like 3x2");

    private static float Number(string word, float least = -Most) => !float.TryParse(word, CultureInfo.InvariantCulture, out var number)
        ? throw new FormatException($"\"{word}\" is no number")
        : number >= least && number <= Most ? number
        : throw new FormatException(FormattableString.Invariant($"\"{word}\" must be from {least} to {Most}"));
}
