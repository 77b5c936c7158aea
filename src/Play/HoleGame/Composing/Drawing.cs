using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>One thing that a drawing has put somewhere, with the room that it takes.</summary>
internal sealed record Placed(ItemDefinition Item, Vector3 Place, float Turn, float Radius, int Group = -1);

/// <summary>
/// Draws a designer's lines onto a plan's map, a <see cref="Stroke"/> for each line; docs/levels.md explains all words. A later thing that finds its
/// place taken is left out, so a field closes around what already stands in it. Things that were left out, or would stand in the water, are reported.
/// </summary>
internal sealed class Drawing
{
    private const float Cell = ModularSurfaceConst.UnitSize, Shoulder = 1.06f;

    /// <summary>The hole wakes nothing that begins above this height: it would hang there when all below it is gone.</summary>
    private const float HoleReach = 6;

    private const string RingAroundStart = "ring 0.4 x12";

    /// <summary>
    /// Marks the lines for things that the hole meets first. They are drawn before all others, and replace the ring of cookies around the start.
    /// </summary>
    private const string First = "first ";

    /// <summary>Short names for things whose names in the catalogue are hard to guess.</summary>
    private static readonly Dictionary<string, string> Names = new() { ["bomb"] = "BombBall", ["beetle"] = "ladybird", ["coin"] = "coin_s" };

    private readonly IReadOnlyDictionary<string, ItemDefinition> _items;
    private readonly Shore _shore;
    private readonly Vector3 _start;
    private int _loads = 200;

    public Drawing(LevelPlan plan, IReadOnlyDictionary<string, ItemDefinition> items, Shore shore)
    {
        _items = items;
        _shore = shore;
        _start = shore.PlaceOf(plan.Start);
        var wrong = new List<string>();
        var lines = LinesOf(plan.Drawing).ToLookup(static line => line.StartsWith(First, StringComparison.Ordinal));
        var first = lines[true]
            .Select(static line => line[First.Length..])
            .DefaultIfEmpty(FormattableString.Invariant($"{(plan.IsBonus ? "coin" : "cookie")} {plan.Start.X},{plan.Start.Y} {RingAroundStart}"));
        foreach (var line in first.Concat(lines[false]))
        {
            try
            {
                var stroke = Stroke.Read(line);
                if (stroke.IsGround)
                    Lay(stroke);
                else
                    Put(stroke, line);
            }
            catch (FormatException error)
            {
                wrong.Add($"{line}: {error.Message}");
            }
        }
        if (wrong.Count > 0)
            throw new FormatException(string.Join('\n', wrong));
    }

    public List<Placed> Things { get; } = [];
    public List<LaidRug> Grounds { get; } = [];

    /// <summary>Things that couldn't be put where the plan wants them, and why.</summary>
    public List<string> Remarks { get; } = [];

    public static string IdOf(string name) => Names.GetValueOrDefault(name, name);

    private static IEnumerable<string> LinesOf(string text) =>
        text.Split('\n').Select(static line => line.Split("//")[0].Trim()).Where(static line => line.Length > 0);

    private void Lay(Stroke stroke)
    {
        if (!LaidRugs.Names.Contains(stroke.Names[0]))
            throw new FormatException($"there is no ground called \"{stroke.Names[0]}\"; there are {string.Join(", ", LaidRugs.Names)}");
        if (stroke.IsLine && !LaidRugs.CanBend(stroke.Names[0]))
            throw new FormatException($"{stroke.Names[0]} can't follow a line: give it a size, and turn it");
        if (!stroke.IsLine && LaidRugs.MustBend(stroke.Names[0]))
            throw new FormatException($"{stroke.Names[0]} follow a line: tell where it leads, and how wide they are");
        List<Vector2>[] all = stroke.IsLine ? [[.. stroke.Places]] : [.. stroke.Places.Select(static place => (List<Vector2>)[place])];
        foreach (var places in all)
        {
            Lay(stroke, places, stroke.Turn);
            if (stroke.Mirror is { } column)
                Lay(stroke, [.. places.Select(place => Spot.Mirrored(place, column))], -stroke.Turn);
        }
    }

    private void Lay(Stroke stroke, List<Vector2> places, float turn)
    {
        var points = places.ConvertAll(_shore.PlaceOf);
        var size = stroke.IsLine ? new Vector2(stroke.Width, stroke.Until is { } row ? places[0].Y - row : 0) : stroke.Size;
        Grounds.Add(new LaidRug
        {
            Name = stroke.Names[0],
            Points = [.. points.SelectMany(static point => (float[])[Short(point.X), Short(point.Z)])],
            Width = Short(size.X * Cell),
            Length = Short(size.Y * Cell),
            Turn = turn,
        });
    }

    private void Put(Stroke stroke, string line)
    {
        ItemDefinition[] kinds = [.. stroke.Names.Select(ItemOf)];
        var room = kinds.Select(Solids.SizeOf).Aggregate(Vector3.Max) * Shoulder / Cell;
        var spots = stroke.Spots(new Vector2(room.X, room.Z));
        if (!stroke.IsClearWith(spots.Count))
            Remarks.Add($"{line}: too small to be seen as a picture, since only {spots.Count} have room on it");
        if (stroke.Mirror is { } column)
            spots.AddRange([.. spots.Select(spot => spot.Beyond(column))]);
        var troubles = new List<string>();
        for (var i = 0; i < spots.Count; i++)
        {
            // The second half of the places is the mirror image of the first.
            var turn = stroke.Mirror != null && i >= spots.Count / 2 ? -stroke.Turn : stroke.Turn;
            if (Put(kinds[i % kinds.Length], spots[i], turn, stroke) is { } trouble)
                troubles.Add(trouble);
        }
        Remarks.AddRange(troubles.GroupBy(static trouble => trouble).Select(same => $"{line}: {same.Count()} of {spots.Count} {same.Key}"));
    }

    private string? Put(ItemDefinition item, Spot spot, float turn, Stroke stroke)
    {
        if (!_shore.IsLand(spot.Place))
            return "would stand in the water, and stay away";
        var size = Solids.SizeOf(item);
        turn = MathF.Round(turn + FacingOf(item, size, spot, stroke.Facing));
        for (var layer = spot.Layer; layer < spot.Layer + stroke.Height; layer++)
        {
            var placed = new Placed(
                item, _shore.PlaceOf(spot.Place) + new Vector3(0, layer * (size.Y + 0.01f), 0),
                turn, Solids.RadiusOf(item), stroke.Load == null ? -1 : ++_loads);
            if (layer > 0 && !Things.Exists(other => Solids.Carries(other, placed)))
                return "would hang in the air, and stay away";
            if (placed.Place.Y >= HoleReach)
                return "would stand higher than the hole reaches, and stay away";
            if (Vector3.Distance(placed.Place with { Y = 0 }, _start) < HoleGamePlayerView.BaseHoleRadius + 0.8f * placed.Radius)
                return "would lie on the hole when the level begins, and stay away";
            if (Things.Find(other => Solids.Meet(other, placed)) is { } taken)
                return $"find their place taken by a {taken.Item.Id}, and stay away";
            Things.Add(placed);
            if (stroke.Load is { } load)
                Things.AddRange(GoodsOn(placed, ItemOf(load)));
        }
        return _shore.IsWhole(spot.Place, new Vector2(size.X, size.Z) / Cell, turn) ? null : "stand over the shore";
    }

    /// <summary>Returns the goods that ride on a cart.</summary>
    private static IEnumerable<Placed> GoodsOn(Placed cart, ItemDefinition goods)
    {
        var (step, top) = (Solids.RadiusOf(goods) * 2.2f, Solids.SizeOf(cart.Item).Y * ItemFactory.DeckHeight + 0.02f);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(cart.Turn));
        return from x in Enumerable.Range(-1, 3)
               from z in Enumerable.Range(0, 2)
               select new Placed(
                   goods, cart.Place + Vector3.Transform(new Vector3(x * step, top, (z - 0.5f) * step), turn),
                   0, Solids.RadiusOf(goods), cart.Group);
    }

    /// <summary>Long things have their head at the right; all others face the player.</summary>
    private static float FacingOf(ItemDefinition item, Vector3 size, Spot spot, string? facing)
    {
        var way = facing switch
        {
            "along" => spot.Way,
            "inward" => spot.Middle - spot.Place,
            "outward" => spot.Place - spot.Middle,
            _ => default,
        };
        if (way == default)
            return 0;
        if (item.Id == "van")
            way = -way;
        return float.RadiansToDegrees(
            size.X > size.Z * 1.1f && !ItemShapes.Find(item.Shape ?? item.Id).HasFace ? MathF.Atan2(way.Y, way.X) : MathF.Atan2(-way.X, way.Y));
    }

    private ItemDefinition ItemOf(string name) =>
        _items.GetValueOrDefault(IdOf(name)) ?? throw new FormatException($"there is no \"{name}\" to be swallowed");

    private static float Short(float length) => MathF.Round(length, 2);
}
