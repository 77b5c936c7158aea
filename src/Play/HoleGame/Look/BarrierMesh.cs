using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceItemConfigType;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>What bars the way until its goal is met.</summary>
internal static class BarrierMesh
{
    private const float ChestSize = 3.5f;

    /// <summary>At its back; the lock looks at the viewer.</summary>
    public static readonly Vector3 ChestHinge = new Vector3(0, 0.56f, 0.38f) * ChestSize;

    /// <summary>Trimmed green with flowers on it.</summary>
    public static MeshData Hedge(Kind type)
    {
        var builder = new MeshBuilder();
        PieceShapes.Raise(builder, PieceShapes.Outline(type, 0.35f, 0.9f), 0, 1.25f, new Paint(Color.Hex("4FB83A"), 0.05f), new Paint(Color.Hex("3A9C3C"), 0.05f));
        var random = new Random(7);
        for (var x = -2; x <= 2; x++)
        {
            for (var z = -2; z <= 2; z++)
            {
                var place = new Vector3(x, 0, z) * 1.08f;
                var size = 0.62f + 0.16f * random.NextSingle();
                builder.At(place with { Y = 1.15f }).Ball(new Vector3(size, size * 0.75f, size), new Paint(Color.Hex((x + z) % 2 == 0 ? "62C64A" : "55BC42"), 0.05f), 9);
                if ((x * 5 + z * 3) % 4 == 0)
                    builder.At(place + new Vector3(0.2f, 1.15f + size * 0.72f, -0.15f)).Ball(new Vector3(0.17f, 0.1f, 0.17f), x % 2 == 0 ? "FFD6EC" : "FFF6C8", 7);
            }
        }
        return builder.Build();
    }

    /// <summary>Its inside shines as soon as the lid is up.</summary>
    public static MeshData ChestBox()
    {
        var builder = new MeshBuilder();
        ThingShapes.ChestBox(builder);
        builder.At(0, 0.56f, 0).RoundedBox(new Vector3(1, 0.06f, 0.62f), 0.02f, new Paint(Color.Hex("FFE98A"), 0.9f));
        return builder.Build().Scaled(ChestSize);
    }

    public static MeshData ChestLid()
    {
        var builder = new MeshBuilder();
        ThingShapes.ChestLid(builder);
        return builder.Build().Scaled(ChestSize);
    }
}
