using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>What a machine can afford.</summary>
public sealed record BoardQuality
{
    /// <summary>Also for drawing without a graphics card: the shadow map is kept as long as possible, and drawn anew over several pictures.</summary>
    public static readonly BoardQuality Software = new() { ShadowSize = 1024, ShadowsEverySeconds = 0.4f, ShadowParts = 8, Coarsest = 0.7f };

    /// <summary>Its width; it is twice as high.</summary>
    public required int ShadowSize { get; init; }
    public required float ShadowsEverySeconds { get; init; }
    public required int ShadowParts { get; init; }

    /// <summary>The least share of the window's width that the picture may have while the machine is too slow for more.</summary>
    public required float Coarsest { get; init; }
}

/// <summary>The light and the colours around the items.</summary>
public sealed record BoardLook
{
    public Vector3 ToLight { get; init; } = Vector3.Normalize(new Vector3(-0.46f, 1, -0.38f));
    public Color HoleTop { get; init; } = Color.Hex("7854CC");
    public Color HoleDeep { get; init; } = Color.Hex("130B33");
    public Color Water { get; init; } = Color.Hex("1AA8DB");
    public Color WaterLight { get; init; } = Color.Hex("2BC7E6");
    /// <summary>Half a cell of the floor.</summary>
    public float CheckSize { get; init; } = 2.86865f;
}

/// <summary>A lamp over a darker board: it shows the player where to look.</summary>
public readonly record struct SpotLight(Vector3 Place, Vector3 Target)
{
    /// <summary>Degrees from one edge of its cone to the other.</summary>
    public float Angle { get; init; } = 14;
    public Color Color { get; init; } = Color.Hex("FFF0C8");
    public float Strength { get; init; } = 0.75f;

    /// <summary>How bright the rest of the board stays, from 0 to 1.</summary>
    public float Surroundings { get; init; } = 0.4f;
}
