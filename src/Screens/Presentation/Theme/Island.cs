using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A place that floats in the lobby, and the land over which it floats.</summary>
/// <param name="Name">Also the name of its picture.</param>
public sealed record IslandLook(string Name)
{
    /// <summary>Returns the look of an area by the name of its scenery.</summary>
    public static IslandLook Of(string scenery) => Array.Find([Beach, ToyTown, Winter], look => look.Name == scenery) ?? Garden;

    /// <summary>The key of its painted pictures. The same place at another time of day has its own.</summary>
    public string Key { get; private init; } = Name;

    /// <summary>The colours from top to bottom.</summary>
    public required string[] Sky { get; init; }
    public required Action<SKCanvas, Vector2> Land { get; init; }

    /// <summary>The share of sky in a small picture. High buildings need less, or a dark strip would be left above them.</summary>
    public float SkyInView { get; init; } = 0.7f;

    /// <summary>The background behind the island.</summary>
    public required Action<SKCanvas, Vector2> Horizon { get; init; }

    /// <summary>The colour of the nearest ground, if the land is raised.</summary>
    public Color Foot { get; init; } = Color.Hex("3FB052");

    /// <summary>The land in the foreground, down to the lower edge.</summary>
    public Action<SKCanvas, Vector2>? Foreground { get; init; }

    /// <summary>The moon is behind the farthest hill.</summary>
    public Func<SceneObject>? Moon { get; init; }

    /// <summary>Things that move over the land.</summary>
    public required Func<SceneObject> Life { get; init; }

    public static IslandLook Garden { get; } = new("sunnyGarden")
    {
        Sky = ["3C50E0", "4E86F6", "74BBFF", "A9E6FF", "E9FBFF"],
        Land = Lands.Garden,
        Horizon = Horizons.Garden,
        Foreground = Lands.GardenForeground,
        Life = Pieces.Petals,
    };

    /// <summary>A garden where flowers are grown.</summary>
    public static IslandLook BloomGarden { get; } = (Garden with
    {
        Key = "bloomGarden",
        Horizon = Horizons.FlowerGarden,
        Land = Lands.Meadow,
        Foreground = Lands.MeadowForeground,
        Foot = Color.Hex("A2DC7C"),
    })
        .Lit("FFF8E0");

    /// <summary>The garden on its greatest day, in gold.</summary>
    public static IslandLook BloomGardenInGold { get; } =
        BloomGarden with { Key = "bloomGarden in gold", Sky = ["F2982C", "FFB83C", "FFD05C", "FFE48A", "FFF6D0"] };

    /// <summary>The sun is low, and everything is golden.</summary>
    public static IslandLook GardenInTheEvening { get; } = Garden.In(
        ("FFF0F4", "A08AD0", "D0BCE6"), "4634CC", "9A5CE6", "F08CC8", "FFB4A0", "FFDFA6").WithLamps;

    public static IslandLook Beach { get; } = new("candyBeach")
    {
        Sky = ["2F6BE0", "4AA0F4", "7FD2FA", "C4F2F4", "FFF4D8"],
        Land = Lands.Beach,
        Horizon = Horizons.Beach,
        Life = Pieces.Bay,
        Foot = Color.Hex("EFC27A"),
    };

    /// <summary>Without palms, since something else stands on the sand.</summary>
    public static IslandLook Cove { get; } =
        Beach with { Key = "cove", Horizon = Horizons.Sea, Land = Lands.Cove, Foreground = Lands.CoveForeground };

    public static IslandLook ToyTown { get; } = new("toyTown")
    {
        Sky = ["0F7FC4", "1FA9D2", "5CD0D4", "B2F0D8", "FFF4D2"],
        Land = Lands.ToyTown,
        Horizon = Horizons.ToyTown,
        Life = Pieces.SoapBubbles,
        Foot = Color.Hex("EC8FBD"),
    };

    /// <summary>Without toys, since something else stands on the cloth.</summary>
    public static IslandLook Playground { get; } =
        ToyTown with { Key = "playground", Land = Lands.Playground, Foreground = Lands.PlaygroundForeground };

    /// <summary>The look after the last level.</summary>
    public static IslandLook Masters { get; } = new("champions")
    {
        Sky = ["1438A8", "2460DC", "5C9CF4", "B2D4FC", "FFEFCE"],
        SkyInView = 0.6f,
        Land = Lands.Masters,
        Horizon = Horizons.Masters,
        Life = Pieces.GoldScraps,
    };

    /// <summary>In the short days, the snow is blue in the evening light.</summary>
    public static IslandLook Winter { get; } =
        new IslandLook("deepWinter") { Sky = [], Land = Lands.Winter, Horizon = Horizons.Winter, Life = Pieces.Snowfall }
            .In(("B8B4F0", "C4C6F6", "CFD6FA"), "161E84", "2B3CB0", "5458D0", "8C78E2", "CBA4EC", "FFD3DC");

    /// <summary>The fields where bees live.</summary>
    public static IslandLook BeeFields { get; } = Garden with { Key = "beeFields", Horizon = Horizons.BeeFields, Land = Lands.Orchard };

    /// <summary>The sea stays blue up to the horizon, under the colours of the sunset.</summary>
    public static IslandLook CoveInTheEvening { get; } = (Cove with { Sky = ["4A2CC4", "9A4EDC", "F070B0", "FF9F84", "FFD890"] }).Lit("FABEE4");

    /// <summary>Far from all houses, where the moon is up.</summary>
    public static IslandLook Camp { get; } = new("camp")
    {
        Sky = ["14206E", "1F4796", "2F74B8", "6AB4D4", "9ADCE0"],
        Land = Lands.Clearing,
        Horizon = Horizons.Camp,
        Moon = Pieces.Moon,
        Life = Pieces.Fireflies,
        Foot = Color.Hex("1A5558"),
    };

    /// <summary>The colour of places without lantern light.</summary>
    private static Color Night => Color.Hex("7486D8");

    /// <summary>The look with lit lanterns, for the feast of each area in the evening.</summary>
    public IslandLook AtDusk =>
        (this with
        {
            Land = Lands.Misty(Color.Hex("A85CC0"), Lands.In(Color.White, Night, Horizons.Under(Color.Hex("A860EC"), Land))),
            Foot = Foot * Night,
        })
            .In(("7C62C0", "8C68B8", "C896D4"), "120C4E", "22187C",
                "47279A", "8A3CA4", "E0688C", "FFC08A");

    private IslandLook WithLamps => this with { Horizon = Horizons.WithLamps(Horizon) };

    /// <summary>The same place at another hour.</summary>
    /// <param name="light">Lies on all that isn't sky: the farthest hills, those behind the land, and the land.</param>
    private IslandLook In((string Far, string Near, string Land) light, params string[] sky) =>
        (this with { Sky = sky, Horizon = Horizons.Under(Color.Hex(sky[2]), Horizon) }).Lit(light);

    private IslandLook Lit(string light) => Lit((light, light, light));

    private IslandLook Lit((string Far, string Near, string Land) light)
    {
        var land = Color.Hex(light.Land);
        return this with
        {
            Key = $"{Key} {light}",
            Horizon = Lands.In(Color.Hex(light.Far), Color.Hex(light.Near), Horizon),
            Land = Lands.In(land, land, Land),
            Foreground = Foreground is { } foreground ? Lands.In(land, land, foreground) : null,
            Foot = Foot * land,
        };
    }
}

/// <summary>The island's picture, and the hole in its middle.</summary>
public static class Island
{
    /// <summary>The position of the hole's middle, relative to that of the picture.</summary>
    public const float Width = 900, Height = 800, HoleHeight = -70;

    /// <summary>The distance from the far rim to the near one.</summary>
    public const float HoleInside = 144;

    private static readonly Color[] Depths =
        [.. ((string[])["BDA0FF", "8A62F2", "6238D0", "4526AC", "2C1478", "170948", "0E0636"]).Select(Color.Hex)];

    /// <summary>Purple depths with a shining rim, as wide as is wanted.</summary>
    public static void Hole(SKCanvas canvas, float x, float y, float width, float height)
    {
        const int steps = 28;
        canvas.Oval(x, y, width, height, Paints.Down(y - height / 2, y + height / 2, Color.White, Color.Hex("E9E4FF"), Color.Hex("A99AEE")));
        canvas.Oval(x, y + 1, width - 24, height - 15, Paints.Plain(Color.Hex("4A2CA8")));
        using var inside = new SKPathBuilder();
        inside.AddOval(new SKRect(x - width / 2 + 15, y - height / 2 + 10, x + width / 2 - 15, y + height / 2 - 9));
        using var path = inside.Detach();
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        for (var step = 0; step <= steps; step++)
        {
            var depth = step / (float)steps;
            var (above, below) = ((int)(depth * (Depths.Length - 1)), (int)MathF.Ceiling(depth * (Depths.Length - 1)));
            canvas.Oval(
                x, y + 0.72f * depth * height, width * (1 - 0.15f * depth), height,
                Paints.Plain(Color.Lerp(Depths[above], Depths[below], depth * (Depths.Length - 1) - above)));
        }
        canvas.Restore();
    }
}
