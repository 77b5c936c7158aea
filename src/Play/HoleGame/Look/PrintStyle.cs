using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.PrintShapes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>How the prints look on a ground.</summary>
/// <param name="Shade">The share of the ground's own light that is left. The colour stays the same, only darker or paler.</param>
/// <param name="Drawings">Kinds of things take turns with them.</param>
internal sealed record PrintStyle(Vector3 Shade, params MeshData[] Drawings)
{
    private static readonly PrintStyle
        Meadow = new(new(0.9f, 0.955f, 0.88f), Flower, Clover, Paw),
        Beach = new(new(0.955f, 0.932f, 0.9f), Shell, StarLine, Ring),
        Town = new(new(0.95f, 0.93f, 0.98f), StarLine, HeartLine, Flower),
        Winter = new(new(0.92f, 0.958f, 0.992f), Crystal, Spark, Paw),
        Sweets = new(new(0.988f, 0.905f, 0.94f), Heart, Sprinkles, Flower),
        Baked = new(new(0.965f, 0.93f, 0.88f), StarLine, HeartLine, Flower),
        Dark = new(new(1.11f, 1.11f, 1.1f), Star, Heart, Flower),
        Metal = new(new(1.15f, 1.15f, 1.13f), Rivet, Ring, Spark),
        Sky = new(new(1.21f, 1.21f, 1.15f), Star, Moon, Spark),
        Foam = new(new(1.08f, 1.08f, 1.06f), Ring);

    /// <summary>Pictures have none: a face would get freckles.</summary>
    /// <param name="laid">Null if nothing is laid on the floor.</param>
    public static PrintStyle? Of(string? laid, string? floor) => laid switch
    {
        null => OfFloor(floor),
        "lawn" or "flower bed" or "play mat" => Meadow,
        "path" or "plaza" => Beach,
        "sea" or "pond" or "mint pond" or "cocoa" => Foam,
        "snow" or "packed snow" or "snowball" or "frozen pond" or "blue cloth" => Winter,
        "icing" or "tulips" or "velvet" or "red cloth" => Sweets,
        "lavender" => Town,
        "planks" or "biscuit" or "corn" or "soil" or "carrot" or "yellow cloth" => Baked,
        "chocolate" or "timber" or "knitting" or "lacquer" or "road" => Dark,
        "iron" => Metal,
        "coal" or "night" or "glow" => Sky,
        _ => null,
    };

    private static PrintStyle? OfFloor(string? floor) => floor switch
    {
        "grass" => Meadow,
        "sand" => Beach,
        "plaza" => Town,
        "snow" => Winter,
        "candy" => Sweets,
        _ => null,
    };
}
