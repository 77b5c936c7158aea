/*
 * Builds the small drawings that PrintStyle picks from, each once when the class is initialised.
 * Full and Line return actions that put a filled outline or a thick closed line on a MeshBuilder,
 * and Draw runs them in turn on a fresh one to get a single mesh. The other helpers only compute
 * outlines, whose Y becomes the ground's Z.
 */
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>The prints of things on the ground: drawings with a width of 1, whose parts don't touch.</summary>
internal static class PrintShapes
{
    public static readonly MeshData Flower = Draw(Line(Petals(5, 0.4f, 0.1f), 0.36f));
    /// <summary>
    /// The centres are 0.25 × 1.73 = 0.43 apart and two radii make 0.4, so the leaves stay just
    /// clear of each other.
    /// </summary>
    public static readonly MeshData Clover = Draw(
        [.. ItemShapes.Ring(3, 0.25f).Select(static leaf => Full(Moved(MeshBuilder.Circle(0.2f, 10), leaf.X, leaf.Z)))]);
    public static readonly MeshData Paw = Draw(
        Full([.. MeshBuilder.Circle(0.24f, 12).Select(static point => point * new Vector2(1.1f, 0.85f) - new Vector2(0, 0.16f))]),
        Toe(-0.36f, 0.1f), Toe(-0.13f, 0.31f), Toe(0.13f, 0.31f), Toe(0.36f, 0.1f));
    public static readonly MeshData Star = Draw(Full(MeshBuilder.Star(5, 0.5f, 0.24f)));
    public static readonly MeshData StarLine = Draw(Line(MeshBuilder.Star(5, 0.5f, 0.26f), 0.62f));
    public static readonly MeshData Spark = Draw(Full(MeshBuilder.Star(4, 0.5f, 0.17f)));
    /// <summary>
    /// The second arc runs backwards to cut out the hollow, and meets the first in the horns near
    /// (0.23, ±0.4).
    /// </summary>
    public static readonly MeshData Moon = Draw(Full([.. MeshBuilder.Arc(0, 0, 0.46f, 60, 300, 16), .. MeshBuilder.Arc(0.2f, 0, 0.4f, 275, 85, 12)]));
    public static readonly MeshData Crystal = Draw([
        Full(MeshBuilder.Star(6, 0.5f, 0.1f)),
        .. ItemShapes.Ring(6, 0.32f, 30).Select(static dot => Full(Moved(MeshBuilder.Circle(0.05f, 6), dot.X, dot.Z)))]);
    public static readonly MeshData Heart = Draw(Full(HeartOutline));
    public static readonly MeshData HeartLine = Draw(Line(HeartOutline, 0.66f));
    public static readonly MeshData Ring = Draw(Line(MeshBuilder.Circle(0.46f, 16), 0.72f), Full(Moved(MeshBuilder.Circle(0.08f, 6), -0.13f, 0.13f)));
    public static readonly MeshData Rivet = Draw(Line(MeshBuilder.Circle(0.46f, 6), 0.7f), Full(MeshBuilder.Circle(0.16f, 8)));
    /// <summary>
    /// Ribs stand at -54, -27, 0, 27 and 54 degrees. At its inner end each reaches about 13.2
    /// degrees to either side, just under half of 27, so neighbours don't touch.
    /// </summary>
    public static readonly MeshData Shell = Draw(
        [Full(Moved(MeshBuilder.Circle(0.07f, 8), 0, -0.25f)), .. Enumerable.Range(-2, 5).Select(static i => Full(Rib(i * 27)))]);
    public static readonly MeshData Sprinkles = Draw(Sprinkle(-0.22f, 0.2f, 30), Sprinkle(0.24f, 0.13f, -55), Sprinkle(0, -0.26f, 5));

    /// <summary>
    /// A property, since a static field down here would still be null when Heart and HeartLine
    /// above are drawn.
    /// </summary>
    private static Vector2[] HeartOutline =>
        [.. MeshBuilder.Arc(0.21f, 0.13f, 0.23f, -35, 165, 6), .. MeshBuilder.Arc(-0.21f, 0.13f, 0.23f, 15, 215, 6), new(0, -0.44f)];

    private static MeshData Draw(params Action<MeshBuilder>[] parts)
    {
        var m = new MeshBuilder();
        foreach (var part in parts)
            part(m);
        return m.Build();
    }

    private static Action<MeshBuilder> Full(Vector2[] outline) => m => m.Flat(outline, Paint.Tint);

    /// <summary>Draws a thick line along the outline. This share of its width stays free in the middle.</summary>
    private static Action<MeshBuilder> Line(Vector2[] outline, float free) => m =>
    {
        for (var i = 0; i < outline.Length; i++)
        {
            var (from, to) = (
                new Vector3(outline[i].X, 0, outline[i].Y),
                new Vector3(outline[(i + 1) % outline.Length].X, 0, outline[(i + 1) % outline.Length].Y));
            // The inner edge is the outline shrunk towards the origin, so the outline must
            // surround the origin. For Ring the line runs from 0.46 in to 0.46 × 0.72 = 0.33.
            m.Quad(from, from * free, to * free, to, Paint.Tint.Pack());
        }
    };

    /// <summary>
    /// Each petal takes six points, with the cosine highest at the first and lowest at the fourth:
    /// Flower has 30 points, between radii of 0.5 and 0.3.
    /// </summary>
    private static Vector2[] Petals(int count, float radius, float bulge) =>
        [.. MeshBuilder.Circle(1, count * 6).Select((way, i) => way * (radius + bulge * MathF.Cos(i * MathF.Tau / 6)))];

    private static Action<MeshBuilder> Toe(float x, float z) => Full(Moved(MeshBuilder.Circle(0.105f, 8), x, z));
    private static Action<MeshBuilder> Sprinkle(float x, float z, float degrees) =>
        Full(Moved(Turned(MeshBuilder.RoundedRectangle(0.36f, 0.13f, 0.06f, 2), degrees), x, z));

    /// <summary>A rib of a shell. The ribs spread upwards.</summary>
    private static Vector2[] Rib(float degrees) =>
        Moved(Turned([new(0.04f, 0.17f), new(0.1f, 0.55f), new(0, 0.61f), new(-0.1f, 0.55f), new(-0.04f, 0.17f)], degrees), 0, -0.27f);

    private static Vector2[] Turned(Vector2[] outline, float degrees) =>
        [.. outline.Select(point => Vector2.Transform(point, Matrix3x2.CreateRotation(float.DegreesToRadians(degrees))))];
    /// <summary>
    /// Comes after Turned, which works around the origin: a shape moved first would swing away from
    /// its place.
    /// </summary>
    private static Vector2[] Moved(Vector2[] outline, float x, float z) => [.. outline.Select(point => point + new Vector2(x, z))];
}
