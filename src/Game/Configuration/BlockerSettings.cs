/*
 * Describes the tunable numbers of the hole game's moving platforms, conveyor belts, opening zoom
 * and obstacles. The initial values apply wherever the JSON has no key. Most obstacles keep their
 * numbers as loose JSON, while producers have a typed class.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Settings;

public sealed class MovingPlatformConfig
{
    public float Speed { get; set; } = 5.5f;

    /// <summary>Seconds at each end of its way.</summary>
    public float PauseDuration { get; set; } = 2;
}

public sealed class ConveyorBeltConfig
{
    /// <summary>
    /// The JSON name repeats the belt, so a plain "speed" in the JSON is not read.
    /// </summary>
    [JsonProperty("conveyorBeltSpeed")]
    public float Speed { get; set; } = 3;
}

/// <summary>From how far away the camera comes when a level begins.</summary>
public sealed class GeneralLevelConfig
{
    public float StartLevelZoomDistance { get; set; }
    public float StartLevelZoomDuration { get; set; }
    public float Duration { get; set; }

    /// <summary>A feature toggle decides it.</summary>
    [JsonIgnore]
    public bool StartLevelZoomEnabled { get; set; }
}

/// <summary>Numbers for obstacles, with any names.</summary>
public sealed class BlockerSettingsConfig
{
    /// <summary>
    /// Each section starts filled, so a missing key leaves a usable object. An explicit null in the
    /// JSON still replaces it, so readers have to allow for null.
    /// </summary>
    [JsonProperty("movingItem")] public MovingItemConfig? MovingItem { get; set; } = new();
    [JsonProperty("jumpingItem")] public JumpingItemsConfig? JumpingItem { get; set; } = new();
    [JsonProperty("sizeShiftItem")] public SizeShiftItemsConfig? SizeShiftItem { get; set; } = new();
    [JsonProperty("debuff_item")] public MetadataConfig? DebuffItem { get; set; } = new();
    [JsonProperty("producer_item")] public ProducerItemBlockerConfig? ProducerItem { get; set; } = new();
}

/// <summary>
/// The names inside are not checked here; without metadata the object is empty rather than null.
/// </summary>
public sealed record MovingItemConfig { public JObject? Metadata { get; init; } = []; }
public sealed record JumpingItemsConfig { public JObject? Metadata { get; init; } = []; }
public sealed record SizeShiftItemsConfig { public JObject? Metadata { get; init; } = []; }
public sealed record MetadataConfig { public JObject? Metadata { get; init; } = []; }

/// <summary>
/// Unlike the records above, this one has fixed names, and Newtonsoft.Json skips unknown ones by
/// default.
/// </summary>
public sealed class ProducerItemBlockerConfig
{
    [JsonProperty("metadata")] public ProducerConfig? Metadata { get; set; } = new();
}

/// <summary>How producers throw; seconds and units of the board.</summary>
public sealed class ProducerConfig
{
    /// <summary>
    /// Defaults survive one by one: metadata with only "producerThrowInterval" set to 3 keeps the
    /// radii of 7 and 15.
    /// </summary>
    [JsonProperty("producerThrowInterval")] public float ThrowInterval { get; set; } = 5;
    [JsonProperty("producerThrowMinRadius")] public float ThrowMinRadius { get; set; } = 7;
    [JsonProperty("producerThrowMaxRadius")] public float ThrowMaxRadius { get; set; } = 15;
    [JsonProperty("producerIndicatorLeadTime")] public float IndicatorLeadTime { get; set; } = 2;
    [JsonProperty("explosionRadius")] public float ExplosionRadius { get; set; } = 2;
}
