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

    /// <summary>Round bushes with flowers, with shade between them.</summary>
    public static MeshData Hedge(Kind type)
    {
        var builder = new MeshBuilder();
        PieceShapes.Raise(builder, PieceShapes.Outline(type, 0.35f, 0.9f), 0, 0.5f, new Paint(Color.Hex("2C7F3B"), 0.05f), new Paint(Color.Hex("2C7F3B"), 0.05f));
        for (var x = -1; x <= 1; x++)
        {
            for (var z = -1; z <= 1; z++)
            {
                var (place, isBright) = (new Vector3(x, 0, z) * 1.78f, (x + z) % 2 == 0);
                builder.At(place with { Y = 0.85f }).Ball(new Vector3(0.84f, 0.85f, 0.84f), new Paint(Color.Hex(isBright ? "5DC247" : "47AC3D"), 0.05f), 12);
                builder.At(place + new Vector3(-0.12f, 1.34f, -0.08f)).Ball(new Vector3(0.5f, 0.42f, 0.5f), new Paint(Color.Hex(isBright ? "7FD962" : "65C551"), 0.05f), 10);
                builder.At(place + new Vector3(0.36f, 1.6f, 0.24f)).Ball(new Vector3(0.19f, 0.13f, 0.19f), isBright ? "FFD6EC" : "FFF6C8", 7);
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
