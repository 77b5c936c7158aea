namespace Nelvora.Game.HoleGame.Floor;

/// <summary>The physics layers, which decide what collides with what.</summary>
public static class BoardLayers
{
    /// <summary>Level items.</summary>
    public const int HoleGameProp = 8;

    /// <summary>The floor and whatever never moves.</summary>
    public const int HoleGameWorld = 9;

    /// <summary>The board's border.</summary>
    public const int HoleGameLevelBounds = 10;

    /// <summary>The hole itself, which notices the floor and the items.</summary>
    public const int Hole = 11;

    /// <summary>Stops level items, while the hole passes.</summary>
    public const int Rail = 12;

    /// <summary>The edge of a road. Nothing collides with it.</summary>
    public const int Kerb = 13;

    public static int ByName(string name) => name switch
    {
        nameof(HoleGameProp) => HoleGameProp,
        nameof(HoleGameWorld) => HoleGameWorld,
        nameof(HoleGameLevelBounds) => HoleGameLevelBounds,
        nameof(Kerb) => Kerb,
        _ => throw new ArgumentException($"the board has no layer \"{name}\""),
    };
}
