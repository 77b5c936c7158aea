using Newtonsoft.Json;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>
/// A stage as stored in its file, with coordinates in a portrait frame of 1125 by 2436 units, from the middle, y up. Playing it
/// converts the same record to world units once.
/// </summary>
public sealed class SaveThePiggyStageData
{
    [JsonProperty("blockers")] public List<BlockerData?>? Blockers { get; set; }
    [JsonProperty("attackers")] public List<AttackerData?>? Attackers { get; set; }

    /// <summary>The piggies.</summary>
    [JsonProperty("characters")] public List<CharacterData?>? Characters { get; set; }
    [JsonProperty("helpers")] public List<HelperData?>? Helpers { get; set; }

    /// <summary>Ground, grass, water and fire.</summary>
    [JsonProperty("elements")] public List<ElementData?>? Elements { get; set; }
    [JsonProperty("decorations")] public List<DecorationData?>? Decorations { get; set; }

    /// <summary>The line that is known to win.</summary>
    [JsonProperty("hintLine")] public HintLineData? HintLine { get; set; }
    [JsonProperty("metadata")] public MetadataData? Metadata { get; set; }

    /// <summary>How many seconds the piggies must hold out.</summary>
    [JsonIgnore] public int Duration { get; set; }
    [JsonIgnore] public int StageIndex { get; set; }

    /// <summary>Needed to decide how good a line is.</summary>
    [JsonIgnore] public bool CanBePlayed => HintLine != null && Metadata != null;
}

/// <summary>Something that falls when the attack begins. Only balls are known, by their name.</summary>
public sealed class BlockerData
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("size")] public float Size { get; set; }

    /// <summary>How strongly it is drawn down; 1 is usual.</summary>
    [JsonProperty("weight")] public float Weight { get; set; }
    [JsonProperty("position")] public Vector2 Position { get; set; }
}

/// <summary>A hive and its bees.</summary>
public sealed class AttackerData
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("size")] public float Size { get; set; }
    [JsonProperty("position")] public Vector2 Position { get; set; }
    [JsonProperty("attackerCount")] public int AttackerCount { get; set; }

    /// <summary>Only for reports. All bees fly at the same speed.</summary>
    [JsonProperty("attackerSpeed")] public float AttackerSpeed { get; set; }
    [JsonProperty("rotation")] public int Rotation { get; set; }

    /// <summary>The bees leave it to the right.</summary>
    [JsonProperty("mirrored")] public bool Mirrored { get; set; }
}

public sealed class CharacterData
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("size")] public float Size { get; set; }
    [JsonProperty("position")] public Vector2 Position { get; set; }
}

/// <summary>Something round that stays where it is.</summary>
public sealed class HelperData
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("size")] public SizeData? Size { get; set; }
    [JsonProperty("position")] public Vector2 Position { get; set; }
}

/// <summary>A piece of the land. Its name defines its kind.</summary>
public sealed class ElementData
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("vertices")] public List<Vector2>? Vertices { get; set; }
    [JsonProperty("rotation")] public float Rotation { get; set; }
    [JsonProperty("size")] public SizeData? Size { get; set; }
}

public sealed class HintLineData
{
    [JsonProperty("length")] public float Length { get; set; }
    [JsonProperty("points")] public List<Vector2>? Points { get; set; }
}

public sealed class MetadataData
{
    [JsonProperty("levelId")] public string? LevelId { get; set; }
    [JsonProperty("createdAt")] public string? CreatedAt { get; set; }
    [JsonProperty("createdBy")] public string? CreatedBy { get; set; }
    [JsonProperty("levelName")] public string? LevelName { get; set; }
    [JsonProperty("difficulty")] public string? Difficulty { get; set; }
    [JsonProperty("gravity")] public float Gravity { get; set; }

    /// <summary>A line that is this many percent longer than the hint's still earns three stars.</summary>
    [JsonProperty("grace")] public float Grace { get; set; } = 1;
}

public sealed class SizeData
{
    public float Width, Height;
}

/// <summary>A picture that nothing touches.</summary>
public sealed class DecorationData
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("position")] public Vector2 Position { get; set; }

    /// <summary>Degrees, clockwise.</summary>
    [JsonProperty("rotation")] public float Rotation { get; set; }
    [JsonProperty("size")] public float Size { get; set; }
}
