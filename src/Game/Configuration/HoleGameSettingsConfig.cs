using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.HoleGame.Settings;

/// <summary>The settings of the hole game. Values from the backend replace these defaults, but its lists are appended to them.</summary>
public sealed class HoleGameSettingsConfig
{
    public HoleMechanicsConfig? Mechanics { get; set; } = HoleMechanicsConfig.Default();

    [JsonProperty("sinkoraTimer")]
    public SinkoraTimerConfig? StarsTimer { get; set; } = new();
    public HoleBombConfig? Bomb { get; set; } = new();
    public HoleLevelEarnings? LevelEarnings { get; set; }
    public Dictionary<PreBoosterKind, GenericBubbleStreakConfig>? BubbleStreak { get; set; } = [];

    [JsonProperty("speederSuperBooster")]
    public SuperBoosterSpeederConfigData? SuperBoosterSpeederConfigData { get; set; }

    [JsonProperty("movingPlatform")]
    public MovingPlatformConfig? MovingPlatform { get; set; } = new();

    [JsonProperty("conveyorBelt")]
    public ConveyorBeltConfig? ConveyorBelt { get; set; } = new();

    [JsonProperty("general")]
    public GeneralLevelConfig? GeneralLevelConfig { get; set; }

    /// <summary>The experience at which each level of the hole begins.</summary>
    [JsonProperty("holeXp")]
    public int[]? HoleXp { get; set; }

    [JsonProperty("blockerSettings")]
    public BlockerSettingsConfig? BlockerSettings { get; set; } = new();
}

public sealed class HoleMechanicsConfig
{
    private static readonly (float Speed, float Zoom)[] Levels =
    [
        (5.25f, 1.2f), (6.35f, 1.4f), (7.2f, 1.65f), (7.9f, 1.95f), (8.72f, 2.35f), (9.55f, 2.75f),
        (10.5f, 3.1f), (12, 3.5f), (13, 3.95f), (14.3f, 4), (15, 4.1f), (16.33f, 4.2f),
    ];

    public List<HoleLevelMechanicConfig>? HoleLevelsConfig { get; set; }

    public static HoleMechanicsConfig Default() =>
        new()
        {
            HoleLevelsConfig = [.. Levels.Select((level, i) => new HoleLevelMechanicConfig { Index = i, Speed = level.Speed, Zoom = level.Zoom })],
        };
}

public sealed class HoleLevelMechanicConfig
{
    /// <summary>The first level of the hole for which it counts.</summary>
    public int Index { get; set; }
    public float Speed { get; set; }
    public float Zoom { get; set; }
}

/// <summary>The numbers are percentages of the level's time: more than the first is left for two stars, more than the second for three.</summary>
public sealed record SinkoraTimerConfig
{
    public int Star1 { get; init; } = 60;
    public int Star2 { get; init; } = 120;
}

/// <summary>How many bombs a player may survive for nothing.</summary>
public sealed record HoleBombConfig
{
    public int FreeBomb { get; init; } = 2;
}

public sealed record HoleLevelEarnings
{
    public HoleDifficultyLevelEarnings? Main { get; init; }
}

public sealed record HoleDifficultyLevelEarnings
{
    public int RegularLevelCoins { get; init; }
    public int HardLevelCoins { get; init; }
    public int SuperHardLevelCoins { get; init; }
}

public sealed record GenericBubbleStreakConfig
{
    public string? Name { get; init; }
    public int UnlockLevel { get; init; }
    public Dictionary<string, JToken>? Metadata { get; init; }
}

public sealed record SuperBoosterSpeederConfigData
{
    public int UnlockLevel { get; init; }
    public int WinsRequired { get; init; }
    public float SpeedMultiplier { get; init; }
    public int UnlockLevelState { get; init; }
}
