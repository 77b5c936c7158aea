/*
 * Turns one letter of a level plan into a list of placed things, with places relative to the
 * middle of the cell or block. Fill sends the letter to a ring of coins, a ready scene or a
 * painted pattern, while Queue and Draw lay out belts and blocks. Small and companion things come
 * from Next, which goes round the cast size by size. That count and the random numbers are shared
 * by all calls on a composer, so the order of calls decides what later cells show.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>One thing that a composer has put somewhere, with the room that it takes.</summary>
internal sealed record Placed(ItemDefinition Item, Vector3 Place, float Turn, float Radius, int Group = -1);

/// <summary>Fills a cell with a picture that suits its rug. Goals stand only where the plan puts them: nobody searches for a last one.</summary>
internal sealed class CellComposer(Dictionary<string, ItemDefinition> items, List<ItemDefinition> goals, List<ItemDefinition> cast, SubtractiveRandom random)
{
    /// <summary>
    /// How far from its middle a cell without a rug may be filled.
    /// </summary>
    private const float Room = 2.42f;
    /// <summary>
    /// Paint falls back to a grid below Fewest and widens its step above Most; in Show, Most limits
    /// each ring and not the whole scene.
    /// </summary>
    private const int Fewest = 6, Most = 20;

    /// <summary>
    /// Shared by all composers, since measuring an item means building its shape; an entry stays
    /// once it is made.
    /// </summary>
    private static readonly Dictionary<ItemDefinition, Vector3> Sizes = [];
    private static readonly HashSet<string> RoundRugs = ["pond", "plaza", "flower bed"];

    /// <summary>
    /// The last turn given out for each size; a size that is missing has had none.
    /// </summary>
    private readonly Dictionary<int, int> _turns = [];
    private int _groups;

    public static Vector3 SizeOf(ItemDefinition item) =>
        Sizes.TryGetValue(item, out var size) ? size : Sizes[item] = ItemShapes.Find(item.Shape ?? item.Id).Build(0.5f).Bounds.Size * item.Scale;

    /// <summary>
    /// Half the longer side on the ground, so a thing 2 wide and 1 deep counts as a circle of
    /// radius 1.
    /// </summary>
    public static float RadiusOf(ItemDefinition item) => MathF.Max(SizeOf(item).X, SizeOf(item).Z) / 2;

    /// <summary>
    /// Scenes are looked up before goals and digits, so a letter that has a scene never reaches
    /// ItemFor. A letter that nobody knows gives an empty list.
    /// </summary>
    public List<Placed> Fill(char cell, string? rug)
    {
        if (cell == '@')
            return Place(items["coin"], Patterns.Ring(2.3f, 12));
        if (Scenes.All.TryGetValue(cell, out var scene))
            return Show(scene);
        return ItemFor(cell) is { } item ? Paint(item, rug) : [];
    }

    /// <summary>
    /// The letters of goals count up from FirstGoal as indices into goals, so a plan must not name
    /// more goals than the list holds. A digit is a size, and reading it takes a turn.
    /// </summary>
    private ItemDefinition? ItemFor(char cell) => cell switch
    {
        >= LevelPlan.FirstGoal and <= LevelPlan.LastGoal => goals[cell - LevelPlan.FirstGoal],
        >= '0' and <= '9' => Next(cell - '0'),
        _ => null,
    };

    /// <summary>On a belt things come one after the other. Nothing for a corner's way: there is only one in it.</summary>
    public List<Placed> Queue(char cell, Vector2 way)
    {
        if (ItemFor(cell) is not { } item)
            return Fill(cell, null);
        var count = way == Vector2.Zero ? 1 : Math.Clamp((int)(ModularSurfaceConst.UnitSize / (RadiusOf(item) * 2.3f)), 1, 3);
        // Spreads them evenly about the middle: three stand at -1/3, 0 and 1/3 of a cell along the
        // way.
        return Place(item, [.. Enumerable.Range(0, count).Select(i => way * ((i + 0.5f) / count - 0.5f) * ModularSurfaceConst.UnitSize)]);
    }

    /// <summary>The middle of a block of cells for what is larger than one.</summary>
    public Placed Single(int size) => Place(goals.Find(goal => goal.Size == size) ?? Next(size), [Vector2.Zero])[0];

    /// <summary>One picture on a block of cells, line within line. It doesn't take anybody's turn.</summary>
    public List<Placed> Draw()
    {
        // The reach of a block two cells wide: the middles of its cells lie half a cell from its
        // own, and each can be filled as far as Room.
        const float half = Room + ModularSurfaceConst.HalfUnitSize;
        var (line, found) = (Patterns.Lines[random.Next(Patterns.Lines.Length)], new List<Placed>());
        // Size, index among the cast of that size, and share of the reach, from the outer line to
        // the single thing in the middle. The cast needs two things of size 0 and one each of
        // sizes 1 and 2, or ElementAt throws.
        foreach (var (size, number, share) in ((int, int, float)[])[(0, 0, 1), (0, 1, 0.76f), (1, 0, 0.5f), (2, 0, 0)])
        {
            var item = cast.Where(item => item.Size == size).ElementAt(number);
            // A sweet lies along its line; what is larger has a face to show.
            var isLong = size == 0 && SizeOf(item).X > 1.5f * SizeOf(item).Z;
            foreach (var placed in Place(item, share == 0 ? [Vector2.Zero] : line(half * share, RadiusOf(item) * 2.3f)))
            {
                // Whatever was placed earlier keeps its place, so outer lines win over inner ones.
                if (found.TrueForAll(other => Vector3.Distance(other.Place, placed.Place) > other.Radius + placed.Radius))
                    found.Add(isLong ? placed with { Turn = Around(new Vector2(placed.Place.X, placed.Place.Z)) } : placed);
            }
        }
        return found;
    }

    private List<Placed> Show(Scenes.Scene scene)
    {
        var middle = items[scene.Middle];
        if (middle.Carrier)
            return Load(middle);
        var found = Place(middle, scene.Count == 1 ? [Vector2.Zero] : Patterns.Ring(scene.Room * 0.62f, scene.Count));
        var around = scene.Around is { } id ? items[id] : Next(0);
        var step = RadiusOf(around) * 2.15f;
        // Rings go inwards until one would come within 0.15 of the scene's own room. With a radius
        // of 0.25 and a room of 1 the step is 0.5375: rings lie at 2.17 and 1.63 with 20 and 19
        // things, and the next, at 1.1, is too close.
        for (var radius = Room - RadiusOf(around); radius > scene.Room + RadiusOf(around) + 0.15f; radius -= step)
            found.AddRange(Place(around, Patterns.Ring(radius, Math.Min((int)(MathF.Tau * radius / step), Most))));
        return found;
    }

    /// <summary>A cart with its goods, which go where it goes.</summary>
    private List<Placed> Load(ItemDefinition cart)
    {
        // Numbers begin at 101 for each composer's first cart. The group must be set before
        // GoodsOn, which copies it to the goods; things that belong to no cart keep -1.
        var placed = Place(cart, [Vector2.Zero])[0] with { Group = ++_groups + 100 };
        List<Placed> found = [placed, .. GoodsOn(placed, Next(0))];
        // Only before and behind it: it goes to and fro between them.
        found.AddRange(Place(Next(0), Patterns.Ring(Room - 0.25f, 14)).Where(other => MathF.Abs(other.Place.Z) > SizeOf(cart).Z / 2 + other.Radius));
        return found;
    }

    public static IEnumerable<Placed> GoodsOn(Placed cart, ItemDefinition goods)
    {
        // Goods stand three by two, a little more than their width apart, just above the deck.
        // With a radius of 0.5 they are at -1.1, 0 and 1.1 across and at 0.55 to either side
        // along, then turned with the cart.
        var (step, top) = (RadiusOf(goods) * 2.2f, SizeOf(cart.Item).Y * ItemFactory.DeckHeight + 0.02f);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(cart.Turn));
        return from x in Enumerable.Range(-1, 3)
               from z in Enumerable.Range(0, 2)
               select new Placed(goods, cart.Place + Vector3.Transform(new Vector3(x * step, top, (z - 0.5f) * step), turn), 0, RadiusOf(goods), cart.Group);
    }

    private List<Placed> Paint(ItemDefinition main, string? rug)
    {
        // Takes a turn and perhaps a random number even when the companion is not used in the end,
        // so moving this line changes the cells that follow.
        var other = Companion(main.Size);
        var (half, step) = (rug == null ? Room : CellRugs.Side / 2 - 0.1f, RadiusOf(main) * 2.12f);
        // Too large to be repeated: without a rug this holds from a radius of about 1.14.
        if (step > half)
            return Surround(main, other, half);
        var patterns = rug == null ? Patterns.Free : RoundRugs.Contains(rug) ? Patterns.Round : Patterns.Square;
        var pattern = patterns[random.Next(patterns.Length)];
        var points = pattern(half, step);
        // Widens the step by 6 percent at a time until no more than Most remain; this counts on
        // patterns giving fewer points for a larger step.
        for (var looser = step * 1.06f; points.Count > Most; looser *= 1.06f)
            points = pattern(half, looser);
        if (points.Count < Fewest)
            points = Patterns.Grid(half, step);
        var found = Place(main, points);
        // Every other row goes to the companion: a row at 0 gives 8 and keeps the main thing, one
        // a step further gives 9 and changes. Goals are never swapped, as that would lose some. At
        // 1.1 times the radius a companion still fits beside a main thing, since 2.1 radii are
        // less than the step of 2.12.
        if (!goals.Contains(main) && rug is "planks" or "blue cloth" && RadiusOf(other) <= RadiusOf(main) * 1.1f)
            found = [.. found.Select(placed => (int)MathF.Round(placed.Place.Z / step + 8) % 2 == 0 ? placed : placed with { Item = other })];
        AddHeart(found, main.Size, other);
        return found;
    }

    /// <summary>What a picture leaves free in its middle.</summary>
    private void AddHeart(List<Placed> found, int size, ItemDefinition other)
    {
        // The free radius around the middle, negative if something covers it, in which case
        // nothing is added. The list must hold at least one thing, or Min throws.
        var room = found.Min(placed => new Vector2(placed.Place.X, placed.Place.Z).Length() - placed.Radius);
        var larger = cast.Where(item => item.Size == size + 1 && RadiusOf(item) * 1.1f < room).ToList();
        if (larger.Count > 0)
            found.AddRange(Place(larger[random.Next(larger.Count)], [Vector2.Zero]));
        else if (room > RadiusOf(other) * 1.1f)
            found.AddRange(Place(other, [Vector2.Zero]));
    }

    private List<Placed> Surround(ItemDefinition main, ItemDefinition other, float half)
    {
        var found = Place(main, [Vector2.Zero]);
        var (size, radius) = (SizeOf(main) / 2, RadiusOf(other));
        // Keeps what clears the main thing's box on at least one axis, so its sides stay free.
        found.AddRange(Place(other, Patterns.Frame(half, radius * 2.2f)).Where(placed =>
            MathF.Abs(placed.Place.X) > size.X + radius || MathF.Abs(placed.Place.Z) > size.Z + radius));
        return found;
    }

    /// <summary>
    /// A pattern's Y becomes Z on the ground.
    /// </summary>
    private List<Placed> Place(ItemDefinition item, List<Vector2> points) =>
        [.. points.Select(point => new Placed(item, new Vector3(point.X, 0, point.Y), TurnOf(item, point), RadiusOf(item)))];

    /// <summary>Ducks swim around, all others face the player.</summary>
    private static float TurnOf(ItemDefinition item, Vector2 point) =>
        item.Id == "duck" && point != Vector2.Zero ? Around(point) : 0;

    /// <summary>
    /// Degrees from the z axis, so (0, 1) gives 0 and (1, 0) gives 90; a thing's width then lies
    /// along a circle around the middle.
    /// </summary>
    private static float Around(Vector2 point) => MathF.Round(MathF.Atan2(point.X, point.Y) * 180 / MathF.PI);

    /// <summary>Each in its turn, the first one first.</summary>
    private ItemDefinition Next(int size)
    {
        var fitting = cast.Where(item => item.Size == size).ToList();
        // A size that the cast lacks falls back to the next smaller one, and uses that one's
        // turns.
        if (fitting.Count == 0)
            return size == 0 ? throw new InvalidOperationException("the cast has nothing small") : Next(size - 1);
        var turn = _turns[size] = _turns.GetValueOrDefault(size, -1) + 1;
        return fitting[turn % fitting.Count];
    }

    /// <summary>
    /// Something one or two sizes smaller: for size 3 it is 2 or 1. Sizes 0 and 1 get a thing of
    /// size 0.
    /// </summary>
    private ItemDefinition Companion(int size) => size > 1 ? Next(size - 1 - random.Next(2)) : Next(0);
}
