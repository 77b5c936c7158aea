/*
 * Keeps one record for each day that was won or had its video watched, in a dictionary under the
 * key of QuestDateTime. Questions go through TryFindDailyQuestPlayerData, which changes nothing,
 * while marking a day goes through FindDailyQuestPlayerData, which creates and saves a missing
 * record. Month ratios and plant progress are counted from these records at each call, not stored.
 * Settings for plants, interstitials and added time are read from the configured
 * DailyDataModelConfig.
 */
using Core.QuestNS;
using Data.DataBaseNS.RemoteDataNS;
using Nelvora.Game.Lobby.Notifications;
using UI.Plant;
using TimeProvider = Core.TimeProvider;

namespace Data.DataBaseNS;

/// <summary>The daily levels that the player has won, by the device's calendar.</summary>
[LoadedAtStart(16)]
public sealed partial class QuestData : BaseData<QuestDataModel, QuestData>, RemoteDataParser
{
    [Configured] public static MonthlyQuestModel NewMonthlyQuests { get => Model.newMonthlyQuests; set => Set(ref Model.newMonthlyQuests, value); }
    [Configured] public static int DailyQuestUnlockAfter { get => Model.dailyQuestUnlockAfter; set => Set(ref Model.dailyQuestUnlockAfter, value); }
    public static int DailyEnterCount { get => Model.dailyEnterCount; set => Set(ref Model.dailyEnterCount, value); }
    /// <summary>
    /// This is the model's own dictionary, not a copy: whoever adds or removes days in it has to
    /// call SaveData afterwards.
    /// </summary>
    public static Dictionary<int, DailyQuestPlayerData> DailyQuestPlayerDataDictionary
    {
        get => Model.dailyQuestPlayerDataDictionary;
        set => Set(ref Model.dailyQuestPlayerDataDictionary, value);
    }

    private static QuestDataModel Model => Instance.model;
    private static DailyDataModelConfig Config => Model.dailyDataModelConfig;
    private static DateTime Now => TimeProvider.Current.Now;

    /// <summary>
    /// Replaces the whole object, so the getters below go through Config each time instead of
    /// keeping a reference to it.
    /// </summary>
    [Configured("DailyDataModelConfig")]
    public static void InitializeConfig(DailyDataModelConfig config) => Set(ref Model.dailyDataModelConfig, config);

    public static bool TryFindDailyQuestPlayerData(int day, int month, int year, out DailyQuestPlayerData? record) =>
        DailyQuestPlayerDataDictionary.TryGetValue(new QuestDateTime(year, month, day).Key, out record);

    /// <summary>A day that wasn't known gets a record of its own.</summary>
    public static DailyQuestPlayerData FindDailyQuestPlayerData(int day, int month, int year)
    {
        // Meant for changing a day. Merely asking with it would store an empty record, which stays
        // until ClearNotInitialisedDailyQuestData removes it.
        if (TryFindDailyQuestPlayerData(day, month, year, out var known))
            return known!;
        var created = CreateDailyQuestData(new(year, month, day));
        SaveData();
        return created;
    }
    /// <summary>
    /// Overwrites a record that the day already has, and with it the win, so callers must look for
    /// one first. It doesn't save either.
    /// </summary>
    public static DailyQuestPlayerData CreateDailyQuestData(QuestDateTime day) => DailyQuestPlayerDataDictionary[day.Key] = new();

    /// <summary>
    /// The record is a class, so the ref points into the very object that the dictionary holds, and
    /// the change needs no writing back.
    /// </summary>
    public static void CompleteDailyChallenge(int day, int month, int year) => Set(ref FindDailyQuestPlayerData(day, month, year).completed, true);
    /// <summary>
    /// An unknown day counts as not won, and no record is made for it, so drawing or counting a
    /// month leaves the data as it is.
    /// </summary>
    public static bool IsDayCompleted(int day, int month, int year) =>
        TryFindDailyQuestPlayerData(day, month, year, out var known) && known!.completed;
    public static bool IsDayCompleted(DateTime date) => IsDayCompleted(date.Day, date.Month, date.Year);

    public static void DailyRewardedVideoWatched(DateTime date) =>
        Set(ref FindDailyQuestPlayerData(date.Day, date.Month, date.Year).videoWatched, true);
    public static bool IsDailyRewardedVideoWatched(DateTime date) =>
        TryFindDailyQuestPlayerData(date.Day, date.Month, date.Year, out var known) && known!.videoWatched;

    /// <summary>
    /// Reaching the number is enough: with 15, a progress of 15 unlocks the daily levels and 14
    /// doesn't.
    /// </summary>
    public static bool IsDailyQuestUnlocked() => PlayerData.Progress >= DailyQuestUnlockAfter;
    public static bool ShouldShowPlantButtonAtLobby() => Config.showPlantIconOnLobby && IsDailyQuestUnlocked();

    public static DailyQuestMonthlyCompleteRatio GetMonthCompleteRatio(DateTime date)
    {
        var days = DateTime.DaysInMonth(date.Year, date.Month);
        // Looks up each day from the 1st to the last of the month, leap days included. A month of
        // 30 days with 12 won gives 30 and 12.
        return new(days, Enumerable.Range(1, days).Count(day => IsDayCompleted(day, date.Month, date.Year)));
    }

    public static PlantProgressData GetPlantProgressData(DateTime date) => PlantProgressData.Of(date, GetMonthCompleteRatio(date).completedDays);
    public static int GetCurrentStage(DateTime date) => GetPlantProgressData(date).currentStage;
    public static int GetOnLevelFailAddXSeconds() => Config.onLevelFailAddXSeconds;
    public static int GetInLevelInterstitialFrequencyAsSeconds() => Config.dailyDataModelInterstitialConfig.inLevelInterstitialFrequencyAsSeconds;
    public static bool GetShowInterstitialInLevel() => Config.dailyDataModelInterstitialConfig.showInterstitialInLevel;
    public static int GetInLevelMaxInterstitial() => Config.dailyDataModelInterstitialConfig.inLevelMaxInterstitial;

    public static void SetNotificationOpenTimeToNow()
    {
        // With the notification switched off the old date stays. Otherwise only the day is kept,
        // without the time.
        if (LobbyNotificationsConfigData.Instance.model.isDailyQuestNotificationOn)
            Set(ref Model.lastPopUpOpenTime, Now.Date);
    }
}
