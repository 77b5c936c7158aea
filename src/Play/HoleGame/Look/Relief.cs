using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>
/// Makes flat grounds look like toys: vaulted and lit from one side, with an edge that one sees from the front, or sunk into what is around them.
/// </summary>
public static class Relief
{
    private const float Below = 0.017f, Above = 0.002f, Softness = 0.34f, Thinnest = 0.07f, Thickest = 0.6f, Lip = 0.27f, Bank = 1.1f;

    /// <summary>How far the curved edge of a raised ground reaches inwards, as a share of the narrowest width, and its limit.</summary>
    private const float VaultShare = 0.33f, WidestVault = 4, Bevel = 0.5f;

    /// <summary>Thinner parts are drawn instead of cut.</summary>
    private const float ThinnestCut = 0.3f;

    /// <summary>A large hole passes over such a picture as a whole.</summary>
    private const float SmallPicture = 7.5f;

    /// <summary>Buttons and plates are smaller, eyes larger.</summary>
    private const float SmallGround = 6.7f;

    /// <summary>
    /// With an edge and a shadow, a painted eye or aeroplane would look like a thing to swallow. Ground as large as the first view doesn't, nor does
    /// a line, which is so many times longer than wide.
    /// </summary>
    private const float LargeGround = 16.8f, LineShare = 6.4f;

    private static readonly string[] Level =
    [
        "road", "path", "glow", "sea", "carrot", "snowball", "moon", "sun", "star",
        "flame", "compass", "bear", "cream", "snowflake", "peppermint", "heart",
    ];
    private static readonly string[] Sunk = ["pond", "frozen pond", "mint pond", "cocoa", "soil"];
    private static readonly string[] Thin = ["red cloth", "blue cloth", "yellow cloth", "velvet"];

    /// <summary>Seen from above, shadows fall that way.</summary>
    private static readonly Vector2 FromLight = Vector2.Normalize(new Vector2(0.35f, -1));

    /// <param name="outline">Returns the outline, made narrower by this distance. Its points go counter-clockwise.</param>
    /// <param name="width">The width at the narrowest place. A thin line is also flat.</param>
    /// <param name="top">The height of the ground's own layers.</param>
    public static MeshData Of(string ground, Func<float, Vector2[]?> outline, float width, float top)
    {
        var m = new MeshBuilder();
        if (Level.Contains(ground) || outline(0) is not { } whole)
            return m.Build();
        if (Sunk.Contains(ground))
        {
            foreach (var edge in EdgesOf(whole))
                Hollow(m, edge, top + Above);
            return m.Build();
        }
        var extent = (whole.Aggregate(Vector2.Max) - whole.Aggregate(Vector2.Min)).Length();
        var isLikeThing = ground != "lawn" && !Thin.Contains(ground) && extent < MathF.Min(LargeGround, LineShare * width);
        foreach (var edge in ground == "lawn" || isLikeThing ? [] : EdgesOf(whole))
            Raise(m, edge, Thin.Contains(ground) ? Thinnest : ThicknessOf(width), Deeper(ColourOf(ground)));
        var vault = MathF.Min(width * VaultShare, PaintedGrounds.Names.Contains(ground) && !Thin.Contains(ground) ? WidestVault : Bevel);
        foreach (var (edge, inner) in EdgesOf(whole).Zip(EdgesOf(outline(2 * vault) ?? [])))
            Vault(m.At(0, top + Above, 0), edge, inner, isLikeThing ? 0.4f : 0.9f);
        return m.Build();
    }

    /// <summary>With an edge, a shadow, a sleeping face or a breath, a small picture would look like a thing that the hole can't swallow.</summary>
    public static bool IsSmall(Vector2 picture) => MathF.Max(picture.X, picture.Y) < SmallPicture;

    /// <summary>With an edge, small ground would look like a thing that the hole can't swallow.</summary>
    public static bool IsFlat(Vector2 ground) => MathF.Max(ground.X, ground.Y) < SmallGround;

    /// <summary>Small pictures pale while the hole grows.</summary>
    public static GroundPattern PatternOf(Vector2 picture) => IsSmall(picture) ? GroundPattern.Ornament : GroundPattern.Plain;

    /// <summary>Makes the picture look like felt that was cut out and sewn on the ground. A small picture is printed on it instead.</summary>
    /// <param name="picture">The size of the whole picture.</param>
    /// <param name="parts">The parts form one piece, without seams where they overlap.</param>
    public static void Cut(MeshBuilder m, Vector2 picture, float layer, Paint paint, params Vector2[][] parts)
    {
        foreach (var part in parts)
        {
            Rugs.Flat(m, default, layer, part, paint, PatternOf(picture));
            if (IsSmall(picture))
                continue;
            // Twice the area divided by the outline's length: the radius of a disc, or the thickness of a long bar.
            var doubleArea = part.Select((point, i) => Cross(point, part[(i + 1) % part.Length])).Sum();
            var breadth = MathF.Abs(doubleArea) / part.Select((point, i) => Vector2.Distance(point, part[(i + 1) % part.Length])).Sum();
            if (breadth < ThinnestCut)
                continue;
            var soft = MathF.Min(0.3f, breadth * 0.24f);
            var outline = doubleArea < 0 ? [.. part.Reverse()] : part;
            Vector2[] ways = [.. outline.Select((_, i) => Rugs.OutwardAt(outline, i))];
            if (layer > 0)
                Rugs.Between(
                    m, layer - 0.4f, [.. outline.Select((point, i) => point + (ways[i] + FromLight) * soft)],
                    outline, static (_, isInner) => Paint.Shade(isInner ? 0.85f : 0), GroundPattern.Shade);
            Vault(m.At(0, Rugs.HeightOf(layer + 0.3f), 0), outline, [.. outline.Select((point, i) => point - ways[i] * soft)], 0.9f,
                point => Array.Exists(parts, other => other != part && Polygons.Holds(other, point)));
        }
    }

    /// <summary>Ground as narrow as a thing is flat, so that players don't try to swallow it.</summary>
    private static float ThicknessOf(float width) => Math.Clamp((width - 3.5f) * 0.15f, Thinnest, Thickest);

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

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

    /// <summary>In the shade, gold must stay golden. Mixed with grey, it would look dirty.</summary>
    private static Color Deeper(Color colour) =>
        new(colour.R * (0.34f + 0.44f * colour.R), colour.G * (0.32f + 0.44f * colour.G), colour.B * (0.42f + 0.44f * colour.B));

    private static void Raise(MeshBuilder m, Vector2[] outline, float thickness, Color side)
    {
        Vector2[] ways = [.. outline.Select((_, i) => Rugs.OutwardAt(outline, i))];
        Vector2[] foot = [.. outline.Select((point, i) => point - new Vector2(0, thickness * Math.Clamp(-1.6f * ways[i].Y, 0, 1)))];
        Vector2[] far = [.. foot.Select((point, i) => point + ways[i] * ((Softness + thickness) * (0.75f + 0.6f * Vector2.Dot(ways[i], FromLight))))];
        Rugs.Between(m.At(0, Below, 0), foot, outline, (_, _) => side, GroundPattern.Plain);
        Rugs.Between(m, far, foot, static (_, isInner) => Paint.Shade(isInner ? 1 : 0), GroundPattern.Shade);
    }

    /// <summary>Bright where it turns to the light, deeper where it turns away, and even in the middle.</summary>
    private static void Vault(MeshBuilder m, Vector2[] outline, Vector2[] inner, float strength, Func<Vector2, bool>? isFlat = null) =>
        Rugs.Between(m, outline, inner, (at, isInner) =>
        {
            var away = isInner || isFlat?.Invoke(outline[at]) == true ? 0 : Vector2.Dot(Rugs.OutwardAt(outline, at), FromLight);
            return Paint.Shade(strength * MathF.Max(away, 0), strength * MathF.Max(-away, 0));
        }, GroundPattern.Shade);

    private static void Hollow(MeshBuilder m, Vector2[] outline, float height)
    {
        Vector2[] ways = [.. outline.Select((_, i) => Rugs.OutwardAt(outline, i))];
        Vector2[] bank = [.. outline.Select((point, i) => point - ways[i] * Lip)];
        Vector2[] far = [.. bank.Select((point, i) => point - ways[i] * (Bank * Math.Clamp(0.3f - Vector2.Dot(ways[i], FromLight), 0.05f, 1)))];
        Rugs.Between(m.At(0, height, 0), bank, far, static (_, isInner) => Paint.Shade(isInner ? 0 : 0.8f), GroundPattern.Shade);
    }
}
