namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>An item as it is written in the game's content. Abilities that aren't mentioned are off.</summary>
public sealed record ItemDefinition
{
    public required string Id { get; init; }

    /// <summary>The mesh, where it isn't called like the item.</summary>
    public string? Shape { get; init; }

    /// <summary>The first level of the hole that can swallow the item.</summary>
    public required int Size { get; init; }

    /// <summary>The experience for swallowing the item; 0 for none.</summary>
    public required int Xp { get; init; }
    public float Scale { get; init; } = 1;
    public ItemBody Body { get; init; } = ItemBody.Hull;

    /// <summary>The colours of its painted parts. Copies take turns with them.</summary>
    public string[]? Tints { get; init; }

    /// <summary>The index of the tint that the item's picture has: a doughnut, for example, is pink.</summary>
    public int PictureTint { get; init; }
    public bool Bomb { get; init; }
    public bool Golden { get; init; }

    /// <summary>A larger copy needs a larger hole.</summary>
    public bool Scales { get; init; }

    /// <summary>The seconds that the item adds to the level's clock.</summary>
    public int Seconds { get; init; }
    public int ExtraXpSeconds { get; init; }
    public RewardDefinition? Reward { get; init; }

    /// <summary>True if the item displays what it offers.</summary>
    public bool Offer { get; init; }
    public HoleGameItemPowerType Power { get; init; }
    public bool Carrier { get; init; }
    public bool Producer { get; init; }
    public bool Produced { get; init; }
    public bool Grenade { get; init; }

    /// <summary>The rule by which it moves.</summary>
    public string? Movement { get; init; }
}

public enum ItemBody { Hull, Box, Ball }

/// <summary>The prize in an item, and the item that replaces it where the hole stays too small.</summary>
public sealed record RewardDefinition(string Group, int Coins, string? Smaller = null);
