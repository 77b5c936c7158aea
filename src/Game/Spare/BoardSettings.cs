using Modules.HoleGame.Runtime.ModularSurface.Data;

namespace Data;

/// <summary>The grid of boards that consist of tiles in layers.</summary>
public sealed record BoardSettings
{
    /// <summary>Of one cell.</summary>
    public float gridLenght { get; init; }
    public Vector2 layerOfset { get; init; }

    /// <summary>In cells.</summary>
    public Coordinates2Int gridSize { get; init; }
}
