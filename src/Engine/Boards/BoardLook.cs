using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>What a machine without a graphics card can afford; with one, these settings cost next to nothing.</summary>
public sealed record BoardQuality
{
    /// <summary>The width of the shadow map, which is twice as high.</summary>
    public int ShadowSize { get; init; } = 1024;

    /// <summary>How long the map is used if nothing new becomes visible. A new one is drawn over several frames.</summary>
    public float ShadowsEverySeconds { get; init; } = 0.2f;
    public int ShadowParts { get; init; } = 8;

    /// <summary>The least share of the window's width that the picture may have while the machine is too slow for more.</summary>
    public float Coarsest { get; init; } = 0.7f;
}

/// <summary>The light and the colours around the items.</summary>
public sealed record BoardLook
{
    /// <summary>The light comes from high up. With long shadows, things that stand close together would look like more things.</summary>
    public Vector3 ToLight { get; init; } = Vector3.Normalize(new Vector3(-0.3f, 1, -0.2f));
    public Color HoleTop { get; init; } = Color.Hex("8F63EA");
    public Color HoleDeep { get; init; } = Color.Hex("1A0F45");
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
