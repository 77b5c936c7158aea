using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>The particles for events on the board.</summary>
public static class Bursts
{
    private static readonly Engine.Color White = Engine.Color.White, Sun = Engine.Color.Hex("FFE27A"), Glow = Engine.Color.Hex("C9B4FF");

    /// <summary>Out of the hole's rim, when it has swallowed.</summary>
    public static readonly BoardBurst Swallow =
        new(4, White, Sun, Glow) { Radius = 1, Outwards = (0.8f, 1.8f), Upwards = (1, 2.4f), Size = (0.05f, 0.1f), Life = (0.2f, 0.35f) };

    /// <summary>Out of the whole rim, when something has gone in that nearly fills the hole.</summary>
    public static readonly BoardBurst BigBite =
        Swallow with { Count = 16, Outwards = (1.2f, 2.6f), Upwards = (1.6f, 3.2f), Size = (0.1f, 0.18f), Life = (0.35f, 0.6f) };

    /// <summary>Stars that shoot up out of the hole, towards the player: all goals are in it.</summary>
    public static readonly BoardBurst Fountain = new(
        70, Sun, Engine.Color.Hex("FFC52E"), White, Engine.Color.Hex("FF9CD0"), Engine.Color.Hex("8FE3FF"))
    {
        IsStar = true,
        Radius = 0.35f,
        Outwards = (0.3f, 3.2f),
        Upwards = (1.5f, 5),
        Size = (0.2f, 0.42f),
        Life = (0.55f, 0.95f),
    };

    /// <summary>A ring that spreads quickly, since things in and around the hole are still being swallowed.</summary>
    public static readonly BoardBurst Grow = new(26, [.. ItemShapes.Tints, White])
    {
        Radius = 1.15f,
        Outwards = (3.5f, 5),
        Upwards = (0.5f, 2),
        Gravity = 6,
        Size = (0.08f, 0.14f),
        Life = (0.35f, 0.6f),
    };

    /// <summary>A wave of light that goes out from the hole's rim as it widens.</summary>
    public static readonly BoardBurst Wave = new(90, Sun)
    {
        IsSoft = true,
        IsEven = true,
        Radius = 1.1f,
        Outwards = (5.5f, 5.5f),
        Upwards = (0, 0),
        Gravity = 0,
        Size = (0.5f, 0.5f),
        Life = (0.4f, 0.4f),
    };

    /// <summary>Runs from the rim over all that the booster makes smaller.</summary>
    public static readonly BoardBurst Shrink =
        Wave with { Count = 130, Colors = [White, Engine.Color.Hex("FFB3E4")], Outwards = (12, 12), Size = (0.75f, 0.75f), Life = (0.36f, 0.36f) };

    /// <summary>What the magnet draws in from around the rim, repeated.</summary>
    public static readonly BoardBurst Pull = new(14, White, Engine.Color.Hex("FF9CD0"))
    {
        IsSoft = true,
        Radius = 1.7f,
        Outwards = (-2.6f, -1.9f),
        Upwards = (0, 0.2f),
        Gravity = 0,
        Size = (0.17f, 0.28f),
        Life = (0.28f, 0.4f),
    };

    /// <summary>Golden light that rises out of an open chest.</summary>
    public static readonly BoardBurst Treasure = new(10, Sun, Engine.Color.Hex("FFC52E"))
    {
        IsSoft = true,
        Radius = 0.85f,
        Outwards = (0, 0.3f),
        Upwards = (0.3f, 1.6f),
        Gravity = 0,
        Size = (0.6f, 1),
        Life = (0.7f, 1.1f),
    };

    /// <summary>Bubbles in the water that rise and disappear.</summary>
    public static readonly BoardBurst Bubbles = new(5, White, Engine.Color.Hex("C9F4FB"))
    {
        Radius = 0.22f,
        Outwards = (0, 0.25f),
        Upwards = (0.15f, 0.6f),
        Gravity = 0,
        Size = (0.07f, 0.17f),
        Life = (0.5f, 1.2f),
    };

    /// <summary>Goes out around them.</summary>
    public static readonly BoardBurst Ring = Wave with
    {
        Count = 18,
        Colors = [Engine.Color.Hex("D8FAFF")],
        Radius = 0.25f,
        Outwards = (0.75f, 0.75f),
        Size = (0.13f, 0.13f),
        Life = (1, 1),
    };

    /// <summary>Appears where something heavy lands.</summary>
    public static readonly BoardBurst Dust = new(9, Engine.Color.Hex("F7EBCB"), Engine.Color.Hex("E9D6A8"))
    {
        IsSoft = true,
        Radius = 0.4f,
        Outwards = (0.6f, 1.5f),
        Upwards = (0.1f, 0.6f),
        Gravity = 0.4f,
        Size = (0.25f, 0.45f),
        Life = (0.4f, 0.75f),
    };

    /// <summary>Crumbs all around the hole, after something heavy has fallen over its rim.</summary>
    public static readonly BoardBurst Crumbling =
        Dust with { Count = 24, Radius = 1.22f, Outwards = (0.35f, 0.9f), Upwards = (0.1f, 0.6f), Size = (0.4f, 0.7f) };

    /// <summary>A few of many that come one after the other.</summary>
    public static readonly BoardBurst Glints = new(2, White, Engine.Color.Hex("FFD23A"))
    {
        IsStar = true,
        Radius = 0.6f,
        Outwards = (0.1f, 0.4f),
        Upwards = (0.3f, 0.9f),
        Gravity = 0,
        Size = (0.16f, 0.32f),
        Life = (0.3f, 0.55f),
    };

    /// <summary>Sparks of a burning fuse, repeated.</summary>
    public static readonly BoardBurst Fuse = new(2, Engine.Color.Hex("FFF6C8"), Sun, Engine.Color.Hex("FF8A1F"))
    {
        Outwards = (0.6f, 1.8f),
        Upwards = (1.5f, 3.5f),
        Size = (0.09f, 0.17f),
        Life = (0.25f, 0.45f),
    };

    public static readonly BoardBurst Explosion = new(
        40, Engine.Color.Hex("FFE04F"), Engine.Color.Hex("FF8A1F"), Engine.Color.Hex("F0443C"), Engine.Color.Hex("57547A"))
    {
        Outwards = (2, 7),
        Upwards = (2, 7),
        Size = (0.14f, 0.34f),
        Life = (0.4f, 0.9f),
    };
}
