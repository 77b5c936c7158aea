/*
 * Composes one fixed garden as a list of items and a list of floor meshes. The constructor picks
 * the cells, then three methods fill the garden from low z to high z, and last the floor is built.
 * `Row`, `Ring`, `Spiral`, `Triangle` and `Heart` work out places and hand them to `Put`, which
 * adds to `_items` at ground height. Things that stand on others are added to `_items` directly,
 * since `Put` takes no height. Rugs gather in the shared `_rugs` builder, so `Floor` has to be
 * made after all three methods.
 */
using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Where one item of a composed board stands.</summary>
public readonly record struct PlacedItem(string Shape, Vector3 Place, float Turn, int Tint);

/// <summary>A garden full of things, laid out by theme: what the gallery and the first demo show.</summary>
public sealed class PictureBoard
{
    private readonly List<PlacedItem> _items = [];
    /// <summary>
    /// Collects all the rugs into one mesh, which comes last in `Floor`.
    /// </summary>
    private readonly MeshBuilder _rugs = new();

    public IReadOnlyList<PlacedItem> Items => _items;
    public HashSet<(int X, int Z)> Cells { get; } = [];
    public List<MeshData> Floor { get; }

    /// <summary>
    /// The main strip has 3 times 11 cells and 6 more stick out at its sides. These 39 fit into one
    /// part of `FloorMesh.Build`, so `Floor` holds two meshes: the ground and the rugs.
    /// </summary>
    public PictureBoard()
    {
        for (var z = -4; z <= 6; z++)
        {
            for (var x = -1; x <= 1; x++)
                Cells.Add((x, z));
        }
        // The cells at (-2, 0), (-2, 3) and (2, 2) carry the single trees and bushes from the end
        // of `FarRows`, near x = -11.5 and 11.5. Moving a cell means moving those too.
        foreach (var cell in ((int, int)[])[(-2, 0), (-2, 3), (2, 2), (2, -2), (-2, 6), (2, 6)])
            Cells.Add(cell);
        NearRows();
        AroundTheHole();
        FarRows();
        Floor = [.. FloorMesh.Build(Cells), _rugs.Build()];
    }

    private void NearRows()
    {
        Heart("strawberry", -5.2f, -15.8f, 2.6f, 15);
        foreach (var (x, z) in ((float, float)[])[(-6.4f, -14.9f), (-4, -14.9f), (-6.5f, -16), (-3.9f, -16), (-5.8f, -17), (-4.6f, -17)])
            Put("cherry", x, z);
        Put("cupcake", -5.2f, -15.8f, 6);
        Ring("cupcake", 0, -16, 1.8f, 10, tints: true);
        Ring("coin", 0, -16, 2.6f, 16);
        Put("cake", 0, -16);
        Ring("orange", 5.3f, -15.8f, 2.6f, 15);
        Ring("apple", 5.3f, -15.8f, 1.55f, 9);
        Put("burger", 5.3f, -15.8f);
        Row("icecream", -1.85f, -12, 1.25f, 4, tints: true);
    }

    private void AroundTheHole()
    {
        // The ducks, the mushrooms and the ball repeat the pond's centre, so they have to move
        // together with it.
        Rugs.Pond(_rugs, new Vector2(-5, -8.3f), 2.7f);
        Ring("duck", -5, -8.3f, 1.85f, 8, turns: true);
        Ring("mushroom", -5, -8.3f, 3, 11, tints: true, tint: 0);
        Put("ball", -5, -8.3f);
        Spiral("candy", 0.3f, -7.8f, 2.3f, 30);
        Rugs.Cloth(_rugs, new Vector2(5.2f, -8.6f), new Vector2(5.4f, 6.6f), "A9CBEF");
        Row("burger", 3.3f, -6.2f, 1.27f, 4);
        Row("mug", 3.25f, -7.6f, 0.98f, 5, tints: true);
        Row("shake", 3.25f, -8.8f, 0.98f, 5, tints: true, tint: 2);
        Row("soda", 3.05f, -10, 0.86f, 6, tints: true);
        Row("soda", 3.05f, -11, 0.86f, 6, tints: true, tint: 3);
        Rugs.Planks(_rugs, new Vector2(-5.2f, -0.2f), new Vector2(5.3f, 8.9f));
        string[] rows = ["watermelon", "cherry", "orange", "orange", "apple", "apple", "strawberry", "strawberry"];
        // Eight rows stand 1.05 apart, from z = -3.9 to 3.45. The first holds four watermelons at
        // wider steps, the others six smaller fruits, so that each row fills about the same width.
        for (var i = 0; i < rows.Length; i++)
            Row(rows[i], i == 0 ? -7 : -7.4f, -3.9f + i * 1.05f, i == 0 ? 1.22f : 0.88f, i == 0 ? 4 : 6);
        Ring("coin", 0, 0, 2.55f, 16);
        Rugs.Cloth(_rugs, new Vector2(5.3f, 0), new Vector2(5.3f, 7.8f), "FF9C9C");
        Row("cupcake", 3.15f, 3.1f, 0.86f, 6, tints: true, tint: 6);
        Row("cupcake", 3.15f, -3.1f, 0.86f, 6, tints: true, tint: 3);
        Ring("donut", 5.3f, 0, 1.95f, 10, tints: true);
        Put("cake", 5.3f, 0);
    }

    private void FarRows()
    {
        Triangle("pin", -5.6f, 6.4f, 4);
        Put("ball", -5.6f, 4.9f);
        // A leaning wall of 4, 3, 2 and 1 blocks. Subtracting half of the row's last index centres
        // it on x = 0, so the lowest runs from -1.53 to 1.53 and each row above shifts by half a
        // step.
        for (var height = 0; height < 4; height++)
        {
            for (var i = 0; i < 4 - height; i++)
                _items.Add(new PlacedItem("block", new Vector3((i - (3 - height) / 2f) * 1.02f, height * 0.91f, 7.2f + height * 0.35f), 0, (i + height * 2) % 7));
        }
        Row("rings", -2.2f, 8.8f, 4.4f, 2);
        Row("mushroom", -2, 5.3f, 1, 5, tints: true, tint: 0);
        for (var i = 0; i < 8; i++)
        {
            Put("coin", -3.1f, 5 + i * 0.72f);
            Put("coin", 3.1f, 5 + i * 0.72f);
        }
        Row("gift", 4.5f, 7.9f, 1.5f, 3, tints: true, tint: 4);
        Row("gift", 4.5f, 6, 1.5f, 3, tints: true, tint: 1);
        Row("mushroom", 4.4f, 4.6f, 0.9f, 4, tints: true, tint: 1);
        Rugs.Road(_rugs, new Vector2(0, 12.1f), new Vector2(15, 3.2f));
        Row("car", -5.4f, 12, 3.6f, 4, tints: true, tint: 0);
        Row("cone", -6.9f, 14.4f, 1.53f, 10);
        Row("cone", -6.9f, 9.9f, 1.53f, 10);
        Row("coin", -6.8f, 15.6f, 0.95f, 4);
        Row("coin", 4, 15.6f, 0.95f, 4);
        Rugs.Plaza(_rugs, new Vector2(0, 18.6f), 3.7f);
        Put("chest", 0, 18.6f);
        Ring("coin", 0, 18.6f, 1.9f, 12);
        Ring("coin", 0, 18.6f, 2.65f, 18);
        Ring("crystal", 0, 18.6f, 3.45f, 10);
        Triangle("barrel", -5.8f, 17, 2);
        Row("barrel", -6.5f, 19.4f, 1.4f, 2);
        Row("crate", 5.1f, 17.4f, 1.35f, 2);
        Row("crate", 5.1f, 18.8f, 1.35f, 2);
        // Lies on top of the four crates before it, over the middle of their square, and is turned
        // by 12 degrees.
        _items.Add(new PlacedItem("crate", new Vector3(5.8f, 1.26f, 18.1f), 12, 0));
        Row("bomb", -6.5f, 21, 1.5f, 2);
        Row("bomb", -6.5f, 22.5f, 1.5f, 2);
        Row("cactus", 4.8f, 21, 1.2f, 3, tints: true, tint: 3);
        Row("cactus", 4.8f, 22.4f, 1.2f, 3, tints: true, tint: 0);
        Row("flower", -6.6f, 24.4f, 1.1f, 13, tints: true);
        Row("flower", -6.6f, 25.8f, 1.1f, 13, tints: true, tint: 3);
        Row("parasol", -5.4f, 28.8f, 5.4f, 3, tints: true, tint: 0);
        Row("ball", -2.7f, 28.2f, 5.4f, 2);
        Row("bush", -7, 31, 2.8f, 6, tints: true, tint: 6);
        Row("tree", -7.5f, 34, 3, 6);
        Put("tree", -11.5f, 17.4f);
        Put("bush", -11.7f, 15.8f, 6);
        Put("tree", 11.7f, 11.8f);
        Put("bush", 11.6f, 10.2f, 6);
        Put("tree", -11.6f, 0.6f);
        Put("bush", -11.4f, -1.2f, 6);
    }

    /// <summary>
    /// `turn` is in degrees. Here the tint comes before the turn, while `PlacedItem` takes them the
    /// other way round.
    /// </summary>
    private void Put(string shape, float x, float z, int tint = 0, float turn = 0) => _items.Add(new PlacedItem(shape, new Vector3(x, 0, z), turn, tint));

    /// <summary>
    /// With `tints` the tint counts up from `tint` and wraps after 6, so a start of 5 gives 5, 6,
    /// 0, 1. Without it the whole row has the one tint.
    /// </summary>
    private void Row(string shape, float x, float z, float step, int count, bool tints = false, int tint = 0)
    {
        for (var i = 0; i < count; i++)
            Put(shape, x + i * step, z, tints ? (tint + i) % 7 : tint);
    }

    private void Ring(string shape, float x, float z, float radius, int count, bool tints = false, int tint = 0, bool turns = false)
    {
        // Counts only while `tints` is set, as the increment sits in that branch, and nothing else
        // reads it.
        var i = 0;
        foreach (var (dx, dz, degrees) in ItemShapes.Ring(count, radius))
            Put(shape, x + dx, z + dz, tints ? (tint + i++) % 7 : tint, turns ? degrees : 0);
    }

    private void Spiral(string shape, float x, float z, float radius, int count)
    {
        var turn = 0f;
        for (var i = 0; i < count; i++)
        {
            // Shrinks towards a fifth of the radius but never reaches it, so the division below
            // can't meet zero. With a radius of 2.3 and 30 items, the last one stands about 0.52
            // from the centre.
            var away = radius * (1 - i * 0.8f / count);
            var (sin, cos) = MathF.SinCos(turn);
            // Four items in a row share a tint. With 30 items, number 28 would get 7 and wraps to
            // 0.
            Put(shape, x + sin * away, z + cos * away, i / 4 % 7, turn * 180 / MathF.PI);
            // An angle of 0.62 / `away` is an arc of about 0.62 at any distance, so the gaps stay
            // even while the spiral narrows.
            turn += 0.62f / away;
        }
    }

    private void Triangle(string shape, float x, float z, int rows)
    {
        // Row 0 has one item and each further row one more, centred on `x` and growing towards
        // higher z. Four rows of pins make ten, the last at -1.65, -0.55, 0.55 and 1.65 from the
        // centre.
        for (var row = 0; row < rows; row++)
        {
            for (var i = 0; i <= row; i++)
                Put(shape, x + (i - row / 2f) * (shape == "pin" ? 1.1f : 1.4f), z + row * (shape == "pin" ? 0.95f : 1.2f));
        }
    }

    /// <summary>The notch gets one; elsewhere the curve is walked evenly enough by its angle.</summary>
    private void Heart(string shape, float x, float z, float size, int count)
    {
        Put(shape, x, z + 0.36f * size);
        for (var i = 0; i < count; i++)
        {
            // Walks from 34 to 326 degrees and leaves out the notch around 0, which has its own
            // item. With 15 items the step is about 20.9 degrees, and the eighth lands on 180, the
            // tip. `count` must be at least 2, or this divides by zero.
            var turn = (34 + 292f * i / (count - 1)) * MathF.PI / 180;
            var up = 0.81f * MathF.Cos(turn) - 0.31f * MathF.Cos(2 * turn) - 0.125f * MathF.Cos(3 * turn) - 0.06f * MathF.Cos(4 * turn);
            var sin = MathF.Sin(turn);
            Put(shape, x + sin * sin * sin * size, z + up * size);
        }
    }
}
