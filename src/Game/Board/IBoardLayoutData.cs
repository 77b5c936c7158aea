/*
 * Defines what loading a level returns and the serializer that makes it. Problems are reported
 * through the flags of the result, so callers look at ContentsValid before they use the contents.
 */
using Nelvora.Core.Maths;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Data.SharedData.Levels;

/// <summary>The result of loading a level.</summary>
public interface IBoardLayoutData
{
    int FormatVersion { get; }
    bool IsMissingInSource { get; }
    bool IsSerializationInvalid { get; }
    bool IsVersionSupported { get; }
    bool ContentsValid { get; }
}

/// <summary>Reads the level files of a range of formats.</summary>
public interface IBoardLayoutDataSerializer
{
    /// <summary>
    /// One shared instance: changing it affects all code that serializes with it. Names set by a
    /// JsonProperty attribute aren't turned into snake case by default.
    /// </summary>
    static readonly JsonSerializerSettings SerializationSettings = new()
    {
        ContractResolver = new PlainContracts { NamingStrategy = new SnakeCaseNamingStrategy() },
        Converters = { new Vector2IntConverter() },
    };

    int MinVersion { get; }
    int MaxVersion { get; }
    bool UseIndexCreation { get; set; }
    IBoardLayoutData Deserialize(int levelId, object? levelData);
    string? Serialize(IBoardLayoutData boardLayoutData);
}
