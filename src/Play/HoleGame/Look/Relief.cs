using System.Numerics;
using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Makes flat grounds look as if they lay higher or lower than what is around them: by an edge that one sees from the front, and by soft shades.</summary>
public static class Relief
{
    private const float Below = 0.017f, Above = 0.002f, Softness = 0.34f, Lip = 0.27f, Bank = 0.75f;

    private static readonly string[] Flush = ["road", "path", "glow", "night", "lawn", "sea", "carrot", "snowball", "moon", "sun", "flame", "compass", "bear", "cream", "snowflake", "peppermint", "heart"];
    private static readonly string[] Sunk = ["pond", "frozen pond", "mint pond", "cocoa", "soil"];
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
        Rugs.Between(m.At(0, Below, 0), foot, outline, (_, _) => side, GroundPattern.Plain);
        Rugs.Between(m, far, foot, static (_, isInner) => isInner ? Color.White : Color.Black, GroundPattern.Shade);
    }

    private static void Hollow(MeshBuilder m, Vector2[] outline, float height)
    {
        Vector2[] ways = [.. outline.Select((_, i) => Rugs.OutwardAt(outline, i))];
        Vector2[] bank = [.. outline.Select((point, i) => point - ways[i] * Lip)];
        Vector2[] far = [.. bank.Select((point, i) => point - ways[i] * (Bank * Math.Clamp(0.3f - Vector2.Dot(ways[i], FromLight), 0.05f, 1)))];
        Rugs.Between(m.At(0, height, 0), bank, far, static (_, isInner) => isInner ? Color.Black : new Color(0.8f, 0.8f, 0.8f), GroundPattern.Shade);
    }
}
