using Newtonsoft.Json;

namespace Quillfen.Nelvora.Configuration.Configuration.Runtime.DailyModels;

/// <summary>A month of daily levels as the administration lists it.</summary>
public sealed class NewMonthlyQuestsV2Model
{
    [JsonProperty("dailyQuests")] public List<DailyQuest> DailyQuests { get; set; } = [];
    [JsonProperty("isTimerOn")] public bool IsTimerOn { get; set; }
}

public sealed class DailyQuest
{
    [JsonProperty("giftData")] public GiftData GiftData { get; set; } = new();
    [JsonProperty("id")] public int Id { get; set; }
    [JsonProperty("levelModel")] public DailyLevelModel DailyLevelModel { get; set; } = new();
    [JsonProperty("day")] public int Day { get; set; }
    [JsonProperty("month")] public int Month { get; set; }
    [JsonProperty("year")] public int Year { get; set; }
}

/// <summary>
/// The prize of a daily level, as numbers. This is a different class from the GiftData in Core/Gifts, which is used everywhere else.
/// </summary>
public sealed class GiftData
{
    [JsonProperty("amount")] public int Amount { get; set; }
    [JsonProperty("giftType")] public int GiftType { get; set; }
    [JsonProperty("type")] public int Type { get; set; }
}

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
