using Core.QuestNS;

namespace Data.DataBaseNS;

/// <summary>Repairs and updates the stored data at each start.</summary>
public sealed partial class QuestData
{
    private const int OldYear = 2021, OldDaysOfMonth = 33;

    /// <summary>The first versions counted the days of one year through; its December was never kept.</summary>
    public static void ConvertDailyQuestPlayerDataArrayToDailyQuestPlayerDataDictionary()
    {
        if (Model.IsDailyQuestPlayerDataArrayConvertedToDailyQuestPlayerDataDictionary)
            return;
        for (var month = 1; month <= 11; month++)
            for (var day = 1; day <= DateTime.DaysInMonth(OldYear, month); day++)
                if (Model.dailyQuestPlayerData?.ElementAtOrDefault(OldDaysOfMonth * month + day) is { } old)
                    DailyQuestPlayerDataDictionary.TryAdd(new QuestDateTime(OldYear, month, day).Key, old);
        Model.dailyQuestPlayerData = null;
        Set(ref Model.IsDailyQuestPlayerDataArrayConvertedToDailyQuestPlayerDataDictionary, true);
    }

    /// <summary>Days that were only asked about.</summary>
    public static void ClearNotInitialisedDailyQuestData()
    {
        var empty = DailyQuestPlayerDataDictionary.Where(static day => !day.Value.completed && !day.Value.videoWatched)
            .Select(static day => day.Key)
            .ToList();
        if (empty.Count == 0)
            return;
        empty.ForEach(static key => DailyQuestPlayerDataDictionary.Remove(key));
        SaveData();
    }
}
