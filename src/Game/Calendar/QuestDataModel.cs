using Core.QuestNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Data.DataBaseNS;

/// <summary>The daily levels of a year, and which of them the player has won.</summary>
public sealed class QuestDataModel : DataModel
{
    [RemoteDataIgnore] public MonthlyQuestModel monthlyQuests = new();
    [RemoteDataIgnore] public MonthlyQuestModel newMonthlyQuests = new();

    /// <summary>From an older format. Moved to <see cref="dailyQuestPlayerDataDictionary"/> once, and then null.</summary>
    [RemoteDataIgnore] public DailyQuestPlayerData?[]? dailyQuestPlayerData;

    /// <summary>The key is the day's.</summary>
    public Dictionary<int, DailyQuestPlayerData> dailyQuestPlayerDataDictionary = [];
    [RemoteDataIgnore] public int dailyQuestUnlockAfter = 15;
    [RemoteDataIgnore] public bool IsDailyQuestPlayerDataArrayConvertedToDailyQuestPlayerDataDictionary;
    [RemoteDataIgnore] public DailyDataModelConfig dailyDataModelConfig = new();
    [RemoteDataIgnore] public int dailyEnterCount;
    [RemoteDataIgnore] public DateTime lastPopUpOpenTime;
}

public sealed class DailyQuestPlayerData
{
    public bool completed, videoWatched;
}

public sealed class DailyDataModelConfig
{
    public DailyDataModelInterstitialConfig dailyDataModelInterstitialConfig = new();
    public bool showPlantIconOnLobby = true;
    public int onLevelFailAddXSeconds = 180;
}

public sealed class DailyDataModelInterstitialConfig
{
    public int inLevelInterstitialFrequencyAsSeconds = 180;
    public bool showInterstitialInLevel = true;
    public int inLevelMaxInterstitial = 3;
}

/// <summary>How much of a month the player has won.</summary>
public sealed record DailyQuestMonthlyCompleteRatio(int totalDaysInMonth, int completedDays);
