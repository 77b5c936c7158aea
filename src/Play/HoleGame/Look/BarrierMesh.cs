using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceItemConfigType;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Meshes of gates and chests, which block the way until their goal is met.</summary>
internal static class BarrierMesh
{
    private const float ChestSize = 3.5f;

    /// <summary>The hinge at the back of the chest. The lock looks at the viewer.</summary>
    public static readonly Vector3 ChestHinge = new Vector3(0, 0.56f, 0.38f) * ChestSize;

    private static readonly string[] Gems = ["FF4F9A", "4FC3FF", "7CE05A", "FFFDF6"];

    private const int MossRows = 6;
    private const float MossHeight = 0.42f, MossSize = 0.7f, Rim = 0.6f;

    /// <summary>Nine bushes of three sizes. Three are in full bloom: a long hedge would be a green wall.</summary>
    private static readonly (float Size, float X, float Z, Foliage.Greens Leaves, string? Blossoms)[] Bushes =
    [
        (1.08f, 0.02f, 0.03f, Foliage.Fresh, null), (0.98f, -0.06f, 0.05f, Foliage.Deep, "FF7DBB"), (0.9f, 0.05f, -0.08f, Foliage.Sunny, null),
        (0.92f, 0.07f, 0.06f, Foliage.Sunny, null), (1.1f, 0, 0, Foliage.Fresh, null), (1, -0.05f, -0.04f, Foliage.Deep, "B795FF"),
        (1.02f, -0.04f, 0.02f, Foliage.Deep, "FFD84F"), (0.88f, 0.08f, -0.06f, Foliage.Fresh, null), (1.06f, -0.02f, 0.04f, Foliage.Sunny, null),
    ];

    /// <summary>The directions of a bush's blossoms, where the player sees them.</summary>
    private static readonly Vector3[] Blooming = [new(0.1f, 1, 0.05f), new(-0.7f, 0.75f, -0.3f), new(0.75f, 0.65f, -0.35f), new(0.05f, 0.6f, -0.85f)];

    /// <summary>Round bushes with moss between them.</summary>
    public static MeshData Hedge(Kind type)
    {
        const float step = ModularSurfaceConst.UnitSize / 3;
        var (builder, shade) = (new MeshBuilder(), new Paint(Color.Hex(Foliage.Deep.Shade), 0));
        List<Vector2> ends = [.. PieceShapes.OpenSides(type).Select(static side => side.Way)];
        PieceShapes.Raise(builder, PieceShapes.Outline(type, Rim, 0.9f), 0, MossHeight - 0.08f, shade, shade);
        GrowMoss(builder, PieceShapes.Outline(type, 0.1f, 1.2f), ends);
        for (var i = 0; i < Bushes.Length; i++)
        {
            var (size, x, z, leaves, blossoms) = Bushes[i];
            var place = Within(ends, new Vector2((i / 3 - 1) * step + x, (i % 3 - 1) * step + z), size);
            var middle = new Vector3(place.X, 0.9f * size, place.Y);
            Foliage.Bush(builder, middle, size, leaves, lowest: -0.2f);
            foreach (var way in blossoms == null ? [] : Blooming.Select(Vector3.Normalize))
                Foliage.Blossom(builder, middle + way * size, way, 0.35f, blossoms!);
        }
        return builder.Build();
    }

    /// <summary>Moves a bush so far in that the hedge keeps to its own ground, since things may stand right before it.</summary>
    private static Vector2 Within(List<Vector2> ends, Vector2 place, float size) =>
        ends.Aggregate(place, (at, end) => at - end * MathF.Max(Vector2.Dot(at, end) + size - ModularSurfaceConst.HalfUnitSize, 0));

    /// <summary>Covers the hedge's ground with moss, which reaches down to the floor where the hedge ends.</summary>
    private static void GrowMoss(MeshBuilder builder, Vector2[] outline, List<Vector2> ends)
    {
        const float step = ModularSurfaceConst.UnitSize / MossRows;
        for (var i = 0; i < MossRows * MossRows; i++)
        {
            var place = Within(ends, new Vector2(i / MossRows - (MossRows - 1) / 2f, i % MossRows - (MossRows - 1) / 2f) * step, MossSize);
            if (Polygons.Holds(outline, place))
                builder.At(place.X, 0.1f, place.Y)
                    .Ball(new Vector3(MossSize, MossHeight, MossSize), new Paint(Color.Hex(i % 3 == 0 ? Foliage.Fresh.Low : Foliage.Deep.Low), 0), 6);
        }
    }

    /// <summary>Red velvet over a golden rod, with a golden hem; the same from both sides.</summary>
    public static MeshData Curtain(bool isAcross)
    {
        const int folds = 5, steps = folds * 8;
        Paint bright = new(Color.Hex("EE4453"), 0.12f), shade = new(Color.Hex("B9253F"), 0.05f), gold = new(Color.Hex("FFC928"), 0.6f);
        // From the ground over the rod and down again, as far as it is deep and high.
        Vector2[] line =
        [
            new(-2.35f, 0), new(-2.34f, 0.45f), new(-2.26f, 1.7f), new(-1.98f, 2.8f), new(-1.2f, 3.5f),
            new(0, 3.75f), new(1.2f, 3.5f), new(1.98f, 2.8f), new(2.26f, 1.7f), new(2.34f, 0.45f), new(2.35f, 0),
        ];
        Vector3 Turned(float along, float height, float deep) => isAcross ? new(along, height, deep) : new(deep, height, -along);
        float Fold(float step) => MathF.Cos((step / steps - 0.5f) * folds * MathF.Tau);
        Vector3 Point(int step, int on) => line[on] * (1 + 0.09f * Fold(step)) is var point
            ? Turned((step / (float)steps - 0.5f) * ModularSurfaceConst.UnitSize, point.Y, point.X)
            : default;
        var builder = new MeshBuilder();
        for (var on = 0; on + 1 < line.Length; on++)
        {
            for (var step = 0; step < steps; step++)
                builder.Quad(
                    Point(step, on), Point(step, on + 1), Point(step + 1, on + 1), Point(step + 1, on),
                    (on == 0 || on == line.Length - 2 ? gold : Fold(step + 0.5f) > -0.2f ? bright : shade).Pack());
            builder.Triangle(Turned(-ModularSurfaceConst.HalfUnitSize, 0, 0), Point(0, on + 1), Point(0, on), shade.Pack());
            builder.Triangle(Turned(ModularSurfaceConst.HalfUnitSize, 0, 0), Point(steps, on), Point(steps, on + 1), shade.Pack());
        }
        // The rod is a little longer than the piece, so that neighbouring rods overlap.
        var rod = Turned(ModularSurfaceConst.UnitSize + 0.5f, 0.5f, 0.9f);
        builder.At(0, 4.15f, 0).RoundedBox(Vector3.Abs(rod), 0.2f, gold);
        return builder.Build();
    }

    /// <summary>Dark inside, with gold and gems heaped up below the lid.</summary>
    public static MeshData ChestBox()
    {
        var builder = new MeshBuilder();
        ThingShapes.ChestBox(builder);
        builder.At(0, 0.56f, 0).RoundedBox(new Vector3(1.04f, 0.06f, 0.64f), 0.02f, "4A2138", 1);
        Paint gold = new(Color.Hex("FFC928"), 0.7f), light = new(Color.Hex("FFE27A"), 0.7f);
        builder.At(0, 0.57f, 0).Ball(new Vector3(0.46f, 0.12f, 0.27f), "F2A51E", 16);
        for (var i = 0; i < 16; i++)
        {
            // From the middle outwards, each turned on from the last.
            var (way, turn) = (MathF.Sqrt((i + 0.5f) / 16), i * 2.4f);
            var (sin, cos) = MathF.SinCos(turn);
            var place = new Vector3(cos * 0.42f * way, 0.58f + 0.12f * MathF.Sqrt(1 - way * way), sin * 0.23f * way);
            if (i % 4 == 2)
                builder.At(place + new Vector3(0, 0.02f, 0)).Ball(0.06f, new Paint(Color.Hex(Gems[i / 4]), 0.9f), 8);
            else
                builder.At(place, new Vector3(-30 + 25 * sin, 0, -25 * cos)).Cylinder(0.09f, 0.03f, i % 2 == 0 ? light : gold, 14, 0.01f);
        }
        return builder.Build().Scaled(ChestSize);
    }

    public static MeshData ChestLid()
    {
        var builder = new MeshBuilder();
        ThingShapes.ChestLid(builder);
        return builder.Build().Scaled(ChestSize);
    }
}
