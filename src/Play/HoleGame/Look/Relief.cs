using System.Numerics;
using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Makes flat grounds look as if they lay higher or lower than what is around them: by an edge that one sees from the front, and by soft shades.</summary>
public static class Relief
{
    private const float Below = 0.017f, Above = 0.002f, Softness = 0.34f, Lip = 0.27f, Bank = 0.75f;

    private static readonly string[] Flush = ["road", "path", "glow", "night", "lawn", "sea", "carrot", "snowball", "moon"], Sunk = ["pond", "frozen pond", "mint pond", "cocoa", "soil"];
    private static readonly string[] Thin = ["red cloth", "blue cloth", "yellow cloth", "velvet"];

    /// <summary>Seen from above, shadows fall that way.</summary>
    private static readonly Vector2 FromLight = Vector2.Normalize(new Vector2(0.35f, -1));

    /// <param name="outline">As it lies on the board; its points run leftwards around it.</param>
    /// <param name="width">Where it is narrowest: a thin line is as flat as it is thin.</param>
    /// <param name="top">How high the ground's own layers reach.</param>
    public static MeshData Of(string ground, Vector2[] outline, float width, float top)
    {
        var m = new MeshBuilder();
        if (Flush.Contains(ground))
            return m.Build();
        foreach (var edge in EdgesOf(outline))
        {
            if (Sunk.Contains(ground))
                Hollow(m, edge, top + Above);
            else
                Raise(m, edge, Thin.Contains(ground) ? 0.07f : MathF.Min(0.2f, width * 0.12f), Color.Lerp(ColourOf(ground), Color.Hex("4A2F5E"), 0.34f));
        }
        return m.Build();
    }

    /// <summary>A ring is drawn as a band whose ends meet: it has an outer and an inner edge.</summary>
    private static Vector2[][] EdgesOf(Vector2[] outline)
    {
        var half = outline.Length / 2;
        return half > 3 && Vector2.Distance(outline[0], outline[half - 1]) < 0.01f ? [outline[..(half - 1)], outline[half..^1]] : [outline];
    }

    private static Color ColourOf(string ground) => ground switch
    {
        "planks" or "chessboard" => Color.Hex("A85F33"),
        "biscuit" => Color.Hex("D99A55"),
        _ when PaintedGrounds.EdgeOf(ground) is { } edge => edge,
        _ => Color.Hex("E9DCCB"),
    };

    private static void Raise(MeshBuilder m, Vector2[] outline, float thickness, Color side)
    {
        Vector2[] ways = [.. outline.Select((_, i) => Rugs.OutwardAt(outline, i))];
        Vector2[] foot = [.. outline.Select((point, i) => point - new Vector2(0, thickness * Math.Clamp(-1.6f * ways[i].Y, 0, 1)))];
        Vector2[] far = [.. foot.Select((point, i) => point + ways[i] * (Softness * (0.75f + 0.6f * Vector2.Dot(ways[i], FromLight))))];
        Band(m, Below, outline, foot, Paint.Ground(side, GroundPattern.Plain), Paint.Ground(side, GroundPattern.Plain));
        Band(m, Below, foot, far, Shade(1), Shade(0));
    }

    private static void Hollow(MeshBuilder m, Vector2[] outline, float height)
    {
        Vector2[] ways = [.. outline.Select((_, i) => Rugs.OutwardAt(outline, i))];
        Vector2[] bank = [.. outline.Select((point, i) => point - ways[i] * Lip)];
        Vector2[] far = [.. bank.Select((point, i) => point - ways[i] * (Bank * Math.Clamp(0.3f - Vector2.Dot(ways[i], FromLight), 0.05f, 1)))];
        Band(m, height, far, bank, Shade(0), Shade(0.8f));
    }

    private static Paint Shade(float strength) => Paint.Ground(new Color(strength, strength, strength), GroundPattern.Shade);

    private static void Band(MeshBuilder m, float height, Vector2[] inner, Vector2[] outer, Paint within, Paint without)
    {
        m.At(0, height, 0);
        for (var i = 0; i < inner.Length; i++)
        {
            var next = (i + 1) % inner.Length;
            var (a, b, c, d) = (At(inner[i]), At(inner[next]), At(outer[next]), At(outer[i]));
            m.Triangle(a, b, c, within.Pack(), within.Pack(), without.Pack());
            m.Triangle(a, c, d, within.Pack(), without.Pack(), without.Pack());
        }
        static Vector3 At(Vector2 point) => new(point.X, 0, point.Y);
    }
}
