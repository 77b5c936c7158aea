/*
 * Gives the JSON form of a day's level, its duration and its boards; keys that are absent leave 0,
 * an empty list or an empty id.
 */
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Configuration.Configuration.Runtime.DailyModels;

/// <summary>The level of one day.</summary>
public sealed class DailyLevelModel
{
    [JsonProperty("boardModels")] public List<DailyBoardModel> BoardModels { get; set; } = [];
    [JsonProperty("duration")] public int Duration { get; set; }
}

public sealed class DailyBoardModel
{
    [JsonProperty("assetPath")] public string? AssetPath { get; set; }
    [JsonProperty("dif")] public int Difficulty { get; set; }
    [JsonProperty("id")] public string Id { get; set; } = "";
}
