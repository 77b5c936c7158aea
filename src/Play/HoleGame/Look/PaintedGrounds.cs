/*
 * Builds the mesh of a named ground from a table of recipes. Lay looks up the recipe, has
 * Rugs.Ground put down its layers and pattern, and then lets the optional Draw add pictures
 * through a GroundPen; both get the same outline function. Paint and Layers turn hex colours into
 * layers. PrintStyle.Of switches on the same names and gives null for others, so a new or renamed
 * ground needs a case there too if it is to have prints.
 */
using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>
/// Grounds of any outline. They must not look like things to swallow: what is only a colour is pale and fades out towards its edge.
/// Each has a pattern of its own and large quiet drawings, so that none is bare when the hole has eaten what stood there.
/// </summary>
public static class PaintedGrounds
{
    /// <summary>
    /// Narrower is the distance from the ground's edge at which a layer begins. In every recipe the
    /// first layer has 0 and the others grow from there; EdgeOf relies on the first being the
    /// outermost.
    /// </summary>
    private sealed record Recipe(GroundPattern Pattern, (Color Colour, float Narrower)[] Layers, Action<GroundPen>? Draw = null);

    private static readonly Vector2[] Leaf = MeshBuilder.Leaf(1.5f, 0.6f),
        Crystal = MeshBuilder.Star(6, 1, 0.26f),
        Spark = MeshBuilder.Star(4, 1.1f, 0.26f);
    private static readonly Vector2[] LargeSpark = MeshBuilder.Star(4, 1.6f, 0.4f),
        SmallBubble = MeshBuilder.Circle(0.26f, 8),
        SmallCrystal = MeshBuilder.Star(6, 0.55f, 0.16f);
    /// <summary>
    /// Goes counter-clockwise: the first arc is the belly from tail to nose, the second the back.
    /// Each arc's centre lies 0.52 beyond the middle line and its radius is 0.88, so the body
    /// reaches 0.36 to either side. The last three points are the tail, notched at -0.92.
    /// </summary>
    private static readonly Vector2[] Fish =
    [
        .. MeshBuilder.Arc(0.1f, 0.52f, 0.88f, 218, 322, 8), .. MeshBuilder.Arc(0.1f, -0.52f, 0.88f, 38, 142, 8),
        new(-1.05f, 0.32f), new(-0.92f, 0), new(-1.05f, -0.32f),
    ];
    private static readonly Vector2[] Furrow = MeshBuilder.RoundedRectangle(1.15f, 0.2f, 0.1f, 3);
    private static readonly Vector2[] Diamond = MeshBuilder.Star(4, 0.2f, 0.13f), Scallop = MeshBuilder.Circle(0.42f, 10);
    private static readonly Vector2[] Heart =
        [.. MeshBuilder.Arc(0.41f, 0.27f, 0.46f, -35, 165, 5), .. MeshBuilder.Arc(-0.41f, 0.27f, 0.46f, 15, 215, 5), new(0, -0.85f)];
    /// <summary>
    /// Turned once here, while the fish and leaves are turned each time a ground is laid, since
    /// those calls stand inside Draw.
    /// </summary>
    private static readonly Vector2[] Sprinkle = Turned(MeshBuilder.RoundedRectangle(0.62f, 0.19f, 0.09f, 3), 35),
        OtherSprinkle = Turned(MeshBuilder.RoundedRectangle(0.62f, 0.19f, 0.09f, 3), -50);

    /// <summary>
    /// Entries are set through the indexer, so a second one with the same name would silently
    /// replace the first. The layers are made when the class is initialised, and an exception among
    /// them would make the whole class unusable; the Draw lambdas run only in Lay.
    /// </summary>
    private static readonly Dictionary<string, Recipe> All = new()
    {
        ["road"] = new(GroundPattern.Asphalt, Layers(("FFF7E6", 0), ("8A8CA6", 0.24f))),
        // Paths also lead over beaches, so they are paler than sand and have a darker edge.
        ["path"] = new(GroundPattern.Sand, Layers(("D6B482", 0), ("F8EBCD", 0.26f), ("FFF7E4", 0.8f))),
        ["plaza"] = new(GroundPattern.Sand, Layers(("FAEFD6", 0), ("EEDFC0", 0.44f)), static pen =>
            pen.Border(1.9f, 1.05f, MeshBuilder.RoundedRectangle(0.8f, 0.5f, 0.16f, 2), "DFCBA4")),
        ["pond"] = new(GroundPattern.Ripples, Layers(("F3E3B0", 0), ("58CBE0", 0.56f), ("72D8E9", 2.2f)),
            static pen => pen.Strew(2.4f, 3.9f, 0.9f, (Turned(Fish, 20), "52C3DA"), (Turned(Fish, 160), "5CCADF"), (Turned(Fish, -35), "57C7DC"))),
        // Blue enough for white things to stand out.
        ["frozen pond"] = new(
            GroundPattern.Ice, Layers(("FFFFFF", 0), ("6DB9E8", 0.56f), ("86C9EF", 2.2f)), static pen => pen.Shine(1.1f, 0.22f, "C4E7FA")),
        ["mint pond"] = new(GroundPattern.Soup, Paint("97E2C8")),
        ["cocoa"] = new(GroundPattern.Soup, Paint("99694A")),
        ["chocolate"] = new(GroundPattern.Bars, Layers(("9A5F38", 0), ("8A5030", 0.3f), ("7D4628", 1.8f))),
        ["flower bed"] = new(GroundPattern.Tufts, Layers(("F6EFE2", 0), ("8FCB5C", 0.4f), ("A7DB6E", 2.2f))),
        ["soil"] = new(GroundPattern.Dabs, Paint("B98A60"), static pen =>
            pen.Strew(1.5f, 1.7f, 0.62f, (Furrow, "AA7B53"), (Furrow, "C6996F"), (Furrow, "B08259"))),
        ["tulips"] = new(GroundPattern.Dabs, Paint("F79A9D"), static pen =>
        {
            pen.Stitches(0.95f, "FBB5B4");
            // One shade lighter and one darker than the ground's own F79A9D, so the hearts stay
            // quiet.
            pen.Strew(1.6f, 3.4f, 0.9f, (Heart, "FBAFB0"), (Heart, "EE8B90"));
        }),
        // Pale enough for ducks and bananas to stand out.
        ["corn"] = new(GroundPattern.Dabs, Layers(("F0BF55", 0), ("FFE491", 0.3f), ("FFEDB2", 1.8f)), static pen =>
        {
            pen.Stitches(0.95f, "F8DC98");
            pen.Strew(1.6f, 3.2f, 0.6f, (Turned(Leaf, 60), "FFF9E0"), (Turned(Leaf, 120), "FAE3A6"));
        }),
        ["lavender"] = new(GroundPattern.Dabs, Paint("BBA0F0"), static pen =>
        {
            pen.Stitches(0.95f, "CBB6F5");
            pen.Strew(1.6f, 3.2f, 0.6f, (Turned(Leaf, 70), "CBB5F6"), (Turned(Leaf, 110), "AA8DE4"));
        }),
        // Dark up to the edge, since eyes would look dull otherwise. Broad ground is lighter in the middle.
        ["coal"] = new(GroundPattern.Stars, Layers(("8C98E6", 0), ("5D69C0", 0.3f), ("6672CA", 1.8f), ("8C98E6", 5), ("9FABF2", 9)), static pen =>
        {
            pen.Shine(1.5f, 0.2f, "98A4EE");
            pen.Strew(2f, 3.6f, 1.1f, (LargeSpark, "9FAAF0"), (Heart, "97A3EE"), (SmallBubble, "A3AEF2"), (Spark, "9FAAF0"));
        }),
        // Cast metal, vaulted: it is lighter where it bulges.
        ["iron"] = new(GroundPattern.Asphalt, Layers(("C9D6FB", 0), ("93A8EC", 0.3f), ("8CA2EA", 1.8f), ("99AEF0", 7), ("A8BBF4", 16)), static pen =>
        {
            pen.Shine(2.6f, 0.26f, "B7C7F7");
            pen.Shine(4.2f, 0.12f, "ABBDF4");
            pen.Rivets(1.3f, 1.7f, "9DB1F0");
        }),
        ["night"] = new(GroundPattern.Sky, Layers(("F3D58A", 0), ("A385EA", 0.32f), ("8E79DF", 2.4f), ("7E6ED4", 7))),
        ["glow"] = new(GroundPattern.Sky, Layers(("7E6ED4", 0), ("7E6ED4", 0.2f), ("957CDC", 13), ("B086DF", 30))),
        ["timber"] = new(GroundPattern.Plain, Layers(("6B3F22", 0), ("A5683C", 0.34f), ("B5764A", 0.72f))),
        ["snow"] = new(GroundPattern.Stars, Layers(("C6DCF3", 0), ("E3EFFB", 0.3f), ("FAFDFF", 1.4f)), static pen =>
            pen.Strew(2.2f, 4.6f, 0.8f, (Crystal, "E6F1FC"), (SmallCrystal, "DCEAF9"))),
        ["lawn"] = new(GroundPattern.Tufts, Layers(("9EDB6C", 0), ("A7E074", 0.8f)),
            static pen => pen.Strew(1.8f, 3.3f, 0.9f, (Turned(Leaf, 65), "B9EA8A"), (Turned(Leaf, 115), "8FCE60"), (Turned(Leaf, 20), "B2E682"))),
        ["sea"] = new(GroundPattern.Ripples, Layers(("EBCF92", 0), ("FFFFFF", 0.45f), ("A5EAF3", 0.75f), ("7FDDEC", 1.9f), ("62CFE4", 3.6f))),
        ["packed snow"] = new(GroundPattern.Tracks, Layers(("FFFFFF", 0), ("B9D3F0", 0.36f), ("CFE2F7", 1.8f))),
        ["knitting"] = new(GroundPattern.Knit, Layers(("FFF3E4", 0), ("E4858F", 0.3f), ("F29AA2", 1.5f)), static pen =>
        {
            pen.Stitches(0.15f, "E7C9B4", 0.2f, 0.42f);
            pen.Border(1.5f, 0.8f, MeshBuilder.Star(4, 0.3f, 0.17f), "F9AEB4");
        }),
        ["play mat"] = new(GroundPattern.Tiles, Layers(("FFF9EA", 0), ("8FD6C6", 0.36f), ("A4E2D2", 1.4f))),
        ["velvet"] = new(
            GroundPattern.Damask,
            Layers(("C49A58", 0), ("FBDD96", 0.2f), ("F1CB80", 1.2f), ("DC7D92", 1.3f), ("EC95A7", 3.2f)),
            static pen =>
            {
                pen.Border(0.74f, 0.62f, Diamond, "DDAA6C");
                pen.Stitches(1.8f, "F2B5AE", 0.4f, 0.6f);
            }),
        ["icing"] = new(GroundPattern.Plain, Layers(("C98746", 0), ("F0B874", 0.3f), ("F8A3BC", 1.6f), ("FBB1C7", 3.6f)), static pen =>
        {
            pen.Border(1.7f, 0.8f, Scallop, "F8A3BC");
            pen.Shine(2.2f, 0.16f, "FFD3E0");
            // Five shades but only two outlines, tilted by 35 and -50 degrees.
            pen.Strew(
                2.6f, 2.1f, 0.4f, (Sprinkle, "FFC7D7"), (OtherSprinkle, "FDD3C4"),
                (Sprinkle, "FFDCE6"), (OtherSprinkle, "F19DB8"), (Sprinkle, "EDB8DA"));
        }),
        ["lacquer"] = new(
            GroundPattern.Enamel, Layers(("E87A8C", 0), ("FF99A2", 0.3f), ("FFA5AC", 3.4f), ("FFB0B6", 9), ("FFBBC0", 24)), static pen =>
            {
                pen.Shine(1.7f, 0.42f, "FFCFD3");
                pen.Shine(3.4f, 0.12f, "FFBCC2");
            }),
    };

    public static IEnumerable<string> Names => All.Keys;

    /// <summary>
    /// Gives null for an unknown name, where Lay throws. For "plaza" it is FAEFD6; for grounds made
    /// by Paint, such as "soil", it is their colour halfway to white.
    /// </summary>
    public static Color? EdgeOf(string name) => All.GetValueOrDefault(name)?.Layers[0].Colour;

    /// <param name="outline">Returns the ground's outline, made narrower by this much, or null if it would be too narrow.</param>
    public static void Lay(MeshBuilder m, string name, Func<float, Vector2[]?> outline)
    {
        // Throws KeyNotFoundException for an unknown name, before anything has been added to the
        // mesh.
        var recipe = All[name];
        Rugs.Ground(m, outline, recipe.Pattern, recipe.Layers);
        // Comes after the layers, since the drawings belong on top of them. The pen also learns
        // how many layers there are: 3 for "soil", 5 for "coal".
        recipe.Draw?.Invoke(new GroundPen(m, outline, recipe.Layers.Length));
    }

    /// <summary>
    /// A share of 0 keeps the colour and 1 gives white: at 0.5, a channel of 185 becomes 220.
    /// </summary>
    public static Color Paler(Color colour, float share) => Color.Lerp(colour, Color.White, share);

    /// <summary>
    /// Three layers from one colour: half white at the edge, 16 percent white from 0.3 inwards, and
    /// the colour itself only from 1.8. Narrow ground therefore looks paler than its hex colour.
    /// </summary>
    private static (Color Colour, float Narrower)[] Paint(string hex) =>
        [(Paler(Color.Hex(hex), 0.5f), 0), (Paler(Color.Hex(hex), 0.16f), 0.3f), (Color.Hex(hex), 1.8f)];

    private static (Color Colour, float Narrower)[] Layers(params (string Hex, float Narrower)[] layers) =>
        [.. layers.Select(static layer => (Color.Hex(layer.Hex), layer.Narrower))];

    /// <summary>
    /// Turns counter-clockwise around the origin: 90 degrees take (1, 0) to (0, 1). The result is a
    /// new array, so the shared outlines stay as they are.
    /// </summary>
    private static Vector2[] Turned(Vector2[] picture, float degrees) =>
        [.. picture.Select(point => Vector2.Transform(point, Matrix3x2.CreateRotation(float.DegreesToRadians(degrees))))];
}
