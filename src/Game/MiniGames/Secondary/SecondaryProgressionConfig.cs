/*
 * Describes the second row of stages as the backend sends it: the stages with their levels and
 * rewards, and the settings for playing them. SecondaryProgressionDataFetcher receives the outer
 * record and passes on a copy of Settings into which it has put the stages, so its callback needs
 * only SecondaryProgressionConfig.
 */
using Newtonsoft.Json;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.SecondaryProgression.Runtime;

public static class SecondaryProgressionConst
{
    public const string LOG_TAG = "secondary_progression", EVENT_TYPE = "secondary", TOGGLE_NAME = "secondary_core";
}

/// <summary>In the backend's format, which is also saved for offline play.</summary>
public sealed record SecondaryProgressionAdditionalConfig(
    [property: JsonProperty("SecondaryProgression")] SecondaryProgressionConfigResponse? SecondaryProgression);

public sealed record SecondaryProgressionConfigResponse(List<SecondaryStageConfig>? Stages, SecondaryProgressionConfig? Settings);

public sealed record SecondaryStageConfigMeta(int MinLevel);

public sealed record SecondaryStageConfig
{
    /// <summary>
    /// Levels are cached under this id, so two stages with the same id would share one level.
    /// </summary>
    public string Id { get; init; } = "";
    public int Index { get; init; }

    /// <summary>The address of its level, relative to the static content.</summary>
    public string? configurationRef { get; init; }
    public LiveOpThemeAssetData? Thumbnail { get; init; }
    public SecondaryStageConfigMeta? Meta { get; init; }
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; init; }
}

/// <summary>A value, and the first stage for which it applies.</summary>
public sealed record SecondaryProgressionConfigPair<T, U>(T Value, U FromStage);

public sealed record SecondaryProgressionConfig
{
    /// <summary>
    /// Set by SecondaryProgressionDataFetcher, whatever the backend sent. It becomes part of the
    /// event's id, under which progress is saved.
    /// </summary>
    public string? MiniGameSubType { get; init; }
    [JsonProperty("coolDownSec")] public SecondaryProgressionConfigPair<int, int>? CooldownSecs { get; init; }
    public SecondaryProgressionConfigPair<int, int>? SkipCoins { get; init; }

    /// <summary>In seconds.</summary>
    public SecondaryProgressionConfigPair<int, int>? LevelDuration { get; init; }
    [JsonProperty("ftueEnabled")] public SecondaryProgressionConfigPair<bool, int>? FtueEnabled { get; init; }
    public SecondaryProgressionConfigPair<float, int>? HintAnimation { get; init; }
    /// <summary>
    /// The fetcher sets this to the number of stages, one more than the last list index: 5 stages
    /// give 5, no list gives 0.
    /// </summary>
    public int MaxStageIndex { get; init; }
    public List<SecondaryStageConfig>? Stages { get; init; }
}
